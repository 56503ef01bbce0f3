#pragma once
#include <functional>

#include "engine/Component.h"
#include "engine/SceneObject.h"

namespace Engine {

enum class TouchKind : uint8_t {
  Down,
  Up,
  Exit,
  Click,
  PossibleDrag,
  BeginDrag,
  Drag,
  EndDrag,
  Submit,
  Deselect
};
const char* NameOf(TouchKind kind);

// The one touch that there is; all its handlers share the record. Points are in pixels from the
// lower left corner of the screen.
struct TouchEvent {
  Vector2 position{0}, pressPosition{0};
  Vector2 delta{0};             // since the last event
  Ref<SceneObject> pressed;     // took the press
  Ref<SceneObject> hit;         // lies under the finger now; none over the bare scene
  Ref<SceneObject> dragTarget;  // gets the drag; PossibleDrag handlers may change it, none: no drag
  bool dragging = false;
  bool used = false;
};

// A component that handles a kind of event says so by its base classes:
//   class CardArea : public Component, public BeginDragHandler, public DragHandler { ...
// An event goes to the nearest object, from the hit one upward, on which an active component
// handles it; all of that object's handlers get it, in component order.
struct DownHandler {
  virtual void OnPointerDown(TouchEvent& e) = 0;
};
struct UpHandler {
  virtual void OnPointerUp(TouchEvent& e) = 0;
};
struct ExitHandler {
  virtual void OnPointerExit(TouchEvent& e) = 0;
};
struct ClickHandler {
  virtual void OnPointerClick(TouchEvent& e) = 0;
};
struct PossibleDragHandler {
  virtual void OnPossibleDrag(TouchEvent& e) = 0;
};
struct BeginDragHandler {
  virtual void OnBeginDrag(TouchEvent& e) = 0;
};
struct DragHandler {
  virtual void OnDrag(TouchEvent& e) = 0;
};
struct EndDragHandler {
  virtual void OnEndDrag(TouchEvent& e) = 0;
};
struct SubmitHandler {
  virtual void OnSubmit(TouchEvent& e) = 0;
};
struct DeselectHandler {
  virtual void OnDeselect(TouchEvent& e) = 0;
};

namespace Input {

// ----- what the player does; delivered in the next frame's input step, in this order -----
void Press(Vector2 point);
void Move(Vector2 point);
void MoveBy(Vector2 pixels);
void Release();
void Cancel();  // lets go without a click
// Press on an object as such, for displays without a picture: at its middle, or on the object
// itself where others cover it without catching touches.
void Press(const Ref<SceneObject>& object);
void Touch(const Ref<SceneObject>& object);  // press and release
void BackKey();
// At once, for what is no touch: a click that had to wait, or what the back key does.
void Deliver(const std::function<void()>& action);

// What keeps a touch from an object: the graphic that catches touches in front of it. None when
// nothing does.
Ref<SceneObject> CoverOf(const Ref<SceneObject>& object);
bool IsDrawnLater(const SceneObject& a, const SceneObject& b);  // a than b

// ----- what code can ask -----
bool BackKeyDown();  // went down in this frame
bool Pressing();
bool Delivering();            // what happens now is the player's doing
const TouchEvent& Current();  // of the present or the last touch
// The topmost active graphic that catches touches there.
Ref<SceneObject> ObjectAt(Vector2 point);

// The nearest object, from this one upward, that handles the kind.
Ref<SceneObject> HandlerOf(TouchKind kind, const Ref<SceneObject>& from);
// Hands the event to the handlers on this object; false when it has none.
bool Send(TouchKind kind, const Ref<SceneObject>& object, TouchEvent& e);
// Both; tells which object took it.
Ref<SceneObject> SendUp(TouchKind kind, const Ref<SceneObject>& from, TouchEvent& e);

// One object can be selected. A touch elsewhere deselects it and hands it the touch.
void Select(const Ref<SceneObject>& object);
Ref<SceneObject> Selected();

}  // namespace Input
}  // namespace Engine
