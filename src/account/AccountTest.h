/*
 * Gives each test an empty world with one AccountDataStore in it, a clock at zero and a log that
 * it can read. The constructor and the destructor both reset the world, so nothing passes from one
 * test to the next.
 */
#pragma once
#include <gtest/gtest.h>

#include <string>
#include <string_view>

#include "account/AccountDataStore.h"
#include "data/SampleTables.h"
#include "engine/Frame.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneObject.h"
#include "framework/Json.h"
#include "platform/Clock.h"

namespace Tarn {

// For tests of what the account knows: a fresh account, sample tables, and the server's clock.
class AccountTest : public testing::Test {
 protected:
  static constexpr int64_t kMinute = 60000, kHour = 60 * kMinute, kDay = 24 * kHour;

  AccountTest() {
    ResetWorld();
    old_ =
        SetLogSink([this](LogLevel, std::string_view text) { log_ += std::string(text) + '\n'; });
    SceneObject::Make("account")->Add<AccountDataStore>();
    SetTime(0);
  }
  ~AccountTest() override {
    // The sink writes to log_ through this, so the old one must be back before the fixture is
    // gone.
    SetLogSink(old_);
    ResetWorld();
  }

  static Ref<AccountDataStore> store() { return AccountDataStore::instance(); }
  static Value Json(std::string_view text) { return ZU::Util::JsonDecode(text); }
  // The server's time in milliseconds since 1970.
  static void SetTime(int64_t millis) {
    Platform::Clock::SetUtcMillis(millis);
    Frame(0);
  }
  static void SetSetting(const std::string& key, int32_t value) {
    // The key goes into the JSON as it is, so it can't hold quotes or backslashes.
    Datatable::AddSampleTables(R"({"SettingWorld":{")" + key + R"(":{"Key":")" + key +
                               R"(","Value":)" + std::to_string(value) + "}}}");
  }

  std::string log_;

 private:
  LogSink old_;
};

}  // namespace Tarn
