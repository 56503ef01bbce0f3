#pragma once
#include <functional>

namespace Engine {

// Hands a call to the main thread, from any thread. It runs at the start of the next frame, before
// input and per-frame calls, in the order of posting. Platform services answer through this.
void PostToMainThread(std::function<void()> call);

// Runs what was posted until now. Called once a frame.
void RunMainThreadPosts();

// The thread that runs frames; the one that started the program unless a test says otherwise.
bool IsMainThread();

// Starts everything of the engine afresh, for tests between cases. Other modules join in with
// OnResetWorld; theirs run first, the last registered first, so that threads are joined and users
// are gone before what they use.
void ResetWorld();
struct OnResetWorld {
  explicit OnResetWorld(void (*reset)());
};

}  // namespace Engine
