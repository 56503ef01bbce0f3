/*
 * Measures a run against the gold and ether that the player had at its start, so spending counts
 * as negative.
 */
#include "explore/AutoExplorationResultData.h"

#include "engine/Time.h"
#include "framework/Fields.h"
#include "records/TarnUserData.h"

namespace Tarn {

ZU_FIELDS(AutoExplorationResultData, startTime, startGold, startEther, searchCount, feverCount,
          succBattleCount, failBattleCount, time, gold, ether, isStart)

static float Now() { return static_cast<float>(Time::RealNow()); }

// Clears everything first, so that no counts carry over from an earlier run.
void AutoExplorationResultData::Start(const TarnUserData& user) {
  *this = {};
  isStart = true;
  startTime = Now();
  startGold = user.tGold();
  startEther = user.ether;
}
bool AutoExplorationResultData::Check(const TarnUserData& user) {
  // After Stop the last figures stay as they were.
  if (!isStart) return false;
  time = Now() - startTime;
  gold = user.tGold() - startGold;
  ether = user.ether - startEther;
  return true;
}

}  // namespace Tarn
