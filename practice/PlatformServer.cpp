/*
 * Answers platform commands for login, account links, alarms and purchases from a table of players
 * held in memory. Answer passes a request to Run, which appends events to a list, and then adds
 * the closing message with the request's seq and the error. An invalid_argument is a refusal told
 * to the client by its text; other exceptions are logged and counted as complaints. The table is
 * read from Storage on construction and kept there again after logins, links and purchases, but
 * without the tokens, so a restart asks for a new login.
 */
#include "practice/PlatformServer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Log.h"
#include "framework/Hash.h"
#include "framework/Json.h"
#include "platform/Clock.h"
#include "practice/Storage.h"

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

// A null pointer gives an empty map, so saved players without such a member can still be read.
std::map<std::string, std::string> TextsIn(const Value* map) {
  std::map<std::string, std::string> texts;
  if (map)
    for (const auto& [name, text] : map->AsMap()) texts[name] = text.AsText();
  return texts;
}
Map AsMap(const std::map<std::string, std::string>& texts) { return {texts.begin(), texts.end()}; }

// Who signs in with an account of another kind: the code stands for the account.
std::string IdentityOf(const Map& param) {
  const std::string type = TextIn(param, "type"), code = TextIn(param, "code");
  // The part after the last dash: "4/x-anna" gives "anna". Without a dash rfind gives npos, and
  // npos + 1 is 0, so the whole code is taken.
  if (type == "google") return code.substr(code.rfind('-') + 1);
  // Empty means no outside account; Login then goes by uidRell and pass code.
  if (type != "tuvo") return "";
  const std::string id = TextIn(param, "idTuvo");
  return id.empty() ? "player of " + code : id;
}

}  // namespace

PlatformServer::PlatformServer(Storage& storage) : storage_(storage) {
  storage_.Read("platform.json", [this](const Value& saved) {
    // Filled apart and moved over at the end, so that an entry that can't be read leaves players_
    // as it was.
    std::map<int64_t, Player> all;
    for (const auto& [id, p] : saved.AsMap())
      all[std::stoll(id)] = {p.AsMap().at("passCode").AsText(),
                             {},
                             TextsIn(p.Find("identities")),
                             TextsIn(p.Find("purchases"))};
    players_ = std::move(all);
  });
}

void PlatformServer::Save() const {
  Map all;
  for (const auto& [id, p] : players_)
    all[std::to_string(id)] = Map{{"passCode", p.passCode},
                                  {"identities", AsMap(p.identities)},
                                  {"purchases", AsMap(p.purchases)}};
  storage_.Keep("platform.json", std::move(all));
}

bool PlatformServer::IsLoggedIn(int64_t uidRell, const std::string& token) const {
  auto it = players_.find(uidRell);
  // Players just loaded have an empty token, which must not match an empty one from the client.
  return it != players_.end() && !token.empty() && it->second.token == token;
}

size_t PlatformServer::unfinishedPurchases() const {
  size_t count = 0;
  for (const auto& [id, p] : players_) count += p.purchases.size();
  return count;
}

// An outside identity comes first: its holder is found, or a new player is made for it, whatever
// uidRell says. Without one, a given uidRell must come with its pass code, and a null uidRell
// makes a new guest. The id is handed back through uidRell.
PlatformServer::Player& PlatformServer::Login(const Map& param, int64_t& uidRell) {
  const std::string type = TextIn(param, "type"), identity = IdentityOf(param);
  if (!identity.empty()) {
    if ((uidRell = Find(type, identity))) return players_.at(uidRell);
  } else if (auto given = param.at("uidRell"); !given.isNull()) {
    auto it = players_.find(given.AsInt());
    if (it == players_.end() || it->second.passCode != TextIn(param, "passCode"))
      throw std::invalid_argument("12005");
    return uidRell = it->first, it->second;
  }
  // The map is sorted by id, so its last entry has the highest: after 5003 comes 5004.
  uidRell = players_.empty() ? 5001 : players_.rbegin()->first + 1;
  std::string code = ZU::Util::ToSHA1("pass" + std::to_string(uidRell) + "/" +
                                      std::to_string(Platform::Clock::UtcTicks()));
  Player& p = players_[uidRell] = {.passCode = code.substr(0, 12)};
  if (!identity.empty()) p.identities[type] = identity;
  return p;
}

// Ids are handed out from 5001, which leaves 0 free to mean nobody.
int64_t PlatformServer::Find(const std::string& type, const std::string& identity) const {
  for (const auto& [id, p] : players_)
    if (auto known = p.identities.find(type);
        known != p.identities.end() && known->second == identity)
      return id;
  return 0;
}

PlatformServer::Player& PlatformServer::Buyer(const Map& param) {
  auto it = players_.find(param.at("uidRell").AsInt());
  if (it == players_.end()) throw std::invalid_argument("12005");
  return it->second;
}

Value PlatformServer::Answer(const Value& request) {
  const Map& map = request.AsMap();
  List messages;
  Value error;
  try {
    // Not an invalid_argument, so it counts as a complaint and not as a refusal.
    if (map.contains("seqToken")) throw std::runtime_error("seqToken doesn't belong there");
    Run(map, messages, error);
  } catch (const std::invalid_argument& refused) {
    // This handler has to come before the one for std::exception, which would catch refusals as
    // well.
    error = refused.what();
  } catch (const std::exception& e) {
    ++complaints_;
    Engine::LogError("practice platform: " + TextIn(map, "cmd") + ": " + e.what());
    error = "practice platform: wrong request";
  }
  // Goes last, after the events. Those sent before an exception stay in the list.
  messages.push_back(Map{{"type", "ans"}, {"seq", map.at("seq")}, {"err", std::move(error)}});
  return messages;
}

