// How a touch finds its way to components, and what widgets make of it.
#include "engine/Input.h"

#include <gmock/gmock.h>

#include "engine/Canvas.h"
#include "engine/EventTrigger.h"
#include "engine/Frame.h"
#include "engine/InputField.h"
#include "engine/Layout.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/ScrollView.h"
#include "engine/Selectable.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class InputTest : public testing::Test {
 protected:
  void SetUp() override {
    // Objects and input state outlive a test, so the world is reset on both sides of each one.
    ResetWorld();
    canvas_ = SceneObject::Make("Canvas")->Add<Canvas>()->object();
  }
  void TearDown() override { ResetWorld(); }

  // An area that catches touches; the middle of the screen is (0, 0).
  Ref<SceneObject> Area(const char* name, const Ref<SceneObject>& parent, Rect r) {
    // The rectangle is given relative to the middle of the parent: {0, -100, 200, 200} has its
    // center at (100, 0) and reaches from x = 0 to 200.
    auto o = SceneObject::Make(name, parent);
    o->SetSizeDelta({r.width, r.height});
    o->SetAnchoredPosition(r.center());
    o->Add<Graphic>()->SetTouch(true);
    return o;
  }
  // Notes every event of the kinds.
  Ref<EventTrigger> Listen(const Ref<SceneObject>& o) {
    auto t = o->Add<EventTrigger>();
    // Counts on Deselect being the last kind; one declared after it would go unnoticed.
    for (int k = 0; k <= static_cast<int>(TouchKind::Deselect); ++k) {
      auto kind = static_cast<TouchKind>(k);
      t->entries.push_back({kind, {t.get(), [this, o, kind](TouchEvent&) {
                                     said_.push_back(o->name() + " " + NameOf(kind));
                                   }}});
    }
    return t;
  }
  // Empties the notes as well, so each call returns what was said since the one before.
  std::vector<std::string> Said() { return std::exchange(said_, {}); }
  // From coordinates around the middle to those of a 1280 x 720 screen: At(-50, 0) is (590, 360).
  static Vector2 At(float x, float y) { return {640 + x, 360 + y}; }

  Ref<SceneObject> canvas_;
  std::vector<std::string> said_;
};

// The areas overlap between x = 0 and 100, where the later sibling wins. A child lies before its
// parent: part covers x from 0 to 50 and y from -100 to -50 on the canvas.
TEST_F(InputTest, TheFrontmostAreaTakesTheTouch) {
  auto back = Area("back", canvas_, {-100, -100, 200, 200});
  auto front = Area("front", canvas_, {0, -100, 200, 200});
  auto part = Area("part", front, {-100, -100, 50, 50});
  auto looks = SceneObject::Make("looks", canvas_);
  looks->SetRect("fill");
  looks->Add<Image>();
  EXPECT_EQ(Input::ObjectAt(At(-50, 0)), back);
  EXPECT_EQ(Input::ObjectAt(At(50, 0)), front);
  EXPECT_EQ(Input::ObjectAt(At(10, -90)), part);
  // Just "looks" is here. It fills the canvas, but its image was never set to catch touches.
  EXPECT_EQ(Input::ObjectAt(At(300, 0)), nullptr);
  EXPECT_EQ(Input::CoverOf(part), nullptr);
  auto cover = Area("cover", canvas_, {-640, -360, 1280, 720});
  cover->Get<Graphic>()->SetColor(Color(0));
  EXPECT_EQ(Input::CoverOf(part), cover);
  EXPECT_EQ(Input::CoverOf(looks), cover);
  // As first sibling it is drawn behind the others and so covers nothing.
  cover->SetAsFirstSibling();
  EXPECT_EQ(Input::CoverOf(part), nullptr);
  front->SetActive(false);
  EXPECT_EQ(Input::ObjectAt(At(50, 0)), back);
}

