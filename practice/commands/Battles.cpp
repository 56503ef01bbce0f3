/*
 * Handles the start and the end of battles: each command ties a name and its parameter names to a
 * handler that works on a Call. Start handlers check cards, seasons or free tries and take the
 * price; result handlers turn what the client reports into counters, rewards and changes of the
 * card. The two halves meet only in the player's data, such as the card's clear mark, which
 * DemandCard reads and ChangeCard writes. Both hero PvP results call LogAttack before EndPvp,
 * because the log takes the player's grade from his points before the battle.
 */
#include <algorithm>

#include "data/types/DeckTypes.h"
#include "data/types/ServerError.h"
#include "data/types/SpecialItemID.h"
#include "framework/Json.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Rivals.h"
#include "practice/Seasons.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::ARENADUEL_TYPE;

// A card passes if clear is absent, null or false, so a battle that was lost or left unfinished
// can be started again. The pointer looks into the local copy of the card and must not outlive it.
void DemandCard(Call& c) {
  const Value card = Card(c, c.Int("epNum"));
  const Value* clear = card.Find("clear");
  Demand(!clear || clear->isNull() || !clear->AsBool(), Why::Done);
}
// Only the end of the season is compared, and it is exclusive: at the very moment of "to" the
// season is already over. Table and type together choose the season.
void DemandSeason(const Call& c, const char* table, ARENADUEL_TYPE type, const char* why) {
  const int64_t now = Call::Now();
  Demand(now < c.world.calendar.Present(table, now, ToInt(type)).to, why);
}

const Command startBattle("startBattle", "idSearch epNum", DemandCard);
const Command startPvpHero("startPvpHero", "idSearch epNum", DemandCard);
const Command startWorldBoss("startWorldBoss", "idSearch epNum", [](Call& c) {
  DemandCard(c);
  DemandSeason(c, "WorldBossSeason", ARENADUEL_TYPE::NONE,
               Tarn::ServerError::NOT_WORLD_BOSS_SEASON);
  constexpr int32_t kToken = Tarn::SpecialItemID::WorldBossToken;
  // One token pays for one battle. Without a token record, or with a count of 0, the price is the
  // cash amount from the settings instead.
  const Value& tokens = c.User("item", kToken);
  if (!tokens.isNull() && tokens.AsInt() > 0)
    Pay(c, kToken, 1);
  else
    Pay(c, Tarn::SpecialItemID::Cash, c.world.Setting("WorldBossTokenCash"));
});
const Command subdueStart("subdueStart", "idSearch epNum", DemandCard);
// Leaves a mark that requestPvpHeroLog later reports as "start" in the defense log.
const Command startRevengePvpHero("startRevengePvpHero", "uidLog",
                                  [](Call& c) { c.account.own["pvpRevengeStarted"] = true; });

// Some duels a day are free. Enough of them earn the reward of the day.
const Command duelRequest("duelRequest", "isCash idHeros", [](Call& c) {
  DemandSeason(c, "ArenaDuelSeason", ARENADUEL_TYPE::DUEL, Why::Closed);
  // Days are compared, not hours: the first duel of a new day starts again from the full number of
  // free duels and a reward count of 0.
  const bool isToday = Call::Day(Number(c.User("duelMatchTime"))) == Call::Day(Call::Now());
  const int64_t idOpponent = OpponentIn(c, "DummyDuel");
  Demand(idOpponent != 0, Why::Gone);
  int64_t left =
      isToday ? Number(c.User("duelDailyRemainCount")) : c.world.Setting("DuelDailyMaxCount");
  // A paid duel leaves the free ones untouched. Otherwise the old value is tested and then
  // lowered: with 1 left the duel goes on and 0 is stored, with 0 left the request fails before
  // anything is written.
  if (c.Int("isCash"))
    Pay(c, Tarn::SpecialItemID::Cash, c.world.Setting("DuelAttendCash"));
  else if (left-- < 1)
    throw ServerFault{"38005"};
  // The match time tells which day both counts belong to, so the three have to be written
  // together. Paid duels count towards the daily reward, too.
  c.ModifyUser(
      Map{{"duelMatchTime", Call::Now()},
          {"duelDailyRemainCount", left},
          {"duelDailyRewardCount", (isToday ? Number(c.User("duelDailyRewardCount")) : 0) + 1}});
  c.Send("duelDummy", Map{{"idDummy", Key(idOpponent)}});
});
// The player's team as his opponent's client wants it. Heroes know their places.
Value ArenaTeam(const Call& c) {
  // Heroes are keyed by id, so their order in the team would be lost without the index. The place
  // moves on even for ids the player has no hero for: of 5, 0, 7 with no hero 0, hero 5 gets index
  // 0 and hero 7 gets index 2.
  Map heroes;
  int64_t place = 0;
  for (const Value& id : c.param.at("idHeros").AsList()) {
    if (const Value& hero = c.User("hero", ZU::Util::TextOf(id)); !hero.isNull()) {
      Map& his = (heroes[ZU::Util::TextOf(id)] = hero).AsMap();
      his["index"] = place;
    }
    ++place;
  }
  return Map{{"uidUser", c.account.uidUser},
             {"nickname", c.Name()},
             {"level", c.User("level")},
             {"grade", Cell(ArenaGrade(c), "Grade")},
             {"hero", std::move(heroes)},
             {"core", c.User("core", "inventory")},
             {"researchSkill", c.User("researchSkill")}};
}
const Command arenaMatchEnter("arenaMatchEnter", "idHeros saveDeck", [](Call& c) {
  DemandSeason(c, "ArenaDuelSeason", ARENADUEL_TYPE::ARENA, Why::Closed);
  c.account.own["arenaTeam"] = ArenaTeam(c);
  const std::string& address = c.world.address;
  // The address must have the form host:port. It is split at the first colon, so "play:7000"
  // becomes host "play" and port "7000", both as text.
  const size_t colon = address.find(':');
  c.Send(
      "arenaHostInfo",
      Map{{"host", address.substr(0, colon)}, {"port", address.substr(colon + 1)}, {"seqRoom", 1}});
});
const Command requestArenaBot("requestArenaBot", "", [](Call& c) {
  const int64_t idOpponent = OpponentIn(c, "DummyArena");
  Demand(idOpponent != 0, Why::Gone);
  c.Change({"arenaBot", "dummyKey"}, idOpponent);
});

