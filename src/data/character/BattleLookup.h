#pragma once
#include <cstdint>
#include <vector>

#include "data/Loaded.h"
#include "data/character/BattleTables.h"
#include "engine/SceneObject.h"

namespace Tarn::Datatable {

// Where attackers stand around a character.
using Positions = std::vector<Engine::Vector3>;
extern Loaded<OrderedMap<Row<ReservedPos>, Positions>> dtReservedPos_MeleePositionsXYZ,
    dtReservedPos_RangePositionsXYZ;
void ParsingReservedPos();

// The shares of parent stats in child stats, by either.
extern Loaded<OrderedMap<int32_t, std::vector<Row<ParentDist>>>> dtParentDistByParent,
    dtParentDistByChild;
void MakeParentDistSet();

// The map of a battle that comes from no stage; none without a match.
Row<BattleSceneData> GetBattleSceneData(int32_t category, int32_t idBuilding);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

const Datatable::Positions& MeleePositionsXYZ(Row<Datatable::ReservedPos> row);
const Datatable::Positions& RangePositionsXYZ(Row<Datatable::ReservedPos> row);

}  // namespace Tarn::DatatableExtensions
