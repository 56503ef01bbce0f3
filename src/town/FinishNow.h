#pragma once
#include <cstdint>

#include "ui/TimeTextLinker.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

// Work that takes time and can be finished at once, for crystals or for free.
struct RunningWork {
  int64_t end = 0;       // the server's time
  int32_t seconds = 0;   // that all of it takes
  float costFactor = 0;  // by the settings
  bool isFree = false;
  bool isEnable = true;  // whether its button can be used
};

// Shows the time that is left and what it costs to finish now. Returns the price; to be called each
// second until the end. A price that stands elsewhere is none.
int32_t ShowFinishNow(const RunningWork& work, const Ref<TimeTextLinker>& time,
                      const Ref<UICostButtonLinker>& price);

}  // namespace Tarn
