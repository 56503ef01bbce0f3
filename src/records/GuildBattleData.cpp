/*
 * Works out the state of a guild battle from plain records. Counts and slot states are computed by
 * scanning tarnSlot on every call, so nothing has to be kept in step when a slot changes. Two
 * things are stored besides: the slot-to-owner copy that LoadTarnList rebuilds, and the attack
 * record that GetEpData makes once and reuses. The lookups at the end turn ids and levels into
 * table rows.
 */
#include "records/GuildBattleData.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/character/CharacterLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/GrowthLookup.h"
#include "data/character/GrowthTables.h"
#include "framework/Fields.h"
#include "records/TarnEPData.h"
#include "server/TarnHandler.h"

namespace Tarn {

// GuildBattleData's list leaves out epData and saveTarnSlotDic, which are filled locally by
// GetEpData and LoadTarnList.
ZU_FIELDS(GuildTowerData, idTower, level)
ZU_FIELDS(TarnSlot, idTarn, hp, maxHp, uidUser, authority, level, status, defense, tower,
          researchSkill)
ZU_FIELDS(GuildBattleData, gid, coin, seasonDate, placement, placementDate, brokenState, brokenDate,
          attack, defense, retry, succBrokenGuild, name, level, tarnSlot, guildResearchSkill,
          attackMember, brokenTarn)
ZU_FIELDS(GuildBattleTarget, name, level, totalSlotCount, liveSlotCount, destroySlotCount,
          actionTime)

TarnSlotStatus TarnSlot::GetSlotStatus() const {
  // Defeat is tested first, so a slot with status 1 counts as defeated even if its idTarn is 0.
  if (status > 0) return TarnSlotStatus::Defeat;
  return idTarn == 0 ? TarnSlotStatus::Empty : TarnSlotStatus::Alive;
}

bool TarnSlot::HasEmptyTower() const {
  // Looks only at sockets that have an entry; a slot without any entries gives false.
  return std::ranges::any_of(tower, [](auto& socket) { return socket.second->idTower < 1; });
}

Rec<TarnSlot> GuildBattleData::GetTarnSlotByUidUser(int64_t uidUser) const {
  for (const auto& [id, slot] : tarnSlot)
    if (slot->uidUser == uidUser) return slot;
  // This slot is not added to tarnSlot, so changes made to it never reach the guild.
  return Rec<TarnSlot>::New();
}

bool GuildBattleData::HasEmptyTowerSlot() const {
  return std::ranges::any_of(tarnSlot, [](auto& slot) { return slot.second->HasEmptyTower(); });
}

int32_t GuildBattleData::GetTarnCount() const {
  // Defeated Tarns count too. With one slot alive, one defeated but still holding its Tarn and one
  // empty, this gives 2, while GetSlotStatusCount gives 1 for Alive.
  return static_cast<int32_t>(
      std::ranges::count_if(tarnSlot, [](auto& slot) { return slot.second->idTarn != 0; }));
}

int32_t GuildBattleData::GetSlotStatusCount(TarnSlotStatus status) const {
  return static_cast<int32_t>(std::ranges::count_if(
      tarnSlot, [&](auto& slot) { return slot.second->GetSlotStatus() == status; }));
}

bool GuildBattleData::CheckRegisterMySelf() const {
  return std::ranges::any_of(tarnSlot, [](auto& slot) { return slot.second->IsMySlot(); });
}

bool GuildBattleData::IsBrokenTarn(int64_t uidUser, int32_t idTarn) const {
  // The outer key is the user and the inner one the Tarn; the entry alone decides, whatever time
  // it holds.
  auto tarns = brokenTarn.find(uidUser);
  return tarns != brokenTarn.end() && tarns->second.contains(idTarn);
}

void GuildBattleData::ClearData() {
  // Only these four collections are emptied; the plain values, saveTarnSlotDic and epData stay as
  // they are.
  tarnSlot.Clear();
  guildResearchSkill.Clear();
  attackMember.Clear();
  brokenTarn.clear();
}

void GuildBattleData::LoadTarnList() {
  // Cleared first, so that slots which have left tarnSlot do not linger. Only owner ids are
  // copied, so reordering the copy leaves the slots untouched.
  saveTarnSlotDic.clear();
  for (const auto& [id, slot] : tarnSlot) saveTarnSlotDic[id] = slot->uidUser;
}

Rec<TarnEPData> GuildBattleData::GetEpData(int32_t idSlot) {
  // Later calls overwrite and return the same record: after GetEpData(3) and then GetEpData(5),
  // both callers see 5.
  if (!epData) epData = Rec<TarnEPData>::New(EP_CATEGORY::GUILD_BATTLE);
  epData->gid = gid;
  epData->value = idSlot;
  return epData;
}

std::vector<std::pair<std::string, Rec<GuildBattleTarget>>>
GuildBattleTarget::GetTargetGuildListOrderBy() {
  const auto& targets = AccountDataStore::instance()->guildBattleTargetDic;
  std::vector<std::pair<std::string, Rec<GuildBattleTarget>>> list(targets.begin(), targets.end());
  // Sorts a copy, so the account's dictionary keeps its order; targets with equal times stay in
  // the order it gave them.
  std::ranges::stable_sort(
      list, [](auto& a, auto& b) { return a.second->actionTime < b.second->actionTime; });
  return list;
}

// ----- tables -----

Row<Datatable::CharData> GuildTowerData::charData() const {
  return Datatable::GetCharData(CHARACTER_TYPE::TOWER, idTower);
}
int32_t GuildTowerData::idCharData() const {
  auto row = charData();
  // The table may lack the tower; the id then reads as 0, and the image and prefab names below as
  // empty text.
  return row ? row->ID : 0;
}
Row<Datatable::TowerUpCost> GuildTowerData::towerUpCost() const {
  return Datatable::dtTowerUpCost[level];
}
std::string GuildTowerData::faceImage() const {
  auto row = charData();
  return row ? row->FaceImage : "";
}
std::string GuildTowerData::prefabName() const {
  auto row = charData();
  return row ? row->PrefabName : "";
}

bool TarnSlot::IsMySlot() const { return uidUser == TarnHandler::GetUidUser(); }
Row<Datatable::CharData> TarnSlot::charData() const {
  return Datatable::GetCharData(CHARACTER_TYPE::TARN, idTarn);
}
int32_t TarnSlot::idCharData() const {
  auto row = charData();
  return row ? row->ID : 0;
}
std::string TarnSlot::faceImage() const {
  auto row = charData();
  return row ? row->FaceImage : "";
}
Row<Datatable::TarnExp> TarnSlot::tarnExp() const { return Datatable::dtTarnExp[level]; }
int32_t TarnSlot::skillLevel() const { return Datatable::GetTarnSkillLevel(level); }

}  // namespace Tarn
