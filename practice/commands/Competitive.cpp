/*
 * Answers requests about seasons, rankings, battle logs and teams, and pays the arena, daily duel
 * and world boss chest rewards. Rankings are put together anew for each request: Ranking sets the
 * player among the rivals of kRivals, whose points are scaled by a factor for each contest, and
 * the arena then adds other accounts and sorts again. Results of battles against players and bots
 * both end in RewardArena, which holds the daily limits. The hero PvP log shows marks and entries
 * that the battle commands have left in the account's own data.
 */
#include <algorithm>
#include <functional>
#include <utility>

#include "data/types/DeckTypes.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Rivals.h"
#include "practice/Seasons.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::DECK_TYPE;

// Whoever asks for the rewards of a season finds them in his mail (KeepSeasons).
const Command pvpHeroSeasonInfo("pvpHeroSeasonInfo", "", SendPvpSeason);
const Command worldBossSeasonInfo("worldBossSeasonInfo", "", SendWorldBossSeason);
const Command arenaSeasonInfo("arenaSeasonInfo", "");
const Command duelSeasonInfo("duelSeasonInfo", "");
const Command pvpHeroSeasonReward("pvpHeroSeasonReward", "");
const Command arenaSeasonReward("arenaSeasonReward", "");
const Command duelSeasonReward("duelSeasonReward", "");
const Command worldBossSeasonReward("worldBossSeasonReward", "", [](Call& c) {
  const Season season = c.world.calendar.Present("WorldBossSeason", Call::Now());
  c.ModifyUser(Map{{"worldBossSeasonReward", season.id}});
});

// Gold and medals, up to what the grade earns in a day.
void RewardArena(Call& c, int64_t points, int64_t gold, int64_t medals) {
  // The daily limits come from the grade held before this battle's points are added, even if those
  // points lead to a new grade.
  const Value& grade = ArenaGrade(c);
  // Read once before either counter changes, so that on the first reward after the reset time both
  // counters start again at 0.
  const bool isToday = Call::Now() < Number(c.User("arenaDailyNextResetTime"));
  const auto earn = [&](const char* counter, const char* most, int64_t gain) {
    const int64_t before = isToday ? Number(c.User(counter)) : 0;
    // Cuts the gain to what is left for the day: with a limit of 1000 and 950 already earned, 300
    // becomes 50. If the counter is already above the limit, the gain is 0 and the counter stays.
    // The gain passed in must not be negative.
    gain = std::clamp<int64_t>(Cell(grade, most) - before, 0, gain);
    c.ModifyUser(Map{{counter, before + gain}});
    return gain;
  };
  gold = earn("arenaDailyGoldCount", "DailyMaxGold", gold);
  medals = earn("arenaDailyCurrencyCount", "DailyMaxCurrency", medals);
  if (!isToday) c.ModifyUser(Map{{"arenaDailyNextResetTime", Call::Tomorrow()}});
  // The number is kept because the grade is looked up again after the points are added; only a
  // difference between the two is told. The points themselves have no daily limit.
  const int64_t before = Cell(grade, "Grade");
  c.Reward("arenaPoint", 0, points);
  if (const int64_t now = Cell(ArenaGrade(c), "Grade"); now != before)
    c.Reward("arenaGrade", 1, now - before);
  if (gold > 0) c.Reward("gold", 0, gold);
  if (medals > 0) c.Reward("arenaCurrency", 0, medals);
}
// For the last battle against a player. Bots pay at once.
const Command takeArenaReward("takeArenaReward", "", [](Call& c) {
  // The stored result is used up by this request, so asking twice pays once. It is a reference, so
  // the text has to be read before the entry is set to null. Anything but "win" gets the smaller
  // reward.
  Value& result = c.account.own["arenaResult"];
  if (result.isNull()) return;
  const bool isWin = result.AsText() == "win";
  result = nullptr;
  RewardArena(c, isWin ? 120 : 20, isWin ? 300 : 100, isWin ? 20 : 5);
});
// 2 for a win, 1 for a draw.
const Command resultArenaBot("resultArenaBot", "result", [](Call& c) {
  const int64_t result = c.Int("result");
  // A win gives 10 points, 100 gold and 10 medals before the daily limits, a draw half of that and
  // a defeat nothing.
  RewardArena(c, result * 5, result * 50, result * 5);
});
const Command duelDailyReward("duelDailyReward", "", [](Call& c) {
  const int64_t today = Call::Day(Call::Now());
  Demand(Number(c.User("duelDailyRewardCount")) >= c.world.Setting("DuelAttendRewardCount"),
         Why::TooEarly);
  // Compares days, so the reward can be had once per day no matter how few hours lie between two
  // requests.
  Demand(Call::Day(Number(c.User("duelDailyRewardTime"))) != today, Why::Done);
  c.ModifyUser(Map{{"duelDailyRewardTime", Call::Now()}});
  c.Reward("cash", 0, 10);
});
const Command duelTakeReward("duelTakeReward", "");

