/*
 * Answers the requests of clients. Answer first looks for a repeated request; otherwise Run checks
 * header and parameters against the registered command, finds the account and executes the command
 * on a Call. The Call changes the account and queues events, which Run hands over only on success.
 * Answer then appends the closing "ans" message, remembers the whole answer and saves the
 * accounts. A command that throws leaves its player's account as it was.
 */
#include "practice/GameServer.h"

#include <algorithm>
#include <mutex>
#include <set>
#include <sstream>
#include <stdexcept>

#include "data/types/RewardTypeName.h"
#include "data/types/ServerError.h"
#include "engine/Log.h"
#include "framework/Json.h"
#include "platform/Clock.h"
#include "practice/Purse.h"
#include "practice/Seasons.h"
#include "practice/Storage.h"
#include "practice/World.h"
#include "records/TarnRewardData.h"

namespace Practice {
namespace {

// needed is a subset of allowed. run may be null; such a command gets just the closing answer
// unless Run handles it by name.
struct Registered {
  std::set<std::string, std::less<>> needed, allowed;
  void (*run)(Call&);
  Command::Header header;
};
// The table is made on first use, so a Command that is constructed during static initialization
// finds it ready.
std::map<std::string, Registered, std::less<>>& commands() {
  static std::map<std::string, Registered, std::less<>> c;
  return c;
}

Map Message(std::string_view type, std::string_view command, Value param) {
  return {{"type", type}, {"cmd", command}, {"param", std::move(param)}};
}

// Gathers all mistakes before it throws. If "id" is needed and "ids" is given, the text is "param:
// id is missing; ids doesn't belong there;".
void CheckMembers(const Map& map, const std::set<std::string, std::less<>>& needed,
                  const std::set<std::string, std::less<>>& allowed, const std::string& place) {
  std::string wrong;
  for (const auto& name : needed)
    if (!map.contains(name)) wrong += " " + name + " is missing;";
  for (const auto& [name, value] : map)
    if (!allowed.contains(name)) wrong += " " + name + " doesn't belong there;";
  if (!wrong.empty()) throw std::runtime_error(place + ":" + wrong);
}

}  // namespace

// Splits the parameters at white space; a trailing '?' marks an optional one. "id count?" allows
// both names but needs only id.
Command::Command(const char* name, const char* parameters, void (*run)(Call&), Header header) {
  Registered e{{}, {}, run, header};
  std::istringstream words(parameters);
  for (std::string word; words >> word;) {
    bool optional = word.back() == '?';
    if (optional) word.pop_back();
    e.allowed.insert(word);
    if (!optional) e.needed.insert(word);
  }
  commands()[name] = std::move(e);
}

// ----- Call -----

// The server doesn't notice when the player sets the clock of his device, or starts the app anew.
struct ServerClock {
  std::mutex lock;
  // What must be added to the clock that runs on during sleep to get the server's time.
  int64_t ahead = Platform::Clock::UtcMillis() - Platform::Clock::MillisWithSleep();
  int64_t passedDays = 0;
};
static ServerClock& serverClock() {
  static ServerClock c;
  return c;
}

// Starts at the later of the device's time and `last`, so time doesn't fall behind `last`. With
// UTC 1000, last 5000 and a sleep clock of 200, ahead is 4800 and Now gives 5000 plus the passed
// days.
void Call::StartClock(int64_t last) {
  auto& c = serverClock();
  std::lock_guard hold(c.lock);
  c.ahead = std::max(Platform::Clock::UtcMillis(), last) - Platform::Clock::MillisWithSleep();
}
void Call::SetPassedDays(int64_t days) {
  auto& c = serverClock();
  std::lock_guard hold(c.lock);
  c.passedDays = days;
}
int64_t Call::Now() {
  auto& c = serverClock();
  std::lock_guard hold(c.lock);
  return Platform::Clock::MillisWithSleep() + c.ahead + c.passedDays * kDay;
}

// Shifts by the zone so that the number changes at its midnight. In a zone of 9 hours, hour 16 UTC
// is already on day 1, and Tomorrow gives 2 * 24 - 9, hour 39 UTC.
int64_t Call::Day(int64_t now) { return (now + kZone) / kDay; }
std::string Call::Name() const {
  const Value& chosen = User("nickname");
  return chosen.isText() && !chosen.AsText().empty() ? chosen.AsText() : "Guest";
}
int64_t Call::Tomorrow() { return (Day(Now()) + 1) * kDay - kZone; }

void Call::Send(std::string_view event, Value argument) {
  events.push_back(Message("evt", event, std::move(argument)));
}

// A count of 0 becomes null before the merge and the event, so both see the same change. The loop
// walks a copy because it writes into the map.
void Call::ModifyUser(Value changes) {
  // What is used up leaves the stock.
  if (const Value* items = changes.Find("item"); items && items->isMap())
    for (const auto& [id, count] : Map(items->AsMap()))
      if (count == Value(0)) changes.AsMap()["item"].AsMap()[id] = nullptr;
  // Merge comes first, because Send takes the changes away.
  Merge(account.user, changes);
  Send("modifyUser", std::move(changes));
}
void Call::ModifyBase(Value changes) {
  Merge(account.base, changes);
  Send("modifyBase", std::move(changes));
}

// Only lists the reward for the player; the stock stays as it is.
void Call::ShowReward(std::string_view type, int64_t id, int64_t value) {
  rewards_.push_back(Map{{"type", type}, {"id", id}, {"value", value}});
}
// A reward with an item id goes into the stock. Without one, and with id 0, it raises the plain
// number of that name in the user: 30 and a value of 20 give 50, and a missing number counts as 0.
// Anything else is only shown.
void Call::Reward(std::string_view type, int64_t id, int64_t value) {
  ShowReward(type, id, value);
  const int64_t idItem = type == Tarn::RewardTypeName::Item ? id : Tarn::ItemIdOfRewardType(type);
  if (idItem != 0)
    Add(*this, idItem, value);
  else if (const Value& points = User(type); id == 0 && !points.isMap())
    ModifyUser(Map{{std::string(type), (points.isNull() ? 0 : points.AsInt()) + value}});
}
// A currency is reported under its own name with id 0, not as an item.
void Call::RewardItem(int64_t idItem, int64_t count) {
  if (const char* currency = CurrencyName(idItem)) return Reward(currency, 0, count);
  Reward(Tarn::RewardTypeName::Item, idItem, count);
}
void Call::SendRewards() {
  // All rewards go out in one event, and the exchange empties the list so that a second call
  // doesn't repeat them.
  if (!rewards_.empty()) Send("rewards", std::exchange(rewards_, {}));
}

// Only days on which the player comes count, and not yet the first.
void Call::SendAttendance() {
  // Stores the first value if the member is missing and otherwise returns the kept one, so "since"
  // stays at the time of the first call.
  auto number = [this](const char* name, int64_t first = 0) {
    return account.own.emplace(name, first).first->second.AsInt();
  };
  const int64_t claimed = number("giftsClaimed"), since = number("since", Now()),
                end = since + 30 * kDay;
  const int64_t today = Day(Now()) - Day(since);
  int64_t days = number("daysAttended");
  // While a gift waits no other one comes.
  if (today > number("lastAttended")) {
    // The day is marked even while a gift waits, so it isn't made up for later. With 1 claimed and
    // 2 attended, a new day leaves 2; with 2 claimed it gives 3.
    account.own["lastAttended"] = today;
    if (days <= claimed) account.own["daysAttended"] = ++days;
  }
  const int64_t gifts = std::ssize(world.Rows("NewbieAttend"));
  // "claim" is one less than the gifts claimed, thus -1 before the first. "count" stops at the
  // number of gifts in the table.
  Send("attendCheck", Map{{"claim", claimed - 1},
                          {"count", std::min(days, gifts)},
                          {"expired", Now() < end ? 0 : 1},
                          {"endTime", end}});
}

// ----- GameServer -----

GameServer::GameServer(const World& world, Storage& storage, std::string address)
    : world_(world), storage_(storage), address_(std::move(address)) {
  // The accounts are built aside and moved in at the end, so an entry with a missing member throws
  // before accounts_ changes. Tokens aren't stored; Login sets them.
  storage_.Read("game.json", [this](const Value& saved) {
    std::map<int64_t, Account> all;
    for (const Value& v : saved.AsList()) {
      const Map& a = v.AsMap();
      const int64_t uid = a.at("uidUser").AsInt();
      all[uid] = {uid,
                  a.at("idPlayer").AsInt(),
                  {},
                  a.at("user").AsMap(),
                  a.at("base").AsMap(),
                  a.at("own").AsMap()};
    }
    accounts_ = std::move(all);
  });
}

// The member names must match those that the constructor reads.
void GameServer::Save() const {
  if (!storage_.isKept()) return;
  List all;
  for (const auto& [uid, a] : accounts_)
    all.push_back(Map{{"uidUser", uid},
                      {"idPlayer", a.idPlayer},
                      {"user", a.user},
                      {"base", a.base},
                      {"own", a.own}});
  storage_.Keep("game.json", std::move(all));
}

Account* GameServer::Find(int64_t uidUser) {
  auto it = accounts_.find(uidUser);
  return it == accounts_.end() ? nullptr : &it->second;
}

void GameServer::Login(Call& c) {
  const int64_t idPlayer = c.Int("idPlayer");
  const std::string& token = c.param.at("playerToken").AsText();
  if (isLoggedIn && !isLoggedIn(idPlayer, token)) throw ServerFault{Tarn::ServerError::LOGIN_ERROR};
  auto it = std::ranges::find_if(accounts_, [&](auto& a) { return a.second.idPlayer == idPlayer; });
  const bool isNew = it == accounts_.end();
  if (isNew) {
    // The map is sorted by uid, so the last key is the highest: after 100007 comes 100008.
    int64_t uid = accounts_.empty() ? 100001 : accounts_.rbegin()->first + 1;
    it = accounts_.emplace(uid, Account{uid, idPlayer, {}, world_.account, world_.base, {}}).first;
  }
  // The new token replaces the former one; requests that still carry the old token get
  // OVERLAP_LOGIN in Run.
  it->second.token = token;
  c.Send(isNew ? "signup" : "login", Map{{"uidUser", it->first}});
  c.Send("time", Call::Now());
}

// A repeated request gets its stored answer and isn't run, saved or reported again. The request
// must be a map with "cmd" and "seq", which are read outside the try as well.
Value GameServer::Answer(const Value& request) {
  // Players who begin at the same moment count their requests alike.
  for (const auto& [known, answer] : answers_)
    if (known == request) return answer;
  const Map& map = request.AsMap();

  List messages;
  Value error;
  // A ServerFault passes its code to the client. Other exceptions are counted and logged, and the
  // client gets a fixed text.
  try {
    Run(map, messages);
  } catch (const ServerFault& f) {
    error = f.code;
  } catch (const std::exception& e) {
    ++complaints_;
    Engine::LogError("practice server: " + map.at("cmd").AsText() + ": " + e.what());
    error = "practice server: wrong request";
  }
  messages.push_back(Map{{"type", "ans"}, {"seq", map.at("seq")}, {"err", std::move(error)}});
  // The oldest answer goes first. At 21 entries one is dropped before the new one is added, so no
  // more than 21 are kept.
  if (answers_.size() > 20) answers_.erase(answers_.begin());
  answers_.emplace_back(request, messages);
  Save();
  if (answered) answered(map.at("cmd").AsText());
  return messages;
}

void GameServer::Run(const Map& request, List& events) {
  const std::string& name = request.at("cmd").AsText();
  auto it = commands().find(name);
  if (it == commands().end()) throw std::runtime_error("no such command");
  const Registered& command = it->second;
  // extract takes the entry out, so it refuses one request and the next can pass.
  if (auto refused = refused_.extract(name)) throw ServerFault{refused.mapped()};

  std::set<std::string, std::less<>> header{"seq", "seqToken", "type", "cmd", "ip"};
  if (command.header == Command::Header::User) header.insert({"uidUser", "token"});
  // "param" is allowed but not needed, as a command without parameters must leave it out; an empty
  // one is refused below.
  auto allowed = header;
  allowed.insert("param");
  CheckMembers(request, header, allowed, "header");
  auto param = request.find("param");
  static const Map none;
  const Map& given = param == request.end() ? none : param->second.AsMap();
  if (param != request.end() && given.empty()) throw std::runtime_error("param is empty");
  CheckMembers(given, command.needed, command.allowed, "param");

  // Commands without a user header work on this temporary account, and what they change in it is
  // dropped.
  Account guest;
  Account* account = &guest;
  if (command.header == Command::Header::User) {
    account = Find(request.at("uidUser").AsInt());
    if (!account) throw ServerFault{Tarn::ServerError::LOGIN_ERROR};
    if (account->token != request.at("token").AsText())
      throw ServerFault{Tarn::ServerError::OVERLAP_LOGIN};
  }

  Call call(world_, *account, given);
  call.players = &accounts_;
  // These two names are handled here, so a function registered for them isn't called. The offset
  // is in hours: 32'400'000 ms give 9.
  if (name == "serverList") {
    call.Send("serverList", Map{{"resServerUrl", "http://" + address_ + "/res/"},
                                {"chatServerUrl", "ws://" + address_ + "/chat"},
                                {"offset", kZone / 3'600'000}});
    call.Send("seed", world_.seed);
  } else if (name == "login") {
    Login(call);
  } else if (command.run) {
    // A copy to return to; it also undoes what KeepSeasons and the merged decks changed before the
    // command failed.
    const Account before = *account;
    account->own.reserve(64);  // commands hold members while others come
    try {
      if (command.header == Command::Header::User) KeepSeasons(call);
      // Rankings tell who fights for a player.
      if (const auto deck = given.find("saveDeck"); deck != given.end() && deck->second.isMap())
        Merge(account->own["decks"], deck->second);
      command.run(call);
    } catch (...) {
      *account = before;  // what is refused changes nothing
      throw;
    }
    call.SendRewards();
  }
  // Reached only without an exception, so a refused request leaves the caller's list empty.
  events = std::move(call.events);
}

}  // namespace Practice
