#pragma once
#include <cstdint>

#include "engine/Delegate.h"
#include "framework/Names.h"

// What every screen does with hero quests and daily quests. The last action runs when the server
// has agreed, for the screen to show it.
namespace Tarn::QuestActions {

void Accept(int32_t idQuest, Action<> done);    // unless all slots are taken
void GiveUp(int32_t idQuest, Action<> done);    // asks first
void Complete(int32_t idQuest, Action<> done);  // and shows the rewards

}  // namespace Tarn::QuestActions
