#pragma once
#include "engine/Log.h"

namespace Engine {

// Hears all that is logged, whatever becomes of the sink: tests show it when they fail.
void SetLogWatch(LogSink watch);

}  // namespace Engine
