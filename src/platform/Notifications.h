#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Delegate.h"

namespace Platform {

struct LocalNotification {
  int32_t id = 0;
  std::string title, text, icon;
  double seconds = 0;  // from now
};

// What the phone shows while the game isn't on the screen.
namespace Notifications {

void Schedule(LocalNotification notification);
void Cancel(int32_t id);
void CancelAll();
const std::vector<LocalNotification>& Scheduled();

// The token that lets a server send messages to this device. No answer without the service.
void RequestPushToken(Engine::Action<const std::string&> done);

}  // namespace Notifications
}  // namespace Platform
