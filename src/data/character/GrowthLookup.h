#pragma once
#include <cstdint>
#include <vector>

#include "data/Loaded.h"
#include "data/character/GrowthTables.h"
#include "data/types/CharacterTypes.h"

// Levels, evolution grades and limit breaks.
namespace Tarn::Datatable {

// By hero, then evolution grade: the stats gained there.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, std::vector<Row<EvoStat>>>>>
    dtEvoStatsByHeroEvo;
void ParsingEvoStat();

int32_t GetHeroMaxLevel(int32_t evo, int32_t limitBreak = 0);
bool IsPossibleLevelUp(CHARACTER_TYPE charType, int32_t lv);  // there is such a level
int32_t GetRequireExp(CHARACTER_TYPE charType, int32_t lv);   // 0 for none
// How full the experience bar is; not clamped.
float GetCharExpRate(CHARACTER_TYPE charType, int32_t exp, int32_t lv);

const std::vector<Row<EvoStat>>& GetEvoStatList(int32_t idHero, int32_t evo);
int32_t GetEvoStatCount(int32_t idHero, int32_t evo);
// The account can pay the extra material of the evolution to this grade.
bool GetEvoSubMaterialEnable(int32_t evo);

int32_t GetRequireHeroLimitBreakEther(int32_t limitBreak);  // 0 for none
float GetHeroLimitBreakStatRate(int32_t limitBreak);        // 1 for none

int32_t GetTarnSkillLevel(int32_t level);
int32_t GetTowerSkillLevel(int32_t level);

}  // namespace Tarn::Datatable
