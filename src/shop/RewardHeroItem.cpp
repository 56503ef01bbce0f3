#include "shop/RewardHeroItem.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "heroes/GameCharListItem.h"
#include "records/TarnHeroData.h"

namespace Tarn {

SCENE_DATA(RewardHeroItem, FIELDS(m_GameCharListItemPrefab),
           TRIGGER(self, LongDown, OnPointerLongDown), TRIGGER(self, LongUp, OnPointerLongUp))

Ref<GameCharListItem> RewardHeroItem::Cell() {
  return Util::MakeItem(m_GameCharListItemPrefab, object(), m_GameCharListItem);
}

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

void RewardHeroItem::OnPointerLongDown() {
  if (m_GameCharListItem && idItem != 0) ShowItemTooltip(m_GameCharListItem->object());
}

}  // namespace Tarn