// ----- results -----

void ChangeCard(Call& c, Map changes) {
  // The card is found by idSearch and epNum of the request, so only commands that take both
  // parameters can use this.
  c.Change({"area", c.Int("idSearch"), "eps", c.Int("epNum")}, std::move(changes));
}

// Points that are told on their own; never below 0. Each new grade pays once.
void EndPvp(Call& c, bool isWin, int64_t gain) {
  // The old points are kept as a copy, since the entry itself is overwritten two lines below and
  // the difference is needed after that.
  const Value before = c.account.own["pvpHeroPoint"];
  const int64_t now = std::max<int64_t>(Number(before) + gain, 0);
  c.account.own["pvpHeroPoint"] = now;
  c.Send("pvpHeroPoint", now);
  // Tells the real change, not the gain asked for: 3 points and a gain of -5 end at 0 and are told
  // as -3. A defeat at 0 points tells no change.
  if (now != Number(before)) c.Reward("pvpHeroPoint", 1, now - Number(before));
  const auto count = [&](const char* name) { return Number(c.User(name)); };
  // isWin counts as 0 or 1. A defeat ends the winning streak, while the total adds up gains only
  // and the maximum never drops.
  c.ModifyUser(Map{
      {"pvpHeroMatchCount", count("pvpHeroMatchCount") + 1},
      {"pvpHeroWinCount", count("pvpHeroWinCount") + isWin},
      {"pvpHeroSuccessiveWinCount", isWin ? count("pvpHeroSuccessiveWinCount") + 1 : int64_t{0}},
      {"pvpHeroTotalPoint", count("pvpHeroTotalPoint") + std::max<int64_t>(gain, 0)},
      {"pvpHeroMaxPoint", std::max(count("pvpHeroMaxPoint"), now)}});
  // The loop starts above the highest grade ever reached, not above the present one, so falling
  // back and rising again pays nothing. If one battle passes the thresholds of grades 3 and 4,
  // both are paid. It ends at the first grade that is missing in the table or needs more points.
  for (int64_t grade = count("pvpHeroMaxGrade") + 1;; ++grade) {
    const Value& row = c.world.Row("PvpGrade", grade);
    if (row.isNull() || Cell(row, "AccumPoint") > now) break;
    c.ModifyUser(Map{{"pvpHeroMaxGrade", grade}});
    Mail(c, Tarn::SpecialItemID::Cash, Cell(row, "Cash"), "Hero PvP: a new grade");
    Mail(c, Tarn::SpecialItemID::Gold, Cell(row, "Gold"), "Hero PvP: a new grade");
  }
}

// What the player has attacked, for the log, and who of either side has fallen.
void LogAttack(Call& c, const Value& opponent, const Value& own, const Value& his, bool isWin,
               int64_t point) {
  // The first map gives a death mark per hero id, the second the heroes themselves. Ids without a
  // hero are left out of the log.
  const auto team = [](const Value& fallen, const Value& heroes) {
    Map fighters;
    for (const auto& [id, isDead] : fallen.AsMap())
      if (const Value* hero = heroes.Find(id))
        fighters[id] = Map{{"lv", Cell(*hero, "level")},
                           {"evo", Cell(*hero, "evo")},
                           {"rank", Cell(*hero, "rank")},
                           {"die", isDead}};
    return fighters;
  };
  Value& log = c.account.own["pvpAttacks"];
  if (!log.isList()) log = List();
  // Ids follow the length of the list before the entry is added: the first attack gets 100, the
  // next 101. This relies on entries not being removed. The opponent must have a nickname and a
  // hero map, as both are read without a check.
  log.AsList().push_back(
      Map{{"_id", 100 + std::ssize(log.AsList())},
          {"userNick", c.Name()},
          {"userGrade", PvpGradeOf(c.world, Number(c.account.own["pvpHeroPoint"]))},
          {"userHero", team(own, c.User("hero"))},
          {"enemyNick", *opponent.Find("nickname")},
          {"enemyGrade", Cell(opponent, "grade")},
          {"enemyHero", team(his, *opponent.Find("hero"))},
          {"pvpResult", isWin ? 1 : 0},
          {"point", point},
          {"time", Call::Now()}});
}

