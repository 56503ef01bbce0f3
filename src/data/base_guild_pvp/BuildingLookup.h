#pragma once
#include <cstdint>
#include <string>

#include "data/Loaded.h"
#include "data/base_guild_pvp/BuildingTables.h"
#include "data/types/TownTypes.h"

// Buildings of the town. Lookups of a missing id log it and answer 0, false or an empty text unless
// said.
namespace Tarn::Datatable {

extern Loaded<OrderedMap<int32_t, RESOURCE>> dtIDBuildingToResource;
extern Loaded<OrderedMap<RESOURCE, int32_t>> dtResourceToIDBuilding;
void ParsingBaseBuilding();

RESOURCE ConvertIDBuildingToResource(int32_t idBuilding);  // ENDINDEX for none
int32_t ConvertResourceToIDBuilding(RESOURCE resource);
std::string GetBuildingName(int32_t idBuilding);
std::string GetBuildingDesc(int32_t idBuilding);
// The hall opens at a master level, everything else at a level of the hall.
bool IsUnlockBuilding(int32_t idBuilding);
std::string GetUnlockBuildingLevelString(int32_t idBuilding);
std::string GetUnlockBuildingLevelTouchString(int32_t idBuilding);
// What a missing amount of a base resource costs in cash; the largest number when it can't be
// bought.
int32_t GetBaseResourceCost(int32_t neededReward);

int32_t GetLastHallLevel();
// How full the bar of the master level is; not clamped.
float GetMasterExpRate(int32_t exp, int32_t lv);
int32_t baseLevelExpCurrent();  // gained within the player's level
int32_t baseLevelRemainExp();   // missing to the next one

}  // namespace Tarn::Datatable
