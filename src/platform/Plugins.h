#pragma once
#include <string>

#include "engine/Delegate.h"

// Libraries of others that the app starts and then forgets. They show nothing and keep no data.
namespace Platform {

namespace InstallAttribution {
void Start(const std::string& developerKey, const std::string& appIdentifier,
           const std::string& callbackObject);
bool isStarted();
}  // namespace InstallAttribution

namespace SocialService {
bool isInitialized();
void Initialize(Engine::Action<> done);  // no answer when it fails
void ActivateApp();
}  // namespace SocialService

// Code of the phone's own kind that came with the app. Raises an error when the call fails.
namespace NativePlugin {
std::string Call(const std::string& className, const std::string& method);
}  // namespace NativePlugin

}  // namespace Platform
