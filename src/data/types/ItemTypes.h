/*
 * Numbers the kinds of item and the states of an equipment slot.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// Gold has three kinds, 3, 27 and 28, and cash four, 4, 29, 30 and 45; a test against GOLD alone
// misses GOLD_FREE and GOLD_PAID.
enum class ITEM_TYPE : int32_t {
  NONE = 0,
  MASTER_EXP = 1,
  FEVER_STAR = 2,
  GOLD = 3,
  CASH = 4,
  ETHER = 5,
  DARKETHER = 6,
  LUMBER = 7,
  CUBIC = 8,
  TARN_SUMMON = 9,
  HERO_SUMMON = 10,
  CORE_SUMMON = 11,
  EQUIPMENT = 12,
  MATERIAL = 13,
  INSCRIPTION_SCROLL = 14,
  ELIXIR = 15,
  SCROLL = 16,
  QUEST = 17,
  ETHEREUM = 18,
  DUNGEON_TOKEN = 19,
  ARENA_GAUGE = 20,
  ARENA_POINT = 21,
  HERO_SELECT = 22,
  CORE_SELECT = 23,
  ITEM_SUMMON = 24,
  ITEM_SELECT = 25,
  ARENA_CURRENCY = 26,
  GOLD_FREE = 27,
  GOLD_PAID = 28,
  CASH_FREE = 29,
  CASH_PAID = 30,
  CORESTAT_CHANGE = 31,
  WORLDBOSS_TOKEN = 32,
  TREASURE_CHEST = 33,
  GUILD_POINT = 34,
  GUILD_COIN = 35,
  EVOELEMENT_MATERIAL = 36,
  EQUIP_MATERIAL = 37,
  EVOELEMENT_SUMMON = 38,
  EVOELEMENT_SUMMON2 = 39,
  COSTUME = 40,
  ENERGY = 41,
  DAILYDUNGEON_TOKEN = 42,
  ITEM_SUMMON_INSTANT = 43,
  ENERGY_ITEM = 44,
  CASH_RED = 45,
  ENDINDEX = 46
};

// One state at a time, not flags: NoItem is 3, which is not CanEquip together with CanProduce.
enum class ItemSlotState : int32_t {
  LowLevel = 0,
  CanEquip = 1,
  CanProduce = 2,
  NoItem = 3,
  Equipped = 4,
  NoHero = 5
};

}  // namespace Tarn
