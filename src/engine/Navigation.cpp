/*
 * Finds ways over the ground, seen from above on x and z, and moves agents along them. Each query
 * builds a Ground from the colliders active at that moment, so a stored path does not follow later
 * changes of the scene. SetDestination moves both ends onto the ground, searches for the shortest
 * way and keeps its corners; the frame step then uses them up through Walk.
 */
#include "engine/Navigation.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/mat2x2.hpp>
#include <limits>
#include <optional>

#include "engine/Frame.h"
#include "engine/Physics.h"
#include "engine/Rotation.h"
#include "engine/SceneData.h"
#include "engine/SceneTree.h"
#include "engine/Time.h"

namespace Engine {

SCENE_DATA(NavAgent, FIELDS(m_Speed))

namespace {

constexpr float kNear = 0.001f;  // ways pass corners at this distance

Vector2 OnGround(Vector3 v) { return {v.x, v.z}; }

// What a box covers, seen from above. In its own coordinates it goes from -1 to 1.
struct Footprint {
  Vector2 center, right, up;  // to the middles of its sides
  glm::mat2 toOwn;

  // The half sides are taken from transformed points, so turning and scaling of the object are
  // contained in them.
  explicit Footprint(const BoxCollider& box) {
    const auto& o = *box.object();
    center = OnGround(o.ToWorld(box.center));
    right = OnGround(o.ToWorld(box.center + Vector3(box.size.x / 2, 0, 0))) - center;
    up = OnGround(o.ToWorld(box.center + Vector3(0, 0, box.size.z / 2))) - center;
    toOwn = glm::inverse(glm::mat2(right, up));
  }
  // A box without area has no inverse: dividing by the zero determinant leaves infinities or NaN
  // here.
  bool isFlat() const { return !std::isfinite(toOwn[0][0]) || !std::isfinite(toOwn[1][1]); }
  Vector2 Own(Vector2 p) const { return toOwn * (p - center); }
  Vector2 World(Vector2 own) const { return center + right * own.x + up * own.y; }
  bool Contains(Vector2 p) const {
    const Vector2 own = Own(p);
    return std::abs(own.x) <= 1 && std::abs(own.y) <= 1;
  }
  // The part of a straight way that lies in it, from 0 to 1; empty when in >= out.
  std::pair<float, float> Part(Vector2 from, Vector2 to) const {
    const Vector2 a = Own(from), d = Own(to) - a;
    float in = 0, out = 1;
    for (int i = 0; i < 2; ++i) {
      // Along this axis the way hardly moves, and dividing would blow up. It is either outside for
      // its whole length or not limited by this pair of sides.
      if (std::abs(d[i]) < 1e-9f) {
        if (std::abs(a[i]) > 1) return {1, 0};
        continue;
      }
      const float x = (-1 - a[i]) / d[i], y = (1 - a[i]) / d[i];
      in = std::max(in, std::min(x, y));
      out = std::min(out, std::max(x, y));
    }
    return {in, out};
  }
  // Corners so far outside of it, or inside for a negative distance.
  void AddCorners(std::vector<Vector2>& to, float distance) const {
    const float x = 1 + distance / glm::length(right), y = 1 + distance / glm::length(up);
    for (Vector2 own : {Vector2(-x, -y), Vector2(-x, y), Vector2(x, y), Vector2(x, -y)})
      to.push_back(World(own));
  }
  // The nearest place on its edge, a little further out or in.
  Vector2 Edge(Vector2 p, float distance) const {
    Vector2 own = Own(p);
    const Vector2 limit(1 + distance / glm::length(right), 1 + distance / glm::length(up));
    if (distance > 0) {  // out of it, by the nearest side
      const int side =
          (1 - std::abs(own.x)) * glm::length(right) < (1 - std::abs(own.y)) * glm::length(up) ? 0
                                                                                               : 1;
      own[side] = own[side] < 0 ? -limit[side] : limit[side];
      return World(own);
    }
    // With a negative distance the limits lie a little inside, so a place beyond the box is pulled
    // in and one well within it stays.
    return World(glm::clamp(own, -limit, limit));
  }
};

struct Ground {
  std::vector<Footprint> floors, obstacles;

