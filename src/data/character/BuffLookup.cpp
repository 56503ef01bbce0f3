/*
 * Answers which buff elements touch a stat, how an element is worded and which abnormal states a
 * character ignores. Two parsing functions fill the indexes from the buff tables and must run
 * before the lookups that read them. Wording starts from an element's own description and falls
 * back to a numbered interface text worked out from its type and value.
 */
#include "data/character/BuffLookup.h"

#include <algorithm>

#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/types/StatTypes.h"

namespace Tarn::Datatable {
namespace {

// Guards the array index, which is the type minus one. Types outside these four, a 0 from an empty
// cell included, must not reach that subtraction.
bool IsIndexed(int32_t buffType) {
  return buffType == BUFF_TYPE::ABNORMAL_STATE || buffType == BUFF_TYPE::PARENT_STAT ||
         buffType == BUFF_TYPE::CHILD_STAT || buffType == BUFF_TYPE::ETC_STAT;
}

}  // namespace

Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtImmuneAbnormalList;
Loaded<std::array<OrderedMap<int32_t, std::vector<int32_t>>, 6>> dtBuffElementIDsByBuffTypeAndValue;

void ParsingImmuneAbnormal() {
  auto& index = dtImmuneAbnormalList.Rebuild();
  // Rows that share an ID pile up in one list, a state from each, in table order.
  for (const auto& [_, row] : dtImmuneAbnormal) index[row->ID].push_back(row->AbnormalState);
}

void MakeBuffElementIDsByStat() {
  auto& index = dtBuffElementIDsByBuffTypeAndValue.Edit();
  // Clears all six maps at once. The loop below only appends, so without this a second run would
  // list each element twice.
  index = {};
  for (const auto& [_, row] : dtBuffElement)
    if (IsIndexed(row->TypeGroup))
      index[static_cast<size_t>(row->TypeGroup - 1)][row->Value].push_back(row->ID);
}

const std::vector<int32_t>& GetBuffElementIDs(BUFF_TYPE buffType, int32_t subType) {
  // Static, because the function returns a reference that has to outlive the call.
  static const std::vector<int32_t> none;
  if (!IsIndexed(ToInt(buffType))) return none;
  return GetDict((*dtBuffElementIDsByBuffTypeAndValue)[static_cast<size_t>(ToInt(buffType) - 1)],
                 subType);
}

// Picks the wording by TextSign: 0 gives the bare description, above 0 the buff phrase, below 0
// the debuff phrase. So "Physical attack" with a positive sign reads "Physical attack up". A
// missing element gives an empty text.
std::string GetBuffElementText(int32_t idBuffElement) {
  auto row = dtBuffElement[idBuffElement];
  if (!row) return "";
  if (row->TextSign == 0) return DatatableExtensions::DescText(row);
  const bool isGood = row->TextSign > 0;
  // Current hit points are the exception handled below. The type is tested along with the value
  // because Value counts within its type, and the same number means another stat elsewhere.
  if (row->TypeGroup != BUFF_TYPE::ETC_STAT ||
      (row->Value != ETC_STAT::CUR_HP && row->Value != ETC_STAT::CUR_HP_RATE))
    return GetUIText(isGood ? UITextEnum::BATTLE_PLAY_BUFF : UITextEnum::BATTLE_PLAY_DEBUFF,
                     DatatableExtensions::DescText(row));
  // A change of current hit points gets words only when it ticks; one of any other timing shows
  // nothing from here.
  if (row->Time != BUFF_TIME::TICK) return "";
  return GetUIText(isGood ? UITextEnum::HealOverTime : UITextEnum::DamageOverTime);
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// The element's own description wins. Without one, the texts of a type lie in a row from its start
// number, so if a block began at 500, Value 3 would read text 503. The enum values and the text
// numbers must therefore keep the same order.
std::string DescText(Row<Datatable::BuffElement> element) {
  if (std::string text = element->Desc(); !text.empty()) return text;
  int32_t start = 0;
  switch (To<BUFF_TYPE>(element->TypeGroup)) {
    case BUFF_TYPE::ABNORMAL_STATE:
      start = ToInt(UITextEnum::ABNORMAL_STATE_START);
      break;
    case BUFF_TYPE::PARENT_STAT:
      start = ToInt(UITextEnum::PARENT_STAT_START);
      break;
    case BUFF_TYPE::CHILD_STAT:
      start = ToInt(UITextEnum::CHILD_STAT_START);
      break;
    case BUFF_TYPE::ETC_STAT:
      start = ToInt(UITextEnum::ETC_STAT_START);
      break;
    case BUFF_TYPE::INDEPENDENT_STAT:
    case BUFF_TYPE::ENDINDEX:
      break;
  }
  return Datatable::GetUIText(start + element->Value);
}

bool IsImmuneAbnormalState(Row<Datatable::CharData> character, int32_t abnormalState) {
  const auto& states =
      Datatable::GetDict(*Datatable::dtImmuneAbnormalList, character->ImmuneAbnormalID);
  return std::ranges::find(states, abnormalState) != states.end();
}

std::string GetImmuneAbnormalString(Row<Datatable::CharData> character) {
  // Tested before the lookup so that a character without an immune group reads as "None" and not
  // as an empty text.
  if (!Datatable::dtImmuneAbnormalList->contains(character->ImmuneAbnormalID))
    return Datatable::GetUIText(UITextEnum::COMMON_NONE);
  std::string text;
  for (int32_t state :
       Datatable::GetDict(*Datatable::dtImmuneAbnormalList, character->ImmuneAbnormalID)) {
    // The break goes before every state but the first, so the text has none at its end.
    if (!text.empty()) text += "\n";
    text += Datatable::GetUIText(ToInt(UITextEnum::ABNORMAL_STATE_START) + state);
  }
  return text;
}

}  // namespace Tarn::DatatableExtensions
