/*
 * Keeps a unit's animation state in step with its animator and passes its animation speed on to
 * the effects and sounds that play along. A change of state is prepared first: PrepareAnyState
 * clears what the old state left behind and notes the new one in nextAnimState, while a flag or
 * trigger drives the animator. OnStateEnterAnimState then confirms it in curAnimState and runs the
 * exit and entry work. Changes of speed are gathered into one late task, which reads the stats
 * when it runs.
 */
#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "battle/CharacterStateMachine.h"
#include "battle/SkillEffect.h"
#include "data/types/Constant.h"
#include "engine/Animator.h"
#include "engine/Navigation.h"
#include "engine/Physics.h"
#include "framework/Global.h"
#include "shell/SoundManagerAudioSource.h"

namespace Tarn {

// ----- states -----

void CharacterBase::OnStateEnterAnimState(AnimState state) {
  nextAnimState = AnimState::None;
  if (state != curAnimState) {
    StateExit(curAnimState, state);
    curAnimState = state;
  } else if (state == AnimState::Skill) {
    // One skill can follow another without a change of state, so the first one's exit work has to
    // run here; StateExit covers a change to a different state.
    StateExitSkill(state);
  }
  isAllowAction = state != AnimState::Dead && state != AnimState::Damage &&
                  state != AnimState::Knockback && state != AnimState::Stun;
  switch (state) {
    case AnimState::Skill:
      return StateEnterSkill();
    case AnimState::Dead:
      if (capsuleCollider) capsuleCollider->SetEnabled(false);
      if (nvAgent) nvAgent->SetEnabled(false);
      return;
    case AnimState::Damage:
      return StateEnterDamage();
    default:
      return;
  }
}

void CharacterBase::StateExit(AnimState current, AnimState next) {
  if (current == AnimState::Skill) StateExitSkill(next);
  if (current == AnimState::Run) StopMove(false);
}

// Two flinches in quick succession are followed by a while without.
void CharacterBase::StateEnterDamage() {
  // Flinches at 100 and 104 are 4 apart, so immunity lasts until 114 and the count drops to 0. The
  // next flinch then opens a new pair, however close it is to the last.
  constexpr float kSuccession = 5, kImmunity = 10;
  const float now = gameTime();
  if (m_DeadlyHitCheckCount > 0 && now - m_DeadlyHitCheckTime <= kSuccession) {
    deadlyHitImmunityEndTime = now + kImmunity;
    m_DeadlyHitCheckCount = 0;
  } else {
    m_DeadlyHitCheckCount = 1;
  }
  m_DeadlyHitCheckTime = now;
}

void CharacterBase::PrepareAnyState(AnimState next) {
  if (next == curAnimState || !animator) return;
  // The flag is tested besides the state because it may be set before the state is entered. Death
  // also stops the push itself; for other states the routine is left running.
  if (curAnimState == AnimState::Knockback || animator->GetFlag(AnimParam::IsKnockback)) {
    if (next == AnimState::Dead) m_KnockbackRoutine.Stop();
    animator->SetFlag(AnimParam::IsKnockback, false);
  }
  if (curAnimState == AnimState::Stun || animator->GetFlag(AnimParam::IsStun))
    animator->SetFlag(AnimParam::IsStun, false);
  if (curAnimState == AnimState::Skill) StopSkillMyEffect();
  DropSkillOnItsWay();
  nextAnimState = next;
}

void CharacterBase::LeaveAnyState(AnimState state) {
  if (animator)
    animator->SetFlag(state == AnimState::Stun ? AnimParam::IsStun : AnimParam::IsKnockback, false);
  // It may be over before it was entered.
  if (nextAnimState == state) nextAnimState = AnimState::None;
}

void CharacterBase::CheckNextAnyState() {
  if (!IsBuffOn(ABNORMAL_STATE::STUN) || !animator) return;
  PrepareAnyState(AnimState::Stun);
  animator->SetFlag(AnimParam::IsStun, true);
}

void CharacterBase::PlayDamageAnimation() {
  PrepareAnyState(AnimState::Damage);
  if (animator) animator->SetTrigger(AnimParam::Damage);
}

// ----- clips -----

Ref<AnimationClip> CharacterBase::OwnClip(const std::string& baseName) const {
  // A clip replaced by itself counts as not overridden and gives null, just like an unknown name.
  if (animator && animator->controller())
    for (const auto& pair : animator->controller()->overrides())
      if (pair.original && pair.original->name() == baseName)
        return pair.replacement == pair.original ? nullptr : pair.replacement;
  return {};
}

float CharacterBase::GetDieAnimationClipLength() const {
  if (animator && animator->controller())
    for (const auto& clip : animator->controller()->clips())
      if (clip->name().ends_with("_DIE")) return static_cast<float>(clip->length);
  return 0;
}

// ----- speed -----

float CharacterBase::GetAnimSpeed() const {
  // The stat is in thousandths: 250 gives 1 + 0.25 = 1.25.
  return 1 + statCalculator.childStatF(CHILD_STAT::ANIM_SPEED) * 0.001f;
}

float CharacterBase::GetAnimSpeedWithTimeScale() const {
  const bool isSlowed = HasFlag(focusTouchSkillData.flag, FocusTouchSkillFlag::TimeEnd) &&
                        !BattleScene::Inst().isArenaBattle();
  if (!isSlowed) return GetAnimSpeed();
  // Dividing by the time scale makes up for the slowed time: at a scale of 0.5, a speed of 1.25
  // becomes 2.5.
  return GetAnimSpeed() / (focusTouchSkillData.isFatalSkill ? Constant::FatalSkillTimeScale
                                                            : Constant::TouchSkillTimeScale);
}

void CharacterBase::ChangeAnimSpeed() {
  if (m_IsAnimSpeedChanging) return;
  m_IsAnimSpeedChanging = true;
  // Until this task has run, further calls return early, so many changes cost one update. The task
  // tests its Ref because the unit may be gone by then.
  ZU::Global::PushLateTask([self = Ref<CharacterBase>(this)] {
    if (self) self->ApplyAnimSpeed();
  });
}

void CharacterBase::ApplyAnimSpeed() {
  m_IsAnimSpeedChanging = false;
  const float speed = GetAnimSpeedWithTimeScale();
  if (animator) animator->SetSpeed(speed);
  for (auto& effect : m_SkillMyEffects)
    if (effect) effect->SetSpeed(speed);
  m_SoundEffectSpeed = speed;
  for (auto& source : m_EffectAudioSources)
    if (source) source->SetSpeed(speed);
}

Ref<SceneObject> CharacterBase::GetBoneTransform(BoneType type) const {
  const auto i = static_cast<size_t>(ToInt(type));
  return i < m_BoneRefs.size() ? m_BoneRefs[i] : nullptr;
}

}  // namespace Tarn
