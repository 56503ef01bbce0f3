/*
 * Plays the part of a phone for a program in a terminal: it gives fixed answers, and records
 * requests such as vibrating or opening an address so that they can be looked up later. The state
 * lives in this namespace and goes back to its defaults with ResetWorld, except the unique id,
 * which is kept in the preferences.
 */
#include "platform/Device.h"

#include <atomic>
#include <random>
#include <utility>

#include "engine/MainThread.h"
#include "platform/Preferences.h"

namespace Platform::Device {
namespace {

// Atomic, unlike the values after it, so it can be read and set from several threads.
std::atomic<bool> reachable = true;
std::string language = "English";
bool quitting = false;
int vibrated = 0;
std::vector<std::string> opened;
// Repeats the initial values above, so a change to one has to be made in both places.
const Engine::OnResetWorld reset([] {
  reachable = true;
  language = "English";
  quitting = false;
  vibrated = 0;
  opened.clear();
});

}  // namespace

std::string Model() { return "Terminal"; }
std::string OSVersion() { return "12"; }
std::string AppVersion() { return "1.0.0"; }
std::string AppIdentifier() { return "com.tarn.client.google"; }
std::string UniqueId() {
  constexpr const char* key = "DeviceId";
  // An empty stored id counts as none and is replaced.
  if (auto id = Preferences::Read(key); id && !id->empty()) return *id;
  std::random_device random;
  std::string id;
  // The lowest 4 bits pick one of 16 digits, so the id has 32 hexadecimal digits.
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[random() & 15];
  Preferences::Write(key, id);
  return id;
}

std::string SystemLanguage() { return language; }
void SetSystemLanguage(std::string name) { language = std::move(name); }

void SetNeverSleep(bool) {}  // a terminal doesn't sleep

bool IsNetworkReachable() { return reachable; }
void SetNetworkReachable(bool isReachable) { reachable = isReachable; }

void Vibrate() { ++vibrated; }
int vibrations() { return vibrated; }
void OpenURL(const std::string& url) { opened.push_back(url); }
std::vector<std::string> TakeOpenedURLs() { return std::exchange(opened, {}); }
void Quit() { quitting = true; }
bool isQuitting() { return quitting; }

}  // namespace Platform::Device
