#pragma once
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/TutorialTables.h"

namespace Tarn::Datatable {

// By EVENT_TRIGGER: the events that have it as a start condition; twice when both are the same.
extern Loaded<OrderedMap<int32_t, std::vector<Row<EventTrigger>>>> dtEventTriggerGroups;
// By event: its steps, in the order of their keys.
extern Loaded<OrderedMap<int32_t, std::vector<Row<EventAction>>>> dtEventActionGroups;

// The dialogue of an event's steps.
std::vector<std::string> GetEventActionDialogTexts(int32_t idEventTrigger);

void ParsingEventTriggerGroups();
void ParsingEventActionGroups();

}  // namespace Tarn::Datatable
