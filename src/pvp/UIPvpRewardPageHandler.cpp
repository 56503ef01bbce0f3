/*
 * Lists the rewards of the selected tab and scrolls to the row that concerns the player. Every
 * change of tab ends in UpdateUI(), which clears the list and has ShowSeason() or ShowGrades()
 * fill it. Both return the index of the player's row, or 0 for the top if there is none.
 */
#include "pvp/UIPvpRewardPageHandler.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/PvpLookup.h"
#include "engine/SceneData.h"
#include "records/TarnUserData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UIPvpRewardPageHandler, FIELDS(m_TabButtonGroup, m_ScrollRect, m_PvpRewardItemPrefab),
           TABS(m_TabButtonGroup, PVP_REWARD_SEASON, PVP_REWARD_GRADE, PVP_REWARD_DAILY))

void UIPvpRewardPageHandler::Init() {
  m_CurrentTabType = PvpRewardTabType::RewardSeason;
  m_TabButtonGroup->Init({this, &UIPvpRewardPageHandler::OnClickTabButton})->SelectTab(0);
  UpdateUI();
}
void UIPvpRewardPageHandler::OnClickTabButton(int32_t index) {
  // The index is cast as it is, so the tabs must stand in the order of PvpRewardTabType.
  m_CurrentTabType = static_cast<PvpRewardTabType>(index);
  UpdateUI();
}

void UIPvpRewardPageHandler::UpdateUI() {
  m_ScrollRect->Clear();
  const auto& user = AccountDataStore::instance()->user;
  int32_t index = 0;
  switch (m_CurrentTabType) {
    case PvpRewardTabType::RewardSeason:
      index = ShowSeason();
      break;
    case PvpRewardTabType::RewardGrade:
      index = ShowGrades(user->pvpHeroMaxGrade, &PvpRewardItem::SetGradeRewardData);
      break;
    case PvpRewardTabType::RewardDaily:
      index = ShowGrades(user->pvpHeroGrade(), &PvpRewardItem::SetDailyRewardData);
      break;
    default:
      return;
  }
  // An empty list has no row to scroll to.
  if (m_ScrollRect->count() > 0) m_ScrollRect->SetContentOffset(index, false, false, 0.5f);
}

int32_t UIPvpRewardPageHandler::ShowGrades(int32_t myGrade, void (PvpRewardItem::*fill)(int32_t)) {
  std::vector<int32_t> grades;
  for (const auto& [grade, row] : Datatable::dtPvpGrade) grades.push_back(grade);
  // The table's own order isn't relied on. Grades 1, 2 and 3 become 3, 2, 1, so a player of grade
  // 2 gets index 1.
  std::ranges::sort(grades, std::greater());
  int32_t index = 0;
  for (size_t i = 0; i < grades.size(); ++i) {
    (*m_ScrollRect->GetReuseItem(m_PvpRewardItemPrefab).*fill)(grades[i]);
    if (grades[i] == myGrade) index = static_cast<int32_t>(i);
  }
  return index;
}

int32_t UIPvpRewardPageHandler::ShowSeason() {
  const auto groups = Util::GetPvpWeeklyRewardGroup();
  const int32_t myRank = AccountDataStore::instance()->user->pvpHeroRanking;
  int32_t myGroup = 0;
  // A rank with its own row belongs to that row's group. Any other rank falls into the group with
  // the highest number, which takes all places past the end of the table.
  if (const auto row = Datatable::dtPvpWeeklyReward[myRank])
    myGroup = row->RewardGroup;
  else
    for (const auto& group : groups) myGroup = std::max(myGroup, group->RewardGroup);
  int32_t index = 0;
  for (size_t i = 0; i < groups.size(); ++i) {
    // A group is given by one row, but its places may be spread over several. Rows with ranks 4, 5
    // and 6 in one group give a range from 4 to 6.
    int32_t minRank = groups[i]->Ranking, maxRank = minRank;
    for (const auto& [key, row] : Datatable::dtPvpWeeklyReward) {
      if (row->RewardGroup != groups[i]->RewardGroup) continue;
      minRank = std::min(minRank, row->Ranking);
      maxRank = std::max(maxRank, row->Ranking);
    }
    // Rank 0 means that the player has no place. It also misses the table and gets the last group
    // above, so it has to be ruled out here, or that group would be marked.
    const bool isMine = myRank != 0 && groups[i]->RewardGroup == myGroup;
    const int32_t place = static_cast<int32_t>(i);
    m_ScrollRect->GetReuseItem(m_PvpRewardItemPrefab)
        ->SetRankRewardData(place, groups[i]->Ranking, minRank, maxRank, isMine);
    if (isMine) index = place;
  }
  return index;
}

}  // namespace Tarn
