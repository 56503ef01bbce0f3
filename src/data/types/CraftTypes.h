/*
 * Numbers the crafting kinds and the states of waiting and inscriptions; CRAFT_TYPE leaves 0
 * unnamed, and its ENDINDEX is one past TREE.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class CRAFT_TYPE : int32_t {
  BREWING = 1,
  SPELL_SCRIBING = 2,
  ALCHEMY_MIX = 3,
  ALCHEMY_EXTRACT = 4,
  INSCRIPTION = 5,
  VEIN = 6,
  HERB = 7,
  TREE = 8,
  ENDINDEX = 9
};

enum class WaitState : int32_t { Wait = 0, Complete = 1 };

enum class InscriptionType : int32_t { Lock = 0, Empty = 1, Active = 2 };

}  // namespace Tarn
