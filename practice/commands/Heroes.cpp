/*
 * Carries out the client's requests about a single hero: growth, equipment, costume, inscriptions
 * and recovery, plus an exchange of equipment between two heroes. A command pairs its name and
 * parameter names with a handler, and the handlers read the account through Hero, test conditions
 * with Demand, take costs with Pay and write through Change or c.Change. What Hero returns is a
 * snapshot, so code that needs the state after a write has to call it again. The shared helpers
 * RaiseSkill and Equip do so at their start, which lets the "All" commands call them in a loop.
 */
#include "data/types/SpecialItemID.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Purse.h"
#include "practice/World.h"

// A hero's growth and equipment.
namespace Practice {
namespace {

namespace Item = Tarn::SpecialItemID;

// As it is now: changes of the account don't show in it.
Value Hero(const Call& c, int64_t idHero) {
  Value hero = c.User("hero", idHero);
  // A hero that the account lacks ends the command here, so callers read cells without a test of
  // their own.
  Demand(!hero.isNull());
  return hero;
}
Value Hero(const Call& c) { return Hero(c, c.Int("idHero")); }

// Callers pass just the fields that differ and count on the rest of the hero staying as it is.
void Change(Call& c, int64_t idHero, Map changes) {
  c.Change({"hero", idHero}, std::move(changes));
}
void Change(Call& c, Map changes) { Change(c, c.Int("idHero"), std::move(changes)); }

// Zero stands for an empty slot; rankupHero and Equip both test for it.
int64_t Worn(const Value& hero, const std::string& slot) {
  return Number(At(hero, {"item", slot}));
}

// ----- growth -----

const Command etherLevelUpHero("etherLevelUpHero", "idHero upLevel", [](Call& c) {
  const Value hero = Hero(c);
  // The cap grows with evo: at evo 2 and 10 levels per evo it is 20, so a hero of level 18 may
  // rise by 2 but not by 3. HeroMaxLevel bounds it as well.
  const int64_t level = Cell(hero, "level") + c.Int("upLevel");
  Demand(level <= Cell(hero, "evo") * c.world.Setting("HeroMaxLevelPerEvo") &&
             level <= c.world.Setting("HeroMaxLevel"),
         Why::TooEarly);
  // The table holds the sum of experience up to a level, and ether pays for the gap one to one.
  // With AccumExp 500 and 320 already gained, 180 is due, and exp then becomes 500.
  const int64_t exp = Cell(c.world.Row("HeroExp", level), "AccumExp");
  Pay(c, Item::Ether, exp - Cell(hero, "exp"));
  Change(c, Map{{"level", level}, {"exp", exp}});
});

// The equipment stays with the old rank.
const Command rankupHero("rankupHero", "idHero", [](Call& c) {
  // The loop just gathers zeros. Nothing is written until all six slots have proved full, so one
  // empty slot leaves the hero unchanged.
  Map slots;
  for (int slot = 0; slot < 6; ++slot) {
    Demand(Worn(Hero(c), Key(slot)) != 0, Why::TooEarly);
    slots[Key(slot)] = 0;
  }
  Change(c, Map{{"rank", Cell(Hero(c), "rank") + 1}, {"item", slots}});
});

const Command limitBreakHero("limitBreakHero", "idHero", [](Call& c) {
  const Value hero = Hero(c);
  const int64_t step = Cell(hero, "limitBreak") + 1;
  // The table also sets the limit: when there is no row for the next step, the hero can't go
  // further. Souls are a field of the hero and not an item in stock, so they are compared and
  // subtracted here and not by Pay.
  const Value& cost = c.world.Row("HeroLimitBreak", step);
  Demand(!cost.isNull());
  if (Cell(hero, "soul") < Cell(cost, "Soul")) throw ServerFault{"10102"};
  Pay(c, Item::Ether, Cell(cost, "Ether"));
  Change(c, Map{{"limitBreak", step}, {"soul", Cell(hero, "soul") - Cell(cost, "Soul")}});
});

const Command evoHero("evoHero", "idHero idCore", [](Call& c) {
  const int64_t idCore = c.Int("idCore");
  // This refers to the account's own entry, so it is read only before the core is removed below. A
  // core that is locked or in use by a hero is refused.
  const Value& core = c.User("core", "inventory", idCore);
  Demand(!core.isNull(), Why::Gone);
  Demand(Cell(core, "lockup") == 0 && Cell(core, "useHero") == 0, "10101");
  Demand(Cell(Hero(c), "evo") < c.world.Setting("HeroMaxEvo"), Why::Done);
  // Writing a null takes the core out of the inventory; it is the price of the step.
  c.Change({"core", "inventory", idCore}, Value());
  Change(c, Map{{"evo", Cell(Hero(c), "evo") + 1}});
});

// Raises a skill by one level.
void RaiseSkill(Call& c, int64_t idSkill) {
  // Read anew on each call, so a second call in the same command sees the level that the first one
  // wrote and pays for the one after it.
  const int64_t level = Number(At(Hero(c), {"skill", idSkill})) + 1;
  int64_t index = 0;
  // Costs are listed by index and not by skill. SkillSet turns the skill into its index, then
  // SkillOpen is searched for that index and the new level, and each row that matches is paid.
  for (const auto& [key, row] : c.world.Rows("SkillSet"))
    if (Cell(row, "SkillID") == idSkill) index = Cell(row, "CharSkillIndex");
  for (const auto& [key, row] : c.world.Rows("SkillOpen"))
    if (Cell(row, "SkillIndex") == index && Cell(row, "SkillLevel") == level)
      Pay(c, Cell(row, "CostItemID"), Cell(row, "CostItemVal"));
  c.Change({"hero", c.Int("idHero"), "skill", idSkill}, level);
}
const Command skillUpHero("skillUpHero", "idHero idSkill",
                          [](Call& c) { RaiseSkill(c, c.Int("idSkill")); });
const Command skillUpHeroAll("skillUpHeroAll", "idHero upSkill", [](Call& c) {
  // The map goes from skill to number of levels: an entry "5": 3 raises skill 5 three times, each
  // at its own price.
  for (const auto& [id, levels] : c.param.at("upSkill").AsMap())
    for (int64_t i = 0; i < levels.AsInt(); ++i) RaiseSkill(c, std::stoll(id));
});

// ----- equipment -----

// What was worn goes back to the stock.
void Equip(Call& c, const std::string& slot, int64_t idItem) {
  const int64_t old = Worn(Hero(c), slot);
  // Zero means taking off, which needs no check of role or level and costs nothing.
  if (idItem != 0) {
    const int64_t idChar = Cell(c.world.Row("HeroData", c.Int("idHero")), "CharID");
    const int64_t role = Cell(c.world.Row("CharData", idChar), "Role");
    // RoleFlag has one bit per role, and the shift binds tighter than the &. With a flag of 5,
    // role 2 gives 5 >> 2 = 1 and passes, while role 1 gives 2, whose lowest bit is 0, and fails.
    Demand((Cell(c.world.Row("Equipment", idItem), "RoleFlag") >> role & 1) != 0 &&
               Cell(c.world.Row("ItemBase", idItem), "Level") <= Cell(Hero(c), "level"),
           Why::Closed);
    // One piece leaves the stock here and the old one returns below, so worn and stored pieces
    // together keep their number.
    Pay(c, idItem, 1);
  }
  if (old != 0) Add(c, old, 1);
  c.Change({"hero", c.Int("idHero"), "item", slot}, idItem);
}
const Command equipItem("equipItem", "idHero equipmentSlot idItem",
                        [](Call& c) { Equip(c, Key(c.Int("equipmentSlot")), c.Int("idItem")); });
const Command unequipItem("unequipItem", "idHero equipmentSlot",
                          [](Call& c) { Equip(c, Key(c.Int("equipmentSlot")), 0); });
const Command equipItemAll("equipItemAll", "idHero item", [](Call& c) {
  for (const auto& [slot, idItem] : c.param.at("item").AsMap()) Equip(c, slot, idItem.AsInt());
});

const Command equipSwap("equipSwap", "idSource idTarget", [](Call& c) {
  const auto equipment = [&](int64_t idHero) {
    const Value hero = Hero(c, idHero);
    Map slots;
    for (int slot = 0; slot < 6; ++slot) slots[Key(slot)] = Worn(hero, Key(slot));
    return Map{{"rank", Cell(hero, "rank")}, {"item", slots}};
  };
  const int64_t source = c.Int("idSource"), target = c.Int("idTarget");
  // Both sets are taken before the first write. Read later, the target's own set would already
  // have overwritten the source's. The rank travels with the six slots, since the pieces belong to
  // it.
  const Map ofSource = equipment(source), ofTarget = equipment(target);
  Pay(c, Item::Cash, c.world.Setting("HeroEquipSwapCost"));
  Change(c, source, ofTarget);
  Change(c, target, ofSource);
});

const Command equipCostume("equipCostume", "idHero idCostume",
                           [](Call& c) { Change(c, Map{{"idCostume", c.Int("idCostume")}}); });

// ----- inscriptions -----

void ChangeInscription(Call& c, Map changes) {
  c.Change({"hero", c.Int("idHero"), "inscription", c.Int("slotNum")}, std::move(changes));
}
// One of three fails. Two failures make the next one sure.
void EnchantInscription(Call& c) {
  constexpr int64_t kSure = 100;
  const Value worn = At(Hero(c), {"inscription", c.Int("slotNum")});
  const int64_t mileage = Cell(worn, "mileage");
  // A full mileage skips the roll. From 0, one failure brings 50 and a second 100, so the third
  // attempt works and sets it back to 0.
  const bool works = mileage >= kSure || Roll(c, 3) != 0;
  Pay(c, Item::InscriptionEnchantPaper, 1);
  // The bool counts as 1 or 0, so a failure leaves the enchant level where it was.
  ChangeInscription(c, Map{{"enchant", Cell(worn, "enchant") + works},
                           {"mileage", works ? 0 : mileage + kSure / 2}});
  c.Send("inscriptionEnchant", works);
}
const Command inscriptionEnchant("inscriptionEnchant", "idSearch epNum craftType idHero slotNum",
                                 EnchantInscription);
const Command resetInscriptionEnchant("resetInscriptionEnchant",
                                      "idSearch epNum craftType idHero slotNum",
                                      [](Call& c) { ChangeInscription(c, Map{{"enchant", 0}}); });

const Command recoveryGBBroken("recoveryGBBroken", "idHero", [](Call& c) {
  // The setting is in minutes and times are in milliseconds: 30 becomes 1,800,000 after
  // brokenTime. Payment comes before the time is cleared, as the price is worked out from it.
  PayToFinish(c, Cell(Hero(c), "brokenTime") + c.world.Setting("GBHeroCoolTime") * 60'000,
              "InstantCompleteCostOnHeroCoolTime");
  Change(c, Map{{"brokenTime", 0}});
});

}  // namespace
}  // namespace Practice
