#pragma once
#include <cstdint>

#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnPlantData;
struct TarnTarnData;
struct TarnTowerData;

// A town as the opponent.
struct TarnEPBaseRaidData : TarnNameElement {
  ZU_RECORD(TarnEPBaseRaidData)
  int64_t uidBaseRaid = 0;
  int32_t level = 0, hallLevel = 0;
  int64_t raidStartTime = 0;
  int32_t check = 0;     // not 0 once the town has been fetched
  int32_t resource = 0;  // what it has in store
  int64_t myRaidShieldTime = 0;
  TarnDictionary<int32_t, Rec<TarnPlantData>> plant;
  TarnDictionary<int32_t, Rec<TarnTarnData>> tarn;
  TarnDictionary<int32_t, Rec<TarnTowerData>> tower;
  TarnDictionary<int32_t, int32_t> researchSkill;

  Rec<TarnPlantData> mainPlant;  // the one that is raided: the last that the server sent

  TarnEPBaseRaidData();
  TarnEPBaseRaidData(const TarnEPBaseRaidData&) = delete;

  bool isCheck() const { return check != 0; }
  int64_t raidJoinEndTime() const;
  int64_t raidServerEndTime() const;
  bool isAbleJoin() const;
  Rec<TarnTarnData> mainTarn() const;  // the defender
  int64_t combatPoint() const;
  int32_t totalResource() const;  // what a raid can take

 private:
  void OnUpdatePlant(int32_t idPlant, Rec<TarnPlantData> changed);
};

}  // namespace Tarn
