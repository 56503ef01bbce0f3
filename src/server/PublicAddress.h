#pragma once
#include <functional>
#include <string>

namespace Tarn::Util {

// Asks the service of the settings for the device's public address, which requests then carry.
// Tells whether it has answered.
void CheckPublicIp(std::function<void(bool)> cb);

// Completes a bare host.
inline std::string GetHttpUrl(const std::string& url) {
  return url.find("//") == std::string::npos ? "http://" + url : url;
}

}  // namespace Tarn::Util
