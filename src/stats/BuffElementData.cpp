/*
 * Answers questions about the lasting buff effects on a unit: whether one is on, and how strong
 * they are together. A type and subtype are first turned into element ids, then each id is looked
 * up among the running ones.
 */
#include "stats/BuffElementData.h"

#include <algorithm>

#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/character/BuffLookup.h"

namespace Tarn {

std::string BuffElementData::buffText() const {
  return isImmune ? Datatable::GetUIText(UITextEnum::BATTLE_PLAY_IMMUNE)
                  : Datatable::GetBuffElementText(idBuffElement);
}

bool IsBuffOn(const BuffElementDatas& running, const std::vector<int32_t>& idBuffElements) {
  // An element whose list has run empty counts as off, even if its key is still there.
  return std::ranges::any_of(idBuffElements,
                             [&](int32_t id) { return !Datatable::GetDict(running, id).empty(); });
}

bool IsBuffOn(const BuffElementDatas& running, BUFF_TYPE buffType, int32_t subType) {
  return !running.empty() && IsBuffOn(running, Datatable::GetBuffElementIDs(buffType, subType));
}

double GetTotalBuffParam(const BuffElementDatas& running, BUFF_TYPE buffType, int32_t subType) {
  if (running.empty()) return 0;
  double total = 0;
  // Effects of the same element stack: strengths 5 and 3 give 8.
  for (int32_t id : Datatable::GetBuffElementIDs(buffType, subType))
    for (const auto& element : Datatable::GetDict(running, id)) total += element->param;
  return total;
}

}  // namespace Tarn
