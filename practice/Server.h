#pragma once
#include <memory>
#include <mutex>
#include <string>

#include "practice/Arena.h"
#include "practice/GameServer.h"
#include "practice/Listener.h"
#include "practice/PlatformServer.h"
#include "practice/Storage.h"
#include "practice/World.h"

namespace Practice {

// Everything that the client talks to, on one loopback port: the router, the platform, the game
// server, the content store, the chat and arena sockets.
class Server {
 public:
  struct Options {
    std::string world = "practice/world";
    std::string storage;  // where players are kept; nowhere when empty
    uint16_t port = 0;    // 0: a free one
  };
  explicit Server(const Options& options);
  ~Server();

  std::string routerURL() const;
  Listener& listener() { return *listener_; }

  // Runs something with the servers while no request is being answered. Any thread.
  template <class F>
  auto With(F f) {
    std::lock_guard hold(lock_);
    return f(*this);
  }
  GameServer& game() { return *game_; }
  PlatformServer& platform() { return *platform_; }
  World& world() { return world_; }
  // What was wrong with requests so far.
  int complaints();
  void AddOpponent();                   // a player who waits in the arena
  void IgnoreInArena(std::string cmd);  // gets no answer from now on
  void PassDays(int64_t days) { days_.Pass(days); }
  auto TakeTroubles() { return storage_.TakeTroubles(); }
  std::string maintenance;  // the router says so, with this text; empty for none

 private:
  struct Chat;
  Reply Answer(const Request& request);
  Engine::Value AnswerRouter(const Engine::Value& request);
  void Open(std::shared_ptr<Socket> socket);

  std::mutex lock_;
  Storage storage_;
  // The world's time goes on where it was at the last start.
  struct Days {
    explicit Days(Storage& storage);
    void Pass(int64_t days);
    void Save() const;
    Storage& storage;
    int64_t began = 0, passed = 0, ahead = 0;
  } days_;
  World world_;
  std::string address_;
  std::unique_ptr<PlatformServer> platform_;
  std::unique_ptr<GameServer> game_;
  std::unique_ptr<Chat> chat_;
  Arena arena_{[this](int64_t uidUser) { return game_->Find(uidUser); }};
  int complaints_ = 0;
  std::unique_ptr<Listener> listener_;  // last: its thread uses all of the above
};

}  // namespace Practice
