/*
 * Answers questions about crafting: what NPC jobs take and yield, which materials a recipe lacks
 * and how many units the account can make. The NPC functions read a row of CraftMix or
 * CraftExtract and log a missing one. The functions on recipes and items compare rows with the
 * stock in AccountDataStore, so their answers hold only until that stock changes. They change
 * nothing in the account.
 */
#include "data/items/CraftLookup.h"

#include <algorithm>
#include <limits>
#include <map>
#include <set>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/items/ItemTables.h"
#include "data/types/RewardTypeName.h"
#include "records/TarnRewardData.h"

namespace Tarn::Datatable {

Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtCraftItemGroupByGroupID;

// Needs dtCraftItemGroup to be loaded. Items are sorted once all rows are in, as the rows may come
// in any order; an item listed twice in a group stays there twice.
void MakeCraftItemGroupByGroupID() {
  auto& index = dtCraftItemGroupByGroupID.Rebuild();
  for (const auto& [_, row] : dtCraftItemGroup) index[row->GroupID].push_back(row->ItemID);
  for (auto it = index.begin(); it != index.end(); ++it) std::ranges::sort(it.value());
}

static std::vector<Rec<TarnRewardData>> Reward(int32_t idItem, int32_t count) {
  return {Rec<TarnRewardData>::New(RewardTypeName::Item, idItem, count)};
}

int32_t GetNPCCraftMixCostTime(int32_t idMix) {
  auto row = dtCraftMix[idMix];
  return row ? row->Time : ErrorObject(0, "GetNPCCraftMixCostTime", idMix);
}
int32_t GetNPCCraftMixGainXP(int32_t idMix) {
  auto row = dtCraftMix[idMix];
  return row ? row->HeroXP : ErrorObject(0, "GetNPCCraftMixGainXP", idMix);
}
std::vector<Rec<TarnRewardData>> GetNPCCraftMixRewards(int32_t idMix, int32_t count) {
  auto row = dtCraftMix[idMix];
  if (row) return Reward(row->TargetItemID, count);
  return ErrorObject(std::vector<Rec<TarnRewardData>>(), "GetNPCCraftMixRewards", idMix);
}
int32_t GetNPCCraftExtractCostTime(int32_t idExtract) {
  auto row = dtCraftExtract[idExtract];
  return row ? row->Time : ErrorObject(0, "GetNPCCraftExtractCostTime", idExtract);
}
int32_t GetNPCCraftExtractGainXP(int32_t idExtract) {
  auto row = dtCraftExtract[idExtract];
  return row ? row->HeroXP : ErrorObject(0, "GetNPCCraftExtractGainXP", idExtract);
}
std::vector<Rec<TarnRewardData>> GetNPCCraftExtractRewards(int32_t idExtract, int32_t count) {
  auto row = dtCraftExtract[idExtract];
  if (row) return Reward(row->SourceItemID, count);
  return ErrorObject(std::vector<Rec<TarnRewardData>>(), "GetNPCCraftExtractRewards", idExtract);
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {
namespace {

struct Material {
  int32_t idItem, count;
};
// Turns the six pairs of columns into a list and drops slots with item 0, so that callers needn't
// know how many a recipe uses. A slot with an item but a count of 0 is kept.
std::vector<Material> MaterialsOf(const Datatable::CraftMix& m) {
  std::vector<Material> used;
  for (const Material& line : {Material{m.CostItemID_0, m.CostItemVal_0},
                               {m.CostItemID_1, m.CostItemVal_1},
                               {m.CostItemID_2, m.CostItemVal_2},
                               {m.CostItemID_3, m.CostItemVal_3},
                               {m.CostItemID_4, m.CostItemVal_4},
                               {m.CostItemID_5, m.CostItemVal_5}})
    if (line.idItem != 0) used.push_back(line);
  return used;
}

// Caps at the ends of int32 instead of wrapping: 3000000000 becomes 2147483647. The lower end is
// -2147483647, so both sides are alike.
int32_t Narrow(int64_t n) {
  constexpr int64_t most = std::numeric_limits<int32_t>::max();
  return static_cast<int32_t>(std::clamp(n, -most, most));
}

}  // namespace

// Walks from the item to its material, then to that one's material, carrying on only with what is
// short. If the item takes 3 of B, the account has 1 B, and B takes 2 of C, the steps are 1 item
// and then 2 B, which call for 4 C. Gold adds up along the way.
std::vector<CraftMaterialItemData> GetCraftMaterialData(Row<Datatable::ItemBase> item) {
  auto account = AccountDataStore::instance();
  std::vector<CraftMaterialItemData> steps;
  std::map<int32_t, int64_t> subMaterials;  // what the steps before have left
  std::set<int32_t> seen;                   // a chain that leads back ends there
  int64_t count = 1, gold = 0;
  // Ends at a material without a row, at one that isn't crafted, when nothing is missing any more,
  // or at an item met before; without the last test a circular recipe would never end.
  while (item && item->MaterialID != 0 && count >= 1 && seen.insert(item->ID).second) {
    CraftMaterialItemData step{.IsEnableSubMaterial = true, .ItemID = item->ID};
    if (item->MaterialSubID != 0 && item->MaterialSubNum > 0) {
      const int64_t need = count * item->MaterialSubNum;
      // The stock is entered only when an item first turns up as second material; later steps see
      // what is left. With 10 in stock and two steps that need 6 each, the first leaves 4 and the
      // second fails, leaving -2.
      auto& left =
          subMaterials.try_emplace(item->MaterialSubID, account->GetItemCount(item->MaterialSubID))
              .first->second;
      step.IsEnableSubMaterial = left >= need;
      left -= need;
    }
    // Worked out in 64 bits, since a count times a number per unit can exceed int32. Zero or less
    // means the stock covers it, and the loop then ends.
    const int64_t missing = count * item->MaterialNum - account->GetItemCount(item->MaterialID);
    gold += count * item->GoldForCraft;
    step.IsEnable = missing < 1;
    step.ItemCount = Narrow(count);
    step.CraftGold = Narrow(gold);
    steps.push_back(step);
    item = Datatable::dtItemBase[item->MaterialID];
    // Capped so that the next step's products still fit in 64 bits.
    count = Narrow(missing);
  }
  return steps;
}

// An item the account has no entry for fails even when 0 of it are asked for.
bool GetIsEnableMaterial(int32_t itemId, int64_t materialCount) {
  auto account = AccountDataStore::instance();
  return account->items.contains(itemId) && account->GetItemCount(itemId) >= materialCount;
}
// The recipe must exist. One without materials can be made in any number, as there is nothing to
// fail on. The product is taken in 64 bits so that a large makeCount can't wrap into a small need.
bool GetIsMakeEnable(Row<Datatable::CraftMix> craftMix, int32_t makeCount) {
  return std::ranges::all_of(MaterialsOf(*craftMix), [&](auto& line) {
    return GetIsEnableMaterial(line.idItem, int64_t{makeCount} * line.count);
  });
}
// The scarcest material decides: 7 in stock at 2 each allow 3, 9 at 4 each allow 2, so the answer
// is 2. Slots with a count of 0 are passed over, which also avoids dividing by zero.
int32_t GetMaxMakeCount(Row<Datatable::CraftMix> craftMix) {
  constexpr int32_t kMost = std::numeric_limits<int32_t>::max();
  int32_t count = kMost;
  for (const auto& line : MaterialsOf(*craftMix))
    if (line.count > 0)
      count = std::min(count, AccountDataStore::instance()->GetItemCount(line.idItem) / line.count);
  // Still at the start value means no material set a limit; that is answered as 0, not as endless.
  return count == kMost ? 0 : count;
}

}  // namespace Tarn::DatatableExtensions
