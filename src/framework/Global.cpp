/*
 * Runs queued actions at set steps of the frame and on worker threads, and holds the load state,
 * the global config and the GlobalManager object. Three lists are emptied at their own frame
 * steps, the middle one followed by evLoop and the due time-outs. Worker tasks wait in a queue,
 * and a push starts a new worker only below threadMaxCount. One lock guards lists, queue and
 * counts and is released before an action runs, so actions may push more work. A world reset ends
 * the threads before it clears the rest.
 */
#include "framework/Global.h"

#include <sys/resource.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <optional>
#include <thread>
#include <utility>
#include <vector>

#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/SceneObject.h"
#include "framework/Config.h"
#include "platform/Clock.h"
#include "platform/Http.h"

namespace ZU {

namespace Global {
namespace {

using Platform::Busy;
using TaskList = std::vector<std::function<void()>>;

struct TimeoutElement {
  int64_t time;
  std::function<void()> cb;
};
struct ThreadTask {
  std::function<void()> cb;
  Busy busy;
};

struct State {
  std::mutex lock;  // never held while an action runs
  std::condition_variable threadEnded;
  TaskList fastTasks, tasks, lateTasks;
  std::vector<TimeoutElement> timeouts;
  std::deque<ThreadTask> threadTasks;
  int32_t threadMaxCount = 1, threadCount = 0;
  int32_t threads = 0;  // all that live, dedicated ones too
  LoadState loadState = LoadState::None;
  std::optional<Config> cfg;
};
// Threads may outlive the other statics, so this one stays.
State& state() {
  static State* s = new State;
  return *s;
}

void Push(TaskList& list, std::function<void()> cb) {
  std::lock_guard hold(state().lock);
  list.push_back(std::move(cb));
}

void Run(TaskList& list) {
  TaskList batch;
  {
    std::lock_guard hold(state().lock);
    // Takes the whole list at once. What an action pushes meanwhile lands in the emptied list and
    // waits for the next run, so a task that pushes itself again runs once per frame and doesn't
    // loop here.
    batch.swap(list);
  }
  for (auto& cb : batch) Guard("task", cb);
}

void RunTimeout() {
  std::vector<TimeoutElement> due;
  {
    std::lock_guard hold(state().lock);
    auto& all = state().timeouts;
    const int64_t now = Platform::Clock::Millis();
    // Moves the due ones to the end in the order they were pushed, not by time. At now = 100 the
    // times 90, 120, 100 become 120 | 90, 100. If delays of 20 and 10 are both over by this frame,
    // the one pushed first runs first.
    auto later =
        std::stable_partition(all.begin(), all.end(), [&](auto& t) { return t.time > now; });
    due.assign(std::make_move_iterator(later), std::make_move_iterator(all.end()));
    all.erase(later, all.end());
  }
  for (auto& t : due) Guard("time-out", t.cb);
}

const OnFrameStep fast(FrameStep::Arrivals, 1000, [] { Run(state().fastTasks); });
// Time-outs come last, so a delay of 0 pushed by one of these tasks can be due in the same step.
const OnFrameStep normal(FrameStep::Move, -1000, [] {
  Run(state().tasks);
  evLoop();
  RunTimeout();
});
const OnFrameStep late(FrameStep::Late, 1000, [] { Run(state().lateTasks); });

// Ends with the thread, so that a reset can wait for it.
void StartThread(std::function<void()> run) {
  {
    std::lock_guard hold(state().lock);
    // Counted before the thread exists; otherwise EndThreads could see 0 while one is just
    // starting.
    ++state().threads;
  }
  std::thread([run = std::move(run)]() mutable {
    Guard("thread", run);
    // Frees what the action captured before the count drops, so nothing of it is left when
    // EndThreads returns.
    run = nullptr;
    std::lock_guard hold(state().lock);
    --state().threads;
    state().threadEnded.notify_all();
  }).detach();
}

void ThreadProc() {
  // Frames go first when there is a player to see them.
  if (!Platform::Clock::IsManual())
    setpriority(PRIO_PROCESS, static_cast<id_t>(syscall(SYS_gettid)), 19);
  auto& s = state();
  std::optional<ThreadTask> done;  // keeps the clock until it is known whether the thread goes on
  // Declared after done and so destroyed first: the lock is released before the last Busy goes.
  std::unique_lock hold(s.lock);
  while (!s.threadTasks.empty()) {
    ThreadTask task = std::move(s.threadTasks.front());
    s.threadTasks.pop_front();
    hold.unlock();
    done.reset();
    Guard("worker task", [&] { task.busy.Run(task.cb); });
    task.cb = nullptr;
    done = std::move(task);
    hold.lock();
  }
  // Still under the lock that saw the queue empty. A push either comes before that check and its
  // task is taken, or comes after this line and can start a new worker.
  --s.threadCount;
}

const OnResetWorld reset([] {
  EndThreads();
  auto& s = state();
  std::unique_lock hold(s.lock);
  // What they own may push again while it goes.
  auto lists = std::make_tuple(std::exchange(s.fastTasks, {}), std::exchange(s.tasks, {}),
                               std::exchange(s.lateTasks, {}), std::exchange(s.timeouts, {}));
  s.threadMaxCount = 1;
  s.loadState = LoadState::None;
  s.cfg.reset();
  // The old lists are destroyed when the function ends. With the lock still held, a push from one
  // of their destructors would block forever.
  hold.unlock();
  for (auto* e :
       {&evtGlobalInitialized, &evtNetworkDisconnected, &evtLoadingStart, &evtLoadingEnd, &evLoop})
    e->Clear();
  evtUpdateState.Clear();
});

}  // namespace

void PushFastTask(std::function<void()> cb) { Push(state().fastTasks, std::move(cb)); }
void PushTask(std::function<void()> cb) { Push(state().tasks, std::move(cb)); }
void PushLateTask(std::function<void()> cb) { Push(state().lateTasks, std::move(cb)); }

void PushTimeout(int64_t delayMillis, std::function<void()> cb) {
  std::lock_guard hold(state().lock);
  state().timeouts.push_back({Platform::Clock::Millis() + delayMillis, std::move(cb)});
}

void PushThreadTask(std::function<void()> cb) {
  auto& s = state();
  {
    std::lock_guard hold(s.lock);
    s.threadTasks.push_back({std::move(cb), Busy()});
    if (s.threadCount >= s.threadMaxCount) return;
    // Raised under the same lock as the check, so two pushes can't both take the last place. With
    // a limit of 1 the second task just queues, and the running worker picks it up.
    ++s.threadCount;
  }
  StartThread(ThreadProc);
}

void InstantiateThread(std::function<void()> cb) {
  // Shared because std::function needs a callable that can be copied. This thread doesn't count
  // towards threadMaxCount.
  StartThread([cb = std::move(cb), busy = std::make_shared<Busy>()] { busy->Run(cb); });
}

int32_t threadMaxCount() {
  std::lock_guard hold(state().lock);
  return state().threadMaxCount;
}
// Matters at the next PushThreadTask: a lower limit stops no running worker, and a higher one
// starts none by itself.
void SetThreadMaxCount(int32_t count) {
  std::lock_guard hold(state().lock);
  state().threadMaxCount = count;
}
int32_t threadCount() {
  std::lock_guard hold(state().lock);
  return state().threadCount;
}

// Tasks still queued are dropped without running, while running ones are waited for. A thread
// started here must not call this, as it would wait for its own end.
void EndThreads() {
  Platform::StopNetwork();
  auto& s = state();
  std::unique_lock hold(s.lock);
  auto dropped = std::exchange(s.threadTasks, {});
  s.threadEnded.wait(hold, [&] { return s.threads == 0; });
  hold.unlock();
}

Config& cfg() {
  auto& cfg = state().cfg;
  // Loaded at first use, and again after a reset, which also ends the life of references handed
  // out earlier.
  if (!cfg) cfg = Config::LoadResource("global", "config/global", false);
  return *cfg;
}

LoadState loadState() { return state().loadState; }
void SetLoadState(LoadState value) {
  // Stored before the event, so listeners that ask loadState() get the new value.
  state().loadState = value;
  evtUpdateState(value);
}

}  // namespace Global

SCENE_DATA(GlobalManager)

Ref<GlobalManager> GlobalManager::Inst() {
  static Ref<GlobalManager> inst;
  // Also true once the object has been destroyed, in which case a new one is made.
  if (!inst) {
    auto object = SceneObject::Make("GlobalManager");
    object->SurviveSceneLoads();
    inst = object->Add<GlobalManager>();
  }
  return inst;
}

}  // namespace ZU
