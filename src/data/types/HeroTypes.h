/*
 * Numbers the costume states and the modes, tabs and notices of the hero screens.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class CostumeStatus : int32_t {
  Buyable = 0,
  Equiped = 1,
  UnEquiped = 2,
  SaleExpired = 3,
  Unreceived = 4,
  EmptyHeroUnEquiped = 5,
  InvalidMarketInfo = 6
};

enum class HeroMainNotiType : int32_t { None = 0, Main = 1, Equip = 2 };

enum class HeroSelectMode : int32_t {
  Detail = 0,
  Battle = 1,
  Gather = 2,
  PVP = 3,
  Race = 4,
  WorldBoss = 5,
  GuildBattle = 6,
  HeroEquipSwap = 7,
  GameFormSetting = 8,
  Duel = 9,
  HeroRevenge = 10
};

enum class HeroSelectType : int32_t { Default = 0, Elite = 1, Supporter = 2 };

// None is 6, after the real tabs, so a zeroed value selects Equip; set None explicitly where no
// tab is meant.
enum class UIDetailHeroPageHandlerSubTabType : int32_t {
  Equip = 0,
  Skill = 1,
  Evolution = 2,
  Inscription = 3,
  Costume = 4,
  Quest = 5,
  None = 6
};

}  // namespace Tarn
