/*
 * Moves a pooled projectile along a path that is fixed at launch, and hands its hit to the
 * shooter. Initialize stores the action and the type, then SetTargetCharacter works out the path
 * from them. On later frames OnFrame moves it through UpdatePos, which checks the stretch just
 * flown and calls Collide on a hit. Collide either launches it again at the next target of a chain
 * or returns it to the pool, where OnDisabled lets go of the units.
 */
#include "battle/Projectile.h"

#include <glm/geometric.hpp>

#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "engine/Physics.h"
#include "engine/SceneData.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"

namespace Tarn {

SCENE_DATA(Projectile)

namespace {

constexpr double kLifeTime = 3;  // after each launch
constexpr float kGravity = 9.8f;
constexpr float kSpeed = 15;  // of every flight, along the straight line

}  // namespace

void Projectile::Initialize(const AggroActionData& action, const Ref<CharacterBase>& target,
                            PROJECTILE type) {
  // The type must be set before SetTargetCharacter, which chooses the path by it.
  m_Type = type;
  if (type != PROJECTILE::STRAIGHT && type != PROJECTILE::PARABOLA &&
      type != PROJECTILE::PARABOLA_FOOL)
    return GameObjectPool::Push(object());
  if (type != PROJECTILE::STRAIGHT) BattleCamera::Inst().AddProjectile(*this);
  aggroActionData.CopyFrom(action);
  m_Shooter = UnitHold(CharacterBase::Of(action.character));
  SetTargetCharacter(target);
}

void Projectile::SetTargetCharacter(const Ref<CharacterBase>& target) {
  m_Target = UnitHold(target);
  m_TargetTag = target->object()->tag();
  m_AimPoint = target->GetBoneTransform(BoneType::Spine);
  if (!m_AimPoint) m_AimPoint = target->object();
  elapsedTime = 0;
  startPos = oldPos = object()->position();
  const Vector3 direction = m_AimPoint->position() - startPos;
  const float length = glm::length(direction);
  if (m_Type == PROJECTILE::STRAIGHT) {
    velocity = direction;
    // Zero marks a launch on top of the aim point and avoids the division; OnFrame then hits
    // without flying.
    timeFactor = length > 0 ? kSpeed / length : 0;
    if (length > 0) object()->SetForward(direction);
  } else {
    // The arc reaches the aim point at along = 2, where the added gravity cancels out: 2 * g/2 -
    // g/4 * 4 = 0. Over 30 units the factor is 2 * 15 / 30 = 1, so it takes 2 s, as a straight
    // flight does. Half way it is g/4 = 2.45 above the straight line.
    velocity = (direction + Vector3(0, kGravity, 0)) * 0.5f;
    timeFactor = length > 0 ? 2 * kSpeed / length : 0;
  }
}

void Projectile::OnFrame() {
  if (!m_Target) return GameObjectPool::Push(object());
  // Without time there is no step, and so no direction for the ray or for turning.
  if (Time::Delta() == 0) return;
  elapsedTime += Time::Delta();
  // There already: the launch point lies where it aims.
  if (timeFactor == 0) return Collide(m_Target.unit());
  UpdatePos();
  // UpdatePos may have put it in the pool already, and it must not go there twice.
  if (elapsedTime >= kLifeTime && ActiveAndEnabled()) GameObjectPool::Push(object());
}

void Projectile::UpdatePos() {
  const auto along = static_cast<float>(elapsedTime * timeFactor);
  Vector3 pos = startPos + velocity * along;
  if (m_Type != PROJECTILE::STRAIGHT) pos.y -= kGravity / 4 * along * along;
  object()->SetPosition(pos);
  if (m_Type == PROJECTILE::PARABOLA) object()->SetForward(pos - oldPos);
  // A chain has set off anew from here.
  if (!CheckCollide(oldPos, pos)) oldPos = pos;
}

bool Projectile::CheckCollide(Vector3 from, Vector3 to) {
  const Vector3 step = to - from;
  for (const auto& hit : RayCast({from, step}, glm::length(step)))
    if (auto unit = hit.object->Get<CharacterBase>(); unit && hit.object->tag() == m_TargetTag) {
      Collide(unit);
      return true;
    }
  // Once the aim point lies behind the step, the target counts as hit even if the ray met nobody.
  // The point's present position counts here, although the path keeps to the old one.
  if (!m_AimPoint || glm::dot(step, m_AimPoint->position() - to) >= 0) return false;
  Collide(m_Target.unit());
  return true;
}

void Projectile::Collide(const Ref<CharacterBase>& target) {
  // The shooter's call may change the chain data read below. Without a shooter nothing is applied
  // and the chain ends.
  if (m_Shooter)
    m_Shooter->OnCheckProjectileHit(target, aggroActionData);
  else
    aggroActionData.isChain = false;
  if (!ActiveAndEnabled()) return;
  if (aggroActionData.isChain && aggroActionData.targets.back())
    SetTargetCharacter(CharacterBase::Of(aggroActionData.targets.back()));
  else
    GameObjectPool::Push(object());
}

void Projectile::OnDisabled() {
  m_Shooter = m_Target = UnitHold();
  // The comparison needs the values of the arcs to lie above STRAIGHT. Resetting the type keeps a
  // second disabling from removing it from the camera again.
  if (std::exchange(m_Type, PROJECTILE::NONE) > PROJECTILE::STRAIGHT)
    BattleCamera::Inst().RemoveProjectile(*this);
}

}  // namespace Tarn
