#pragma once
#include <cstdint>

#include "framework/SafeMath.h"
#include "records/AccountRecords.h"
#include "records/DailyDungeonToken.h"
#include "records/TarnCoolTimeItem.h"
#include "records/TarnFeverData.h"

namespace Tarn {

// The account's user record. Times are server milliseconds.
struct TarnUserData : TarnNameElement {
  ZU_RECORD(TarnUserData)
  int32_t level = 0, exp = 0;
  int32_t gold = 0, rGold = 0;  // free and paid
  int32_t cash = 0, rCash = 0;
  int32_t cashRed = 0, ether = 0, ethereum = 0;
  int32_t subQuestSlot = 0;
  int32_t freeTreasureCount = 0;
  int64_t freeTreasureTime = 0;
  int64_t refillGoldTime = 0;
  DailyDungeonToken dailyDungeonToken;
  Energy energy;
  TarnCoolTimeItem dungeonToken;
  int32_t pvpHeroMaxPoint = 0, pvpHeroTotalPoint = 0, pvpHeroMaxGrade = 0;
  int32_t pvpHeroRanking = 0, pvpHeroMaxRanking = 0;
  int32_t pvpHeroWinChainCount = 0, pvpHeroMatchCount = 0, pvpHeroSuccessiveWinCount = 0;
  TarnDictionary<int32_t, int32_t> pvpDeck;  // the defence: slot to hero
  int32_t idSearchLast = 0, idDungeonSearchLast = 0, idWorldSearchLast = 0, idSearchBest = 0;
  int32_t arenaCurrency = 0, arenaPoint = 0, arenaRanking = 0;
  int32_t arenaDailyGoldCount = 0, arenaDailyCurrencyCount = 0;
  int64_t arenaDailyNextResetTime = 0;
  int32_t duelPoint = 0, duelDailyRemainCount = 0, duelDailyRewardCount = 0;
  int64_t duelMatchTime = 0, duelDailyRewardTime = 0;
  int32_t pvpHeroWinCount = 0, pvpBaseWinCount = 0;
  int32_t treasureBoxCount = 0;
  int32_t totalEther = 0, totalGold = 0;
  int64_t missionStartDate = 0;
  int32_t postCount = 0;
  Rec<ArenaBot> arenaBot;  // none until the server sends it
  int64_t dailyQuestTime = 0;
  int32_t worldBossCount = 0;
  int64_t worldBossMaxDamage = 0, worldBossTotalDamage = 0;
  int32_t worldBossSeasonReward = 0;                // the last season that was rewarded
  TarnDictionary<int32_t, int32_t> worldBossChest;  // by grade, not 0 once taken
  TarnFeverData fever;
  int32_t guildPoint = 0;

  // ----- energy and dungeon tokens, as of now; end times are 0 when the stock is full -----
  int32_t maxEnergy() const;
  int32_t maxDungeonToken() const;
  int32_t maxEther() const;
  void CalcEnergy();  // also shows the count
  void CalcDungeonToken();
  int32_t energyCount();
  int32_t dungeonTokenCount();
  int32_t dailyDungeonTokenCount() const;
  int64_t energyEndTime();  // of the next unit
  int64_t energyFullTime();
  int64_t dungeonTokenEndTime();

  int32_t curFreeTreasureCount() const;  // 0 while free treasures are locked
  int64_t freeTreasureEndTime() const;

  // ----- gold that comes by itself -----
  int32_t refillGold() const;
  // All of it, up to the largest number.
  int32_t tGold() const { return ZU::Util::Truncate(static_cast<double>(gold) + rGold); }
  int32_t tCash() const { return ZU::Util::Truncate(static_cast<double>(cash) + rCash); }
  int32_t mostGoldForRefill() const;
  bool isActivateRefillGold() const;
  int32_t goldRefillStock() const;
  int64_t remainRefillGoldTimeMillis() const;
  float remainRefillGoldTimePercent() const;
  int32_t gainFreeRefillGold() const;
  bool isOverMinimumTimeRefillGold() const;
  int64_t remainMinimumTimeRefillGoldTimeMillis() const;

  // ----- PvP -----
  int32_t pvpHeroPoint() const { return _pvpHeroPoint; }
  void SetPvpHeroPoint(int32_t point);
  int32_t pvpHeroGrade() const { return _pvpHeroGrade; }
  float pvpGradeRate() const;
  int32_t arenaGrade() const;
  float arenaGradeRate() const;
  int32_t duelDailyRemainCountByToday() const;

  bool WorldBossAlreadyReceive(int32_t grade) const { return worldBossChest.Get(grade) != 0; }
  bool WorldBossEnableReceive(int32_t targetCount) const { return worldBossCount >= targetCount; }
  bool WorldBossNotiCheck() const;

 private:
  int32_t FreeTreasuresGrown() const;
  int32_t _pvpHeroPoint = 0, _pvpHeroGrade = 0;
};

}  // namespace Tarn
