/*
 * Moves the battle camera to keep units and projectiles in view, and hides scenery in front of it.
 * Initialize takes the stage's pose and derives the tangents of the view's half angles, which the
 * zoom needs; PlayGame then starts a routine that measures the outermost points, glides for one
 * cycle and measures again. Measuring needs yOffset taken off, so RemoveOffset comes before it and
 * ApplyOffset after it. Apart from that, OnFrame looks for scenery in the way, and
 * GetGroundPosition passes through what it has hidden.
 */
#include "battle/CameraController.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <limits>

#include "battle/CharacterBase.h"
#include "battle/Projectile.h"
#include "battle/StageHelperHandler.h"
#include "engine/Physics.h"
#include "engine/Renderer.h"
#include "engine/Rotation.h"
#include "engine/SceneData.h"
#include "engine/Time.h"

namespace Tarn {

SCENE_DATA(CameraController,
           FIELDS(bossViewSetting, normalViewSetting, skillViewSetting, skillSetting,
                  fatalSkillSettings, uiCamera, cameraTicTime),
           SET(fatalSkillSettings, 1), SET(bossViewSetting.viewportStartY, 0.2),
           SET(normalViewSetting.viewportStartY, 0.2), SET(skillViewSetting.viewportStartY, 0.2),
           SET(bossViewSetting.extraFactorX, 1), SET(bossViewSetting.extraFactorY, 1),
           SET(normalViewSetting.extraFactorX, 1), SET(normalViewSetting.extraFactorY, 1),
           SET(skillViewSetting.extraFactorX, 2), SET(skillViewSetting.extraFactorY, 1))

void CameraController::ViewSetting::DescribeScene(SceneFields& s) {
  FIELDS(viewportStartY, extraFactorX, extraFactorY);
}
void CameraController::SkillSetting::DescribeScene(SceneFields& s) {
  FIELDS(closeUpRate, durationMin, durationMax, stayTime, zoomFactor);
}
void CameraController::FatalSkillSetting::DescribeScene(SceneFields& s) {
  FIELDS(duration, zoomInDistance, characterHeightRate, x, y, stayTime);
}

namespace {

constexpr float kEpsilon = 0.0001f;  // offsets that small don't matter
constexpr Vector3 kUp(0, 1, 0);

}  // namespace

// ----- start and end -----

void CameraController::OnCreated() { Serve(); }
void CameraController::OnDisabled() { RestoreScreen(); }

// The pose must be set before the ray is cast, as the centre is the ground seen from there.
// ResetCameraData copies the former centre, so curRotateCenter is set again after the cast. A
// world boss gets an empty ViewSetting, thus no strip and no offset. At 60 degrees and 1600 by 800
// pixels, tanVFov is about 0.577 and tanHFov 1.155.
void CameraController::Initialize(bool isBossBattle, bool isWorldBossBattle,
                                  const StageHelperData& stage) {
  isPlayingGame = false;
  cameraPos = stage.cameraPos;
  cameraRot = stage.cameraRot;
  cameraZoomLimit = stage.cameraZoomLimit;
  ResetCameraData();
  GetGroundPosition({0.5f, 0.5f}, false, true, m_RotateCenter);
  curRotateCenter = m_RotateCenter;
  curViewSetting = isWorldBossBattle ? ViewSetting()
                   : isBossBattle    ? bossViewSetting
                                     : normalViewSetting;
  if (!m_Camera) return;
  const Vector2 screen = m_Camera->PixelSize();
  tanVFov = std::tan(glm::radians(m_Camera->fieldOfView) / 2);
  tanHFov = tanVFov * screen.x / screen.y;
}

void CameraController::ResetCameraData() {
  yOffset = 0;
  curRotateCenter = m_RotateCenter;
  if (!m_Camera) return;
  Eye().SetPosition(cameraPos);
  Eye().SetAngles(cameraRot);
}

void CameraController::PlayGame(bool isBossBattle, bool isWorldBossBattle, int32_t myEliteCount) {
  // Old routines stop first, or a former cycle would go on moving the camera beside the new one.
  // With isEnableControl cleared, the new routine does one cycle and then waits for
  // SetEnableControl.
  StopAllRoutines();
  RestoreScreen();
  isSkillProcess = isSkillCloseUp = isFatalSkillProcess = isEnableControl = false;
  isPlayingGame = true;
  isIgnoreSkillProcess = isBossBattle || isWorldBossBattle;
  m_MyEliteCount = myEliteCount;
  projectileObjs.clear();
  if (!isWorldBossBattle) StartRoutine(AutoMoveProcess(isBossBattle));
}

void CameraController::AddProjectile(Projectile& projectile) {
  projectileObjs.push_back(&projectile);
}
void CameraController::RemoveProjectile(Projectile& projectile) {
  std::erase(projectileObjs, Ref<Projectile>(&projectile));
}

// ----- where things are seen -----

void CameraController::Bounds::CheckMinMax(Vector3 world) {
  const Vector3 seen = camera.WorldToViewport(world);
  // Each side is tested on its own, without else, because the first point must become all four
  // edges.
  if (seen.x < minX.at) minX = {seen.x, world};
  if (seen.x > maxX.at) maxX = {seen.x, world};
  if (seen.y < minY.at) minY = {seen.y, world};
  if (seen.y > maxY.at) maxY = {seen.y, world};
}

void CameraController::AddCharacter(Bounds& bounds, const Ref<CharacterBase>& unit,
                                    bool isCheckSpine) const {
  if (!unit || !unit->object()->active()) return;
  const Vector3 foot = unit->position(), head = foot + kUp * unit->capsuleHeight;
  bounds.CheckMinMax(foot);
  bounds.CheckMinMax(head);
  auto spine = isCheckSpine ? unit->GetBoneTransform(BoneType::Spine) : nullptr;
  // The spine counts only when it is more than 1 unit from the middle of the body. At a height of
  // 2, a spine 3 above the foot widens the bounds, one at 1.5 doesn't.
  if (spine && glm::length(spine->position() - (foot + head) / 2.f) > 1)
    bounds.CheckMinMax(spine->position());
}

CameraController::Bounds CameraController::BoundsOfAll(bool isCheckSpine) const {
  Bounds bounds{*m_Camera};
  for (auto side : {GameCharacterType::EnemyCharacter, GameCharacterType::MyCharacter})
    for (const auto& unit : BattleScene::Inst().GetCharacterList(side))
      AddCharacter(bounds, unit, isCheckSpine);
  for (const auto& projectile : projectileObjs)
    if (projectile) bounds.CheckMinMax(projectile->object()->position());
  return bounds;
}

float CameraController::GetAutoZoomLength(bool isCheckSpine) const {
  return GetAutoZoomLength(BoundsOfAll(isCheckSpine), curViewSetting.viewportStartY);
}

// How far the camera may go forward until the tightest one reaches the edge.
float CameraController::GetAutoZoomLength(const Bounds& bounds, float viewportStartY) const {
  if (bounds.isEmpty()) return 0;
  const Vector3 eye = Eye().position(), right = Eye().right(), up = Eye().up();
  // Without the offset the usable band lies in the middle: for a strip of 0.2 it goes from 0.1 to
  // 0.9. ApplyOffset then lifts it to 0.2 to 1.
  const float height = 1 - viewportStartY, covered = viewportStartY / 2;
  const float left = bounds.minX.at, rightGap = 1 - bounds.maxX.at;
  const float bottom = bounds.minY.at - covered, top = 1 - covered - bounds.maxY.at;

  // Here q is p brought level with the eye along a, and r is q brought level along b, so eye to r
  // is the depth. With q straight ahead at 20, p 5 aside and halfView 0.5, p reaches the edge at a
  // distance of 10, which leaves 10 to go. At 15 aside the result is -10, a move back.
  const auto lengthTo = [&](const Bounds::Edge& edge, Vector3 a, Vector3 b, float extra,
                            float halfView) {
    const Vector3 p = edge.world + a * extra;
    const Vector3 q = p + a * glm::dot(a, eye - p);
    const Vector3 r = q + b * glm::dot(b, eye - q);
    const float distance = glm::length(eye - q);
    return distance > 0 && halfView > 0
               ? (distance - glm::length(p - q) / halfView) * glm::length(eye - r) / distance
               : 0;
  };
  float length;
  // Vertical gaps become shares of the band to compare with the horizontal ones: 0.08 in a band of
  // 0.8 counts as 0.1, tighter than 0.15 at the left.
  if (std::min(left, rightGap) < std::min(bottom, top) / height) {
    const float extra = curViewSetting.extraFactorX;
    length = left < rightGap ? lengthTo(bounds.minX, right, up, -extra, tanHFov)
                             : lengthTo(bounds.maxX, right, up, extra, tanHFov);
  } else {
    const float extra = curViewSetting.extraFactorY;
    length = bottom < top ? lengthTo(bounds.minY, up, right, -extra, height * tanVFov)
                          : lengthTo(bounds.maxY, up, right, extra, height * tanVFov);
  }
  // Stays cameraZoomLimit away from the centre: from 20 units with a limit of 5 it goes 15 at
  // most.
  return std::min(length, glm::length(eye - curRotateCenter) - cameraZoomLimit);
}

// ----- the display's strip -----

void CameraController::RemoveOffset() {
  if (yOffset > kEpsilon) Eye().Move(Eye().up() * yOffset, false);
  yOffset = 0;
}
void CameraController::ApplyOffset() {
  // Needs the place without an offset: if RemoveOffset didn't come first, the former offset would
  // stay in the position. Half the visible height at the centre is distance times tanVFov, so 0.2
  // of it lifts the picture by 0.1 of the screen.
  yOffset =
      glm::length(curRotateCenter - Eye().position()) * tanVFov * curViewSetting.viewportStartY;
  if (yOffset > kEpsilon) Eye().Move(Eye().up() * -yOffset, false);
}

// Moves only by what is new since the last call: after a share of 0.25, one of 0.5 adds a quarter
// of the way. The offset is renewed because it depends on the distance to the centre.
void CameraController::GlideTo(Glide& glide, float share) {
  RemoveOffset();
  Eye().Move(glide.way * share - glide.done, false);
  curRotateCenter += glide.centerWay * share - glide.centerDone;
  glide.done = glide.way * share;
  glide.centerDone = glide.centerWay * share;
  ApplyOffset();
}

// ----- following the battle -----

Routine CameraController::AutoMoveProcess(bool isZoomOnly) {
  const auto isFree = [this] { return !isSkillProcess && !isFatalSkillProcess; };
  while (isPlayingGame && m_Camera) {
    const Vector3 right = Eye().right(), forward = Eye().forward();
    const double duration = std::max(cameraTicTime, 0.01f);
    RemoveOffset();
    Vector3 pan(0);
    // Sideways, the eye goes to the middle between the leftmost and rightmost points. In the other
    // directions it moves as far as the middle of the lowest and highest is from curRotateCenter;
    // the sideways part of rise is taken out, or it would count twice.
    if (const auto all = BoundsOfAll(true); !isZoomOnly && !all.isEmpty()) {
      const Vector3 middleX = (all.minX.world + all.maxX.world) / 2.f;
      const Vector3 rise = (all.minY.world + all.maxY.world) / 2.f - curRotateCenter;
      pan = right * glm::dot(right, middleX - Eye().position()) + rise -
            right * glm::dot(right, rise);
    }
    // Measured as if the pan were done, since the pan changes which gap is the tightest.
    const float length =
        MeasuredFrom(Eye().position() + pan, [&] { return GetAutoZoomLength(isZoomOnly); });
    ApplyOffset();
    Glide glide{pan + forward * length, pan};
    for (double elapsed = 0; elapsed < duration && isFree() && m_Camera;) {
      elapsed = std::min(elapsed + Time::Delta(), duration);
      GlideTo(glide, static_cast<float>(elapsed / duration));
      co_await NextFrame();
    }
    while (!isEnableControl || !isFree()) co_await NextFrame();
  }
}

// ----- the ground -----

bool CameraController::GetGroundPosition(Vector2 point, bool isScreenPos, bool isCheckOnly,
                                         Vector3& position) {
  const uint32_t ground = Layers::MaskOf("Ground");
  const auto nearest = [&](const Ray& ray) {
    const auto hits = RayCast(ray, std::numeric_limits<float>::infinity(), ground);
    if (!hits.empty()) position = hits[0].point;
    return !hits.empty();
  };
  if (m_Camera) {
    const Ray ray = isScreenPos ? m_Camera->ScreenRay(point) : m_Camera->ViewportRay(point);
    if (isCheckOnly) {
      if (nearest(ray)) return true;
    } else {
      // Hidden scenery has only its renderers off, so rays still hit it and it must be skipped.
      // The first other hit decides: it is ground itself, or the ground straight below it counts.
      for (const auto& hit : RayCast(ray)) {
        if (std::ranges::count(m_HiddenMapObjects, hit.object)) continue;
        position = hit.point;
        if (hit.object->layer() == Layers::Named("Ground") || nearest({hit.point, -kUp}))
          return true;
        break;
      }
    }
  }
  LogError("Raycast is failed.");
  position = Vector3(0);
  return false;
}

// ----- scenery in the way -----

void CameraController::OnFrame() { CheckMapObjects(); }

void CameraController::CheckMapObjects() {
  if (!m_Camera || (m_CheckedCamera == m_Camera && savedCameraPos == Eye().position())) return;
  m_CheckedCamera = m_Camera;
  savedCameraPos = Eye().position();
  std::vector<Ref<SceneObject>> found;
  for (Vector2 point : {Vector2(0, 0), Vector2(1, 0), Vector2(0.5f, 0.1f)}) {
    Ray ray = m_Camera->ViewportRay(point);
    ray.origin -= ray.direction * 100.f;  // also what stands behind the camera
    for (const auto& hit :
         RayCast(ray, std::numeric_limits<float>::infinity(), Layers::MaskOf("MapObject")))
      if (!std::ranges::count(found, hit.object)) found.push_back(hit.object);
  }
  const auto show = [](const Ref<SceneObject>& object, bool isShown) {
    if (object)
      for (auto& renderer : object->GetAllInChildren<Renderer>(true)) renderer->SetEnabled(isShown);
  };
  // Only differences are applied: what no ray meets any more is shown, what is newly met is
  // hidden, and the rest keeps its state.
  for (const auto& object : m_HiddenMapObjects)
    if (!std::ranges::count(found, object)) show(object, true);
  for (const auto& object : found)
    if (!std::ranges::count(m_HiddenMapObjects, object)) show(object, false);
  m_HiddenMapObjects = std::move(found);
}

}  // namespace Tarn
