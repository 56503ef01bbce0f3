/*
 * Makes a new key on each call from a counter's own address and its next value, atomically.
 */
#include "engine/Delegate.h"

#include <atomic>

namespace Engine {

DelegateKey DelegateKey::Unique() {
  static std::atomic<uintptr_t> last = 0;
  return {&last, {++last, 0}};
}

}  // namespace Engine
