/*
 * Groups trigger rows by condition type and action rows by event, and reads an event's dialogue
 * from the second grouping. The groups point to rows of the tables as they were when built, so
 * they must be built after the tables are read.
 */
#include "data/TutorialEvents.h"

#include <algorithm>

#include "data/Lookup.h"

namespace Tarn::Datatable {

Loaded<OrderedMap<int32_t, std::vector<Row<EventTrigger>>>> dtEventTriggerGroups;
Loaded<OrderedMap<int32_t, std::vector<Row<EventAction>>>> dtEventActionGroups;

void ParsingEventTriggerGroups() {
  auto& groups = dtEventTriggerGroups.Rebuild();
  // A row with the types 3 and 0 goes into group 3 alone.
  for (const auto& [_, row] : dtEventTrigger)
    for (int32_t type : {row->Trigger0Type, row->Trigger1Type})
      if (type > 0) groups[type].push_back(row);
}

void ParsingEventActionGroups() {
  auto& groups = dtEventActionGroups.Rebuild();
  for (const auto& [_, row] : dtEventAction) groups[row->EventID].push_back(row);
  for (auto group = groups.begin(); group != groups.end(); ++group)
    std::ranges::stable_sort(group.value(), {}, [](const auto& row) { return row->Key; });
}

std::vector<std::string> GetEventActionDialogTexts(int32_t idEventTrigger) {
  std::vector<std::string> texts;
  // Tested first, so at() below is only reached for an event that has steps.
  if (!dtEventActionGroups->contains(idEventTrigger))
    return ErrorObject(texts, "GetEventActionDialogText", idEventTrigger);
  for (const auto& row : dtEventActionGroups->at(idEventTrigger))
    texts.push_back(row->DialogText());
  return texts;
}

}  // namespace Tarn::Datatable