  // Colliders of other shapes, on other layers or without area are left out.
  Ground() {
    static const int32_t floor = Layers::Named("Ground"), obstacle = Layers::Named("MapObject");
    for (auto* c : ActiveColliders()) {
      const int32_t layer = c->object()->layer();
      if (layer != floor && layer != obstacle) continue;
      auto* box = dynamic_cast<const BoxCollider*>(c);
      if (!box) continue;
      const Footprint f(*box);
      if (!f.isFlat()) (layer == floor ? floors : obstacles).push_back(f);
    }
  }
  bool isEndless() const { return floors.empty() && obstacles.empty(); }

  // How much of the straight way is free, from 0 to 1.
  float Free(Vector2 from, Vector2 to) const {
    float free = 1;
    if (!floors.empty()) {
      float reached = 0;
      // Joins floors into one stretch from the start. Their order in the list is arbitrary, so
      // passes repeat until none gets further: with parts 0.4 to 1 and 0 to 0.5, the first pass
      // reaches 0.5 and the second 1. A gap ends the way there.
      for (bool further = true; further && reached < 1;) {
        further = false;
        for (auto& f : floors) {
          const auto [in, out] = f.Part(from, to);
          if (in <= reached + 1e-5f && out > reached) reached = out, further = true;
        }
      }
      free = reached;
    }
    for (auto& o : obstacles) {
      const auto [in, out] = o.Part(from, to);
      // Parts shorter than this count as a mere touch, so a way may graze a corner.
      if (out - in > 1e-5f) free = std::min(free, in);
    }
    return free;
  }
  bool IsGround(Vector2 p) const {
    return (floors.empty() ||
            std::ranges::any_of(floors, [&](auto& f) { return f.Contains(p); })) &&
           std::ranges::none_of(obstacles, [&](auto& o) { return o.Contains(p); });
  }
  // Tries the edges of all boxes and takes the nearest place that is ground, since an edge may
  // itself be covered by another obstacle or lie off the floors. If no place qualifies, the point
  // comes back unchanged.
  Vector2 Nearest(Vector2 p) const {
    if (IsGround(p)) return p;
    std::vector<Vector2> places;
    for (auto& f : floors) places.push_back(f.Edge(p, -kNear));
    for (auto& o : obstacles) {
      places.push_back(o.Edge(p, kNear));
      o.AddCorners(places, kNear);
    }
    Vector2 best = p;
    float distance = std::numeric_limits<float>::infinity();
    for (Vector2 place : places)
      if (const float d = glm::length(place - p); d < distance && IsGround(place))
        distance = d, best = place;
    return best;
  }
  // Places at which ways bend.
  std::vector<Vector2> Bends() const {
    std::vector<Vector2> all;
    for (auto& o : obstacles) o.AddCorners(all, kNear);
    for (auto& f : floors) f.AddCorners(all, -kNear);
    // Where floors overlap, ways bend around the places in which their edges cross.
    for (size_t i = 0; i < floors.size(); ++i)
      for (size_t j = 0; j < floors.size(); ++j) {
        if (i == j) continue;
        std::vector<Vector2> corners;
        floors[i].AddCorners(corners, -kNear);
        for (size_t k = 0; k < 4; ++k) {
          const Vector2 a = corners[k], b = corners[(k + 1) % 4];
          const auto [in, out] = floors[j].Part(a, b);
          if (in >= out) continue;
          // A value above 0 means that the edge enters the other floor here, and one below 1 that
          // it leaves it. The small shift along the edge puts the place inside both floors despite
          // rounding.
          if (in > 0) all.push_back(glm::mix(a, b, in + 1e-4f));
          if (out < 1) all.push_back(glm::mix(a, b, out - 1e-4f));
        }
      }
    std::erase_if(all, [this](Vector2 p) { return !IsGround(p); });
    return all;
  }
  // The corners of the shortest way, the last one first; none when there is no way.
  std::vector<Vector2> Way(Vector2 from, Vector2 to) const {
    if (isEndless() || Free(from, to) >= 1) return {to};
    std::vector<Vector2> places = Bends();
    places.push_back(to);
    struct Node {
      float length = std::numeric_limits<float>::infinity();
      size_t before = 0;
      bool done = false;
    };
    std::vector<Node> nodes(places.size());
    size_t at = places.size();  // the start
    float length = 0;
    do {
      const Vector2 here = at < places.size() ? places[at] : from;
      for (size_t i = 0; i < places.size(); ++i) {
        const float l = length + glm::length(places[i] - here);
        if (!nodes[i].done && l < nodes[i].length && Free(here, places[i]) >= 1)
          nodes[i].length = l, nodes[i].before = at;
      }
      at = places.size();
      for (size_t i = 0; i < places.size(); ++i)
        if (!nodes[i].done && std::isfinite(nodes[i].length) &&
            (at == places.size() || nodes[i].length < nodes[at].length))
          at = i;
      // No place that can be reached is left, so the destination is cut off.
      if (at == places.size()) return {};
      nodes[at].done = true;
      length = nodes[at].length;
    } while (at + 1 < places.size());
    std::vector<Vector2> way;
    // Follows the predecessors from the destination back until the index of the start, which is
    // why the result is in reverse and lacks the start.
    for (; at < places.size(); at = nodes[at].before) way.push_back(places[at]);
    return way;
  }
};

std::vector<NavAgent*>& agents() {
  static auto* a = new std::vector<NavAgent*>;
  return *a;
}

}  // namespace

struct NavStep {
  static void Run() {
    const double delta = Time::Delta();
    if (delta <= 0) return;
    for (auto* a : agents())
      if (SceneTree::Live(a)) a->Walk(delta);
  }
};
static const OnFrameStep step(FrameStep::Move, 0, &NavStep::Run);

void NavAgent::OnEnabled() { agents().push_back(this); }
void NavAgent::OnDisabled() {
  corners_.clear();
  std::erase(agents(), this);
}

// The old path goes first, so it is gone even when the agent is disabled, is there already or
// finds no way.
void NavAgent::SetDestination(Vector3 destination) {
  corners_.clear();
  if (!ActiveAndEnabled()) return;
  const Vector3 here = object()->position();
  const Ground ground;
  const Vector2 from = ground.Nearest(OnGround(here)), to = ground.Nearest(OnGround(destination));
  if (glm::length(to - OnGround(here)) < kNear) return;
  for (Vector2 corner : ground.Way(from, to))
    corners_.push_back({corner.x, destination.y, corner.y});
}

void NavAgent::Walk(double delta) {
  if (stopped_ || corners_.empty()) return;
  Vector3 at = object()->position();
  Vector2 direction{0};
  // What is left of this frame's distance carries over past a corner: with 2 to go and a corner
  // 0.5 away, 1.5 remain for the next stretch.
  for (float left = m_Speed * static_cast<float>(delta); left > 0 && !corners_.empty();) {
    const Vector3 corner = corners_.back();
    const Vector2 way = OnGround(corner) - OnGround(at);
    const float length = glm::length(way);
    if (length > 0) direction = way;
    // This also takes a corner at distance 0, so the division below never meets a zero length.
    if (length <= left) {
      at = corner;
      corners_.pop_back();
    } else {
      at += (corner - at) * (left / length);
    }
    left -= length;
  }
  object()->SetPosition(at);
  // Turns to the last stretch walked; without any movement on the ground the old direction stays.
  if (direction != Vector2(0)) object()->SetForward({direction.x, 0, direction.y});
}

namespace Navigation {

bool IsFree(Vector3 from, Vector3 to, Vector3* end) {
  const float free = Ground().Free(OnGround(from), OnGround(to));
  if (end) *end = glm::mix(from, to, free);
  return free >= 1;
}

bool HasWay(Vector3 from, Vector3 to) {
  const Ground ground;
  // Only the start may be moved to the nearest ground; the destination has to be ground itself,
  // unlike in SetDestination.
  return ground.IsGround(OnGround(to)) &&
         !ground.Way(ground.Nearest(OnGround(from)), OnGround(to)).empty();
}

}  // namespace Navigation

}  // namespace Engine
