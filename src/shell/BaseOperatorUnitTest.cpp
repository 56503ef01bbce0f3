// What happens to the game as a whole, from the first scene on.
#include "shell/BaseOperatorUnit.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <algorithm>
#include <filesystem>

#include "account/AccountDataStore.h"
#include "app/Script.h"
#include "engine/MainThread.h"
#include "engine/Scenes.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/ScriptedServer.h"
#include "practice/Server.h"
#include "records/WorldBossRecords.h"
#include "server/TarnHandler.h"
#include "shell/MainUI.h"
#include "shell/SceneLoadingHandler.h"

namespace Tarn {
namespace {

class BaseOperatorUnitTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    storage_ = (std::filesystem::temp_directory_path() / "app-XXXXXX").string();
    ASSERT_NE(mkdtemp(storage_.data()), nullptr);
    Platform::Files::SetFolders(storage_, "assets");
    ZU::Global::cfg().Set("rellrouterURL", server.routerURL());
    Scenes::Load("00_Splash");
    Play({"touch OnClickTermsCheckBtn", "touch OnClickPrivacyCheckBtn", "touch m_StartButton",
          "touch OK", "touch OnClickBtn_TouchScreen", "touch OnClickGuest", "expect Ann"});
  }
  void TearDown() override {
    ResetWorld();
    std::filesystem::remove_all(storage_);
  }
  void Play(const std::vector<std::string>& lines) {
    App::Script script(true);
    for (const auto& line : lines) script.Add(line);
    script.End();
    ASSERT_TRUE(Practice::RunUntil([&] {
      script.Run();
      return script.done();
    }));
  }

  Practice::Server server{{}};

 private:
  std::string storage_;
};

TEST_F(BaseOperatorUnitTest, ARestartWaitsForTheSceneThatIsLoading) {
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::Base, false);
  Practice::RunFrames(2);
  BaseOperatorUnit::RestartApp();
  Play({"touch OnClickBtn_TouchScreen", "expect Ann"});
}

TEST_F(BaseOperatorUnitTest, ASceneThatIsLeftAtOnceStaysBehindTheLoadingScreen) {
  const auto app = BaseOperatorUnit::instance();
  const auto screen = FindInScene<SceneLoadingHandler>()->object()->Find("m_CanvasGroup");
  for (const auto scene : {PlaySceneType::Base, PlaySceneType::Lobby}) {
    app->LoadLevel_Async(scene, false);
    ASSERT_TRUE(Practice::RunUntil([&] { return app->IsLoaded(); }));
  }
  Practice::RunFrames(10);
  EXPECT_TRUE(screen->active());
  Practice::RunFrames(30);
  EXPECT_FALSE(screen->active());
}

TEST_F(BaseOperatorUnitTest, ASeasonThatTheServerDoesNotKnowIsAskedForOnce) {
  Practice::ScriptedServer forgetful;
  TarnHandler::Init(forgetful.url());
  AccountDataStore::instance()->worldBossSeasonInfo->startDateNext = 0;
  const auto ui = FindInScene<MainUI>();
  ui->SetEnabled(false);
  ui->SetEnabled(true);
  Practice::RunFrames(200);
  const auto commands = forgetful.TakeCommands();
  EXPECT_EQ(std::ranges::count(commands, "worldBossSeasonInfo"), 1);
}

}  // namespace
}  // namespace Tarn
