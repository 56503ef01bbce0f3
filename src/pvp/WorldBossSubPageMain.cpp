/*
 * Fills the main page with the boss's skills and options and with the row of chests. SetData goes
 * from the boss to its stage, from there to the leader and its character, and ends with
 * UpdateBaseReward. A click on a chest sends its grade to the server, and success refills the same
 * cells.
 */
#include "pvp/WorldBossSubPageMain.h"

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/types/PurchaseTypes.h"
#include "data/world/StageLookup.h"
#include "data/world/StageTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/WorldBossRecords.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"

namespace Tarn {

SCENE_DATA(WorldBossSubPageMain,
           FIELDS(m_BattleInfoItem, m_BaseRewardParent, m_BaseRewardItemPrefab,
                  m_RewardResultListPopupPrefab),
           WITH(m_BaseRewardParent, RowLayout))

void WorldBossSubPageMain::SetData(Row<Datatable::WorldBoss> worldBoss, Action<>) {
  const auto stage = Datatable::dtStageData[worldBoss->WorldBossStageID];
  // Without a stage nothing is touched, the chests included.
  if (!stage) return;
  // Done before the leader is looked up, so it happens even if there is none to show.
  m_BattleInfoItem->Release();
  if (const auto leader = DatatableExtensions::EnemyLeaderInfo(stage)) {
    // The second skill level is passed as 0 unless the hard search id is set.
    const auto character = Datatable::GetCharData(CHARACTER_TYPE::MONSTER, leader->EnemyID);
    if (character)
      m_BattleInfoItem->SetData(character->ID, DatatableExtensions::SkillLv(leader, 0),
                                Datatable::settingData->WorldBossEnableSearchID_Hard
                                    ? DatatableExtensions::SkillLv(leader, 1)
                                    : 0);
  }
  const auto& season = *AccountDataStore::instance()->worldBossSeasonInfo;
  const auto options = Datatable::GetWorldBossOptions(season.idSeason);
  if (!options.empty()) m_BattleInfoItem->SetWorldBossOption(options);
  UpdateBaseReward();
}

void WorldBossSubPageMain::UpdateBaseReward() {
  size_t i = 0;
  for (const auto& [id, row] : Datatable::dtWorldBossBaseReward) {
    // Cells are made only when they run out: 5 rows make 5 cells at first and none on a refill.
    // MakeListItem must append to the vector, since the next statement reads index i.
    if (i == m_WorldBossBaseRewardItems.size())
      Util::MakeListItem(m_BaseRewardItemPrefab, m_BaseRewardParent, m_WorldBossBaseRewardItems);
    m_WorldBossBaseRewardItems[i++]
        ->SetData(row->Grade, row->Count)
        ->SetOnClickItem({this, &WorldBossSubPageMain::OnClickBaseRewardItem});
  }
}
void WorldBossSubPageMain::OnClickBaseRewardItem(int32_t grade) {
  TarnHandler::doTakeWorldBossChest(grade)->SetSuccessAction(Bound(this, [this] {
    // The chests are refilled before the popup opens over them. A failed request does neither
    // here.
    UpdateBaseReward();
    GlobalPopupManager::Inst()->ShowPopupByName(m_RewardResultListPopupPrefab,
                                                {RewardResultPopupType::WorldBossBase});
  }));
}

}  // namespace Tarn
