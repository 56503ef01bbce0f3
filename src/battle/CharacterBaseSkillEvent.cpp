/*
 * Takes a unit's skill from the start of its state to what it does to its targets. Entering the
 * state fixes the skill index and clears the hit counter. Each animation event then fills a fresh
 * action and sends it off by projectile or straight to the objective, sometimes behind an effect.
 * These ways meet in a loop over the skill's function rows, which finds targets and applies
 * damage, heals, buffs or summons. The action is changed on the way: its power, chain flag and
 * target list are what one hit of a chain hands to the next.
 */
#include <algorithm>
#include <limits>
#include <optional>

#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "battle/CharacterStateMachine.h"
#include "battle/Projectile.h"
#include "battle/SkillEffect.h"
#include "battle/UnitHold.h"
#include "data/Lookup.h"
#include "data/character/CharacterLookup.h"
#include "data/character/SkillLookup.h"
#include "engine/Animator.h"
#include "engine/Rotation.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"
#include "framework/SafeMath.h"

namespace Tarn {

using Datatable::ActiveSkillFunction;
using ZU::Util::Truncate;

namespace {

const std::vector<Row<ActiveSkillFunction>>& FunctionsOf(const Datatable::ActiveSkill& skill) {
  return Datatable::GetDict(*Datatable::dtActiveSkillFunctionByID, skill.ID);
}

// Power of a function, as a share of the attack.
float PowerOf(const ActiveSkillFunction& function, int32_t skillLv, float levelFactor = 1) {
  // Level 1 gives Param1 alone, and levelFactor scales just the part that levels add: with Param1
  // 1 and Param2 0.5, level 2 has a power of 1.5, or 1.75 with a factor of 1.5.
  return function.Param1 + function.Param2 * static_cast<float>(skillLv - 1) * levelFactor;
}

double AttackOf(const BattleUnit& unit, DAMAGE_TYPE type) {
  return unit.statCalculator.childStat(CHILD_STAT::PHYSICAL, type);
}

// The target's answer decides whether its effect is shown and whether a chain goes on.
bool Apply(CharacterBase& target, const AggroActionData& action,
           const ActiveSkillFunction& function) {
  return CharacterBase::IsHeal(function) ? target.OnAdjustHeal(action)
                                         : target.OnAdjustDamage(action);
}

}  // namespace

// VAMPIRIC_HEAL isn't listed, as AdjustSkillFunction sends it to OnAdjustVampiricHeal and not
// through Apply.
bool CharacterBase::IsHeal(const ActiveSkillFunction& function) {
  return function.Function == SKILL_FUNCTION::HEAL ||
         function.Function == SKILL_FUNCTION::HEAL_CHAIN ||
         function.Function == SKILL_FUNCTION::HEAL_REPEAT;
}

// ----- the skill's state -----

void CharacterBase::StateEnterSkill() {
  if (animator) animator->SetFlag(AnimParam::IsInputSkill, false);
  m_CurSkillIndex = RequestedSkill();
  // OnSkillEvent drops hits beyond the action's skillHitCount. Without this reset, a second use of
  // the skill would find its hits already used up.
  m_SkillHitCount = 0;
  auto skill = GetCurActiveSkill(true);
  if (!skill) return;
  const bool isMyEliteHero = isMyElite && gameCharType == GameCharacterType::MyCharacter;
  // FATAL_CHARGE counts in thousandths: a stat of 500 makes one use worth 1.5 points instead of 1.
  AddFatalSkillPoint(gameCharType,
                     1 + statCalculator.childStatF(CHILD_STAT::FATAL_CHARGE) * 0.001f);
  UpdateGameStat(characterIndex, GameStatType::NormalSkillCount, m_CurSkillIndex, 1);
  switch (To<SKILL_USE>(skill->UseType)) {
    case SKILL_USE::COOL:
      isDamageImmunity = false;
      StartRoutine(CheckSkillCooltime(m_CurSkillIndex, skill));
      StartCheckingAutoSkill();
      break;
    case SKILL_USE::TOUCH:
      // The immunity set here and for FATAL is lifted by StateExitSkill, or by a COOL skill that
      // follows directly.
      isDamageImmunity = true;
      if (isMyEliteHero) StartFocusTouchSkill(false);
      if (!owner) SkillController::Inst().StartTouchSkillAnim(gameSlotIndex);
      break;
    case SKILL_USE::FATAL:
      isDamageImmunity = true;
      if (isMyEliteHero) StartFocusTouchSkill(true);
      // The flag is read and cleared in one go, so it skips the animation for one use and not for
      // the next.
      if (!std::exchange(isInstantlyUseFatal, false))
        SkillController::Inst().StartFatalSkillAnim(gameSlotIndex);
      break;
    default:
      break;
  }
  StartDangerSkill();
  // Slot 0 is the normal skill, as in TurnToNormalSkillObjective, and isn't announced.
  if (m_CurSkillIndex > 0 && isTarn()) BattleDisplay::Inst().StartBossSkill(skill);
}

void CharacterBase::StateExitSkill(AnimState next) {
  // When one skill follows another, immunity and focus stay as they are: StateEnterSkill sets the
  // immunity anew for COOL, TOUCH and FATAL, and StartFocusTouchSkill first closes a focus that is
  // still open.
  if (next == AnimState::Skill) {
    StopSkillMyEffect();
  } else {
    isDamageImmunity = false;
    EndFocusTouchSkill();
    if (next == AnimState::Idle) TurnToNormalSkillObjective();
  }
  if (m_DangerSkillData.isStarted) {
    // The routine is stopped before the cleanup, so that it can't go on after EndDangerSkill.
    StopRoutine("PlayDangerSkill");
    EndDangerSkill();
  }
}

void CharacterBase::TurnToNormalSkillObjective() {
  auto skill = GetSkillData(0);
  if (!skill) return;
  FindSkillObjective(To<SKILL_OBJECTIVE>(skill->Objective));
  // A unit that is its own objective has no direction to turn to.
  if (skillObjective.get() != this) Turn(skillObjective);
}

// ----- hits -----

void CharacterBase::OnSkillEvent(int32_t boneIndex) {
  if (!isPlayingGame || BattleScene::Inst().isArenaRealBattle()) return;
  AggroActionData action;
  auto skill = GetCurActiveSkill(true);
  // The order counts: an event without action data returns before the counter is raised. With a
  // skillHitCount of 2, a third event makes the counter 3 and is ignored.
  if (!skill || !GetAggroActionData(action, m_CurSkillIndex) ||
      ++m_SkillHitCount > action.skillHitCount)
    return;
  if (skill->Projectile != 0)
    SkillEventProjectile(boneIndex, action, To<PROJECTILE>(skill->Projectile));
  else
    SkillEventResult(skillObjective, action, skill);
}

// Has to come before the event that fires the shot, since SkillEventProjectile gives up without a
// prefab. A later call replaces the earlier prefab.
void CharacterBase::RegisterProjectile(std::string name) {
  m_CurProjectilePrefab = GameObjectPool::GetPrefab(name).As<SceneObject>();
}

void CharacterBase::SkillEventProjectile(int32_t boneIndex, const AggroActionData& action,
                                         PROJECTILE type) {
  // OnSkillEvent has already counted this hit, so a shot that fails here isn't made up for by a
  // later event.
  if (!m_CurProjectilePrefab)
    return LogWarning("Projectile prefab is null. (" + object()->name() + ")");
  if (boneIndex < 0 || boneIndex >= std::ssize(m_ProjectileBones) ||
      !m_ProjectileBones[static_cast<size_t>(boneIndex)])
    return LogError("ProjectileBone" + std::to_string(boneIndex) + " is null.");
  if (!skillObjective) return;
  auto shot = GameObjectPool::Pop(m_CurProjectilePrefab,
                                  m_ProjectileBones[static_cast<size_t>(boneIndex)]->position(),
                                  object()->rotation(), false, object()->parent());
  if (auto projectile = shot ? shot->Get<Projectile>() : nullptr)
    projectile->Initialize(action, Of(skillObjective), type);
}

void CharacterBase::SkillEventResult(const Ref<BattleUnit>& objective, AggroActionData& action,
                                     Row<Datatable::ActiveSkill> skill) {
  const std::string effectName = FindObjectiveEffectPrefabName(action.skillIndex);
  // Without an effect, or without an objective to play it on, the functions run at once. Otherwise
  // the effect takes the action along, and OnCheckSkillEventFunctions is the way back in.
  if (effectName.empty() || !objective) return SkillEventFunctions(objective, action, skill);
  if (auto effect = PlayEffect(*this, *Of(objective), this, effectName, false, true))
    effect->SetInvokeInfo(action, Of(objective));
}

void CharacterBase::OnCheckProjectileHit(const Ref<CharacterBase>& target,
                                         AggroActionData& action) {
  // The slot comes from the action and not from m_CurSkillIndex, because the unit may be in
  // another skill by the time the projectile lands.
  auto skill = GetSkillData(action.skillIndex);
  if (!isPlayingGame || !skill)
    action.isChain = false;
  else if (action.isChain)
    SkillEventFunctionsForProjectileChain(*target, action, skill);
  else
    SkillEventResult(target, action, skill);
}

void CharacterBase::OnCheckSkillEventFunctions(const Ref<BattleUnit>& target,
                                               AggroActionData& action) {
  auto skill = GetSkillData(action.skillIndex);
  // Checked again because the battle may have ended since the effect was started.
  if (isPlayingGame && skill) SkillEventFunctions(target, action, skill);
}

// ----- functions -----

// What answers a hit may give the unit another objective meanwhile.
void CharacterBase::SkillEventFunctions(Ref<BattleUnit> objective, AggroActionData& action,
                                        Row<Datatable::ActiveSkill> skill) {
  // Read once, so that a buff given by one function doesn't change the power of the next function
  // of the same hit.
  const double atk = AttackOf(*this, action.attackType);
  // Keeps the power the first projectile chain left in the action, since each later function with
  // targets writes its own power over it.
  std::optional<double> chainPower;
  for (const auto& function : FunctionsOf(*skill)) {
    if (!DatatableExtensions::CheckFuncLevel(function, action.skillLv)) continue;
    const auto targets = FindSkillTargets(objective.get(), To<SKILL_TARGET>(function->TargetType),
                                          function->TargetArea, function->TargetNum);
    if (targets.empty()) continue;
    const float power = PowerOf(*function, action.skillLv);
    const auto count = static_cast<float>(targets.size());
    double attackPower = atk * power;
    if (function->Function == SKILL_FUNCTION::VAMPIRIC_HEAL) {
      // The heal is a share of the gathered damage, split among the targets: 300 damage at a power
      // of 0.5 gives three targets 50 each.
      attackPower = power * static_cast<float>(damageForVampiricHeal) / count;
    } else {
      // Any other function that has targets starts the sum afresh, so a vampiric heal doesn't draw
      // on damage from before it.
      damageForVampiricHeal = 0;
      // One blow is shared out: an attack of 100 at a power of 3 gives three targets 100 each.
      if (function->Function == SKILL_FUNCTION::DAMAGE_TOGETHER) attackPower /= count;
    }
    for (const auto& target : targets) {
      // Set again for each target, because a chain from the target before has raised the power in
      // the shared action.
      action.attackPower = attackPower;
      if (target) AdjustSkillFunction(*Of(target), action, skill, function, atk);
    }
    if (action.isChain && !chainPower) chainPower = action.attackPower;
  }
  // The projectile flies on with the chain's power, whatever functions came after it.
  if (chainPower) action.attackPower = *chainPower;
}

void CharacterBase::AdjustSkillFunction(CharacterBase& target, AggroActionData& action,
                                        Row<Datatable::ActiveSkill> skill,
                                        Row<ActiveSkillFunction> function, double atk) {
  const int32_t effect = FindTargetEffectInfoIndex(action.skillIndex, function->EffectSubjectNum);
  bool isEffectShown = false;
  switch (To<SKILL_FUNCTION>(function->Function)) {
    case SKILL_FUNCTION::DAMAGE_RATE:
      // The less health the target has, the more the level part counts: at half health its factor
      // is 1.5, at full health 1. At level 1 that part is zero and health makes no difference.
      action.attackPower = atk * PowerOf(*function, action.skillLv, 2 - target.hpPercent());
      isEffectShown = target.OnAdjustDamage(action);
      break;
    case SKILL_FUNCTION::DAMAGE:
    case SKILL_FUNCTION::DAMAGE_TOGETHER:
    case SKILL_FUNCTION::HEAL:
      isEffectShown = Apply(target, action, *function);
      break;
    case SKILL_FUNCTION::DAMAGE_CHAIN:
    case SKILL_FUNCTION::HEAL_CHAIN:
      isEffectShown = Apply(target, action, *function);
      // A first hit that doesn't take starts no chain.
      if (isEffectShown) OnFunctionChain(target, action, skill, function);
      break;
    case SKILL_FUNCTION::DAMAGE_REPEAT:
    case SKILL_FUNCTION::HEAL_REPEAT:
      // The routine gets its own copy of the action and runs on the target. It shows the effect at
      // each hit itself, hence the return past the common one below.
      target.StartRoutine(target.OnFunctionRepeat(action, function));
      return;
    case SKILL_FUNCTION::VAMPIRIC_HEAL:
      isEffectShown = target.OnAdjustVampiricHeal(action);
      break;
    case SKILL_FUNCTION::DEBUFF:
    case SKILL_FUNCTION::BUFF:
      // A row without a buff ID does nothing. The effect below is skipped either way.
      if (function->BuffID > 0)
        target.StartRoutine(target.StartBuff(this, action.skillLv, action.skillIndex,
                                             action.attackType, function, atk));
      return;
    case SKILL_FUNCTION::DISPEL_DEBUFF:
    case SKILL_FUNCTION::DISPEL_BUFF:
      target.OnDispelBuff(function);
      isEffectShown = true;
      break;
    case SKILL_FUNCTION::SUMMON:
      // The summon's strength comes from the caster's stat that this summon is built on, and
      // OnSummon applies the function's power to it, so action.attackPower plays no part.
      OnSummon(target, action, *function,
               statCalculator.childStat(Datatable::GetSummonMainStat(function->SummonID)));
      isEffectShown = true;
      break;
    case SKILL_FUNCTION::SUMMON_KILL:
      // Units without an owner aren't summons and stay alive, though the effect is shown on them
      // too.
      if (target.owner) target.Die();
      isEffectShown = true;
      break;
    case SKILL_FUNCTION::RESURRECT:
      BattleScene::Inst().ResurrectCharacter(target, Truncate<int64_t>(action.attackPower),
                                             function->Param3);
      isEffectShown = true;
      break;
    case SKILL_FUNCTION::ENDINDEX:
      break;
  }
  if (isEffectShown) AdjustSkillTargetEffectAndSound(target, this, effect);
}

// ----- chains -----

// The first target was hit: on to the nearest one, and from there to the next.
void CharacterBase::OnFunctionChain(CharacterBase& target, AggroActionData& action,
                                    Row<Datatable::ActiveSkill> skill,
                                    Row<ActiveSkillFunction> function) {
  // Param3 is the number of jumps after the first hit.
  if (function->Param3 <= 0) return;
  const GameCharacterType side = target.colleagueType;
  std::vector<Ref<BattleUnit>> hit{Ref<CharacterBase>(&target)};
  // A projectile has to fly to the next target, so just that one is chosen here, and its power is
  // already raised. OnFunctionProjectileNextChain picks those after it, one per hit.
  if (skill->Projectile != 0) {
    auto* next = target.FindObjectiveByDistance(side);
    if (!next) return;
    hit.push_back(next);
    action.isChain = true;
    action.targets = std::move(hit);
    action.attackPower *= 1 + function->Param4;
    return;
  }
  const int32_t effect = FindTargetEffectInfoIndex(action.skillIndex, function->EffectSubjectNum);
  // Param3 2 gives jumps 0 and 1. With Param4 0.5 a power of 100 becomes 150 and then 225.
  for (int32_t jump = 0; static_cast<float>(jump) < function->Param3; ++jump) {
    const auto last = Of(hit.back());
    // The search starts from the unit hit last and leaves out those already hit, so the chain
    // doesn't turn back.
    const auto next = Of(last->FindObjectiveByDistance(side, false, hit));
    if (!next) return;
    action.attackPower *= 1 + function->Param4;
    if (!Apply(*next, action, *function)) return;
    hit.push_back(next);
    AdjustSkillTargetEffectAndSound(*next, last, effect);
  }
}

void CharacterBase::SkillEventFunctionsForProjectileChain(CharacterBase& target,
                                                          AggroActionData& action,
                                                          Row<Datatable::ActiveSkill> skill) {
  // Targets after the first get the first chain function alone; the skill's other functions were
  // dealt with at the first target.
  for (const auto& function : FunctionsOf(*skill)) {
    if (function->Function != SKILL_FUNCTION::DAMAGE_CHAIN &&
        function->Function != SKILL_FUNCTION::HEAL_CHAIN)
      continue;
    // The next target is looked for only after a hit that took. If either step fails, the flag
    // goes down and the chain is over.
    action.isChain =
        Apply(target, action, *function) && OnFunctionProjectileNextChain(target, action, function);
    return;
  }
  action.isChain = false;
}

bool CharacterBase::OnFunctionProjectileNextChain(CharacterBase& target, AggroActionData& action,
                                                  Row<ActiveSkillFunction> function) {
  auto& hit = action.targets;
  // The list ends with the unit being hit now, so the one before it is where the effect comes
  // from.
  if (hit.size() > 1)
    AdjustSkillTargetEffectAndSound(
        target, Of(hit[hit.size() - 2]),
        FindTargetEffectInfoIndex(action.skillIndex, function->EffectSubjectNum));
  // With Param3 2, the second target finds a list of 2 and adds a third; the third finds 3 and
  // stops. That makes two jumps, as many as without a projectile.
  if (function->Param3 < static_cast<float>(hit.size())) return false;
  auto* next = target.FindObjectiveByDistance(target.colleagueType, false, hit);
  if (!next) return false;
  action.attackPower *= 1 + function->Param4;
  hit.push_back(next);
  return true;
}

// ----- repeats; they run on the target -----

Routine CharacterBase::OnFunctionRepeat(AggroActionData action, Row<ActiveSkillFunction> function) {
  // Held for the whole routine, which goes on over many frames after the caster's skill may have
  // ended.
  const UnitHold caster(Of(action.character));
  const int32_t effect =
      caster->FindTargetEffectInfoIndex(action.skillIndex, function->EffectSubjectNum);
  const float interval = function->Param4;
  // The first hit comes at once, hence the 1: Param3 2.5 and Param4 1 give hits at 0, 1 and 2
  // seconds. An interval of zero means a single hit and avoids the division.
  const int32_t count = interval > 0 ? Truncate(function->Param3 / interval) + 1 : 1;
  // Who comes back before the next hit is free of it.
  const auto isOver = [&] {
    return !isPlayingGame || !caster || !caster->isPlayingGame || IsBuffOn(ABNORMAL_STATE::EXILED);
  };
  // Times are added to the planned moment and not to the frame that was reached, so late frames
  // don't add up.
  double next = Time::Now();
  for (int32_t i = 0; i < count; ++i, next += interval) {
    while (next > Time::Now() && !isOver()) co_await NextFrame();
    // The wait ends either because the time has come or because the repeat is over.
    if (isOver()) co_return;
    if (Apply(*this, action, *function))
      caster->AdjustSkillTargetEffectAndSound(*this, this, effect);
  }
}

// ----- summons -----

void CharacterBase::OnSummon(CharacterBase& target, const AggroActionData& action,
                             const ActiveSkillFunction& function, double mainStat) {
  const int32_t id = function.SummonID;
  auto limit = summonLimits.find(id);
  // A summon without an entry in summonLimits is refused.
  if (!isPlayingGame || limit == summonLimits.end()) return;
  std::vector<Ref<CharacterBase>> same;
  for (const auto& summon : summons)
    if (summon && summon->idData == id) same.push_back(summon);
  // New summons are appended, so the front is the oldest. With a limit of 2, a third call ends it
  // first. It is taken from a list of its own, which Die can't disturb.
  if (!same.empty() && std::ssize(same) >= limit->second) same.front()->Die();
  if (auto summon = BattleScene::Inst().SummonCharacter(
          id, statCalculator.lv(), statCalculator.evo(), statCalculator.rank(),
          Datatable::GetSummonMainStat(id), mainStat * PowerOf(function, action.skillLv), *this,
          target))
    summons.push_back(summon);
}

// ----- slow motion and close-up of the player's skills -----

void CharacterBase::StartFocusTouchSkill(bool isFatalSkill) {
  // Must come before the data is overwritten, as the exit calls need the isFatalSkill of the focus
  // they close.
  EndFocusTouchSkill();
  focusTouchSkillData = {FocusTouchSkillFlag::TimeEnd | FocusTouchSkillFlag::ActionEnd,
                         isFatalSkill};
  SkillController::Inst().EnterFocusTouchSkill(*this, isFatalSkill);
  // Arena battles leave camera and speed alone, and the two end methods make the same exception.
  if (BattleScene::Inst().isArenaBattle()) return;
  BattleCamera::Inst().StartSkill(*this, Of(skillObjective), isFatalSkill);
  ChangeAnimSpeed();
}

void CharacterBase::EndFocusTouchSkill() {
  EndFocusTouchSkillTime();
  EndFocusTouchSkillAction();
}

void CharacterBase::EndFocusTouchSkillTime() {
  auto& flag = focusTouchSkillData.flag;
  // Each part has its own flag, dropped before the calls that follow, so ending it twice does no
  // harm.
  if (!HasFlag(flag, FocusTouchSkillFlag::TimeEnd)) return;
  flag = flag & ~FocusTouchSkillFlag::TimeEnd;
  SkillController::Inst().ExitFocusTouchSkillTime(*this, focusTouchSkillData.isFatalSkill);
  if (!BattleScene::Inst().isArenaBattle()) ChangeAnimSpeed();
}

void CharacterBase::EndFocusTouchSkillAction() {
  auto& flag = focusTouchSkillData.flag;
  if (!HasFlag(flag, FocusTouchSkillFlag::ActionEnd)) return;
  flag = flag & ~FocusTouchSkillFlag::ActionEnd;
  if (!BattleScene::Inst().isArenaBattle()) BattleCamera::Inst().CancelSkill(*this);
  SkillController::Inst().ExitFocusTouchSkillAction(*this, focusTouchSkillData.isFatalSkill);
}

void CharacterBase::OnSkillTimeEnd() {
  if (IsPlayersSkill(GetCurActiveSkill(true))) EndFocusTouchSkillTime();
}
void CharacterBase::OnSkillActionEnd() {
  // Closes both parts, so slow motion ends here even if OnSkillTimeEnd didn't come.
  if (IsPlayersSkill(GetCurActiveSkill(true))) EndFocusTouchSkill();
}
bool CharacterBase::IsPlayersSkill(Row<Datatable::ActiveSkill> skill) {
  return skill && (skill->UseType == SKILL_USE::FATAL || skill->UseType == SKILL_USE::TOUCH);
}

// ----- times -----

float CharacterBase::GetSkillEventTime(SKILL_TYPE type, int32_t skillAniIndex) const {
  const std::string name = type == SKILL_TYPE::TOUCH_SKILL   ? "TOUCHSKILL"
                           : type == SKILL_TYPE::FATAL_SKILL ? "FATALSKILL"
                           : type == SKILL_TYPE::NORMAL_SKILL
                               ? "NORMALSKILL" + std::to_string(skillAniIndex + 1)
                               : "SKILL" + std::to_string(ToInt(type) - 3);
  if (auto clip = OwnClip(name))
    for (const auto& event : clip->events)
      if (event.operation == "OnSkillEvent") return static_cast<float>(event.time);
  // Without a clip or event the time is out of reach. Zero would read as a hit right at the start.
  return std::numeric_limits<float>::max();
}

float CharacterBase::GetSkillResultTime(int32_t slot, int32_t skillAniIndex,
                                        int32_t hitIndex) const {
  auto skill = GetSkillData(slot);
  return Datatable::GetActiveSkillTime(skill ? skill->ID : 0, skillAniIndex, hitIndex);
}

}  // namespace Tarn
