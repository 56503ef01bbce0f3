// People who press anything for some minutes of the sample world.
#include "app/screen/Keys.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <random>
#include <set>

#include "app/Script.h"
#include "app/screen/Hand.h"
#include "engine/MainThread.h"
#include "engine/Scenes.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "platform/Device.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/Server.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

// Where a button stands. What only code gives a name goes by that.
std::string PlaceOf(const Control& c) {
  std::string place = c.object->Get<Tarn::UITextSetter>() ? "" : " " + c.label;
  for (const Engine::SceneObject* o = c.object.get(); o; o = o->parent().get())
    place = "/" + o->name() + place;
  return place;
}

// The arrows lead from what is chosen to everything in its window.
void ExpectArrowsReachAll(const ScreenView& view, Choice choice) {
  const Control* first = choice.In(view);
  std::vector<const Control*> ways;
  if (first) ways.push_back(first);
  std::set<const Control*> reached(ways.begin(), ways.end());
  while (!ways.empty()) {
    const Control* from = ways.back();
    ways.pop_back();
    choice.Take(*from);
    for (const auto& [right, down] : {std::pair(-1, 0), {1, 0}, {0, -1}, {0, 1}})
      if (const Control* to = choice.Next(view, right, down); to && reached.insert(to).second)
        ways.push_back(to);
  }
  for (const Control& c : view.controls)
    EXPECT_TRUE(!c.CanBeChosen() || !first || c.window != first->window || reached.contains(&c))
        << c.label << " from " << first->label << "\n"
        << view.picture.Text();
}

class KeysTest : public testing::Test {
 protected:
  void TearDown() override { Engine::ResetWorld(); }

  // Each number is another player, who goes other ways and buys other things.
  void Play(unsigned habits, int pictures);

  std::map<std::string, char32_t> buttons_, heroes_;  // of all players
};

void KeysTest::Play(unsigned habits, int pictures) {
  Engine::ResetWorld();
  std::string storage = (std::filesystem::temp_directory_path() / "keys-XXXXXX").string();
  ASSERT_NE(mkdtemp(storage.data()), nullptr);
  const Practice::Server server({});
  Platform::Files::SetFolders(storage, "assets");
  ZU::Global::cfg().Set("rellrouterURL", server.routerURL());
  Engine::Scenes::Load("00_Splash");
  Script script(true);
  for (const char* line : {"touch OnClickTermsCheckBtn", "touch OnClickPrivacyCheckBtn",
                           "touch m_StartButton", "touch OK", "touch OnClickBtn_TouchScreen",
                           "touch OnClickGuest", "touch OnClickSkip", "touch m_EnterButton"})
    script.Add(line);
  script.End();
  ASSERT_TRUE(Practice::RunUntil([&] { return script.Run(), script.done(); }, 0.02, 20000));

  std::mt19937 random(habits);
  auto below = [&](size_t n) { return static_cast<int>(random() % n); };
  ViewState state;
  Hand hand;
  // What stands in lists, by list and row, and how long the lists are.
  std::map<std::tuple<Engine::RefBase, int, std::string>, char32_t> rows;
  std::map<Engine::RefBase, int> lists;
  std::string pressed;
  for (int picture = 0; picture < pictures && !Platform::Device::isQuitting(); ++picture) {
    Engine::Frame(Platform::Clock::NextStep(1.0 / 15));
    ScreenView view = DrawScreen(100, 30, state);
    hand.OnFrame(view);

    std::set<char32_t> keys;
    const auto rowsBefore = std::exchange(rows, {});
    const auto listsBefore = std::exchange(lists, {});
    for (const Control& c : view.controls) {
      if (!c.key) continue;
      EXPECT_TRUE(keys.insert(c.key).second) << c.label;
      if (c.thing.list) lists[c.thing.list] = c.thing.rows;
      if (c.sort == Control::Sort::Lasting && c.thing.isReused)
        EXPECT_EQ(heroes_.try_emplace(c.label, c.key).first->second, c.key) << c.label;
      else if (c.sort == Control::Sort::Thing || c.sort == Control::Sort::Lasting)
        rows[{c.thing.list, c.thing.row, c.object->name()}] = c.key;
      else
        EXPECT_EQ(Encoded(buttons_.try_emplace(PlaceOf(c), c.key).first->second), Encoded(c.key))
            << PlaceOf(c);
    }
    // Whoever is chosen, and whatever is in view.
    for (auto& [row, key] : rows)
      if (const auto it = rowsBefore.find(row); lists == listsBefore && it != rowsBefore.end())
        EXPECT_EQ(Encoded(it->second), Encoded(key)) << std::get<2>(row);
    ASSERT_FALSE(HasFailure()) << "after" << pressed << "\n" << view.picture.Text();

    // A terminal may have any size.
    if (ViewState other; picture % 10 == 0)
      DrawScreen(1 + below(picture % 20 ? 30 : 500), 1 + below(picture % 20 ? 12 : 200), other);
    if (picture % 8 || view.controls.empty()) continue;
    ExpectArrowsReachAll(view, state.choice);
    const Control& c = view.controls[static_cast<size_t>(below(view.controls.size()))];
    TerminalEvent e{TerminalEvent::Kind::Sign, c.key};
    if (!c.key) e.kind = TerminalEvent::Kind::Escape;
    pressed += " > " + (c.key ? c.label : "Esc");
    hand.Do(e, view, state);
  }
  Engine::ResetWorld();
  std::filesystem::remove_all(storage);
}

TEST_F(KeysTest, FollowFromThePageWhateverWasBefore) {
  for (const unsigned habits : {7, 8})
    if (!HasFatalFailure()) Play(habits, 15 * 120);
}

}  // namespace
}  // namespace App
