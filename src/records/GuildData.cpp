#include "records/GuildData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(GuildBuilding, level, point)
ZU_FIELDS(GuildMemberData, uidUser, authority, joinDate, point, totalPoint, level, exileDate,
          shopSeason, shopReset, donateReset, lastActionTime, shopList)
ZU_FIELDS(GuildReqUser, _id, uidUser, gid, actionTime, msg, level)
ZU_FIELDS(GuildData, _id, name, level, exp, maxHeadCount, introduction, rule, joinLevel, createDate,
          joinMethod, language, coin, actionTime, building, member, reqUser, guildResearchSkill)
ZU_FIELDS(GuildInfoData, _id, name, level, maxHeadCount, joinMethod, language, memberCount)

void GuildData::OnUpdate() {}

}  // namespace Tarn
