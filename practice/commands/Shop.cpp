// What the shop sells, and what it pays out later.
#include <algorithm>
#include <chrono>
#include <cmath>

#include "data/types/ItemTypes.h"
#include "data/types/PurchaseTypes.h"
#include "data/types/ServerError.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/Purse.h"
#include "practice/Seasons.h"
#include "practice/World.h"

namespace Practice {
namespace {

using Tarn::ITEM_TYPE;
using Tarn::PURCHASE_PROVIDE_TYPE;
using Tarn::PURCHASE_TYPE;

constexpr int64_t kMinute = 60000;

const Value& GoodsOf(Call& c) { return c.world.Row("Goods", c.Int("idGoods")); }
// Callers pass only the cells they change: claimDaily leaves out time and count, which later
// purchases still read. The change therefore has to merge into the entry and not replace it.
void SetLog(Call& c, int64_t idGoods, Map changes) {
  c.Change({"goodsLog", idGoods}, std::move(changes));
}

// Those of the kind that come at once, or each day.
void Deliver(Call& c, const Value& goods, PURCHASE_PROVIDE_TYPE type, bool isFirst) {
  if (goods.isNull()) return c.Reward("cash", 0, 100);  // a world without a shop
  // The daily part and the immediate part each have their own mail flag. It is read afresh for
  // every nested call, so goods inside other goods follow their own flag.
  const bool isByMail =
      Cell(goods, type == PURCHASE_PROVIDE_TYPE::DAILY ? "ByMailUnit" : "ByMail") != 0;
  for (const auto& [id, row] : c.world.Rows("GoodsDesc")) {
    if (Cell(row, "GoodsID") != Cell(goods, "ID") || Cell(row, "ProvideType") != ToInt(type) ||
        (Cell(row, "IsFirstBonus") == 1 && !isFirst))
      continue;
    // A row may stand for other goods: GoodsRefID 7 with ItemVal 3 delivers goods 7 three times.
    // They are delivered as INSTANT even from a daily row. The references must not form a circle,
    // since nothing here would end the recursion.
    if (const int64_t others = Cell(row, "GoodsRefID"))
      for (int64_t i = 0; i < Cell(row, "ItemVal"); ++i)
        Deliver(c, c.world.Row("Goods", others), PURCHASE_PROVIDE_TYPE::INSTANT, isFirst);
    else if (isByMail)
      Mail(c, Cell(row, "ItemID"), Cell(row, "ItemVal"), "", Cell(goods, "ID"));
    else
      Open(c, Cell(row, "ItemID"), Cell(row, "ItemVal"));
  }
}

// With a SlotCount of 50 the bag is full from the 50th core on. If the inventory is no map, or the
// level has no row, there is no limit.
bool IsBagFull(const Call& c) {
  const Value &cores = c.User("core", "inventory"),
              &room = c.world.Row("CoreInven", Number(c.User("core", "level")));
  return cores.isMap() && !room.isNull() && std::ssize(cores.AsMap()) >= Cell(room, "SlotCount");
}
bool HoldsCores(const Call& c, const Value& goods) {
  return std::ranges::any_of(c.world.Rows("GoodsDesc"), [&](const auto& row) {
    return Cell(row.second, "GoodsID") == Cell(goods, "ID") &&
           ITEM_TYPE::CORE_SUMMON ==
               Cell(c.world.Row("ItemBase", Cell(row.second, "ItemID")), "Type");
  });
}

// When the purchases are counted anew; 0 for those that are counted for ever.
int64_t EndOfPeriod(const Value& goods) {
  using namespace std::chrono;
  const milliseconds now{Call::Now()};
  if (Tarn::BUY_COUNT_INIT_TYPE::MONTHLY == Cell(goods, "BuyCountInitType")) {
    const year_month_day today{floor<days>(sys_time<milliseconds>{now})};
    // Adding a month to year and month carries December over into January of the next year. The
    // period ends at midnight UTC on the first.
    const sys_days next = (today.year() / today.month() + months{1}) / 1;
    return milliseconds{next.time_since_epoch()}.count();
  }
  // Other periods run from this very moment: a MaxBuyCoolTime of 90 minutes ends 5,400,000 ms from
  // now.
  const int64_t wait = Cell(goods, "MaxBuyCoolTime") * kMinute;
  return wait > 0 ? now.count() + wait : 0;
}

const Command purchase(
    "purchase",
    "idGoods buffFlag idHero purchaseBypassInfo platform osVersion version nationality mac_address "
    "currency productName vid productPrice",
    [](Call& c) {
      const Value& goods = GoodsOf(c);
      const Value& log = c.User("goodsLog", c.Int("idGoods"));
      const int64_t limit = Cell(goods, "MaxBuyCount"), end = EndOfPeriod(goods);
      // The log's time is the end of the running period, not the moment of purchase. Where
      // EndOfPeriod gives 0, the count is never started again.
      const bool isNewPeriod = end > 0 && Call::Now() >= Cell(log, "time");
      const int64_t count = isNewPeriod ? 0 : Cell(log, "count");
      const Season* sale = c.world.calendar.Find("Goods", c.Int("idGoods"));
      const Value& paid = c.param.at("purchaseBypassInfo");
      if (!paid.isNull() && !paid.AsText().empty()) {
        // What was paid for is delivered once, however often it is asked for.
        Value& delivered = c.account.own["delivered"];
        if (delivered.isNull()) delivered = Map();
        // A single emplace both looks the text up and records it, so a repeated one fails before
        // anything is logged or delivered. This branch passes over the season, limit and room
        // checks below.
        if (!delivered.AsMap().emplace(paid.AsText(), 1).second)
          throw ServerFault{Tarn::ServerError::ALREADY_PROCESSED_RECEIPT};
      } else {
        Demand(!sale || Call::Now() < sale->to, Why::Gone);
        Demand(Cell(goods, "InappID") == 0);
        Demand(limit <= 0 || count < limit, Why::Done);
        // Room is needed only for cores that are handed over directly. Like the other demands,
        // this stands before Pay, so that a refused purchase takes no payment.
        Demand(Cell(goods, "ByMail") != 0 || !HoldsCores(c, goods) || !IsBagFull(c),
               Why::NoRoomForCores);
        Pay(c, Cell(goods, "CostItemID"), Cell(goods, "CostItemVal"));
      }
      // Only the first purchase of a period sets its end; later ones keep it. With a period of 60
      // minutes, purchases at minutes 0 and 30 both count until minute 60, and the next one counts
      // as 1 again.
      SetLog(c, c.Int("idGoods"),
             Map{{"time", count == 0 ? end : Cell(log, "time")}, {"count", count + 1}});
      // The count is also 0 at the start of a new period, so rows marked IsFirstBonus are
      // delivered once in each period, not once in all.
      Deliver(c, goods, PURCHASE_PROVIDE_TYPE::INSTANT, count == 0);
    });

// A reward for each whole day since the purchase, as the shop counts them.
const Command claimDaily("claimDaily", "idGoods", [](Call& c) {
  const Value &log = c.User("goodsLog", c.Int("idGoods")), &goods = GoodsOf(c);
  Demand(!log.isNull(), Why::Closed);
  // The log holds the end of the period, so taking off the cooling time gives its start. Days are
  // spans of 24 hours from there, not calendar days.
  const int64_t begin = Cell(log, "time") - Cell(goods, "MaxBuyCoolTime") * kMinute,
                today = (Call::Now() - begin) / kDay, claimed = Cell(log, "claimDaily");
  // The first day is 0, so a DailyDuration of 30 allows days 0 to 29.
  Demand(today < Cell(goods, "DailyDuration"), Why::Gone);
  // A claim older than the start belongs to an earlier period and doesn't count. After a claim at
  // hour 25, which is day 1, hour 47 is refused and hour 48 is day 2.
  Demand(claimed < begin || (claimed - begin) / kDay < today, Why::Done);
  SetLog(c, c.Int("idGoods"), Map{{"claimDaily", Call::Now()}});
  Deliver(c, goods, PURCHASE_PROVIDE_TYPE::DAILY, false);
});
const Command claimGoal("claimGoal", "idGoodsGoal", [](Call& c) {
  const Value& goal = c.world.Row("GoodsGoal", c.Int("idGoodsGoal"));
  const Value& log = c.User("goodsLog", Cell(goal, "GoodsID"));
  Demand(!log.isNull(), Why::Closed);
  Demand(At(log, {"claimGoal", c.Int("idGoodsGoal")}).isNull(), Why::Done);
  // The mark lies under the goods' log entry, by goal, and is what the demand above looks for. A
  // later purchase writes only time and count there.
  c.Change({"goodsLog", Cell(goal, "GoodsID"), "claimGoal", c.Int("idGoodsGoal")}, true);
  const bool isByMail = Cell(c.world.Row("Goods", Cell(goal, "GoodsID")), "ByMailUnit") != 0;
  for (const char* i : {"0", "1", "2"})
    if (const int64_t idItem = Cell(goal, std::string("ItemID_") + i)) {
      const int64_t count = Cell(goal, std::string("ItemVal_") + i);
      if (isByMail)
        Mail(c, idItem, count, "", Cell(goal, "GoodsID"));
      else
        Grant(c, idItem, count);
    }
});

const Command takeFreeTreasureChest("takeFreeTreasureChest", "", [](Call& c) {
  const Stock boxes(Number(c.User("freeTreasureCount")), Number(c.User("freeTreasureTime")),
                    c.world.Setting("FreeTreasureMaxStock"),
                    c.world.Setting("FreeTreasureAddTime") * 60 * kMinute);
  Demand(boxes.count > 0, Why::TooEarly);
  // Count and time are saved together, because the next call builds its Stock from both.
  c.ModifyUser(Map{{"freeTreasureCount", boxes.count - 1}, {"freeTreasureTime", boxes.time}});
  for (const auto& [id, goods] : c.world.Rows("Goods"))
    if (PURCHASE_TYPE::FREE_TREASURE == Cell(goods, "Type"))
      Deliver(c, goods, PURCHASE_PROVIDE_TYPE::INSTANT, false);
});
const Command takeMasterLevelUpTreasureChest("takeMasterLevelUpTreasureChest", "", [](Call& c) {
  const int64_t grade = Number(c.User("treasureChest", "grade"));
  Demand(grade > 0, Why::Done);
  // The grade is the number of rewards still owed, so it is cleared here. Grade 3 pays 3000 gold
  // and 30 cash.
  c.Change({"treasureChest", "grade"}, 0);
  c.Reward("gold", 0, 1000 * grade);
  c.Reward("cash", 0, 10 * grade);
});

// Gold runs into buckets. A full one is taken first; a part ends the filling.
const Command receiveRefillGold("receiveRefillGold", "", [](Call& c) {
  const int64_t bucket = Cell(c.world.Row("LevelData", c.User("level").AsInt()), "RefillGold"),
                period = std::max<int64_t>(c.world.Setting("GoldRefillCoolTime") * 60 * kMinute, 1),
                most = c.world.Setting("GoldRefillMaxStock") * period, now = Call::Now(),
                filled = std::clamp<int64_t>(now - Number(c.User("refillGoldTime")), 0, most);
  const int64_t percent = std::min<int64_t>(100 * filled / period, 100);
  // What goes beyond one period stays as time already run. With periods of 4 hours and a maximum
  // of 3, ten hours give a full bucket and leave six; the next call leaves two, and the third pays
  // 50 percent and leaves none.
  c.ModifyUser(Map{{"refillGoldTime", now - std::max<int64_t>(filled - period, 0)}});
  // Adding 99 rounds up: 33 percent of a bucket of 50 is 16.5 and pays 17.
  c.Reward("gold", 0, (percent * bucket + 99) / 100);
});
const Command checkSalesGold("checkSalesGold", "");

}  // namespace
}  // namespace Practice
