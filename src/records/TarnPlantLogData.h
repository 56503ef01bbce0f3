#pragma once
#include <cstdint>
#include <string>

#include "data/types/TownTypes.h"
#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnEPData;

// A raid that the player's town suffered.
struct TarnPlantLogData : TarnNetElement {
  ZU_RECORD(TarnPlantLogData)
  int64_t uidBaseRaid = 0;
  std::string enemyNickname;
  int32_t enemyLevel = 0;
  int32_t idPlant = 0;
  float hpPercent = 0;  // 0 to 1
  int32_t reward = 0;   // what was taken
  int32_t battleResult = 0;
  int32_t revengeReward = 0, revengeTotalReward = 0;
  int32_t revengeFlag = 0, revengeType = 0, revengeBattleResult = 0;
  int64_t raidStartTime = 0;

  Rec<TarnEPData> epData;  // the card through which the revenge is fought

  TarnPlantLogData();
  RESOURCE idResource() const;
  std::string GetEnemyNickname() const;
  bool isSuccessDefense() const { return battleResult == 0; }
  bool isRevengeBattle() const { return revengeType != 0; }
  bool isRevenge() const { return revengeFlag != 0; }
  bool isSuccessRevenge() const { return revengeBattleResult != 0; }
};

// What raids took of one resource.
struct PlantLostRewardData {
  int32_t count = 0;
  bool lost = false;
};

}  // namespace Tarn
