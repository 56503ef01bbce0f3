/*
 * Defines the battle tables that the header declares extern, one object for each.
 */
#include "data/character/BattleTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<BattleSceneData> dtBattleSceneData;
Table<BattleSpeed> dtBattleSpeed;
Table<ParentDist> dtParentDist;
Table<ReservedPos> dtReservedPos;

}  // namespace Tarn::Datatable
