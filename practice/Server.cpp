/*
 * Joins the router, the platform, the game, the chat and the arena behind one listener. Answer
 * sends HTTP requests on by their target, while Open gives a new socket its handlers, which pass
 * frames to Chat::Receive and from there, if need be, to the arena. Both work under one lock,
 * since these parts share state. Days carries the clock over restarts and has to be ready before
 * the world is read, because its first moment dates the seasons. What can't be understood throws,
 * is counted as a complaint and logged.
 */
#include "practice/Server.h"

#include <algorithm>
#include <functional>
#include <set>
#include <stdexcept>
#include <utility>

#include "engine/Log.h"
#include "framework/Container.h"
#include "framework/Json.h"
#include "framework/LCG.h"
#include "platform/Clock.h"
#include "platform/StoreBilling.h"
#include "practice/GuildBattle.h"

namespace Practice {

using Engine::List;
using Engine::Map;
using Engine::Value;

// The chat server: one world channel and a channel for each guild.
struct Server::Chat {
  struct Member {
    std::shared_ptr<Socket> socket;
    // `in` unmasks what the client sends and has its key from Open; `out` gets its key from the
    // client's first frame.
    ZU::LCGMask in, out;
    bool hasKey = false;
    std::string uidUser, nick;
    std::map<std::string, std::string> channels;  // id by kind
    Arena::Player player;                         // where it is the arena's socket
  };
  Storage& storage;
  std::set<std::shared_ptr<Member>> members;
  Map history;  // what was said in each guild

  explicit Chat(Storage& storage) : storage(storage) {
    // Each entry is read as a list before the history is taken over, so that a file of another
    // shape is noticed here and not in the middle of a chat.
    storage.Read("chat.json", [this](const Value& said) {
      for (const auto& [_, lines] : said.AsMap()) lines.AsList();
      history = said.AsMap();
    });
  }

  // Compressed first and masked last; Receive undoes the steps in the opposite order.
  static void Send(Member& m, const Value& message) {
    std::string frame = ZU::Util::Compress(ZU::Util::JsonEncode(message));
    m.out.mask(frame);
    m.socket->Send(std::move(frame));
  }

  void TellGuild(const std::string& gid, const Value& message) {
    constexpr int64_t kMost = 100;
    Value& said = history[gid];
    if (said.isNull()) said = List();
    List& lines = said.AsList();
    lines.push_back(message);
    // One line comes in with each call, so dropping one is enough to hold the limit: the 101st
    // pushes out the first.
    if (std::ssize(lines) > kMost) lines.erase(lines.begin());
    storage.Keep("chat.json", history);
    for (const auto& member : members)
      if (member->channels["guild"] == gid) Send(*member, message);
  }

  void Receive(const std::shared_ptr<Member>& m, std::string frame, Arena& arena) {
    // The first frame is no message but the client's key, low byte first: the bytes 1, 2, 0, 0
    // make 1 + 2 * 256 = 513.
    if (!m->hasKey) {
      if (frame.size() != 4) throw std::runtime_error("a key has four bytes");
      uint32_t key = 0;
      for (size_t i = 0; i < 4; ++i) key |= uint32_t{static_cast<uint8_t>(frame[i])} << (8 * i);
      m->out = ZU::LCGMask::NumericalRecipes(key);
      m->hasKey = true;
      return;
    }
    m->in.mask(frame);
    const Value message = ZU::Util::JsonDecode(ZU::Util::Decompress(frame));
    const Map& map = message.AsMap();
    // Arena sockets share the exchange of keys and the masks with the chat, and part from it here.
    if (!m->socket->target.starts_with("/chat")) return arena.Receive(m->player, map);
    if (map.size() != 13) throw std::runtime_error("a chat message has 13 members");
    const std::string cmd = map.at("cmd").AsText();
    const Value now = Call::Now();
    if (cmd == "init" || cmd == "message") {
      m->nick = ZU::Util::TextOf(map.at("nick"));
      if (m->nick.empty()) m->nick = "Guest";
    }
    if (cmd == "init") {
      m->uidUser = ZU::Util::TextOf(map.at("uidUser"));
      // Whoever enters is put into the world channel without asking for it.
      Join(*m, "channel", "1");
    } else if (cmd == "join") {
      Join(*m, map.at("desType").AsText(), ZU::Util::TextOf(map.at("desId")));
    } else if (cmd == "leave") {
      const std::string type = map.at("desType").AsText();
      Send(*m, Map{{"cmd", "leave"},
                   {"desType", type},
                   {"desId", m->channels[type]},
                   {"uidUser", m->uidUser},
                   {"nick", m->nick},
                   {"guild", ""},
                   {"timestamp", now}});
      // Erased after the answer, which still names the channel that was left.
      m->channels.erase(type);
    } else if (cmd == "history") {
      // The guild is the one that the member has joined; the message has no say in it. A guild
      // that has said nothing gets an empty list.
      const auto said = history.find(m->channels["guild"]);
      Send(*m, Map{{"cmd", "history"}, {"history", said == history.end() ? List() : said->second}});
    } else if (cmd == "message") {
      const std::string type = map.at("desType").AsText();
      const std::string id = m->channels[type];
      const Map said{{"cmd", "message"},
                     {"desType", type},
                     {"desId", id},
                     {"uidUser", m->uidUser},
                     {"nick", m->nick},
                     {"msg", map.at("msg")},
                     {"isParsedMsg", map.at("isParsedMsg")},
                     {"doerLv", map.at("doerLv")},
                     {"authority", map.at("authority")},
                     {"timestamp", now}};
      // Guild messages go through TellGuild, which also keeps them for the history; the others are
      // sent on and forgotten.
      if (type == "guild") return TellGuild(id, said);
      for (auto& other : members)
        if (type == "all" || other->channels[type] == id) Send(*other, said);
    } else {
      throw std::runtime_error("no such chat message: " + cmd);
    }
  }

