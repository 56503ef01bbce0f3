#pragma once
#include <cstdint>

#include "records/TarnDictionary.h"

// The smallest records of the account.
namespace Tarn {

// Progress of a mission: its counter, and the steps that were claimed.
struct DungeonMission : TarnNetElement {
  ZU_RECORD(DungeonMission)
  int32_t count = 0, level = 0;
};

// The bot opponent of the arena.
struct ArenaBot : TarnNetElement {
  ZU_RECORD(ArenaBot)
  int32_t dummyKey = 0;
  int64_t arenaFlag = 0;
};

// The newcomers' attendance event.
struct AttendCheck : TarnNetElement {
  ZU_RECORD(AttendCheck)
  int32_t claim = 0, count = 0;  // days claimed, days attended
  int64_t expired = 0;           // not 0 once the event is over
  int64_t endTime = 0;

  bool IsOnAttendReward() const { return expired == 0 && claim + 1 < count; }
};

// The purchases of one shop good.
struct TarnGoodsLog : TarnNetElement {
  ZU_RECORD(TarnGoodsLog)
  int64_t time = 0;
  int64_t claimDaily = 0;
  int32_t count = 0;
  TarnDictionary<int32_t, bool> claimGoal;
};

// Switches of the notifications that the platform server sends.
struct TarnRellData : TarnNetElement {
  ZU_RECORD(TarnRellData)
  int32_t alarm = 0, alarmNight = 0;
};

// The chest of the last level-ups; a grade above 0 waits to be opened.
struct TarnTreasureChestData : TarnNetElement {
  ZU_RECORD(TarnTreasureChestData)
  int32_t grade = 0;
};

struct TarnDailyQuest : TarnNetElement {
  ZU_RECORD(TarnDailyQuest)
  int32_t clear = 0;  // not 0 once completed
  int32_t pick = 0;
};

// A Tarn that the town holds in storage.
struct TarnStorageData : TarnNetElement {
  ZU_RECORD(TarnStorageData)
  int32_t idTarn = 0;
};

struct TarnUserGuildData : TarnNetElement {
  ZU_RECORD(TarnUserGuildData)
  int32_t point = 0;
};

}  // namespace Tarn
