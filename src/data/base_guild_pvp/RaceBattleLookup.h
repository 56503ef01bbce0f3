#pragma once
#include <cstdint>
#include <vector>

#include "data/Loaded.h"
#include "data/base_guild_pvp/RaceBattleTables.h"

namespace Tarn::Datatable {

// By race: its wave, in the order of appearance.
extern Loaded<OrderedMap<int32_t, std::vector<Row<RaceBattle>>>> dtSortedRaceBattle;
// By race, then role: the listed heroes.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, std::vector<int32_t>>>> dtRaceHeroID;
void MakeSortedRaceBattle();
void MakeRaceHeroID();

// What is missing is logged: 0.
int32_t GetRandomRaceHeroID(int32_t race, int32_t role);
int32_t GetRaceBattleRewardGrade(int32_t point);
int32_t GetRaceBattleRewardGold(int32_t id);

}  // namespace Tarn::Datatable
