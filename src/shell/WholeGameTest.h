#pragma once
// The fixture for tests of the game as a whole, from its first scene on: a new guest plays it as a
// player or a script does.
#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <string>
#include <vector>

#include "app/Script.h"
#include "engine/MainThread.h"
#include "engine/Scenes.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/Server.h"

namespace Tarn {

class WholeGameTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    storage_ = (std::filesystem::temp_directory_path() / "game-XXXXXX").string();
    ASSERT_NE(mkdtemp(storage_.data()), nullptr);
    Platform::Files::SetFolders(storage_, "assets");
    ZU::Global::cfg().Set("rellrouterURL", server.routerURL());
    Scenes::Load("00_Splash");
    Play({"touch OnClickTermsCheckBtn", "touch OnClickPrivacyCheckBtn", "touch m_StartButton",
          "touch OK", "touch OnClickBtn_TouchScreen", "touch OnClickGuest", "touch OnClickSkip",
          "expect Choose a name"});
  }
  void TearDown() override {
    ResetWorld();
    std::filesystem::remove_all(storage_);
  }

  void Play(const std::vector<std::string>& lines) {
    App::Script script(true);
    for (const auto& line : lines) script.Add(line);
    script.End();
    ASSERT_TRUE(Practice::RunUntil(
        [&] {
          script.Run();
          return script.done();
        },
        0.02, 20000));
  }

  Practice::Server server{{}};

 private:
  std::string storage_;
};

}  // namespace Tarn
