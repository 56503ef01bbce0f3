/*
 * Holds the parts of Wait that need no template: the routine that checks the shared flag each
 * frame, and the logged error.
 */
#include "framework/CoroutineHelper.h"

#include "engine/Log.h"
#include "framework/LogFormat.h"

namespace Tarn::CoroutineHelper {

Routine WaitForFlag(std::shared_ptr<bool> done) {
  while (!*done) co_await NextFrame();
}

void FailWait() {
  LogError(ZU::Util::LogFormat("error", "coroutineHelper", "wait"));
  throw std::runtime_error("coroutineHelper");
}

}  // namespace Tarn::CoroutineHelper
