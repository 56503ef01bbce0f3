/*
 * Sends log records as JSON in one post, together with the device's id, to the address in the
 * deployment settings.
 */
#include "net/RemoteLog.h"

#include "framework/Config.h"
#include "framework/Hash.h"
#include "framework/Json.h"
#include "net/SimpleHTTP.h"
#include "platform/Device.h"
#include "platform/Files.h"

namespace ZU::Logger {

void SendLog(const List& records) {
  const auto text = Platform::Files::Resource("config/deployment");
  // Without the resource the settings are empty, so there is no address and nothing is sent.
  const Config settings = Config::LoadJson("deployment", text.value_or("{}"), false);
  const std::string url = settings.GetString("logURL");
  if (url.empty()) return;
  HTTP::Post(
      url, {{"Authorization", "Basic " + Util::Base64Encode(settings.GetString("logCredential"))}},
      Util::JsonEncode(Map{{"deviceId", Platform::Device::UniqueId()}, {"logs", records}}),
      [](int32_t, const std::string&) {});
}

}  // namespace ZU::Logger
