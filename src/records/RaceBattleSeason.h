#pragma once
#include <cstdint>

#include "data/types/CharacterTypes.h"
#include "engine/Delegate.h"
#include "engine/Routine.h"
#include "records/TarnDictionary.h"

namespace Tarn {

struct RaceBattleSeason : TarnNetElement {
  ZU_RECORD(RaceBattleSeason)
  TarnDictionary<int32_t, int32_t> points;      // by race
  TarnDictionary<int32_t, int32_t> rewardLogs;  // the highest level claimed
  int32_t season = 0;
  int64_t time = 0;  // its end

  int32_t FindScore(Races race) const { return points.Get(ToInt(race)); }
  int32_t FindRewardedLevel(Races race) const { return rewardLogs.Get(ToInt(race)); }
  bool IsSeasonEnded() const;
  bool IsRewardEnable() const;  // some race has a level to claim
  int32_t FindLowestRewaredLevel() const;
  // Loads the next season once this one has ended; the action runs only then.
  Routine RequestUpdateRaceBattleSeason(Action<> onSuccess);
};

}  // namespace Tarn
