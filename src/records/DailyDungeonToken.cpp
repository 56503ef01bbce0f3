/*
 * Works out the daily dungeon tokens left, the price of the next one and the cost of a search, for
 * the shared counter and for a single dungeon. Both records use the same helpers, but past the
 * last price row DailyDungeonToken throws while DailyDungeon returns -1.
 */
#include "records/DailyDungeonToken.h"

#include <stdexcept>

#include "data/SettingData.h"
#include "data/world/AreaTables.h"
#include "data/world/DungeonTables.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(DailyDungeonToken, buyCount, count, time)
ZU_FIELDS(DailyDungeon, buyCount, count, dailyDungeonType, time)

namespace {

using Area = Row<Datatable::Search_Area>;

std::vector<Area> AreasOf(int32_t dailyDungeonType) {
  std::vector<Area> areas;
  for (const auto& [id, row] : Datatable::dtSearch_Area)
    if (row->DailyDungeonType == dailyDungeonType) areas.push_back(row);
  return areas;
}
// The first area found stands for the whole type. A type without areas throws, as there would be
// no first element to read.
Area CostRow(int32_t dailyDungeonType) {
  const auto areas = AreasOf(dailyDungeonType);
  if (areas.empty()) throw std::runtime_error("DailyDungeonType이 유효하지 않습니다.");
  return areas[0];
}
// The stored count holds only before resetTime. At that moment and later the daily starting amount
// is reported instead, and the record itself stays unchanged.
int32_t CountAt(int64_t currentTime, int64_t resetTime, int32_t count) {
  return currentTime < resetTime ? count : Datatable::settingData->DailyDungeonInitToken;
}
// The table has a row for each purchase, so its size is the limit: 5 rows and a buyCount of 2
// leave 3.
int32_t PurchasesAfter(int32_t buyCount) {
  return static_cast<int32_t>(Datatable::dtDailyDungeonCost.size()) - buyCount;
}

// One search costs the same in all daily dungeons.
constexpr int32_t kCostType = ToInt(DailyDungeonTypes::Ether);

}  // namespace

// ----- DailyDungeonToken -----

int32_t DailyDungeonToken::GetAdjustedTokensCount(int64_t currentTime) const {
  return CountAt(currentTime, time, count);
}
int32_t DailyDungeonToken::GetRemainingPurchasesCount() const { return PurchasesAfter(buyCount); }
int32_t DailyDungeonToken::GetTokenPrice() const {
  // Rows are looked up by the number of the purchase, so the next one is buyCount + 1.
  auto row = Datatable::dtDailyDungeonCost[buyCount + 1];
  if (!row) throw std::runtime_error("던전 토큰 구매 회수가 유효하지 않습니다.");
  return row->Cash;
}
int32_t DailyDungeonToken::GetCostValue() const { return CostRow(kCostType)->SearchCostItemVal; }
int32_t DailyDungeonToken::GetCostItemId() const { return CostRow(kCostType)->SearchCostItemID; }

// ----- DailyDungeon -----

std::vector<Area> DailyDungeon::FindAreas() const { return AreasOf(dailyDungeonType); }
int32_t DailyDungeon::GetAdjustedTokensCount(int64_t currentTime) const {
  return CountAt(currentTime, time, count);
}
int32_t DailyDungeon::GetRemainingPurchasesCount() const { return PurchasesAfter(buyCount); }
int32_t DailyDungeon::GetTokenPrice() const {
  auto row = Datatable::dtDailyDungeonCost[buyCount + 1];
  return row ? row->Cash : -1;
}
int32_t DailyDungeon::GetCostValue() const { return CostRow(dailyDungeonType)->SearchCostItemVal; }
int32_t DailyDungeon::GetCostItemId() const { return CostRow(dailyDungeonType)->SearchCostItemID; }

}  // namespace Tarn
