#include "records/TarnUserData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnUserData, level, exp, gold, rGold, cash, rCash, cashRed, ether, ethereum,
          subQuestSlot, freeTreasureCount, freeTreasureTime, refillGoldTime, dailyDungeonToken,
          energy, dungeonToken, pvpHeroMaxPoint, pvpHeroTotalPoint, pvpHeroMaxGrade, pvpHeroRanking,
          pvpHeroMaxRanking, pvpHeroWinChainCount, pvpHeroMatchCount, pvpHeroSuccessiveWinCount,
          pvpDeck, idSearchLast, idDungeonSearchLast, idWorldSearchLast, idSearchBest,
          arenaCurrency, arenaPoint, arenaRanking, arenaDailyGoldCount, arenaDailyCurrencyCount,
          arenaDailyNextResetTime, duelPoint, duelDailyRemainCount, duelDailyRewardCount,
          duelMatchTime, duelDailyRewardTime, pvpHeroWinCount, pvpBaseWinCount, treasureBoxCount,
          totalEther, totalGold, missionStartDate, postCount, arenaBot, dailyQuestTime,
          worldBossCount, worldBossMaxDamage, worldBossTotalDamage, worldBossSeasonReward,
          worldBossChest, fever, guildPoint)

}  // namespace Tarn
