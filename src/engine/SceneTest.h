#pragma once
// The fixture for tests of screens:
//
//   TEST_F(SceneTest, ATouchSelectsATab) {
//     auto tabs = Show<TabButtonGroup>()->Init({});
//     Touch("m_TabItems[1]");
//     EXPECT_EQ(tabs->SelectedIndex(), 1);
//     EXPECT_TRUE(IsShown("m_TabItems[1]/m_SelectObject"));
//     EXPECT_THROW(Touch("m_TabItems[9]"), Player::Refused);
//   }
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/Canvas.h"
#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/MainThread.h"
#include "engine/SceneObject.h"
#include "engine/ScreenText.h"
#include "engine/Template.h"
#include "platform/Clock.h"

namespace Engine {

class SceneTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    canvas = SceneObject::Make("Canvas", {}, true);
    canvas->Add<Canvas>();
  }
  void TearDown() override { ResetWorld(); }

  // A copy of the class's template on the canvas, in front of what is there.
  template <class T>
  Ref<T> Show() {
    auto copy = MakeCopy(TemplateOf<T>(), canvas);
    copy->object()->SetActive(true);
    return copy;
  }

  // By name, as a player sees the screen (engine/ScreenText.h), and then one frame without time.
  // What a player can't do raises an error that says why.
  void Touch(std::string_view name) {
    Player::Touch(name);
    Step(0);
  }
  void Drag(std::string_view name, float value) {  // a slider
    Player::Drag(name, value);
    Step(0);
  }
  void Drag(std::string_view name, Vector2 pixels) {
    Player::Drag(name, pixels);
    Step(0);
  }
  void Type(std::string_view name, std::string_view text) {
    Player::Type(name, text);
    Step(0);
  }
  std::string Text(std::string_view name) { return Player::TextOf(name); }
  bool IsShown(std::string_view name) {
    try {
      return static_cast<bool>(Player::Find(name));
    } catch (const Player::Refused&) {
      return false;
    }
  }

  // Runs frames until so much time has passed; one frame without time for 0. Time stands still
  // while a request or a worker task is running.
  void Step(double seconds) {
    constexpr double kFrame = 1.0 / 30;
    int idle = 0;
    do {
      double passed = Platform::Clock::NextStep(std::min(kFrame, seconds));
      Frame(passed);
      seconds -= passed;
      idle = passed > 0 ? 0 : idle + 1;
      ASSERT_LT(idle, 1000) << "work that never ends keeps time from passing";
    } while (seconds > 1e-9);
  }

  Ref<SceneObject> canvas;
};

}  // namespace Engine
