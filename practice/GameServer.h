#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "practice/Values.h"

namespace Practice {

class Storage;
struct World;

// What one player has. `user` and `base` are as the server sends them.
struct Account {
  int64_t uidUser = 0, idPlayer = 0;  // idPlayer: the platform's account
  std::string token;                  // of the session; a login elsewhere ends it
  Value user, base;
  Map own;  // what the server alone keeps
};

// A request that is being answered.
class Call {
 public:
  Call(const World& world, Account& account, const Map& param)
      : world(world), account(account), param(param) {}

  const World& world;
  Account& account;
  const Map& param;
  std::map<int64_t, Account>* players = nullptr;  // of this server, by uidUser
  List events;

  void Send(std::string_view event, Value argument);
  // Changes the account, member by member, and tells the client. Null removes.
  void ModifyUser(Value changes);
  void ModifyBase(Value changes);
  // The same for what lies on a path of names and ids: Change({"hero", idHero, "exp"}, 0).
  void Change(Path path, Value changes) { ModifyUser(Under(path, std::move(changes))); }
  void ChangeBase(Path path, Value changes) { ModifyBase(Under(path, std::move(changes))); }
  // Names something as a reward that the player gets in another way.
  void ShowReward(std::string_view type, int64_t id, int64_t value);
  // Gives things of the kind to the player and names them as a reward.
  void Reward(std::string_view type, int64_t id, int64_t value);
  // The same for an item, which may stand for a currency.
  void RewardItem(int64_t idItem, int64_t count);
  void SendRewards();
  void SendAttendance();  // new players get a gift for every day after the first

  int64_t Int(std::string_view name) const { return param.at(std::string(name)).AsInt(); }
  // What the account has there: User("area", idSearch, "eps"); null when it isn't there.
  template <class... Names>
  const Value& User(const Names&... path) const {
    return At(account.user, {path...});
  }
  template <class... Names>
  const Value& Base(const Names&... path) const {
    return At(account.base, {path...});
  }
  std::string Name() const;                 // what others call the player
  static int64_t Now();                     // server time in milliseconds
  static int64_t Day(int64_t now);          // the number of its day in the server's calendar
  static int64_t Tomorrow();                // when the next day begins
  static void StartClock(int64_t last);     // with the present time, but not before `last`
  static void SetPassedDays(int64_t days);  // that the server's clock is ahead

 private:
  List rewards_;
};

// Why something is refused, in the words of the table ServerErrorText.
namespace Why {
inline constexpr const char *TooLittle = "10001", *Done = "10011", *Closed = "10012",
                            *TooEarly = "10013", *Gone = "10014", *Away = "10015", *Full = "10016",
                            *NoRoomForCores = "10103";
}

// Raised to answer with an error code. The usual one says that the player lacks something.
struct ServerFault {
  std::string code = Why::TooLittle;
};
inline void Demand(bool isRight, const char* why = Why::TooLittle) {
  if (!isRight) throw ServerFault{why};
}

// A command of the game server, in the file of its topic. The parameters are checked: all of them
// have to be there, but those with a "?", and no others.
//
//   const Command openArea("openArea", "idSearch", [](Call& c) { ... });
struct Command {
  enum class Header { Guide, User };  // before and after login
  Command(const char* name, const char* parameters, void (*run)(Call&) = nullptr,
          Header header = Header::User);
};

// Answers requests of the game's protocol, without transport.
class GameServer {
 public:
  GameServer(const World& world, Storage& storage, std::string address);

  // The messages that answer a request. What was wrong with it is logged and counted.
  Value Answer(const Value& request);
  int complaints() const { return complaints_; }
  // The next request of the command is answered with the error alone.
  void Refuse(std::string command, std::string error) { refused_[std::move(command)] = error; }
  // Whether the platform gave the player this token.
  std::function<bool(int64_t idPlayer, const std::string& token)> isLoggedIn;
  // Called when a request has been answered, with its command.
  std::function<void(std::string_view command)> answered;

  Account* Find(int64_t uidUser);
  void Save() const;  // after each answer, too

 private:
  void Login(Call& c);
  void Run(const Map& request, List& events);

  const World& world_;
  Storage& storage_;
  std::string address_;
  std::map<int64_t, Account> accounts_;
  std::vector<std::pair<Value, Value>> answers_;  // the last ones, for requests sent again
  std::map<std::string, std::string, std::less<>> refused_;
  int complaints_ = 0;
};

}  // namespace Practice
