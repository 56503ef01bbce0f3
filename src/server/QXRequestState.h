/*
 * Names the stages of a request; isFinish covers those from 100 on.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class QXRequestState : int32_t {
  Wait = 10,
  Cancel = 11,
  Hold = 12,
  OtherWait = 13,
  Success = 100,
  Failure = 200
};

}  // namespace Tarn
