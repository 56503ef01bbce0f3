/*
 * Keeps scheduled notifications in a list until they are cancelled or the world is reset, and gets
 * the push token from TakeAnswer.
 */
#include "platform/Notifications.h"

#include "engine/MainThread.h"
#include "platform/Services.h"

namespace Platform::Notifications {
namespace {

std::vector<LocalNotification> scheduled;
const Engine::OnResetWorld reset([] { scheduled.clear(); });

}  // namespace

void Schedule(LocalNotification notification) { scheduled.push_back(std::move(notification)); }
void Cancel(int32_t id) {
  std::erase_if(scheduled, [id](auto& n) { return n.id == id; });
}
void CancelAll() { scheduled.clear(); }
const std::vector<LocalNotification>& Scheduled() { return scheduled; }

void RequestPushToken(Engine::Action<const std::string&> done) {
  ServiceAnswer a = TakeAnswer("push", "token", Engine::Map{{"token", "sample-push-token"}});
  // On an error `done` never runs. The token is copied, as `a` is gone when the task runs.
  if (a.error.empty()) Engine::PostToMainThread([done, token = a.Text("token")] { done(token); });
}

}  // namespace Platform::Notifications
