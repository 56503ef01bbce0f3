#include "practice/PlatformServer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Log.h"
#include "framework/Hash.h"
#include "framework/Json.h"
#include "platform/Clock.h"
#include "platform/Files.h"

namespace Practice {

using Engine::List;
using Engine::Map;
using Engine::Value;

namespace {

std::string TextIn(const Map& map, std::string_view name) {
  auto it = map.find(name);
  return it == map.end() || it->second.isNull() ? "" : ZU::Util::TextOf(it->second);
}

void Send(List& events, std::string_view event, Value param) {
  events.push_back(Map{{"type", "evt"}, {"cmd", event}, {"param", std::move(param)}});
}

// Who signs in: one key for every account of a kind. Guests have none.
std::string IdentityOf(const Map& param) {
  const std::string type = TextIn(param, "type");
  if (type == "google") return "google:" + TextIn(param, "email");
  if (type == "tuvo") {
    std::string id = TextIn(param, "idTuvo");
    return "tuvo:" + (id.empty() ? "player of " + TextIn(param, "code") : id);
  }
  return "";
}

}  // namespace

PlatformServer::PlatformServer(std::string file) : file_(std::move(file)) {
  if (file_.empty() || !Platform::Files::Exists(file_)) return;
  const Value saved = ZU::Util::JsonDecode(Platform::Files::Read(file_));
  if (!saved.isMap()) return;
  for (const auto& [id, p] : saved.AsMap())
    players_[std::stoll(id)] = {TextIn(p.AsMap(), "passCode"), TextIn(p.AsMap(), "identity"), {}};
}

void PlatformServer::Save() const {
  if (file_.empty()) return;
  Map all;
  for (const auto& [id, p] : players_)
    all[std::to_string(id)] = Map{{"passCode", p.passCode}, {"identity", p.identity}};
  Platform::Files::Write(file_, ZU::Util::JsonEncode(Value(std::move(all))));
}

bool PlatformServer::IsLoggedIn(int64_t uidRell, const std::string& token) const {
  auto it = players_.find(uidRell);
  return it != players_.end() && !token.empty() && it->second.token == token;
}

PlatformServer::Player& PlatformServer::Login(const Map& param, int64_t& uidRell) {
  const std::string identity = IdentityOf(param);
  if (!identity.empty()) {
    for (auto& [id, p] : players_)
      if (p.identity == identity) return uidRell = id, p;
  } else if (auto given = param.at("uidRell"); !given.isNull()) {
    auto it = players_.find(given.AsInt());
    if (it == players_.end() || it->second.passCode != TextIn(param, "passCode"))
      throw std::invalid_argument("12005");
    return uidRell = it->first, it->second;
  }
  uidRell = players_.empty() ? 5001 : players_.rbegin()->first + 1;
  std::string code = ZU::Util::ToSHA1("pass" + std::to_string(uidRell) + "/" +
                                      std::to_string(Platform::Clock::UtcTicks()));
  return players_[uidRell] = {code.substr(0, 12), identity, {}};
}

Value PlatformServer::Answer(const Value& request) {
  const Map& map = request.AsMap();
  List messages;
  Value error;
  try {
    if (map.contains("seqToken")) throw std::runtime_error("seqToken doesn't belong there");
    Run(map, messages, error);
  } catch (const std::invalid_argument& refused) {
    error = refused.what();
  } catch (const std::exception& e) {
    ++complaints_;
    Engine::LogError("practice platform: " + TextIn(map, "cmd") + ": " + e.what());
    error = "practice platform: wrong request";
  }
  messages.push_back(Map{{"type", "ans"}, {"seq", map.at("seq")}, {"err", std::move(error)}});
  return messages;
}

void PlatformServer::Run(const Map& request, List& events, Value& error) {
  const std::string& name = request.at("cmd").AsText();
  const Map& param = request.at("param").AsMap();
  param.at("gameCode");
  if (name == "checkVersion") {
    const std::string version = param.at("version").AsText();
    if (!version.starts_with('a')) throw std::runtime_error("the version begins with a");
    if (version.substr(1) < oldestVersion) error = "1006";
  } else if (name == "rellLogin") {
    for (const char* member : {"type", "uidRell", "version", "passCode", "token", "email", "local",
                               "platform", "state", "access_token", "idTuvo", "code"})
      param.at(member);
    int64_t uidRell;
    Player& p = Login(param, uidRell);
    p.token = ZU::Util::ToSHA1(p.passCode + std::to_string(Platform::Clock::UtcTicks()));
    Map answer{{"type", param.at("type")},
               {"uidRell", uidRell},
               {"passCode", p.passCode},
               {"token", p.token}};
    if (p.identity.starts_with("tuvo:")) {
      answer["idTuvo"] = p.identity.substr(5);
      answer["access_token"] = "access" + p.passCode;
      answer["refresh_token"] = "refresh" + p.passCode;
    }
    if (p.identity.starts_with("google:")) answer["idGoogle"] = p.identity.substr(7);
    if (!maintenance.empty()) {
      Map texts{{"default", maintenance}};
      Send(events, "maintenance", Map{{"body", ZU::Util::JsonEncode(Value(std::move(texts)))}});
    }
    Send(events, "rellLogin", std::move(answer));
    Save();
  } else if (name == "authorizationUri") {
    Send(events, "authorizationUri",
         Map{{"uri", "https://login.example/authorize"}, {"state", "1"}});
  } else if (name == "queryId") {
    std::string id = "player of " + TextIn(param, "code");
    Send(events, "queryId",
         Map{{"access_token", "access"}, {"refresh_token", "refresh"}, {"idTuvo", id}});
  } else if (name == "getLink") {
    Value linked = 0;
    for (auto& [id, p] : players_)
      if (p.identity == "google:" + TextIn(param, "idGoogle") ||
          p.identity == "tuvo:" + TextIn(param, "idTuvo"))
        linked = id;
    Send(events, "getLink", Map{{"uidRell", linked}, {"block", false}});
  } else if (name == "setLink") {
    auto it = players_.find(param.at("uidRell").AsInt());
    if (it == players_.end() || it->second.passCode != TextIn(param, "passCode"))
      throw std::invalid_argument("12005");
    it->second.identity = IdentityOf(param);
    Save();
  } else if (name == "setAlarm") {
    Send(events, "alarm",
         Map{{"alarm", param.at("alarm")}, {"alarmNight", param.at("alarmNight")}});
  } else if (name == "iapPurchase") {
    const Value receipt = ZU::Util::JsonDecode(param.at("receipt").AsText());
    const Value* product = receipt.Find("productId");
    if (!product || TextIn(param, "signature").empty())
      throw std::invalid_argument("Error: Invalid Receipt");
    std::string transaction = ZU::Util::ToSHA1(param.at("receipt").AsText()).substr(0, 16);
    purchases_[transaction] = product->AsText();
    Send(events, "iapPurchase",
         Map{{"type", param.at("type")},
             {"idProduct", *product},
             {"bypassInfo", transaction},
             {"idTransaction", transaction}});
  } else if (name == "iapFinish") {
    purchases_.erase(param.at("bypassInfo").AsText());
    Send(events, "iapFinish", Map{{"bypassInfo", param.at("bypassInfo")}});
  } else if (name == "iapList") {
    List list;
    for (auto& [id, product] : purchases_)
      list.push_back(Map{
          {"type", "google"}, {"idProduct", product}, {"bypassInfo", id}, {"idTransaction", id}});
    Send(events, "iapList", Map{{"list", std::move(list)}});
  } else {
    throw std::runtime_error("no such command");
  }
}

}  // namespace Practice
