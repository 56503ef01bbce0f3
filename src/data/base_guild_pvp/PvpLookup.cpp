/*
 * Looks up arena grades, pvp grade progress, retry prices and weekly rewards.
 * MakeArenaGradeByGradeGroup builds a sorted index of the arena grades that has to be made again
 * when their table changes. The other functions read their tables directly, and the weekly reward
 * groups are collected anew at each call.
 */
#include "data/base_guild_pvp/PvpLookup.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "data/Texts.h"

namespace Tarn::Datatable {

Loaded<OrderedMap<int32_t, std::vector<Row<ArenaGrade>>>> dtArenaGradeByGradeGroup;

void MakeArenaGradeByGradeGroup() {
  auto& index = dtArenaGradeByGradeGroup.Rebuild();
  for (const auto& [_, row] : dtArenaGrade) index[row->GradeGroup].push_back(row);
  for (auto it = index.begin(); it != index.end(); ++it)
    std::ranges::stable_sort(it.value(), std::greater(), [](auto& row) {
      return std::pair(row->ConditionPoint, row->ConditionRanking);
    });
}

float GetPvpGradeRate(float point, int32_t grade) {
  if (grade < 1 || !dtPvpGrade[grade]) return 0;
  if (!dtPvpGrade[grade + 1]) return 1;
  const int32_t from = dtPvpGrade[grade]->AccumPoint, to = dtPvpGrade[grade + 1]->AccumPoint;
  // AccumPoint is a running total, so the grade's own start is subtracted. Points below that start
  // give a negative rate: from 100 to 200, 80 gives -0.2.
  return to == from ? 1 : (point - static_cast<float>(from)) / static_cast<float>(to - from);
}

int32_t GetPvpRetryCost(bool isRevenge, int32_t battleCount) {
  if (battleCount < 1) return 0;
  // The number of rows serves as the last key, which needs keys from 1 without gaps. With 3 rows,
  // the eighth battle costs as much as the third.
  auto row = dtPvpCost[std::min(battleCount, static_cast<int32_t>(dtPvpCost->byKey.size()))];
  if (!row) return 0;
  return isRevenge ? row->RevengeRetryGold : row->SearchRetryGold;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

std::string ConditionPointString(Row<Datatable::ArenaGrade> grade) {
  // 0 means the grade has no such condition, so there is no text to show.
  return grade->ConditionPoint == 0
             ? ""
             : Datatable::GetUIText(UITextEnum::COMMON_POINT_FORMAT, grade->ConditionPoint);
}
std::string ConditionRankingString(Row<Datatable::ArenaGrade> grade) {
  return grade->ConditionRanking == 0
             ? ""
             : Datatable::GetUIText(UITextEnum::COMMON_RANKING_FORMAT, grade->ConditionRanking);
}

}  // namespace Tarn::DatatableExtensions

namespace Tarn::Util {

using Datatable::dtPvpWeeklyReward;

static int32_t GroupOf(const Row<Datatable::PvpWeeklyReward>& row) { return row->RewardGroup; }

std::vector<Row<Datatable::PvpWeeklyReward>> GetPvpWeeklyRewardGroup() {
  std::vector<Row<Datatable::PvpWeeklyReward>> groups;
  // Keeps the first row of each RewardGroup in table order as its representative.
  for (const auto& [_, row] : dtPvpWeeklyReward)
    if (std::ranges::find(groups, row->RewardGroup, GroupOf) == groups.end()) groups.push_back(row);
  std::ranges::sort(groups, {}, GroupOf);
  return groups;
}

Row<Datatable::PvpWeeklyReward> GetPvpWeeklyRewardByRank(int32_t rank) {
  const auto groups = GetPvpWeeklyRewardGroup();
  if (groups.empty()) return nullptr;
  auto own = dtPvpWeeklyReward[rank];
  // A listed rank gets its group's representative, not its own row; the find can't miss, as the
  // groups come from the same table. Other ranks fall into the group with the highest number. If
  // ranks 1, 2 and 3 have groups 1, 2 and 2, both rank 3 and rank 50 get the row of rank 2.
  return own ? *std::ranges::find(groups, own->RewardGroup, GroupOf) : groups.back();
}

}  // namespace Tarn::Util
