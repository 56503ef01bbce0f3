/*
 * Shows the chosen heroes in a fixed row of slots, with their average combat point above.
 * OnCreated() makes the slots once, and UpdateUI() fills the same ones on every call, sending
 * touches on through onClickSlot.
 */
#include "pvp/UIPvpDeckPageHandler.h"

#include "account/AccountDataStore.h"
#include "data/GameRules.h"
#include "engine/SceneData.h"
#include "pvp/Formation.h"
#include "records/TarnHeroData.h"
#include "stats/CombatPoint.h"

namespace Tarn {

SCENE_DATA(UIPvpDeckPageHandler, FIELDS(m_TextCombatPoint, m_HeroItemParent, m_HeroItemPrefab))

void UIPvpDeckPageHandler::OnCreated() {
  for (int32_t i = 0; i < GetElitePlaceCount(); ++i)
    m_ListHeroItems.push_back(MakeCopy(m_HeroItemPrefab, m_HeroItemParent));
}

void UIPvpDeckPageHandler::UpdateUI(const std::vector<int32_t>& selectedHeroList) {
  double sum = 0;
  for (size_t i = 0; i < m_ListHeroItems.size(); ++i) {
    const auto& slot = m_ListHeroItems[i];
    slot->Init(true, static_cast<int32_t>(i), {this, &UIPvpDeckPageHandler::OnClickSlotAction});
    // Slots beyond the end of the list are emptied, or a shorter list would leave heroes of the
    // previous call standing.
    if (i >= selectedHeroList.size()) {
      slot->ResetData();
      continue;
    }
    const auto hero = AccountDataStore::instance()->GetHeroData(selectedHeroList[i]);
    slot->SetData(hero, true);
    sum += Util::GetMyHeroCombatPoint(hero);
  }
  m_TextCombatPoint->SetText(Formation::AverageCombatPoint(sum, selectedHeroList.size()));
}

}  // namespace Tarn
