#pragma once
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "data/types/GuildTypes.h"
#include "records/Rows.h"
#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnEPData;

// A tower beside the Tarn of a slot.
struct GuildTowerData : TarnNetElement {
  ZU_RECORD(GuildTowerData)
  int32_t idTower = 0;
  int32_t level = 0;

  Row<Datatable::CharData> charData() const;
  int32_t idCharData() const;
  Row<Datatable::TowerUpCost> towerUpCost() const;
  std::string faceImage() const;
  std::string prefabName() const;
};

// A slot of a guild's battle tower.
struct TarnSlot : TarnNameElement {
  ZU_RECORD(TarnSlot)
  int32_t idTarn = 0;  // 0: empty
  int64_t hp = 0, maxHp = 0;
  int64_t uidUser = 0;
  int32_t authority = 0;
  int32_t level = 0;
  int32_t status = 0;  // above 0 once defeated
  int32_t defense = 0;
  TarnDictionary<int32_t, Rec<GuildTowerData>> tower;  // by socket, 1 to 3
  TarnDictionary<int32_t, int32_t> researchSkill;

  TarnSlotStatus GetSlotStatus() const;  // never Lock
  bool HasEmptyTower() const;
  bool IsMySlot() const;
  Row<Datatable::CharData> charData() const;
  int32_t idCharData() const;
  std::string faceImage() const;
  Row<Datatable::TarnExp> tarnExp() const;
  int32_t skillLevel() const;
};

// A guild in the guild battle.
struct GuildBattleData : TarnNetElement {
  ZU_RECORD(GuildBattleData)
  std::string gid;
  int32_t coin = 0;
  int64_t seasonDate = 0;
  int32_t placement = 0;  // 1 once the organization is complete
  int64_t placementDate = 0;
  int32_t brokenState = 0;  // above 0 once the defence was broken
  int64_t brokenDate = 0;
  int32_t attack = 0, defense = 0;
  int32_t retry = 0;  // organizations after the first
  int32_t succBrokenGuild = 0;
  std::string name;
  int32_t level = 0;
  TarnDictionary<int32_t, Rec<TarnSlot>> tarnSlot;
  TarnDictionary<int32_t, int32_t> guildResearchSkill;
  TarnDictionary<int64_t, int32_t> attackMember;
  OrderedMap<int64_t, OrderedMap<int32_t, int64_t>> brokenTarn;  // user, Tarn, time

  Rec<TarnEPData> epData;                        // the slot that was chosen for an attack
  OrderedMap<int32_t, int64_t> saveTarnSlotDic;  // slot to owner, as it is being ordered

  // A detached empty slot when the user has none.
  Rec<TarnSlot> GetTarnSlotByUidUser(int64_t uidUser) const;
  bool HasEmptyTowerSlot() const;
  int32_t GetTarnCount() const;
  int32_t GetSlotStatusCount(TarnSlotStatus status) const;
  bool CheckRegisterMySelf() const;
  bool IsBrokenTarn(int64_t uidUser, int32_t idTarn) const;
  void ClearData();
  void LoadTarnList();
  Rec<TarnEPData> GetEpData(int32_t idSlot);
};

// A guild that members share for attacks.
struct GuildBattleTarget : TarnNetElement {
  ZU_RECORD(GuildBattleTarget)
  std::string name;
  int32_t level = 0;
  int32_t totalSlotCount = 0, liveSlotCount = 0, destroySlotCount = 0;
  int64_t actionTime = 0;

  // The account's targets with their guild ids, oldest first.
  static std::vector<std::pair<std::string, Rec<GuildBattleTarget>>> GetTargetGuildListOrderBy();
};

}  // namespace Tarn
