/*
 * Runs a unit's skills from the choice to the animation. CheckingAutoSkill picks a ready slot, or
 * the player's request comes in through UseUserSkill; StartSkill then looks for an objective,
 * walks if it is too far away and raises the input flag in the animator. An attempt that fails
 * ends in ResetSkill, which starts the cooldown or tells SkillController. Skills bound to an event
 * skip this path and apply their result directly. The requested slot is kept in the animator, and
 * m_ActiveSkillIndices lists the slots that are ready.
 */
#include <algorithm>
#include <tuple>

#include "account/AccountHooks.h"
#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "battle/CharacterStateMachine.h"
#include "battle/Distances.h"
#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillLookup.h"
#include "engine/Animator.h"
#include "engine/Random.h"
#include "engine/Time.h"

namespace Tarn {

namespace {

// Slots count from 0 and skill types from 1.
constexpr int32_t kTouch = ToInt(SKILL_TYPE::TOUCH_SKILL) - 1;

// Only the player asks for skills.
void Answer(const CharacterBase& unit, UITextEnum text) {
  if (unit.gameCharType == GameCharacterType::MyCharacter)
    AccountHooks::ShowMessage(Datatable::GetUIText(text));
}

}  // namespace

// ----- its skills -----

Row<Datatable::ActiveSkill> CharacterBase::GetSkillData(int32_t slot, SKILL_USE use) const {
  // Any slot may be passed, also the -1 that stands for no skill; the result is then empty. NONE
  // as use accepts every skill, another value only those of that use.
  if (slot < 0 || slot >= std::ssize(activeSkillDatas)) return {};
  auto skill = activeSkillDatas[static_cast<size_t>(slot)];
  return skill && (use == SKILL_USE::NONE || use == skill->UseType) ? skill : nullptr;
}
Row<Datatable::ActiveSkill> CharacterBase::GetSkillData(SKILL_TYPE type, SKILL_USE use) const {
  return GetSkillData(ToInt(type) - 1, use);
}

int32_t CharacterBase::GetSkillLv(SKILL_TYPE type) const {
  const int32_t slot = ToInt(type) - 1;
  return slot >= 0 && slot < std::ssize(skillLvs) ? skillLvs[static_cast<size_t>(slot)] : 0;
}

// The slot of the animation and the requested one can differ, for instance while the unit is still
// walking towards its next objective.
Row<Datatable::ActiveSkill> CharacterBase::GetCurActiveSkill(bool isByAnim) const {
  return GetSkillData(isByAnim ? m_CurSkillIndex : RequestedSkill());
}

int32_t CharacterBase::RequestedSkill() const {
  return animator ? animator->GetInt(AnimParam::SkillIndex) : -1;
}

bool CharacterBase::IsExistCooltimeSkill() const {
  return std::ranges::any_of(m_ActiveSkillIndices, [this](int32_t slot) {
    return static_cast<bool>(GetSkillData(slot, SKILL_USE::COOL));
  });
}

// Whether abnormal states keep it from this skill.
bool CharacterBase::IsSkillForbidden(int32_t slot, const Datatable::ActiveSkill& skill) const {
  // Slot 0 is exempt from the general ban, but the bans on spells and on non-spells apply to it
  // too.
  return (slot != 0 && IsBuffOn(ABNORMAL_STATE::UNABLE_SKILL)) ||
         IsBuffOn(skill.IsSpell ? ABNORMAL_STATE::UNABLE_SPELL : ABNORMAL_STATE::UNABLE_NONSPELL);
}

// ----- it fights by itself -----

void CharacterBase::StartCheckingAutoSkill() {
  // The flag keeps it to a single loop, though several cooldowns may end while one is running.
  if (!m_IsCheckingAutoSkill) StartRoutine(CheckingAutoSkill());
}

Routine CharacterBase::CheckingAutoSkill() {
  m_IsCheckingAutoSkill = true;
  for (;;) {
    if (m_NextSkillTime > Time::Now()) co_await WaitSeconds(m_NextSkillTime - Time::Now());
    // Waits frame by frame while the unit is held or busy with a skill. The end of the game is
    // noticed here, as IsCanControl is then false.
    while (!IsCanControl() || IsSkillAction()) {
      if (!isPlayingGame) {
        m_IsCheckingAutoSkill = false;
        co_return;
      }
      co_await NextFrame();
    }
    // StartInputSkill may have moved the time on during the wait, so it is tested once more.
    if (m_NextSkillTime > Time::Now()) continue;
    const int32_t slot = GetUsableActiveSkillIndex();
    if (slot >= 0 && slot != kTouch) {
      // Cleared before StartSkill, since a failed attempt asks for a new loop, which
      // StartCheckingAutoSkill would refuse while the flag is set.
      m_IsCheckingAutoSkill = false;
      StartSkill(slot, -1);
      co_return;
    }
    // A reserved touch skill isn't started here but handed to SkillController, and the loop
    // carries on.
    if (slot == kTouch)
      Guard("touch skill",
            [this] { SkillController::Inst().UseReservedTouchSkill(gameSlotIndex); });
    co_await NextFrame();
  }
}

int32_t CharacterBase::GetUsableActiveSkillIndex() const {
  int32_t best = -1;
  std::tuple<int32_t, float> bestRank;
  for (int32_t slot : m_ActiveSkillIndices) {
    auto skill = GetSkillData(slot);
    if (!skill || (skill->UseType != SKILL_USE::TOUCH && skill->UseType != SKILL_USE::COOL) ||
        IsSkillForbidden(slot, *skill))
      continue;
    // The smallest rank wins: first the lower Priority, then the longer cooldown because of the
    // minus sign. With equal priority, cooldowns of 8 and 5 give -8 and -5, and the 8 is chosen.
    // On a full tie the slot listed first stays.
    const std::tuple rank(skill->Priority, -skill->CoolTime);
    if (best < 0 || rank < bestRank) best = slot, bestRank = rank;
  }
  return best;
}

Routine CharacterBase::CheckSkillCooltime(int32_t slot, Row<Datatable::ActiveSkill> skill) {
  if (!charData || !skill || skill->UseType != SKILL_USE::COOL) co_return;
  // In a battle between two players, skills of the other side don't become ready here.
  if (BattleScene::Inst().isArenaRealBattle() && gameCharType != GameCharacterType::MyCharacter)
    co_return;
  // The stat is a factor on the cooldown: 10 seconds at 0.8 make 8.
  co_await WaitSeconds(skill->CoolTime * statCalculator.cooltimeStat(To<SKILL_TYPE>(slot + 1)));
  // Much can happen during the wait. A slot that is already listed must not be added twice, and
  // after the game none is needed.
  if (!isPlayingGame || std::ranges::count(m_ActiveSkillIndices, slot)) co_return;
  m_ActiveSkillIndices.push_back(slot);
  StartCheckingAutoSkill();
}

// ----- one attempt: objective, way there, animation -----

void CharacterBase::StartSkill(int32_t slot, int32_t skillAniIndex) {
  ReadyInputSkill(slot, skillAniIndex);
  // True means the unit can act from where it stands, so the check isn't repeated. Otherwise it
  // may be on its way, and CheckNextAction calls SetCheckInputSkill with true on arrival.
  if (CheckSkill(slot, false, true)) SetCheckInputSkill(false);
}

// Gives back a skill that was asked for but not finished, at whichever stage it is: sent to the
// arena, on its way, or already flagged in the animator. It must run before SkillIndex is
// overwritten, because RequestedSkill reads the old slot from there.
void CharacterBase::DropSkillOnItsWay() {
  if (m_ToldSkill >= 0) ResetSkill(std::exchange(m_ToldSkill, -1), false);
  if (nextActionType == NextActionType::Skill) {
    ResetSkill(RequestedSkill(), false);
    // Cleared before StopMove, which would otherwise plan CheckNextAction for the dropped skill.
    nextActionType = NextActionType::None;
    StopMove(false);
  }
  if (animator && animator->GetFlag(AnimParam::IsInputSkill)) ResetSkill(RequestedSkill(), true);
}

void CharacterBase::ReadyInputSkill(int32_t slot, int32_t skillAniIndex) {
  DropSkillOnItsWay();
  m_StartSkillTime = Time::Now();
  // Slot 0 has two animations, 0 and 1, and one is drawn at random. The others follow behind them,
  // so slot 1 uses animation 2.
  if (skillAniIndex < 0) skillAniIndex = slot == 0 ? Random::Below(2) : slot + 1;
  if (animator) {
    animator->SetInt(AnimParam::SkillIndex, slot);
    animator->SetInt(AnimParam::SkillAniIndex, skillAniIndex);
  }
  // The slot is no longer ready. A cooldown brings it back through CheckSkillCooltime, a touch
  // skill through ReserveTouchSkill.
  std::erase(m_ActiveSkillIndices, slot);
}

// True only if the skill can start now. False means that the unit is walking, that the move was
// sent to the arena, or that the skill was reset. The slot must hold a skill, since it is used
// without a test.
bool CharacterBase::CheckSkill(int32_t slot, bool refind, bool isFirstCheck) {
  auto skill = GetSkillData(slot);
  const auto objectiveKind = To<SKILL_OBJECTIVE>(skill->Objective);
  if (refind)
    RefindSkillObjective(objectiveKind);
  else
    FindSkillObjective(objectiveKind);
  if (!skillObjective) {
    ResetSkill(slot, false);
    return false;
  }
  const auto objective = Of(skillObjective);
  // An objective that isn't an enemy is reported as null.
  if (checkSkillObjectiveAction)
    checkSkillObjectiveAction(objective->gameCharType == enemyType ? objective : nullptr);
  if (isFirstCheck) {
    isDamageImmunity = skill->UseType == SKILL_USE::FATAL || skill->UseType == SKILL_USE::TOUCH;
  } else if (!isCheckReservedPos) {
    // Notes whether the unit has reached its reserved place at the objective, with a tolerance of
    // 0.1. Once true, it isn't tested again here.
    if (auto place = objective->GetReservedPosByRangeType(charData && charData->Attack_RangeType,
                                                          reservedPosIndex))
      isCheckReservedPos = HorizontalDistance(position(), *place) <= 0.1f;
  }
  Vector3 pos{0};
  // If the range is too short, pos receives the place to go to, which CheckMove uses below.
  if (CheckRange(*objective, skill->Range, pos)) return true;
  // A warp gets there at once and returns true, so the skill starts without a second round. A unit
  // that can't move gives the skill back.
  if (!IsBuffOn(ABNORMAL_STATE::UNABLE_MOVE))
    return CheckMove(To<MoveType>(skill->MoveType), pos, slot, objective);
  ResetSkill(slot, false);
  return false;
}

void CharacterBase::SetCheckInputSkill(bool isCheckSkill) {
  const int32_t slot = RequestedSkill();
  // An attempt that has taken too long, or a unit that has lost control on the way, ends here;
  // without this limit it could chase a fleeing objective for ever.
  if (Time::Now() - m_StartSkillTime >= kSkillAttemptTime || !IsCanControl(slot, false))
    return ResetSkill(slot, false);
  if (isCheckSkill && !CheckSkill(slot, true, false)) return;
  if (BattleScene::Inst().isArenaRealBattle() && gameCharType == GameCharacterType::MyCharacter) {
    // The own unit doesn't start the skill itself but passes it to ArenaLink. The flag makes
    // IsSkillAction report it as busy meanwhile.
    isSimulateSkill = true;
    ArenaLink::Inst().SimulateSkill(*this, slot, Of(skillObjective), true);
  } else {
    StartInputSkill();
  }
}

void CharacterBase::StartInputSkill() {
  if (skillObjective.get() != this) Turn(skillObjective);
  if (animator) {
    animator->SetFlag(AnimParam::IsInputSkill, true);
    // If a skill clip is still running, the trigger lets the next skill follow it directly.
    // Otherwise a trigger left from before is removed, so that it can't act later.
    if (IsPlayingSkillAnimationClip())
      animator->SetTrigger(AnimParam::NoTransition);
    else
      animator->ResetTrigger(AnimParam::NoTransition);
  }
  m_CurProjectilePrefab = nullptr;
  // The automatic choice pauses for at least a second after each start, unless ResetSkill with
  // isResetInput lifts the pause.
  m_NextSkillTime = Time::Now() + 1;
}

void CharacterBase::ResetSkill(int32_t slot, bool isResetInput) {
  if (isResetInput) {
    // A time in the past lets CheckingAutoSkill choose again without waiting.
    m_NextSkillTime = Time::Now() - 1;
    if (animator) {
      animator->SetFlag(AnimParam::IsInputSkill, false);
      animator->SetInt(AnimParam::SkillIndex, -1);
    }
  }
  auto skill = GetSkillData(slot);
  if (!skill) return;
  switch (To<SKILL_USE>(skill->UseType)) {
    case SKILL_USE::COOL:
      // Even a skill that never reached its objective goes through its full cooldown again.
      StartRoutine(CheckSkillCooltime(slot, skill));
      // Not at once: whoever resets a skill may be about to start another one.
      return Invoke(&CharacterBase::StartCheckingAutoSkill, 0);
    case SKILL_USE::TOUCH:
      return CancelSkill(SKILL_TYPE::TOUCH_SKILL);
    case SKILL_USE::FATAL:
      // Has to come before CancelSkill, which clears the flag that is tested here.
      if (isInstantlyUseFatal) Answer(*this, UITextEnum::BATTLE_PLAY_CANNOT_USE_FATAL);
      return CancelSkill(SKILL_TYPE::FATAL_SKILL);
    default:
      return;
  }
}

// ----- the player's skills -----

bool CharacterBase::UseUserSkill(SKILL_TYPE type, bool isUserAction) {
  const int32_t slot = ToInt(type) - 1;
  if (!IsCanControl(slot, false) || !IsCanUseSkill(slot, isUserAction)) return false;
  StartSkill(slot, -1);
  return true;
}

void CharacterBase::CancelSkill(SKILL_TYPE type) {
  if (type == SKILL_TYPE::TOUCH_SKILL) {
    SkillController::Inst().CancelTouchSkillAnim(gameSlotIndex);
  } else if (type == SKILL_TYPE::FATAL_SKILL) {
    // A fatal skill used instantly only loses its flag, and SkillController isn't told to cancel
    // an animation.
    if (std::exchange(isInstantlyUseFatal, false)) return;
    SkillController::Inst().CancelFatalSkillAnim(gameSlotIndex);
  }
}

bool CharacterBase::ReserveTouchSkill() {
  if (!IsCanUseSkill(kTouch)) return false;
  // The touch skill now competes in GetUsableActiveSkillIndex like a skill with a cooldown, so one
  // of better rank may go first.
  m_ActiveSkillIndices.push_back(kTouch);
  StartCheckingAutoSkill();
  return true;
}
void CharacterBase::CancelReserveTouchSkill() { std::erase(m_ActiveSkillIndices, kTouch); }

bool CharacterBase::IsCanUseSkill(int32_t slot, bool isShowMsg) {
  auto skill = GetSkillData(slot);
  if (!skill) return false;
  for (const auto& function :
       Datatable::GetDict(*Datatable::dtActiveSkillFunctionByID, skill->ID)) {
    // Only resurrect functions that the skill level has unlocked can forbid the use. They need at
    // least one target; all other functions pass.
    if (function->Function != SKILL_FUNCTION::RESURRECT ||
        !DatatableExtensions::CheckFuncLevel(function, GetSkillLv(To<SKILL_TYPE>(slot + 1))))
      continue;
    if (!FindSkillTargets(skillObjective.get(), To<SKILL_TARGET>(function->TargetType),
                          function->TargetArea, function->TargetNum)
             .empty())
      continue;
    if (isShowMsg) Answer(*this, UITextEnum::BATTLE_PLAY_CANNOT_USE_RESURRECT);
    return false;
  }
  return true;
}

// ----- what it is able to do -----

bool CharacterBase::IsHeld() const {
  return IsBuffOn(ABNORMAL_STATE::KNOCKBACK) || IsBuffOn(ABNORMAL_STATE::STUN) ||
         IsBuffOn(ABNORMAL_STATE::EXILED);
}

// The general question, whether the unit is free to choose anything. The overload with a slot also
// looks at the skill itself and lets some skills through a flinch.
bool CharacterBase::IsCanControl() const {
  return isPlayingGame && isAllowAction && nextAnimState == AnimState::None && !IsHeld();
}

bool CharacterBase::IsCanControl(int32_t slot, bool isCheckSkill) const {
  if (!isPlayingGame) return false;
  // The player's skills break a flinch.
  const bool isPlayers = slot == 1 || slot == kTouch;
  // Slot 1 and the touch slot may interrupt the Damage state, both as the present and as the
  // coming one. Any other state blocks them as well.
  const auto isBroken = [&](AnimState state) { return isPlayers && state == AnimState::Damage; };
  if (!isAllowAction && !isBroken(curAnimState)) return false;
  if (nextAnimState != AnimState::None && !isBroken(nextAnimState)) return false;
  auto skill = GetSkillData(slot);
  return skill && !IsHeld() && !IsSkillForbidden(slot, *skill) &&
         !(isCheckSkill && IsSkillAction());
}

// Covers every stage of a skill, from the request sent to the arena through the walk to the
// animation, so that no second one is begun in between.
bool CharacterBase::IsSkillAction() const {
  return curAnimState == AnimState::Skill || nextActionType == NextActionType::Skill ||
         m_ToldSkill >= 0 || isSimulateSkill || isInstantlyUseFatal ||
         (animator && animator->GetFlag(AnimParam::IsInputSkill));
}

bool CharacterBase::IsPlayingSkillAnimationClip() const {
  if (curAnimState == AnimState::Skill) return true;
  // The clip may already or still be that of a skill while curAnimState says otherwise, so its
  // name is searched as well.
  auto clip = animator ? animator->clip() : nullptr;
  return clip && clip->name().find("SKILL") != std::string::npos;
}

// ----- skills that fire by themselves -----

void CharacterBase::UpdateConditionSkill(SKILL_CONDITION event) {
  if (BattleScene::Inst().isArenaRealBattle() && gameCharType != GameCharacterType::MyCharacter)
    return;
  // DIE is the one event that also counts when the unit no longer takes part.
  if (event != SKILL_CONDITION::DIE && !isPlayingGame) return;
  auto found = m_ConditionSkillDatas.find(event);
  if (found == m_ConditionSkillDatas.end()) return;
  for (auto& data : found.value()) {
    auto skill = GetSkillData(data.skillIndex);
    // What the skill itself causes doesn't count, or it would never end.
    if (!skill || data.isExecuting || gameTime() - data.lastTime < skill->CoolTime) continue;
    // Fires on the event that fills the count: with ConVal 3, on the third. Events during the
    // cooldown aren't counted, as the line above skips them.
    if (++data.count >= skill->ConVal) ExecuteConditionSkill(data);
  }
}

void CharacterBase::OnConditionSkillDie() { UpdateConditionSkill(SKILL_CONDITION::DIE); }

void CharacterBase::ExecuteConditionSkill(ConditionSkillData& data) {
  // Time and count are reset first, so the cooldown also runs if no action data is found below.
  data.lastTime = gameTime();
  data.count = 0;
  if (BattleScene::Inst().isArenaRealBattle())
    return ArenaLink::Inst().SimulateSkill(*this, data.skillIndex, Of(skillObjective), false);
  AggroActionData action;
  if (!GetAggroActionData(action, data.skillIndex)) return;
  data.isExecuting = true;
  // The condition skill looks for its own objective. The former one is put back afterwards, or a
  // skill under way would suddenly aim at somebody else.
  const auto objective = skillObjective;
  Guard("condition skill", [&] {
    auto skill = GetSkillData(data.skillIndex);
    FindSkillObjective(To<SKILL_OBJECTIVE>(skill->Objective));
    SkillEventResult(skillObjective, action, skill);
  });
  skillObjective = objective;
  data.isExecuting = false;
}

// ----- warnings of skills -----

void CharacterBase::InitDangerSkill() {
  m_DangerSkillInfos.clear();
  if (gameCharType != GameCharacterType::EnemyCharacter || !charData) return;
  const auto& skillSets = Datatable::GetDict(*Datatable::dtCharSkillSets, charData->ID);
  // A Tarn is checked in all slots from 1 on and needs IsDanger in the table; any other enemy only
  // in slot 1, without that mark.
  for (int32_t slot = 1; slot < (isTarn() ? std::ssize(activeSkillDatas) : 2); ++slot) {
    const auto type = To<SKILL_TYPE>(slot + 1);
    auto skillSet = skillSets[static_cast<size_t>(slot)];
    if (!skillSet || (isTarn() && skillSet->IsDanger <= 0) || GetSkillLv(type) <= 0) continue;
    const float time = GetSkillEventTime(type, 0);
    // The largest float stands for no such event, and then there is no warning.
    if (time < std::numeric_limits<float>::max()) m_DangerSkillInfos[slot] = time;
  }
}

void CharacterBase::StartDangerSkill() {
  auto info = m_DangerSkillInfos.find(m_CurSkillIndex);
  auto skill = GetCurActiveSkill(true);
  if (info == m_DangerSkillInfos.end() || !skill) return;
  m_DangerSkillData = {.isStarted = true, .animLength = info->second};
  BattleDisplay::Inst().StartDangerSkill(*this, skill->ID, info->second);
  // A warning still running shares m_DangerSkillData with the new one, and two routines would
  // advance its time twice.
  StopRoutine("PlayDangerSkill");
  StartRoutine(PlayDangerSkill());
}

Routine CharacterBase::PlayDangerSkill() {
  if (isTarn()) AccountHooks::CheckTrigger(EVENT_TRIGGER::ACTIVATE_BOSS_SKILL_WARNING);
  auto& data = m_DangerSkillData;
  while (data.isStarted && data.elapsedTime <= data.animLength) {
    // The progress goes from 0 to 1 over animLength; a length of 0 counts as complete.
    BattleDisplay::Inst().UpdateDangerSkill(
        *this, data.animLength > 0 ? data.elapsedTime / data.animLength : 1);
    co_await NextFrame();
    // Time runs at the speed of the animation, so the warning stays in step with it: a length of 2
    // at speed 2 is over after one second.
    data.elapsedTime += static_cast<float>(Time::Delta()) * (animator ? animator->speed() : 1);
  }
  EndDangerSkill();
}

void CharacterBase::EndDangerSkill() {
  // Whoever comes first clears the flag, so the display is told only once, even if the skill is
  // broken off and the routine gets here afterwards.
  if (std::exchange(m_DangerSkillData.isStarted, false))
    BattleDisplay::Inst().EndDangerSkill(*this);
}

}  // namespace Tarn
