#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "data/Loaded.h"
#include "data/items/CraftTables.h"
#include "framework/Record.h"

namespace Tarn {
struct TarnRewardData;

// A step of a craft chain: an item that is made so that the one before it can be.
struct CraftMaterialItemData {
  bool IsEnable = false;             // there is enough of its material
  bool IsEnableSubMaterial = false;  // and of the second one
  int32_t ItemID = 0, ItemCount = 0;
  int32_t CraftGold = 0;  // of the chain up to here
};

namespace Datatable {

struct ItemBase;

// By group: its items, sorted.
extern Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtCraftItemGroupByGroupID;
void MakeCraftItemGroupByGroupID();

// Jobs at NPCs, for one unit. A missing one is logged: 0, and no rewards.
int32_t GetNPCCraftMixCostTime(int32_t idMix);  // seconds
int32_t GetNPCCraftMixGainXP(int32_t idMix);
std::vector<Rec<TarnRewardData>> GetNPCCraftMixRewards(int32_t idMix, int32_t count);
int32_t GetNPCCraftExtractCostTime(int32_t idExtract);
int32_t GetNPCCraftExtractGainXP(int32_t idExtract);
std::vector<Rec<TarnRewardData>> GetNPCCraftExtractRewards(int32_t idExtract, int32_t count);

}  // namespace Datatable

namespace DatatableExtensions {

// The steps that make one of the item, down to the last material that is short. Empty for an item
// that isn't crafted.
std::vector<CraftMaterialItemData> GetCraftMaterialData(Row<Datatable::ItemBase> targetItem);
bool GetIsEnableMaterial(int32_t itemId, int64_t materialCount);
bool GetIsMakeEnable(Row<Datatable::CraftMix> craftMix, int32_t makeCount);
int32_t GetMaxMakeCount(Row<Datatable::CraftMix> craftMix);

}  // namespace DatatableExtensions
}  // namespace Tarn
