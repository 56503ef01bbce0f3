/*
 * Tells by the server clock whether a chest has finished opening, and looks up its opening time by
 * grade.
 */
#include "records/TarnRaceBattleChestData.h"

#include "data/base_guild_pvp/RaceBattleTables.h"
#include "framework/Fields.h"
#include "server/ServerTime.h"

namespace Tarn {

ZU_FIELDS(TarnRaceBattleChestData, grade, race, startTime, endTime, level)

bool TarnRaceBattleChestData::isComplete() const {
  // Without the test for 0, a chest with no end time would count as complete.
  return endTime != 0 && TarnHandler::serverTime() >= endTime;
}

int32_t TarnRaceBattleChestData::openTotalHour() const {
  auto row = Datatable::dtRaceBattleReward[grade];
  return row ? row->OpenTime : 0;
}

}  // namespace Tarn
