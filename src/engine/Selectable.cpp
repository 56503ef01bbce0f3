/*
 * Holds the state and behaviour shared by touchable widgets, and the button, toggle and slider
 * built on it. Touch events set a pressed flag, and Update derives from it and from
 * `interactable_` the one state that is shown. Values changed by the player raise an event, while
 * a slider's SetValue and SetRange change it silently. At program start the classes here also
 * enter themselves as the default widgets.
 */
#include "engine/Selectable.h"

#include <algorithm>

#include "engine/Canvas.h"
#include "engine/EventTrigger.h"
#include "engine/InputField.h"
#include "engine/SceneData.h"

namespace Engine {

SCENE_DATA(Selectable, FIELD_AS(interactable, interactable_))
SCENE_DATA(Button, FIELD_AS(clicked, clicked.bindings))
SCENE_DATA(Toggle, FIELD_AS(on, on_), FIELD_AS(changed, changed.bindings))
SCENE_DATA(Slider, FIELD_AS(minimum, min_), FIELD_AS(maximum, max_), FIELD_AS(value, value_),
           FIELD_AS(changed, changed.bindings), FIELD_AS(fillRect, fillRect_),
           FIELD_AS(handleRect, handleRect_), WITH(fillRect, Image), WITH(handleRect, Image))

// Other modules may have put their own classes there already.
static const bool defaults = [] {
  // Fills a place only while it is empty, so the order in which modules are initialized doesn't
  // matter to a class entered by another one.
  auto set = [](const SceneClass*& to, const SceneClass& c) {
    if (!to) to = &c;
  };
  set(DefaultWidgets().button, Button::StaticClass());
  set(DefaultWidgets().slider, Slider::StaticClass());
  set(DefaultWidgets().toggle, Toggle::StaticClass());
  set(DefaultWidgets().input, InputField::StaticClass());
  set(DefaultWidgets().trigger, EventTrigger::StaticClass());
  return true;
}();

// ----- Selectable -----

void Selectable::OnEnabled() { Update(true); }
// Only forgets the finger: Update does nothing on an inactive widget, and OnEnabled shows the
// state anew.
void Selectable::OnDisabled() { down_ = false; }
void Selectable::OnPointerDown(TouchEvent&) { SetDown(true); }
void Selectable::OnPointerUp(TouchEvent&) { SetDown(false); }
void Selectable::OnPointerExit(TouchEvent&) { SetDown(false); }
void Selectable::SetDown(bool down) {
  down_ = down;
  Update(false);
}
void Selectable::SetInteractable(bool on) {
  interactable_ = on;
  Update(false);
}
Ref<Graphic> Selectable::targetGraphic() const { return object()->Get<Graphic>(); }

// Changes made while inactive are kept in the fields and shown by OnEnabled. Its `instant` also
// repeats the transition when the state is the same.
void Selectable::Update(bool instant) {
  if (!ActiveAndEnabled()) return;
  // Disabled outranks pressed, so a widget switched off under a finger looks disabled at once.
  SelectionState now = !interactable_ ? SelectionState::Disabled
                       : down_        ? SelectionState::Pressed
                                      : SelectionState::Normal;
  if (now == state_ && !instant) return;
  state_ = now;
  DoStateTransition(now, instant);
}

// ----- Button, Toggle -----

void Button::Click() {
  if (CanBeUsed()) clicked.Raise(this);
}
void Button::OnSubmit(TouchEvent&) {
  if (!CanBeUsed()) return;
  // A listener of the click may destroy the button; the reference is then empty and no member may
  // be touched any more.
  Ref<Button> self = this;
  SetDown(true);
  Click();
  if (self) SetDown(false);
}

void Toggle::Switch() {
  if (!CanBeUsed()) return;
  on_ = !on_;
  // Raised after the change, so listeners that ask the toggle see the new state.
  changed.Raise(this, on_);
}

// ----- Slider -----

void Slider::OnCreated() { SetRange(min_, max_); }

// In a range of 1 to 10, 12 gives 10 and 0 gives 1. NaN fails the comparison and gives the
// minimum, as does a range whose maximum lies below its minimum.
float Slider::Clamp(float v) const { return v > min_ ? std::max(std::min(v, max_), min_) : min_; }
// An empty range gives 0 instead of a division by zero.
float Slider::normalizedValue() const { return max_ > min_ ? (value_ - min_) / (max_ - min_) : 0; }
void Slider::SetValue(float v) {
  value_ = Clamp(v);
  Show();
}
void Slider::SetRange(float minimum, float maximum) {
  min_ = minimum, max_ = maximum;
  // Brings the present value into the new range and redraws, without an event.
  SetValue(value_);
}
void Slider::Show() {
  float n = normalizedValue();
  // Moves only the horizontal anchors. The fill spans from 0 to the value, the handle has both
  // anchors on it: at 4 of 1 to 10, a third of the way.
  auto put = [](const Ref<SceneObject>& o, float from, float to) {
    if (!o) return;
    o->SetAnchorMin({from, o->anchorMin().y});
    o->SetAnchorMax({to, o->anchorMax().y});
  };
  put(fillRect_, 0, n);
  put(handleRect_, n, n);
}

void Slider::DragTo(float value) {
  if (!CanBeUsed()) return;
  float old = value_;
  SetValue(value);
  // Compared after clamping: pulling a slider that stands at its maximum further up raises
  // nothing.
  if (value_ != old) changed.Raise(this, value_);
}
void Slider::DragToPoint(const TouchEvent& e) {
  auto canvas = object()->GetInParents<Canvas>();
  Vector3 world;
  Rect r = object()->rect();
  if (r.width <= 0 || !ScreenPointOnPlane(*object(), e.position,
                                          canvas ? canvas->worldCamera() : Ref<Camera>(), world))
    return;
  // With a rect from -100, 200 wide, and a range of 1 to 10, a touch at x = 0 gives 1 + 0.5 * 9 =
  // 5.5. Points beyond the ends are clamped by SetValue.
  DragTo(min_ + (object()->ToLocal(world).x - r.x) / r.width * (max_ - min_));
}
// The value jumps to the finger with the first touch, before any drag.
void Slider::OnPointerDown(TouchEvent& e) {
  Selectable::OnPointerDown(e);
  DragToPoint(e);
}
void Slider::OnDrag(TouchEvent& e) { DragToPoint(e); }

}  // namespace Engine
