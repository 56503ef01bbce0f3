/*
 * Checks walking, finding ways and casting rays against small scenes of boxes whose results can be
 * worked out by hand. Agents are moved by running frames, so the tests cover the path from
 * SetDestination through the frame step to the object's position.
 */
#include "engine/Navigation.h"

#include <gtest/gtest.h>

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/Frame.h"
#include "engine/MainThread.h"
#include "engine/Physics.h"
#include "engine/Time.h"

namespace Engine {
namespace {

class NavigationTest : public testing::Test {
 protected:
  void SetUp() override { ResetWorld(); }
  void TearDown() override { ResetWorld(); }
  static Ref<SceneObject> Box(const char* layer, Vector3 position, Vector3 size) {
    auto o = SceneObject::Make(layer);
    o->SetLayer(Layers::Named(layer));
    o->SetPosition(position);
    o->Add<BoxCollider>()->size = size;
    return o;
  }
  static Ref<NavAgent> Agent(Vector3 position) {
    auto o = SceneObject::Make("agent");
    o->SetPosition(position);
    auto a = o->Add<NavAgent>();
    a->SetSpeed(2);
    return a;
  }
  // The length of its walk; negative when it doesn't arrive.
  static float Walk(NavAgent& a, Vector3 to) {
    a.SetDestination(to);
    float length = 0;
    // At speed 2 a frame covers 0.2, so the limit allows 200 units and ends a walk that never
    // arrives.
    for (int i = 0; i < 1000 && a.hasPath(); ++i) {
      const Vector3 before = a.object()->position();
      Frame(0.1);
      length += glm::length(a.object()->position() - before);
    }
    return glm::length(a.object()->position() - to) < 0.01f ? length : -1;
  }
};

TEST_F(NavigationTest, WalksStraightAndStops) {
  auto a = Agent({0, 0, 0});
  a->SetDestination({0, 0, 3});
  EXPECT_TRUE(a->hasPath());
  Frame(1);
  EXPECT_NEAR(a->object()->position().z, 2, 1e-4);
  a->SetStopped(true);
  Frame(1);
  EXPECT_TRUE(a->hasPath());
  a->SetStopped(false);
  // Only 1 of the 3 units is left, and the agent stops there though the frame would allow 2.
  Frame(1);
  EXPECT_NEAR(a->object()->position().z, 3, 1e-4);
  EXPECT_FALSE(a->hasPath());
  a->SetEnabled(false);
  a->SetDestination({9, 0, 0});
  a->SetEnabled(true);
  EXPECT_FALSE(a->hasPath());
}

TEST_F(NavigationTest, WalksAroundWhatStandsInTheWay) {
  Box("Ground", {0, -1, 0}, {20, 2, 20});
  Box("MapObject", {0, 0, 0}, {2, 3, 6});
  auto a = Agent({-4, 0, 0});
  // The obstacle covers x from -1 to 1 and z from -3 to 3. Each slanted part goes 3 along and 3
  // aside, the square root of 18, and the side between them is 2 long.
  EXPECT_NEAR(Walk(*a, {4, 0, 0}), 2 * std::sqrt(18.f) + 2, 0.02);
  Vector3 end;
  EXPECT_FALSE(Navigation::IsFree({-4, 0, 0}, {4, 0, 0}, &end));
  EXPECT_NEAR(end.x, -1, 0.01);
  EXPECT_FALSE(Navigation::HasWay({-4, 0, 0}, {0, 0, 0}));
  a->SetDestination({30, 0, 4});
  EXPECT_TRUE(a->hasPath());
  for (int i = 0; i < 100; ++i) Frame(0.1);
  EXPECT_NEAR(a->object()->position().x, 10, 0.01) << "as near as there is ground";
}

TEST_F(NavigationTest, GroundOfSeveralPieces) {
  Box("Ground", {0, 0, 0}, {20, 1, 4});
  Box("Ground", {8, 0, 8}, {4, 1, 20});
  Box("Ground", {40, 0, 0}, {4, 1, 4});
  auto a = Agent({-9, 0, 0});
  // The floors overlap, and the way bends near their inner corner at (6, 2), which makes it about
  // 30.3 long. Failing to arrive would give -1.
  EXPECT_GT(Walk(*a, {8, 0, 17}), 24);
  EXPECT_FALSE(Navigation::HasWay({0, 0, 0}, {40, 0, 0}));
}

TEST_F(NavigationTest, RaysHitCapsulesAndBoxes) {
  auto far = SceneObject::Make("far"), near = SceneObject::Make("near");
  far->SetPosition({0, 1, 9});
  near->SetPosition({0, 1, 4});
  near->SetLocalScale({2, 2, 2});
  far->Add<BoxCollider>();
  auto capsule = near->Add<CapsuleCollider>();
  const Ray ray{{0, 1, 0}, {0, 0, 1}};
  const auto hits = RayCast(ray);
  ASSERT_EQ(hits.size(), 2u);
  EXPECT_EQ(hits[0].object, near);
  // The doubled scale gives the capsule a radius of 1, so the ray enters it at 4 - 1 = 3; the
  // unscaled box begins at 9 - 0.5 = 8.5.
  EXPECT_NEAR(hits[0].distance, 3, 1e-4);
  EXPECT_NEAR(hits[1].point.z, 8.5, 1e-4);
  EXPECT_EQ(RayCast(ray, 2.9f).size(), 0u);
  EXPECT_EQ(RayCast(ray, 99, Layers::MaskOf("Ground")).size(), 0u);
  EXPECT_EQ(RayCast({{0, 1, 4}, {0, 0, 1}}).size(), 1u) << "it begins inside the capsule";
  // Over the top, where only the round end reaches.
  EXPECT_GT(capsule->Enters({{0, 2.9f, 0}, {0, 0, 1}}), 3);
  EXPECT_TRUE(std::isinf(capsule->Enters({{0, 3.1f, 0}, {0, 0, 1}})));
  capsule->SetEnabled(false);
  EXPECT_EQ(RayCast(ray).size(), 1u);
}

}  // namespace
}  // namespace Engine
