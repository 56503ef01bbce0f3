#include "practice/Grant.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "data/types/ItemTypes.h"
#include "data/types/RewardTypeName.h"
#include "data/types/SpecialItemID.h"
#include "framework/GameTime.h"
#include "practice/GameServer.h"
#include "practice/World.h"

namespace Practice {
namespace {

namespace Name = Tarn::RewardTypeName;
using Tarn::ITEM_TYPE;

int64_t Number(const Value* v) { return v && !v->isNull() ? v->AsInt() : 0; }

// One that the player doesn't have yet, as long as there is one.
int64_t NextHero(Call& c) {
  const Value* rows = c.world.tables.Find("HeroData");
  if (!rows || rows->AsMap().empty()) return 0;
  for (const auto& [id, row] : rows->AsMap())
    if (!c.User("hero").Find(id)) return std::stoll(id);
  return std::stoll(rows->AsMap().begin()->first);
}
int64_t LastCore(Call& c) {
  int64_t last = 0;
  if (const Value& inventory = c.User("core", "inventory"); inventory.isMap())
    for (const auto& [id, core] : inventory.AsMap()) last = std::max<int64_t>(last, std::stoll(id));
  return last;
}
int64_t NextCore(Call& c) {
  const Value* rows = c.world.tables.Find("Core");
  if (!rows || rows->AsMap().empty()) return 0;
  const auto count = static_cast<int64_t>(rows->AsMap().size());
  return std::stoll(std::next(rows->AsMap().begin(), LastCore(c) % count)->first);
}

}  // namespace

void GrantHero(Call& c, int64_t idHero) {
  if (idHero == 0) return;
  const std::string id = std::to_string(idHero);
  if (!c.User("hero", id).isNull()) {
    const int64_t soul = Number(c.User("hero", id).Find("soul")) + 1;
    c.ModifyUser(Map{{"hero", Map{{id, Map{{"soul", soul}}}}}});
    return c.Reward(Name::HeroSoul, idHero, 1);
  }
  const int64_t evo = World::Cell(c.world.Row("HeroData", idHero), "InitEvoGrade");
  c.ModifyUser(Map{{"hero", Map{{id, Map{{"idHero", idHero},
                                         {"level", 1},
                                         {"exp", 0},
                                         {"rank", 1},
                                         {"evo", std::max<int64_t>(evo, 1)}}}}}});
  c.Reward(Name::Hero, idHero, 1);
}

void GrantCore(Call& c, int64_t idDtCore) {
  if (idDtCore == 0) return;
  const int64_t id = LastCore(c) + 1;
  c.ModifyUser(Map{{"core", Map{{"inventory", Map{{std::to_string(id), Map{{"idDtCore", idDtCore},
                                                                           {"evo", 1 + id % 3},
                                                                           {"rank", 1 + id % 3},
                                                                           {"enchant", 0},
                                                                           {"ver", 1}}}}}}}});
  c.Reward(Name::Core, id, 1);
}

void Train(Call& c, int64_t idHero, int64_t more) {
  const std::string id = std::to_string(idHero);
  const Value& hero = c.User("hero", id);
  const int64_t exp = World::Cell(hero, "exp") + more;
  int64_t level = World::Cell(hero, "level");
  for (const Value* next;
       next = &c.world.Row("HeroExp", level + 1),
       World::Cell(*next, "Level") > level && World::Cell(*next, "AccumExp") <= exp;)
    ++level;
  c.ModifyUser(Map{{"hero", Map{{id, Map{{"exp", exp}, {"level", level}}}}}});
}

void GrantLike(Call& c, int64_t idNPC, int64_t more) {
  const std::string id = std::to_string(idNPC);
  const Value& npc = c.User("npc", id);
  if (npc.isNull()) return;
  const int64_t like = World::Cell(npc, "like") + more;
  const Value& row = c.world.Row("NPCData", idNPC);
  Map slots;
  if (like >= World::Cell(row, "LikeForAddSlot_0")) slots["1"] = Map{{"state", 1}};
  if (like >= World::Cell(row, "LikeForAddSlot_1")) slots["2"] = Map{{"state", 1}};
  c.ModifyUser(Map{{"npc", Map{{id, Map{{"like", like}, {"slot", std::move(slots)}}}}}});
}

void Grant(Call& c, int64_t idItem, int64_t count) {
  const int64_t type = World::Cell(c.world.Row("ItemBase", idItem), "Type");
  if (type != ToInt(ITEM_TYPE::HERO_SUMMON) && type != ToInt(ITEM_TYPE::CORE_SUMMON))
    return c.RewardItem(idItem, count);
  for (; count > 0; --count) {
    if (type == ToInt(ITEM_TYPE::HERO_SUMMON))
      GrantHero(c, NextHero(c));
    else
      GrantCore(c, NextCore(c));
  }
}

Value Card(const Call& c, int64_t epNum) {
  const std::string number = std::to_string(epNum);
  const Value* cards = c.User("area", std::to_string(c.Int("idSearch"))).Find("eps");
  const Value* card = cards ? cards->Find(number) : nullptr;
  if (!card) throw std::runtime_error("the area has no card " + number);
  return *card;
}

bool RewardRaid(Call& c) {
  const bool isBeaten = c.param.at("hpPercent").AsDouble() >= 0.5;  // of its health is gone
  if (isBeaten) c.Reward(Name::Gold, 0, 500);
  return isBeaten;
}

void Pay(Call& c, int64_t idItem, int64_t cost) {
  constexpr const char* kNotEnough = "10001";
  namespace Item = Tarn::SpecialItemID;
  if (cost == 0) return;
  const auto pay = [&](const Value* has) {
    const int64_t left = Number(has) - cost;
    if (left < 0) throw ServerFault{kNotEnough};
    return left;
  };
  for (const auto& [id, store] : {std::pair(Item::DarkEther, Name::DarkEther),
                                  {Item::Lumber, Name::Lumber},
                                  {Item::Cubic, Name::Cubic}})
    if (id == idItem) return c.ModifyBase(Map{{store, pay(c.account.base.Find(store))}});
  for (const auto& [id, purse] : {std::pair(Item::Gold, "gold"),
                                  {Item::Cash, "cash"},
                                  {Item::CashRed, "cashRed"},
                                  {Item::Ether, "ether"},
                                  {Item::Ethereum, "ethereum"},
                                  {Item::GuildPoint, "guildPoint"},
                                  {Item::ArenaCurrency, "arenaCurrency"}})
    if (id == idItem) return c.ModifyUser(Map{{purse, pay(&c.User(purse))}});
  const std::string item = std::to_string(idItem);
  c.ModifyUser(Map{{"item", Map{{item, pay(&c.User("item", item))}}}});
}

void PayToFinish(Call& c, int64_t end, std::string_view setting) {
  const Value* rows = c.world.tables.Find("SettingWorld");
  const Value* row = rows ? rows->Find(setting) : nullptr;
  const double factor = row ? row->Find("Value")->AsDouble() : 0;
  Pay(c, Tarn::SpecialItemID::Cash,
      Tarn::Util::GetCompleteCost(Call::Now(), end, static_cast<float>(factor)));
}

}  // namespace Practice
