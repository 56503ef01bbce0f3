#pragma once
#include <cstdint>
#include <string>

#include "data/Loaded.h"
#include "data/character/EquipmentTables.h"

namespace Tarn::Datatable {

struct ItemBase;
struct SummonData;
struct TarnData;
struct TowerData;
struct TowerUpCost;

// By item tree, then rank.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, int32_t>>> dtEquipTreeIDs;
void ParsingEquipTree();

Row<EquipTree> GetEquipTree(int32_t idItemTree, int32_t rank);
std::string GetInscriptionName(int32_t idInscription);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

Row<Datatable::ItemBase> GetItemData(Row<Datatable::Equipment> equipment);

// The tree's row one rank below, whose base stats a unit of the rank has; none at rank 1.
Row<Datatable::EquipTree> PrevEquipTree(Row<Datatable::TarnData> tarn, int32_t rank);
Row<Datatable::EquipTree> PrevEquipTree(Row<Datatable::TowerData> tower, int32_t rank);
Row<Datatable::EquipTree> PrevEquipTree(Row<Datatable::SummonData> summon, int32_t rank);

// The town hall is high enough.
bool CheckEnableHallLevel(Row<Datatable::TowerData> tower);
bool CheckEnableHallLevel(Row<Datatable::TowerUpCost> cost);

// ----- inscriptions; 0 for a material or level that doesn't exist -----
int32_t GetInscriptionMaterialId(Row<Datatable::InscriptionData> row, int32_t materialIndex);
int32_t GetInscriptionMaterialCount(Row<Datatable::InscriptionData> row, int32_t materialIndex,
                                    int32_t targetLevel);
float GetMainStatValue(Row<Datatable::InscriptionData> row, int32_t level, int32_t enchant);
float GetSubStatValue(Row<Datatable::InscriptionData> row, float randomValue, int32_t enchant);
std::string GetMainStatString(Row<Datatable::InscriptionData> row, int32_t level, int32_t enchant);
std::string GetMainStatStringDisable(Row<Datatable::InscriptionData> row, int32_t level,
                                     int32_t enchant);
std::string GetSubStatString(Row<Datatable::InscriptionData> row, float randomValue,
                             int32_t enchant);
std::string GetMainStatLevelUpIncreaseString(Row<Datatable::InscriptionData> row,
                                             int32_t targetLevel, int32_t enchant);

}  // namespace Tarn::DatatableExtensions
