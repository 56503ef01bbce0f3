/*
 * Numbers the panels, the direction of moving between them, the HUD elements and the blur levels
 * of the world map.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// The enumerators' names matter as well as their numbers: FindPanelType turns the text
// "GuildBattle" into 24 and refuses "guildbattle". EndIndex is one past the last panel, so a panel
// added as 35 moves it to 36.
enum class PanelType : int32_t {
  LobbyMain = 0,
  ExplorationMain = 1,
  DetailHero = 2,
  GameFormEdit = 3,
  Purchase = 4,
  BaseMain = 5,
  DetailTarnAndTower = 6,
  DetailPlant = 7,
  Gather = 8,
  NPC = 9,
  Laboratory = 10,
  Achievement = 11,
  Core = 12,
  ExplorationMonsterInfo = 13,
  Inventory = 14,
  PvpInfo = 15,
  WorkRoom = 16,
  Arena = 17,
  DeckSetting = 18,
  GuildBase = 19,
  GuildHall = 20,
  GuildShop = 21,
  GuildStorage = 22,
  WorldBoss = 23,
  GuildBattle = 24,
  GuildLaboratory = 25,
  GuildBattleDefenseSetting = 26,
  GuildTarget = 27,
  GameFormSetting = 28,
  Duel = 29,
  DailyDungeonHome = 30,
  DailyDungeonAreas = 31,
  Equipment = 32,
  DailyDungeonExploration = 33,
  RaceBattleRewards = 34,
  EndIndex = 35
};

enum class PanelDirection : int32_t { None = 0, Forward = 1, Backward = 2 };

// Has neither a None nor an end marker: zero is BackButton and the last value is 41. Like elements
// can lie far apart, as Ether at 2 and Ethereum at 13 do.
enum class HudType : int32_t {
  BackButton = 0,
  NickName = 1,
  Ether = 2,
  Crystal = 3,
  BaseResource = 4,
  ChatButton = 5,
  MailBoxButton = 6,
  GameSettingButton = 7,
  NoticeButton = 8,
  WorldMapButton = 9,
  InventoryButton = 10,
  FoldGroupButton = 11,
  PVPButton = 12,
  Ethereum = 13,
  HotTimeButton = 14,
  ArenaCurrency = 15,
  WebEvent = 16,
  WebEventSpecial = 17,
  DailyQuest = 18,
  GuildPoint = 19,
  GuildCoin = 20,
  WorldBossButton = 21,
  RaceBattleButton = 22,
  GuildButton = 23,
  GuildResource = 24,
  AchievementButton = 25,
  HeroButton = 26,
  CoreButton = 27,
  AssignButton = 28,
  BaseButton = 29,
  ShopButton = 30,
  WorldBossButtonEx = 31,
  GameFormSettingButton = 32,
  DuelButton = 33,
  Energy = 34,
  EquipmentButton = 35,
  EquipmentDungeonToken = 36,
  EtherDungeonToken = 37,
  GoldDungeonToken = 38,
  DailyDungeonToken = 39,
  Gold = 40,
  DungeonToken = 41
};

enum class WorldMapHandlerBlurType : int32_t { None = 0, Low = 1, High = 2 };

}  // namespace Tarn
