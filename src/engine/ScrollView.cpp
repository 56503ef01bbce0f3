/*
 * Scrolls a content object within a viewport, by hand and on its own. Drag events place the
 * content directly, while a step late in each frame measures its velocity, lets it glide, springs
 * it back and reports movements. Both rely on Outside, which tells how far the content is from its
 * bounds, and both move it through MoveContent. Views take part in the frame step only while they
 * stand in the list that OnEnabled and OnDisabled keep.
 */
#include "engine/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/Canvas.h"
#include "engine/Frame.h"
#include "engine/SceneData.h"
#include "engine/SceneTree.h"
#include "engine/Time.h"

namespace Engine {

SCENE_DATA(ScrollView, FIELD_AS(viewport, viewport_), FIELD_AS(content, content_),
           FIELD_AS(horizontal, horizontal_), FIELD_AS(vertical, vertical_),
           FIELDS(elastic, glides), FIELD_AS(changed, changed.bindings), UNDER(viewport, content),
           SET(content.rect, "topleft 600x0"))

namespace {

// Never deleted, so the list can still be used while other static objects are being destroyed.
std::vector<Ref<ScrollView>>& views() {
  static auto* v = new std::vector<Ref<ScrollView>>;
  return *v;
}

// What the content covers of an axis, seen from the viewport.
struct Span {
  float from, to;
  float size() const { return to - from; }
};
// Index 0 is the horizontal axis, 1 the vertical one, as in Vector2.
struct Bounds {
  Span content[2], view[2];
};
// Corners 0 and 2 are opposite ones, lower left and upper right. Brought into the viewport's own
// coordinates, they can be compared with its rect whatever the scale of the canvas.
Bounds BoundsOf(const ScrollView& s) {
  auto viewport = s.viewport();
  Rect v = viewport->rect();
  Vector3 corners[4];
  s.content()->WorldCorners(corners);
  Vector3 low = viewport->ToLocal(corners[0]), high = viewport->ToLocal(corners[2]);
  return {{{low.x, high.x}, {low.y, high.y}}, {{v.x, v.right()}, {v.y, v.top()}}};
}

// Finds where the touch meets the viewport's plane, in the viewport's coordinates. When it gives
// false, `point` is unchanged.
bool PointInView(const ScrollView& s, const TouchEvent& e, Vector2& point) {
  auto canvas = s.object()->GetInParents<Canvas>();
  Vector3 world;
  if (!ScreenPointOnPlane(*s.viewport(), e.position, canvas ? canvas->worldCamera() : Ref<Camera>(),
                          world))
    return false;
  point = s.viewport()->ToLocal(world);
  return true;
}

}  // namespace

Ref<SceneObject> ScrollView::viewport() const { return viewport_ ? viewport_ : object(); }

void ScrollView::MoveContent(Vector2 p) {
  Vector2 now = content_->anchoredPosition();
  content_->SetAnchoredPosition({horizontal_ ? p.x : now.x, vertical_ ? p.y : now.y});
}

// How far the content has to move to be back within its bounds, once moved by `by`. A content
// smaller than the view rests where its pivot says.
Vector2 ScrollView::Outside(Vector2 by) const {
  Bounds b = BoundsOf(*this);
  Vector2 r(0);
  for (int axis = 0; axis < 2; ++axis) {
    if (!(axis == 0 ? horizontal_ : vertical_)) continue;
    Span c = b.content[axis], v = b.view[axis];
    c.from += by[axis], c.to += by[axis];
    // A small content is treated as if it filled the view. In a view from 0 to 300, one of 100
    // with pivot 0.5 rests at 100 to 200: `from` becomes 0 and `to` 300, so nothing is outside.
    if (float spare = v.size() - c.size(); spare > 0) {
      c.from -= spare * content_->pivot()[axis];
      c.to = c.from + v.size();
    }
    constexpr float kExact = 0.01f;  // less is a matter of rounding
    if (c.from > v.from + kExact)
      r[axis] = v.from - c.from;
    else if (c.to < v.to - kExact)
      r[axis] = v.to - c.to;
  }
  return r;
}

// ----- the player's hand -----

void ScrollView::OnPossibleDrag(TouchEvent&) { velocity_ = Vector2(0); }
// Later drags are reckoned from this start and not from the last event, so the elastic resistance
// doesn't add up from event to event.
void ScrollView::OnBeginDrag(TouchEvent& e) {
  if (!content_ || !PointInView(*this, e, startPoint_)) return;
  startPosition_ = content_->anchoredPosition();
  dragging_ = true;
}
void ScrollView::OnDrag(TouchEvent& e) {
  Vector2 point;
  if (!dragging_ || !content_ || !PointInView(*this, e, point)) return;
  Vector2 to = startPosition_ + point - startPoint_;
  // Outside expects a movement from the present position, not a position.
  Vector2 back = Outside(to - content_->anchoredPosition());
  to += back;
  if (elastic) {
    // Beyond the bounds it follows the finger less and less.
    Vector2 size = viewport()->size();
    // `back` points inwards, so subtracting moves outwards again. With a view of 300 and a finger
    // 100 beyond the bounds, 300 * (1 - 1 / 1.183) leaves the content about 46 beyond; it never
    // gets a whole view's size away.
    for (int axis = 0; axis < 2; ++axis)
      if (back[axis] != 0 && size[axis] > 0)
        to[axis] -= std::copysign(
            (1 - 1 / (std::abs(back[axis]) * 0.55f / size[axis] + 1)) * size[axis], back[axis]);
  }
  MoveContent(to);
}
// The velocity stays, and the next steps glide on with it.
void ScrollView::OnEndDrag(TouchEvent&) { dragging_ = false; }

// ----- on its own -----

void ScrollView::OnEnabled() { views().push_back(this); }
void ScrollView::OnDisabled() {
  std::erase(views(), Ref<ScrollView>(this));
  dragging_ = false;
  velocity_ = Vector2(0);
}

void ScrollView::Step(float seconds) {
  if (!content_) return;
  Vector2 at = content_->anchoredPosition();
  // The first position counts as already seen, so it gives neither a velocity nor an event by
  // itself.
  if (!seenOnce_) seen_ = lastPosition_ = at, seenOnce_ = true;
  if (seconds > 0 && dragging_) {
    // Smooths the measured speed: a frame of 0.02 s counts for a fifth, one of 0.1 s or more
    // entirely.
    velocity_ = glm::mix(velocity_, (at - lastPosition_) / seconds, std::min(1.f, seconds * 10));
  } else if (seconds > 0) {
    Vector2 outside = Outside(), to = at;
    for (int axis = 0; axis < 2; ++axis) {
      if (outside[axis] != 0) {
        velocity_[axis] = 0;
        // Springing back shrinks the distance exponentially: of 100 outside, about 55 are left
        // after 0.05 s. Less than half a unit is closed at once, as is any distance without
        // `elastic`.
        float rest = elastic ? outside[axis] * std::exp(-seconds * 12) : 0;
        to[axis] += std::abs(rest) < 0.5f ? outside[axis] : outside[axis] - rest;
      } else if (glides && std::abs(velocity_[axis]) >= 1) {
        // Keeps 13.5 % of the speed per second whatever the frame rate: 500 falls to 67.5 after
        // one second.
        velocity_[axis] *= std::pow(0.135f, seconds);
        to[axis] += velocity_[axis] * seconds;
      } else {
        velocity_[axis] = 0;
      }
    }
    if (to != at) MoveContent(to);
  }
  // Read again, because an override of MoveContent may have put the content elsewhere.
  lastPosition_ = content_->anchoredPosition();
  if (lastPosition_ == seen_) return;
  seen_ = lastPosition_;
  changed.Raise(this, normalizedPosition());
}

struct ScrollStep {
  static void Run() {
    // A copy, since listeners may enable or disable views during the loop; the references tell
    // which ones are gone.
    auto all = views();
    for (auto& v : all)
      if (v && v->ActiveAndEnabled())
        GuardHook("scroll view", v.get(), [&] { v->Step(static_cast<float>(Time::RealDelta())); });
  }
};
static const OnFrameStep scrollStep(FrameStep::Late, 0, ScrollStep::Run);

// ----- from 0 to 1 -----

Vector2 ScrollView::normalizedPosition() const {
  Vector2 r(0, 1);  // what has room stands at the upper left
  if (!content_) return r;
  Bounds b = BoundsOf(*this);
  for (int axis = 0; axis < 2; ++axis) {
    // With a view from 0 to 300 and a content from -150 to 450, 300 are hidden and the position is
    // 150 / 300 = 0.5. Beyond the bounds the result leaves 0 to 1.
    float hidden = b.content[axis].size() - b.view[axis].size();
    if (hidden > 0) r[axis] = (b.view[axis].from - b.content[axis].from) / hidden;
  }
  return r;
}
void ScrollView::SetNormalizedPosition(Vector2 p) {
  Bounds b = BoundsOf(*this);
  Vector2 to = content_->anchoredPosition();
  for (int axis = 0; axis < 2; ++axis) {
    float hidden = b.content[axis].size() - b.view[axis].size();
    // The reverse of normalizedPosition: adds the way from where the content begins to where it
    // should begin. Axes with nothing hidden stay.
    if (hidden > 0) to[axis] += b.view[axis].from - p[axis] * hidden - b.content[axis].from;
  }
  MoveContent(to);
}

}  // namespace Engine
