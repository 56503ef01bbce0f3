/*
 * Lists the fields of the account's smallest records for the field framework, with the names in
 * each list matching the members of its struct.
 */
#include "records/AccountRecords.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(DungeonMission, count, level)
ZU_FIELDS(ArenaBot, dummyKey, arenaFlag)
ZU_FIELDS(AttendCheck, claim, count, expired, endTime)
ZU_FIELDS(TarnGoodsLog, time, claimDaily, count, claimGoal)
ZU_FIELDS(TarnRellData, alarm, alarmNight)
ZU_FIELDS(TarnTreasureChestData, grade)
ZU_FIELDS(TarnDailyQuest, clear, pick)
ZU_FIELDS(TarnStorageData, idTarn)
ZU_FIELDS(TarnUserGuildData, point)

}  // namespace Tarn
