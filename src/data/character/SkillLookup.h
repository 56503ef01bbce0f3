#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/character/SkillTables.h"

namespace Tarn::Datatable {

// ----- indexes -----
// By skill: when each hit lands, for the skill's two animations.
extern Loaded<OrderedMap<int32_t, std::vector<float>>> dtActiveSkillTimes0, dtActiveSkillTimes1;
// By skill, in the order of execution.
extern Loaded<OrderedMap<int32_t, std::vector<Row<ActiveSkillFunction>>>> dtActiveSkillFunctionByID;
// By character: slot n holds the skill of SKILL_TYPE n + 1.
using SkillSets = std::array<Row<SkillSet>, 10>;
extern Loaded<OrderedMap<int32_t, SkillSets>> dtCharSkillSets;
// By skill index, then level.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, int32_t>>> dtSkillOpenIDs;

void ParsingActiveSkill();
void ParsingActiveSkillFunction();
void SortActiveSkillFunctionByID();
void ParsingSkillSet();
void ParsingSkillOpen();

float GetActiveSkillTime(int32_t idActiveSkill, int32_t aniIndex, int32_t hitIndex);  // seconds
bool IsResurrectSkill(int32_t idSkill);
Row<ActiveSkillFunction> FindActiveSkillFunction(int32_t idSkill, int32_t funcIndex);
bool IsSkillMaxLevel(int32_t charSkillIndex, int32_t lv);
// What raising the skill to this level takes; false when there is no such level.
bool GetSkillOpenCost(int32_t charSkillIndex, int32_t lv, int32_t& enableHeroLevel,
                      int32_t& costItemID, int32_t& costItemValue);
// Those that are told before a battle.
std::vector<Row<ActiveSkill>> GetNoticedSkills(int32_t idCharData);
int32_t GetFirstSkillID(int32_t idCharData, bool isDanger);  // -1 for none

// An active or a passive skill; empty when there is no such skill.
struct SkillText {
  std::string name, desc;
};
SkillText GetSkillText(int32_t idSkill, int32_t skillLevel);
SkillText GetSkillNameAndDesc(int32_t idCharData, int32_t skillLevel, bool isDanger);  // the first

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

std::string SkillName(Row<Datatable::ActiveSkill> skill);
bool CheckFuncLevel(Row<Datatable::ActiveSkillFunction> function, int32_t skillLv);

}  // namespace Tarn::DatatableExtensions
