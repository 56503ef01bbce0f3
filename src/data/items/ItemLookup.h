#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/items/ItemTables.h"
#include "data/types/AccountTypes.h"
#include "data/types/ItemTypes.h"

// Items. Lookups of a missing id log it and answer 0, false or an empty text unless said.
namespace Tarn::Datatable {

// What a selection ticket offers, by the ticket's group: keys of CoreSelect, HeroSelect and
// ItemSelect.
extern Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtSelectSummonCoreDic,
    dtSelectSummonHeroDic, dtSelectSummonItemDic;
void MakeSelectSummons();

std::string GetItemName(int32_t idItem);
std::string GetItemNameAndDesc(int32_t idItem);
std::string GetItemDesc(int32_t idItem);
ITEM_TYPE GetItemType(int32_t idItem);
int32_t GetItemTier(int32_t idItem);
std::string GetItemIcon(int32_t idItem);
bool GetItemIsFrame(int32_t idItem);
bool IsShowItemFrame(int32_t idItem);
bool IsSummonByMail(int32_t idItem);
bool IsSelectSummon(int32_t idItem);  // a ticket: the player chooses
bool IsOpenedInMail(int32_t idItem);  // tickets and heroes: they always come by mail
bool IsSystemResource(int32_t idItem);
bool IsPlusMark(int32_t idItem);  // counts are written "+ 3", not "x 3"
int32_t GetTreasureChestGrade(int32_t idTreasureChest);

// Not logged: none, and 0.
Row<ItemBase> GetEvoElementItem(int32_t race, int32_t evo);
int32_t GetMaxEvoElementItem(int32_t race);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

std::string TooltipDesc(Row<Datatable::ItemBase> item);
std::string MaterialTooltipDesc(Row<Datatable::ItemBase> item);
std::string StatDesc(Row<Datatable::ItemBase> item);
void GetStatDescShowLabels(Row<Datatable::ItemBase> item, std::vector<std::string>& result);
bool GetIsUseCash(Row<Datatable::ItemBase> item);
PlayerDataFieldType GetCostPlayerDataFieldType(Row<Datatable::ItemBase> item);
int32_t GetUseCostValue(Row<Datatable::ItemBase> item);
bool IsCoreItem(Row<Datatable::ItemBase> item);

}  // namespace Tarn::DatatableExtensions
