/*
 * Defines the tables that SkillTables.h declares, so that every user shares the same objects.
 */
#include "data/character/SkillTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<ActiveSkill> dtActiveSkill;
Table<ActiveSkillFunction> dtActiveSkillFunction;
Table<PassiveSkill> dtPassiveSkill;
Table<SkillOpen> dtSkillOpen;
Table<SkillSet> dtSkillSet;

}  // namespace Tarn::Datatable
