#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/Enum.h"
#include "records/Rows.h"
#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnHeroData;

struct WorldBossSeasonInfo : TarnNetElement {
  ZU_RECORD(WorldBossSeasonInfo)
  int32_t idSeason = 0;
  int64_t startDate = 0, endDate = 0;
  int64_t boardPostDate = 0;  // until then the result is shown
  int32_t idSeasonNext = 0;
  int64_t startDateNext = 0, endDateNext = 0, boardPostDateNext = 0;

  bool isOnSeason() const;
  bool isOverEndDate() const;
  int64_t seasonCalcEndDate() const;
  bool isOnCalcTime() const;
  bool isOnSeasonReward() const;
  bool isEnableSeasonReward() const;
  bool isOverBoardPostDate() const;
  bool isStartNextSeason() const;
};

// The boss of a season.
struct TarnWorldBossData {
  int32_t idSeason = 0;

  void SetSeason(int32_t id);
  Row<Datatable::WorldBoss> dtWorldBoss() const;  // none when the tables lack the season
  int32_t idStage() const;
  int32_t minDamage() const;  // from here on a fight counts as won
  float hp() const;           // what is left, 0 to 1: falls with the season's time
  std::vector<Row<Datatable::WorldBossOption>> options() const;
  bool IsHeroBan(const Rec<TarnHeroData>& hero) const;
  std::string GetHeroBanText(const Rec<TarnHeroData>& hero) const;
};

}  // namespace Tarn
