#pragma once
#include <string>

#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn {

// Tells the player why a request was refused. When the guild isn't what the screen shows any more,
// it is loaded again, and the screen can draw itself anew.
void RefreshGuildAfter(const std::string& error, Action<> onRefreshed);

}  // namespace Tarn
