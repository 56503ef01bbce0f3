#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/ColorType.h"
#include "records/TarnNetElement.h"

namespace Tarn {

// A row of the duel and world-boss rankings.
struct TarnRankingData : TarnNameElement {
  ZU_RECORD(TarnRankingData)
  int64_t uidUser = 0;
  int32_t level = 0;
  int64_t point = 0;

  int32_t ranking = 0;

  ColorType rankingColor() const;
};

struct TarnArenaRankingData : TarnRankingData {
  ZU_RECORD(TarnArenaRankingData)
  int32_t grade() const;  // by the season's rules when it was first asked for

 private:
  mutable int32_t _grade = -1;
};

// The player's own place.
struct TarnUserRankingData : TarnNetElement {
  ZU_RECORD(TarnUserRankingData)
  int32_t rank = 0;  // 0: unranked
  int32_t total = 0;

  float GetRate() const;  // 2 when there is none, above every real rate
};

// A row of the weekly hero PvP ranking.
struct PvpHeroRanking : TarnNameElement {
  ZU_RECORD(PvpHeroRanking)
  int64_t uidUser = 0;
  int32_t level = 0, point = 0, totalPoint = 0;
  int32_t beforeRank = 0;

  bool lastWeek = false;
  int32_t rank = 0;

  // For sorting, highest first.
  static bool SortByPoint(const Rec<PvpHeroRanking>& a, const Rec<PvpHeroRanking>& b) {
    return a->point > b->point;
  }
  // Sorts, and gives equal points the same rank.
  static void Rank(std::vector<Rec<PvpHeroRanking>>& list);
};

}  // namespace Tarn
