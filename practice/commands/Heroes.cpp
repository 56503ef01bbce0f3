#include "practice/GameServer.h"

namespace Practice {
namespace {

// Raises a number of the hero's record by one, or by the named parameter.
void Raise(Call& c, const char* member, int64_t by = 1) {
  const std::string id = std::to_string(c.Int("idHero"));
  const Value& hero = c.User("hero", id);
  if (hero.isNull()) throw std::runtime_error("the player has no hero " + id);
  const Value* now = hero.Find(member);
  c.ModifyUser(Map{{"hero", Map{{id, Map{{member, (now ? now->AsInt() : 0) + by}}}}}});
}

const Command rankupHero("rankupHero", "idHero", [](Call& c) { Raise(c, "rank"); });
const Command limitBreakHero("limitBreakHero", "idHero", [](Call& c) { Raise(c, "limitBreak"); });
const Command etherLevelUpHero("etherLevelUpHero", "idHero upLevel",
                               [](Call& c) { Raise(c, "level", c.Int("upLevel")); });
const Command evoHero("evoHero", "idHero idCore", [](Call& c) { Raise(c, "evo"); });
const Command skillUpHero("skillUpHero", "idHero idSkill");
const Command skillUpHeroAll("skillUpHeroAll", "idHero upSkill");
const Command equipItem("equipItem", "idHero equipmentSlot idItem");
const Command unequipItem("unequipItem", "idHero equipmentSlot");
const Command equipItemAll("equipItemAll", "idHero item");
const Command equipSwap("equipSwap", "idSource idTarget");
const Command equipCostume("equipCostume", "idHero idCostume");
const Command inscriptionEnchant("inscriptionEnchant", "idSearch epNum craftType idHero slotNum",
                                 [](Call& c) { c.Send("inscriptionEnchant", true); });
const Command resetInscriptionEnchant("resetInscriptionEnchant",
                                      "idSearch epNum craftType idHero slotNum",
                                      [](Call& c) { c.Send("inscriptionEnchant", true); });
const Command recoveryGBBroken("recoveryGBBroken", "idHero");

const Command useItem("useItem", "idItem", [](Call& c) { c.Reward("item", c.Int("idItem"), -1); });

}  // namespace
}  // namespace Practice
