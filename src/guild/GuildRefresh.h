#pragma once
#include <string>

#include "engine/Delegate.h"
#include "framework/Record.h"

namespace Tarn {

class QXRequest;

// Shows a screen once the request is answered. After a refusal, of which the player is told, it
// shows what is known.
void ShowAfter(const Rec<QXRequest>& request, Action<> show);

// Tells the player why a request was refused. When the guild isn't what the screen shows any more,
// it is loaded again, and the screen can draw itself anew.
void RefreshGuildAfter(const std::string& error, Action<> onRefreshed);

}  // namespace Tarn
