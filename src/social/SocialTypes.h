/*
 * Numbered states for buff events, notices, mail kinds and attendance items. The numbers are
 * written out, so reordering the entries leaves the values as they are.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class BUFF_EVENT_STATUS : int32_t {
  SET_BUFF = 0,
  MODIFY = 1,
  RESTART = 2,
  STOP = 3,
  DELETE = 4,
  NONE = 5
};

enum class NOTICE_STATUS : int32_t { SET_NOTICE = 0, RESTART = 1, STOP = 2, DELETE = 3, NONE = 4 };

enum class PostType : int32_t { Bonus = 0, Purchase = 1, CairnItem = 2, None = 3 };

enum class DailyAttendanceItemState : int32_t {
  DailyAttendanceStateNormal = 0,
  DailyAttendanceStateOpen = 1,
  DailyAttendanceStateComplete = 2
};

}  // namespace Tarn
