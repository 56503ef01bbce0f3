// New players who press Enter without a look.
#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <map>
#include <optional>
#include <random>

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

class EnterTest : public testing::Test {
 protected:
  // Start calls this too, so that each language in a loop begins with a new world and an empty
  // folder. The first time storage_ is empty and nothing is removed.
  void TearDown() override {
    Engine::ResetWorld();
    std::filesystem::remove_all(storage_);
  }
  void Start(const std::string& language) {
    TearDown();
    state = {}, hand = {};
    storage_ = (std::filesystem::temp_directory_path() / "enter-XXXXXX").string();
    // mkdtemp writes the unique name into storage_ itself, so SetFolders has to come after it. The
    // server, too, must run before its address can be set.
    ASSERT_NE(mkdtemp(storage_.data()), nullptr);
    server.emplace(Practice::Server::Options{});
    Platform::Files::SetFolders(storage_, "assets");
    Platform::Device::SetSystemLanguage(language);
    ZU::Global::cfg().Set("rellrouterURL", server->routerURL());
    Engine::Scenes::Load("00_Splash");
  }
  // For half a second.
  void Look(int width = 100, int height = 30) {
    // 8 steps of 1/15 make 0.53 seconds, which is longer than kReaction: what the picture shows is
    // no longer new when the next key comes.
    constexpr int kPictures = 8;
    for (int i = 0; i < kPictures; ++i) {
      Engine::Frame(Platform::Clock::NextStep(1.0 / 15));
      view = DrawScreen(width, height, state);
      hand.OnFrame(view, state);
    }
  }
  // What the server knows of the player there.
  Practice::Value Account(Practice::Path path) {
    return server->With([&](Practice::Server& s) {
      constexpr int64_t kPlayer = 100001;
      const auto player = s.game().Find(kPlayer);
      // Null until the player exists, so callers can ask from the first frame on.
      return player ? Practice::At(player->user, path) : Practice::Value();
    });
  }

  std::optional<Practice::Server> server;
  ViewState state;
  Hand hand;
  ScreenView view{Picture(1, 1, {}), {}};

 private:
  std::string storage_;
};

constexpr TerminalEvent kEnter{TerminalEvent::Kind::Enter};

// Through the terms, the download and the first lessons to the area's third target.
TEST_F(EnterTest, LeadsOnByItself) {
  constexpr int kMost = 300;
  const struct {
    const char* language;
    int width, height;
  } cases[] = {{"English", 100, 30}, {"Korean", 80, 24}};
  for (const auto& c : cases) {
    Start(c.language);
    int presses = 0;
    // Ends as soon as the account has that entry; a run that is stuck stops at kMost, and the
    // picture in the message below shows where.
    for (; presses < kMost && Account({"mainQuestLog", 1012}).isNull(); ++presses) {
      Look(c.width, c.height);
      hand.Do(kEnter, view, state);
    }
    EXPECT_LT(presses, kMost) << view.picture.Text();
    EXPECT_FALSE(Account({"hero", 1002, "item", 0}).isNull()) << "the lesson's axe";
  }
}

TEST_F(EnterTest, TakesNothingThatNoLetterHasChosen) {
  constexpr int kPresses = 250, kBegin = 15;
  // A fixed seed gives the same row of random numbers in each run.
  std::mt19937 random(7);
  std::map<std::string, double> purse;
  std::string pressed;
  Start("English");
  for (int i = 0; i < kPresses && !HasFailure(); ++i) {
    Look();
    const Control* chosen = state.choice.In(view);
    TerminalEvent e = kEnter;
    // Steps 0 to 15 press no letters. After that about every second step presses the key of some
    // control, which may choose a price but must not pay it.
    if (const auto& all = view.controls; i > kBegin && !all.empty() && random() % 2)
      e = {TerminalEvent::Kind::Sign, all[random() % all.size()].key};
    else if (chosen && chosen->use >= Control::Use::Pays)
      e = {TerminalEvent::Kind::Escape};
    pressed += e.sign ? Encoded(e.sign) : e.kind == kEnter.kind ? "⏎" : "⎋";
    hand.Do(e, view, state);
    for (const char* name : {"gold", "cash", "ether"})
      if (const auto now = Account({name}); !now.isNull())
        EXPECT_GE(now.AsDouble(), std::exchange(purse[name], now.AsDouble()))
            << name << " after " << pressed << "\n"
            << view.picture.Text();
  }
}

}  // namespace
}  // namespace App
