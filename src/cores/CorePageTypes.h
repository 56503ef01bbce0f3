#pragma once
#include <memory>
#include <vector>

#include "data/types/Enum.h"

namespace Tarn {

// Chosen cores. A page, its core list and its popups look at the same ones.
using CoreIds = std::shared_ptr<std::vector<int32_t>>;

enum class CoreListSortType : int32_t { Evo = 0, IDHero = 1, IDCore = 2 };

enum class CoreDetailPageSubTabType : int32_t {
  Info = 0,
  NormalEvolution = 1,
  Sale = 2,
  Enchant = 3,
  Synthesis = 4
};

enum class InventoryTabType : int32_t { ALL = 0, EQIUPMENT = 1, CONSUMABLE = 2, MATERIAL = 3 };

enum class SelectSummonType : int32_t { Core = 0, Hero = 1, Item = 2 };

enum class BaseLevelUpLicenseType : int32_t {
  Gold = 0,
  Ether = 1,
  DungeonToken = 2,
  Energy = 3,
  QuestSlot = 4
};

}  // namespace Tarn
