/*
 * Fetches the public address with one HTTP GET and leaves it in TarnHandler::publicIp for later
 * requests.
 */
#include "server/PublicAddress.h"

#include <utility>

#include "data/SettingData.h"
#include "framework/Json.h"
#include "net/WebGet.h"
#include "server/TarnHandler.h"

namespace Tarn::Util {

void CheckPublicIp(std::function<void(bool)> cb) {
  const std::string& url = Datatable::settingData->PublicIpCheckUrl;
  if (url.empty()) {
    if (cb) cb(false);
    return;
  }
  ZU::Util::HttpGetUtf8(url, [cb = std::move(cb)](std::optional<std::string> text) {
    if (text) {
      const Value reply = ZU::Util::JsonDecode(*text);
      // An answer without a usable "ip" leaves the former address in place, yet the callback still
      // gets true.
      if (const Value* ip = reply.Find("ip"); ip && !ip->isNull())
        TarnHandler::publicIp = ZU::Util::TextOf(*ip);
    }
    if (cb) cb(text.has_value());
  });
}

}  // namespace Tarn::Util
