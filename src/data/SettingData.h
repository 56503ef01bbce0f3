/*
 * Declares the settings as one typed struct and the Loaded object that holds it. MakeSettingData
 * fills the listed fields by matching their names with the keys of SettingWorld, and then the
 * computed ones. Readers go through settingData, which gives them the build's version inside a
 * Build::Scope and the one in use elsewhere.
 */
#pragma once
#include "data/Loaded.h"
#include "data/Table.h"

namespace Tarn::Datatable {

// The game's tuning values: Datatable::settingData->MaxGold. The fields are named like the keys of
// the table SettingWorld. A setting that a newer table lacks keeps its value.
struct SettingData {
  // To add a setting, put its name into the group of its type; the name must equal the key in the
  // table, letter for letter. MakeSettingData walks these columns, not the rows, so a key without
  // a field here is passed over without a log entry. The row's Type column isn't consulted: the
  // group here decides how the text is read.
  TABLE_ROW(SettingData,
            INT(TermsOfServiceVersion, LimitMoneyAndResource, LimitNumPerItem, MaxCash, MaxGold,
                MaxEthereum, OpenedAreaNormal, OpenedAreaHard, FreeTreasureAddTime,
                FreeTreasureMaxStock, GoldRefillCoolTime, GoldRefillMaxStock, FeverCountPerLv,
                FeverMaxGauge, MaxCraftNumTimeFactor, MailForeverTime, RaidJoinTime, RaidBattleTime,
                RaidServerTime, DungeonOpenArea, DungeonTokenAddTime, DungeonTokenBuyVal,
                DungeonTokenBuyCost, HotTimeReservationTime),
            INT(HeroMaxLevel, HeroMaxLevelPerEvo, HeroMaxRank, HeroMaxEvo, MaxSubQuest,
                QuestSlotGold1, QuestSlotGold2, QuestSlotGold3, FpsGrade1, FpsGrade2, FpsGrade3,
                MonsterTime, BossTime, PvpTime, RaceBattleTime, WorldBossTime, DuelTime, SubdueTime,
                ArenaBattleTime, GBOneAttackTime, TouchMaxCharge, OneMoreLimit, MaxEliteHeroNum,
                MaxSupportHeroNum, BossGradeForSupportHero, MaxArenaSupportHeroNum),
            INT(InscriptionMaxLv, InscriptionEnchantMaxPerLv, SearchBuffLife, HqRewardOfItemGrade,
                HqRewardOfGold, HqRewardOfEther, HqRewardOfCash, HallEnableMasterLevel,
                CoreMaxEnchantLevel, CoreMaxEvo, CoreMaxRank, CoreMaxInvenLevel,
                CoreNotAllowedGradeDiffOnEnchant, CoreMaxEnchantMaterial, CoreMaxSaleCount,
                CoreSalePriceFactor, CoreSaleWarningEvo, CoreSaleWarningRank,
                CoreSynthesisEnableEvo, CoreDecomposeEnableEvo, CoreEnchantCostItemID),
            INT(PvpInfoRequestTime, PvpWeeklyRewardMatchCount, PvpDefenseGoldBase,
                PvpDefenseEnableArea, PvpRevengeEnableArea, PvpResetPoint, GuildCreationGold,
                GuildDonationCoolTime, GuildDonationNum0, GuildDonationNum1, GuildDonationNum2,
                DungeonMissionCoolTime, CheckPostPollingInterval, BossPointBoxValue),
            INT(ArenaSearchIDForUnlock, DuelSearchIDForUnlock, ArenaMatchingLimitTime,
                ArenaResetCalculateStart, ColosseumContentOn, DuelDailyMaxCount,
                DuelAttendRewardCount, DuelAttendCash, ChatCheckTime, ChatCheckCount,
                ChatInputLimit, AllChatHeroEvo, PveCheckCycle, PackageDownloadCount,
                AutoSettingEnableArea, DeckSlotEnableArea, AutoExplorationEnableArea,
                GlobalThreadCount, WorldBossToken, WorldBossTokenCash,
                WorldBossEnableSearchID_Normal, WorldBossEnableSearchID_Hard, WorldBossCalculateEnd,
                WorldBossBetaSeasonActive, GBBetaSeasonActive, GBCalculateTime, GBTarnNumMin,
                GBTarnSettingCost, GBMinHeroRank, GBHeroCoolTime, GBTarnHpBoost, GBOffSeasonDay,
                HeroEquipSwapCost, SurplusSoulGoodsID, CostumeNotificationEnable,
                EnergyChargeCoolTime, AutoExplorationMaxCount, MonsterSkillLevelDivisor,
                DailyDungeonInitToken, FeverStarMaxFLv, RaidHistoryNum, TutorialEndPoint,
                TickerShowTime, HeroMaxLevelPerLimitBreak, HeroMaxLimitBreak,
                CoreEnchantCostEvoFactor, GBTarnSettingEndTime),
            FLOAT(RateOfActivateRefill, MinimumTimeForRefill, RaidWinHP, EvoUpStatMultiplier,
                  InscriptionEnchantPower, InscriptionEnchantBonusPower, CoreStatFactorAsRank,
                  PvpInitFatalGauge, TransmuteCancelReturnRate, DuelBattleAdvantage,
                  InstantCompleteCostOnWorkroom, InstantCompleteCostOnBuild,
                  InstantCompleteCostOnResearch, InstantCompleteCostOnAssign,
                  InstantCompleteCostOnInscription, InstantCompleteCostOnRaceBattle,
                  InstantCompleteCostOnHeroCoolTime, PackageDownloadSize, ChainTouchDelay,
                  AutoExplorationCardOpenTime, AutoExplorationWaitTime, SuccTreasuresStepTime,
                  SuccTreasuresLimitTime, CoreEnchantCostRankFactor, GBMinDealRate),
            TEXT(PublicIpCheckUrl, NoLastOneChar))

  // Computed from them.
  int64_t GoldRefillCoolTimeMillis = 0, MinimumTimeForRefillMillis = 0;
  // GoldRefillCoolTimeMillis less MinimumTimeForRefillMillis: with a GoldRefillCoolTime of 2 and a
  // MinimumTimeForRefill of 600 it is 7,200,000 - 600,000 = 6,600,000. It is negative when the
  // minimum is the longer one.
  int64_t RemainTimeForRefillMillis = 0;
  // The line above in whole seconds, 6600 in that example, held within the range of int32_t.
  int32_t RemainTimeForRefillSeconds = 0;
  // The least and greatest Value in Search_RateExEP: rows with 3, 8 and 5 give 3 and 8. If the
  // table is empty they become 9999 and -1, so the minimum is then above the maximum.
  int32_t MinimumExplorationPower = 0, MaximumExplorationPower = 0;
};
// A reference taken from it stays valid after a reload but shows the old values, so read through
// settingData each time.
extern Loaded<SettingData> settingData;

// Needs a Build::Scope, with both source tables loaded before. Raises an error when a key is there
// twice.
void MakeSettingData();

}  // namespace Tarn::Datatable
