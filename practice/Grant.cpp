/*
 * Turns item ids, experience and affection into changes of one player's account, and takes
 * payments from it. The type in ItemBase decides what happens to an item: Grant sends hero and
 * Tarn summons and choice tickets as letters and passes the rest to Open, which unpacks boxes or
 * credits the item itself. Chance comes from Roll, whose counter lies in the account, so the
 * number and order of rolls decide later draws. RaiseLevel takes the experience from the balance,
 * so it has to be credited there first.
 */
#include "practice/Grant.h"

#include <algorithm>
#include <iterator>
#include <random>
#include <stdexcept>
#include <vector>

#include "data/GameTime.h"
#include "data/types/ItemTypes.h"
#include "data/types/RewardTypeName.h"
#include "data/types/SpecialItemID.h"
#include "practice/GameServer.h"
#include "practice/Purse.h"
#include "practice/World.h"

namespace Practice {
namespace {

namespace Item = Tarn::SpecialItemID;
namespace Name = Tarn::RewardTypeName;
using Tarn::ITEM_TYPE;

// The highest level that the experience reaches.
int64_t LevelFor(const World& world, std::string_view table, std::string_view column, int64_t exp,
                 int64_t level) {
  // The climb starts at the level already reached, so the result is never below it, and it can
  // pass several levels at once. A row counts only if it names a higher Level itself, which is
  // tested before the experience.
  for (const Value* next; next = &world.Row(table, level + 1),
                          Cell(*next, "Level") > level && Cell(*next, column) <= exp;)
    ++level;
  return level;
}

// ----- what boxes hold -----

// From 1 to 3, the best one seldom.
int64_t Grade(Call& c) {
  // Rolls 0 to 5 give 1, 6 to 8 give 2, and 9 gives 3.
  const int64_t thrown = Roll(c, 10);
  return thrown < 6 ? 1 : thrown < 9 ? 2 : 3;
}

// One that the player doesn't have yet; later the one with the fewest souls.
int64_t NextHero(Call& c) {
  const Map& rows = c.world.Rows("HeroData");
  // A missing hero counts 0, one that the player has counts 1 plus his souls, so even a hero
  // without souls comes after the missing ones. Among equals the first in the table wins, without
  // a roll.
  const auto next = std::ranges::min_element(rows, {}, [&](const auto& row) {
    const Value* has = c.User("hero").Find(row.first);
    return has ? 1 + Cell(*has, "soul") : 0;
  });
  return next == rows.end() ? 0 : std::stoll(next->first);
}
int64_t LastCore(Call& c) {
  // The ids are text keys, where "9" would come after "10", so the highest is sought by number.
  int64_t last = 0;
  if (const Value& inventory = c.User("core", "inventory"); inventory.isMap())
    for (const auto& [id, core] : inventory.AsMap()) last = std::max<int64_t>(last, std::stoll(id));
  return last;
}
int64_t NextCore(Call& c) {
  const Map& rows = c.world.Rows("Core");
  if (rows.empty()) return 0;
  return std::stoll(std::next(rows.begin(), Roll(c, std::ssize(rows)))->first);
}
int64_t NextItem(Call& c, ITEM_TYPE type, int64_t quality = 0) {
  std::vector<int64_t> ids;
  for (const auto& [id, row] : c.world.Rows("ItemBase"))
    if (type == Cell(row, "Type") && (quality == 0 || quality == Cell(row, "Quality")))
      ids.push_back(std::stoll(id));
  return ids.empty() ? 0 : ids[static_cast<size_t>(Roll(c, std::ssize(ids)))];
}

// A box may be for one hero or core alone, which its picture shows.
struct Preview {
  explicit Preview(const Value& item) {
    // From the right: one digit of rank, one of evo, then the id. 100100520 has kind 1, id 1005,
    // evo 2 and rank 0. For kinds other than 1 and 4 the id stays 0, and Open picks for itself.
    const int64_t code = Cell(item, "Val1"), kind = code / 100'000'000;
    if (kind != 1 && kind != 4) return;
    id = code % 100'000'000 / 100, evo = code % 100 / 10, rank = code % 10;
  }
  int64_t id = 0, evo = 0, rank = 0;
};

void GrantTarn(Call& c, int64_t idTarn) {
  if (!c.Base("tarn", idTarn).isNull()) return;
  c.ChangeBase({"tarn", idTarn}, Map{{"idTarn", idTarn}, {"level", 1}, {"exp", 0}});
  c.Reward(Name::Tarn, idTarn, 1);
}

}  // namespace

int64_t Dice(int64_t number, int64_t sides) {
  // A new generator for each call makes the result depend on the two arguments alone. `sides` must
  // be above 0, so callers check for empty tables first.
  std::mt19937 random(static_cast<uint32_t>(number));
  return static_cast<int64_t>(random() % static_cast<uint32_t>(sides));
}
int64_t Roll(Call& c, int64_t sides) {
  Value& rolls = c.account.own["rolls"];
  // One more roll anywhere shifts the results of all rolls after it for this player.
  rolls = Number(rolls) + 1;
  return Dice(rolls.AsInt(), sides);
}

Map NewHero(const World& world, int64_t idHero, int64_t evo, int64_t level, int64_t rank) {
  const Value& row = world.Row("HeroData", idHero);
  Map skills;  // the later ones open with his growth
  for (const auto& [_, skill] : world.Rows("SkillSet"))
    if (Cell(skill, "CharID") == Cell(row, "CharID") && Cell(skill, "CharSkillIndex") <= 4)
      skills[Key(Cell(skill, "SkillID"))] = 1;
  // The evo is the highest of the table's grade, the one asked for and 1, so a caller can raise
  // the table's grade but not lower it.
  return {{"idHero", idHero},
          {"level", level},
          {"exp", 0},
          {"rank", rank},
          {"evo", std::max<int64_t>({Cell(row, "InitEvoGrade"), evo, 1})},
          {"skill", std::move(skills)}};
}

void GrantHero(Call& c, int64_t idHero, int64_t evo) {
  if (idHero == 0) return;
  if (!c.User("hero", idHero).isNull()) {
    // NewHero writes no soul, so the first repeat brings the count to 1. The `evo` asked for
    // doesn't change a hero who is already there.
    c.Change({"hero", idHero, "soul"}, Number(c.User("hero", idHero, "soul")) + 1);
    return c.Reward(Name::HeroSoul, idHero, 1);
  }
  c.Change({"hero", idHero}, NewHero(c.world, idHero, evo));
  c.Reward(Name::Hero, idHero, 1);
}

void GrantCore(Call& c, int64_t idDtCore, int64_t evo, int64_t rank) {
  if (idDtCore == 0) return;
  const int64_t id = LastCore(c) + 1;
  // Zero means not given. Evo is rolled before rank, and a given one uses no roll.
  if (evo == 0) evo = Grade(c);
  if (rank == 0) rank = Grade(c);
  c.Change({"core", "inventory", id},
           Map{{"idDtCore", idDtCore}, {"evo", evo}, {"rank", rank}, {"enchant", 0}, {"ver", 1}});
  // The core has to be in the inventory by now, since AddCoreStat looks it up there and counts the
  // stats of the passes before.
  for (int64_t i = 0; i < evo; ++i) AddCoreStat(c, id);
  c.Reward(Name::Core, id, 1);
}
void AddCoreStat(Call& c, int64_t idCore) {
  constexpr int64_t kMost = 4;
  const Value& core = c.User("core", "inventory", idCore);
  const int64_t idDtCore = Cell(core, "idDtCore");
  if (Cell(c.world.Row("Core", idDtCore), "IsCoreEquip") == 0) return;
  // Unique cores have their own stats. The others begin with different ones.
  std::vector<int64_t> all;
  for (const auto& [_, row] : c.world.Rows("CoreUniqueStat"))
    if (Cell(row, "CoreID") == idDtCore) all.push_back(Cell(row, "CoreStatID"));
  const bool isUnique = !all.empty();
  if (!isUnique)
    for (const auto& [idStat, _] : c.world.Rows("CoreStat")) all.push_back(std::stoll(idStat));
  const Value* has = core.Find("option");
  const int64_t count = has && has->isMap() ? std::ssize(has->AsMap()) : 0;
  // An empty list ends here too, before the modulo below would divide by zero. As `count` stays
  // below the size of the list, no entry is used twice for a core.
  if (count >= std::min(kMost, std::ssize(all))) return;
  // Core 11 with one stat and a list of 5 gets index (11 + 1) % 5 = 2. A unique core takes its
  // list in order.
  const int64_t index = (isUnique ? count : idCore + count) % std::ssize(all);
  Map stat{{"id", all[static_cast<size_t>(index)]}, {"lv", isUnique ? 1 : Cell(core, "enchant")}};
  c.Change({"core", "inventory", idCore, "option", count}, std::move(stat));
}

void Train(Call& c, int64_t idHero, int64_t more) {
  const Value& hero = c.User("hero", idHero);
  const int64_t before = Cell(hero, "level");
  // With evo 2 and a setting of 20 the limit would be 40. The outer max keeps a hero who is
  // already above it from losing levels.
  const int64_t highest =
      std::max(before, std::min(Cell(hero, "evo") * c.world.Setting("HeroMaxLevelPerEvo"),
                                c.world.Setting("HeroMaxLevel")));
  // Beyond that he learns nothing until he evolves.
  const Value& next = c.world.Row("HeroExp", highest + 1);
  int64_t exp = Cell(hero, "exp") + more;
  // One point short of the next level's sum, so that LevelFor can't pass `highest`.
  if (!next.isNull()) exp = std::min(exp, Cell(next, "AccumExp") - 1);
  const int64_t level = LevelFor(c.world, "HeroExp", "AccumExp", exp, before);
  c.Change({"hero", idHero}, Map{{"exp", exp}, {"level", level}});
}

void RaiseLevel(Call& c) {
  constexpr int64_t kBestChest = 6;
  const int64_t before = Number(c.User("level"));
  const int64_t level = LevelFor(c.world, "LevelData", "Exp", Balance(c, Item::BaseExp), before);
  if (level == before) return;
  // All rows up to the new level are counted, so a leap over several levels opens the slots
  // between; slots that the player has beyond that stay.
  const int64_t slots = std::ranges::count_if(c.world.Rows("QuestSlot"), [=](const auto& row) {
    return Cell(row.second, "MasterLevel") <= level;
  });
  const int64_t chest = Number(c.User("treasureChest", "grade")) + level - before;
  c.ModifyUser(Map{{"level", level},
                   {"subQuestSlot", std::max(slots, Number(c.User("subQuestSlot")))},
                   {"treasureChest", Map{{"grade", std::min(chest, kBestChest)}}}});
  c.Reward(Name::LevelUp, 1, level);
}

void GrantLike(Call& c, int64_t idNPC, int64_t more) {
  const Value& npc = c.User("npc", idNPC);
  if (npc.isNull()) return;
  const int64_t like = Cell(npc, "like") + more;
  const Value& row = c.world.Row("NPCData", idNPC);
  Map slots;
  if (like >= Cell(row, "LikeForAddSlot_0")) slots["1"] = Map{{"state", 1}};
  if (like >= Cell(row, "LikeForAddSlot_1")) slots["2"] = Map{{"state", 1}};
  c.Change({"npc", idNPC}, Map{{"like", like}, {"slot", std::move(slots)}});
}

void Grant(Call& c, int64_t idItem, int64_t count) {
  const char* text = nullptr;
  switch (Tarn::To<ITEM_TYPE>(Cell(c.world.Row("ItemBase", idItem), "Type"))) {
    case ITEM_TYPE::HERO_SUMMON:
    case ITEM_TYPE::TARN_SUMMON:
      text = "Somebody wants to join you.";
      break;
    case ITEM_TYPE::HERO_SELECT:
    case ITEM_TYPE::CORE_SELECT:
    case ITEM_TYPE::ITEM_SELECT:
      text = "Choose what you like.";
      break;
    default:
      return Open(c, idItem, count);
  }
  Mail(c, idItem, count, text);
  c.ShowReward(Name::Item, idItem, count);
}

void Open(Call& c, int64_t idItem, int64_t count) {
  const Value& item = c.world.Row("ItemBase", idItem);
  const Preview only(item);
  const auto forEach = [&](const auto& open) {
    // Each pass picks anew, so a second summon already sees the hero that the first one brought.
    for (int64_t i = 0; i < count; ++i) open();
  };
  switch (Tarn::To<ITEM_TYPE>(Cell(item, "Type"))) {
    case ITEM_TYPE::HERO_SUMMON:
      return forEach([&] { GrantHero(c, only.id ? only.id : NextHero(c), only.evo); });
    case ITEM_TYPE::CORE_SUMMON:
      return forEach([&] { GrantCore(c, only.id ? only.id : NextCore(c), only.evo, only.rank); });
    case ITEM_TYPE::TARN_SUMMON:
      return GrantTarn(c, Cell(item, "Val0"));
    case ITEM_TYPE::HERO_SELECT:
    case ITEM_TYPE::CORE_SELECT:
    case ITEM_TYPE::ITEM_SELECT:
      // Grant mails these types and doesn't return here, so the two don't call each other without
      // end.
      return Grant(c, idItem, count);
    case ITEM_TYPE::ITEM_SUMMON:
      return forEach(
          [&] { c.RewardItem(NextItem(c, ITEM_TYPE::EQUIPMENT, Cell(item, "Quality")), 1); });
    case ITEM_TYPE::TREASURE_CHEST:
      return forEach([&] {
        c.RewardItem(Item::Gold, 500);
        c.RewardItem(NextItem(c, ITEM_TYPE::MATERIAL), 2);
      });
    case ITEM_TYPE::ENERGY_ITEM:
      return c.RewardItem(Item::Energy, Cell(item, "Val0") * count);
    default:
      return c.RewardItem(idItem, count);
  }
}

Value Card(const Call& c, int64_t epNum) {
  const Value& card = c.User("area", c.Int("idSearch"), "eps", epNum);
  if (card.isNull()) throw std::runtime_error("the area has no card " + Key(epNum));
  return card;
}

void Pay(Call& c, int64_t idItem, int64_t cost) {
  if (cost != 0) Add(c, idItem, -cost);
}

void PayToFinish(Call& c, int64_t end, std::string_view setting) {
  const auto factor =
      static_cast<float>(Share(At(c.world.tables, {"SettingWorld", setting}), "Value"));
  Pay(c, Item::Cash, Tarn::Util::GetCompleteCost(Call::Now(), end, factor));
}

void PayForNext(Call& c, std::string_view table, int64_t boughtToday) {
  const Value& next = c.world.Row(table, boughtToday + 1);
  // With 2 bought today, row 3 has the price. The caller keeps the count; it isn't raised here.
  if (next.isNull()) throw ServerFault{};
  Pay(c, Item::Cash, Cell(next, "Cash"));
}

}  // namespace Practice
