#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/character/BuffTables.h"
#include "data/types/BuffTypes.h"

namespace Tarn::Datatable {

struct CharData;

// By immune group: the abnormal states that it ignores.
extern Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtImmuneAbnormalList;
// Place n is BUFF_TYPE n + 1: the elements of a state or stat.
extern Loaded<std::array<OrderedMap<int32_t, std::vector<int32_t>>, 6>>
    dtBuffElementIDsByBuffTypeAndValue;

void ParsingImmuneAbnormal();
void MakeBuffElementIDsByStat();

// The elements that change this state or stat.
const std::vector<int32_t>& GetBuffElementIDs(BUFF_TYPE buffType, int32_t subType);
std::string GetBuffElementText(int32_t idBuffElement);  // what floats over a unit

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

std::string DescText(Row<Datatable::BuffElement> element);
bool IsImmuneAbnormalState(Row<Datatable::CharData> character, int32_t abnormalState);
std::string GetImmuneAbnormalString(Row<Datatable::CharData> character);  // one state a line

}  // namespace Tarn::DatatableExtensions
