#pragma once
#include <cstdint>
#include <string>

#include "records/TarnDictionary.h"

namespace Tarn {

struct TarnEPData;

// The target of a dungeon floor.
struct TarnDungeonTargetData : TarnNetElement {
  ZU_RECORD(TarnDungeonTargetData)
  int32_t id = 0;  // a stage
  int32_t clear = 0;
  int32_t reward = 0;  // not 0 once taken
};

struct TarnExtraBoss : TarnNetElement {
  ZU_RECORD(TarnExtraBoss)
  int32_t point = 0;
  int32_t clear = 0;
};

// A search area that is open to the player, with the cards that its last search laid out.
struct TarnAreaData : TarnNetElement {
  ZU_RECORD(TarnAreaData)
  int32_t count = 0;  // searches so far
  TarnExtraBoss exboss;
  TarnDictionary<int32_t, Rec<TarnEPData>> eps;
  int32_t nowFloor = 0, nextFloor = 0;  // in dungeons
  int32_t clear = 0;
  TarnDictionary<int32_t, Rec<TarnDungeonTargetData>> target;  // by floor

  int32_t idSearch = 0;

  TarnAreaData();
  TarnAreaData(const TarnAreaData&) = delete;
  bool SetKey(std::string_view key) override { return ParseKey(idSearch, key); }

  int32_t idArea() const;
  int32_t difficulty() const;
  int32_t maxNormalEP() const;
  bool isAllClear() const;
  int32_t explorationPower() const;  // -1 where no extra cards are laid out
  int32_t allHeroExplorationRank() const;
  int32_t idBossStage() const;
  bool isClearArea() const;

  // ----- dungeons -----
  bool isDungeon() const;
  std::string floorName() const;
  std::string floorNameWithoutPrefix() const;
  bool isBossFloor() const;
  bool isFinalBossFloor() const;
  bool isClearTarget() const;
  bool isExistTargetReward() const;
  int32_t curTarget() const;
  int32_t validTarget() const;  // 0 once it is beaten

 private:
  void OnNewEPS(int32_t index, Rec<TarnEPData> epData);
};

}  // namespace Tarn
