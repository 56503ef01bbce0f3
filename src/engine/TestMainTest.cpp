/*
 * Entry point of the test program: it starts Google Mock and adds a listener that keeps the latest
 * log lines of the running test and prints them when that test has failed.
 */
#include <gmock/gmock.h>

#include <deque>
#include <iostream>
#include <mutex>

#include "engine/LogWatch.h"

namespace {

// A failed test says what was logged last, also when it keeps the log quiet.
class LogOfFailures : public testing::EmptyTestEventListener {
 public:
  LogOfFailures() {
    Engine::SetLogWatch([this](Engine::LogLevel, std::string_view text) {
      std::lock_guard hold(lock_);
      last_.emplace_back(text);
      if (last_.size() > 10) last_.pop_front();
    });
  }

 private:
  void OnTestStart(const testing::TestInfo&) override {
    std::lock_guard hold(lock_);
    // Lines of an earlier test must not show up under this one.
    last_.clear();
  }
  void OnTestEnd(const testing::TestInfo& test) override {
    std::lock_guard hold(lock_);
    if (test.result()->Failed())
      for (auto& line : last_) std::cout << "logged: " << line << '\n';
  }

  std::mutex lock_;
  std::deque<std::string> last_;
};

}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  // The list of listeners takes ownership of the object.
  testing::UnitTest::GetInstance()->listeners().Append(new LogOfFailures);
  return RUN_ALL_TESTS();
}
