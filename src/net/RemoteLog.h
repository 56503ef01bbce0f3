#pragma once
#include "engine/Value.h"
#include "framework/Names.h"

namespace ZU::Logger {

// Posts log records to the log endpoint of the deployment's settings, if there is one. Nobody hears
// whether they arrive.
void SendLog(const List& records);

}  // namespace ZU::Logger
