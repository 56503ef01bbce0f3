/*
 * Turns the stored user record into what the account has right now. Stocks that grow with time are
 * worked out on each call from a stored count or start time and the server clock, with limits
 * taken from the level table or the settings. The energy and dungeon token getters recalculate
 * first and pass the count on to the player data store, so they aren't const; free treasures and
 * refill gold are computed without changing the record. PvP and world boss queries combine the
 * record with season data and reward tables.
 */
#include "records/TarnUserData.h"

#include <algorithm>
#include <cmath>

#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/UnlockContents.h"
#include "data/base_guild_pvp/PvpLookup.h"
#include "data/base_guild_pvp/PvpTables.h"
#include "data/base_guild_pvp/WorldBossTables.h"
#include "data/character/GrowthTables.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "records/SeasonInfo.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"

namespace Tarn {

// The hero point and grade aren't listed; they are set through SetPvpHeroPoint.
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

using Datatable::settingData;
using TarnHandler::serverTime;
using ZU::Util::Truncate;

namespace {

// The 64-bit type also keeps products with these factors from overflowing 32 bits.
constexpr int64_t kSecond = 1000, kHour = 3600 * kSecond;

// The setting is in hours.
int64_t FreeTreasurePeriod() { return settingData->FreeTreasureAddTime * kHour; }

// When a stock grows again. 0: it doesn't.
int64_t NextUnitTime(int32_t grown, int64_t since, int64_t periodMillis) {
  // Units already grown are skipped: since 1000, with a period of 500 and 2 grown, the next comes
  // at 1000 + 500 * 3 = 2500.
  return periodMillis > 0 ? since + periodMillis * (grown + 1) : 0;
}

// What has passed of the gold that comes by itself.
int64_t RefillGoldMillis(const TarnUserData& user) {
  // A start time ahead of the server clock counts as nothing passed; a negative value would upset
  // the division and remainder that use it.
  return std::max<int64_t>(0, serverTime() - user.refillGoldTime);
}

int64_t RefillGoldPeriod() { return settingData->GoldRefillCoolTimeMillis; }

}  // namespace

int32_t TarnUserData::maxEnergy() const {
  auto row = Datatable::dtLevelData[level];
  return row ? row->MaxEnergyCharge : 0;
}

int32_t TarnUserData::maxDungeonToken() const {
  auto row = Datatable::dtLevelData[level];
  return row ? row->MaxDungeonToken : 0;
}

int32_t TarnUserData::maxEther() const {
  auto row = Datatable::dtLevelData[level];
  return row ? row->MaxEther : 0;
}

void TarnUserData::CalcEnergy() {
  energy.Calculate(maxEnergy(), settingData->EnergyChargeCoolTime, kSecond);
  // Keeps the player data store in step with the count just calculated.
  PlayerDataStore::PlayerData.Energy = energy.totalCount();
}

void TarnUserData::CalcDungeonToken() {
  dungeonToken.Calculate(maxDungeonToken(), settingData->DungeonTokenAddTime, kSecond);
  PlayerDataStore::PlayerData.DungeonToken = dungeonToken.totalCount();
}

int32_t TarnUserData::energyCount() {
  CalcEnergy();
  return energy.totalCount();
}

int32_t TarnUserData::dungeonTokenCount() {
  CalcDungeonToken();
  return dungeonToken.totalCount();
}

int32_t TarnUserData::dailyDungeonTokenCount() const {
  return dailyDungeonToken.GetAdjustedTokensCount(TarnHandler::serverTime());
}

int64_t TarnUserData::energyEndTime() {
  // energyCount() has to run first, as it brings energy up to date before its fields are read
  // below.
  if (energyCount() >= maxEnergy()) return 0;
  return NextUnitTime(energy.addValue, energy.time, settingData->EnergyChargeCoolTime * kSecond);
}

int64_t TarnUserData::energyFullTime() {
  if (energyCount() >= maxEnergy()) return 0;
  // Counts from the stored units, not the grown ones: 4 of 10 with a cool time of 300 seconds is
  // full 1800 seconds after energy.time.
  return energy.time + settingData->EnergyChargeCoolTime * (maxEnergy() - energy.count) * kSecond;
}

int64_t TarnUserData::dungeonTokenEndTime() {
  if (dungeonTokenCount() >= maxDungeonToken()) return 0;
  return NextUnitTime(dungeonToken.addValue, dungeonToken.time,
                      settingData->DungeonTokenAddTime * kSecond);
}

int32_t TarnUserData::FreeTreasuresGrown() const {
  return TarnCoolTimeItem::Grown(freeTreasureCount, settingData->FreeTreasureMaxStock,
                                 freeTreasureTime, FreeTreasurePeriod());
}

int32_t TarnUserData::curFreeTreasureCount() const {
  // The lock hides stored treasures too, not just the grown ones.
  if (!Datatable::IsUnlockContents(UNLOCK_CONTENTS::FREE_TREASURE)) return 0;
  return freeTreasureCount + FreeTreasuresGrown();
}

int64_t TarnUserData::freeTreasureEndTime() const {
  if (curFreeTreasureCount() >= settingData->FreeTreasureMaxStock) return 0;
  return NextUnitTime(FreeTreasuresGrown(), freeTreasureTime, FreeTreasurePeriod());
}

int32_t TarnUserData::refillGold() const {
  auto row = Datatable::dtLevelData[level];
  return row ? row->RefillGold : 0;
}

// The most gold one may own and still get a refill: a rate of 0.5 and a refill of 1000 allow 500,
// and exactly 500 still passes.
int32_t TarnUserData::mostGoldForRefill() const {
  return Truncate(settingData->RateOfActivateRefill * static_cast<float>(refillGold()));
}
bool TarnUserData::isActivateRefillGold() const { return mostGoldForRefill() >= tGold(); }

// Whole periods passed, up to the maximum stock: with a period of 4 hours, 9 hours give 2.
int32_t TarnUserData::goldRefillStock() const {
  return static_cast<int32_t>(
      std::min<int64_t>(ZU::Util::Divide(RefillGoldMillis(*this), RefillGoldPeriod()),
                        settingData->GoldRefillMaxStock));
}

int64_t TarnUserData::remainRefillGoldTimeMillis() const {
  const int64_t period = RefillGoldPeriod(), passed = RefillGoldMillis(*this);
  // Beyond a full stock nothing is left to wait for. The test of period also protects the
  // remainder below from a division by zero.
  if (period <= 0 || passed > period * settingData->GoldRefillMaxStock) return 0;
  // With a period of 100 and 250 passed, 50 remain.
  return period - passed % period;
}

// The share of the current period that has passed, cut to whole hundredths: 50 left of 200 gives
// 0.75.
float TarnUserData::remainRefillGoldTimePercent() const {
  const double passed = 1 - ZU::Util::Ratio(remainRefillGoldTimeMillis(), RefillGoldPeriod());
  return static_cast<float>(Truncate(passed * 100)) * 0.01f;
}

// One finished period or more pays a single full refill, whatever the stock. Before that the
// passed share is paid, rounded up: 0.25 of 1001 gives 251.
int32_t TarnUserData::gainFreeRefillGold() const {
  if (goldRefillStock() > 0) return refillGold();
  return Truncate(std::ceil(remainRefillGoldTimePercent() * static_cast<float>(refillGold())));
}

bool TarnUserData::isOverMinimumTimeRefillGold() const {
  // Period minus remaining time is what has passed of the current period, and it must exceed the
  // minimum, not just equal it.
  return goldRefillStock() > 0 || RefillGoldPeriod() - remainRefillGoldTimeMillis() >
                                      settingData->MinimumTimeForRefillMillis;
}

int64_t TarnUserData::remainMinimumTimeRefillGoldTimeMillis() const {
  if (goldRefillStock() > 0) return 0;
  // The minimum less the time passed: with a minimum of 60, a period of 200 and 170 remaining, 30
  // have passed and 30 are left. Once the minimum is exceeded the result is negative.
  return settingData->MinimumTimeForRefillMillis - RefillGoldPeriod() +
         remainRefillGoldTimeMillis();
}

int32_t TarnUserData::arenaGrade() const {
  return AccountDataStore::instance()->arenaSeasonInfo->GetGrade(arenaPoint, arenaRanking);
}

float TarnUserData::arenaGradeRate() const {
  // The grade passed on already takes the ranking into account.
  return AccountDataStore::instance()->arenaSeasonInfo->GetGradeRate(arenaPoint, arenaGrade());
}

bool TarnUserData::WorldBossNotiCheck() const {
  if (AccountDataStore::instance()->worldBossSeasonInfo->isOverBoardPostDate()) return false;
  // One reward that is reached but not taken is enough. Reaching goes by Count, taking by Grade.
  for (const auto& [key, row] : Datatable::dtWorldBossBaseReward)
    if (WorldBossEnableReceive(row->Count) && !WorldBossAlreadyReceive(row->Grade)) return true;
  return false;
}

// Point and grade are set together so that the grade always fits the point.
void TarnUserData::SetPvpHeroPoint(int32_t point) {
  _pvpHeroPoint = point;
  _pvpHeroGrade = Util::GetPvpGradeByPoint(point);
}

float TarnUserData::pvpGradeRate() const {
  return Datatable::GetPvpGradeRate(_pvpHeroPoint, _pvpHeroGrade);
}

int32_t TarnUserData::duelDailyRemainCountByToday() const {
  // The stored remainder belongs to the day of the last match; on another day the full daily
  // number applies.
  return Util::IsToday(duelMatchTime) ? duelDailyRemainCount : settingData->DuelDailyMaxCount;
}

}  // namespace Tarn
