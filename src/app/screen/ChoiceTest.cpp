// Pages stand here as they look: each word is a thing that can be chosen.
#include "app/screen/Choice.h"

#include <sstream>

#include "app/screen/ScreenView.h"
#include "data/Texts.h"
#include "engine/SceneTest.h"

namespace App {
namespace {

class ChoiceTest : public Engine::SceneTest {
 protected:
  void Add(const std::string& text, const Engine::Ref<Engine::SceneObject>& window = {}) {
    std::istringstream lines(text);
    int y = 0;
    for (std::string line; std::getline(lines, line); ++y)
      for (size_t x = 0, end; (x = line.find_first_not_of(' ', x)) != line.npos; x = end) {
        end = std::min(line.find(' ', x), line.size());
        Control c{.object = Engine::SceneObject::Make("thing", canvas),
                  .label = line.substr(x, end - x),
                  .area = {static_cast<int>(x), y, static_cast<int>(end - x), 1}};
        c.window = window;
        c.key = static_cast<char32_t>(c.label[0]);
        if (c.label[0] == '+') c.use = Control::Use::Expected;
        if (c.label[0] == '!') c.use = Control::Use::Loses;
        view.controls.push_back(std::move(c));
      }
    view.window = window;
  }
  std::string Chosen() {
    choice.Follow(view);
    const Control* c = choice.In(view);
    return c ? c->label : "nothing";
  }
  void Take(std::string_view label) {
    choice.Follow(view);
    choice.Take(*std::ranges::find(view.controls, label, &Control::label));
  }
  // "<>^v" are the arrows. Tells what each of them has chosen.
  std::string Go(std::string_view arrows) {
    std::string way;
    for (const char a : arrows) {
      const int right = (a == '>') - (a == '<'), down = (a == 'v') - (a == '^');
      if (const Control* to = choice.Next(view, right, down)) choice.Take(*to, down != 0);
      way += (way.empty() ? "" : " ") + Chosen();
    }
    return way;
  }

