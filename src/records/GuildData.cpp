/*
 * Answers questions about a guild from its building and member dictionaries, and passes changes on
 * to the account. OnUpdate has AccountDataStore refresh its guild values, and ClearData ends with
 * that same call. The player's own rights are found through the signed-in user's id, so they
 * follow whoever is logged in.
 */
#include "records/GuildData.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/base_guild_pvp/GuildTables.h"
#include "framework/Fields.h"
#include "server/TarnHandler.h"

namespace Tarn {

ZU_FIELDS(GuildBuilding, level, point)
ZU_FIELDS(GuildMemberData, uidUser, authority, joinDate, point, totalPoint, level, exileDate,
          shopSeason, shopReset, donateReset, lastActionTime, shopList)
ZU_FIELDS(GuildReqUser, _id, uidUser, gid, actionTime, msg, level)
ZU_FIELDS(GuildData, _id, name, level, exp, maxHeadCount, introduction, rule, joinLevel, createDate,
          joinMethod, language, coin, actionTime, building, member, reqUser, guildResearchSkill)
ZU_FIELDS(GuildInfoData, _id, name, level, maxHeadCount, joinMethod, language, memberCount)

// The own guild's values, whichever guild has changed.
void GuildData::OnUpdate() {
  // Without a store there is nothing to refresh, and the update is skipped.
  if (auto store = AccountDataStore::instance()) store->UpdateGuildData();
}

Row<Datatable::GuildUpgrade> GuildBuilding::guildUpgrade() const {
  return Datatable::dtGuildUpgrade[level];
}

void GuildData::ClearData() {
  _id = name = introduction = rule = language = "";
  level = exp = maxHeadCount = joinLevel = joinMethod = coin = 0;
  createDate = actionTime = 0;
  building.Clear();
  member.Clear();
  reqUser.Clear();
  guildResearchSkill.Clear();
  // Has to come last, so that the store refreshes from the emptied values.
  OnUpdate();
}

int32_t GuildData::GetGuildBuildingLevel(GUILD_BUILDING id) const {
  auto found = building.Get(ToInt(id));
  return found ? found->level : 0;
}

int32_t GuildData::GetGuildBuildingPoint(GUILD_BUILDING id) const {
  auto found = building.Get(ToInt(id));
  return found ? found->point : 0;
}

int32_t GuildData::GetStorageCapacity(GUILD_BUILDING id) const {
  auto found = building.Get(ToInt(id));
  // Capacity is 0 in two cases: the building is missing, or its level has no table row.
  auto row = found ? found->guildUpgrade() : nullptr;
  return row ? row->StorageCapacity : 0;
}

std::string GuildBuilding::guildPointUnit() const { return Util::GetGuildResourceUnit(point); }

Rec<GuildMemberData> GuildData::GetGuildMyMemberData() const {
  return GetGuildMemberData(TarnHandler::GetUidUser());
}
bool GuildData::IsMyselfOfficer() const {
  auto me = GetGuildMyMemberData();
  // Smaller numbers rank higher, so the master passes along with the deputy. A player without a
  // member record is no officer.
  return me && me->authority <= ToInt(GuildAuthority::SubMaster);
}

}  // namespace Tarn
