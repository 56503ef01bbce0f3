#pragma once
#include <cstdint>

namespace Engine {
struct Wait;
}

// The server's clock, by which all timers, seasons and schedules go: milliseconds since 1970, UTC.
namespace Tarn::TarnHandler {

// The same for the whole frame, also when the server sends its time meanwhile.
int64_t serverTime();
inline int64_t GetServerTime() { return serverTime(); }
// The wall time at the server, for days and seasons of its calendar.
int64_t serverOffsetTime();
int64_t clientTime();  // the device's clock
// For routines. It notices, too, when that clock has jumped or the device has slept.
Engine::Wait WaitForServerTime(int64_t time);

// The server's time zone in milliseconds.
int32_t timeOffset();
void SetTimeOffset(int32_t millis);
// The server says what time it is now.
void SyncServerTime(int64_t serverMillis);
int64_t timeGap();  // what that came to: how far the server is ahead of the device

}  // namespace Tarn::TarnHandler
