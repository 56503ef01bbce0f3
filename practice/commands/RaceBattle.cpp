// Race battles: what their points bring, chests that open slowly, and the season.
#include <algorithm>

#include "data/types/RewardTypeName.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Seasons.h"
#include "practice/World.h"

namespace Practice {
namespace {

constexpr int64_t kHour = 3600000;
namespace Name = Tarn::RewardTypeName;

// ----- chests -----

const Value& Chest(Call& c) {
  // Grade 0 marks an empty slot, so a chest has to have more. The result refers to the account; a
  // caller that writes to the slot and reads on needs a copy.
  const Value& chest = c.User("raceBattleChest", c.Int("idSlot"));
  Demand(Cell(chest, "grade") > 0, Why::Gone);
  return chest;
}
// Writes the slot as a whole. Without the two times the chest is closed and waiting, since a
// startTime of 0 means that opening hasn't begun.
void SetChest(Call& c, int64_t idSlot, int64_t grade, int64_t race, int64_t level,
              int64_t startTime = 0, int64_t endTime = 0) {
  c.Change({"raceBattleChest", idSlot}, Map{{"grade", grade},
                                            {"race", race},
                                            {"level", level},
                                            {"startTime", startTime},
                                            {"endTime", endTime}});
}
// Sets the slot to zeros and doesn't remove it, so resultRaceBattle still finds it and can fill it
// again.
void Empty(Call& c) { SetChest(c, c.Int("idSlot"), 0, 0, 0); }
void Open(Call& c) {
  // Has to be a copy: Empty sets the level to 0 before it is used below. A chest of level 3 brings
  // 30.
  const Value chest = Chest(c);
  Empty(c);
  c.Reward(Name::Ethereum, 0, 10 * Cell(chest, "level"));
  c.SendRewards();
}

const Command startRaceBattleChest("startRaceBattleChest", "idSlot", [](Call& c) {
  // One chest opens at a time. Any startTime in any slot refuses the request, including that of
  // this same chest, until Empty or a new chest clears it.
  const Value chest = Chest(c);
  for (const auto& [idSlot, other] : c.User("raceBattleChest").AsMap())
    Demand(Cell(other, "startTime") == 0, Why::Full);
  const int64_t grade = Cell(chest, "grade"), now = Call::Now();
  // OpenTime is in hours: 4 puts the end 14,400,000 ms after now.
  const int64_t hours = Cell(c.world.Row("RaceBattleReward", grade), "OpenTime");
  SetChest(c, c.Int("idSlot"), grade, Cell(chest, "race"), Cell(chest, "level"), now,
           now + hours * kHour);
});
const Command takeRaceBattleChest("takeRaceBattleChest", "idSlot", [](Call& c) {
  const int64_t end = Cell(Chest(c), "endTime");
  // An end of 0 belongs to a chest that was never started. Without the first test it would pass as
  // long over.
  Demand(end != 0 && Call::Now() >= end, Why::TooEarly);
  Open(c);
});
const Command instantlyRaceBattleChest("instantlyRaceBattleChest", "idSlot", [](Call& c) {
  // Paid before opening, because Open clears the endTime that the price depends on.
  PayToFinish(c, Cell(Chest(c), "endTime"), "InstantCompleteCostOnRaceBattle");
  Open(c);
});
const Command removeRaceBattleChest("removeRaceBattleChest", "idSlot", Empty);

// ----- battles -----

// The last row of the table that the points reach.
int64_t Reached(const World& world, const char* table, const char* column, int64_t point) {
  // Taking the greatest key makes the order of the rows unimportant. With thresholds 0, 100 and
  // 300 under keys 1, 2 and 3, 150 points give 2. If no row is reached, the result is 0.
  int64_t best = 0;
  for (const auto& [key, row] : world.Rows(table))
    if (point >= Cell(row, column)) best = std::max<int64_t>(best, std::stoll(key));
  return best;
}
const Command resultRaceBattle("resultRaceBattle", "idSearch epNum point", [](Call& c) {
  const int64_t point = c.Int("point"), grade = Reached(c.world, "RaceBattleReward", "Min", point);
  const int64_t race = Cell(Card(c, c.Int("epNum")), "selectRace");
  c.Change({"area", c.Int("idSearch"), "eps", c.Int("epNum"), "clear"}, true);
  // Points add up for each race on its own, and raceBattleGetSeasonReward compares that sum.
  c.Change({"raceBattleSeason", "points", race},
           Number(c.User("raceBattleSeason", "points", race)) + point);
  c.Reward(Name::Gold, 0, Cell(c.world.Row("RaceBattleReward", grade), "Gold"));
  // The first empty slot gets the chest. When all are taken there is none, but gold and points
  // still count.
  for (const auto& [idSlot, chest] : c.User("raceBattleChest").AsMap()) {
    if (Cell(chest, "grade") > 0) continue;
    // The key belongs to the map that SetChest writes to, so the number is taken out before, and
    // the loop ends right after the write.
    const int64_t slot = std::stoll(idSlot);
    SetChest(c, slot, grade, race, Reached(c.world, "RaceBattleChestLevel", "MinPoint", point));
    c.Reward(Name::RaceBattleChest, slot, 1);
    break;
  }
  c.SendRewards();
});

// ----- the season -----

const Command raceBattleGetSeasonReward("raceBattleGetSeasonReward", "race level", [](Call& c) {
  const int64_t race = c.Int("race"), level = c.Int("level");
  // rewardLogs holds the last level taken, so levels go in order: level 3 needs a log of 2, and
  // asking again for 3 fails. Too few points or the wrong turn leave the loop and end in the same
  // error as a missing row.
  for (const auto& [key, row] : c.world.Rows("RaceBattleSeasonReward")) {
    if (Cell(row, "Race") != race || Cell(row, "Level") != level) continue;
    if (Number(c.User("raceBattleSeason", "points", race)) < Cell(row, "Point") ||
        Number(c.User("raceBattleSeason", "rewardLogs", race)) != level - 1)
      break;
    c.Change({"raceBattleSeason", "rewardLogs", race}, level);
    for (const char* i : {"0", "1"})
      if (const int64_t idItem = Cell(row, std::string("ItemID_") + i))
        Grant(c, idItem, Cell(row, std::string("ItemVal_") + i));
    return c.SendRewards();
  }
  throw ServerFault{};
});
const Command raceBattleUpdateSeason("raceBattleUpdateSeason", "", [](Call& c) {
  const Season season = c.world.calendar.Present("RaceBattleSeason", Call::Now());
  c.Change({"raceBattleSeason"}, Map{{"season", season.id}, {"time", season.to}});
});

}  // namespace
}  // namespace Practice
