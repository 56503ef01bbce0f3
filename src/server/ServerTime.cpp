/*
 * Derives the server's clock from the device's UTC clock and a gap measured when the server
 * reports its time. The value is computed once per frame and kept in shared state, which a world
 * reset clears.
 */
#include "server/ServerTime.h"

#include "engine/MainThread.h"
#include "engine/Routine.h"
#include "engine/Time.h"
#include "platform/Clock.h"

namespace Tarn::TarnHandler {
namespace {

struct State {
  int32_t timeOffset = 0;
  int64_t timeGap = 0;
  int32_t timeFrameCount = 0;
  int64_t curServerTime = 0;
};
State state;
const Engine::OnResetWorld reset([] { state = {}; });

}  // namespace

// Not the local time: a journey to another zone doesn't change what the gap was measured against.
int64_t clientTime() { return Platform::Clock::UtcMillis(); }

int64_t serverTime() {
  if (const int32_t frame = Engine::Time::Frame(); state.timeFrameCount != frame) {
    state.timeFrameCount = frame;
    state.curServerTime = clientTime() + state.timeGap;
  }
  return state.curServerTime;
}
Engine::Wait WaitForServerTime(int64_t time) {
  return Engine::WaitUntil([time] { return serverTime() > time; });
}
int64_t serverOffsetTime() { return serverTime() + state.timeOffset; }

int32_t timeOffset() { return state.timeOffset; }
void SetTimeOffset(int32_t millis) { state.timeOffset = millis; }
// With the server at 10000 and the device at 9400 the gap is 600. A device that is ahead gives a
// negative gap.
void SyncServerTime(int64_t serverMillis) { state.timeGap = serverMillis - clientTime(); }
int64_t timeGap() { return state.timeGap; }

}  // namespace Tarn::TarnHandler
