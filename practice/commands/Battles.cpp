#include "practice/GameServer.h"
#include "practice/World.h"

namespace Practice {
namespace {

const Command startBattle("startBattle", "idSearch epNum");
const Command startPvpHero("startPvpHero", "idSearch epNum");
const Command startWorldBoss("startWorldBoss", "idSearch epNum");
const Command subdueStart("subdueStart", "idSearch epNum");
const Command startRevengePvpHero("startRevengePvpHero", "uidLog");
const Command startRevengeRaid("startRevengeRaid", "uidBaseRaid");
const Command startGuildBattle("startGuildBattle", "gid targetGid idSlot heroList");
const Command duelRequest("duelRequest", "isCash idHeros",
                          [](Call& c) { c.Send("duelDummy", Map{{"idDummy", "1"}}); });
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

const Command resultBaseRaid("resultBaseRaid", "idSearch epNum hpPercent saveDeck");
const Command resultRevengeRaid("resultRevengeRaid", "hpPercent saveDeck");
const Command resultWorldBoss("resultWorldBoss",
                              "idSearch epNum damage idHeros damageLog saveDeck");
const Command resultGuildBattle("resultGuildBattle", "gid targetGid idSlot damage saveDeck");
const Command subdueResult("subdueResult", "idSearch epNum hp maxHp");
const Command resultPvpHero("resultPvpHero",
                            "idSearch epNum battleResult damage damagePure userPvpHeroList "
                            "enemyPvpHeroList saveDeck",
                            [](Call& c) {
                              c.Send("pvpHeroPoint", c.Int("battleResult") ? 10 : 0);
                            });
const Command resultRevengePvpHero("resultRevengePvpHero",
                                   "uidLog battleResult damage damagePure userPvpHeroList saveDeck",
                                   [](Call& c) { c.Send("pvpHeroPoint", 0); });
const Command duelResult("duelResult", "result damage damagePure saveDeck");
const Command resultArenaBot("resultArenaBot", "result");

}  // namespace
}  // namespace Practice
