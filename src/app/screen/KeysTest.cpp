// People who press anything for some minutes of the sample world.
#include "app/screen/Keys.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <filesystem>
#include <random>
#include <ranges>
#include <set>

#include "app/Script.h"
#include "app/screen/Hand.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/UICoreDetailPageHandler.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/Scenes.h"
#include "explore/WorldMapHandler.h"
#include "explore/WorldScreenTest.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "heroes/HeroList.h"
#include "heroes/HeroTest.h"
#include "platform/Device.h"
#include "platform/Files.h"
#include "practice/FrameLoop.h"
#include "practice/Server.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "ui/UITextSetter.h"

namespace App {
namespace {

// Each key has one meaning and can be typed, and what lies in front has one while any is free, but
// for cores that were chosen from a list.
void ExpectKeys(const ScreenView& view) {
  // The pool has to match what OthersNow() in Keys.cpp deals out, capitals and spare together, or
  // keys given rightly would fail here.
  const bool isKorean = Tarn::DeviceSaveManager::Inst()->GetLanguage() == "ko";
  std::string free = "adefghijkmpqrstuvwxyz1234567890";
  free += isKorean ? "QWERTOP!@#$%^&*~=" : "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
  // These five are missing from kLetters and so from the pool. Erasing them finds nothing, so they
  // need this way past the check; the set still catches one that is given twice.
  constexpr std::string_view kLeaving = "bclno";  // are only given by name
  std::string without;
  std::set<char32_t> keys;
  for (const Control& c : view.controls) {
    const char key = static_cast<char>(c.key);
    // The last part mirrors TakesKey: outside windows, a core that isn't a thing in a list gets no
    // key by design.
    if (!c.key && c.window == view.window && c.CanBeChosen() && c.kind != Control::Kind::Hold &&
        (c.window || c.sort == Control::Sort::Thing ||
         !c.object->GetInParents<Tarn::CoreListItem>()))
      without += "\n" + c.label;
    if (!c.key) continue;
    EXPECT_TRUE(keys.insert(c.key).second) << c.label;
    EXPECT_TRUE(std::erase(free, key) || kLeaving.find(key) != kLeaving.npos) << c.label << key;
  }
  // Controls may go without a key only once the pool is used up. A leaving letter that nobody has
  // doesn't count as free.
  EXPECT_TRUE(without.empty() || free.empty()) << free << " is free, but not for" << without;
}

bool HasKeys(const ScreenView& view) {
  return std::ranges::any_of(view.controls, [](auto& c) { return c.key && c.CanBePressed(); });
}

// Where a button stands. What only code gives a name goes by that.
std::string PlaceOf(const Control& c) {
  std::string place = c.object->Get<Tarn::UITextSetter>() ? "" : " " + c.label;
  // Goes up to the root and puts each name in front, so the place reads from the root down to the
  // control.
  for (const Engine::SceneObject* o = c.object.get(); o; o = o->parent().get())
    place = "/" + o->name() + place;
  return place;
}

// The arrows lead from what is chosen to everything in its window.
void ExpectArrowsReachAll(const ScreenView& view, Choice choice) {
  // The choice is a copy, so this walk doesn't move what the player has chosen. If nothing is
  // chosen, there is no start and all checks below pass.
  const Control* first = choice.In(view);
  std::vector<const Control*> ways;
  if (first) ways.push_back(first);
  std::set<const Control*> reached(ways.begin(), ways.end());
  // What is reached for the first time is put on the stack once, so the walk ends even where
  // arrows lead in circles.
  while (!ways.empty()) {
    const Control* from = ways.back();
    ways.pop_back();
    // Next starts from what is chosen, so the control has to be taken before its four neighbours
    // are asked for.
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

using Tarn::HeroTest;

class KeysTest : public testing::Test {
 protected:
  // A failed ASSERT leaves Play before its own reset at the end; this one clears the world then,
  // too.
  void TearDown() override { Engine::ResetWorld(); }

  // Each number is another player, who goes other ways and buys other things.
  void Play(unsigned habits, int pictures, const std::string& language);

  // The place from PlaceOf, with the first key seen there. Later pictures must show the same one.
  std::map<std::string, char32_t> buttons_;  // of all players
};

void KeysTest::Play(unsigned habits, int pictures, const std::string& language) {
  Engine::ResetWorld();
  // mkdtemp writes the real name over the six X, so the string must be one that can be changed.
  std::string storage = (std::filesystem::temp_directory_path() / "keys-XXXXXX").string();
  ASSERT_NE(mkdtemp(storage.data()), nullptr);
  Practice::Server server({});
  Platform::Files::SetFolders(storage, "assets");
  Platform::Device::SetSystemLanguage(language);
  // The address has to be set before the first scene loads, so that the game finds the practice
  // server.
  ZU::Global::cfg().Set("rellrouterURL", server.routerURL());
  Engine::Scenes::Load("00_Splash");
  Script script(true);
  // The way from the first screen into the game. The random presses start only when the script is
  // done.
  for (const char* line :
       {"touch OnClickTermsCheckBtn", "touch OnClickPrivacyCheckBtn", "touch m_StartButton",
        "touch m_ButtonTexts[0]", "touch OnClickBtn_TouchScreen", "touch OnClickGuest",
        "touch OnClickSkip", "touch m_EnterButton"})
    script.Add(line);
  script.End();
  ASSERT_TRUE(Practice::RunUntil([&] { return script.Run(), script.done(); }, 0.02, 20000));

  // The same number gives the same draws. below(n) gives 0 to n - 1, and n must not be 0.
  std::mt19937 random(habits);
  auto below = [&](size_t n) { return static_cast<int>(random() % n); };
  ViewState state;
  Hand hand;
  std::map<std::tuple<Engine::RefBase, int, std::string>, std::string> rows;
  std::string pressed;
  std::map<std::string, double> purse;  // letters take nothing out of it
  for (int picture = 0; picture < pictures && !Platform::Device::isQuitting(); ++picture) {
    Engine::Frame(Platform::Clock::NextStep(1.0 / 15));
    ScreenView view = DrawScreen(100, 30, state);
    hand.OnFrame(view, state);

    ExpectKeys(view);
    // Rows are compared only if the same ones, by list, row and name, stood in the picture before.
    // Where one has come or gone, the others may be counted anew.
    const auto rowsBefore = std::exchange(rows, {});
    for (const Control& c : view.controls)
      // Rows behind a window have the keys that it leaves.
      if (c.key && c.sort == Control::Sort::Thing && c.window == view.window)
        rows[{c.thing.list, c.thing.row, c.object->name()}] = Encoded(c.key);
      else if (c.key && !c.thing.list)
        EXPECT_EQ(Encoded(buttons_.try_emplace(PlaceOf(c), c.key).first->second), Encoded(c.key))
            << PlaceOf(c);
    // Whoever is chosen.
    if (std::ranges::equal(std::views::keys(rows), std::views::keys(rowsBefore)))
      EXPECT_EQ(rows, rowsBefore);
    // Asks the server for its own figures rather than reading them from the screen. A purse starts
    // at 0, so the first picture only fills it.
    server.With([&](Practice::Server& s) {
      constexpr int64_t kPlayer = 100001;
      for (const char* name : {"gold", "cash", "ether"}) {
        const double now = s.game().Find(kPlayer)->user.Find(name)->AsDouble();
        EXPECT_GE(now, std::exchange(purse[name], now)) << name;
      }
    });
    // Stops at the first bad picture, while the list of presses still tells how to get there.
    ASSERT_FALSE(HasFailure()) << "after" << pressed << "\n" << view.picture.Text();

    // A terminal may have any size, and another one a moment later.
    if (ViewState resized; picture % 10 == 0) {
      // Pictures 10, 30, 50 ... try at most 30 by 12, and 0, 20, 40 ... up to 500 by 200. The
      // state is a separate one, so the player's own view is left alone.
      DrawScreen(1 + below(picture % 20 ? 30 : 500), 1 + below(picture % 20 ? 12 : 200), resized);
      // Drawn with the state that the odd size left behind: it must not cost the usual size its
      // keys.
      const ScreenView small = DrawScreen(80, 24, resized);
      EXPECT_EQ(HasKeys(small), HasKeys(view)) << small.picture.Text() << view.picture.Text();
    }
    // One press in eight pictures gives the screen time to change. Without controls, below would
    // divide by zero.
    if (picture % 8 || view.controls.empty()) continue;
    ExpectArrowsReachAll(view, state.choice);
    const Control& c = view.controls[static_cast<size_t>(below(view.controls.size()))];
    TerminalEvent e{TerminalEvent::Kind::Sign, c.key};
    // A control without a key can't be typed, so drawing one means Escape, which also leads out of
    // windows now and then.
    if (!c.key) e.kind = TerminalEvent::Kind::Escape;
    pressed += " > " + (c.key ? c.label : "Esc");
    hand.Do(e, view, state);
  }
  Engine::ResetWorld();
  std::filesystem::remove_all(storage);
}

TEST_F(KeysTest, FollowFromThePageWhateverWasBefore) {
  for (const char* language : {"English", "Korean"}) {
    // 1800 pictures with a press in every eighth make up to 225 presses for each language.
    if (!HasFatalFailure()) Play(122, 15 * 120, language);
    // Letters come from the words on the buttons, so another language may rightly give other ones.
    buttons_.clear();
  }
}

TEST_F(HeroTest, HeroesOfOneNameHaveKeysWhileOneIsFree) {
  // Ids 5 to 79 make 75 heroes, more than the 57 keys of the usual pool or the 48 of the Korean
  // one.
  constexpr int kMoreThanKeys = 80;
  for (int id = 5; id < kMoreThanKeys; ++id) {
    const std::string hero = std::to_string(id);
    Tarn::Datatable::AddSampleTables(R"({"HeroData": {")" + hero + R"(": {"HeroID": )" + hero +
                                     R"(, "CharID": 10}}})");
    // With one name for all, its letters can't tell the heroes apart, and most wishes collide.
    Tarn::Datatable::Build::Change(
        [&] { Tarn::Datatable::dtML.Edit()["HeroData.Name." + hero] = "Ann"; });
    Heroes(R"({")" + hero + R"(": {"idHero": )" + hero + R"(, "level": 1}})");
  }
  Show<Tarn::HeroList>()->OpenHeroList(Tarn::HeroSelectMode::Detail, 0, 1, {}, true);
  for (const char* language : {"en", "ko"}) {
    Tarn::DeviceSaveManager::Inst()->SaveLanguage(language);
    ViewState state;
    const ScreenView view = DrawScreen(200, 60, state);
    // On an empty screen ExpectKeys would pass without having checked a thing.
    EXPECT_GT(view.controls.size(), 2) << view.picture.Text();
    ExpectKeys(view);
  }
}

// Who has read several keys types them without looking again.
TEST_F(HeroTest, ChoosingCoresMovesNoKeyOfTheOthers) {
  Setting("CoreMaxEnchantLevel", 15);
  Setting("CoreMaxEnchantMaterial", 5);
  Tarn::Datatable::AddSampleTables(R"({"Core": {"1": {
      "ID": 1, "CharID": 10, "CoreType": 1, "Rarity": 1, "IsEnchantBase": 1, "IsEnchantMaterial": 1}}})");
  // All thirty are of the same kind, so only idCore tells their tiles apart.
  for (int id = 1; id <= 30; ++id)
    store->core->inventory.UpdateValues(
        ZU::Util::JsonDecode("{\"" + std::to_string(id) + R"(": {"idDtCore": 1, "evo": 1}})"),
        false);
  const auto page = Show<Tarn::UICoreDetailPageHandler>();
  page->Open();
  page->Init({Tarn::CoreDetailPageSubTabType::Enchant});
  ViewState state;
  std::map<int, char32_t> keys;
  // The first picture only records the keys. The click comes after the check, so the second and
  // third show what choosing cores 1 and 2 did to them.
  for (const int chosen : {1, 2, 3}) {
    const ScreenView view = DrawScreen(100, 40, state);
    for (const Control& c : view.controls)
      if (const auto tile = c.object->GetInParents<Tarn::CoreListItem>();
          tile && c.sort == Control::Sort::Thing)
        EXPECT_EQ(keys.try_emplace(tile->Core()->idCore, c.key).first->second, c.key)
            << view.picture.Text();
    page->object()->GetInChildren<Tarn::CoreList>()->GetCoreListItemById(chosen)->OnClickItem();
  }
  // Makes sure that every core was on the screen and compared.
  EXPECT_EQ(keys.size(), 30);
}

