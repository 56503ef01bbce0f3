#include "records/GuildBattleData.h"

#include "framework/Fields.h"
#include "records/TarnEPData.h"

namespace Tarn {

ZU_FIELDS(GuildTowerData, idTower, level)
ZU_FIELDS(TarnSlot, idTarn, hp, maxHp, uidUser, authority, level, status, defense, tower,
          researchSkill)
ZU_FIELDS(GuildBattleData, gid, coin, seasonDate, placement, placementDate, brokenState, brokenDate,
          attack, defense, retry, succBrokenGuild, name, level, tarnSlot, guildResearchSkill,
          attackMember, brokenTarn)
ZU_FIELDS(GuildBattleTarget, name, level, totalSlotCount, liveSlotCount, destroySlotCount,
          actionTime)

}  // namespace Tarn
