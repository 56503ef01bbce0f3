#include "records/DailyDungeonToken.h"

#include <stdexcept>

#include "data/SettingData.h"
#include "data/world/AreaTables.h"
#include "data/world/DungeonTables.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(DailyDungeonToken, buyCount, count, time)

namespace {

// One search costs the same in all daily dungeons.
Row<Datatable::Search_Area> CostRow() {
  for (const auto& [id, row] : Datatable::dtSearch_Area)
    if (row->DailyDungeonType == DailyDungeonTypes::Ether) return row;
  throw std::runtime_error("DailyDungeonType이 유효하지 않습니다.");
}

}  // namespace

int32_t DailyDungeonToken::GetAdjustedTokensCount(int64_t currentTime) const {
  return currentTime < time ? count : Datatable::settingData->DailyDungeonInitToken;
}

int32_t DailyDungeonToken::GetRemainingPurchasesCount() const {
  return static_cast<int32_t>(Datatable::dtDailyDungeonCost.size()) - buyCount;
}

int32_t DailyDungeonToken::GetTokenPrice() const {
  auto row = Datatable::dtDailyDungeonCost[buyCount + 1];
  if (!row) throw std::runtime_error("던전 토큰 구매 회수가 유효하지 않습니다.");
  return row->Cash;
}

int32_t DailyDungeonToken::GetCostValue() const { return CostRow()->SearchCostItemVal; }
int32_t DailyDungeonToken::GetCostItemId() const { return CostRow()->SearchCostItemID; }

}  // namespace Tarn
