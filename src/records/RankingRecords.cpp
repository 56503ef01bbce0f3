/*
 * Works out what the ranking rows show beyond the received fields: a color, a grade, a rate and
 * the weekly places. TarnRankingData's ranking isn't in its field table, so it must be set before
 * color or grade is asked for.
 */
#include "records/RankingRecords.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "records/SeasonInfo.h"

namespace Tarn {

ZU_FIELDS(TarnRankingData, uidUser, level, point)
ZU_FIELDS(TarnArenaRankingData)
ZU_FIELDS(TarnUserRankingData, rank, total)
ZU_FIELDS(PvpHeroRanking, uidUser, level, point, totalPoint, beforeRank)

ColorType TarnRankingData::rankingColor() const {
  return ranking >= 1 && ranking <= 3 ? ColorType::New : ColorType::Rank1;
}

int32_t TarnArenaRankingData::grade() const {
  // -1 means not asked yet. Later changes of point or ranking don't alter the grade.
  if (_grade == -1)
    _grade = AccountDataStore::instance()->arenaSeasonInfo->GetGrade(static_cast<int32_t>(point),
                                                                     ranking);
  return _grade;
}

float TarnUserRankingData::GetRate() const {
  return rank != 0 && total != 0 ? ZU::Util::Ratio(rank, total) : 2;
}

void PvpHeroRanking::Rank(std::vector<Rec<PvpHeroRanking>>& list) {
  std::ranges::stable_sort(list, SortByPoint);
  // Compares neighbors only, so it needs the sort above. Points 50, 40, 40, 30 get the ranks 1, 2,
  // 2, 4.
  for (size_t i = 0; i < list.size(); ++i)
    list[i]->rank = i > 0 && list[i]->point == list[i - 1]->point ? list[i - 1]->rank
                                                                  : static_cast<int32_t>(i + 1);
}

}  // namespace Tarn
