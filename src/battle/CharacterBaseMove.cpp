/*
 * Walks, turns and pushes a unit. CheckMove either passes a move to ArenaLink or lets SetMove
 * carry it out; UpdateCheckMove corrects the way while a skill waits for its range, and StopMove
 * ends it. The plan for afterwards lies in nextActionType, which CheckNextAction consumes to go on
 * with the skill or to turn. Knockback and pull share one routine that shifts the object directly.
 */
#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "battle/CharacterStateMachine.h"
#include "battle/Distances.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillTables.h"
#include "engine/Animator.h"
#include "engine/Navigation.h"
#include "engine/Rotation.h"
#include "engine/Time.h"

namespace Tarn {

namespace {

constexpr double kCheckMoveInterval = 0.1;
constexpr float kArrived = 0.1f;

}  // namespace

// ----- walking -----

bool CharacterBase::CheckMove(MoveType moveType, Vector3 pos, int32_t skillIndex,
                              const Ref<CharacterBase>& objective) {
  // True tells CheckSkill that the unit is already in place and may start its skill, which only a
  // warp achieves. In an arena battle the answer is always false.
  if (!BattleScene::Inst().isArenaRealBattle()) return SetMove(moveType, pos);
  if (!IsActingInArena()) return false;
  // Remembers the skill whose move was only sent. Until it is cleared, IsSkillAction counts the
  // unit as busy and DropSkillOnItsWay can give the skill back.
  m_ToldSkill = skillIndex;
  ArenaLink::Inst().SendMove(*this, skillIndex, objective, moveType, pos);
  return false;
}

bool CharacterBase::SetMove(MoveType moveType, Vector3 pos) {
  switch (moveType) {
    case MoveType::Warp:
      object()->SetPosition(pos);
      return true;
    // Goes to the given place without planning a skill, and keeps the present rush state so that
    // Move switches nothing.
    case MoveType::Stop:
      Move(pos, m_IsRush);
      return false;
    default:
      nextActionType = NextActionType::Skill;
      Move(pos, moveType == MoveType::Rush);
      return false;
  }
}

void CharacterBase::Move(Vector3 pos, bool isRush) {
  m_CheckMoveTime = Time::Now() + kCheckMoveInterval;
  // Already there: the planned action must still follow, hence true, although the unit may never
  // have started walking.
  if (HorizontalDistance(position(), pos) <= kArrived) return StopMove(true);
  if (nvAgent) {
    nvAgent->SetDestination(pos);
    nvAgent->SetStopped(false);
  }
  isMoving = true;
  if (animator) animator->SetFlag(AnimParam::IsMoving, true);
  // Only a change of state gets past here, so the rush effect is played once and not with each
  // corrected destination.
  if (isRush == m_IsRush) return;
  if (isRush) PlayEffect(*this, *this, {}, RushEffect, true, false);
  SetRush(isRush);
}

// The move speed is multiplied by 10 but the run animation only by 3: a MoveSpeed of 4 gives the
// agent 40. Without rush both factors are 1.
void CharacterBase::SetRush(bool isRush) {
  constexpr float kRushMoveSpeedRate = 10, kRushAnimSpeedRate = 3;
  m_IsRush = isRush;
  ChangeMoveSpeed(MoveSpeed() * (isRush ? kRushMoveSpeedRate : 1));
  if (animator)
    animator->SetFloat(AnimParam::RunAnimSpeed, runAnimSpeed * (isRush ? kRushAnimSpeedRate : 1));
}

void CharacterBase::ChangeMoveSpeed(float speed) {
  if (nvAgent) nvAgent->SetSpeed(speed);
}

void CharacterBase::UpdateCheckMove() {
  if (nvAgent && nvAgent->hasPath()) {
    // On a way without a skill at its end nothing is corrected. Otherwise the check waits until
    // kCheckMoveInterval has passed since the last Move.
    if (nextActionType != NextActionType::Skill || Time::Now() < m_CheckMoveTime) return;
    // While the attempt is still young and the objective out of range, the way is set anew, as the
    // objective may have moved. Being in range, running out of time or losing the objective all
    // lead to StopMove, after which SetCheckInputSkill decides.
    if (Time::Now() - m_StartSkillTime < kSkillAttemptTime) {
      auto skill = GetCurActiveSkill(false);
      Vector3 pos{0};
      if (skill && skillObjective && !CheckRange(*skillObjective, skill->Range, pos)) {
        SetMove(To<MoveType>(skill->MoveType), pos);
        return;
      }
    }
  }
  StopMove(false);
}

void CharacterBase::StopMove(bool isCheckWhenNotMoving) {
  if (!isMoving) {
    if (isCheckWhenNotMoving) CheckNextActionWhenMoveFinished();
    return;
  }
  if (BattleScene::Inst().isArenaRealBattle() && IsActingInArena())
    ArenaLink::Inst().SendMove(*this, -1, {}, MoveType::Stop, position());
  if (nvAgent) {
    nvAgent->SetDestination(position());
    nvAgent->SetStopped(true);
  }
  isMoving = false;
  if (animator) animator->SetFlag(AnimParam::IsMoving, false);
  CheckNextActionWhenMoveFinished();
}

// In a battle between two players, only own units decide something here.
bool CharacterBase::IsActingInArena() const {
  return gameCharType == GameCharacterType::MyCharacter &&
         BattleScene::Inst().gameState() == GameState::Play;
}

void CharacterBase::CheckNextActionWhenMoveFinished() {
  // Deferred by an Invoke with no delay, so that the caller of StopMove can finish its own work
  // first.
  if (nextActionType != NextActionType::None) Invoke(&CharacterBase::CheckNextAction, 0);
}

void CharacterBase::CheckNextAction() {
  // Cleared before acting, because SetCheckInputSkill may start another walk and plan a new Skill,
  // which a later reset would wipe out.
  const auto action = std::exchange(nextActionType, NextActionType::None);
  if (!isPlayingGame) return;
  if (action == NextActionType::Skill) SetCheckInputSkill(true);
  if (action == NextActionType::Turn) Turn(skillObjective);
}

void CharacterBase::Turn(const Ref<BattleUnit>& target) {
  if (!target) return;
  Vector3 way = target->position() - position();
  // Height is ignored so that the unit stays upright. A target straight above or below leaves no
  // direction and changes nothing.
  way.y = 0;
  if (way == Vector3(0)) return;
  (m_TowerMoveRef ? *m_TowerMoveRef : *object()).SetRotation(LookRotation(way));
}

// ----- being moved -----

Routine CharacterBase::StartKnockback(Ref<CharacterBase> from, float time, float distance) {
  PrepareAnyState(AnimState::Knockback);
  if (animator) animator->SetFlag(AnimParam::IsKnockback, true);
  Vector3 velocity = position() - from->position();
  velocity.y = 0;
  // There is no way to go from where it stands itself.
  const float length = glm::length(velocity);
  // Speed is distance through time along the horizontal line away from the other unit: 3 over 0.5
  // seconds gives 6 per second. A negative distance pulls. A time of 0 gives no movement instead
  // of a division by zero.
  velocity = length > 0.001f && time > 0 ? velocity * (distance / time / length) : Vector3(0);
  for (const double end = Time::Now() + time; Time::Now() < end && isPlayingGame;) {
    object()->Move(velocity * static_cast<float>(Time::Delta()), false);
    co_await NextFrame();
  }
  StopKnockback();
}

// In place of a push that is still going on: together they would throw it off the field.
void CharacterBase::Push(const Ref<CharacterBase>& from, float time, float distance) {
  m_KnockbackRoutine.Stop();
  m_KnockbackRoutine = StartRoutine(StartKnockback(from, time, distance));
}

void CharacterBase::StartPulled(const Ref<CharacterBase>& from, float time, float radius) {
  const float distance = GetDistanceExcludeRadius(*from);
  // The distance beyond the radius becomes a negative push: at 5 with a radius of 2 the unit is
  // pushed by -3, that is, drawn 3 closer. Within the radius nothing happens.
  if (distance > radius) Push(from, time, radius - distance);
}

void CharacterBase::StopKnockback() {
  // One that ends at once comes here before its handle is known.
  if (!m_KnockbackRoutine.state() && !(animator && animator->GetFlag(AnimParam::IsKnockback)))
    return;
  m_KnockbackRoutine = {};
  LeaveAnyState(AnimState::Knockback);
  CheckNextAnyState();
}

}  // namespace Tarn
