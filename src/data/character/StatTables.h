/*
 * Describes the stat tables as row types, each with the extern Table that holds its rows. A stat
 * is given by StatType and Stat together.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// StatLookup.cpp also makes rows of this type at run time, setting only StatType, Stat and Value.
struct BonusStatValue {
  TABLE_ROW(BonusStatValue, INT(FakeKey, GroupID, Stat, StatType), FLOAT(Value))
};
extern Table<BonusStatValue> dtBonusStatValue;

struct CombatPoint {
  TABLE_ROW(CombatPoint, INT(FakeKey, Stat, StatType), FLOAT(Multiplier))
};
extern Table<CombatPoint> dtCombatPoint;

struct ContentStat {
  TABLE_ROW(ContentStat, INT(ContentType, FakeKey, Stat, StatCal, StatType), FLOAT(StatVal))
};
extern Table<ContentStat> dtContentStat;

struct CPWeightRate {
  TABLE_ROW(CPWeightRate, INT(CharID, FakeKey, Role, Stat, StatType), FLOAT(WeightRate),
            REFERS(CharID->CharData))
};
extern Table<CPWeightRate> dtCPWeightRate;

struct StatData {
  TABLE_ROW(StatData, INT(ID),
            FLOAT(DexBase, DexUp, IntBase, IntUp, StrBase, StrUp, VitBase, VitUp))
};
extern Table<StatData> dtStatData;

}  // namespace Tarn::Datatable
