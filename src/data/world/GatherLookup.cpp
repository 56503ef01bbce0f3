/*
 * Answers questions about herbs, veins and trees by id, with one macro that writes the same six
 * functions for each kind. Where the kinds differ, in name and rewards, the functions go through
 * the NameOf and RewardsOf overloads, picked by the row type; the other four read columns that are
 * named alike in the three tables. MakeHerbGetSearchIDs builds a separate index from herb items to
 * areas and has to run after dtGather_Herb is filled.
 */
#include "data/world/GatherLookup.h"

#include <algorithm>

#include "data/Lookup.h"
#include "data/items/ItemLookup.h"
#include "data/types/RewardTypeName.h"
#include "data/types/SpecialItemID.h"
#include "records/TarnRewardData.h"

namespace Tarn::Datatable {
namespace {

// Wraps one item and its amount in a list of one, the form in which the Rewards functions answer.
std::vector<Rec<TarnRewardData>> Reward(int32_t idItem, int32_t value) {
  return {Rec<TarnRewardData>::New(RewardTypeName::Item, idItem, value)};
}

// The herb table has no Name column, so a herb goes by the name of the item it yields.
std::string NameOf(const Gather_Herb& row) { return GetItemName(row.RewardItemID); }
std::string NameOf(const Gather_Vein& row) { return row.Name(); }
std::string NameOf(const Gather_Tree& row) { return row.Name(); }
// The amount is the lower bound of the yield; RewardItemValMax is not read here.
std::vector<Rec<TarnRewardData>> RewardsOf(const Gather_Herb& row) {
  return Reward(row.RewardItemID, row.RewardItemValMin);
}
std::vector<Rec<TarnRewardData>> RewardsOf(const Gather_Vein& row) {
  return Reward(row.RewardItemID, row.RewardItemValMin);
}
// The tree table has no reward item column, so the fixed lumber item stands in for it, with
// LumberMin as the amount.
std::vector<Rec<TarnRewardData>> RewardsOf(const Gather_Tree& row) {
  return Reward(SpecialItemID::Lumber, row.LumberMin);
}

}  // namespace

Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtHerbGetSearchIDs;

void MakeHerbGetSearchIDs() {
  auto& index = dtHerbGetSearchIDs.Edit();
  // Dropping the former entries lets this run again without keeping items that have left the
  // table.
  index.clear();
  for (const auto& [_, row] : dtGather_Herb) {
    auto& areas = index[row->RewardItemID];
    // Several rows can yield the same item in the same area, and the search keeps each area once:
    // rows with areas 5, 5 and 7 leave 5, 7.
    if (std::ranges::find(areas, row->SearchID) == areas.end()) areas.push_back(row->SearchID);
  }
}

// Two names in the log differ from the functions': they are looked for in logs as they stand.
#define GATHER_LOOKUPS(Kind, imageLog, timeLog)                                              \
  std::string GetGather##Kind##Name(int32_t id) {                                            \
    auto row = dtGather_##Kind[id];                                                          \
    return row ? NameOf(*row) : ErrorObject(std::string(), "GetGather" #Kind "Name", id);    \
  }                                                                                          \
  int32_t GetGather##Kind##Grade(int32_t id) {                                               \
    auto row = dtGather_##Kind[id];                                                          \
    return row ? row->Grade : ErrorObject(0, "GetGather" #Kind "Grade", id);                 \
  }                                                                                          \
  std::string GetGather##Kind##FaceImage(int32_t id) {                                       \
    auto row = dtGather_##Kind[id];                                                          \
    return row ? row->ImageRes : ErrorObject(std::string(), imageLog, id);                   \
  }                                                                                          \
  int32_t GetGather##Kind##CostTime(int32_t id) {                                            \
    auto row = dtGather_##Kind[id];                                                          \
    return row ? row->Time : ErrorObject(0, timeLog, id);                                    \
  }                                                                                          \
  int32_t GetGather##Kind##GainXP(int32_t id) {                                              \
    auto row = dtGather_##Kind[id];                                                          \
    return row ? row->HeroXP : ErrorObject(0, "GetGather" #Kind "GainXP", id);               \
  }                                                                                          \
  std::vector<Rec<TarnRewardData>> GetGather##Kind##Rewards(int32_t id) {                    \
    auto row = dtGather_##Kind[id];                                                          \
    if (row) return RewardsOf(*row);                                                         \
    return ErrorObject(std::vector<Rec<TarnRewardData>>(), "GetGather" #Kind "Rewards", id); \
  }
// A new kind needs a dtGather_ table with Grade, ImageRes, Time and HeroXP columns, plus its own
// NameOf and RewardsOf overloads.
GATHER_LOOKUPS(Herb, "GetGatherHerbFaceImage", "GetGatherHerbCostTime")
GATHER_LOOKUPS(Vein, "GetGatherVeinbFaceImage", "GetGatherVeinbCostTime")
GATHER_LOOKUPS(Tree, "GetGatherTreeFaceImage", "GetGatherTreeCostTime")

}  // namespace Tarn::Datatable