void PlatformServer::Run(const Map& request, List& events, Value& error) {
  const std::string& name = request.at("cmd").AsText();
  const Map& param = request.at("param").AsMap();
  // Called only to check that the member is there; the result isn't used.
  param.at("gameCode");
  if (name == "checkVersion") {
    const std::string version = param.at("version").AsText();
    if (!version.starts_with('a')) throw std::runtime_error("the version begins with a");
    // Compared as text without the leading a: with "1.3" as the oldest, "a1.2" gets 1006. Nothing
    // sorts before an empty text, so then every version passes.
    if (version.substr(1) < oldestVersion) error = "1006";
  } else if (name == "rellLogin") {
    for (const char* member : {"type", "uidRell", "version", "passCode", "token", "email", "local",
                               "platform", "state", "access_token", "idTuvo", "code"})
      param.at(member);
    int64_t uidRell;
    Player& p = Login(param, uidRell);
    // Replaces the former token, so IsLoggedIn refuses it from now on.
    p.token = ZU::Util::ToSHA1(p.passCode + std::to_string(Platform::Clock::UtcTicks()));
    Map answer{{"type", param.at("type")},
               {"uidRell", uidRell},
               {"passCode", p.passCode},
               {"token", p.token}};
    for (const auto& [type, id] : p.identities) answer[type == "tuvo" ? "idTuvo" : "idGoogle"] = id;
    if (TextIn(param, "type") == "tuvo") {
      answer["access_token"] = "access" + p.passCode;
      answer["refresh_token"] = "refresh" + p.passCode;
    }
    // Placed before the login event, so the client meets it first. The body is itself JSON packed
    // into a text.
    if (!maintenance.empty()) {
      Map texts{{"default", maintenance}};
      Send(events, "maintenance", Map{{"body", ZU::Util::JsonEncode(Value(std::move(texts)))}});
    }
    Send(events, "rellLogin", std::move(answer));
    List list;
    for (const auto& title : notices)
      list.push_back(
          ZU::Util::JsonEncode(Value(Map{{"default", Map{{"order", 1},
                                                         {"title", title},
                                                         {"body", "More of it: " + title},
                                                         {"url", "https://game.example/news"}}}})));
    if (!list.empty()) Send(events, "noticeList", Map{{"list", std::move(list)}});
    Save();
  } else if (name == "authorizationUri") {
    Send(events, "authorizationUri",
         Map{{"uri", "https://login.example/authorize"}, {"state", "1"}});
  } else if (name == "queryId") {
    // Same form as IdentityOf gives a code without an id: code "7" is "player of 7" either way, so
    // both lead to one player.
    std::string id = "player of " + TextIn(param, "code");
    Send(events, "queryId",
         Map{{"access_token", "access"}, {"refresh_token", "refresh"}, {"idTuvo", id}});
  } else if (name == "getLink") {
    const std::string type = TextIn(param, "type");
    const std::string id = TextIn(param, type == "tuvo" ? "idTuvo" : "idGoogle");
    Send(events, "getLink", Map{{"uidRell", Find(type, id)}, {"block", false}});
  } else if (name == "setLink") {
    auto it = players_.find(param.at("uidRell").AsInt());
    if (it == players_.end() || it->second.passCode != TextIn(param, "passCode"))
      throw std::invalid_argument("12005");
    const std::string type = TextIn(param, "type"), identity = IdentityOf(param);
    // An identity belongs to one player at a time. It must be taken away before it is set below:
    // if the holder is this same player, the reverse order would delete the new link.
    if (const int64_t holder = Find(type, identity)) players_.at(holder).identities.erase(type);
    it->second.identities[type] = identity;
    Save();
  } else if (name == "setAlarm") {
    Send(events, "alarm",
         Map{{"alarm", param.at("alarm")}, {"alarmNight", param.at("alarmNight")}});
  } else if (name == "iapPurchase") {
    const Value receipt = ZU::Util::JsonDecode(param.at("receipt").AsText());
    const Value* product = receipt.Find("productId");
    if (!product || TextIn(param, "signature").empty())
      throw std::invalid_argument("Error: Invalid Receipt");
    // Derived from the receipt, so the same receipt sent again gives the same key and no second
    // purchase.
    std::string transaction = ZU::Util::ToSHA1(param.at("receipt").AsText()).substr(0, 16);
    Buyer(param).purchases[transaction] = product->AsText();
    Save();
    Send(events, "iapPurchase",
         Map{{"type", param.at("type")},
             {"idProduct", *product},
             {"bypassInfo", transaction},
             {"idTransaction", transaction}});
  } else if (name == "iapFinish") {
    // Erasing an unknown transaction changes nothing, so a repeated finish gets the same answer.
    Buyer(param).purchases.erase(param.at("bypassInfo").AsText());
    Save();
    Send(events, "iapFinish", Map{{"bypassInfo", param.at("bypassInfo")}});
  } else if (name == "iapList") {
    List list;
    // Lists what iapFinish hasn't removed yet, with the same id in both members, as iapPurchase
    // gave it.
    for (auto& [id, product] : Buyer(param).purchases)
      list.push_back(Map{
          {"type", "google"}, {"idProduct", product}, {"bypassInfo", id}, {"idTransaction", id}});
    Send(events, "iapList", Map{{"list", std::move(list)}});
  } else {
    throw std::runtime_error("no such command");
  }
}

}  // namespace Practice
