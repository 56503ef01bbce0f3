#include "shop/RewardHeroItem.h"

#include "account/AccountDataStore.h"
#include "data/character/CharacterTables.h"
#include "engine/SceneData.h"
#include "framework/GameRules.h"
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
  const auto row = Datatable::dtHeroData[idDTHero];
  const auto character = row ? Datatable::dtCharData[row->CharID] : nullptr;
  if (!character) return;
  Cell()->SetCharData(character->FaceImage, 1, Util::GetQuality(To<Rarities>(row->Rarity)), 1, evo,
                      character->Role, 0, idDTHero);
}

void RewardHeroItem::OnPointerLongDown() {
  if (m_GameCharListItem && idItem != 0) ShowItemTooltip(m_GameCharListItem->object());
}

}  // namespace Tarn
