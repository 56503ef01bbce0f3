/*
 * Describes the columns of the battle tables and declares the table objects; BattleLookup builds
 * its maps from two of them.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct BattleSceneData {
  TABLE_ROW(BattleSceneData, INT(BuildingID, Category, FakeKey, Scene, StageHelperIndex),
            REFERS(BuildingID->BaseBuilding))
};
extern Table<BattleSceneData> dtBattleSceneData;

struct BattleSpeed {
  TABLE_ROW(BattleSpeed, INT(ID), FLOAT(Speed))
};
extern Table<BattleSpeed> dtBattleSpeed;

// One share, Value, for a pair of Parent and Child. Both numbers can recur over the rows, hence
// the grouped maps in BattleLookup.
struct ParentDist {
  TABLE_ROW(ParentDist, INT(Child, FakeKey, Parent), FLOAT(Value))
};
extern Table<ParentDist> dtParentDist;

// Both texts hold JSON lists of [x,y,z] points.
struct ReservedPos {
  TABLE_ROW(ReservedPos, INT(PosID), TEXT(MeleePositions, RangePositions))
};
extern Table<ReservedPos> dtReservedPos;

}  // namespace Tarn::Datatable
