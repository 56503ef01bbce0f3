/*
 * Gives each test a temporary folder for the phone's files, a practice server and a captured log.
 * SetUp prepares the folder and the log once and calls StartGame, which a test can call again to
 * begin anew over the same files and server. StartLogin or LogIn then takes the player in, Until
 * lets frames run until a condition holds, and Dialog, HasLogged and LinesWith show what came of
 * it.
 */
#pragma once
// The fixture for tests of what passes between the player, the phone and the servers: the practice
// server, and a game that can be ended at any moment and started again on the same phone.
#include <gmock/gmock.h>
#include <stdlib.h>

#include <filesystem>
#include <map>
#include <sstream>
#include <string>

#include "account/AccountDataStore.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "engine/Log.h"
#include "engine/SceneTest.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/Replaced.h"
#include "practice/Server.h"
#include "server/ClientHooks.h"
#include "server/TarnHandler.h"
#include "shell/GameManager.h"
#include "shell/LoginManager.h"
#include "shell/RellPlatformHandler.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InputBlocker.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

class ShellTest : public SceneTest {
 protected:
  void SetUp() override {
    std::string name = (std::filesystem::temp_directory_path() / "phone-XXXXXX").string();
    // mkdtemp writes the unique ending over the six X's in place, so it needs a string that it may
    // change.
    ASSERT_NE(mkdtemp(name.data()), nullptr);
    phone_ = name;
    // The sink holds this, so TearDown has to put the old one back before the fixture goes.
    // Whoever touches log_ takes lock_ first.
    oldSink_ = SetLogSink([this](LogLevel, std::string_view text) {
      std::lock_guard hold(lock_);
      log_ += std::string(text) + "\n";
    });
    StartGame();
  }
  void TearDown() override {
    // The scene ends first, while its log and its folder are still there.
    SceneTest::TearDown();
    SetLogSink(oldSink_);
    std::filesystem::remove_all(phone_);
  }

  // Also ends the one that runs, without a word to anybody.
  void StartGame() {
    SceneTest::SetUp();
    Platform::Files::SetFolders(phone_, "assets");
    // Each start is a minute after the one before: the first at 1'700'000'060'000, the next at
    // 1'700'000'120'000.
    Platform::Clock::SetUtcMillis(now_ += 60000);
    Datatable::AddSampleTables(
        R"({"SettingWorld": {"CheckPostPollingInterval": {"Key": "CheckPostPollingInterval", "Value": 60}}})");
    // Tables and texts are read only here. A test has to fill them before ShellTest::SetUp, or
    // call StartGame again afterwards.
    Datatable::AddSampleTables(tables);
    for (const auto& [id, text] : texts) Datatable::AddBuiltInText(ToInt(id), text);
    const std::string address = "http://" + server.listener().Address();
    RellPlatformHandler::setURL(address + "/platform");
    TarnHandler::Init(address + "/game");
    TarnHandler::chatServerURL = "ws://" + server.listener().Address() + "/chat";
    const auto lasting = SceneObject::Make("Operator");
    lasting->Add<AccountDataStore>();
    lasting->Add<GameManager>();
    Show<LoginManager>();
    Show<GlobalPopupManager>();
    Show<GlobalOverlayPopupManager>();
    dialogs = Show<SystemPopupManager>();
    topDialogs = Show<SuperOverlayPopupManager>();
    Show<InputBlocker>();
    // The last game's login must not count for this one.
    result.clear();
  }
  // The touch on the title screen; the result is "in", "failed" or "refused".
  void StartLogin() {
    LoginManager::Login(Free([this] { result = "in"; }), Free([this] { result = "failed"; }),
                        Free([this] { result = "refused"; }));
  }
  void LogIn() {
    StartLogin();
    if (IsShown("OnClickGuest")) Touch("OnClickGuest");
    // Also waits for the requests that follow the login, so that the test begins with none under
    // way.
    ASSERT_TRUE(Until([this] { return result == "in" && !TarnHandler::isRequesting(); }));
  }
  template <class F>
  bool Until(F condition) {
    return Practice::RunUntil(condition);
  }
  // Empty if no popup is open; the text is looked up only when there is one.
  std::string Dialog() { return dialogs->GetShowPopups().empty() ? "" : Text("m_BodyTexts"); }
  bool HasLogged(std::string_view text) {
    std::lock_guard hold(lock_);
    return log_.find(text) != log_.npos;
  }
  std::vector<std::string> LinesWith(std::string_view text) {
    std::lock_guard hold(lock_);
    std::vector<std::string> lines;
    std::istringstream log(log_);
    for (std::string line; std::getline(log, line);)
      if (line.find(text) != line.npos) lines.push_back(line);
    return lines;
  }

  std::string tables = "{}";
  std::map<UITextEnum, std::string> texts;
  // Isn't made anew by StartGame, so it outlives the game as the files in phone_ do.
  Practice::Server server{{}};
  Ref<SystemPopupManager> dialogs;
  Ref<SuperOverlayPopupManager> topDialogs;
  std::string result;

 private:
  int64_t now_ = 1'700'000'000'000;
  std::string phone_, log_;
  std::mutex lock_;
  LogSink oldSink_;
};

}  // namespace Tarn
