/*
 * Asks the router about a service and keeps what it tells. Both requests go through one
 * HTTPClient, made for the configured address at the first request unless setURL has made one
 * before. The router's data arrives as named messages at the two evt functions, which write it to
 * the shared state that the getters read. The request's own callback gets only the error value.
 */
#include "net/RellRouterHandler.h"

#include <memory>
#include <utility>

#include "engine/MainThread.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "net/HTTPClient.h"

namespace ZU {

std::string MaintenanceData::GetBody(std::string_view lang) const {
  // The wanted language goes before "default"; without either the text is empty.
  for (std::string_view key : {lang, std::string_view("default")})
    if (auto found = body.find(key); found != body.end()) return Util::TextOf(found->second);
  return {};
}

namespace RellRouterHandler {
namespace {

struct State {
  std::shared_ptr<HTTPClient> httpClient;
  std::string serverURL, type;
  std::optional<MaintenanceData> maintenance;
};
State state;
const OnResetWorld reset([] { state = {}; });

void evtRellServerInfo(const Map& d) {
  // A field that is absent or null leaves what an earlier answer told.
  auto take = [&d](const char* name, std::string& text) {
    if (auto value = d.find(name); value != d.end() && !value->second.isNull())
      text = value->second.AsText();
  };
  take("serverURL", state.serverURL);
  take("type", state.type);
}

void evtMaintenance(const Map& d) {
  auto message = d.find("maintenanceMessage");
  if (message == d.end()) return;
  // Made anew, so that no texts of an earlier message remain. A message that decodes to null still
  // counts as maintenance, only without texts.
  state.maintenance.emplace();
  if (Value body = Util::JsonDecode(message->second.AsText()); !body.isNull())
    state.maintenance->body = std::move(body.AsMap());
}

void Send(const char* cmd, const std::string& projectCode, const std::string& game,
          const std::string& version, RequestCallback cb) {
  if (!state.httpClient) setURL(Global::cfg().GetString("rellrouterURL"));
  const Map request{{"type", "req"},
                    {"cmd", cmd},
                    {"param", Map{{"prjCode", projectCode}, {"game", game}, {"version", version}}}};
  state.httpClient->Request(Util::JsonEncode(request), std::move(cb));
}

}  // namespace

const std::string& serverURL() { return state.serverURL; }
void ForgetServerURL() { state.serverURL.clear(); }
const std::string& type() { return state.type; }
const std::optional<MaintenanceData>& Maintenance() { return state.maintenance; }

// Replaces only the client; what was already told about the server and maintenance stays.
void setURL(const std::string& url) {
  MessageHandler handler;
  handler.Add("evtRellServerInfo", evtRellServerInfo);
  handler.Add("evtMaintenance", evtMaintenance);
  state.httpClient = std::make_shared<HTTPClient>(std::move(handler), url);
  state.httpClient->SetUseCustomTimeout(true);
}

void doRellServerInfo(const std::string& projectCode, const std::string& game,
                      const std::string& version, RequestCallback cb) {
  Send("rellServerInfo", projectCode, game, version, std::move(cb));
}
void doMaintenance(const std::string& projectCode, const std::string& game,
                   const std::string& version, RequestCallback cb) {
  Send("maintenance", projectCode, game, version, std::move(cb));
}

}  // namespace RellRouterHandler
}  // namespace ZU
