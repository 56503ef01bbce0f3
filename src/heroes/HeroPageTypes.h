/*
 * Plain enums with fixed values. The first gives each member a bit of its own, so that several can
 * be joined in one value; the others count up from zero.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class UIDetailHeroPageHandlerDataUpdate : uint8_t {
  Hero = 1 << 0,
  Item = 1 << 1,
  Quest = 1 << 2
};
void IsBitSet(UIDetailHeroPageHandlerDataUpdate);

// Another order than the page's SubTabType.
enum class UIDetailHeroPageHandlerSubTabNotiType : int32_t {
  Equip = 0,
  Skill = 1,
  Quest = 2,
  Evolution = 3
};

enum class HeroInfoSkillItemBUTTON_TYPE : int32_t { Lock = 0, Open = 1, LevelUp = 2 };

enum class HeroListRoleTabType : int32_t {
  ALL = 0,
  ROLE01 = 1,
  ROLE02 = 2,
  ROLE03 = 3,
  ROLE04 = 4,
  ROLE05 = 5
};

}  // namespace Tarn
