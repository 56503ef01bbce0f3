#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/world/GatherTables.h"
#include "framework/Record.h"

namespace Tarn {
struct TarnRewardData;
}

// Gathering points, by the value of their cards. A missing one is logged and answers 0, an empty
// text or no rewards.
namespace Tarn::Datatable {

// By herb item: the areas where it grows.
extern Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtHerbGetSearchIDs;
void MakeHerbGetSearchIDs();

#define GATHER_LOOKUPS(Kind)                                       \
  std::string GetGather##Kind##Name(int32_t id);                   \
  int32_t GetGather##Kind##Grade(int32_t id);                      \
  std::string GetGather##Kind##FaceImage(int32_t id);              \
  int32_t GetGather##Kind##CostTime(int32_t id); /* seconds */     \
  int32_t GetGather##Kind##GainXP(int32_t id);   /* of the hero */ \
  std::vector<Rec<TarnRewardData>> GetGather##Kind##Rewards(int32_t id);
GATHER_LOOKUPS(Herb)
GATHER_LOOKUPS(Vein)
GATHER_LOOKUPS(Tree)
#undef GATHER_LOOKUPS

}  // namespace Tarn::Datatable
