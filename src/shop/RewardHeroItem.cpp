/*
 * Shows a hero as a reward by means of a hero card. Both setters fill the card that Cell provides,
 * and they set idItem, which decides who answers a long press: the item tooltip if it isn't 0, the
 * card itself if it is.
 */
#include "shop/RewardHeroItem.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "heroes/GameCharListItem.h"
#include "records/TarnHeroData.h"

namespace Tarn {

// The view takes the touches, not the card in it.
SCENE_DATA(RewardHeroItem, FIELDS(m_GameCharListItemPrefab),
           SET(m_GameCharListItemPrefab.m_TouchBtn, nullptr),
           TRIGGER(self, LongDown, OnPointerLongDown), TRIGGER(self, LongUp, OnPointerLongUp))

Ref<GameCharListItem> RewardHeroItem::Cell() {
  // The card is held in m_GameCharListItem, which the long press handlers read.
  return Util::MakeItem(m_GameCharListItemPrefab, object(), m_GameCharListItem);
}

// If the account store has no such hero, the card is left untouched.
void RewardHeroItem::SetHero(int32_t idHero) {
  idItem = 0;
  if (const auto hero = AccountDataStore::instance()->GetHeroData(idHero))
    Cell()->SetHeroData(hero);
}
void RewardHeroItem::SetHero(int32_t idDTHero, int32_t evo, int32_t id) {
  idItem = id;
  const auto hero = AccountDataStore::instance()->GetHeroData(idDTHero);
  Cell()->SetCharData(hero->faceImage(), 1, hero->quality(), 1, evo, hero->role(), 0, idDTHero);
}

// A ticket explains itself, everybody else is a hero of the account.
void RewardHeroItem::OnPointerLongDown() {
  // Before a setter has filled the view there is no card to press.
  if (!m_GameCharListItem) return;
  if (idItem != 0)
    ShowItemTooltip(m_GameCharListItem->object());
  else
    m_GameCharListItem->OnLongDownItem();
}
// Tests idItem just as the press does, so the release reaches the same receiver.
void RewardHeroItem::OnPointerLongUp() {
  if (!m_GameCharListItem) return;
  if (idItem != 0)
    HideItemTooltip();
  else
    m_GameCharListItem->OnLongUpItem();
}

}  // namespace Tarn
