#pragma once
#include <string>
#include <vector>

// What the device and the installed app say of themselves.
namespace Platform::Device {

std::string Model();
std::string OSVersion();       // the release, such as "12"
std::string AppVersion();      // such as "1.0.0"
std::string AppIdentifier();   // the package's name
std::string UniqueId();        // the same for as long as the storage lasts
std::string SystemLanguage();  // its English name, such as "ChineseSimplified"
void SetSystemLanguage(std::string name);

void SetNeverSleep(bool on);  // else the screen goes off by the device's own setting

bool IsNetworkReachable();
void SetNetworkReachable(bool isReachable);  // the stand-in for a lost connection

void Vibrate();                        // once
void OpenURL(const std::string& url);  // in the browser, or whatever the address belongs to
void Quit();                           // the app ends after this frame
bool isQuitting();

// ----- the stand-in -----
int vibrations();
std::vector<std::string> TakeOpenedURLs();  // since the last call

}  // namespace Platform::Device
