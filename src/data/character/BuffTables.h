/*
 * Describes the columns of the buff tables and declares the table objects. A buff names up to two
 * elements by id, and an element says what is changed and how that is worded.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct BonusAggro {
  TABLE_ROW(BonusAggro, INT(Aggro), FLOAT(Param))
};
extern Table<BonusAggro> dtBonusAggro;

struct Buff {
  TABLE_ROW(Buff, INT(ElementID1, ElementID2, ID, Layer1, Layer2, MaxStack), FLOAT(Duration),
            BOOL(IsDispelled, IsSymbol),
            TEXT(EndEffect1, EndEffect2, Icon, LoopEffect1, LoopEffect2, StartEffect1, StartEffect2,
                 Texture),
            REFERS(ElementID1->BuffElement, ElementID2->BuffElement))
};
extern Table<Buff> dtBuff;

// TypeGroup and Value belong together: Value is a number within the type. TextSign steers the
// wording in GetBuffElementText, where 0 means a plain description.
struct BuffElement {
  TABLE_ROW(BuffElement, INT(ID, Sign, TextSign, Time, TypeGroup, Value), LANGUAGE(ID, Desc))
};
extern Table<BuffElement> dtBuffElement;

struct BuffEvent {
  TABLE_ROW(BuffEvent, INT(ID, StatDisplay, StatID, StatOperator, StatType), TEXT(Icon),
            LANGUAGE(ID, Desc, DetailDesc))
};
extern Table<BuffEvent> dtBuffEvent;

// ID is the immune group and may recur, with one AbnormalState to a row.
struct ImmuneAbnormal {
  TABLE_ROW(ImmuneAbnormal, INT(AbnormalState, FakeKey, ID))
};
extern Table<ImmuneAbnormal> dtImmuneAbnormal;

}  // namespace Tarn::Datatable
