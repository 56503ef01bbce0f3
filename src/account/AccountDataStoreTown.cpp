// The town: its builders, plants, raids, defenders, research and storage.
#include <algorithm>
#include <limits>

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "data/base_guild_pvp/BuildingTables.h"
#include "records/TarnBaseData.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnHallData.h"
#include "records/TarnPlantData.h"
#include "records/TarnPlantLogData.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"
#include "records/TarnUserData.h"
#include "server/TarnHandler.h"

namespace Tarn {

namespace {

template <class D>
auto ValuesOf(const D& dictionary) {
  // Copies the values in the dictionary's order, so the caller's list is independent of later
  // insertions and removals.
  std::vector<typename D::mapped_type> values;
  for (const auto& [key, value] : dictionary) values.push_back(value);
  return values;
}

// Any production or storage slot of any plant.
bool AnySlot(const auto& plants, auto holds) {
  // Generic, as it has to serve both slot dictionaries of a plant. The slots are dereferenced
  // unchecked, so neither dictionary may hold an empty one.
  const auto any = [&](const auto& slots) {
    return std::ranges::any_of(slots, [&](auto& slot) { return holds(*slot.second); });
  };
  return std::ranges::any_of(plants, [&](auto& plant) {
    return any(plant.second->productSlot) || any(plant.second->storageSlot);
  });
}

}  // namespace

void AccountDataStore::UpdateBaseData(BaseDataFlag updateFlag) {
  // Without a table row for the hall's level, the previous maximum stays.
  if (HasFlag(updateFlag, BaseDataFlag::Hall))
    if (auto row = Datatable::dtHall[hall->level]) baseData->upgradeMax = row->WorkerCount;
  // Hall and plants share the builders, so a change to either calls for a new count.
  if ((updateFlag & (BaseDataFlag::Hall | BaseDataFlag::Plant)) != BaseDataFlag::None)
    CheckBaseUpgradeNow();
}

void AccountDataStore::CheckBaseUpgradeNow() {
  const auto plantsAtWork =
      std::ranges::count_if(plants, [](auto& plant) { return plant.second->isUpgrade(); });
  // The hall adds 1 while its upgrade time is set: two plants and the hall make 3.
  baseData->upgradeNow = static_cast<int32_t>(plantsAtWork) + (hall->upgradeTime > 0);
}

Rec<TarnPlantData> AccountDataStore::GetPlantData(int32_t idPlant) const {
  if (auto plant = plants.Get(idPlant)) return plant;
  // Callers get a blank record with the id filled in instead of null, and may read it unchecked.
  // It isn't put into the dictionary, so changes made to it are lost.
  auto unbuilt = Rec<TarnPlantData>::New();
  unbuilt->idPlant = idPlant;
  return unbuilt;
}

std::vector<Rec<TarnPlantData>> AccountDataStore::GetAllPlantData() const {
  return ValuesOf(plants);
}

int32_t AccountDataStore::GetPlantFirstProductSlotLevel(int32_t idPlant) const {
  // An unbuilt plant has a blank record without a first slot, and so gives level 0.
  auto slot = GetPlantData(idPlant)->productSlot.Get(0);
  return slot ? slot->level : 0;
}

int32_t AccountDataStore::GetPlantFirstStorageSlotSlotLevel(int32_t idPlant) const {
  auto slot = GetPlantData(idPlant)->storageSlot.Get(0);
  return slot ? slot->level : 0;
}

bool AccountDataStore::IsExistPlantSlotLevel(int32_t level) const {
  // A higher level satisfies the question too, unlike in IsUpgradeToPlantSlotLevel.
  return AnySlot(plants, [&](const auto& slot) { return slot.level >= level; });
}

bool AccountDataStore::IsUpgradeToPlantSlotLevel(int32_t level) const {
  return AnySlot(plants,
                 [&](const auto& slot) { return slot.isUpgrade() && slot.level + 1 == level; });
}

bool AccountDataStore::IsFullSetPlant() const {
  const auto isBuilt = [](const auto& slots) {
    // The level matters only for a single slot: none means not built, and two or more mean built.
    if (slots.size() != 1) return !slots.empty();
    auto first = slots.Get(0);
    return !first || first->level >= 1;
  };
  for (auto resource : {RESOURCE::DARKETHER, RESOURCE::LUMBER, RESOURCE::CUBIC}) {
    auto plant = plants.Get(Datatable::ConvertResourceToIDBuilding(resource));
    // One missing plant, or one with either kind of slot not built, is enough for false.
    if (!plant || !isBuilt(plant->productSlot) || !isBuilt(plant->storageSlot)) return false;
  }
  return true;
}

bool AccountDataStore::CheckPlantLastSlot(int32_t idPlant, PlantSlotType type,
                                          int32_t slotIndex) const {
  // The first slot has no predecessor. Any other needs the one before it built: index 2 asks for
  // slot 1 at level 1 or more.
  if (slotIndex == 0) return true;
  const auto isBuilt = [&](const auto& slots) {
    auto slot = slots.Get(slotIndex - 1);
    return slot && slot->level > 0;
  };
  auto plant = GetPlantData(idPlant);
  if (type == PlantSlotType::Storage) return isBuilt(plant->storageSlot);
  return type == PlantSlotType::Production && isBuilt(plant->productSlot);
}

// Finds the upgrade that ends first. If there is none, the id is 0 and the time is the largest
// possible.
void AccountDataStore::GetBuildingUpgradeEndTime(int32_t& idBuilding, int64_t& endTime) const {
  idBuilding = 0;
  endTime = std::numeric_limits<int64_t>::max();
  // A time of 0 means no upgrade and must be skipped, as it would otherwise come before every real
  // end.
  if (hall->upgradeTime != 0) {
    idBuilding = ToInt(BUILDING::HALL);
    endTime = hall->upgradeTime;
  }
  for (const auto& [id, plant] : plants) {
    // On a tie the earlier candidate stays, so the hall goes before a plant.
    if (const int64_t end = plant->upgradeEndTime(); end < endTime) {
      idBuilding = id;
      endTime = end;
    }
  }
}

void AccountDataStore::ClearLootingLogData() { lootingLogs.Clear(); }

std::array<PlantLostRewardData, 3> AccountDataStore::GetLootingReward() const {
  std::array<PlantLostRewardData, 3> losses;
  for (const auto& [uid, log] : lootingLogs) {
    const int32_t resource = ToInt(log->idResource());
    // Resources 1 to 3 map to places 0 to 2 of the result; the check keeps the index below within
    // the array.
    if (resource < 1 || resource > 3) continue;
    auto& loss = losses[static_cast<size_t>(resource - 1)];
    loss.count += log->reward;
    loss.lost = true;
  }
  return losses;
}

bool AccountDataStore::IsVaildRevengeRaidInfo() const {
  // A revenge is possible only while the raid it answers is still in the logs.
  return baseData->revengeRaid && plantLogs.contains(baseData->revengeRaid->uidBaseRaid);
}

bool AccountDataStore::IsUpdateRevengeRaidInfo(int64_t uidBaseRaid) {
  // The validity check comes first because it also makes sure that there is a revenge raid to read
  // the id from.
  if (!IsVaildRevengeRaidInfo() || baseData->revengeRaid->uidBaseRaid != uidBaseRaid) return false;
  TarnHandler::evtRevengeRaid(baseData->revengeRaid->ToDict());
  return true;
}

Rec<TarnTarnData> AccountDataStore::GetTarnData(int32_t idTarn) const {
  auto tarn = tarns.Get(idTarn);
  // Like GetPlantData this never returns null, but the blank record doesn't carry the id asked
  // for.
  return tarn ? tarn : Rec<TarnTarnData>::New();
}

std::vector<Rec<TarnTarnData>> AccountDataStore::GetAllTarnData() const { return ValuesOf(tarns); }

std::vector<Rec<TarnTowerData>> AccountDataStore::GetAllTowerData() const {
  return ValuesOf(towers);
}

std::vector<Rec<TarnTowerData>> AccountDataStore::GetLockedTowerDatas() const {
  std::vector<Rec<TarnTowerData>> locked;
  for (const auto& [id, tower] : Dic_LockedTowerDataList)
    if (!towers.contains(id)) locked.push_back(tower);
  return locked;
}

bool AccountDataStore::IsExistResearchSkillLevel(int32_t level) const {
  return std::ranges::any_of(researchSkill, [&](auto& skill) { return skill.second >= level; });
}

bool AccountDataStore::CheckCompleteResarch() const { return baseData->isResearchComplete(); }
bool AccountDataStore::CheckCompleteWorkRoom() const { return baseData->isWorkRoomComplete(); }

bool AccountDataStore::CheckNavigationNoti(BUILDING idBuilding,
                                           BaseNavigationButtonType button) const {
  // Only the workshop can give a notice here; the laboratory has its own question,
  // CheckLaboratory.
  return idBuilding == BUILDING::WORKSHOP && CheckWorkRoomNoti(button);
}

bool AccountDataStore::CheckWorkRoomNoti(BaseNavigationButtonType button) const {
  return button == BaseNavigationButtonType::Craft && CheckCompleteWorkRoom();
}

bool AccountDataStore::CheckLaboratory(BaseNavigationButtonType button) const {
  return button == BaseNavigationButtonType::Laboratory && CheckCompleteResarch();
}

bool AccountDataStore::IsStackedTreasureChest() const { return treasureChest->grade > 0; }
int32_t AccountDataStore::GetFreeTreasureBoxCount() const { return user->curFreeTreasureCount(); }
// Calls back at once, before returning, so the caller must be ready for it when it makes the call.
void AccountDataStore::CheckFreeTreasureBox(Action<> cb) { cb(); }

}  // namespace Tarn
