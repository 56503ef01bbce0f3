/*
 * Lists the fields of the guild battle reports, each list matching the data members of its struct,
 * and passes a ranking row's two names through CheckNicknameEmpty whenever they are asked for, so
 * the stored uName and mvpName stay unchanged.
 */
#include "records/GuildBattleLogData.h"

#include "data/GameLabels.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(GuildBattleLogData, _id, uidUser, level, gid, guildName, guildLevel, enemyGuildName,
          enemyGuildLevel, idTarn, tarnLevel, idSlot, maxHp, nowHp, broken, coin, damage,
          actionTime)
ZU_FIELDS(GuildBattleFullyLogData, level, name, tarn, actionTime)
ZU_FIELDS(TarnGuildBattleRankingListData, rank, gLevel, gName, uLevel, uName, coin, attack, defense,
          members, mvpName)
ZU_FIELDS(GuildBattleRankingData, completed, idSeason, guildBattleRanking)
ZU_FIELDS(GuildBattleMyRankingData, guildBattleRanking)

std::string TarnGuildBattleRankingListData::GetMasterNickname() const {
  return Util::CheckNicknameEmpty(uName);
}
std::string TarnGuildBattleRankingListData::GetMvpNickname() const {
  return Util::CheckNicknameEmpty(mvpName);
}

}  // namespace Tarn
