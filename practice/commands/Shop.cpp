// What the shop sells, and what it pays out later.
#include <cmath>

#include "data/types/PurchaseTypes.h"
#include "data/types/ServerError.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::PURCHASE_PROVIDE_TYPE;

constexpr const char* kNotEnough = "10001";
constexpr int64_t kMinute = 60000;

int64_t Number(const Value* v) { return v && !v->isNull() ? v->AsInt() : 0; }
int64_t Cell(const Value& row, std::string_view column) { return World::Cell(row, column); }

const Value& GoodsOf(Call& c) { return c.world.Row("Goods", c.Int("idGoods")); }
void SetLog(Call& c, int64_t idGoods, Map changes) {
  c.ModifyUser(Map{{"goodsLog", Map{{std::to_string(idGoods), std::move(changes)}}}});
}

// Those of the kind that come at once, or each day.
void Deliver(Call& c, const Value& goods, PURCHASE_PROVIDE_TYPE type, bool isFirst) {
  const Value* all = c.world.tables.Find("GoodsDesc");
  if (goods.isNull() || !all) return c.Reward("cash", 0, 100);  // a world without a shop
  const bool isByMail = Cell(goods, "ByMail") != 0;
  for (const auto& [id, row] : all->AsMap()) {
    if (Cell(row, "GoodsID") != Cell(goods, "ID") || Cell(row, "ProvideType") != ToInt(type) ||
        (Cell(row, "IsFirstBonus") == 1 && !isFirst))
      continue;
    if (isByMail)
      Mail(c, Cell(row, "ItemID"), Cell(row, "ItemVal"), "From the shop");
    else
      Grant(c, Cell(row, "ItemID"), Cell(row, "ItemVal"));
  }
}

const Command purchase(
    "purchase",
    "idGoods buffFlag idHero purchaseBypassInfo platform osVersion version nationality mac_address "
    "currency productName vid productPrice",
    [](Call& c) {
      const Value& goods = GoodsOf(c);
      const Value& log = c.User("goodsLog", std::to_string(c.Int("idGoods")));
      const int64_t limit = Cell(goods, "MaxBuyCount"),
                    wait = Cell(goods, "MaxBuyCoolTime") * kMinute;
      const bool isNewPeriod = wait > 0 && Call::Now() >= Number(log.Find("time"));
      const int64_t count = log.isNull() || isNewPeriod ? 0 : Number(log.Find("count"));
      const Value& paid = c.param.at("purchaseBypassInfo");
      if (!paid.isNull() && !paid.AsText().empty()) {
        // What was paid for is delivered once, however often it is asked for.
        Value& delivered = c.account.own["delivered"];
        if (delivered.isNull()) delivered = Map();
        if (!delivered.AsMap().emplace(paid.AsText(), 1).second)
          throw ServerFault{Tarn::ServerError::ALREADY_PROCESSED_RECEIPT};
      } else {
        if (Cell(goods, "InappID") != 0 || (limit > 0 && count >= limit))
          throw ServerFault{kNotEnough};
        Pay(c, Cell(goods, "CostItemID"), Cell(goods, "CostItemVal"));
      }
      SetLog(c, c.Int("idGoods"),
             Map{{"time", count == 0 ? Call::Now() + wait : Number(log.Find("time"))},
                 {"count", count + 1}});
      Deliver(c, goods, PURCHASE_PROVIDE_TYPE::INSTANT, count == 0);
    });

const Command claimDaily("claimDaily", "idGoods", [](Call& c) {
  SetLog(c, c.Int("idGoods"), Map{{"claimDaily", Call::Now()}});
  Deliver(c, GoodsOf(c), PURCHASE_PROVIDE_TYPE::DAILY, false);
});
const Command claimGoal("claimGoal", "idGoodsGoal", [](Call& c) {
  const Value& goal = c.world.Row("GoodsGoal", c.Int("idGoodsGoal"));
  SetLog(c, Cell(goal, "GoodsID"),
         Map{{"claimGoal", Map{{std::to_string(c.Int("idGoodsGoal")), true}}}});
  for (const char* i : {"0", "1", "2"})
    if (const int64_t idItem = Cell(goal, std::string("ItemID_") + i))
      Grant(c, idItem, Cell(goal, std::string("ItemVal_") + i));
});

const Command takeFreeTreasureChest("takeFreeTreasureChest", "", [](Call& c) {
  c.ModifyUser(Map{{"freeTreasureCount", 0}, {"freeTreasureTime", Call::Now()}});
  c.Reward("gold", 0, 100);
});
const Command takeMasterLevelUpTreasureChest("takeMasterLevelUpTreasureChest", "", [](Call& c) {
  c.ModifyUser(Map{{"treasureChest", Map{{"grade", 0}}}});
  c.Reward("gold", 0, 1000);
  c.Reward("cash", 0, 10);
});

// The longer since the last time, the more, up to a full refill.
const Command receiveRefillGold("receiveRefillGold", "", [](Call& c) {
  const int64_t full = Cell(c.world.Row("LevelData", c.User("level").AsInt()), "RefillGold");
  const double period = static_cast<double>(c.world.Setting("GoldRefillCoolTime") * 60 * kMinute);
  const double since = static_cast<double>(Call::Now() - Number(&c.User("refillGoldTime")));
  const double share = period > 0 ? std::min(since / period, 1.0) : 1;
  c.ModifyUser(Map{{"refillGoldTime", Call::Now()}});
  c.Reward("gold", 0, static_cast<int64_t>(std::ceil(share * static_cast<double>(full))));
});
const Command checkSalesGold("checkSalesGold", "");

}  // namespace
}  // namespace Practice
