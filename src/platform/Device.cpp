#include "platform/Device.h"

#include <atomic>
#include <random>

#include "engine/MainThread.h"
#include "platform/Preferences.h"

namespace Platform::Device {
namespace {

std::atomic<bool> reachable = true;
const Engine::OnResetWorld reset([] { reachable = true; });

}  // namespace

std::string Model() { return "Terminal"; }
std::string OSVersion() { return "12"; }
std::string AppVersion() { return "1.0.0"; }
std::string AppIdentifier() { return "com.tarn.client.google"; }
std::string UniqueId() {
  constexpr const char* key = "DeviceId";
  if (auto id = Preferences::Read(key); id && !id->empty()) return *id;
  std::random_device random;
  std::string id;
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[random() & 15];
  Preferences::Write(key, id);
  return id;
}

bool IsNetworkReachable() { return reachable; }
void SetNetworkReachable(bool isReachable) { reachable = isReachable; }

}  // namespace Platform::Device
