#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "data/types/BattleTypes.h"
#include "engine/OrderedMap.h"
#include "framework/Record.h"

namespace Tarn {

struct GameStatData;
struct TarnEPData;
struct TarnHeroData;
struct TarnRewardData;

// How a battle has ended: what its result popup shows.
struct GameResultArguments {
  Rec<TarnEPData> epData;
  GameResult result = GameResult::None;
  bool isRefused = false;  // the server doesn't know of it: the battle can be fought again
  bool isRaidTimeOver = false;
  bool isOpponentGone = false;  // from the arena, before the end
  int32_t stageStar = -1;       // -1: none

  std::string bossName, bossFaceImageName;
  float bossHPPercent = 1;  // what is left of it, from 0 to 1
  int64_t bossTotalDamage = 0;
  float bossTotalDamagePercent = 0;
  bool isWorldBossNewRecord = false;

  int32_t racePoint = 0;
  int32_t oldGrade = 0;  // of PvP or the arena
  std::vector<Rec<TarnRewardData>> rewards;
  std::vector<Rec<TarnHeroData>> heroDatas;  // by battle slot
  std::vector<Rec<GameStatData>> myStatDatas, enemyStatDatas;
  OrderedMap<int32_t, int32_t> killDatas;  // of a race battle, by hero
};

}  // namespace Tarn
