// Somebody who presses anything for some minutes of the sample world.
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

namespace App {
namespace {

// What a player takes for one thing: an object, or what stands in a row of a list.
using Thing = std::tuple<Engine::RefBase, std::string, std::string>;
Thing ThingOf(const Control& c) {
  if (!c.thing.pool.empty()) return {c.thing.list, c.thing.text, c.thing.place};
  return {c.object, c.thing.list ? c.thing.list->name() : "", c.thing.text};
}
using Things = std::map<Thing, Control>;

// The buttons of the menu lie beside each other.
Engine::RefBase PageOf(const Control& c) {
  return c.thing.page ? c.thing.page->parent() : Engine::Ref<Engine::SceneObject>();
}

// What was and still is there has its key. What is new has none that meant something else just
// before, unless most of that page has gone, or it stands in the same list.
void ExpectSameKeys(const Things& before, const Things& now) {
  std::map<char32_t, const Control*> gone;
  std::map<Engine::RefBase, int> left;  // by page
  for (auto& [thing, c] : before) {
    const auto it = now.find(thing);
    left[PageOf(c)] += it == now.end() ? -1 : 1;
    if (it == now.end())
      gone[c.key] = &c;
    else
      EXPECT_EQ(Encoded(c.key), Encoded(it->second.key)) << c.label;
  }
  for (auto& [thing, c] : now) {
    const auto it = gone.find(c.key);
    if (it == gone.end() || before.contains(thing)) continue;
    const Control& old = *it->second;
    EXPECT_TRUE(left[PageOf(old)] < 0 || old.label == c.label ||
                (c.thing.list && c.thing.list == old.thing.list))
        << old.label << " became " << c.label;
  }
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
  void SetUp() override {
    Engine::ResetWorld();
    storage_ = (std::filesystem::temp_directory_path() / "keys-XXXXXX").string();
    ASSERT_NE(mkdtemp(storage_.data()), nullptr);
    Platform::Files::SetFolders(storage_, "assets");
    ZU::Global::cfg().Set("rellrouterURL", server_.routerURL());
    Engine::Scenes::Load("00_Splash");
    Script script(true);
    for (const char* line : {"touch OnClickTermsCheckBtn", "touch OnClickPrivacyCheckBtn",
                             "touch m_StartButton", "touch OK", "touch OnClickBtn_TouchScreen",
                             "touch OnClickGuest", "touch OnClickSkip", "touch m_EnterButton"})
      script.Add(line);
    script.End();
    ASSERT_TRUE(Practice::RunUntil([&] { return script.Run(), script.done(); }, 0.02, 20000));
  }
  void TearDown() override {
    Engine::ResetWorld();
    std::filesystem::remove_all(storage_);
  }

 private:
  Practice::Server server_{{}};
  std::string storage_;
};

TEST_F(KeysTest, NoKeyEverChangesItsThing) {
  std::mt19937 random(7);
  auto below = [&](size_t n) { return static_cast<int>(random() % n); };
  ViewState state;
  Hand hand;
  Things before;
  std::map<std::string, char32_t> heroes;
  std::map<std::tuple<Engine::RefBase, int, std::string>, char32_t> rows;
  std::string pressed;
  for (int picture = 0; picture < 15 * 180 && !Platform::Device::isQuitting(); ++picture) {
    Engine::Frame(Platform::Clock::NextStep(1.0 / 15));
    ScreenView view = DrawScreen(100, 30, state);
    hand.OnFrame(view);

    Things now;
    std::set<Thing> twins;  // nobody can tell which is which
    std::set<char32_t> keys;
    for (const Control& c : view.controls)
      if (c.key) {
        EXPECT_TRUE(keys.insert(c.key).second) << c.label;
        if (!now.emplace(ThingOf(c), c).second) twins.insert(ThingOf(c));
        // Heroes have theirs by name, on every page and in any order.
        if (c.sort == Control::Sort::Lasting && !c.thing.pool.empty())
          EXPECT_EQ(heroes.try_emplace(c.label, c.key).first->second, c.key) << c.label;
      }
    // Twins that stay where they are, too, such as those that are chosen for sale.
    const auto rowsBefore = std::exchange(rows, {});
    for (const Control& c : view.controls) {
      if (!c.key) continue;
      const auto key = rows.emplace(std::tuple(c.object, c.thing.row, c.label), c.key).first;
      if (const auto it = rowsBefore.find(key->first); it != rowsBefore.end())
        EXPECT_EQ(Encoded(it->second), Encoded(c.key)) << c.label;
    }
    std::erase_if(now, [&](auto& entry) { return twins.contains(entry.first); });
    ExpectSameKeys(before, now);
    ASSERT_FALSE(HasFailure()) << "after" << pressed << "\n" << view.picture.Text();
    before = std::move(now);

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
}

}  // namespace
}  // namespace App
