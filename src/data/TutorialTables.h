/*
 * Declares the rows for tutorial events: what triggers them and the steps they consist of.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct EventTrigger {
  TABLE_ROW(EventTrigger, INT(ForcedClearType, ForcedClearVal1, ForcedClearVal2, ID, Trigger0Type,
                              Trigger0Val1, Trigger0Val2, Trigger1Type, Trigger1Val1, Trigger1Val2))
};
extern Table<EventTrigger> dtEventTrigger;

// Several steps may share an EventID; Key tells them apart and also finds the DialogText.
struct EventAction {
  TABLE_ROW(EventAction, INT(CharacterID, CharacterType, DialogType, EventID, Key),
            TEXT(EnterAction, ExitAction), LANGUAGE(Key, DialogText))
};
extern Table<EventAction> dtEventAction;

}  // namespace Tarn::Datatable
