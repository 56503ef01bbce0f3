#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/types/BuffTypes.h"
#include "records/TarnNetElement.h"

namespace Tarn {

struct HotTimeBuffData : TarnNetElement {
  ZU_RECORD(HotTimeBuffData)
  int32_t buff_Type = 0;
  int32_t buff_key = 0;  // a BUFF_EVENT, and a row of the buff-event table
  int32_t buff_unit = 0;
  float buff_value = 0;  // for costs the fraction that is taken off
};

// Server times; the end is not part of it.
struct BuffTimeRange {
  int64_t startTime = 0, endTime = 0;
  bool Contains(int64_t time) const { return startTime <= time && time < endTime; }
};

// A timed bonus for every player: one long period, or a daily window on each day of the period.
struct HotTimeBuff : TarnNetElement {
  ZU_RECORD(HotTimeBuff)
  int32_t _id = 0;
  int32_t allDayType = 0;          // 1: one long period
  std::string startTime, endTime;  // of the daily window; only the time of day counts
  int64_t startDate = 0, endDate = 0;
  std::vector<HotTimeBuffData> buff;
  int64_t stopActivation = 0;  // when it was stopped; 0 while it isn't

  bool isProgress() const;
  // The start of the next window when it begins soon, else the largest value.
  int64_t reservationTime() const;
  std::optional<BuffTimeRange> rangeTime() const;  // the daily window that is open now
  int64_t endBuffTime() const;                     // -1 while it doesn't run
  bool IsExistBuff(int32_t buffKey) const;
  float GetBuffValue(int32_t buffKey) const;

 private:
  // The first daily window that ends after the time.
  std::optional<BuffTimeRange> WindowAfter(int64_t time) const;
};

}  // namespace Tarn
