/*
 * Finds the race rewards that can be claimed in a season and requests the next season after its
 * end. A race's score is held against the table row one level above the level already claimed, so
 * rewards are taken in order of level.
 */
#include "records/RaceBattleSeason.h"

#include <algorithm>

#include "data/base_guild_pvp/RaceBattleTables.h"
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
  const auto row = Datatable::dtRaceBattleSeason[season];
  return row && std::ranges::any_of(kRaces, [&](Races race) {
           // With level 2 claimed, level 3 is looked up and its Point is enough when it equals the
           // score. Past the highest level there is no row, and the race offers nothing.
           const auto next = Datatable::RaceBattleSeasonReward::FindOrNone(
               row->RewardID, ToInt(race), FindRewardedLevel(race) + 1);
           return next && next->Point <= FindScore(race);
         });
}

int32_t RaceBattleSeason::FindLowestRewaredLevel() const {
  // Starts at the table's highest level, which the result therefore can't exceed.
  int32_t lowest = Datatable::RaceBattleSeasonReward::FindMaxLevel();
  for (const Races race : kRaces) lowest = std::min(lowest, FindRewardedLevel(race));
  return lowest;
}

Routine RaceBattleSeason::RequestUpdateRaceBattleSeason(Action<> onSuccess) {
  if (!IsSeasonEnded()) co_return;
  co_await TarnHandler::Send("raceBattleUpdateSeason", {}, {.isClearReward = false})
      ->SetSuccessAction(onSuccess)
      ->WaitForResponse();
}

}  // namespace Tarn
