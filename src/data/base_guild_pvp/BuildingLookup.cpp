/*
 * Answers questions about the town's buildings: names, unlock levels, what a missing resource
 * costs and how far a level has come. ParsingBaseBuilding fills two maps from the rows
 * dtBaseBuilding holds at that moment, and the two Convert functions read nothing but those maps.
 * The unlock functions share UnlockLevel, so the level that is shown and the level that is tested
 * stay the same. Levels and experience come from the player and account stores at each call.
 */
#include "data/base_guild_pvp/BuildingLookup.h"

#include <algorithm>
#include <limits>

#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/GrowthTables.h"
#include "data/types/SpecialItemID.h"
#include "records/TarnUserData.h"

namespace Tarn::Datatable {
namespace {

constexpr int32_t kTextSize = 35;

bool IsHall(int32_t idBuilding) { return idBuilding == BUILDING::HALL; }
int32_t UnlockLevel(const BaseBuilding& row) {
  // The hall can't wait for its own level, so its EnableHallLevel column is ignored and the
  // settings decide.
  return IsHall(row.ID) ? settingData->HallEnableMasterLevel : row.EnableHallLevel;
}

RESOURCE ResourceOf(int32_t idItem) {
  switch (idItem) {
    case SpecialItemID::DarkEther:
      return RESOURCE::DARKETHER;
    case SpecialItemID::Lumber:
      return RESOURCE::LUMBER;
    case SpecialItemID::Cubic:
      return RESOURCE::CUBIC;
    default:
      // A building with some other resource item still enters both maps, under ENDINDEX.
      return RESOURCE::ENDINDEX;
  }
}

}  // namespace

Loaded<OrderedMap<int32_t, RESOURCE>> dtIDBuildingToResource;
Loaded<OrderedMap<RESOURCE, int32_t>> dtResourceToIDBuilding;

void ParsingBaseBuilding() {
  auto& byId = dtIDBuildingToResource.Edit();
  auto& byResource = dtResourceToIDBuilding.Edit();
  byId.clear();
  byResource.clear();
  for (const auto& [_, row] : dtBaseBuilding) {
    // Without a resource item a building stays out of both maps, and converting it is logged as an
    // error.
    if (row->ResourceItemID == 0) continue;
    byId.emplace(row->ID, ResourceOf(row->ResourceItemID));
    // emplace keeps the first entry: when two buildings yield the same resource, the earlier row
    // answers for it.
    byResource.emplace(ResourceOf(row->ResourceItemID), row->ID);
  }
}

RESOURCE ConvertIDBuildingToResource(int32_t idBuilding) {
  auto found = dtIDBuildingToResource->find(idBuilding);
  return found != dtIDBuildingToResource->end()
             ? found->second
             : ErrorObject(RESOURCE::ENDINDEX, "ConvertIDBuildingToResource", idBuilding);
}
int32_t ConvertResourceToIDBuilding(RESOURCE resource) {
  auto found = dtResourceToIDBuilding->find(resource);
  return found != dtResourceToIDBuilding->end()
             ? found->second
             : ErrorObject(0, "ConvertResourceToIDBuilding", ToInt(resource));
}
std::string GetBuildingName(int32_t idBuilding) {
  auto row = dtBaseBuilding[idBuilding];
  return row ? row->Name() : ErrorObject(std::string(), "GetBuildingName", idBuilding);
}
std::string GetBuildingDesc(int32_t idBuilding) {
  auto row = dtBaseBuilding[idBuilding];
  return row ? row->Desc() : ErrorObject(std::string(), "GetBuildingDesc", idBuilding);
}

bool IsUnlockBuilding(int32_t idBuilding) {
  auto row = dtBaseBuilding[idBuilding];
  if (!row) return ErrorObject(false, "IsUnlockBuilding", idBuilding);
  const auto& player = PlayerDataStore::PlayerData;
  return (IsHall(idBuilding) ? player.PlayerLv : player.HallLv) >= UnlockLevel(*row);
}
std::string GetUnlockBuildingLevelString(int32_t idBuilding) {
  auto row = dtBaseBuilding[idBuilding];
  if (!row) return ErrorObject(std::string(), "GetUnlockBuildingLevelString", idBuilding);
  return GetUIText(UITextEnum::COMMON_LEVEL, UnlockLevel(*row), kTextSize);
}
std::string GetUnlockBuildingLevelTouchString(int32_t idBuilding) {
  auto row = dtBaseBuilding[idBuilding];
  if (!row) return ErrorObject(std::string(), "GetUnlockBuildingLevelTouchString", idBuilding);
  return GetUIText(IsHall(idBuilding) ? UITextEnum::COMMON_UNLOCK_ENABLE_MASTER_LEVEL
                                      : UITextEnum::COMMON_UNLOCK_ENABLE_HALL_LEVEL,
                   UnlockLevel(*row));
}

int32_t GetBaseResourceCost(int32_t n) {
  constexpr int64_t kNone = std::numeric_limits<int32_t>::max();
  for (const auto& [_, row] : dtBaseResourceCost) {
    // The lower end is exclusive and the upper inclusive, so 200 belongs to the row 100 to 200,
    // not to 200 to 300. A row that passes has a width of at least 1, which keeps the division
    // below from dividing by zero.
    if (n <= row->BeginResource || n > row->EndResource) continue;
    const int64_t width = int64_t{row->EndResource} - row->BeginResource;
    const int64_t part =
        (int64_t{row->EndCash} - row->BeginCash) * (int64_t{n} - row->BeginResource);
    // Interpolates between the two prices and drops the fraction. If 100 to 200 costs 10 to 20,
    // then 155 costs (10 * 100 + 10 * 55) / 100 = 15. The clamp keeps the cast within 32 bits.
    return static_cast<int32_t>(std::clamp((row->BeginCash * width + part) / width, -kNone, kNone));
  }
  // Reached above the last range, in a gap, and for an amount at or below the lowest
  // BeginResource.
  return static_cast<int32_t>(kNone);
}

int32_t GetLastHallLevel() {
  int32_t last = 0;
  for (const auto& [_, row] : dtHall) last = std::max(last, row->Level);
  return last;
}

float GetMasterExpRate(int32_t exp, int32_t lv) {
  if (lv < 1 || !dtLevelData[lv]) return 0;
  if (!dtLevelData[lv + 1]) return 1;
  const int32_t from = dtLevelData[lv]->Exp, to = dtLevelData[lv + 1]->Exp;
  // Exp is a running total: from 100 to 300, 150 gives 50 / 200 = 0.25. Two levels with the same
  // total count as full, which avoids dividing by zero.
  return to == from ? 1 : static_cast<float>(exp - from) / static_cast<float>(to - from);
}

static Row<LevelData> FindLevelData(int32_t level) {
  auto row = dtLevelData[level];
  if (!row) Engine::LogWarning("base level error : " + std::to_string(level));
  return row;
}
int32_t baseLevelExpCurrent() {
  const auto user = AccountDataStore::instance()->user;
  auto row = FindLevelData(user->level);
  return row ? user->exp - row->Exp : 0;
}
int32_t baseLevelRemainExp() {
  const auto user = AccountDataStore::instance()->user;
  // With totals of 100 and 300 and 150 gained, 150 remain. At the last level there is no next row,
  // so this logs a warning and gives 0.
  auto row = FindLevelData(user->level + 1);
  return row ? row->Exp - user->exp : 0;
}

}  // namespace Tarn::Datatable
