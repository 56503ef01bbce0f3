/*
 * Describes the skill tables as row types, each with the extern Table that holds its rows.
 * SkillLookup.cpp indexes most of them by skill or by character.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// Time_0 and Time_1 are text because each holds a comma-separated list, which ParsingActiveSkill
// turns into floats.
struct ActiveSkill {
  TABLE_ROW(ActiveSkill,
            INT(ActiveStart, AggroAdd, Auto, Condition, ConVal, Count, DamageType, DescAfterSkillLv,
                ID, IsNoticed, IsSpell, MoveType, Objective, Priority, Projectile, UseType),
            FLOAT(AggroRate, CoolTime, Range, ReuseTime), TEXT(Icon, Time_0, Time_1),
            LANGUAGE(ID, Desc, DescAfter, Name))
};
extern Table<ActiveSkill> dtActiveSkill;

// One skill has many rows, joined by ActiveSkillID and ordered by FuncIndex.
struct ActiveSkillFunction {
  TABLE_ROW(ActiveSkillFunction,
            INT(ActiveSkillID, BuffID, EffectSubjectNum, FuncIndex, FuncMaxLv, FuncMinLv, Function,
                Key, SummonID, TargetNum, TargetType),
            FLOAT(Param1, Param2, Param3, Param4, TargetArea),
            REFERS(ActiveSkillID->ActiveSkill, BuffID->Buff, SummonID->SummonData))
};
extern Table<ActiveSkillFunction> dtActiveSkillFunction;

struct PassiveSkill {
  TABLE_ROW(PassiveSkill, INT(ID, Stat_0_ID, Stat_0_Type, Stat_1_ID, Stat_1_Type),
            FLOAT(Stat_0_Base, Stat_0_Up, Stat_1_Base, Stat_1_Up), TEXT(Icon),
            LANGUAGE(ID, Desc, Name))
};
extern Table<PassiveSkill> dtPassiveSkill;

// SkillIndex points to the CharSkillIndex column of SkillSet.
struct SkillOpen {
  TABLE_ROW(SkillOpen,
            INT(CostItemID, CostItemVal, EnableHeroLevel, ID, IsMaxLevel, SkillIndex, SkillLevel),
            REFERS(CostItemID->ItemBase, SkillIndex->SkillSet.CharSkillIndex))
};
extern Table<SkillOpen> dtSkillOpen;

// SkillID may name an active or a passive skill, hence the two references. Type, from 1 to 10,
// picks the character's slot.
struct SkillSet {
  TABLE_ROW(SkillSet, INT(CharID, CharSkillIndex, FakeKey, IsDanger, SkillID, Type),
            REFERS(CharID->CharData, SkillID->ActiveSkill, SkillID->PassiveSkill))
};
extern Table<SkillSet> dtSkillSet;

}  // namespace Tarn::Datatable
