/*
 * Answers questions about race battles: who appears, what a score earns and which season reward
 * applies. Two indexes, waves by race and listed heroes by race and role, have to be built from
 * their tables before they are read. The other lookups scan their tables row by row, so where they
 * stop at the first match the row order decides. Some log a miss and return 0, others throw.
 */
#include "data/base_guild_pvp/RaceBattleLookup.h"

#include <algorithm>
#include <stdexcept>

#include "data/Lookup.h"
#include "data/character/CharacterLookup.h"
#include "data/types/PvpTypes.h"
#include "engine/Random.h"
#include "framework/DateTime.h"

namespace Tarn::Datatable {
namespace {

constexpr int32_t kListed = 1;  // of HeroData.ListState

}  // namespace

Loaded<OrderedMap<int32_t, std::vector<Row<RaceBattle>>>> dtSortedRaceBattle;
Loaded<OrderedMap<int32_t, OrderedMap<int32_t, std::vector<int32_t>>>> dtRaceHeroID;

void MakeSortedRaceBattle() {
  auto& index = dtSortedRaceBattle.Rebuild();
  for (const auto& [_, row] : dtRaceBattle) index[row->Race].push_back(row);
  // The sort is stable, so rows of a race with the same Time keep their table order.
  for (auto it = index.begin(); it != index.end(); ++it)
    std::ranges::stable_sort(it.value(), {}, [](auto& row) { return row->Time; });
}
void MakeRaceHeroID() {
  auto& index = dtRaceHeroID.Rebuild();
  for (const auto& [id, hero] : dtHeroData) {
    if (hero->ListState != kListed) continue;
    // A listed hero without character data is left out, since race and role come from there.
    if (auto looks = GetCharData(CHARACTER_TYPE::HERO, id))
      index[looks->Race][looks->Role].push_back(id);
  }
}

int32_t GetRandomRaceHeroID(int32_t race, int32_t role) {
  const auto& heroes = GetDict(GetDict(*dtRaceHeroID, race), role);
  if (heroes.empty()) return ErrorObject(0, "GetRandomRaceHeroID", race, role);
  return heroes[static_cast<size_t>(Engine::Random::Below(static_cast<int32_t>(heroes.size())))];
}
int32_t GetRaceBattleRewardGrade(int32_t point) {
  // Both ends count, and a negative Max means no upper limit: with Min 100 and Max -1, 5000 points
  // fit.
  for (const auto& [_, row] : dtRaceBattleReward)
    if (row->Min <= point && (row->Max < 0 || point <= row->Max)) return row->Grade;
  return ErrorObject(0, "GetRaceBattleRewardGrade", point);
}
int32_t GetRaceBattleRewardGold(int32_t id) {
  auto row = dtRaceBattleReward[id];
  return row ? row->Gold : ErrorObject(0, "GetRaceBattleRewardGold", id);
}

// Takes the first row whose MaxPoint is not below the points, so rows must rise by MaxPoint.
// MinPoint isn't checked: with limits 10 and 20, 11 points get the second row's level and 21
// points throw.
int32_t RaceBattleChestLevel::FindRewardChestLevel(int32_t battlePoint) {
  for (const auto& [_, row] : dtRaceBattleChestLevel)
    if (battlePoint <= row->MaxPoint) return row->Level;
  throw std::runtime_error("Point가 유효하지 않습니다.");
}

Row<RaceBattleSeason> RaceBattleSeason::Find(int32_t seasonId) {
  return dtRaceBattleSeason[seasonId];
}
int64_t RaceBattleSeason::GetStartTime() const { return ZU::Util::ParseDate(Start); }
int64_t RaceBattleSeason::GetEndTime() const { return ZU::Util::ParseDate(End); }

// Walks the race's rows, which must rise by Point, and keeps the last one passed. With level 1 at
// 100 points and level 2 at 300, a score of 50 gives 0, 299 gives 1 and 300 gives 2.
int32_t RaceBattleSeasonReward::FindLevel(int32_t race, int32_t score) {
  if (race == Races::None || race == Races::Royal)
    throw std::runtime_error("Race가 유효하지 않습니다.");
  Row<RaceBattleSeasonReward> previous;
  for (const auto& [_, row] : dtRaceBattleSeasonReward) {
    if (row->Race != race) continue;
    if (!previous && score < row->Point) return 0;
    if (previous && previous->Point <= score && score < row->Point) return previous->Level;
    previous = row;
  }
  return previous ? previous->Level : 0;
}
// Reads the Beast rows alone, so the result holds for another race only if its rows have the same
// levels.
int32_t RaceBattleSeasonReward::FindMaxLevel() {
  int32_t last = 0;
  for (const auto& [_, row] : dtRaceBattleSeasonReward)
    if (row->Race == Races::Beast) last = std::max(last, row->Level);
  return last;
}
std::vector<int32_t> RaceBattleSeasonReward::FindLevels(int32_t rewardSetId) {
  std::vector<int32_t> levels;
  for (const auto& [_, row] : dtRaceBattleSeasonReward)
    if (row->RewardID == rewardSetId && row->Race == Races::Beast) levels.push_back(row->Level);
  return levels;
}
Row<RaceBattleSeasonReward> RaceBattleSeasonReward::FindOrNone(int32_t rewardSetId, int32_t race,
                                                               int32_t level) {
  for (const auto& [_, row] : dtRaceBattleSeasonReward)
    if (row->RewardID == rewardSetId && row->Race == race && row->Level == level) return row;
  return {};
}
Row<RaceBattleSeasonReward> RaceBattleSeasonReward::Find(int32_t rewardSetId, int32_t race,
                                                         int32_t level) {
  if (auto row = FindOrNone(rewardSetId, race, level)) return row;
  throw std::runtime_error("RewardSetId, Race, Level이 유효하지 않습니다.");
}

}  // namespace Tarn::Datatable