const Command resultBaseRaid("resultBaseRaid", "idSearch epNum hpPercent saveDeck", [](Call& c) {
  const Value card = Card(c, c.Int("epNum"));
  const Value* raid = card.Find("baseRaid");
  const bool isWin = RewardRaid(c, raid ? *raid : Value());
  // Attacking ends the player's own shield: one that would last until 5000 is cut to 1000 if it is
  // 1000 now, while one that ended at 800 keeps its time.
  c.ChangeBase({"raidShieldTime"}, std::min(Number(c.Base("raidShieldTime")), Call::Now()));
  c.ModifyUser(Map{{"pvpBaseWinCount", Number(c.User("pvpBaseWinCount")) + isWin}});
  ChangeCard(c, {{"clear", true}});
});
const Command resultWorldBoss(
    "resultWorldBoss", "idSearch epNum damage idHeros damageLog saveDeck", [](Call& c) {
      const int64_t damage = c.Int("damage");
      // The total adds up all battles and the maximum keeps the best one; worldBossRanking ranks
      // the player by each of them. The card isn't marked as cleared here.
      c.ModifyUser(
          Map{{"worldBossCount", Number(c.User("worldBossCount")) + 1},
              {"worldBossTotalDamage", Number(c.User("worldBossTotalDamage")) + damage},
              {"worldBossMaxDamage", std::max(Number(c.User("worldBossMaxDamage")), damage)}});
    });
const Command subdueResult("subdueResult", "idSearch epNum hp maxHp", [](Call& c) {
  const bool isBeaten = c.Int("hp") <= 0;
  // The remaining hp is stored on the card even if the enemy survives. The card stays open for
  // subdueStart until a result reports hp of 0 or less, and only that result goes on to the
  // rewards.
  ChangeCard(c, {{"hp", c.Int("hp")}, {"maxHp", c.Int("maxHp")}, {"clear", isBeaten}});
  if (!isBeaten) return;
  Grant(c, Tarn::SpecialItemID::Gold, 3000);
  Grant(c, Tarn::SpecialItemID::Ether, 300);
  Grant(c, 8002, 1);  // a core
});
const Command resultPvpHero("resultPvpHero",
                            "idSearch epNum battleResult damage damagePure userPvpHeroList "
                            "enemyPvpHeroList saveDeck",
                            [](Call& c) {
                              const bool isWin = c.Int("battleResult") != 0;
                              const int64_t point = isWin ? 10 : -5;
                              const Value card = Card(c, c.Int("epNum"));
                              if (const Value* opponent = card.Find("pvp"))
                                LogAttack(c, *opponent, c.param.at("userPvpHeroList"),
                                          c.param.at("enemyPvpHeroList"), isWin, point);
                              EndPvp(c, isWin, point);
                              // Only a win closes the card, so after a defeat the same opponent
                              // can be attacked again.
                              if (isWin) ChangeCard(c, {{"clear", true}});
                            });
// Who has fallen isn't told: all who have lost.
void EndRevenge(Call& c) {
  const bool isWin = c.Int("battleResult") != 0;
  // Unlike a normal attack, a lost revenge costs no points.
  const int64_t point = isWin ? 10 : 0;
  const Value opponent = Attacker(c.world);
  // Builds the maps that LogAttack expects, hero id to death mark. On a win all of the player's
  // heroes get 0 and all of the opponent's get 1, on a defeat the other way round.
  Map own, his;
  for (const Value& id : c.param.at("userPvpHeroList").AsList())
    own[ZU::Util::TextOf(id)] = isWin ? 0 : 1;
  for (const auto& [id, _] : opponent.Find("hero")->AsMap()) his[id] = isWin ? 1 : 0;
  LogAttack(c, opponent, own, his, isWin, point);
  if (isWin) c.account.own["pvpRevengeWon"] = true;
  EndPvp(c, isWin, point);
}
const Command resultRevengePvpHero("resultRevengePvpHero",
                                   "uidLog battleResult damage damagePure userPvpHeroList saveDeck",
                                   EndRevenge);
// 2 for a win, 1 for a draw.
const Command duelResult("duelResult", "result damage damagePure saveDeck", [](Call& c) {
  // A win gives 10 duel points and 10 cashRed, a draw 5 of each and a defeat 0.
  c.Reward("duelPoint", 0, c.Int("result") * 5);
  c.Reward("cashRed", 0, c.Int("result") * 5);
});

}  // namespace
}  // namespace Practice
