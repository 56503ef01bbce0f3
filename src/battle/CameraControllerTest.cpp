/*
 * Checks the camera's cycles, its hiding of scenery and its close-ups in a small battle scene. The
 * fixture lays a flat ground and sets a controller from the template on a fresh camera; the tests
 * then place units or boxes, let time pass with Step and look at where things are seen or where
 * the camera stands.
 */
#include "battle/CameraController.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

#include "battle/BattleTest.h"
#include "battle/StageHelperHandler.h"
#include "engine/Physics.h"
#include "engine/Renderer.h"

namespace Tarn {
namespace {

class CameraControllerTest : public BattleTest {
 protected:
  CameraControllerTest() {
    // The box is 1 high with its middle at -0.5, so the ground's surface is at height 0.
    Box("Ground", {0, -0.5f, 0}, {200, 1, 200});
    camera = SceneObject::Make("camera")->Add<Camera>();
    controller = MakeCopy(TemplateOf<CameraController>());
    controller->SetCamera(camera);
    // From 20 up and 20 back, a view 45 degrees down meets the ground at the origin, which the
    // first test expects as the centre.
    controller->Initialize(
        false, false, {.cameraPos = {0, 20, -20}, .cameraRot = {45, 0, 0}, .cameraZoomLimit = 5});
  }
  static Ref<SceneObject> Box(const char* layer, Vector3 place, Vector3 size) {
    auto box = SceneObject::Make(layer);
    box->SetLayer(Layers::Named(layer));
    box->SetPosition(place);
    box->Add<BoxCollider>()->size = size;
    box->Add<Renderer>();
    return box;
  }
  Vector2 Seen(const CharacterBase& unit) {
    return Vector2(camera->WorldToViewport(unit.position()));
  }

  Ref<Camera> camera;
  Ref<CameraController> controller;
};

TEST_F(CameraControllerTest, KeepsEverybodyInView) {
  EXPECT_LT(glm::length(controller->rotateCenter()), 0.01f);
  auto& left = Add(kMine, {-30, 0, 0}, {.skills = {}});
  auto& right = Add(kEnemy, {10, 0, 5}, {.skills = {}});
  EXPECT_LT(Seen(left).x, 0);
  Play();
  controller->PlayGame(false, false, 1);
  controller->SetEnableControl(true);
  Step(3);
  EXPECT_GT(Seen(left).x, 0);
  EXPECT_LT(Seen(right).x, 1);
  // The pan puts the outermost two equally far from the sides, so the gap at the left matches that
  // at the right.
  EXPECT_NEAR(Seen(left).x, 1 - Seen(right).x, 0.1);
  EXPECT_GT(Seen(left).y, 0.2) << "above the display's strip";
  const float far = camera->object()->position().y;
  // With both units close together the camera may go forward, and as it looks down, that also
  // lowers it.
  left.object()->SetPosition({5, 0, 5});
  Step(3);
  EXPECT_LT(camera->object()->position().y, far);
  controller->StopGame();
  // After StopGame no new cycle measures this place, so the unit stays out of view.
  left.object()->SetPosition({-90, 0, 0});
  Step(2);
  EXPECT_LT(Seen(left).x, 0);
}

TEST_F(CameraControllerTest, HidesSceneryInItsWay) {
  auto wall = Box("MapObject", {0, 10, -16}, {4, 4, 4}),
       tree = Box("MapObject", {60, 2, 50}, {1, 4, 1});
  Vector3 place;
  // No frame has run yet, so the wall still counts and the ground below it is given.
  EXPECT_TRUE(controller->GetGroundPosition({0.5f, 0.1f}, false, false, place));
  EXPECT_LT(place.z, -14) << "below the wall";
  camera->object()->Move({0, 0, 0.1f}, false);
  // Scenery is checked in each frame, even without PlayGame.
  Step(0.1);
  EXPECT_FALSE(wall->Get<Renderer>()->enabled());
  EXPECT_TRUE(tree->Get<Renderer>()->enabled());
  EXPECT_TRUE(controller->GetGroundPosition({0.5f, 0.1f}, false, false, place));
  EXPECT_GT(place.z, -14) << "through it";
  camera->object()->Move({50, 0, 0}, false);
  Step(0.1);
  EXPECT_TRUE(wall->Get<Renderer>()->enabled());
  // Looking up, the ray meets no ground.
  camera->object()->SetAngles({-45, 0, 0});
  EXPECT_FALSE(controller->GetGroundPosition({0.5f, 0.5f}, false, false, place));
}

TEST_F(CameraControllerTest, CloseUpsComeBack) {
  auto& hero = Add(kMine, {-8, 0, 0}, {.skills = {}});
  auto& enemy = Add(kEnemy, {8, 0, 0}, {.skills = {}});
  Play();
  controller->PlayGame(false, false, 1);
  controller->SetEnableControl(true);
  Step(2);
  const Vector3 usual = camera->object()->position();
  controller->StartSkill(hero, &enemy, false);
  Step(0.6);
  EXPECT_LT(camera->object()->position().x, usual.x - 1);
  Step(3);
  EXPECT_LT(glm::length(camera->object()->position() - usual), 0.5f);

  controller->StartSkill(enemy, &hero, true);
  EXPECT_EQ(camera->drawnLayers, ~0u) << "only the player's elite heroes";
  controller->StartSkill(hero, &enemy, true);
  Step(0.1);
  // Started again in the middle of the first close-up: the layers, clear mode and place expected
  // below are those from before both, not those of the focused screen.
  controller->StartSkill(hero, &enemy, true);
  EXPECT_EQ(camera->drawnLayers, Layers::MaskOf("FocusCharacter"));
  EXPECT_LT(glm::length(camera->object()->position() - hero.position()), 6);
  Step(3);
  EXPECT_EQ(camera->drawnLayers, ~0u);
  EXPECT_EQ(camera->clearMode, 1);
  EXPECT_EQ(hero.object()->layer(), 0);
  EXPECT_LT(glm::length(camera->object()->position() - usual), 0.5f);
}

}  // namespace
}  // namespace Tarn
