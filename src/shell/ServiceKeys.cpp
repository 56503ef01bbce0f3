/*
 * Looks a name up in the "config/deployment" resource; if that is absent, an empty JSON object
 * takes its place.
 */
#include "shell/ServiceKeys.h"

#include "framework/Config.h"
#include "platform/Files.h"

namespace Tarn {

std::string ServiceKey(const std::string& name) {
  const auto text = Platform::Files::Resource("config/deployment");
  return ZU::Config::LoadJson("deployment", text.value_or("{}"), false).GetString(name);
}

}  // namespace Tarn
