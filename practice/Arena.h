#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "practice/GameServer.h"

namespace Practice {

// Two players who look for an opponent at the same time fight each other: both are told what either
// of them does, and when. Who waits alone meets the practice opponent, once there is one.
class Arena {
 public:
  struct Player {
    std::function<void(const Value& message)> send;
    int64_t uidUser = 0;
    Value team;  // as the opponent's client wants it
    bool isReady = false;
    Player* opponent = nullptr;     // until the match is decided
    std::unique_ptr<Player> dummy;  // the practice opponent
  };
  explicit Arena(std::function<Account*(int64_t uidUser)> find) : find_(std::move(find)) {}

  void Receive(Player& player, const Map& message);
  void Leave(Player& player);
  void AddOpponent(Value team);
  std::string ignored;  // a command that gets no answer

 private:
  void Match();
  void Meet(Player& one, Player& other);
  // The result is the player's; his opponent has the contrary.
  void End(Player& player, const std::string& result, const Value& reason = {});

  std::function<Account*(int64_t uidUser)> find_;
  std::vector<Player*> looking_;
  Value practiceTeam_;
};

}  // namespace Practice
