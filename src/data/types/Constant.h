/*
 * Collects fixed names, limits, timings, tutorial marker numbers and tracked ids in one namespace.
 * Everything is inline constexpr, so the header can be included anywhere while the program keeps
 * one object of each, and the numbers can stand where the language wants a constant expression.
 * The strings are plain character pointers: compare their text through std::string_view, because
 * == between two pointers compares addresses. Units differ from constant to constant and are not
 * always part of the name.
 */
#pragma once
#include <cstdint>

namespace Tarn::Constant {

inline constexpr const char* PlatformPath = "Android";
inline constexpr const char* OtherPlatformPath = "iOS";
// The folder is written out here and not taken from PlatformPath, so changing one leaves the other
// as it was.
inline constexpr const char* SplashGoogleName = "Android/Splash_Google.mp4";
inline constexpr const char* GameObjectCloneName = "(Clone)";
inline constexpr const char* DefaultFontName = "default";
inline constexpr const char* FontPathPrefix = "font_";
inline constexpr const char* ZipDatabase = "ZipDatabase.json";
inline constexpr const char* AssetBundleDatabase = "AssetBundleDatabase.json";
inline constexpr const char* FaceAssetBundlePrefix = "face";
inline constexpr const char* SymbolBuffEffect = "eff_buff_symbol";
inline constexpr const char* BuffIconSpriteAtlas = "BuffIcon";
inline constexpr const char* SymbolBuffMaterial = "FX_mat_Symbol";
inline constexpr const char* GamePauseAnimID = "GamePauseAnim";
inline constexpr const char* Core_Default_Stat = "?";
inline constexpr const char* dungeonBossDefaultname = "???";
inline constexpr const char* NicknameEmptyMark = "--";
inline constexpr const char* NoneRanking = "-";

// The deployment's own names.
inline constexpr const char* AppIdentifier_GooglePlay = "com.tarn.client.google";
inline constexpr const char* AppIdentifier_OneStore = "com.tarn.client.onestore";
inline constexpr const char* AppIdentifier_Apple = "com.tarn.client.apple";
inline constexpr const char* CharacterShaderName = "Tarn/Character/ToonBasicOverlay";

inline constexpr float FaceAspectRatio = 1.3478261f;
inline constexpr int64_t FaceAssetBundleUnloadTime = 2000;
inline constexpr int32_t MaxStageStar = 3;
inline constexpr int32_t ExFeverCondition = 3;
inline constexpr int32_t TarnRankFrame = 7;
inline constexpr int32_t ItemTierMax = 6;
// The six bounds are 2, 5, 9, 14, 20 and 27, rising by 3, 4, 5, 6 and 7. Keep them ascending: a
// search for the first bound not below 6 would then stop at the 9 of HeroFrame3.
inline constexpr int32_t HeroFrame1_RankMax = 2;
inline constexpr int32_t HeroFrame2_RankMax = 5;
inline constexpr int32_t HeroFrame3_RankMax = 9;
inline constexpr int32_t HeroFrame4_RankMax = 14;
inline constexpr int32_t HeroFrame5_RankMax = 20;
inline constexpr int32_t HeroFrame6_RankMax = 27;
inline constexpr int32_t HeroItemMax = 6;
inline constexpr int32_t HeroBanMax = 3;
inline constexpr int32_t CommonLevel_Small = 35;
inline constexpr int32_t CommonLevel_Medium = 45;
inline constexpr int32_t CommonLevel_Large = 75;
inline constexpr int32_t FormattedTimeSize = 35;
inline constexpr int32_t FormattedTimeSize_S = 24;
inline constexpr int32_t GameStatisticsColumnCount = 6;
inline constexpr int32_t RewardItemColumnCount = 7;
inline constexpr int32_t GuildBuildingComingSoonLv = 999;
inline constexpr int32_t IdSmeltStone = 60;
inline constexpr int32_t ShopCrmPopupID = 1;
inline constexpr int32_t MaxNickNameLength = 16;
inline constexpr int32_t MinNickNameLength = 4;
inline constexpr int32_t MaxGuildNameLength = 24;
inline constexpr int32_t MinGuildNameLength = 4;
inline constexpr int32_t ReviewCondition_SearchID20 = 20;
inline constexpr int32_t ReviewCondition_SearchID40 = 40;
inline constexpr int32_t ReviewCondition_pvpCount = 3;
inline constexpr float AcceptableRadius = 0.1f;
inline constexpr float CheckMoveInterval = 0.1f;
inline constexpr float SkillFailTime = 5.0f;
inline constexpr float GlobalCooltime = 1.0f;
inline constexpr float ProjectileVelocity = 15.0f;
// This and DuelAreaID are negative, so neither can equal an area id of zero or above.
inline constexpr int32_t ArenaAreaID = -1;
inline constexpr int32_t DuelAreaID = -2;
inline constexpr float ArenaNoSkillAnimTime = 0.5f;
inline constexpr float DeadlyHitHPRate = 0.1f;
inline constexpr float DeadlyHitCheckTime = 5.0f;
inline constexpr float DeadlyHitImmunityTime = 10.0f;
inline constexpr float SkillAutoNormalTime = 1.0f;
inline constexpr float SkillAutoHealHP = 0.7f;
inline constexpr float SkillAutoCancelTime = 3.0f;
inline constexpr int32_t BuffIconLimit = 3;
// The two parts add up to FormMemberMax, 5 + 5 = 10, so change the three together.
inline constexpr int32_t FormEliteMax = 5;
inline constexpr int32_t FormSupportMax = 5;
inline constexpr int32_t FormMemberMax = 10;
inline constexpr float RaceBattlePenalty = 0.1f;
inline constexpr float FatalSkillPointMax = 100.0f;
inline constexpr float FatalSkillPoint_Skill = 1.0f;
inline constexpr float FatalSkillPoint_Damage = 1.0f;
// From here to FatalSkillPointMax is 45 points, or 45 steps of the 1.0 that the two constants
// above hold.
inline constexpr float FatalSkillPoint_Default = 55.0f;
inline constexpr int32_t PlantTowerSlotMax = 3;
inline constexpr float TouchSkillTimeScale = 0.8f;
// Almost a standstill but not zero: at this scale one real second moves scaled time on by a
// millisecond, and dividing by the scale stays defined.
inline constexpr float FatalSkillTimeScale = 0.001f;
// One minute is 60 here but 60000 in MinuteMilliseconds, so convert before comparing the two.
inline constexpr int64_t TimeChangeCheckSeconds = 60;
inline constexpr float ConnectionDelayTime = 0.3f;
inline constexpr int32_t PurchaseRequestTimeout = 60000;
inline constexpr int32_t ChatSocketTimeout = 120000;
inline constexpr int32_t ArenaSocketTimeout = 1000;
inline constexpr int64_t ArenaEndDelayTime = 3000;
inline constexpr float LongDownEventTime = 0.5f;
inline constexpr float CheckUIWaitTime = 1.0f;
inline constexpr int64_t ChatTimeRemoveDelay = 5000;
// Each of the three builds on the one before: 60 * 60000 = 3600000 and 24 * 3600000 = 86400000.
// The 64-bit type keeps products in range, as 25 days make 2160000000, which no longer fits an
// int32_t.
inline constexpr int64_t MinuteMilliseconds = 60000;
inline constexpr int64_t HourMilliseconds = 3600000;
inline constexpr int64_t DayMilliseconds = 86400000;

// Bases of tutorial markers: a screen tags a button with a base plus an index or id, and the
// tutorial focuses the button by that number.
inline constexpr int32_t Marker_Hero_Tab = 1001;
// An index added to Marker_Hero_Tab must stay below 10, or it runs into this base: 1001 + 10 =
// 1011.
inline constexpr int32_t Marker_Hero_MoreTabs = 1011;
inline constexpr int32_t Marker_Hero_LevelUp = 1020;
// Indexes 0 to 9 give 1021 to 1030, and the next number is already Marker_Equipment_EquipButton.
inline constexpr int32_t Marker_Hero_Equip_Slot = 1021;
inline constexpr int32_t Marker_Equipment_EquipButton = 1031;
inline constexpr int32_t Marker_Hero_Evolution_CoreSelect = 1602;
inline constexpr int32_t Marker_Hero_Equip_CoreSlot = 1701;
inline constexpr int32_t Marker_Core_Detail_EquipButton = 1801;
inline constexpr int32_t Marker_Core_Detail_ReleaseButton = 1802;
inline constexpr int32_t Marker_Core_Detail_ChangeButton = 1803;
inline constexpr int32_t Marker_Hero_Quest_Progress = 1241;
inline constexpr int32_t Marker_Exploration_EnterArea = 2200;
inline constexpr int32_t Marker_Purchase_Free_Gold_Refill = 4101;
inline constexpr int32_t Marker_Exploration_Category = 8900;
inline constexpr int32_t Marker_HudButton = 23600;
inline constexpr int32_t Marker_Exploration_Buff = 24000;
inline constexpr int32_t Marker_Gather_Instantly_Complete_Button = 30001;
inline constexpr int32_t Marker_GoodsBox_Item = 43000;
inline constexpr int32_t MarKer_HeroEvolutionMaterialCoreIndex = 50001;
inline constexpr int32_t Marker_PlantNavigationButtonType = 60000;
// A hundred slots fit before the storage base, index 99 giving 61200. Storage has room for 99,
// since 61300 is taken.
inline constexpr int32_t Marker_PlantProductionSlot = 61101;
inline constexpr int32_t Marker_PlantStorageSlot = 61201;
inline constexpr int32_t Marker_PlantCurrentUpgradePlant = 61300;
inline constexpr int32_t Marker_PlantCurrentUpgradeUnit = 61301;
inline constexpr int32_t Marker_TowerPurchaseButton = 62001;
inline constexpr int32_t Marker_ResearchSlot_Upgrade = 63001;
inline constexpr int32_t Marker_ResearchSlot_Complete = 63501;
inline constexpr int32_t Marker_Hero_Quest_Add_Slot = 64000;
inline constexpr int32_t Marker_Hero_Quest_Purchase_Button = 64001;
inline constexpr int32_t Marker_Hero_Quest_Slot_Item = 64101;
// The list is not in numeric order, so check a new marker against all of it. This base has 100
// numbers, up to 61600, and the next has 99, up to 61699.
inline constexpr int32_t Marker_NotEquipTarn = 61501;
inline constexpr int32_t Marker_NotEquipTower = 61601;
inline constexpr int32_t FirstEquipmentMarker = 61700;
// The hero, core, tarn and tower bases lie 100000 apart, so ids must stay below that: hero id 37
// gives 1100037, but 100037 would give 1200037, which is the marker of core id 37.
inline constexpr int32_t Marker_HeroIDSlot = 1100000;
inline constexpr int32_t Marker_CoreIDSlot = 1200000;
inline constexpr int32_t Marker_TarnIDSlot = 1300000;
inline constexpr int32_t Marker_TowerIDSlot = 1400000;
// Item ids have more room. The first to collide is 10000001, which gives 20000001, the marker of
// item index 0.
inline constexpr int32_t Marker_ItemIDSlot = 10000000;
// The index bases end in 1, so index 0 gives 2100001 and index 4 gives 2100005.
inline constexpr int32_t Marker_HeroIndexSlot = 2100001;
inline constexpr int32_t Marker_CoreIndexSlot = 2200001;
inline constexpr int32_t Marker_TarnIndexSlot = 2300001;
inline constexpr int32_t Marker_TowerIndexSlot = 2400001;
inline constexpr int32_t Marker_ItemIndexSlot = 20000001;

// A stage and goods that event tracking names.
inline constexpr int32_t Tracker_Area2_CompleteStage = 29101;
inline constexpr int32_t Tracker_First10CoreSumGotcha = 4002;
inline constexpr int32_t Tracker_LaunchSpecialPackage = 6101;

}  // namespace Tarn::Constant
