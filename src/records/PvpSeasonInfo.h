#pragma once
#include <cstdint>

#include "engine/Delegate.h"
#include "engine/Routine.h"
#include "records/TarnNetElement.h"

namespace Tarn {

// The season of hero PvP. After its start and its end rankings are computed for a while.
struct PvpSeasonInfo : TarnNetElement {
  ZU_RECORD(PvpSeasonInfo)
  int32_t idSeason = 0;
  int64_t startDate = 0, endDate = 0;
  int64_t ResetDurationMinute = 0;

  bool newSeasonFlag = false;        // the reward of the season that turned over is still to come
  bool lastWeekRankRefresh = false;  // the rankings are to be loaded anew

  bool IsOnPvpSeason() const;
  bool IsEndSeason() const;
  bool IsOnPvpCheckingTime() const;
  int64_t GetSeasonCheckingEndTime() const;  // -1 without a season
  bool IsEndCheckingTime() const;

  void UpdateLogin(Action<> onEnd);
  Routine UpdateLobby(Action<bool> onEndUpdate);  // told whether the season was loaded anew
  // Goes on when the present season is known: the last one may have ended since. A failure has been
  // told to the player.
  void Renew(Action<> goOn);
};

}  // namespace Tarn
