#pragma once
#include <cstdint>
#include <vector>

#include "data/Loaded.h"
#include "data/character/CostumeTables.h"
#include "data/types/HeroTypes.h"

namespace Tarn::Datatable {

// By hero, in the order of the costume list.
extern Loaded<OrderedMap<int32_t, std::vector<Row<CostumeData>>>> dtHeroCostumeDatas;
void ParsingCostumeData();
void SortHeroCostumeDatas();

bool IsExistHeroCostumeData(int32_t idHero);  // there is a choice
int32_t GetDefaultCostumeID(int32_t idHero);  // 0 for none

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

CostumeStatus GetCostumeStatus(Row<Datatable::CostumeData> costume);
int32_t GetCharIDByCostume(Row<Datatable::CostumeData> costume);

}  // namespace Tarn::DatatableExtensions
