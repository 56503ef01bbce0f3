#pragma once
#include <cstdint>

#include "engine/Delegate.h"
#include "records/TarnNetElement.h"

namespace Tarn {

struct TarnHallData : TarnNetElement {
  ZU_RECORD(TarnHallData)
  int32_t level = 0;
  int64_t upgradeTime = 0;  // when the running upgrade ends; 0 without one

  Event<> m_UpdateDelegate;  // after every merge

  bool UpdateValues(const Value& value, bool isClear) override;
  int64_t GetUpgradeTimeLeft() const;
  int32_t GetUpgradeTime() const;  // seconds that the next level takes
  bool IsComplete() const;
};

}  // namespace Tarn
