/*
 * Runs one pooled effect from Initialize until its life is over or StopEffect is called. Each
 * frame advances its own clock, moves it to the bones that it follows, stretches its beams,
 * applies a waiting skill once and then checks for the end. SetInvokeInfo, SetCallback and
 * SetConnectToPos must come after Initialize, which clears what they set.
 */
#include "battle/SkillEffect.h"

#include "battle/CharacterBase.h"
#include "engine/Animator.h"
#include "engine/Physics.h"
#include "engine/Rotation.h"
#include "engine/SceneData.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"

namespace Tarn {

SCENE_DATA(SkillEffect,
           FIELDS(lifeTime, invokeDelay, _posBoneType, _rotBoneType, isFollowingPosBone,
                  isFollowingRotBone, _isConnectingTarget, connectRenderers))

void SkillEffect::OnCreated() {
  m_Animator = object()->Get<Animator>();
  m_ParticleSystems = object()->GetAllInChildren<ParticleSystem>(true);
}

void SkillEffect::Initialize(const Ref<CharacterBase>& owner, const Ref<CharacterBase>& reference,
                             float speed, float scale, const Ref<SceneObject>& posBone,
                             const Ref<SceneObject>& rotBone) {
  m_Caster = m_DestCharacter = {};
  m_Callback = {};
  m_Owner = owner;
  // A bone is followed only if the template asks for it and there is a reference unit.
  m_PosBone = reference && isFollowingPosBone ? posBone : nullptr;
  m_RotBone = reference && isFollowingRotBone ? rotBone : nullptr;
  m_ConnectTo = nullptr;
  SetSpeed(speed);
  SetScale(scale);
  m_ElapsedTime = 0;
}

void SkillEffect::SetSpeed(float speed) {
  // The speed outlives a stay in the pool, since Initialize goes through here as well; m_Speed
  // must therefore match what the animator and particles were last given.
  if (speed == m_Speed) return;
  m_Speed = speed;
  if (m_Animator) m_Animator->SetSpeed(speed);
  for (auto& particles : m_ParticleSystems)
    if (particles) particles->SetSpeed(speed);
}
void SkillEffect::SetScale(float scale) { object()->SetLocalScale(Vector3(scale)); }
void SkillEffect::SetCallback(Action<SkillEffect&> callback) { m_Callback = std::move(callback); }

void SkillEffect::SetInvokeInfo(const AggroActionData& action,
                                const Ref<CharacterBase>& objective) {
  m_AggroActionData.CopyFrom(action);
  m_Caster = UnitHold(CharacterBase::Of(action.character));
  m_DestCharacter = UnitHold(objective);
}

void SkillEffect::SetConnectToPos(const Ref<SceneObject>& target) {
  m_ConnectTo = target;
  // Stretches at once, so that the beam does not wait for the next frame to fit.
  StretchTo(target->position());
}

void SkillEffect::StretchTo(Vector3 point) {
  for (auto& renderer : connectRenderers) {
    if (!renderer) continue;
    // Each renderer measures from its own place, so OnFrame must move the effect before it
    // stretches.
    const Vector3 way = point - renderer->object()->position();
    renderer->lengthScale = glm::length(way);
    renderer->object()->SetForward(way);
  }
}

void SkillEffect::OnFrame() {
  // At speed 2 a lifeTime of 1 is over after half a second, and the delay shrinks likewise.
  m_ElapsedTime += Time::Delta() * m_Speed;
  if (m_PosBone) object()->SetPosition(m_PosBone->position());
  if (m_RotBone) object()->SetRotation(m_RotBone->rotation());
  if (m_ConnectTo) StretchTo(m_ConnectTo->position());
  if (m_Caster && m_ElapsedTime >= invokeDelay) {
    // Both holds are emptied before the call, so the skill cannot apply twice and the units are
    // let go. As this comes before the end check, a delay equal to lifeTime still applies.
    const auto caster = std::exchange(m_Caster, UnitHold()).unit();
    const auto objective = std::exchange(m_DestCharacter, UnitHold()).unit();
    caster->OnCheckSkillEventFunctions(objective, m_AggroActionData);
  }
  // The skill just applied may have stopped this effect, which must not end a second time.
  if (lifeTime <= 0 || m_ElapsedTime < lifeTime || !ActiveAndEnabled()) return;
  if (m_Owner) m_Owner->NotifySkillEffectEnd(*this);
  // Taken out before the pool gets the effect, so the callback runs once and is not left for the
  // next use.
  const auto callback = std::exchange(m_Callback, {});
  StopEffect();
  callback(*this);
}

// An effect stopped before its delay is over drops its skill and releases both units.
void SkillEffect::OnDisabled() { m_Caster = m_DestCharacter = UnitHold(); }

void SkillEffect::StopEffect() { GameObjectPool::Push(object()); }

void SkillEffect::ChangeSymbolMaterial(const Ref<Material>& material) {
  if (auto child = object()->child(0))
    if (auto renderer = child->Get<Renderer>()) renderer->SetMaterial(material);
}

void SkillEffect::SetLayer(int32_t layer) {
  // Only the root is compared; the renderers below are taken to share its layer.
  if (object()->layer() == layer) return;
  object()->SetLayer(layer);
  for (auto& renderer : object()->GetAllInChildren<Renderer>(true))
    renderer->object()->SetLayer(layer);
}
void SkillEffect::ResetLayer() { SetLayer(Layers::Named("Default")); }

}  // namespace Tarn