// ----- rankings -----

// The rivals and, among them, the player.
List Ranking(Call& c, int64_t point, int64_t factor) {
  List ranking;
  const int64_t rank = RankOf(point, factor);
  const auto add = [&](int64_t uidUser, const Value& nickname, int64_t level, int64_t points) {
    ranking.push_back(
        Map{{"uidUser", uidUser}, {"nickname", nickname}, {"level", level}, {"point", points}});
  };
  for (const Rival& r : kRivals) {
    // Ranks start at 1. With rank 3 the player is added once two rivals are in the list, and the
    // next rival moves to row 4. The rivals are taken in the order of kRivals, which therefore has
    // to run from best to worst.
    if (rank == std::ssize(ranking) + 1)
      add(c.account.uidUser, c.Name(), c.User("level").AsInt(), point);
    add(r.uidUser, r.nickname, r.level, r.point * factor);
  }
  // Behind the last rival the loop has no turn left for the player, so he is added here. A rank of
  // 0 fits neither place and leaves him out.
  if (rank > std::ssize(kRivals)) add(c.account.uidUser, c.Name(), c.User("level").AsInt(), point);
  return ranking;
}

const Command pvpHeroRanking("pvpHeroRanking", "reqBeforeSeason", [](Call& c) {
  const int64_t point = Number(c.account.own["pvpHeroPoint"]),
                lastWeek = Number(c.account.own["pvpHeroPointBefore"]);
  const auto ranking = [&](int64_t ofPlayer) {
    List rows = Ranking(c, ofPlayer, kPvpFactor);
    for (Value& row : rows) {
      const bool isPlayer = Cell(row, "uidUser") == c.account.uidUser;
      const int64_t his = Cell(row, "point");
      // The rivals' totals are made up as three times their points, only the player has a real
      // counter. In beforeRank a rival stands one place lower if the player had more points than
      // he did last week.
      row.AsMap()["totalPoint"] = isPlayer ? Number(c.User("pvpHeroTotalPoint")) : his * 3;
      // Last week's place: only the player's points change.
      row.AsMap()["beforeRank"] =
          isPlayer ? RankOf(lastWeek, kPvpFactor) : RankOf(his, kPvpFactor) + (lastWeek > his);
    }
    return rows;
  };
  c.Send("pvpHeroRanking", ranking(point));
  // The same rows are built again with last week's points in place of the present ones, and only
  // if the client asks for them.
  if (c.Int("reqBeforeSeason")) c.Send("beforePvpHeroRanking", ranking(lastWeek));
  c.Send("pvpHeroUserRanking", RankOf(point, kPvpFactor));
});
// The players of this server, who fight each other there, are among the rivals.
const Command arenaRanking("arenaRanking", "", [](Call& c) {
  List ranking = Ranking(c, Number(c.User("arenaPoint")), kArenaFactor);
  for (auto& [uidUser, account] : *c.players) {
    // A Call made for the other account gives access to his data through the same User and Name as
    // for the asking player.
    const Call other(c.world, account, c.param);
    const int64_t point = Number(other.User("arenaPoint"));
    // The asking player is skipped because Ranking has already dealt with him, and accounts
    // without points don't appear at all.
    if (uidUser != c.account.uidUser && point > 0)
      ranking.push_back(Map{{"uidUser", uidUser},
                            {"nickname", other.Name()},
                            {"level", other.User("level")},
                            {"point", point}});
  }
  // Accounts were added at the end, so the whole list is sorted by points, highest first. Equal
  // points are ordered by the higher uidUser, which keeps the order the same from one request to
  // the next.
  std::ranges::sort(ranking, std::greater(), [](const Value& row) {
    return std::pair(Cell(row, "point"), Cell(row, "uidUser"));
  });
  const auto own = std::ranges::find(ranking, c.account.uidUser,
                                     [](const Value& row) { return Cell(row, "uidUser"); });
  // The place is worked out after sorting and before the list is moved away in the next statement,
  // which would leave the iterator useless. 0 means that the player isn't ranked.
  c.Send("arenaUserRanking", own == ranking.end() ? 0 : own - ranking.begin() + 1);
  c.Send("arenaRanking", std::move(ranking));
});
Map OwnPlace(int64_t point, int64_t factor) {
  const int64_t rank = RankOf(point, factor);
  // The total counts the rivals and the player himself. Without a rank the client gets an empty
  // map.
  return rank > 0 ? Map{{"rank", rank}, {"total", std::ssize(kRivals) + 1}} : Map();
}
const Command duelRanking("duelRanking", "", [](Call& c) {
  const int64_t point = Number(c.User("duelPoint"));
  c.Send("duelRanking", Ranking(c, point, kDuelFactor));
  c.Send("duelUserRanking", OwnPlace(point, kDuelFactor));
});
const Command worldBossRanking("worldBossRanking", "reqBeforeSeason", [](Call& c) {
  // Both values are kept by resultWorldBoss. Each has its own list and its own factor, so the
  // player can stand at different places in the two.
  const int64_t total = Number(c.User("worldBossTotalDamage")),
                best = Number(c.User("worldBossMaxDamage"));
  c.Send("worldBossTotalRanking", Ranking(c, total, kBossTotalFactor));
  c.Send("worldBossMaxRanking", Ranking(c, best, kBossBestFactor));
  c.Send("userWorldBossTotalRanking", OwnPlace(total, kBossTotalFactor));
  c.Send("userWorldBossMaxRanking", OwnPlace(best, kBossBestFactor));
});

