/*
 * Looks up items by ID and builds the texts shown for them. The first half takes IDs and mostly
 * goes through Get, which logs a missing item and answers with an empty value. The second half
 * takes rows, which must exist, and composes descriptions: TooltipDesc picks the builder by the
 * item's type. What Val0 and Val1 mean depends on that type, so they are to be read only together
 * with it.
 */
#include "data/items/ItemLookup.h"

#include <map>

#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/character/StatLookup.h"
#include "data/items/CoreTables.h"
#include "data/items/CraftTables.h"
#include "data/types/SpecialItemID.h"
#include "data/world/AreaLookup.h"
#include "data/world/DungeonLookup.h"
#include "data/world/GatherLookup.h"

namespace Tarn::Datatable {
namespace {

// The empty value is made from whatever the function passed in returns: "" for a text, 0 for a
// number, false for a flag. The name is only for the log.
template <class F>
auto Get(const char* name, int32_t idItem, F value) {
  auto row = dtItemBase[idItem];
  return row ? value(*row) : ErrorObject(decltype(value(*row)){}, name, idItem);
}

}  // namespace

Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtSelectSummonCoreDic, dtSelectSummonHeroDic,
    dtSelectSummonItemDic;

// Run it after the three select tables are loaded. The lists are cleared first, so that a second
// run doesn't double them. Cores and heroes are listed by the ID of their select row, items by its
// Key.
void MakeSelectSummons() {
  auto& cores = dtSelectSummonCoreDic.Edit();
  auto& heroes = dtSelectSummonHeroDic.Edit();
  auto& items = dtSelectSummonItemDic.Edit();
  cores.clear(), heroes.clear(), items.clear();
  for (const auto& [_, row] : dtCoreSelect) cores[row->SelectID].push_back(row->ID);
  for (const auto& [_, row] : dtHeroSelect) heroes[row->SelectID].push_back(row->ID);
  for (const auto& [_, row] : dtItemSelect) items[row->SelectID].push_back(row->Key);
}

std::string GetItemName(int32_t idItem) {
  // The core inventory may have no row of its own; the UI text then stands in, and nothing is
  // logged. A row, if there is one, wins.
  if (idItem == SpecialItemID::CoreInventory && !dtItemBase[idItem])
    return GetUIText(UITextEnum::COMMON_CORE);
  return Get("GetItemName", idItem, [](auto& row) { return row.Name(); });
}
// Uses the composed description rather than the plain tooltip. A missing item gives an empty text
// and isn't logged, unlike in GetItemName.
std::string GetItemNameAndDesc(int32_t idItem) {
  const auto item = dtItemBase[idItem];
  return item ? item->Name() + "\n" + DatatableExtensions::TooltipDesc(item) : "";
}
std::string GetItemDesc(int32_t idItem) {
  return Get("GetItemDesc", idItem, [](auto& row) { return row.Tooltip(); });
}
ITEM_TYPE GetItemType(int32_t idItem) {
  return Get("GetItemType", idItem, [](auto& row) { return To<ITEM_TYPE>(row.Type); });
}
int32_t GetItemTier(int32_t idItem) {
  return Get("GetItemTier", idItem, [](auto& row) { return row.Tier; });
}
std::string GetItemIcon(int32_t idItem) {
  return Get("GetItemIcon", idItem, [](auto& row) { return row.Icon; });
}
bool GetItemIsFrame(int32_t idItem) {
  return Get("GetItemIsFrame", idItem, [](auto& row) { return row.IsFrame == 1; });
}
bool IsShowItemFrame(int32_t idItem) {
  return Get("IsShowFrame", idItem, [](auto& row) { return row.IsFrame == 1; });
}
bool IsSummonByMail(int32_t idItem) {
  return Get("IsSummonByMail", idItem, [](auto& row) { return row.SummonByMail == 1; });
}
bool IsSelectSummon(int32_t idItem) {
  const ITEM_TYPE type = GetItemType(idItem);
  return type == ITEM_TYPE::HERO_SELECT || type == ITEM_TYPE::CORE_SELECT ||
         type == ITEM_TYPE::ITEM_SELECT;
}
bool IsOpenedInMail(int32_t idItem) {
  const ITEM_TYPE type = GetItemType(idItem);
  return type == ITEM_TYPE::TARN_SUMMON || type == ITEM_TYPE::HERO_SUMMON || IsSelectSummon(idItem);
}
// Lists the types that are counted as a resource or currency. A new type of that sort has to be
// added here, as the default is false.
bool IsSystemResource(int32_t idItem) {
  return Get("IsSystemResource", idItem, [](auto& row) {
    switch (To<ITEM_TYPE>(row.Type)) {
      case ITEM_TYPE::MASTER_EXP:
      case ITEM_TYPE::FEVER_STAR:
      case ITEM_TYPE::GOLD:
      case ITEM_TYPE::CASH:
      case ITEM_TYPE::ETHER:
      case ITEM_TYPE::DARKETHER:
      case ITEM_TYPE::LUMBER:
      case ITEM_TYPE::CUBIC:
      case ITEM_TYPE::ETHEREUM:
      case ITEM_TYPE::DUNGEON_TOKEN:
      case ITEM_TYPE::ARENA_CURRENCY:
      case ITEM_TYPE::GUILD_POINT:
      case ITEM_TYPE::GUILD_COIN:
      case ITEM_TYPE::ENERGY:
      case ITEM_TYPE::CASH_RED:
        return true;
      default:
        return false;
    }
  });
}
// Negative IDs get the mark without a lookup, and 0 is refused before one, so neither is logged as
// missing.
bool IsPlusMark(int32_t idItem) { return idItem < 0 || (idItem > 0 && IsSystemResource(idItem)); }

int32_t GetTreasureChestGrade(int32_t idTreasureChest) {
  auto row = dtTreasureChest[idTreasureChest];
  return row ? row->Grade : ErrorObject(0, "GetTreasureChestGrade", idTreasureChest);
}

// Other kinds of item can hold the same two numbers by chance, so a real evolution material wins
// wherever it stands in the table. Failing that, the first other match is returned, or null if
// there is none.
Row<ItemBase> GetEvoElementItem(int32_t race, int32_t evo) {
  Row<ItemBase> other;  // with the same numbers, but of a kind that means something else by them
  for (const auto& [_, row] : dtItemBase) {
    if (row->Val0 != race || row->Val1 != evo) continue;
    if (row->Type == ITEM_TYPE::EVOELEMENT_MATERIAL) return row;
    if (!other) other = row;
  }
  return other;
}
// Takes the highest grade, Val1, among the materials of that race; of equals the first stays. 0
// means the race has none.
int32_t GetMaxEvoElementItem(int32_t race) {
  Row<ItemBase> best;
  for (const auto& [_, row] : dtItemBase)
    if (row->Type == ITEM_TYPE::EVOELEMENT_MATERIAL && row->Val0 == race &&
        (!best || row->Val1 > best->Val1))
      best = row;
  return best ? best->ID : 0;
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {
namespace {

constexpr int32_t kHerb = 11;  // the kind of material that is gathered

struct StatLine {
  int32_t type, id, value;
};
// Gives all six slots in order, the unused ones too, so SetStatDescString gets to see those as
// well.
std::vector<StatLine> StatLines(const Datatable::ItemBase& i) {
  return {{i.Stat_0_Type, i.Stat_0_ID, i.Stat_0_Val}, {i.Stat_1_Type, i.Stat_1_ID, i.Stat_1_Val},
          {i.Stat_2_Type, i.Stat_2_ID, i.Stat_2_Val}, {i.Stat_3_Type, i.Stat_3_ID, i.Stat_3_Val},
          {i.Stat_4_Type, i.Stat_4_ID, i.Stat_4_Val}, {i.Stat_5_Type, i.Stat_5_ID, i.Stat_5_Val}};
}

}  // namespace

std::string TooltipDesc(Row<Datatable::ItemBase> item) {
  switch (To<ITEM_TYPE>(item->Type)) {
    case ITEM_TYPE::ELIXIR:
    case ITEM_TYPE::SCROLL: {
      // For these types Val0 is the buff and Val1 its level. If the buff is missing the text is
      // empty; the item's own tooltip doesn't step in.
      auto buff = Datatable::dtSearchBuff[item->Val0];
      return buff ? TooltipByLevel(buff, item->Val1) : "";
    }
    case ITEM_TYPE::MATERIAL:
      return MaterialTooltipDesc(item);
    case ITEM_TYPE::EQUIPMENT:
      return StatDesc(item);
    default:
      return item->Tooltip();
  }
}

// Adds to a herb's tooltip the places where it is found. Other materials, and herbs that no search
// area yields, keep the plain tooltip.
std::string MaterialTooltipDesc(Row<Datatable::ItemBase> item) {
  if (item->Val0 != kHerb || !Datatable::dtHerbGetSearchIDs->contains(item->ID))
    return item->Tooltip();
  std::map<int32_t, std::vector<int32_t>> areas;
  std::vector<int32_t> dungeons;
  // Splits the places in two: areas outside dungeons are grouped by difficulty, those with a
  // DungeonID go into one list. An ID without an area row is skipped.
  for (int32_t idSearch : Datatable::GetDict(*Datatable::dtHerbGetSearchIDs, item->ID)) {
    auto area = Datatable::dtSearch_Area[idSearch];
    if (!area) continue;
    (area->DungeonID == 0 ? areas[area->Difficulty] : dungeons).push_back(idSearch);
  }
  std::string text = item->Tooltip() + "\n\n";
  // The areas of difficulty 0 come first, then those of 1, then the dungeons. A part without
  // places adds no blank line.
  for (const std::string& places :
       {GetAreaDifficultyNumbers(0, areas), GetAreaDifficultyNumbers(1, areas),
        GetDungeonFloorNumbers(dungeons)})
    if (!places.empty()) text += places + "\n";
  return text;
}

// The flag passed last is false for the first slot and true for the five after it; exchange reads
// isFirst and clears it in one step. It goes by slot, not by whether anything was written yet.
std::string StatDesc(Row<Datatable::ItemBase> item) {
  std::string text;
  bool isFirst = true;
  for (const auto& line : StatLines(*item))
    SetStatDescString(line.type, line.id, line.value, text, !std::exchange(isFirst, false));
  return text;
}
// Replaces what the caller's list held, so one list can be used for item after item.
void GetStatDescShowLabels(Row<Datatable::ItemBase> item, std::vector<std::string>& result) {
  result.clear();
  for (const auto& line : StatLines(*item))
    SetStatDescString(line.type, line.id, line.value, result);
}

// A cash price takes precedence: with PriceCash 50 and PriceGold 1000 the item costs 50 cash. The
// two functions below both ask this one, so currency and amount always match.
bool GetIsUseCash(Row<Datatable::ItemBase> item) { return item->PriceCash > 0; }
PlayerDataFieldType GetCostPlayerDataFieldType(Row<Datatable::ItemBase> item) {
  return GetIsUseCash(item) ? PlayerDataFieldType::Cash : PlayerDataFieldType::Gold;
}
int32_t GetUseCostValue(Row<Datatable::ItemBase> item) {
  return GetIsUseCash(item) ? item->PriceCash : item->PriceGold;
}
// The type alone isn't enough; a summon item with Val1 at 0 doesn't count as a core.
bool IsCoreItem(Row<Datatable::ItemBase> item) {
  return item->Type == ITEM_TYPE::CORE_SUMMON && item->Val1 > 0;
}

}  // namespace Tarn::DatatableExtensions
