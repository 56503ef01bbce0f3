/*
 * Brings players together and passes on what they do until their match is decided. A player joins
 * through Receive and waits in looking_; Match pairs those who wait, Meet links the two, and End
 * tells both the result and unlinks them. The links are plain pointers to players who belong to
 * the caller, so Leave must be called before a player is destroyed. All of it works on shared
 * lists without a lock, so calls must not overlap.
 */
#include "practice/Arena.h"

#include <stdexcept>
#include <utility>

#include "framework/Json.h"

namespace Practice {

void Arena::Receive(Player& player, const Map& message) {
  const std::string& cmd = message.at("cmd").AsText();
  // Checked before everything else, so even joining can be ignored.
  if (cmd == ignored) return;
  if (cmd == "arenaJoin") {
    player.uidUser = std::stoll(ZU::Util::TextOf(message.at("uidUser")));
    // Without an account the player still joins, but his team stays null.
    if (Account* account = find_(player.uidUser)) player.team = account->own["arenaTeam"];
    player.send(Map{{"cmd", "arenaJoined"}});
    // Only after the answer, as Match may send the opponent's team at once and the client should
    // hear that it has joined first.
    looking_.push_back(&player);
    return Match();
  }
  Player* opponent = player.opponent;
  // Both clients may report the end. The first report decides, and the second one finds no
  // opponent here.
  if (!opponent) return;  // it is decided
  const auto tellBoth = [&](const Map& news) { player.send(news), opponent->send(news); };
  const int64_t now = Call::Now();
  if (cmd == "arenaReady") {
    // The first of the two to be ready hears nothing yet. The second one starts the battle for
    // both, in 3 seconds and for 180 from then on.
    player.isReady = true;
    if (opponent->isReady)
      tellBoth({{"cmd", "arenaStart"},
                {"time", now},
                {"startTime", now + 3000},
                {"finishTime", now + 183000}});
  } else if (cmd == "arenaBattleInfo") {
    // The sender gets his own news back too, so both see it with the same time.
    tellBoth({{"cmd", cmd}, {"time", now}, {"info", message.at("info")}});
  } else if (cmd == "arenaFinish") {
    End(player, message.at("result").AsText());
  } else {
    throw std::runtime_error("no such arena message: " + cmd);
  }
}

void Arena::Leave(Player& player) {
  // Otherwise the next player who joins would be matched with somebody who is gone.
  std::erase(looking_, &player);
  if (player.opponent) End(*player.opponent, "win", "disconnect");
}

// His heroes do nothing, but he sees them die.
void Arena::AddOpponent(Value team) {
  constexpr int64_t kUidUser = 999999;
  practiceTeam_ = std::move(team);
  practiceTeam_.AsMap()["uidUser"] = kUidUser;
  // Somebody may already be waiting alone.
  Match();
}

void Arena::Match() {
  while (looking_.size() > 1) Meet(*looking_[0], *looking_[1]);
  // At most one player is left here, as Meet takes both out of the list.
  if (looking_.empty() || practiceTeam_.isNull()) return;
  Player& player = *looking_[0];
  player.dummy = std::make_unique<Player>();
  Player& dummy = *player.dummy;
  dummy.team = practiceTeam_;
  // The player's news say whose hero they are about. When it isn't his own, the dummy sends the
  // same back as its own news. That reaches the dummy again, but now with isMyChar true, so it
  // stops there.
  dummy.send = [this, &dummy](const Value& message) {
    const Value* info = message.Find("info");
    const Value* isHis = info ? info->Find("isMyChar") : nullptr;
    if (!isHis || isHis->AsBool()) return;
    Map death = info->AsMap();
    death["isMyChar"] = true;
    death["uidUser"] = *dummy.team.Find("uidUser");
    Receive(dummy, {{"cmd", "arenaBattleInfo"}, {"info", std::move(death)}});
  };
  Meet(player, dummy);
  // After Meet, which sets it to false. The battle then starts as soon as the player is ready.
  dummy.isReady = true;
}

void Arena::Meet(Player& one, Player& other) {
  for (const auto& [player, opponent] : {std::pair(&one, &other), {&other, &one}}) {
    std::erase(looking_, player);
    player->opponent = opponent;
    player->isReady = false;
    player->send(Map{{"cmd", "arenaUserInfo"}, {"userInfo", opponent->team}});
  }
}

void Arena::End(Player& player, const std::string& result, const Value& reason) {
  // Taken first, as the first tell removes the link.
  Player& opponent = *player.opponent;
  const auto tell = [&](Player& one, const std::string& hisResult) {
    one.opponent = nullptr;
    if (Account* account = find_(one.uidUser)) account->own["arenaResult"] = hisResult;
    Map news{{"cmd", "arenaResult"}, {"result", hisResult}};
    if (!reason.isNull()) news["reason"] = reason;
    one.send(news);
  };
  tell(player, result);
  // A result that is neither a win nor a loss holds for both.
  tell(opponent, result == "win" ? "lose" : result == "lose" ? "win" : result);
}

}  // namespace Practice
