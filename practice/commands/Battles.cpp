#include <algorithm>

#include "data/types/SpecialItemID.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/World.h"

namespace Practice {
namespace {

const Command startBattle("startBattle", "idSearch epNum");
const Command startPvpHero("startPvpHero", "idSearch epNum");
const Command startWorldBoss("startWorldBoss", "idSearch epNum", [](Call& c) {
  constexpr int32_t kToken = Tarn::SpecialItemID::WorldBossToken;
  const Value& tokens = c.User("item", std::to_string(kToken));
  if (!tokens.isNull() && tokens.AsInt() > 0)
    Pay(c, kToken, 1);
  else
    Pay(c, Tarn::SpecialItemID::Cash, c.world.Setting("WorldBossTokenCash"));
});
const Command subdueStart("subdueStart", "idSearch epNum");
const Command startRevengePvpHero("startRevengePvpHero", "uidLog",
                                  [](Call& c) { c.account.own["pvpRevengeStarted"] = true; });

// Some duels a day are free. Enough of them earn the reward of the day.
const Command duelRequest("duelRequest", "isCash idHeros", [](Call& c) {
  constexpr int64_t kDay = 86400000;
  const bool isToday = Number(c.User("duelMatchTime")) / kDay == Call::Now() / kDay;
  int64_t left =
      isToday ? Number(c.User("duelDailyRemainCount")) : c.world.Setting("DuelDailyMaxCount");
  if (c.Int("isCash"))
    Pay(c, Tarn::SpecialItemID::Cash, c.world.Setting("DuelAttendCash"));
  else if (left-- < 1)
    throw ServerFault{"38005"};
  c.ModifyUser(
      Map{{"duelMatchTime", Call::Now()},
          {"duelDailyRemainCount", left},
          {"duelDailyRewardCount", (isToday ? Number(c.User("duelDailyRewardCount")) : 0) + 1}});
  c.Send("duelDummy", Map{{"idDummy", "1"}});
});
const Command arenaMatchEnter("arenaMatchEnter", "idHeros saveDeck", [](Call& c) {
  const std::string& address = c.world.address;
  const size_t colon = address.find(':');
  c.Send(
      "arenaHostInfo",
      Map{{"host", address.substr(0, colon)}, {"port", address.substr(colon + 1)}, {"seqRoom", 1}});
});
const Command requestArenaBot("requestArenaBot", "", [](Call& c) {
  c.ModifyUser(Map{{"arenaBot", Map{{"dummyKey", 1}}}});
});

// ----- results -----

void ChangeCard(Call& c, Map changes) {
  c.ModifyUser(Map{
      {"area", Map{{std::to_string(c.Int("idSearch")),
                    Map{{"eps", Map{{std::to_string(c.Int("epNum")), std::move(changes)}}}}}}}});
}

// Points that are told on their own; never below 0.
void AddPvpPoint(Call& c, int64_t gain) {
  Value& point = c.account.own["pvpHeroPoint"];
  const int64_t before = Number(point), now = std::max<int64_t>(before + gain, 0);
  point = now;
  c.Send("pvpHeroPoint", now);
  if (now != before) c.Reward("pvpHeroPoint", 1, now - before);
}

const Command resultBaseRaid("resultBaseRaid", "idSearch epNum hpPercent saveDeck", [](Call& c) {
  RewardRaid(c);
  ChangeCard(c, {{"clear", true}});
});
const Command resultWorldBoss(
    "resultWorldBoss", "idSearch epNum damage idHeros damageLog saveDeck", [](Call& c) {
      const int64_t damage = c.Int("damage");
      c.ModifyUser(
          Map{{"worldBossCount", Number(c.User("worldBossCount")) + 1},
              {"worldBossTotalDamage", Number(c.User("worldBossTotalDamage")) + damage},
              {"worldBossMaxDamage", std::max(Number(c.User("worldBossMaxDamage")), damage)}});
    });
const Command subdueResult("subdueResult", "idSearch epNum hp maxHp", [](Call& c) {
  ChangeCard(c, {{"hp", c.Int("hp")}, {"maxHp", c.Int("maxHp")}, {"clear", c.Int("hp") <= 0}});
});
const Command resultPvpHero("resultPvpHero",
                            "idSearch epNum battleResult damage damagePure userPvpHeroList "
                            "enemyPvpHeroList saveDeck",
                            [](Call& c) {
                              const bool isWin = c.Int("battleResult") != 0;
                              AddPvpPoint(c, isWin ? 10 : -5);
                              if (isWin) ChangeCard(c, {{"clear", true}});
                            });
const Command resultRevengePvpHero("resultRevengePvpHero",
                                   "uidLog battleResult damage damagePure userPvpHeroList saveDeck",
                                   [](Call& c) {
                                     const bool isWin = c.Int("battleResult") != 0;
                                     if (isWin) c.account.own["pvpRevengeWon"] = true;
                                     AddPvpPoint(c, isWin ? 10 : 0);
                                   });
// 2 for a win, 1 for a draw.
const Command duelResult("duelResult", "result damage damagePure saveDeck", [](Call& c) {
  c.Reward("duelPoint", 0, c.Int("result") * 5);
  c.Reward("cashRed", 0, c.Int("result") * 5);
});

}  // namespace
}  // namespace Practice
