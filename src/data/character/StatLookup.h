#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/character/StatTables.h"
#include "data/types/StatTypes.h"

namespace Tarn::Datatable {

struct EquipTree;

// By group: flat bonuses. The grades of monsters have groups with negative ids.
extern Loaded<OrderedMap<int32_t, std::vector<Row<BonusStatValue>>>> dtBonusStatGroupValues;
// By CONTENT_TYPE: the changes that count there.
extern Loaded<OrderedMap<int32_t, std::vector<Row<ContentStat>>>> dtContentStatByContentType;

void ParsingBonusStatValues();
void ParsingMonsterGradeData();
void AddBonusStatGroupValues(int32_t key, int32_t statType, int32_t stat, int32_t value);
void MakeContentStatByContentType();

// How much the stat weighs in the combat point of a hero.
float GetCpWeightRate(int32_t role, int32_t idChar, int32_t statType, int32_t stat);

// ----- how stats are shown; a stat is a STAT_TYPE and an id within it -----
bool isRateStat(int32_t statType, int32_t id);         // held in tenths of a percent
bool isAbsStat(int32_t statType, int32_t id);          // shown without its sign
bool isDisplayPlusStat(int32_t statType, int32_t id);  // may have a plus sign

std::optional<std::string> GetStatNameString(int32_t statType, int32_t id);
// A value as it is held. resultValue is what is shown: a whole number, or percent.
std::string GetStatValueString(int32_t statType, int32_t id, bool withPlusMark, double statValue,
                               double& resultValue);
std::string GetStatValueString(int32_t statType, int32_t id, bool withPlusMark, double statValue);
std::string GetStatValueString2(int32_t statType, int32_t id, double statValue);  // a change's size
std::string GetResultStatValueString(int32_t statType, int32_t id, double resultValue);
// Name and value in the format's {0} and {1}; empty for a stat without a name.
std::string GetStatString(int32_t statType, int32_t id, double value, double& resultValue,
                          bool isResultValue, std::string_view format);
std::string GetStatString(int32_t statType, int32_t id, double value, std::string_view format);
std::string GetStatString(int32_t statType, int32_t id, double value, bool isResultValue,
                          std::string_view format);
std::string GetDisplayString(STAT_DISPLAY type, double value);
std::string GetCombatPointString(int64_t combatPoint, bool isAverage = false);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// Adds the stat's label; nothing for a stat without a name.
void SetStatDescString(int32_t type, int32_t id, int32_t val, std::string& text, bool addLineBreak);
void SetStatDescString(int32_t type, int32_t id, int32_t val, std::vector<std::string>& list);
void GetRankUpShowLabels(Row<Datatable::EquipTree> tree, std::vector<std::string>& result);

}  // namespace Tarn::DatatableExtensions