  ScreenView view{Picture(80, 24, {}), {}};
  Choice choice;
};

TEST_F(ChoiceTest, ArrowsGoFromRowToRow) {
  struct {
    const char *page, *from, *arrows, *way;
  } cases[] = {
      {"Wanderers_Elixir\n\nOK Close", "Wanderers_Elixir", "v>>^",
       "OK Close Close Wanderers_Elixir"},
      // No row is left out, whoever stands how far away.
      {"Gold\n            Take\n\nTicket      Take2", "Gold", ">v>vv>^^",
       "Gold Take Take Ticket Ticket Take2 Take Gold"},
      // The column is that of the start.
      {"a    b    c\nd\na2   b2   c2", "c", "vv^^<v", "d c2 d c b d"},
  };
  for (auto& c : cases) {
    view.controls.clear();
    Add(c.page);
    Take(c.from);
    EXPECT_EQ(Go(c.arrows), c.way) << c.page;
  }
}

TEST_F(ChoiceTest, WhoeverSaysNoIsNotAskedAgain) {
  Add("+mail +map");
  for (Control& c : view.controls) c.thing.page = Engine::SceneObject::Make("menu", canvas);
  const auto menu = std::exchange(view, {Picture(80, 24, {}), {}});
  Add("back\n+letter +letter2 +search");
  for (Control& c : view.controls) c.thing.page = canvas;
  view.controls[1].sort = view.controls[2].sort = Control::Sort::Thing;
  const auto page = std::exchange(view, menu);
  const auto press = [&](std::string_view label) {
    choice.Press(*std::ranges::find(view.controls, label, &Control::label));
  };
  // One question may follow the other.
  const auto ask = [&](std::initializer_list<std::string_view> answers) {
    for (const std::string_view answer : answers) {
      view.controls.clear();
      Add("ok no", Engine::SceneObject::Make("question", canvas));
      Chosen();
      answer == "Esc" ? choice.Leave(view) : press(answer);
    }
    view = page;
    return Chosen();
  };
  EXPECT_EQ(Chosen(), "+mail");
  press("+mail");
  view = page;
  EXPECT_EQ(Chosen(), "+letter");
  press("+letter");
  EXPECT_EQ(ask({"ok", "no"}), "+letter2");
  press("+letter2");
  EXPECT_EQ(ask({"Esc"}), "+search");
  press("+search");
  EXPECT_EQ(ask({"no"}), "back");
  press("+letter");
  EXPECT_EQ(ask({"no", "ok"}), "+letter");
  // Nor does the page that he leaves lead him back there.
  press("+search");
  EXPECT_EQ(ask({"no"}), "+letter");
  press("back");
  view = menu;
  EXPECT_EQ(Chosen(), "+map");
}

// Who can send nobody to a battle goes on with something else.
TEST_F(ChoiceTest, EnterDoesntGoInACircle) {
  Add("+monster\n+search");
  for (Control& c : view.controls) c.thing.page = Engine::SceneObject::Make("cards", canvas);
  const auto cards = std::exchange(view, {Picture(80, 24, {}), {}});
  for (const auto& [formation, next] :
       {std::pair{"back", "+search"}, {"back +start", "+monster"}}) {
    choice = {};
    view = cards;
    EXPECT_EQ(Chosen(), "+monster");
    choice.Press(view.controls[0]);
    view = {Picture(80, 24, {}), {}};
    Add(formation);
    for (Control& c : view.controls) c.thing.page = canvas;
    Chosen();
    choice.Press(view.controls[0]);
    view = cards;
    EXPECT_EQ(Chosen(), next);
  }
}

TEST_F(ChoiceTest, WindowsTakeTheChoiceAndGiveItBack) {
  Add("back\nChest Head\nHands");
  EXPECT_EQ(Chosen(), "back");
  Take("Head");
  const auto page = view;
  Add("\n\n\n     Sword Axe\n     close", Engine::SceneObject::Make("window", canvas));
  EXPECT_EQ(Chosen(), "close");
  // The page behind it is left alone.
  EXPECT_EQ(Go("^v<>"), "Sword close close close");
  view = page;
  EXPECT_EQ(Chosen(), "Head");
  // Nothing takes the place of what has gone, until it is back or an arrow chooses.
  std::erase_if(view.controls, [](auto& c) { return c.label == "Head"; });
  EXPECT_EQ(Chosen(), "nothing");
  view = page;
  EXPECT_EQ(Chosen(), "Head");
  std::erase_if(view.controls, [](auto& c) { return c.label == "Head"; });
  EXPECT_EQ(Chosen(), "nothing");
  EXPECT_EQ(Go(">v"), "Chest Hands");
}

// "+" stands for what a page expects, "!" for what takes something. Other words begin with their
// keys.
TEST_F(ChoiceTest, UnaskedEnterOnlyGoesOn) {
  struct {
    const char *place, *entered;
  } cases[] = {
      {"!skip", "nothing"},                            // the text behind it hasn't come yet
      {"!skip ok", "ok"},                              // a dialog
      {"+Yes +No", "+Yes"},                            // answers
      {"!ok nancel", "nancel"},                        // a question about a loss
      {"+ok nancel", "+ok"},                           // another one
      {"prize\n!again close", "close"},                // a report
      {"hero +hero2\n!level\nback +Start", "+hero2"},  // a formation
      {"Box Google\nok", "ok"},                        // links to other accounts
      {"!ten !hundred\n!all", "nothing"},              // a donation
      {"speed Leave", "nothing"},                      // a battle
  };
  for (auto& c : cases) {
    view.controls.clear();
    Add(c.place, Engine::SceneObject::Make("window", canvas));
    EXPECT_EQ(Chosen(), c.entered) << c.place;
  }
}

// Where the player has chosen something, the page can still say what comes next.
TEST_F(ChoiceTest, WhatIsDoneIsLetGo) {
  Add("Box +Box2\n+Play");
  for (Control& c : view.controls) c.thing.page = canvas;
  Take("+Play");
  EXPECT_EQ(Chosen(), "+Play");
  Take("+Box2");
  view.controls[1].use = Control::Use::Plain;  // ticked
  EXPECT_EQ(Chosen(), "+Play");
  Take("Box");
  const auto page = view;
  Add("\n\nclose", Engine::SceneObject::Make("window", canvas));
  EXPECT_EQ(Chosen(), "close");
  view = page;
  EXPECT_EQ(Chosen(), "+Play");
}

// Cores to be sold, for instance, would be forgotten.
TEST_F(ChoiceTest, EnterDoesntLeaveWhatWasPickedOnAPage) {
  Add("back tab Helmet");
  for (Control& c : view.controls) c.thing.page = canvas;
  view.controls[2].sort = Control::Sort::Thing;
  EXPECT_EQ(Chosen(), "back");
  choice.Pass(view.controls[1]);
  EXPECT_EQ(Chosen(), "back");
  choice.Pass(view.controls[2]);
  EXPECT_EQ(Chosen(), "nothing");
}

// What has a price is chosen for one press, as long as it is just that.
TEST_F(ChoiceTest, APriceIsChosenOnlyWhileThePlayerSeesIt) {
  Add("Back Build Hero");
  view.controls[1].use = Control::Use::Pays;
  for (Control& c : view.controls) c.thing.page = canvas;
  auto page = view;
  const auto choose = [&] {
    view = page;
    Take("Build");
    EXPECT_EQ(Chosen(), "Build");
  };
  choose();
  choice.ForgetPrice();  // pressed
  EXPECT_EQ(Chosen(), "nothing");
  choose();
  view.controls[1].label = "Finish";
  EXPECT_EQ(Chosen(), "nothing");
  page.controls[1].use = Control::Use::Plain;  // it asks, the first time only
  choose();
  view.controls[1].use = Control::Use::Pays;
  EXPECT_EQ(Chosen(), "nothing");
  page.controls[1].use = Control::Use::Pays;
  choose();
  Add("\nclose", Engine::SceneObject::Make("window", canvas));
  EXPECT_EQ(Chosen(), "close");
  view = page;
  EXPECT_EQ(Chosen(), "nothing");
}

}  // namespace
}  // namespace App
