/*
 * Moves the battle camera for a unit's skill with routines that go on frame by frame. StartSkill
 * decides whether the skill may take the camera: a touch skill glides it part of the way towards
 * the hero and back, a fatal skill puts it in front of the hero and blends back to the battle's
 * view. Both routines read skillCharacter and skillObjective, which StartSkill sets before it
 * starts them. A touch routine that finds isFatalSkillProcess set after a wait ends itself and
 * leaves the camera to the fatal one.
 */
#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "battle/CameraController.h"
#include "battle/CharacterBase.h"
#include "engine/Physics.h"
#include "engine/Random.h"
#include "engine/Rotation.h"
#include "engine/Time.h"
#include "ui/InputBlocker.h"

namespace Tarn {

namespace {

constexpr Vector3 kUp(0, 1, 0);

float EaseOut(double share) { return static_cast<float>(2 * share - share * share); }

Vector3 GetDeltaEulerAngles(Vector3 from, Vector3 to) {
  return {DeltaAngle(from.x, to.x), DeltaAngle(from.y, to.y), DeltaAngle(from.z, to.z)};
}

}  // namespace

void CameraController::StartSkill(CharacterBase& unit, Ref<CharacterBase> objective, bool isFatal) {
  const auto& mine = BattleScene::Inst().GetCharacterList(GameCharacterType::MyCharacter);
  // A unit that isn't in the list gets the list's size as its index.
  const auto index = std::ranges::find(mine, Ref<CharacterBase>(&unit)) - mine.begin();
  if (!m_Camera || index >= m_MyEliteCount) return;
  // A second touch skill is refused while the first one closes in or stays. On the way back
  // isSkillCloseUp is false, so a new one may take over.
  if (!isFatal && (isIgnoreSkillProcess || (isSkillProcess && isSkillCloseUp))) return;
  skillCharacter = &unit;
  skillObjective = objective;
  StopRoutine(isFatal ? "FatalSkillProcess" : "SkillProcess");
  StartRoutine(isFatal ? FatalSkillProcess() : SkillProcess());
}

void CameraController::CancelSkill(CharacterBase& unit) {
  // Only cuts the approach short. SkillProcess still waits for stayTime and then glides back.
  if (skillCharacter.get() == &unit) isSkillCloseUp = false;
}

// ----- touch skills: part of the way to the hero, and back -----

float CameraController::GetAutoFocusZoomLength() {
  // Read before curViewSetting is exchanged below, so the value is that of the view in use until
  // now.
  const float viewportStartY = curViewSetting.viewportStartY;
  Bounds bounds{*m_Camera};
  AddCharacter(bounds, skillCharacter, false);
  if (skillObjective != skillCharacter) AddCharacter(bounds, skillObjective, false);
  curViewSetting = skillViewSetting;
  const float length = GetAutoZoomLength(bounds, viewportStartY);
  curViewSetting = normalViewSetting;
  return length;
}

Routine CameraController::SkillProcess() {
  // A skill that takes over from another on its way back keeps the first one's centre. Otherwise
  // the camera would return to a point half way.
  if (!isSkillProcess) backupRotateCenter = curRotateCenter;
  isSkillProcess = isSkillCloseUp = true;
  const Vector3 center = skillCharacter->position() + kUp * (skillCharacter->capsuleHeight / 2);
  const Vector3 forward = Eye().forward();
  const Vector2 screen = m_Camera->PixelSize() / 2.f;

  RemoveOffset();
  const Vector2 fromMiddle = Vector2(m_Camera->WorldToScreen(center)) - screen;
  // Squared distance from the middle as a share of the squared distance to a corner: half way to
  // the corner gives 0.25, the corner or beyond gives 1.
  const float outside =
      std::clamp(glm::dot(fromMiddle, fromMiddle) / glm::dot(screen, screen), 0.f, 1.f);
  // Half of the time is for each way. With 0.4 and 0.8 as limits and outside at 0.25, the sum is
  // 0.5, so 0.25 seconds each. The floor keeps the divisions by duration valid.
  const double duration =
      std::max(std::lerp(skillSetting.durationMin, skillSetting.durationMax, outside) / 2, 0.01f);
  Vector3 pan = (center - curRotateCenter) * skillSetting.closeUpRate;
  float length = MeasuredFrom(Eye().position() + pan, [this] { return GetAutoFocusZoomLength(); });
  // Only a move towards the hero is scaled; a negative length, which backs away, is used in full.
  if (length > 0) length *= skillSetting.zoomFactor;
  ApplyOffset();

  Glide there{pan + forward * length, pan};
  // Elapsed time is capped at duration, so an approach that isn't cut short ends with a share of
  // exactly 1.
  for (double elapsed = 0; elapsed < duration && isSkillCloseUp;) {
    elapsed = std::min(elapsed + Time::Delta(), duration);
    GlideTo(there, EaseOut(elapsed / duration));
    co_await NextFrame();
    if (isFatalSkillProcess || !m_Camera) {
      isSkillProcess = false;
      co_return;
    }
  }
  co_await WaitRealSeconds(skillSetting.stayTime);
  isSkillCloseUp = false;
  if (isFatalSkillProcess || !m_Camera) {
    isSkillProcess = false;
    co_return;
  }

  // Taken from where the centre is now, so an approach that was cut short also leads all the way
  // back.
  pan = backupRotateCenter - curRotateCenter;
  RemoveOffset();
  length = MeasuredFrom(Eye().position() + pan, [this] { return GetAutoZoomLength(true); });
  ApplyOffset();
  Glide back{pan + forward * length, pan};
  for (double elapsed = 0; elapsed < duration;) {
    elapsed = std::min(elapsed + Time::Delta(), duration);
    GlideTo(back, EaseOut(elapsed / duration));
    co_await NextFrame();
    if (isFatalSkillProcess || !m_Camera) {
      isSkillProcess = false;
      co_return;
    }
  }
  curRotateCenter = backupRotateCenter;
  isSkillProcess = false;
}

// ----- fatal skills: in front of the hero, and back while the battle stands still -----

void CameraController::FocusScreen() {
  // Ends an earlier focus first. Otherwise the black background would be saved as the battle's
  // own, and the earlier hero would stay on the focus layer.
  RestoreScreen();
  const int32_t layer = Layers::Named("FocusCharacter");
  m_Focused = skillCharacter;
  m_ClearMode = m_Camera->clearMode;
  m_Background = m_Camera->background;
  m_Camera->clearMode = 2;
  m_Camera->background = {0, 0, 0, 1};
  m_Camera->drawnLayers = 1u << layer;
  if (uiCamera) uiCamera->drawnLayers = 0;
  m_IsScreenFocused = true;
  skillCharacter->SetLayer(layer);
  InputBlocker::SetBlock(this);
}

void CameraController::RestoreScreen() {
  if (!std::exchange(m_IsScreenFocused, false)) return;
  if (m_Camera) {
    m_Camera->clearMode = m_ClearMode;
    m_Camera->background = m_Background;
    m_Camera->drawnLayers = ~0u;
  }
  if (uiCamera) uiCamera->drawnLayers = ~0u;
  // Not skillCharacter: StartSkill may have set that to the next hero already.
  if (m_Focused) m_Focused->ResetLayer();
  InputBlocker::ResetBlock(this);
}

Routine CameraController::FatalSkillProcess() {
  if (fatalSkillSettings.empty()) co_return;
  FocusScreen();
  const FatalSkillSetting setting = fatalSkillSettings[static_cast<size_t>(
      Random::Below(static_cast<int32_t>(fatalSkillSettings.size())))];
  const Vector3 place = skillCharacter->position();
  const Vector3 center =
      place + kUp * (skillCharacter->capsuleHeight * setting.characterHeightRate);

  RemoveOffset();
  // One that begins during another one leads back to the same view.
  if (!std::exchange(isFatalSkillProcess, true)) {
    m_BattleAngles = Eye().angles();
    m_BattleDistance = glm::length(curRotateCenter - Eye().position());
  }
  // Looks against the hero's own direction but keeps the present tilt: a hero facing (0, 0, 1) and
  // a tilt of -0.5 give (0, -0.5, -1).
  Eye().SetForward(kUp * Eye().forward().y - skillCharacter->object()->forward());
  Eye().SetPosition(place - Eye().forward() * setting.zoomInDistance);
  const Vector3 turn = GetDeltaEulerAngles(m_BattleAngles, Eye().angles());

  // Slowly away from the hero, then quickly back.
  const auto shareAt = [&](double time) {
    const auto t = static_cast<float>(time);
    // With x = 0.8 and y = 0.2, time 0.4 gives 0.1, squared 0.01, and time 0.9 gives 0.6, squared
    // 0.36. The comparisons also keep x = 0 and x = 1 from dividing by zero.
    const float share = t < setting.x   ? t * setting.y / setting.x
                        : setting.x < 1 ? (t - 1) * (1 - setting.y) / (1 - setting.x) + 1
                                        : 1;
    return share * share;
  };
  const double duration =
      std::max(setting.duration / std::max(BattleScene::Inst().battleSpeed(), 0.01f), 0.01f);
  for (double elapsed = 0; elapsed < duration && m_Camera;) {
    elapsed = std::min(elapsed + Time::RealDelta(), duration);
    const float share = shareAt(elapsed / duration);
    const float distance = std::lerp(setting.zoomInDistance, m_BattleDistance, share);
    Eye().SetAngles(m_BattleAngles + turn * (1 - share));
    Eye().SetPosition(glm::mix(center, curRotateCenter, share) - Eye().forward() * distance);
    // Grows with share, so the hero starts without an offset and the battle's view gets its own
    // back by the end.
    yOffset = share * distance * tanVFov * curViewSetting.viewportStartY;
    Eye().Move(Eye().up() * -yOffset, false);
    co_await NextFrame();
  }
  RestoreScreen();
  co_await WaitRealSeconds(setting.stayTime);
  // Stays set through stayTime, so a touch routine begun meanwhile ends at its first check.
  isFatalSkillProcess = false;
}

}  // namespace Tarn
