#pragma once
#include <cstdint>
#include <string>

#include "data/types/GuildTypes.h"
#include "records/Rows.h"
#include "records/TarnDictionary.h"

namespace Tarn {

struct GuildBuilding : TarnNetElement {
  ZU_RECORD(GuildBuilding)
  int32_t level = 0;
  int32_t point = 0;  // what it stores

  std::string guildPointUnit() const;
  Row<Datatable::GuildUpgrade> guildUpgrade() const;  // none for a level that the tables lack
};

struct GuildMemberData : TarnNameElement {
  ZU_RECORD(GuildMemberData)
  int64_t uidUser = 0;
  int32_t authority = 0;  // a GuildAuthority
  int64_t joinDate = 0;
  int32_t point = 0, totalPoint = 0;
  int32_t level = 0;
  int64_t exileDate = 0;
  int32_t shopSeason = 0;
  int64_t shopReset = 0;
  int64_t donateReset = 0;
  int64_t lastActionTime = 0;
  TarnDictionary<int32_t, int32_t> shopList;  // bought this season
};

// Somebody who wants to join.
struct GuildReqUser : TarnNameElement {
  ZU_RECORD(GuildReqUser)
  std::string _id;
  int64_t uidUser = 0;
  std::string gid;
  int64_t actionTime = 0;
  std::string msg;
  int32_t level = 0;
};

struct GuildData : TarnNetElement {
  ZU_RECORD(GuildData)
  std::string _id;  // empty without a guild
  std::string name;
  int32_t level = 0, exp = 0;
  int32_t maxHeadCount = 0;
  std::string introduction, rule;
  int32_t joinLevel = 0;
  int64_t createDate = 0;
  int32_t joinMethod = 0;
  std::string language;
  int32_t coin = 0;
  int64_t actionTime = 0;
  TarnDictionary<int64_t, Rec<GuildBuilding>> building;  // by GUILD_BUILDING
  TarnDictionary<int64_t, Rec<GuildMemberData>> member;  // by user
  TarnDictionary<int64_t, Rec<GuildReqUser>> reqUser;
  TarnDictionary<int32_t, int32_t> guildResearchSkill;

  void OnUpdate() override;  // shows the values of the own guild
  void ClearData();

  int32_t memberCount() const { return static_cast<int32_t>(member.size()); }
  // ----- 0 for a building that the guild lacks -----
  int32_t GetGuildBuildingLevel(GUILD_BUILDING id) const;
  int32_t GetGuildBuildingPoint(GUILD_BUILDING id) const;
  int32_t GetStorageCapacity(GUILD_BUILDING id) const;

  Rec<GuildMemberData> GetGuildMemberData(int64_t idMember) const { return member.Get(idMember); }
  Rec<GuildMemberData> GetGuildMyMemberData() const;
  bool IsMyselfOfficer() const;  // the player is master or deputy
};

// A guild in a list of suggestions.
struct GuildInfoData : TarnNetElement {
  ZU_RECORD(GuildInfoData)
  std::string _id, name;
  int32_t level = 0, maxHeadCount = 0, joinMethod = 0;
  std::string language;
  int32_t memberCount = 0;
};

}  // namespace Tarn