  static void Join(Member& m, const std::string& type, const std::string& id) {
    // A member has one channel of a kind, so joining another replaces it.
    m.channels[type] = id;
    Send(m, Map{{"cmd", "join"},
                {"desType", type},
                {"desId", id},
                {"uidUser", m.uidUser},
                {"nick", m.nick},
                {"timestamp", Call::Now()}});
  }
};

Server::Days::Days(Storage& storage) : storage(storage) {
  int64_t last = 0;
  storage.Read("days.json", [&](const Value& saved) {
    saved.AsMap();
    began = Cell(saved, "began"), passed = Cell(saved, "passed"), last = Cell(saved, "last");
    ahead = Cell(saved, "ahead");
  });
  // The device's clock was ahead before, or is behind now. Until it has caught up, the days that it
  // misses are added, or time would stand still.
  const int64_t missing = (last - Platform::Clock::UtcMillis()) / kDay;
  // If the last time was day 100 and the device now says day 97, 3 days are missing and are added
  // to those passed. While any are missing the larger number stays, since a smaller one would turn
  // time back; once none are, it is 0 again.
  ahead = missing > 0 ? std::max(ahead, missing) : 0;
  Call::StartClock(last - ahead * kDay);
  Call::SetPassedDays(passed + ahead);
  if (began == 0) began = Call::Now() - 60'000;  // seasons run from the first moment on
  // No day passes, but the file is written, so that a new world keeps its first moment from now
  // on.
  Pass(0);
}
void Server::Days::Pass(int64_t days) {
  passed += days;
  Call::SetPassedDays(passed + ahead);
  Save();
}
void Server::Days::Save() const {
  // The passed days are taken out, as they are saved on their own. Those of `ahead` stay in, and
  // by them the next start sees how far the device is behind.
  const int64_t last = Call::Now() - passed * kDay;
  storage.Keep("days.json",
               Map{{"began", began}, {"passed", passed}, {"last", last}, {"ahead", ahead}});
}

// Friends who are told a port need a moment to meet in the arena.
static World ReadWorld(const Server::Options& options, int64_t began) {
  return World::Read(options.world, began,
                     options.port == 0 ? Map() : Map{{"ArenaMatchingLimitTime", 30}});
}

Server::Server(const Options& options)
    : storage_(options.storage), days_(storage_), world_(ReadWorld(options, days_.began)) {
  for (const auto& [_, row] : world_.Rows("Inapp"))
    Platform::StoreBilling::Prices()[row.Find("ItemIDGoogle")->AsText()] =
        "$" + row.Find("Price")->AsText();
  // The chat has to exist before the listener, whose sockets enter it.
  chat_ = std::make_unique<Chat>(storage_);
  // Lets code outside this class speak in a guild's channel; it holds `this`, so the destructor
  // clears it.
  guildChat = [this](const std::string& gid, const Value& message) {
    chat_->TellGuild(gid, message);
  };
  // The first request comes after the address is known: nobody knows the port before.
  listener_ = std::make_unique<Listener>([this](const Request& r) { return Answer(r); },
                                         [this](std::shared_ptr<Socket> s) { Open(std::move(s)); },
                                         options.port);
  // Answer and Open take the same lock, so whatever comes in early waits until the platform and
  // the game are there.
  std::lock_guard hold(lock_);
  world_.address = address_ = listener_->Address();
  platform_ = std::make_unique<PlatformServer>(storage_);
  game_ = std::make_unique<GameServer>(world_, storage_, address_);
  game_->isLoggedIn = [this](int64_t id, const std::string& token) {
    return platform_->IsLoggedIn(id, token);
  };
}

Server::~Server() {
  // The listener goes first, so that no request meets a server that is half gone. The days are
  // saved before the clock is set back, because Save works out the last time from Call::Now.
  listener_.reset();
  guildChat = {};
  days_.Save();
  Call::SetPassedDays(0);  // the clock is that of all servers
}

std::string Server::routerURL() const { return "http://" + address_ + "/router"; }

int Server::complaints() {
  std::lock_guard hold(lock_);
  return complaints_ + game_->complaints() + platform_->complaints();
}

Reply Server::Answer(const Request& request) {
  std::lock_guard hold(lock_);
  const std::string_view target = request.target;
  if (constexpr std::string_view kObjects = "/res/object/"; target.starts_with(kObjects)) {
    auto it = world_.objects.find(std::string(target.substr(kObjects.size())));
    return it == world_.objects.end() ? Reply{404} : Reply{200, it->second};
  }
  try {
    // The router speaks plain JSON; the other targets have encoded bodies and get encoded answers.
    const bool isPlain = target == "/router";
    const Value body =
        isPlain ? ZU::Util::JsonDecode(request.body) : ZU::Util::ZUEToJsonDecode(request.body);
    const List& list = body.AsList();
    if (list.size() != 1) throw std::runtime_error("a body holds one request");
    if (list[0].AsMap().begin()->first != "seq") throw std::runtime_error("seq comes first");
    if (isPlain) return {200, ZU::Util::JsonEncode(AnswerRouter(list[0])), "application/json"};
    const Value answer =
        target == "/platform" ? platform_->Answer(list[0]) : game_->Answer(list[0]);
    return {200, ZU::Util::ZUEEncode(ZU::Util::JsonEncode(answer))};
  } catch (const std::exception& e) {
    // A bad request costs its sender a 400, and the server goes on.
    ++complaints_;
    Engine::LogError("practice server: " + request.target + ": " + e.what());
    return {400};
  }
}

Value Server::AnswerRouter(const Value& request) {
  const Map& map = request.AsMap();
  const Map& param = map.at("param").AsMap();
  // The values are not used, but at() throws when one is missing.
  param.at("prjCode"), param.at("version");
  List messages;
  auto send = [&](const char* event, Map argument) {
    messages.push_back(Map{{"type", "evt"}, {"cmd", event}, {"param", std::move(argument)}});
  };
  const std::string& cmd = map.at("cmd").AsText();
  if (cmd == "rellServerInfo") {
    const std::string& game = param.at("game").AsText();
    // A name that contains "login" leads to the platform, others to the game; "download" gets an
    // address of its own below.
    std::string url =
        "http://" + address_ + (game.find("login") != game.npos ? "/platform" : "/game");
    if (game == "download") url = "https://store.example/client";
    send("rellServerInfo",
         {{"serverURL", url}, {"type", maintenance.empty() ? "" : "maintenance"}});
  } else if (cmd == "maintenance") {
    // The texts travel as JSON inside a JSON string, so they are encoded once here and once more
    // with the whole answer.
    Map texts{{"default", maintenance}};
    send("maintenance", {{"maintenanceMessage", ZU::Util::JsonEncode(Value(std::move(texts)))}});
  } else {
    throw std::runtime_error("the router has no " + cmd);
  }
  // The answer to the request comes after its events and carries the same seq.
  messages.push_back(Map{{"type", "ans"}, {"seq", map.at("seq")}, {"err", nullptr}});
  return messages;
}

void Server::AddOpponent() {
  const Map& teams = world_.Rows("DummyArena");
  if (teams.empty()) throw std::runtime_error("the world has no team for the arena");
  arena_.AddOpponent(ZU::Util::JsonDecode(teams.begin()->second.Find("Data")->AsText()));
}

void Server::IgnoreInArena(std::string cmd) { arena_.ignored = std::move(cmd); }

void Server::Open(std::shared_ptr<Socket> socket) {
  std::lock_guard hold(lock_);
  const uint32_t key = static_cast<uint32_t>(Platform::Clock::UtcTicks() * 2654435761u);
  // Until the client's key arrives, `out` has 0 as a stopgap.
  auto member = std::make_shared<Chat::Member>(
      Chat::Member{socket, ZU::LCGMask::NumericalRecipes(key), ZU::LCGMask::NumericalRecipes(0)});
  // A plain pointer, because a shared one would make the member hold itself and live on for good.
  member->player.send = [m = member.get()](const Value& message) { Chat::Send(*m, message); };
  chat_->members.insert(member);
  std::weak_ptr<Chat::Member> weak = member;  // the member holds the socket
  socket->onMessage = [this, weak](std::string frame) {
    std::lock_guard hold(lock_);
    try {
      // A frame that comes after the member has gone is dropped.
      if (auto member = weak.lock()) chat_->Receive(member, std::move(frame), arena_);
    } catch (const std::exception& e) {
      ++complaints_;
      Engine::LogError(std::string("practice chat: ") + e.what());
    }
  };
  socket->onClose = [this, weak] {
    std::lock_guard hold(lock_);
    // This keeps the member alive until the handler ends, though the set lets go of it; the arena
    // must be left while the player in it still exists.
    const auto member = weak.lock();
    arena_.Leave(member->player);
    chat_->members.erase(member);
    game_->Save();  // a battle may have ended by it, and no request may follow
  };
  // The key goes straight to the socket, neither compressed nor masked, low byte first. The
  // handlers are in place by now, so the client's reply finds them.
  std::string bytes;
  for (int i = 0; i < 4; ++i) bytes += static_cast<char>(key >> (8 * i));
  socket->Send(std::move(bytes));
}

}  // namespace Practice
