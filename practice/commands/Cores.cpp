// Cores and items: worn, worked on, made and sold.
#include <algorithm>
#include <cmath>

#include "data/types/CoreTypes.h"
#include "data/types/ItemTypes.h"
#include "data/types/SpecialItemID.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Purse.h"
#include "practice/World.h"

namespace Practice {
namespace {

namespace Item = Tarn::SpecialItemID;

// ----- records -----

const Value& Core(Call& c, int64_t id) {
  // Refuses ids the player doesn't have, so callers can read the core without a check of their
  // own. The result is a reference: callers that still need a core after removing it take a copy
  // first, as synthesizeCore does.
  const Value& core = c.User("core", "inventory", id);
  Demand(!core.isNull());
  return core;
}
// Changes name only the fields that are to be different, and the others stay. An empty value in
// place of a map removes the core, as Remove does.
void ModifyCore(Call& c, int64_t id, Value changes) {
  c.Change({"core", "inventory", id}, std::move(changes));
}
const Value& RowOf(Call& c, const Value& core) {
  return c.world.Row("Core", Cell(core, "idDtCore"));
}

// Of a core that is used up or sold.
void Remove(Call& c, int64_t id) {
  const Value& core = Core(c, id);
  // Locked cores and cores that a hero wears are refused here, so every command that uses up cores
  // through Remove respects both. Evolve goes round this on purpose for one type of rule.
  if (Cell(core, "lockup") != 0 || Cell(core, "useHero") != 0) throw ServerFault{"10101"};
  ModifyCore(c, id, {});
}

// A worn core is recorded twice, in the hero's slot and in the core's useHero, and both have to
// agree. Changing a slot from core 7 to core 9 sets useHero of 7 to 0, useHero of 9 to the hero
// and the slot to 9. An idCore of 0 empties the slot. A core that is still worn in another slot is
// refused.
void Wear(Call& c, int64_t idHero, const std::string& slot, int64_t idCore) {
  if (const int64_t old = Number(c.User("hero", idHero, "core", slot)); old == idCore)
    return;
  else if (old != 0)
    ModifyCore(c, old, Map{{"useHero", 0}});
  if (idCore != 0) {
    Demand(Cell(Core(c, idCore), "useHero") == 0);
    ModifyCore(c, idCore, Map{{"useHero", idHero}});
  }
  c.Change({"hero", idHero, "core", slot}, idCore);
}

// ----- cores that heroes wear -----

const Command equipCore("equipCore", "idHero idCore idSlot", [](Call& c) {
  Wear(c, c.Int("idHero"), Key(c.Int("idSlot")), c.Int("idCore"));
});
const Command cancelEquipCore("cancelEquipCore", "idHero idSlot",
                              [](Call& c) { Wear(c, c.Int("idHero"), Key(c.Int("idSlot")), 0); });
const Command setHeroCores("setHeroCores", "idHero core", [](Call& c) {
  for (const auto& [slot, id] : c.param.at("core").AsMap())
    Wear(c, c.Int("idHero"), slot, id.AsInt());
});

void TakeOff(Call& c, int64_t idCore) {
  const int64_t idHero = Cell(Core(c, idCore), "useHero");
  if (idHero == 0) return;
  // Works on a copy of the slots, because Wear changes the hero's slots while the loop runs.
  const Map worn = c.User("hero", idHero, "core").AsMap();
  for (const auto& [slot, id] : worn)
    if (Number(id) == idCore) Wear(c, idHero, slot, 0);
}

void Lock(Call& c, int32_t lockup) {
  // Called for its check only, so that no lockup is written for a core the player doesn't have.
  Core(c, c.Int("idCore"));
  ModifyCore(c, c.Int("idCore"), Map{{"lockup", lockup}});
}
const Command lockCore("lockCore", "idCore", [](Call& c) { Lock(c, 1); });
const Command unlockCore("unlockCore", "idCore", [](Call& c) { Lock(c, 0); });

// ----- enchantment -----

const Value& EnchantRule(Call& c, const Value& base, int64_t level, const Value& material) {
  // The function returns a reference, so the empty value for "no rule fits" has to outlive the
  // call.
  static const Value none;
  const auto isWithin = [](const Value& row, const std::string& range, int64_t value) {
    // Both ends belong to the range: Begin 3 and End 5 accept 3, 4 and 5.
    return value >= Cell(row, range + "Begin") && value <= Cell(row, range + "End");
  };
  // Evo has to match exactly for both cores, while enchantment and rank only have to lie within
  // the row's ranges. The first row that fits is taken.
  for (const auto& [_, row] : c.world.Rows("CoreEnchant"))
    if (Cell(row, "BaseEvo") == Cell(base, "evo") &&
        Cell(row, "MaterialEvo") == Cell(material, "evo") && isWithin(row, "BaseEnchant", level) &&
        isWithin(row, "BaseRank", Cell(base, "rank")) &&
        isWithin(row, "MaterialEnchant", Cell(material, "enchant")) &&
        isWithin(row, "MaterialRank", Cell(material, "rank")))
      return row;
  return none;
}

// All stats of the core get better by a level.
void RaiseStats(Call& c, int64_t idCore) {
  const Value* stats = Core(c, idCore).Find("option");
  if (!stats) return;
  Map better;
  // Only lv is written for each stat, so its id stays as it is. Cores without stats have already
  // been left alone above.
  for (const auto& [index, stat] : stats->AsMap())
    better[index] = Map{{"lv", Cell(stat, "lv") + 1}};
  ModifyCore(c, idCore, Map{{"option", std::move(better)}});
}

// What fails adds to the chance of the next material.
const Command enchantCore("enchantCore", "baseCore materialCore", [](Call& c) {
  const int64_t idBase = c.Int("baseCore"), most = c.world.Setting("CoreMaxEnchantLevel");
  const int64_t idCost = c.world.Setting("CoreEnchantCostItemID");
  List results;
  for (const Value& id : c.param.at("materialCore").AsList()) {
    // The core is read again for each material, since the one before may have changed its level
    // and bonus.
    const Value& base = Core(c, idBase);
    const int64_t level = Cell(base, "enchant");
    // The rule is that of the level to be reached, held at the highest level so that a core
    // already there still finds one.
    const Value& rule = EnchantRule(c, base, std::min(level + 1, most), Core(c, id.AsInt()));
    const int64_t cost = Cell(rule, "CostItemVal");
    const double bonus = Share(base, "enchantBonusRate");
    const double chance = Share(rule, "SuccessRate") + bonus;
    // With a SuccessRate of 0.3 and a saved bonus of 0.1, a roll below 40 out of 100 works. At the
    // highest level it fails without a roll.
    const bool works = level < most && static_cast<double>(Roll(c, 100)) < 100 * chance;
    Pay(c, idCost, cost);
    Remove(c, id.AsInt());
    if (works) RaiseStats(c, idBase);
    // Success raises the level by 1 and sets the saved bonus back to 0. Failure keeps the level
    // and adds the rule's BonusRate, up to 1 at most: 0.95 and 0.1 become 1, which makes the next
    // try certain.
    ModifyCore(
        c, idBase,
        Map{{"enchant", level + works},
            {"enchantBonusRate", works ? 0 : std::min(bonus + Share(rule, "BonusRate"), 1.)}});
    results.push_back(Map{{"flag", works ? 1 : 0}, {"costItemID", idCost}, {"costItemVal", cost}});
  }
  c.Send("coreEnchant", std::move(results));
});

// ----- evolution, synthesis, decomposition -----

void Evolve(Call& c) {
  const int64_t idBase = c.Int("baseCore");
  const Value& materials = c.param.at("materialCore");
  // The client may send a list or a single id. Of a list only the first core is used.
  const int64_t idMaterial =
      materials.isList() ? materials.AsList().at(0).AsInt() : materials.AsInt();
  const int64_t evo = Cell(Core(c, idBase), "evo"), rank = Cell(Core(c, idBase), "rank");
  // The rule is kept under the evo to be reached. It is demanded even when only the rank will
  // rise, so the table needs a row above CoreMaxEvo as well.
  const Value& rule = c.world.Row("CoreEvo", evo + 1);
  Demand(idMaterial != idBase && !rule.isNull() &&
         Cell(Core(c, idMaterial), "evo") == Cell(rule, "RequiredEvo"));
  Pay(c, Cell(rule, "CostItemID"), Cell(rule, "CostItemVal"));
  if (Tarn::CORE_EVO_REQUIRED_TYPE::SELF == Cell(rule, "RequiredType")) {
    // Only the same hero's cores will do, so players can choose locked and worn ones, too.
    TakeOff(c, idMaterial);
    ModifyCore(c, idMaterial, {});
  } else {
    Remove(c, idMaterial);
  }
  // From the highest evo on, the same material raises the rank instead. If CoreMaxEvo is 5, a core
  // with evo 5 and rank 1 gets rank 2. This way returns early, so only a step in evo reaches
  // AddCoreStat.
  if (evo >= c.world.Setting("CoreMaxEvo")) {
    Demand(rank < c.world.Setting("CoreMaxRank"), Why::Done);
    return ModifyCore(c, idBase, Map{{"rank", rank + 1}});
  }
  ModifyCore(c, idBase, Map{{"evo", evo + 1}});
  AddCoreStat(c, idBase);
}
const Command evoCore("evoCore", "baseCore materialCore", Evolve);
const Command inheritEvoCore("inheritEvoCore", "baseCore materialCore", Evolve);
const Command randomEvoCore("randomEvoCore", "baseCore materialCore", Evolve);

bool IsUnique(const Value& row) { return Tarn::CORE_TYPE::UNIQUE == Cell(row, "CoreType"); }
// What the core adds to the chance of a unique one.
double UniqueRate(Call& c, const Value& core) {
  const Value& row = c.world.Row("CoreSynthesis", Cell(core, "evo"));
  // Rank and enchantment count once per level. With EvoBonus 0.05, RankBonus 0.01, rank 2,
  // EnchantBonus 0.005 and enchantment 4 the rate is 0.05 + 0.02 + 0.02 = 0.09, before the extra
  // for a unique core.
  return Share(row, "EvoBonus") + Share(row, "RankBonus") * Share(core, "rank") +
         Share(row, "EnchantBonus") * Share(core, "enchant") +
         (IsUnique(RowOf(c, core)) ? Share(row, "UniqueBonus") : 0);
}
const Command synthesizeCore("synthesizeCore", "baseCore materialCore", [](Call& c) {
  const int64_t idBase = c.Int("baseCore"), idMaterial = c.Int("materialCore");
  // Copies, because evo, rank and enchantment are still needed after both cores have been removed.
  const Value base = Core(c, idBase), material = Core(c, idMaterial);
  const int64_t evo = Cell(base, "evo");
  Demand(evo == Cell(material, "evo"));
  Pay(c, Item::Gold, Cell(c.world.Row("CoreSynthesis", evo), "Cost"));
  Remove(c, idBase);
  Remove(c, idMaterial);
  const double rate = UniqueRate(c, base) + UniqueRate(c, material);
  // The rates of both cores add up: twice 0.09 means that a roll below 180 out of 1000 gives a
  // unique core.
  const bool isUnique = static_cast<double>(Roll(c, 1000)) < 1000 * rate;
  std::vector<int64_t> all;
  // The roll has already settled the kind, so only cores of that kind go into the draw, each with
  // the same chance. The table has to hold at least one of either kind, since at() throws on an
  // empty list.
  for (const auto& [id, row] : c.world.Rows("Core"))
    if (Cell(row, "IsSynthesis") != 0 && IsUnique(row) == isUnique) all.push_back(std::stoll(id));
  // The new core keeps the common evo and gets the better of the two ranks, so ranks 1 and 3 give
  // 3. The enchantment only counted towards the chance and isn't passed on.
  GrantCore(c, all.at(static_cast<size_t>(Roll(c, std::ssize(all)))), evo,
            std::max(Cell(base, "rank"), Cell(material, "rank")));
});

const Command decomposeCore("decomposeCore", "baseCore", [](Call& c) {
  constexpr int64_t kSmeltStone = 60;
  // Evo is read before the core is removed, as it sets the number of stones: evo 3 gives 3.
  const int64_t evo = Cell(Core(c, c.Int("baseCore")), "evo");
  Remove(c, c.Int("baseCore"));
  c.Reward("item", kSmeltStone, evo);
});

// A mighty core becomes an element of every race, others that of their own.
const Command changeOldCore("changeOldCore", "idCore", [](Call& c) {
  const Value core = Core(c, c.Int("idCore"));
  const bool isMighty = Tarn::CORE_TYPE::MIGHTY == Cell(RowOf(c, core), "CoreType");
  const int64_t race = Cell(c.world.Row("CharData", Cell(RowOf(c, core), "CharID")), "Race");
  Remove(c, c.Int("idCore"));
  for (const auto& [id, item] : c.world.Rows("ItemBase"))
    if (Tarn::ITEM_TYPE::EVOELEMENT_MATERIAL == Cell(item, "Type") &&
        (isMighty || Cell(item, "Val0") == race) && Cell(item, "Val1") == Cell(core, "evo"))
      c.RewardItem(std::stoll(id), 1);
});

// ----- stats -----

// All stats get better by a level.
const Command smeltCore("smeltCore", "baseCore", [](Call& c) {
  const int64_t idCore = c.Int("baseCore");
  const Value& core = Core(c, idCore);
  const int64_t idDtCore = Cell(core, "idDtCore");
  const Value& row = c.world.Row("CoreUnique", idDtCore);
  Demand(!row.isNull());
  Map stats;
  // The limit depends on both the core and the stat. A stat already at its highest level keeps it,
  // and one without a row in the table isn't changed.
  for (const auto& [index, stat] : core.Find("option")->AsMap())
    for (const auto& [_, limit] : c.world.Rows("CoreUniqueStat"))
      if (Cell(limit, "CoreID") == idDtCore && Cell(limit, "CoreStatID") == Cell(stat, "id"))
        stats[index] = Map{{"lv", std::min(Cell(stat, "lv") + 1, Cell(limit, "StatMaxLevel"))}};
  Pay(c, Cell(row, "SmeltItemID"), Cell(row, "SmeltItemVal"));
  Pay(c, Item::Gold, Cell(row, "SmeltGold"));
  ModifyCore(c, idCore, Map{{"option", std::move(stats)}});
});

// The next one in the table that the core doesn't have yet.
int64_t NextStat(Call& c, const Map& stats, int64_t idStat) {
  // Holds the first free stat in case no higher one is left, so the search starts over from the
  // top. With rows 1, 2, 3, 4 and a core that has 2 and 4, replacing 2 gives 3, and replacing 4
  // gives 1. If every stat is taken, idStat comes back unchanged.
  int64_t first = idStat;
  for (const auto& [key, _] : c.world.Rows("CoreStat")) {
    const int64_t id = std::stoll(key);
    if (std::ranges::any_of(stats, [=](const auto& s) { return Cell(s.second, "id") == id; }))
      continue;
    if (id > idStat) return id;
    if (first == idStat) first = id;
  }
  return first;
}
const Command changeCoreOption("changeCoreOption", "idCore optionIndex", [](Call& c) {
  const int64_t idCore = c.Int("idCore"), index = c.Int("optionIndex");
  const Value& core = Core(c, idCore);
  const Value* change = core.Find("change");
  const int64_t count = change ? Cell(*change, "cnt") : 0;
  // The first change ties the core to one option; from then on only that index can be changed
  // again.
  Demand(count == 0 || Cell(*change, "idx") == index);
  const auto prices = static_cast<int64_t>(c.world.Rows("CoreStatChange").size());
  // Each change has its own price row, counted from 1. After the last row its price stays: with 5
  // rows the eighth change still costs what row 5 says.
  const Value& price = c.world.Row("CoreStatChange", std::min(count + 1, prices));
  const Value& stats = At(core, {"option"});
  Demand(stats.isMap() && stats.Find(Key(index)));
  const int64_t idStat = NextStat(c, stats.AsMap(), Cell(At(stats, {index}), "id"));
  Pay(c, Cell(price, "CostItemID"), Cell(price, "CostItemVal"));
  // Under names just the id inside the chosen option, so the stat is replaced but its level is
  // kept. The count goes up in the same step, as it sets the next price.
  ModifyCore(c, idCore,
             Map{{"option", Under({index, "id"}, idStat)},
                 {"change", Map{{"idx", index}, {"cnt", count + 1}}}});
});

// ----- the inventory -----

const Command coreMaxLevelUp("coreMaxLevelUp", "count", [](Call& c) {
  int64_t level = c.User("core", "level").AsInt();
  for (int64_t left = c.Int("count"); left > 0; --left) {
    // The row is that of the level to be reached: from level 3 a count of 2 pays rows 4 and 5 and
    // ends at 5. A missing row means that the inventory can't grow further.
    const Value& row = c.world.Row("CoreInven", ++level);
    Demand(!row.isNull());
    Pay(c, Item::Cash, Cell(row, "CostItemVal"));
  }
  c.Change({"core", "level"}, level);
});

const Command saleCore("saleCore", "saleCoreList", [](Call& c) {
  int64_t gold = 0;
  for (const Value& id : c.param.at("saleCoreList").AsList()) {
    // The price doubles with each evo above 1: with a factor of 100, evo 3 gives 100 << 2 = 400.
    // Evo must be at least 1 for the shift to be valid. An id listed twice is refused the second
    // time, because the core is gone by then.
    gold += c.world.Setting("CoreSalePriceFactor") << (Cell(Core(c, id.AsInt()), "evo") - 1);
    Remove(c, id.AsInt());
  }
  Add(c, Item::Gold, gold);
});

// ----- items -----

const Command saleItem("saleItem", "itemList", [](Call& c) {
  for (const auto& [id, count] : c.param.at("itemList").AsMap()) {
    // Pay takes the sold items by their own id, just as it takes gold or cash elsewhere.
    Pay(c, std::stoll(id), count.AsInt());
    Add(c, Item::Gold, Cell(c.world.Row("ItemBase", std::stoll(id)), "SaleGold") * count.AsInt());
  }
});

// In the order of the list, so that one step can use what the step before has made.
const Command craftItem("craftItem", "itemList isCash", [](Call& c) {
  for (const Value& made : c.param.at("itemList").AsList()) {
    const int64_t id = Cell(made, "idItem"), count = Cell(made, "count");
    const Value& item = c.world.Row("ItemBase", id);
    if (c.Int("isCash") != 0) {
      // Cash replaces the gold and both materials. Every price is for one piece, so a MaterialNum
      // of 2 and a count of 3 take 6.
      Pay(c, Item::Cash, Cell(item, "InstantPurchase") * count);
    } else {
      Pay(c, Item::Gold, Cell(item, "GoldForCraft") * count);
      Pay(c, Cell(item, "MaterialID"), Cell(item, "MaterialNum") * count);
      Pay(c, Cell(item, "MaterialSubID"), Cell(item, "MaterialSubNum") * count);
    }
    c.Reward("item", id, count);
  }
});

}  // namespace
}  // namespace Practice
