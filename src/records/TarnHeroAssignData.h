#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnRewardData;

// The job that a hero is out on: gathering on the map, or a craft for an NPC.
struct TarnHeroAssignData : TarnNetElement {
  ZU_RECORD(TarnHeroAssignData)
  int32_t category = 0;  // a CRAFT_TYPE, for NPCs
  int32_t idAssign = 0;  // a row of the job's table
  int32_t epType = 0;    // an EP_CATEGORY: the gathering kinds and NPC
  int64_t time = 0;      // when it started; 0 without a job
  int32_t idNPC = 0;
  int32_t count = 1;
  int32_t level = 0, slotNum = 0;  // of the inscription

  // Without a job this is complete as well: ask isDispatch first.
  bool isDispatch() const { return time != 0; }
  bool isComplete() const;
  int32_t gatherCostTime() const;  // seconds
  int64_t completeTime() const { return time + int64_t{gatherCostTime()} * 1000; }
  int64_t remainTime() const;
  bool isGatherItem() const;
  float instantCostFactor() const;

  std::string name() const;
  std::string faceImage() const;
  int32_t grade() const;
  int32_t gatherGainXP() const;
  std::vector<Rec<TarnRewardData>> rewards() const;

  // ----- the same for NPCs -----
  int32_t npcCraftCostTime() const;
  std::string npcCraftName() const;
  std::string npcCraftFaceImage() const;
  int32_t npcCraftGrade() const { return 0; }
  int32_t npcCraftGainXP() const;
  std::vector<Rec<TarnRewardData>> npcCraftRewards() const;
};

}  // namespace Tarn
