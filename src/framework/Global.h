#pragma once
#include <cstdint>
#include <functional>

#include "data/types/FrameworkTypes.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace ZU {

class Config;

// Hosts the routines that wait across frames for the framework: requests, polling, the boot chain.
// Made on first use; it stays when scenes change.
class GlobalManager : public Component {
  SCENE_CLASS(GlobalManager, Component)
 public:
  static Ref<GlobalManager> Inst();
};

// The main thread's queues, time-outs, and the worker threads. The queues are served in every
// frame:
//   fast     before the per-frame calls
//   normal   after them, then evLoop, then the time-outs that are due; routines go on after that
//   late     after the late calls
// An action that is pushed while its queue is served runs the next time. An error in one is logged
// and the others still run.
namespace Global {

using LoadState = GlobalLoadState;

// ----- from any thread -----
void PushFastTask(std::function<void()> cb);
void PushTask(std::function<void()> cb);
void PushLateTask(std::function<void()> cb);
// Fires once, in the first frame whose time has reached it. There is no way to take it back: test
// in the callback whether it still matters.
void PushTimeout(int64_t delayMillis, std::function<void()> cb);
// For the worker threads, which take the tasks in order. The clock of tests stands still until the
// task is done.
void PushThreadTask(std::function<void()> cb);
// A thread of its own, for what may block for long.
void InstantiateThread(std::function<void()> cb);

int32_t threadMaxCount();
void SetThreadMaxCount(int32_t count);
int32_t threadCount();  // workers that are busy, or about to be; 0 when every task is done

// For resets of modules whose state the threads use: ends the network and all threads.
void EndThreads();

// ----- main thread -----
Config& cfg();  // the built-in configuration, "config/global"
LoadState loadState();
void SetLoadState(LoadState state);  // raises evtUpdateState, also for the same state

inline Event<> evtGlobalInitialized;  // the boot chain has succeeded
inline Event<> evtNetworkDisconnected;
inline Event<LoadState> evtUpdateState;
inline Event<> evtLoadingStart, evtLoadingEnd;  // around loads that the player waits for
inline Event<> evLoop;                          // once a frame

inline void InvokeNetworkDisconnected() { evtNetworkDisconnected(); }
inline void InvokeLoadingStart() { evtLoadingStart(); }
inline void InvokeLoadingEnd() { evtLoadingEnd(); }

}  // namespace Global
}  // namespace ZU
