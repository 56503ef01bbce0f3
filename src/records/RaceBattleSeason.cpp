#include "records/RaceBattleSeason.h"

#include <algorithm>

#include "data/base_guild_pvp/RaceBattleTables.h"
#include "engine/Log.h"
#include "framework/Fields.h"
#include "server/Send.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(RaceBattleSeason, points, rewardLogs, season, time)

namespace {

// The races that take part.
constexpr Races kRaces[] = {Races::Human, Races::Orc,    Races::DarkElf,  Races::Undead,
                            Races::Beast, Races::Dragon, Races::Machinery};

}  // namespace

bool RaceBattleSeason::IsSeasonEnded() const { return time < TarnHandler::serverTime(); }

bool RaceBattleSeason::IsRewardEnable() const {
  for (const Races race : kRaces) {
    if (FindRewardedLevel(race) >=
        Datatable::RaceBattleSeasonReward::FindLevel(ToInt(race), FindScore(race)))
      continue;
    LogInfo("REWARD ENABLED!!!");
    return true;
  }
  return false;
}

int32_t RaceBattleSeason::FindLowestRewaredLevel() const {
  int32_t lowest = Datatable::RaceBattleSeasonReward::FindMaxLevel();
  for (const Races race : kRaces) lowest = std::min(lowest, FindRewardedLevel(race));
  return lowest;
}

Routine RaceBattleSeason::RequestUpdateRaceBattleSeason(Action<> onSuccess) {
  if (!IsSeasonEnded()) co_return;
  co_await TarnHandler::Send("raceBattleUpdateSeason")
      ->SetSuccessAction(onSuccess)
      ->WaitForResponse();
}

}  // namespace Tarn
