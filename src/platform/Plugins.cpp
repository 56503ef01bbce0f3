/*
 * Answers for the libraries without calling any: starting one sets a flag that a world reset
 * clears, and results come from TakeAnswer, which returns the usual value given here unless
 * another was queued.
 */
#include "platform/Plugins.h"

#include <stdexcept>

#include "engine/MainThread.h"
#include "platform/Services.h"

namespace Platform {
namespace {

bool attribution = false, social = false;
const Engine::OnResetWorld reset([] { attribution = social = false; });

}  // namespace

void InstallAttribution::Start(const std::string& developerKey, const std::string& appIdentifier,
                               const std::string& callbackObject) {
  attribution = true;
}
bool InstallAttribution::isStarted() { return attribution; }

bool SocialService::isInitialized() { return social; }
void SocialService::Initialize(Engine::Action<> done) {
  if (!TakeAnswer("social", "init", nullptr).error.empty()) return;
  Engine::PostToMainThread([done] {
    // Set in the posted task, so isInitialized is still false when Initialize returns, but true
    // inside `done`.
    social = true;
    done();
  });
}
void SocialService::ActivateApp() {}  // there is nobody to tell

std::string NativePlugin::Call(const std::string& className, const std::string& method) {
  const bool isCountry = method == "GetCountryCode";
  if (!isCountry && method != "Init")
    throw std::runtime_error(className + " has no method " + method);
  ServiceAnswer a = TakeAnswer("plugin", method, isCountry ? "US" : "");
  if (!a.error.empty()) throw std::runtime_error(a.error);
  // An answer that isn't text counts as an empty one.
  return a.value.isText() ? a.value.AsText() : std::string();
}

}  // namespace Platform
