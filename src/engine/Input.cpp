/*
 * Turns what the player does into touch events for the components of the scene. The calls for
 * presses, moves and releases only fill a queue; the frame's Input step takes it and carries the
 * actions out in order. Each looks up the object under the finger, finds the nearest handler from
 * there upward and sends it the event. They all share one state with a single TouchEvent, so what
 * a press finds decides what later moves and the release do. Picking relies on the sibling order
 * of the scene tree.
 */
#include "engine/Input.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <vector>

#include "engine/Canvas.h"
#include "engine/Frame.h"
#include "engine/Graphic.h"
#include "engine/MainThread.h"
#include "engine/SceneTree.h"
#include "engine/Screen.h"
#include "engine/ScrollView.h"
#include "engine/Time.h"

namespace Engine {
namespace {

constexpr float kDragBegins = 5;  // pixels

// The point is a position, but for MoveBy a distance. The flag named is kept apart from the
// object: if the object is gone by the time of delivery, the press is dropped instead of landing
// at point 0, 0.
struct PlayerAction {
  enum class Kind : uint8_t { Press, Move, MoveBy, Release, Cancel, Back } kind;
  Vector2 point{0};
  bool named = false;
  Ref<SceneObject> object = {};
};

struct State {
  std::vector<PlayerAction> queue;
  TouchEvent touch;
  bool down = false;
  bool delivering = false;
  Ref<SceneObject> named;       // pressed as an object, whatever else lies at that point
  Ref<SceneObject> exitTarget;  // is told when the finger leaves it
  Ref<SceneObject> selected;
  // Frame numbers start at 1, so 0 means that the key has not been pressed.
  int32_t backFrame = 0;
};
State state;
const OnResetWorld reset([] { state = {}; });

// Calls the component if it handles the kind; without an event only tells whether it does.
bool Handle(TouchKind kind, Component* c, TouchEvent* e) {
  // The handler type follows from the member function passed in. Handler classes don't derive from
  // Component, so only a dynamic_cast can get from one to the other.
  auto as = [&]<class H>(void (H::*operation)(TouchEvent&)) {
    auto* h = dynamic_cast<H*>(c);
    if (h && e) GuardHook(NameOf(kind), c, [&] { (h->*operation)(*e); });
    return h != nullptr;
  };
  switch (kind) {
    case TouchKind::Down:
      return as(&DownHandler::OnPointerDown);
    case TouchKind::Up:
      return as(&UpHandler::OnPointerUp);
    case TouchKind::Exit:
      return as(&ExitHandler::OnPointerExit);
    case TouchKind::Click:
      return as(&ClickHandler::OnPointerClick);
    case TouchKind::PossibleDrag:
      return as(&PossibleDragHandler::OnPossibleDrag);
    case TouchKind::BeginDrag:
      return as(&BeginDragHandler::OnBeginDrag);
    case TouchKind::Drag:
      return as(&DragHandler::OnDrag);
    case TouchKind::EndDrag:
      return as(&EndDragHandler::OnEndDrag);
    case TouchKind::Submit:
      return as(&SubmitHandler::OnSubmit);
    case TouchKind::Deselect:
      return as(&DeselectHandler::OnDeselect);
  }
  return false;
}

// The engine's own events start out unused; what handlers pass on keeps its flag.
void Deliver(TouchKind kind, const Ref<SceneObject>& object) {
  // Handlers share one record, so a flag set during the last event would otherwise still be set in
  // this one.
  state.touch.used = false;
  Input::Send(kind, object, state.touch);
}

Ref<Camera> CameraOf(const SceneObject* o) {
  auto canvas = o->GetInParents<Canvas>();
  return canvas ? canvas->worldCamera() : Ref<Camera>();
}

// Later siblings lie in front, and children in front of their parent. What a scroll view moves out
// of its viewport can't be touched.
Ref<SceneObject> Topmost(SceneObject* o, Vector2 point, Ref<Camera> camera, SceneObject* clip) {
  // An inactive object hides everything below it. Camera and clip are handed down by value, so a
  // nested canvas or scroll view changes them for its own branch only.
  if (!o->active()) return {};
  if (auto c = o->Get<Canvas>()) camera = c->worldCamera();
  if (auto s = o->Get<ScrollView>()) clip = s->viewport().get();
  // Checked only at the viewport itself: a point outside it rules out the whole branch below.
  if (o == clip && !ContainsScreenPoint(*o, point, camera)) return {};
  auto& children = o->children();
  for (size_t i = children.size(); i-- > 0;)
    if (auto r = Topmost(children[i], point, camera, clip)) return r;
  for (auto& g : o->GetAll<Graphic>())
    if (g->touch() && g->ActiveAndEnabled() && ContainsScreenPoint(*o, point, camera)) return o;
  return {};
}

// The sibling indices from the root down to the object.
std::vector<int32_t> PlaceInOrder(const SceneObject* o) {
  std::vector<int32_t> r;
  for (; o; o = o->parent().get()) r.insert(r.begin(), o->siblingIndex());
  return r;
}

Vector2 MiddleOnScreen(const SceneObject& o) {
  Vector3 at = o.ToWorld(Vector3(o.rect().center(), 0));
  Vector2 p;
  if (auto camera = CameraOf(&o)) {
    p = camera->WorldToScreen(at);
  } else {
    auto canvas = o.GetInParents<Canvas>();
    // Without a camera, canvas coordinates start at the middle of the screen. At scale 2 on a 720
    // by 1280 screen, (50, 0) becomes (460, 640).
    p = Vector2(at) * (canvas ? canvas->scaleFactor() : 1) + Screen::Size() / 2.f;
  }
  // An object off the screen is pressed at the nearest pixel on its edge.
  return glm::clamp(p, Vector2(0), Screen::Size() - 1.f);
}

void Press(const PlayerAction& a) {
  // There is one touch only, so a press while another is held is ignored.
  if (state.down || (a.named && !(a.object && a.object->ActiveInScene()))) return;
  state.down = true;
  state.named = a.object;
  TouchEvent& e = state.touch = {};
  e.position = e.pressPosition = a.named ? MiddleOnScreen(*a.object) : a.point;
  if (a.named) {
    // A cover takes the press, as it would under a finger. Without one the object itself counts as
    // hit, even if ObjectAt finds nothing there.
    e.hit = Input::CoverOf(a.object);
    if (!e.hit) e.hit = a.object;
  } else {
    e.hit = Input::ObjectAt(a.point);
  }

  // A touch on the selected object or below it keeps the selection. It is emptied before the
  // handler runs, so a handler may select anew.
  if (state.selected && !(e.hit && e.hit->IsChildOf(state.selected.get())))
    Deliver(TouchKind::Deselect, std::exchange(state.selected, {}));
  // SendUp, unlike Deliver, doesn't clear the flag.
  e.used = false;
  e.pressed = Input::SendUp(TouchKind::Down, e.hit, e);
  // Something that handles only Click still counts as pressed, or Release would never click it.
  if (!e.pressed) e.pressed = Input::HandlerOf(TouchKind::Click, e.hit);
  state.exitTarget = Input::HandlerOf(TouchKind::Exit, e.hit);
  e.dragTarget = Input::HandlerOf(TouchKind::Drag, e.hit);
  if (e.dragTarget) Deliver(TouchKind::PossibleDrag, e.dragTarget);
}

void Move(Vector2 point) {
  if (!state.down) return;
  TouchEvent& e = state.touch;
  // Taken before the position is overwritten: from (10, 10) to (14, 13) gives (4, 3).
  e.delta = point - e.position;
  e.position = point;
  if (state.named && ContainsScreenPoint(*state.named, point, CameraOf(state.named.get())))
    e.hit = state.named;
  else
    e.hit = Input::ObjectAt(point);
  // Told once per touch: the target is emptied, and coming back doesn't set it again.
  if (state.exitTarget && !(e.hit && e.hit->IsChildOf(state.exitTarget.get())))
    Deliver(TouchKind::Exit, std::exchange(state.exitTarget, {}));

  if (!e.dragTarget) return;
  if (!e.dragging) {
    // Measured from the press, not from the last move: 3 across and 4 up is exactly 5 and begins
    // the drag.
    if (glm::distance(e.position, e.pressPosition) < kDragBegins) return;
    Deliver(TouchKind::BeginDrag, e.dragTarget);
    e.dragging = true;
    // The press ends here: no click of what was pressed while its list scrolls.
    if (e.pressed && e.pressed != e.dragTarget) {
      // With pressed emptied, Release sends neither a second Up nor a click. If the drag target
      // was itself pressed, it keeps the press and can still be clicked.
      Deliver(TouchKind::Up, e.pressed);
      e.pressed = {};
    }
  }
  Deliver(TouchKind::Drag, e.dragTarget);
}

void Release(bool isClick) {
  if (!state.down) return;
  // Cleared first, so Pressing is already false in the handlers below.
  state.down = false;
  TouchEvent& e = state.touch;
  e.delta = Vector2(0);
  // Looked up before Up is sent, since that handler may change the scene.
  auto click = Input::HandlerOf(TouchKind::Click, e.hit);
  if (e.pressed) {
    Deliver(TouchKind::Up, e.pressed);
    // The finger must still be over what was pressed. If a child took Down and only its parent
    // handles Click, the two differ and no click follows.
    if (isClick && e.pressed == click) Deliver(TouchKind::Click, click);
  }
  if (e.dragging) Deliver(TouchKind::EndDrag, e.dragTarget);
  e.dragging = false;
}

void DeliverInput() {
  // The queue is taken out whole, so what handlers add meanwhile waits for the next frame and
  // doesn't disturb the loop.
  for (auto& a : std::exchange(state.queue, {})) {
    // Each action has its own guard, so an error in one doesn't cost the ones behind it.
    Input::Deliver([&] {
      switch (a.kind) {
        case PlayerAction::Kind::Press:
          return Press(a);
        case PlayerAction::Kind::Move:
          return Move(a.point);
        case PlayerAction::Kind::MoveBy:
          return Move(state.touch.position + a.point);
        case PlayerAction::Kind::Release:
        case PlayerAction::Kind::Cancel:
          return Release(a.kind == PlayerAction::Kind::Release);
        case PlayerAction::Kind::Back:
          // Noting the frame number makes BackKeyDown true until the frame ends, with nothing to
          // clear afterwards.
          state.backFrame = Time::Frame();
          return;
      }
    });
  }
}
const OnFrameStep inputStep(FrameStep::Input, 0, DeliverInput);

}  // namespace

const char* NameOf(TouchKind kind) {
  // In the order of TouchKind, whose value is the index; a new kind needs its name at the same
  // place.
  static constexpr const char* names[] = {"Down",      "Up",   "Exit",    "Click",  "PossibleDrag",
                                          "BeginDrag", "Drag", "EndDrag", "Submit", "Deselect"};
  return names[static_cast<size_t>(kind)];
}

namespace Input {

void Deliver(const std::function<void()>& action) {
  state.delivering = true;
  Guard("input", action);
  state.delivering = false;
}

using Kind = PlayerAction::Kind;
void Press(Vector2 point) { state.queue.push_back({Kind::Press, point}); }
void Move(Vector2 point) { state.queue.push_back({Kind::Move, point}); }
void MoveBy(Vector2 pixels) { state.queue.push_back({Kind::MoveBy, pixels}); }
void Release() { state.queue.push_back({Kind::Release}); }
void Cancel() { state.queue.push_back({Kind::Cancel}); }
void Press(const Ref<SceneObject>& object) {
  state.queue.push_back({Kind::Press, {}, true, object});
}
void Touch(const Ref<SceneObject>& object) {
  Press(object);
  Release();
}
void BackKey() { state.queue.push_back({Kind::Back}); }

Ref<SceneObject> CoverOf(const Ref<SceneObject>& object) {
  auto top = ObjectAt(MiddleOnScreen(*object));
  // An object's own parents and children don't count as covering it.
  if (!top || top->IsChildOf(object.get()) || object->IsChildOf(top.get())) return {};
  return IsDrawnLater(*top, *object) ? top : Ref<SceneObject>();
}
bool IsDrawnLater(const SceneObject& a, const SceneObject& b) {
  // Compares index by index: {0, 2} lies in front of {0, 1, 5}, and {0, 1} in front of its parent
  // {0}, because a shorter list with the same beginning is the smaller one.
  return PlaceInOrder(&a) > PlaceInOrder(&b);
}

bool BackKeyDown() { return state.backFrame == Time::Frame(); }
bool Pressing() { return state.down; }
bool Delivering() { return state.delivering; }
const TouchEvent& Current() { return state.touch; }

Ref<SceneObject> ObjectAt(Vector2 point) {
  auto& roots = Roots();
  for (size_t i = roots.size(); i-- > 0;)
    if (auto r = Topmost(roots[i], point, {}, nullptr)) return r;
  return {};
}

Ref<SceneObject> HandlerOf(TouchKind kind, const Ref<SceneObject>& from) {
  for (auto* o = from.get(); o; o = o->parent().get())
    for (auto* c : o->components())
      if (c->ActiveAndEnabled() && Handle(kind, c, nullptr)) return o;
  return {};
}
bool Send(TouchKind kind, const Ref<SceneObject>& object, TouchEvent& e) {
  if (!object) return false;
  bool any = false;
  // A handler may destroy components that are still to come, hence the check of each one. The |=
  // doesn't stop at the first handler, so all of them get the event.
  for (auto& c : object->GetAll<Component>())
    if (c && c->ActiveAndEnabled()) any |= Handle(kind, c.get(), &e);
  return any;
}
Ref<SceneObject> SendUp(TouchKind kind, const Ref<SceneObject>& from, TouchEvent& e) {
  auto handler = HandlerOf(kind, from);
  Send(kind, handler, e);
  return handler;
}

// Sends no Deselect to the object that was selected before; only a press elsewhere does that.
void Select(const Ref<SceneObject>& object) { state.selected = object; }
Ref<SceneObject> Selected() { return state.selected; }

}  // namespace Input
}  // namespace Engine