// Input calls are queued and take effect in the frame's input step. Events go to the nearest
// object upwards that handles them, here from inner, which has no listener, to outer.
TEST_F(InputTest, ATouchIsPressUpClick) {
  auto outer = Area("outer", canvas_, {-100, -100, 200, 200});
  auto inner = Area("inner", outer, {-100, -100, 100, 100});
  Listen(outer);
  Input::Press(At(-50, -50));
  EXPECT_THAT(Said(), IsEmpty());  // until the frame's input step
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("outer Down", "outer PossibleDrag"));
  Input::Release();
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("outer Up", "outer Click"));

  // Press and release within one frame still give the full sequence.
  Input::Touch(inner);
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("outer Down", "outer PossibleDrag", "outer Up", "outer Click"));

  // Where it leaves, the press goes on but ends without a click.
  outer->Get<EventTrigger>()->entries.resize(4);
  // The trigger was cut to its first four entries, so it no longer notes PossibleDrag. x = 300 is
  // outside of outer, which ends at 100.
  Input::Press(At(0, 0)), Input::Move(At(300, 0)), Input::Release();
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("outer Down", "outer Exit", "outer Up"));
}

// A handler of PossibleDrag can hand the drag to another object through dragTarget. The cell then
// gets its Up as the drag begins, and no Click, although the finger stays on it: it covers y from
// -100 to 0.
TEST_F(InputTest, ADragElsewhereEndsThePress) {
  auto list = Area("list", canvas_, {-100, -100, 200, 200});
  Listen(list);
  auto cell = Area("cell", list, {-100, -100, 200, 100});
  auto trigger = Listen(cell);
  trigger->entries.push_back(
      {TouchKind::PossibleDrag, {trigger.get(), [&](TouchEvent& e) { e.dragTarget = list; }}});
  Input::Press(At(0, -50)), Input::Move(At(0, -48)), Input::Move(At(0, -40)), Input::Release();
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("cell Down", "cell PossibleDrag", "list BeginDrag", "cell Up",
                                  "list Drag", "list EndDrag"));
  // Replaces the entry that was added last. With no target there is no drag, and a movement of 30
  // within the cell still ends as a click.
  trigger->entries.back().callback = {trigger.get(), [](TouchEvent& e) { e.dragTarget = {}; }};
  Input::Press(At(0, -50)), Input::Move(At(0, -20)), Input::Release();
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("cell Down", "cell PossibleDrag", "cell Up", "cell Click"));
}

TEST_F(InputTest, CodeCanPassEventsOn) {
  // Areas without size will do, since code sends these events to an object and not to a position.
  auto outer = Area("outer", canvas_, {});
  auto inner = Area("inner", outer, {});
  auto button = outer->Add<Button>();
  EXPECT_EQ(Input::HandlerOf(TouchKind::Click, inner), outer);
  EXPECT_EQ(Input::HandlerOf(TouchKind::Drag, inner), nullptr);
  int clicks = 0;
  button->clicked.Add(button.get(), [&] { ++clicks; });
  TouchEvent e;
  EXPECT_EQ(Input::SendUp(TouchKind::Click, inner, e), outer);
  // A button that isn't interactable ignores the click, so the count stays at the 1 from SendUp. A
  // disabled one is no longer found as a handler at all.
  button->SetInteractable(false);
  Input::Send(TouchKind::Click, outer, e);
  EXPECT_EQ(clicks, 1);
  button->SetEnabled(false);
  EXPECT_EQ(Input::HandlerOf(TouchKind::Click, inner), nullptr);
}

TEST_F(InputTest, ATouchElsewhereDeselects) {
  auto folder = Area("folder", canvas_, {0, 0, 100, 100});
  Listen(folder);
  Input::Select(folder);
  Input::Press(At(50, 50)), Input::Release();
  Frame(0.1);
  EXPECT_EQ(Input::Selected(), folder);
  // Throws away the notes of the first touch, which hit the folder and left it selected.
  Said();
  // x = -50 is left of the folder, which begins at 0, so the touch hits nothing and the selection
  // is cleared.
  Input::Press(At(-50, 50)), Input::Release();
  Frame(0.1);
  EXPECT_THAT(Said(), ElementsAre("folder Deselect"));
  EXPECT_EQ(Input::Selected(), nullptr);
}

TEST_F(InputTest, TheBackKeyIsDownForOneFrame) {
  Input::BackKey();
  Frame(0.1);
  EXPECT_TRUE(Input::BackKeyDown());
  Frame(0.1);
  EXPECT_FALSE(Input::BackKeyDown());
}

