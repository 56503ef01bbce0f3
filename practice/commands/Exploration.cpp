#include "practice/GameServer.h"

namespace Practice {
namespace {

// What a search lays out: a category and its value for each place of the board.
constexpr struct {
  int category, value;
} kBoard[] = {{4, 100}, {2, 101}, {5, 1}, {2, 102}, {4, 150}, {3, 103}};

Map Cards() {
  Map cards;
  int place = 0;
  for (auto& card : kBoard)
    cards[std::to_string(++place)] =
        Map{{"category", card.category}, {"value", card.value}, {"clear", 0}};
  return cards;
}

void Spend(Call& c, int energy) {
  const Value& count = c.User("energy", "count");
  c.ModifyUser(Map{{"energy", Map{{"count", (count.isNull() ? 0 : count.AsInt()) - energy}}}});
}

void Clear(Call& c, const List& places) {
  Map cards;
  const std::string area = std::to_string(c.Int("idSearch"));
  for (const Value& place : places) {
    const std::string n = std::to_string(place.AsInt());
    const Value* card = &c.User("area", area);
    for (const char* member : {"eps", n.c_str()}) card = card ? card->Find(member) : nullptr;
    if (!card) throw std::runtime_error("the area has no card " + n);
    if (card->Find("category")->AsInt() == 4) c.Reward("gold", 0, card->Find("value")->AsInt());
    cards[n] = Map{{"clear", 1}};
  }
  c.ModifyUser(Map{{"area", Map{{area, Map{{"eps", std::move(cards)}}}}}});
}

const Command openArea("openArea", "idSearch", [](Call& c) {
  c.ModifyUser(
      Map{{"area", Map{{std::to_string(c.Int("idSearch")), Map{{"count", 0}, {"eps", Map()}}}}}});
});
const Command searchArea("searchArea", "idSearch", [](Call& c) {
  const std::string area = std::to_string(c.Int("idSearch"));
  const Value* count = c.User("area", area).Find("count");
  Spend(c, 1);
  c.ModifyUser(Map{
      {"idSearchLast", c.param.at("idSearch")},
      {"area", Map{{area, Map{{"count", (count ? count->AsInt() : 0) + 1}, {"eps", Cards()}}}}}});
});
const Command succEp("succEp", "idSearch epNum idHero? stageStar? party? saveDeck?",
                     [](Call& c) { Clear(c, {c.param.at("epNum")}); });
const Command succEps("succEps", "idSearch epNumList explore",
                      [](Call& c) { Clear(c, c.param.at("epNumList").AsList()); });
const Command succTreasures("succTreasures", "idSearch epNumList explore",
                            [](Call& c) { Clear(c, c.param.at("epNumList").AsList()); });
const Command failEp("failEp", "idSearch epNum saveDeck?");
const Command searchDungeon("searchDungeon", "idSearch reset");
const Command clearDungeonTarget("clearDungeonTarget", "idSearch idFloor");
const Command requestBaseRaid("requestBaseRaid", "idSearch epNum");
const Command buyEpMerchant("buyEpMerchant", "idSearch epNum slotNum itemNum",
                            [](Call& c) { c.Reward("item", c.Int("slotNum"), c.Int("itemNum")); });
const Command craftAssign("craftAssign",
                          "idSearch epNum craftType idHero craftCount? idItem? slotNum");
const Command completeAssign("completeAssign", "heroList");
const Command instantlyCompleteAssign("instantlyCompleteAssign", "idHero");
const Command cancelAssign("cancelAssign", "idHero");
const Command purchaseDungeonToken("purchaseDungeonToken", "", [](Call& c) {
  const Value& count = c.User("dungeonToken", "count");
  c.ModifyUser(Map{{"dungeonToken", Map{{"count", (count.isNull() ? 0 : count.AsInt()) + 1}}}});
});
const Command dailyDungeonTokenPurchase("dailyDungeonTokenPurchase", "", [](Call& c) {
  Map token;
  for (const char* member : {"count", "buyCount"}) {
    const Value& value = c.User("dailyDungeonToken", member);
    token[member] = (value.isNull() ? 0 : value.AsInt()) + 1;
  }
  c.ModifyUser(Map{{"dailyDungeonToken", std::move(token)}});
});
const Command extraBossCountReset("extraBossCountReset", "",
                                  [](Call& c) { c.Send("extraBossResetTime", Call::Now()); });
const Command cancelBuff("cancelBuff", "buffType");

}  // namespace
}  // namespace Practice
