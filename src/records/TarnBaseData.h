#pragma once
#include <cstdint>

#include "data/types/TownTypes.h"
#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnEPBaseRaidData;

struct TarnResearchUpgrade : TarnNetElement {
  ZU_RECORD(TarnResearchUpgrade)
  int32_t idResearchSkill = 0;  // 0: none runs
  int32_t idResearchCost = 0;
  int32_t level = 0;
  int64_t time = 0;  // its end

  bool isCompleteResearch() const;
};

struct TarnWorkRoomSlot : TarnNetElement {
  ZU_RECORD(TarnWorkRoomSlot)
  int32_t idItem = 0;
  int32_t idTransmute = 0;  // the recipe
  int32_t status = 0;       // a WorkRoomSlotState
  int32_t count = 0;
  int32_t choiceIdItem = 0;
  int64_t startTime = 0, endTime = 0;

  bool isComplete() const;  // also when its time has passed and no reply has said so yet
  int64_t remainTime() const;
  bool isProgressStarting() const { return startTime > 0; }
};

// The town.
struct TarnBaseData : TarnNetElement {
  ZU_RECORD(TarnBaseData)
  int32_t darkether = 0, lumber = 0, cubic = 0;
  int64_t raidShieldTime = 0;
  Rec<TarnResearchUpgrade> researchUpgrade;
  Rec<TarnEPBaseRaidData> revengeRaid;
  TarnDictionary<int32_t, Rec<TarnWorkRoomSlot>> workRoom;

  int32_t upgradeMax = 0;  // plant and hall upgrades that may run at once
  int32_t upgradeNow = 0;

  int32_t maxDarkether() const { return GetMaxResource(RESOURCE::DARKETHER); }
  int32_t maxLumber() const { return GetMaxResource(RESOURCE::LUMBER); }
  int32_t maxCubic() const { return GetMaxResource(RESOURCE::CUBIC); }
  int32_t GetMaxResource(RESOURCE resource) const;
  bool isEnablePlantUp() const { return upgradeNow < upgradeMax; }
  bool isResearchComplete() const;
  bool isWorkRoomComplete() const;
  int64_t GetWorkRoomEndTime() const;  // of the first slot that still works; 0 without one
};

}  // namespace Tarn