// ----- widgets -----

class Key : public Button {
  SCENE_CLASS(Key, Button)
 public:
  // Records the transition in place of showing it; the second value tells whether it was instant.
  void DoStateTransition(SelectionState s, bool instant) override {
    seen.emplace_back(static_cast<int>(s), instant);
  }
  std::vector<std::pair<int, bool>> seen;
};
SCENE_DATA(Key)

TEST_F(InputTest, ButtonsShowTheirState) {
  auto o = Area("key", canvas_, {0, 0, 100, 100});
  auto key = o->Add<Key>();
  Input::Touch(o);
  Frame(0.1);
  key->SetInteractable(false);
  using Seen = std::pair<int, bool>;
  // The first state is set at once when the key is added. 2 and 0 come from the press and release
  // of the touch, 3 from SetInteractable(false).
  EXPECT_THAT(key->seen,
              ElementsAre(Seen(0, true), Seen(2, false), Seen(0, false), Seen(3, false)));
}

TEST_F(InputTest, OnlyThePlayerChangesASliderAloud) {
  auto o = Area("slider", canvas_, {0, 0, 100, 20});
  auto slider = o->Add<Slider>();
  std::vector<float> heard;
  slider->changed.Add(slider.get(), [&](float v) { heard.push_back(v); });
  slider->SetRange(0, 10);
  slider->SetValue(20);
  EXPECT_EQ(slider->value(), 10);
  // With the upper bound below the lower one, the value ends at the lower one.
  slider->SetRange(5, 3);
  EXPECT_EQ(slider->value(), 5);
  slider->SetRange(0, 10);
  EXPECT_THAT(heard, IsEmpty());
  // The value is 5 already, so this isn't heard. The next drag is clamped from 12 to 10, which is
  // the first value heard.
  slider->DragTo(5);
  slider->DragTo(12);
  // 100 units of width stand for a range of 10: x = 20 gives 2, x = 60 gives 6, and x = -60 is
  // clamped to 0.
  Input::Press(At(20, 10)), Input::Move(At(60, 10)), Input::Move(At(-60, 10)), Input::Release();
  Frame(0.1);
  // An ASSERT, because the lines below index into the list.
  ASSERT_EQ(heard.size(), 4u);
  EXPECT_EQ(heard[0], 10);
  EXPECT_NEAR(heard[1], 2, 1e-3);
  EXPECT_NEAR(heard[2], 6, 1e-3);
  EXPECT_EQ(heard[3], 0);
}

TEST_F(InputTest, FieldsFilterAndLimitWhatIsTyped) {
  auto field = SceneObject::Make("field", canvas_)->Add<InputField>();
  std::vector<std::string> ended;
  field->ended.Add(field.get(), [&](std::string s) { ended.push_back(s); });
  field->SetCharacterLimit(5);
  // The emoji takes two UTF-16 units, so a, 😀, b and c fill the limit of 5 and d is dropped.
  field->Type("a😀bcd");
  EXPECT_EQ(field->text(), "a😀bc");
  EXPECT_TRUE(field->focused());
  Frame(0.1);
  EXPECT_THAT(ended, IsEmpty());
  // Refuses surrogates, and with them the whole emoji, and turns a space into an underscore. The é
  // is a single unit and passes.
  field->filter = {field.get(), [](const std::string&, int32_t, char16_t c) -> char16_t {
                     if (c >= 0xd800 && c < 0xe000) return 0;
                     return c == ' ' ? u'_' : c;
                   }};
  field->Enter("x 😀é");
  Frame(0.1);
  EXPECT_THAT(ended, ElementsAre("x_é"));
  EXPECT_FALSE(field->focused());
}

class Settings : public Component {
  SCENE_CLASS(Settings, Component)
 public:
  void OnClose() { heard += "closed "; }
  void OnVolume(float v) { heard += std::to_string(v).substr(0, 4) + " "; }
  void OnMute(bool on) { heard += on ? "muted " : "loud "; }
  void OnName(std::string name) { heard += name + " "; }
  void OnHold() { heard += "held "; }
  Ref<Image> m_Picture;
  std::string heard;
};
// The template has a child named after each handler, with a widget that suits the parameter: a
// slider for a float, an input field for a string.
SCENE_DATA(Settings, FIELDS(m_Picture), HANDLERS(OnClose, OnVolume, OnMute, OnName),
           TRIGGER(m_Picture, Down, OnHold))

