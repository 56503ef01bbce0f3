/*
 * Finds equipment tree rows by tree and rank, and works out the costs, stat values and display
 * texts of inscriptions. ParsingEquipTree builds the index that GetEquipTree reads, and the
 * PrevEquipTree overloads go through GetEquipTree, so the index has to be built first. The
 * inscription texts are layered: the string functions take their numbers from GetMainStatValue or
 * GetSubStatValue and leave the stat's formatting to GetStatString.
 */
#include "data/character/EquipmentLookup.h"

#include <algorithm>
#include <cmath>

#include "account/PlayerDataField.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/character/CharacterTables.h"
#include "data/character/GrowthTables.h"
#include "data/character/StatLookup.h"
#include "data/items/ItemTables.h"
#include "framework/StringFormat.h"

namespace Tarn::Datatable {

Loaded<OrderedMap<int32_t, OrderedMap<int32_t, int32_t>>> dtEquipTreeIDs;

// Tree and rank together must be unique. On a repeat, emplace leaves the first row in place and
// the later row's ID is reported.
void ParsingEquipTree() {
  auto& index = dtEquipTreeIDs.Rebuild();
  for (const auto& [_, row] : dtEquipTree)
    if (!index[row->TreeID].emplace(row->Rank, row->ID).second)
      ErrorObject(0, "EquipTree", row->ID, "is there twice");
}

// The index holds row IDs, not rows, so a hit needs a second lookup in dtEquipTree. An unknown
// rank gives a null row, which callers must test for.
Row<EquipTree> GetEquipTree(int32_t idItemTree, int32_t rank) {
  const auto& ranks = GetDict(*dtEquipTreeIDs, idItemTree);
  auto found = ranks.find(rank);
  return found == ranks.end() ? nullptr : dtEquipTree[found->second];
}

std::string GetInscriptionName(int32_t idInscription) {
  auto row = dtInscriptionData[idInscription];
  // An unknown ID is reported and gives an empty name.
  return row ? row->Name() : ErrorObject(std::string(), "", idInscription);
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

using Datatable::InscriptionData;

// Equipment and its item share the same ID, so no separate item column is needed.
Row<Datatable::ItemBase> GetItemData(Row<Datatable::Equipment> equipment) {
  return Datatable::dtItemBase[equipment->ID];
}

// Asks for rank - 1: rank 4 reads the row of rank 3, and rank 1 looks for rank 0.
Row<Datatable::EquipTree> PrevEquipTree(Row<Datatable::TarnData> tarn, int32_t rank) {
  return Datatable::GetEquipTree(tarn->ItemTreeID, rank - 1);
}
Row<Datatable::EquipTree> PrevEquipTree(Row<Datatable::TowerData> tower, int32_t rank) {
  return Datatable::GetEquipTree(tower->ItemTreeID, rank - 1);
}
Row<Datatable::EquipTree> PrevEquipTree(Row<Datatable::SummonData> summon, int32_t rank) {
  return Datatable::GetEquipTree(summon->ItemTreeID, rank - 1);
}

bool CheckEnableHallLevel(Row<Datatable::TowerData> tower) {
  return PlayerDataStore::PlayerData.HallLv >= tower->EnableHallLevel;
}
bool CheckEnableHallLevel(Row<Datatable::TowerUpCost> cost) {
  return PlayerDataStore::PlayerData.HallLv >= cost->EnableHallLevel;
}

int32_t GetInscriptionMaterialId(Row<InscriptionData> row, int32_t materialIndex) {
  const int32_t ids[] = {row->CostItemID_0, row->CostItemID_1, row->CostItemID_2};
  // The index counts from 0, and the range test keeps the array read within its three entries.
  return materialIndex >= 0 && materialIndex < 3 ? ids[materialIndex] : 0;
}
// The material index counts from 0 but the target level from 1: material 1 at level 3 reads
// counts[1][2], which is CostItemVal_1_2.
int32_t GetInscriptionMaterialCount(Row<InscriptionData> r, int32_t materialIndex,
                                    int32_t targetLevel) {
  // The row is read in full before the range test below, so it must not be null even when the
  // index or level is out of range.
  const int32_t counts[3][5] = {{r->CostItemVal_0_0, r->CostItemVal_0_1, r->CostItemVal_0_2,
                                 r->CostItemVal_0_3, r->CostItemVal_0_4},
                                {r->CostItemVal_1_0, r->CostItemVal_1_1, r->CostItemVal_1_2,
                                 r->CostItemVal_1_3, r->CostItemVal_1_4},
                                {r->CostItemVal_2_0, r->CostItemVal_2_1, r->CostItemVal_2_2,
                                 r->CostItemVal_2_3, r->CostItemVal_2_4}};
  if (materialIndex < 0 || materialIndex > 2 || targetLevel < 1 || targetLevel > 5) return 0;
  return counts[materialIndex][targetLevel - 1];
}

// Enchant adds fractions of a level before the multiplication. With an enchant power of 0.1, level
// 2, enchant 5 and StatVal 10 the result is (0.5 + 2) * 10 = 25.
float GetMainStatValue(Row<InscriptionData> row, int32_t level, int32_t enchant) {
  return (Datatable::settingData->InscriptionEnchantPower * static_cast<float>(enchant) +
          static_cast<float>(level)) *
         static_cast<float>(row->StatVal);
}
float GetSubStatValue(Row<InscriptionData>, float randomValue, int32_t enchant) {
  const auto& settings = Datatable::settingData;
  // Integer division counts only completed steps: with 5 enchants per step, 10 to 14 all give 2.
  // The lower bound of 1 prevents a division by zero when the setting is 0.
  const int32_t steps = enchant / std::max(settings->InscriptionEnchantMaxPerLv, 1);
  return (settings->InscriptionEnchantBonusPower * static_cast<float>(steps - 1) + 1) * randomValue;
}

// Shared by the normal and disabled texts, which differ only in the format, so both show the same
// name and value.
static std::string MainStatText(Row<InscriptionData> row, int32_t level, int32_t enchant,
                                std::string_view format) {
  return row->Name() + "\n" +
         Datatable::GetStatString(row->StatType, row->StatID, GetMainStatValue(row, level, enchant),
                                  format);
}
std::string GetMainStatString(Row<InscriptionData> row, int32_t level, int32_t enchant) {
  return MainStatText(row, level, enchant, "<color=#00ff8aff>{0}</color> +{1}");
}
std::string GetMainStatStringDisable(Row<InscriptionData> row, int32_t level, int32_t enchant) {
  return MainStatText(row, level, enchant, "{0} +{1}");
}
std::string GetSubStatString(Row<InscriptionData> row, float randomValue, int32_t enchant) {
  return Datatable::GetStatString(row->StatType, row->StatID,
                                  GetSubStatValue(row, randomValue, enchant),
                                  "<color=#ffcc00ff>{0}</color> +{1}\n");
}
std::string GetMainStatLevelUpIncreaseString(Row<InscriptionData> row, int32_t targetLevel,
                                             int32_t enchant) {
  // Target level 1 has no level before it, so the whole value counts as the increase.
  const float before = targetLevel >= 2 ? GetMainStatValue(row, targetLevel - 1, enchant) : 0;
  const float after = GetMainStatValue(row, targetLevel, enchant);
  // Comparing magnitudes keeps the increase positive for stats with a negative StatVal: going from
  // -10 to -15 shows a gain of 5, not -5.
  const std::string increase = Datatable::GetStatValueString(row->StatType, row->StatID, false,
                                                             std::abs(after) - std::abs(before));
  return Datatable::GetStatString(row->StatType, row->StatID, after, "{0} +{1}") +
         "\n<color=#00ff8aff>(+" + increase + ")</color>";
}

}  // namespace Tarn::DatatableExtensions
