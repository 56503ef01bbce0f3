#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/Value.h"

namespace Practice {

class Storage;

// The login and billing server of the platform. It knows guests, and everybody who signs in with an
// account of a known kind.
class PlatformServer {
 public:
  explicit PlatformServer(Storage& storage);

  // The messages that answer a request.
  Engine::Value Answer(const Engine::Value& request);
  bool IsLoggedIn(int64_t uidRell, const std::string& token) const;
  size_t unfinishedPurchases() const;
  int complaints() const { return complaints_; }

  std::string oldestVersion;         // versions before this one are told to update; empty for all
  std::vector<std::string> notices;  // what players are told at the next login: their titles
  std::string maintenance;           // a text that is sent along with every answer; empty for none

 private:
  struct Player {
    std::string passCode, token;
    std::map<std::string, std::string> identities;  // by kind: "google", "tuvo"
    std::map<std::string, std::string> purchases;   // unfinished: product by transaction
  };
  void Run(const Engine::Map& request, Engine::List& events, Engine::Value& error);
  Player& Login(const Engine::Map& param, int64_t& uidRell);
  int64_t Find(const std::string& type, const std::string& identity) const;  // 0: nobody
  Player& Buyer(const Engine::Map& param);
  void Save() const;

  Storage& storage_;
  std::map<int64_t, Player> players_;
  int complaints_ = 0;
};

}  // namespace Practice
