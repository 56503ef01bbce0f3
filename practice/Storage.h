#pragma once
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Value.h"

namespace Practice {

// What players have done, in files for the next start. While it can't be written, as on a full
// disk, they are told once and play on: each later change tries all of it again.
class Storage {
 public:
  explicit Storage(std::string folder);  // keeps nothing when it is empty
  bool isKept() const { return !folder_.empty(); }

  // Hands over what was kept under the name, if anything. A file that is damaged, or raises an
  // error there, is put aside.
  void Read(std::string_view name, const std::function<void(const Engine::Value&)>& use);
  void Keep(std::string_view name, const Engine::Value& value);

  // For the player, since the last call. Any thread.
  struct Trouble {
    std::string text, detail;
  };
  std::vector<Trouble> TakeTroubles();

 private:
  void Tell(Trouble trouble);

  std::string folder_;
  std::map<std::string, std::string> unsaved_;  // contents by path
  std::mutex lock_;
  std::vector<Trouble> troubles_;
};

}  // namespace Practice