TEST_F(InputTest, HandlersGetTheWidgetThatFits) {
  auto s = MakeCopy(TemplateOf<Settings>(), canvas_);
  auto on = [&](const char* name) { return s->object()->Child(name); };
  // These touches wait for the frame, while DragTo calls its handler at once. The field's ended
  // comes in the late step. That is why the volume is heard first and the name last.
  for (auto name : {"OnClose", "OnMute", "m_Picture"}) Input::Touch(on(name));
  on("OnVolume")->Get<Slider>()->DragTo(0.5f);
  on("OnName")->Get<InputField>()->Enter("Ann");
  Frame(0.1);
  EXPECT_EQ(s->heard, "0.50 closed muted held Ann ");
}

class ScrollViewTest : public InputTest {
 protected:
  // 200 x 100 on a content of 200 x 400 that hangs from the top.
  void SetUp() override {
    // Comes first, since it makes the canvas that the list is put on.
    InputTest::SetUp();
    auto o = Area("list", canvas_, {-100, -50, 200, 100});
    view_ = o->Add<ScrollView>();
    auto content = SceneObject::Make("content", o);
    // 400 high in a view of 100, so y can run from 0 at the top to 300 at the bottom.
    content->SetRect("topleft 200x400");
    view_->SetContent(content);
    view_->changed.Add(view_.get(), [this](Vector2 p) { heard_.push_back(p.y); });
  }
  float y() const { return view_->content()->anchoredPosition().y; }
  void Run(int frames) {
    while (frames-- > 0) Frame(0.02);
  }
  Ref<ScrollView> view_;
  std::vector<float> heard_;
};

TEST_F(ScrollViewTest, FollowsTheFingerGlidesAndStops) {
  Input::Press(At(0, 0));
  for (int i = 1; i <= 5; ++i) {
    Input::Move(At(30, static_cast<float>(i) * 10));
    Frame(0.02);
  }
  EXPECT_NEAR(y(), 40, 0.01);  // the first movement begins the drag
  // The finger went 30 to the side, but the content follows it only vertically.
  EXPECT_EQ(view_->content()->anchoredPosition().x, 0);
  Input::Release();
  // Gliding carries the content past the 50 that the finger travelled.
  Run(10);
  EXPECT_GT(y(), 50);
  view_->StopMovement();
  float stopped = y();
  heard_.clear();
  Run(10);
  EXPECT_EQ(y(), stopped);
  EXPECT_THAT(heard_, IsEmpty());
}

TEST_F(ScrollViewTest, SpringsBackIntoItsBounds) {
  Input::Press(At(0, 0)), Input::Move(At(0, -10)), Input::Move(At(0, -50));
  Frame(0.02);
  // The finger pulls 40 further after the drag has begun, but beyond the bounds the content
  // follows by less than that.
  EXPECT_LT(y(), -5);
  EXPECT_GT(y(), -40);
  Input::Release();
  Run(60);
  EXPECT_NEAR(y(), 0, 0.01);
  heard_.clear();
  // Once at rest, it must not go on reporting.
  Run(5);
  EXPECT_THAT(heard_, IsEmpty());
}

TEST_F(ScrollViewTest, TellsOfEveryMovementOnceAFrame) {
  Frame(0.1);
  EXPECT_EQ(view_->normalizedPosition().y, 1);
  view_->SetNormalizedPosition({0, 0.5f});
  // The normalized y is 1 at the top and 0 at the bottom, so one half is 150 of 300.
  EXPECT_NEAR(y(), 150, 0.01);
  view_->content()->SetAnchoredPosition({0, 300});
  EXPECT_THAT(heard_, IsEmpty());
  Run(2);
  // Two changes before the frame make one report, with the final position; the second frame adds
  // none.
  EXPECT_THAT(heard_, ElementsAre(0));
  view_->SetVertical(false);
  view_->MoveContent({0, 10});
  EXPECT_EQ(y(), 300);
}

}  // namespace
}  // namespace Engine
