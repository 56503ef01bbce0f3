/*
 * Queues calls from any thread under a lock for the main thread to run, and keeps the list of
 * resets that ResetWorld goes through.
 */
#include "engine/MainThread.h"

#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/Log.h"

namespace Engine {
namespace {

struct Posts {
  std::mutex lock;
  std::vector<std::function<void()>> list;
};
Posts& posts() {
  static Posts* p = new Posts;
  return *p;
}
const std::thread::id mainThread = std::this_thread::get_id();

std::vector<void (*)()>& resets() {
  static std::vector<void (*)()> r;
  return r;
}

}  // namespace

void PostToMainThread(std::function<void()> call) {
  std::lock_guard hold(posts().lock);
  posts().list.push_back(std::move(call));
}

void RunMainThreadPosts() {
  std::vector<std::function<void()>> batch;
  {
    std::lock_guard hold(posts().lock);
    // Taking the whole list lets calls post again without a deadlock; what they add waits for the
    // next run.
    batch.swap(posts().list);
  }
  for (auto& call : batch) Guard("arrival", call);
}

bool IsMainThread() { return std::this_thread::get_id() == mainThread; }

OnResetWorld::OnResetWorld(void (*reset)()) { resets().push_back(reset); }

void ResetWorld() {
  for (size_t i = resets().size(); i-- > 0;) resets()[i]();
  // The queue is emptied last, so calls posted by the resets are dropped too.
  std::lock_guard hold(posts().lock);
  posts().list.clear();
}

}  // namespace Engine
