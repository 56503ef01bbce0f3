/*
 * Stands up a whole town without a real server, so that tests can drive its panels and read back
 * what was asked and said. SetUp loads the practice tables, fixes the clock, points TarnHandler at
 * the scripted server and adds the stores and popup managers before any data arrives. Changes to
 * the account then travel as replies: Town and User wrap JSON in an answer to a request and wait
 * for it. Afterwards a test acts on a panel, calls Sent for the requests made and Said for the
 * last short message.
 */
#pragma once
// The fixture for tests of the town: the sample world's tables, and a small town that a test
// changes as the server does.
#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "framework/GlobalDataStore.h"
#include "framework/Json.h"
#include "practice/FrameLoop.h"
#include "practice/Replaced.h"
#include "practice/ScriptedServer.h"
#include "practice/World.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "server/TownRequests.h"
#include "town/BasePanel.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PopupTest.h"
#include "ui/QXEffectItemManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

class TownScreenTest : public PopupTest {
 protected:
  // Milliseconds. The clock is set to it and the refinery's productTime equals it, so production
  // starts at the moment the test does.
  static constexpr int64_t kNow = 1'700'000'000'000;

  // The log is silenced before the base SetUp, so its lines are dropped too. The server's address
  // and the stores must be in place before User and Town, which already make requests.
  void SetUp() override {
    old_ = SetLogSink([](LogLevel, std::string_view) {});
    PopupTest::SetUp();
    Practice::LoadTables();
    Platform::Clock::SetUtcMillis(kNow);
    TarnHandler::Init(server.url());
    Show<GlobalDataStore>();
    Show<QXEffectItemManager>();
    Show<GlobalPopupManager>();
    dialogs = Show<SystemPopupManager>();
    SceneObject::Make("account")->Add<AccountDataStore>();
    store = AccountDataStore::instance();
    Step(0);
    User(R"({"level": 1, "cash": 100})");
    // A refinery that works, a lumber mill that was never built, and no mine.
    Town(R"({"darkether": 1000, "lumber": 1000, "cubic": 0, "hall": {"level": 1, "upgradeTime": 0},
             "workRoom": {"1": {"status": 0}, "2": {"status": 0}},
             "plant": {
               "2": {"idPlant": 2, "capacity": 1500, "storageSlot": {"0": {"level": 1}},
                     "productSlot": {"0": {"level": 1, "productTime": )" +
         std::to_string(kNow) + R"(}}},
               "3": {"idPlant": 3, "capacity": 1500}}})");
  }
  // The base is torn down while the log is still silent; only then does the former sink come back.
  void TearDown() override {
    PopupTest::TearDown();
    SetLogSink(old_);
  }
  static Value Json(std::string_view text) { return ZU::Util::JsonDecode(text); }
  // As replies of the server do.
  void Town(const std::string& changes) { Receive("modifyBase", changes); }
  void User(const std::string& changes) { Receive("modifyUser", changes); }
  // The change rides on the answer to a getBase request. Sent then waits for the answer and drops
  // that request from the record, so a test's next Sent lists just what the test itself caused.
  void Receive(const std::string& event, const std::string& json) {
    server.Answer("getBase", {{event, Json(json)}});
    TarnHandler::doGetBase();
    Sent();
  }
  // What the requests since the last call asked for, once they are answered.
  std::vector<std::string> Sent() {
    // Waits until no request is pending, since the list below is meant to hold answered ones.
    EXPECT_TRUE(Practice::RunUntil([] { return !QXRequest::IsWait(); }));
    Step(0.1);
    std::vector<std::string> all;
    for (const Value& r : server.TakeRequests()) {
      const Value* param = r.Find("param");
      // The command alone, or the command, a space and its parameters as JSON. Each request must
      // carry a cmd, as it is read without a check.
      all.push_back(r.Find("cmd")->AsText() + (param ? " " + ZU::Util::JsonEncode(*param) : ""));
    }
    return all;
  }
  Ref<BasePanel> OpenTown() {
    auto panel = Show<BasePanel>();
    panel->ShowPanelByManager({}, {});
    Step(0.1);
    return panel;
  }
  // Takes the list away as it reads it: after two messages it returns the second, and a further
  // call returns an empty text.
  std::string Said() {
    const auto all = std::exchange(messages, {});
    return all.empty() ? "" : all.back();
  }
  static std::string UIText(UITextEnum id) { return Datatable::GetUIText(id); }

  Practice::ScriptedServer server;
  Ref<AccountDataStore> store;
  Ref<SystemPopupManager> dialogs;
  std::vector<std::string> messages;  // short ones on the screen
  // Declared after messages, so it is destroyed first and the list it writes to outlives it.
  Practice::Replaced<decltype(AccountHooks::ShowMessage)> message_{
      AccountHooks::ShowMessage,
      Free([this](const std::string& text) { messages.push_back(text); })};

 private:
  LogSink old_;
};

}  // namespace Tarn
