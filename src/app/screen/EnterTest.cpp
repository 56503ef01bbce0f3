// A new player who presses nothing but Enter.
#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>

#include "app/screen/Hand.h"
#include "engine/MainThread.h"
#include "engine/Scenes.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "platform/Device.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/Server.h"

namespace App {
namespace {

// Through the terms, the download and the first lessons to the area's third target.
TEST(EnterTest, LeadsANewPlayerOn) {
  constexpr int kPictures = 15, kPresses = 150;
  const struct {
    const char* language;
    int width, height;
  } cases[] = {{"English", 100, 30}, {"Korean", 80, 24}};
  for (const auto& c : cases) {
    Engine::ResetWorld();
    std::string storage = (std::filesystem::temp_directory_path() / "enter-XXXXXX").string();
    ASSERT_NE(mkdtemp(storage.data()), nullptr);
    Practice::Server server({});
    Platform::Files::SetFolders(storage, "assets");
    Platform::Device::SetSystemLanguage(c.language);
    ZU::Global::cfg().Set("rellrouterURL", server.routerURL());
    Engine::Scenes::Load("00_Splash");

    const auto has = [&](const Practice::Path& path) {
      return server.With([&](Practice::Server& s) {
        constexpr int64_t kPlayer = 100001;
        const auto player = s.game().Find(kPlayer);
        return player && !Practice::At(player->user, path).isNull();
      });
    };
    ViewState state;
    Hand hand;
    ScreenView view{Picture(1, 1, {}), {}};
    int presses = 0;
    for (int picture = 1; presses < kPresses && !has({"mainQuestLog", 1012}); ++picture) {
      Engine::Frame(Platform::Clock::NextStep(1.0 / kPictures));
      view = DrawScreen(c.width, c.height, state);
      hand.OnFrame(view, state);
      if (picture % kPictures == 0) hand.Do({TerminalEvent::Kind::Enter}, view, state), ++presses;
    }
    EXPECT_LT(presses, kPresses) << view.picture.Text();
    EXPECT_TRUE(has({"hero", 1002, "item", 0})) << "Odo's first lesson is an axe for Grusha";
    Engine::ResetWorld();
    std::filesystem::remove_all(storage);
  }
}

}  // namespace
}  // namespace App