using Engine::List, Engine::Map;

class MapWithoutTheFirst : public Tarn::WorldMapHandler {
  SCENE_CLASS(MapWithoutTheFirst, Tarn::WorldMapHandler)
};
// Areas 1 and 4 are left out. Counted as they stand, the three would get 1, 2 and 3.
SCENE_DATA(MapWithoutTheFirst,
           SET(m_EnterAreaDataList, List{Map{{"idArea", 2}, {"position", List{1000, 100}}},
                                         Map{{"idArea", 3}, {"position", List{2000, 0}}},
                                         Map{{"idArea", 5}, {"position", List{3000, 100}}}}))

using Tarn::WorldScreenTest;

TEST_F(WorldScreenTest, AreasHaveTheirOwnNumbersAsKeys) {
  Tarn::Datatable::AddSampleTables(R"({"Search_Area": {
      "13": {"ID": 13, "Area": 3}, "15": {"ID": 15, "Area": 5}}})");
  const auto map = Show<MapWithoutTheFirst>();
  map->UpdateAreaData(0);
  map->SetEnterAreaItemActive(true);
  ViewState state;
  std::string keys;
  for (const Control& c : DrawScreen(100, 30, state).controls)
    if (c.object->name() == "m_EnterButton") keys += Encoded(c.key);
  // RowOf takes the number from the label: area 5 gets place 4, and kNumbers[4] is '5'.
  EXPECT_EQ(keys, "235");
}

}  // namespace
}  // namespace App
