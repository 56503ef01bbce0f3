/*
 * Names the parts of base data and user data as bits that can be combined, and the player's fields
 * as plain numbers.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class BaseDataFlag : int32_t {
  None = 0,
  Base = 1 << 0,
  Hall = 1 << 1,
  Plant = 1 << 2,
  Tarn = 1 << 3,
  Tower = 1 << 4,
  LootingLog = 1 << 5,
  // Covers bits 0 to 30, more than are named, so a bit added later is already included.
  All = 0x7fffffff
};
// Must stand in the enumeration's own namespace, where argument-dependent lookup finds it.
void IsBitSet(BaseDataFlag);

enum class UserDataFlag : int32_t {
  // HasFlag with None is true for every set, since (set & 0) == 0.
  None = 0,
  User = 1 << 0,
  Area = 1 << 1,
  Hero = 1 << 2,
  Item = 1 << 3,
  EventLog = 1 << 4,
  MainQuest = 1 << 5,
  MainQuestLog = 1 << 6,
  SubQuest = 1 << 7,
  SubQuestLog = 1 << 8,
  StageLog = 1 << 9,
  TreasureChest = 1 << 10,
  PurchaseGoods = 1 << 11,
  ClientData = 1 << 12,
  ResearchSkill = 1 << 13,
  AchievementLog = 1 << 14,
  BaseStorage = 1 << 15,
  SearchBuff = 1 << 16,
  Core = 1 << 17,
  Npc = 1 << 18,
  Gather = 1 << 19,
  RaceBattleChest = 1 << 20,
  DungeonMission = 1 << 21,
  DailyQuest = 1 << 22,
  DailyDungeon = 1 << 23,
  RaceBattleSeason = 1 << 24,
  All = 0x7fffffff
};
void IsBitSet(UserDataFlag);

// The numbers have gaps, and zero is PlayerName, so a zeroed field does not mean None.
enum class PlayerDataFieldType : int32_t {
  PlayerName = 0,
  PlayerLv = 1,
  PlayerXP = 2,
  Ether = 4,
  Gold = 6,
  Ethereum = 7,
  DungeonToken = 9,
  Cash = 11,
  ArenaCurrency = 12,
  DarkEther = 18,
  Lumber = 19,
  Cubic = 20,
  HallLv = 21,
  GuildPoint = 22,
  GuildMembership = 23,
  GuildCoin = 24,
  GuildHallLv = 25,
  GuildDarkEther = 26,
  GuildLumber = 27,
  GuildCubic = 28,
  Energy = 29,
  EquipmentDungeonToken = 30,
  EtherDungeonToken = 31,
  GoldDungeonToken = 32,
  DailyDungeonToken = 33,
  CashRed = 34,
  None = 9999,
  MAX = 10000
};

}  // namespace Tarn
