/*
 * Sets up an account, sample tables and a scripted server for screen tests, and records what
 * reaches the log, the server and the message display. SetUp brings up the managers and tables
 * before the account store, and the test then shows its own screen. Sent waits for open requests
 * and returns them as text, so a test can compare whole sequences.
 */
#pragma once
// The fixture for tests of the screens around the world map: an account, two areas, a server that
// says what a test tells it, and a scene with everything that such screens look for.
#include <gmock/gmock.h>

#include <string>
#include <string_view>
#include <vector>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "framework/GlobalDataStore.h"
#include "framework/Json.h"
#include "practice/FrameLoop.h"
#include "practice/Replaced.h"
#include "practice/ScriptedServer.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/PanelManager.h"
#include "ui/PopupTest.h"
#include "ui/QXEffectItemManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

// Has the panels that these screens open.
class WorldPanels : public PanelManager {
  SCENE_CLASS(WorldPanels, PanelManager)
};

class WorldScreenTest : public PopupTest {
 protected:
  static constexpr int64_t kNow = 1'700'000'000'000;
  static constexpr int32_t kMeadow = 11, kForest = 12, kMeadowHard = 21;  // areas 1, 2, 1

  void SetUp() override {
    // Set before the base fixture starts, so that its log lines are caught too.
    old_ = SetLogSink([this](LogLevel, std::string_view text) { log += std::string(text) + "\n"; });
    PopupTest::SetUp();
    Platform::Clock::SetUtcMillis(kNow);
    TarnHandler::Init(server.url());
    Show<GlobalDataStore>();
    Show<QXEffectItemManager>();
    panels = Show<WorldPanels>();
    dialogs = Show<SystemPopupManager>();
    Datatable::AddSampleTables(R"({
      "Search_Area": {
        "11": {"ID": 11, "Area": 1, "NumEP": 6, "SearchCostItemID": 13, "SearchCostItemVal": 100},
        "12": {"ID": 12, "Area": 2, "SearchIDForUnlock": 11, "SearchCostItemID": 13},
        "21": {"ID": 21, "Area": 1, "Difficulty": 1, "SearchIDForUnlock": 12}},
      "SettingWorld": {"1": {"Key": "OpenedAreaNormal", "Value": 10},
                       "2": {"Key": "OpenedAreaHard", "Value": 10}}})");
    Name("Search_Area.Name.11", "Meadow");
    Name("Search_Area.Name.12", "Forest");
    Name("Search_Area.Name.21", "Dark Meadow");
    SceneObject::Make("account")->Add<AccountDataStore>();
    store = AccountDataStore::instance();
    // Runs a frame without letting time pass, so that the new objects are in place before the test
    // goes on.
    Step(0);
  }
  void TearDown() override {
    PopupTest::TearDown();
    // The sink writes to a member of this fixture, so it must not stay in place after the test. It
    // goes last to catch the log of the base's teardown.
    SetLogSink(old_);
  }

  static Value Json(std::string_view text) { return ZU::Util::JsonDecode(text); }
  static void Name(const std::string& key, const std::string& text) {
    Datatable::Build::Change([&] { Datatable::dtML.Edit()[key] = text; });
  }
  static void Text(UITextEnum id, const std::string& text) {
    Datatable::AddBuiltInText(ToInt(id), text);
  }
  using PopupTest::Text;
  static void Setting(const std::string& key, double value) {
    // The value is written as a decimal: 12 becomes 12.000000.
    Datatable::AddSampleTables(R"({"SettingWorld":{")" + key + R"(":{"Key":")" + key +
                               R"(","Value":)" + std::to_string(value) + "}}}");
  }
  // What the requests since the last call asked for, once they are answered.
  std::vector<std::string> Sent() {
    // A request still under way would otherwise be missed or end up in the next call's list.
    EXPECT_TRUE(Practice::RunUntil([] { return !QXRequest::IsWait(); }));
    Step(0.1);
    std::vector<std::string> all;
    for (const Value& r : server.TakeRequests()) {
      const Value* param = r.Find("param");
      // Gives the command, then a space and its parameters as JSON, such as openArea
      // {"idSearch":11}; a request without parameters is the command alone.
      all.push_back(r.Find("cmd")->AsText() + (param ? " " + ZU::Util::JsonEncode(*param) : ""));
    }
    return all;
  }
  PanelType Panel() const { return panels->currentPanelData()->type; }
  // Searches everything logged since SetUp, so an early line still counts later in the test.
  bool HasLogged(std::string_view text) const { return log.find(text) != std::string::npos; }

  Practice::ScriptedServer server;
  Ref<AccountDataStore> store;
  Ref<PanelManager> panels;
  Ref<SystemPopupManager> dialogs;
  std::string log;
  std::vector<std::string> messages;  // short ones on the screen
  // Catches the short messages in the list above in place of the usual display.
  Practice::Replaced<decltype(AccountHooks::ShowMessage)> message_{
      AccountHooks::ShowMessage,
      Free([this](const std::string& text) { messages.push_back(text); })};

 private:
  LogSink old_;
};

}  // namespace Tarn