// Mika has beaten the player's first two heroes, a minute before the player first looked.
Map Fighter(int64_t level, bool isDead) {
  return Map{{"lv", level}, {"evo", 1}, {"rank", 1}, {"die", isDead ? 1 : 0}};
}
const Command requestPvpHeroLog("requestPvpHeroLog", "", [](Call& c) {
  Map& own = c.account.own;
  // The time is stored at the first request, so later requests show the same battle at the same
  // time.
  if (!own.contains("pvpDefenseTime")) own["pvpDefenseTime"] = Call::Now() - 60000;
  // A mark counts by being there, whatever its value, which is why the battle commands set these
  // entries only when they apply.
  const auto flag = [&](const char* name) { return own.contains(name) ? 1 : 0; };
  // In the defense log the "user" fields hold the attacker and the "enemy" fields the player, so
  // pvpResult 1 is a win for the attacker.
  c.Send("pvpHeroLog",
         Map{{"battleLog", own.contains("pvpAttacks") ? own["pvpAttacks"] : Value(List())},
             {"defenseLog",
              List{Map{{"_id", 1},
                       {"uidUser", kAttacker.uidUser},
                       {"userNick", kAttacker.nickname},
                       {"userGrade", PvpGradeOf(c.world, kAttacker.point)},
                       {"userHero", Map{{"1002", Fighter(kAttacker.level, false)},
                                        {"1003", Fighter(kAttacker.level, true)}}},
                       {"enemyNick", c.Name()},
                       {"enemyGrade", 1},
                       {"enemyHero", Map{{"1001", Fighter(1, true)}, {"1002", Fighter(1, true)}}},
                       {"pvpResult", 1},
                       {"point", 5},
                       {"calcFlag", true},
                       {"start", flag("pvpRevengeStarted")},
                       {"clear", flag("pvpRevengeWon")},
                       {"time", own["pvpDefenseTime"]}}}}});
});
const Command requestRevengePvpHero("requestRevengePvpHero", "uidLog", [](Call& c) {
  Map attacker = Attacker(c.world);
  attacker["uidPvpHeroLog"] = c.Int("uidLog");
  c.Send("revengePvpHero", Map{{"pvp", std::move(attacker)}});
});
const Command setPvpDeck("setPvpDeck", "pvpDeckList", [](Call& c) {
  Map deck;
  // Every slot in use is first set to null, so that a shorter list doesn't leave old heroes
  // behind: with slots 0 to 4 and three new heroes, slots 3 and 4 are sent as null.
  for (const auto& [slot, idHero] : c.User("pvpDeck").AsMap()) deck[slot] = nullptr;
  int32_t slot = 0;
  for (const Value& idHero : c.param.at("pvpDeckList").AsList()) deck[Key(slot++)] = idHero;
  c.ModifyUser(Map{{"pvpDeck", std::move(deck)}});
});

// Who fights for a player of this server or for a rival: his last team of that kind, under each of
// the names.
Map Team(Call& c, DECK_TYPE type, std::initializer_list<const char*> names) {
  // An id that is neither a player's nor a rival's keeps these empty values, so the client still
  // gets a complete answer.
  Value deck = List(), heroes = Map(), cores = Map(), research = Map();
  if (const auto player = c.players->find(c.Int("uidUser")); player != c.players->end()) {
    const Call his(c.world, player->second, c.param);
    deck = At(his.account.own["decks"], {ToInt(type)});
    heroes = his.User("hero"), cores = his.User("core", "inventory");
    research = his.User("researchSkill");
  }
  for (const auto& r : kRivals) {
    if (r.uidUser != c.Int("uidUser")) continue;
    heroes = TeamOf(c.world, r)["hero"];
    // Rivals have no saved deck, so theirs is made from the idHero of each hero in their team.
    for (const auto& [id, hero] : heroes.AsMap()) deck.AsList().push_back(Cell(hero, "idHero"));
  }
  Map team{{"hero", std::move(heroes)}, {"core", std::move(cores)}, {"researchSkill", research}};
  for (const char* name : names) team[name] = deck;
  return team;
}
const Command pvpHeroDeckInfo("pvpHeroDeckInfo", "uidUser", [](Call& c) {
  Map team = Team(c, DECK_TYPE::PVP, {"attackDeck", "defenseDeck"});
  // Team gives the last attack team under both names. For the player himself the real defense is
  // known from pvpDeck, so it replaces that copy.
  if (c.Int("uidUser") == c.account.uidUser) {
    List defence;
    for (const auto& [slot, idHero] : c.User("pvpDeck").AsMap()) defence.push_back(idHero);
    team["defenseDeck"] = std::move(defence);
  }
  c.Send("pvpHeroDeckInfo", std::move(team));
});
const Command arenaDeckInfo("arenaDeckInfo", "uidUser", [](Call& c) {
  c.Send("arenaDeckInfo", Team(c, DECK_TYPE::ARENA, {"deck"}));
});
const Command duelDeckInfo("duelDeckInfo", "uidUser", [](Call& c) {
  c.Send("duelDeckInfo", Team(c, DECK_TYPE::DUEL, {"deck"}));
});
const Command worldBossDeckInfo("worldBossDeckInfo", "uidUser", [](Call& c) {
  c.Send("worldBossDeckInfo", Team(c, DECK_TYPE::WORLDBOSS, {"deck"}));
});

const Command takeWorldBossChest("takeWorldBossChest", "idWorldBossChest", [](Call& c) {
  const int64_t grade = c.Int("idWorldBossChest");
  // The chest's grade is the key of the record, so each grade can be opened once. The record is
  // written before the rewards are given.
  Demand(c.User("worldBossChest", grade).isNull(), Why::Done);
  c.Change({"worldBossChest", grade}, 1);
  Grant(c, Cell(c.world.Row("WorldBossBaseReward", grade), "TreasureChestID"), 1);
  c.Reward("cashRed", 0, CrystalsOfBossChest(grade));
});

}  // namespace
}  // namespace Practice
