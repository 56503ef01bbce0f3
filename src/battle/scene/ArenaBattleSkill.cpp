// Skills in battles between two players. The caster's side decides all that a skill will do at
// once; then both sides apply the same numbers.
#include <algorithm>
#include <cmath>

#include "battle/CharacterBase.h"
#include "battle/scene/ArenaBattleHandler.h"
#include "battle/scene/PreGameHandler.h"
#include "data/Lookup.h"
#include "data/character/BuffLookup.h"
#include "data/character/CharacterLookup.h"
#include "data/character/SkillLookup.h"
#include "engine/Random.h"
#include "framework/Logger.h"
#include "framework/SafeMath.h"

namespace Tarn {

using Datatable::ActiveSkillFunction;
using ZU::Util::Truncate;

static BattleScene& Scene() { return BattleScene::Inst(); }

// Leans on the order of the enum: each value up to ALLY_SMARTHEAL counts as the caster's own side,
// and ALLY_MAXDEBUFF is named apart because it comes after them. A new objective placed in the
// enum can change sides here without a compile error.
bool ArenaBattleHandler::IsColleagueObjective(SKILL_OBJECTIVE kind) {
  return ToInt(kind) <= ToInt(SKILL_OBJECTIVE::ALLY_SMARTHEAL) ||
         kind == SKILL_OBJECTIVE::ALLY_MAXDEBUFF;
}
// Only OBJ_SINGLE needs the skill's objective to settle the side; for the other types the target
// type is enough. AdjustBattleSplit picks the list of units by this answer, so a wrong one would
// strike the unit with the same index on the other side.
bool ArenaBattleHandler::IsColleagueTarget(SKILL_TARGET type, SKILL_OBJECTIVE kind) {
  switch (type) {
    case SKILL_TARGET::OBJ_SINGLE:
      return IsColleagueObjective(kind);
    case SKILL_TARGET::OBJ_CIRCLE_ALLY:
    case SKILL_TARGET::OBJ_LINE_ALLY:
    case SKILL_TARGET::ALLY_ALL:
    case SKILL_TARGET::SELF:
    case SKILL_TARGET::ALLY_SUMMON_ALL:
    case SKILL_TARGET::ALLY_DEAD_ALL:
      return true;
    default:
      return false;
  }
}

// ===== deciding =====

struct ArenaBattleHandler::Cast {
  // A reference, so a Cast must not outlive the unit; it lives for one call of SimulateSkill.
  CharacterBase& caster;
  // Shared by all targets of the skill. Its attackPower is working space that is written again for
  // each target.
  AggroActionData action;
  TarnArenaBattleSkill req = {};
  Row<ActiveSkillFunction> function = {};
  // Which of the skill's hits is being decided; Add files each split under it.
  int32_t hitIndex = 0;
  double atk = 0;

  void Add(Rec<TarnSkillSplit> split) {
    req.AddSkillSplit(hitIndex, function->Key, std::move(split));
  }
  // Level 1 gives Param1 alone. With Param1 1.5, Param2 0.1 and level 3 the result is 1.5 + 0.1 *
  // 2 = 1.7. levelFactor scales only the part that grows with the level.
  double Power(double levelFactor = 1) const {
    return function->Param1 + function->Param2 * (action.skillLv - 1) * levelFactor;
  }
};

namespace {

// isLanded starts as true because heals never go through Hit. OnSimulateFunctionChain reads it to
// see whether the chain goes on.
struct Outcome {
  Rec<TarnSkillSplit> split;
  bool isLanded = true;
};

// Names the target by its place in its list, which says nothing about the side; the receiver works
// that out from the skill.
Rec<TarnSkillSplit> GetDefaultSkillSplit(const CharacterBase& target) {
  auto split = Rec<TarnSkillSplit>::New();
  split->charIndex = target.GetCharacterListIndex();
  return split;
}

// A hit's kind and strength; false when it doesn't land.
template <class Result>
bool Hit(const CharacterBase& target, const AggroActionData& action, bool isHPRate,
         Result& result) {
  // A miss is asked for first, so a target that is both missed and immune gets Miss. In both cases
  // the result keeps its former value and no damage is worked out.
  result.type = target.IsMiss(action)                ? ToInt(SkillSplitType::Miss)
                : target.IsImmune(action.attackType) ? ToInt(SkillSplitType::Immune)
                                                     : 0;
  if (result.type != 0) return false;
  const auto damage = target.CalcDamage(action, isHPRate);
  // The flags are joined, so a critical hit that also ignores defence keeps both; a plain hit has
  // type 0.
  result.type = (damage.isCritical ? ToInt(SkillSplitType::Critical) : 0) |
                (damage.isIgnoreDef ? ToInt(SkillSplitType::IgnoreDef) : 0);
  result.value = static_cast<double>(damage.value);
  return true;
}

// What the target's thorns do to the attacker; the last ones count.
Rec<TarnSkillThorn> SimulateThorns(const CharacterBase& target, const AggroActionData& action) {
  const bool isPhysical = action.attackType == DAMAGE_TYPE::PHYSICAL_DAMAGE;
  // Other attack types wake no thorns, and the empty record tells the applying side that there is
  // nothing to give back.
  if (!isPhysical && action.attackType != DAMAGE_TYPE::MAGICAL_DAMAGE) return {};
  const auto state = isPhysical ? ABNORMAL_STATE::THORNS_PHYSICAL : ABNORMAL_STATE::THORNS_MAGICAL;
  Rec<TarnSkillThorn> thorn;
  for (const int32_t id : Datatable::GetBuffElementIDs(BUFF_TYPE::ABNORMAL_STATE, ToInt(state)))
    for (const auto& element : Datatable::GetDict(target.contBuffElementDatas, id)) {
      // The blow back belongs to the unit that gave the thorns, which may be another than the
      // target. So it starts from that unit's own action data, with the element's param as its
      // power.
      AggroActionData back;
      if (!element->from || !element->from->GetAggroActionData(back, element->skillIndex)) continue;
      back.attackPower = element->param;
      thorn = Rec<TarnSkillThorn>::New();
      // Seen from the deciding side. The applying code compares it with whose skill it is, so that
      // both sides find the same unit.
      thorn->isMyChar = element->from->gameCharType == GameCharacterType::MyCharacter;
      thorn->charIndex = CharacterBase::Of(element->from)->GetCharacterListIndex();
      thorn->skillIndex = back.skillIndex;
      // The roles are swapped: the attacker is now the target and can dodge or be immune. The
      // return value isn't needed, since the type already holds the outcome.
      Hit(*CharacterBase::Of(action.character), back, false, *thorn);
    }
  return thorn;
}

// Decides one blow without touching HP. Damage from a buff skips thorns, and damage by HP rate
// skips the vampiric part. The power is stored before the hit is tried, so a miss carries it too.
Outcome SimulateDamage(const CharacterBase& target, const AggroActionData& action, bool isByBuff,
                       bool isHPRate) {
  Outcome outcome{GetDefaultSkillSplit(target)};
  auto& split = *outcome.split;
  split.power = action.attackPower;
  outcome.isLanded = Hit(target, action, isHPRate, split);
  if (!outcome.isLanded) return outcome;
  // Worked out from the full damage, before shields or the target's remaining HP are known. The
  // floor of 0 keeps it from costing the attacker HP.
  if (!isHPRate)
    split.vampiric =
        std::max<int64_t>(BattleUnit::CalcVampiric(action, Truncate<int64_t>(split.value)), 0);
  if (!isByBuff) split.thorn = SimulateThorns(target, action);
  return outcome;
}

// There is no test for a miss or immunity, so a heal lands each time and a healing chain never
// breaks off on that account.
Outcome SimulateHeal(const CharacterBase& target, const AggroActionData& action, bool isHPRate) {
  Outcome outcome{GetDefaultSkillSplit(target)};
  const auto heal = target.CalcHeal(action, isHPRate);
  outcome.split->power = action.attackPower;
  outcome.split->type = heal.isCritical ? ToInt(SkillSplitType::Critical) : 0;
  outcome.split->value = static_cast<double>(heal.value);
  return outcome;
}

// Of one hit.
Outcome Simulate(const CharacterBase& target, const AggroActionData& action,
                 const ActiveSkillFunction& function) {
  // One path serves the damage and heal kinds alike, which lets chains and repeats share their
  // loops.
  return CharacterBase::IsHeal(function) ? SimulateHeal(target, action, false)
                                         : SimulateDamage(target, action, false, false);
}

}  // namespace

// Walks through each hit, each function of the skill and each target, and gathers the splits in
// one request. No HP changes in these loops, so a later hit is worked out against the same HP as
// the first. The request goes to Tell once, when it is complete.
void ArenaBattleHandler::SimulateSkill(CharacterBase& unit, int32_t skillIndex,
                                       Ref<CharacterBase> objective, bool isAnimation) {
  Cast cast{unit, {}};
  const auto skill = unit.GetSkillData(skillIndex);
  // Outside play, or without skill or action data, it ends before anything is told.
  if (Scene().gameState() != GameState::Play || !skill ||
      !unit.GetAggroActionData(cast.action, skillIndex))
    return;
  auto& req = cast.req;
  req.charIndex = unit.GetCharacterListIndex();
  // -1 stands for no objective, as 0 is a valid index.
  req.objective = objective ? objective->GetCharacterListIndex() : -1;
  req.skillIndex = skillIndex;
  // -1 means no animation. Skill 0 picks 0 or 1 at random, and the others begin after those two:
  // skill 1 gets 2, skill 2 gets 3.
  req.skillAniIndex = !isAnimation ? -1 : skillIndex > 0 ? skillIndex + 1 : Random::Below(2);
  // Read once, so that all hits, functions and targets scale from the same number.
  cast.atk = unit.statCalculator.childStat(CHILD_STAT::PHYSICAL, cast.action.attackType);
  for (cast.hitIndex = 0; cast.hitIndex < skill->Count; ++cast.hitIndex)
    for (const auto& function :
         Datatable::GetDict(*Datatable::dtActiveSkillFunctionByID, skill->ID)) {
      if (!DatatableExtensions::CheckFuncLevel(function, cast.action.skillLv)) continue;
      // Searched again for each hit and function, since each function has its own target type,
      // area and number.
      const auto targets =
          unit.FindSkillTargets(objective.get(), To<SKILL_TARGET>(function->TargetType),
                                function->TargetArea, function->TargetNum);
      cast.function = function;
      for (const auto& target : targets) {
        // Set anew for each target, because a chain or DAMAGE_RATE leaves its own power in the
        // action and the next target would inherit it.
        cast.action.attackPower = cast.atk * cast.Power();
        // The blow is shared out: a power of 300 on three targets gives 100 each.
        if (function->Function == SKILL_FUNCTION::DAMAGE_TOGETHER)
          cast.action.attackPower /= static_cast<double>(targets.size());
        if (target) SimulateSkillFunction(cast, *CharacterBase::Of(target));
      }
    }
  Tell(req);
}

// Turns one function on one target into splits. Kinds that can hit several times or jump add more
// than one; the order of adding is the order in the request.
void ArenaBattleHandler::SimulateSkillFunction(Cast& cast, CharacterBase& target) {
  const auto& function = *cast.function;
  auto& action = cast.action;
  switch (To<SKILL_FUNCTION>(function.Function)) {
    case SKILL_FUNCTION::DAMAGE_RATE:
      // Replaces the power set by SimulateSkill. The less HP the target has, the more the level
      // part counts: with Param1 1, Param2 0.1, level 11 and hpPercent 0.5 it is 1 + 0.1 * 10 *
      // 1.5 = 2.5 times atk, against 2 at hpPercent 1.
      action.attackPower = cast.atk * cast.Power(2 - static_cast<double>(target.hpPercent()));
      return cast.Add(Simulate(target, action, function).split);
    case SKILL_FUNCTION::DAMAGE:
    case SKILL_FUNCTION::DAMAGE_TOGETHER:
    case SKILL_FUNCTION::HEAL:
      return cast.Add(Simulate(target, action, function).split);
    case SKILL_FUNCTION::DEBUFF:
    case SKILL_FUNCTION::BUFF:
      return OnSimulateBuff(cast, target);
    case SKILL_FUNCTION::DAMAGE_CHAIN:
    case SKILL_FUNCTION::HEAL_CHAIN:
      return OnSimulateFunctionChain(cast, target);
    case SKILL_FUNCTION::DAMAGE_REPEAT:
    case SKILL_FUNCTION::HEAL_REPEAT: {
      // The first hit comes at once and one more after each full interval: Param3 3 and Param4 1
      // give 4 hits. An interval of 0 or less gives one hit and avoids the division.
      const int32_t count =
          function.Param4 > 0 ? Truncate(function.Param3 / function.Param4) + 1 : 1;
      // Simulated separately, so one repeat can miss while the next is critical.
      for (int32_t i = 0; i < count; ++i) cast.Add(Simulate(target, action, function).split);
      return;
    }
    case SKILL_FUNCTION::SUMMON:
    case SKILL_FUNCTION::RESURRECT:
    case SKILL_FUNCTION::DISPEL_DEBUFF:
    case SKILL_FUNCTION::DISPEL_BUFF:
    case SKILL_FUNCTION::SUMMON_KILL: {
      // These kinds make no hit test. Only SUMMON and RESURRECT need a number with them; for the
      // rest the target's index is enough.
      const auto split = GetDefaultSkillSplit(target);
      if (function.Function == SKILL_FUNCTION::SUMMON)
        split->value =
            cast.caster.statCalculator.childStat(Datatable::GetSummonMainStat(function.SummonID));
      if (function.Function == SKILL_FUNCTION::RESURRECT)
        split->value = std::floor(action.attackPower);
      return cast.Add(split);
    }
    // Adds no split, so these kinds leave nothing in the request to apply.
    case SKILL_FUNCTION::VAMPIRIC_HEAL:
    case SKILL_FUNCTION::ENDINDEX:
      break;
  }
}

// Strikes the target, then jumps from each unit struck to the next one found by distance. It ends
// on a blow that doesn't land, when the jumps are used up or when nobody is left to jump to.
void ArenaBattleHandler::OnSimulateFunctionChain(Cast& cast, CharacterBase& target) {
  const auto& function = *cast.function;
  // Taken from the first target and kept for all searches, so the chain stays on that side.
  const GameCharacterType side = target.colleagueType;
  std::vector<Ref<BattleUnit>> hit{Ref<CharacterBase>(&target)};
  for (int32_t jump = 0;; ++jump) {
    const auto last = CharacterBase::Of(hit.back());
    const auto outcome = Simulate(*last, cast.action, function);
    // A miss on the first target is kept so that it can be shown; a later jump that fails is left
    // out, as if the chain had stopped before it.
    if (jump == 0 || outcome.isLanded) cast.Add(outcome.split);
    // The first blow is jump 0, so a Param3 of 3 allows up to four units.
    if (!outcome.isLanded || static_cast<float>(jump) >= function.Param3) return;
    auto* next = last->FindObjectiveByDistance(side, false, hit);
    if (!next) return;
    hit.push_back(next);
    // Grows or fades with each jump: with Param4 -0.2 a power of 100 becomes 80, then 64.
    cast.action.attackPower *= 1 + static_cast<double>(function.Param4);
  }
}

// Adds one split for the buff itself, then the splits of its ticks. Both sides can then run the
// buff without deciding anything again.
void ArenaBattleHandler::OnSimulateBuff(Cast& cast, CharacterBase& target) {
  const auto& function = *cast.function;
  const auto row = Datatable::dtBuff[function.BuffID];
  if (!row) return;
  const auto split = GetDefaultSkillSplit(target);
  // Added before the immunity check, so that an immune target is reported too. The writes below
  // count on the record being shared by its handles.
  cast.Add(split);
  // Only a debuff can be refused; a buff skips this check. A refused one uses up no uid and gets
  // no ticks.
  if (function.Function == SKILL_FUNCTION::DEBUFF && target.IsImmune(cast.action.attackType)) {
    split->type = ToInt(SkillSplitType::Immune);
    return;
  }
  // Ties the ticks to this buff; the same number goes to both elements.
  split->uid = ++m_idNext;
  // The caster's stat, not an amount of damage or healing; the amounts of the ticks travel in
  // their own splits.
  split->value = cast.atk;
  // Each element has its own pair of params: 1 and 2 for the first, 3 and 4 for the second. They
  // share the duration.
  OnSimulateBuffElement(cast, target, split->uid, row->ElementID1, function.Param1, function.Param2,
                        row->Duration);
  OnSimulateBuffElement(cast, target, split->uid, row->ElementID2, function.Param3, function.Param4,
                        row->Duration);
}

// Damage and healing over time, a tick a second.
void ArenaBattleHandler::OnSimulateBuffElement(Cast& cast, CharacterBase& target, int32_t uid,
                                               int32_t idBuffElement, float buffParam1,
                                               float buffParam2, float duration) {
  // Only elements that change current HP tick by tick need numbers decided in advance. The others,
  // and those with Sign 0, return here without a split.
  const auto row = Datatable::dtBuffElement[idBuffElement];
  if (!row || row->Time != BUFF_TIME::TICK || row->TypeGroup != BUFF_TYPE::ETC_STAT ||
      (row->Value != ETC_STAT::CUR_HP && row->Value != ETC_STAT::CUR_HP_RATE) || row->Sign == 0)
    return;
  const bool isHPRate = row->Value == ETC_STAT::CUR_HP_RATE;
  const double total =
      target.CalcBuffElementParam(*row, cast.atk, cast.action.skillLv, 1, buffParam1, buffParam2);
  // Parts of a second are dropped: 3.7 gives 3 ticks. Less than one second gives none, and the
  // return keeps the division below from dividing by zero.
  const int32_t count = Truncate(duration);
  if (count < 1) return;
  const auto step = Truncate<int64_t>(total / count);
  // The last tick takes what rounding left over: a total of 100 in 3 ticks is 33, 33 and 34.
  const int64_t last = Truncate<int64_t>(total) - step * (count - 1);
  // A copy, because each tick sets its own power and cast.action must keep its own.
  AggroActionData action = cast.action;
  for (int32_t i = 1; i <= count; ++i) {
    const auto amount = static_cast<double>(i == count ? last : step);
    // Damage takes its power with the sign turned: a total of -99 over 3 ticks gives three blows
    // of power 33.
    action.attackPower = row->Sign > 0 ? amount : -amount;
    const auto outcome = row->Sign > 0 ? SimulateHeal(target, action, isHPRate)
                                       : SimulateDamage(target, action, true, isHPRate);
    // Ticks that miss are added as well, so the number of splits stays equal to the number of
    // ticks.
    cast.req.AddBuffSkillSplit(uid, idBuffElement, outcome.split);
  }
}

// ===== applying =====

static bool Is(int32_t type, SkillSplitType flag) { return (type & ToInt(flag)) != 0; }

// Applies one decided split. It looks up skill, function and target again from the indexes and
// hands the stored numbers on; hits and criticals aren't decided again. The target effect at the
// end is reached only if the step before it did something.
void ArenaBattleHandler::AdjustBattleSplit(CharacterBase& caster, const ArenaBattleSplit& split) {
  AggroActionData action;
  const auto skill = caster.GetSkillData(split.ans->skillIndex);
  const auto function = Datatable::dtActiveSkillFunction[split.idFunction];
  if (!skill || !function || !caster.GetAggroActionData(action, split.ans->skillIndex))
    return LogError(
        Logger::Write("GetAggroActionData", caster.object()->name(), split.ans->skillIndex));
  const bool isColleague = IsColleagueTarget(To<SKILL_TARGET>(function->TargetType),
                                             To<SKILL_OBJECTIVE>(skill->Objective));
  // "Mine" differs between the two sides. My caster aiming at colleagues and the opponent's caster
  // aiming at his enemies both mean my list; the other two pairs mean the opponent's.
  const bool isMine = (caster.gameCharType == GameCharacterType::MyCharacter) == isColleague;
  const auto target = UnitAt(isMine, split.skillSplit->charIndex);
  if (!target)
    return LogError(Logger::Write("GetCharacter", caster.object()->name(), isMine,
                                  split.skillSplit->charIndex));
  // Must come before the switch: a tick belongs to a BUFF or DEBUFF function, and the switch would
  // put the buff on again.
  if (split.idBuffElement > 0) return AdjustTick(*target, action, function->BuffID, split);

  switch (const auto kind = To<SKILL_FUNCTION>(function->Function)) {
    case SKILL_FUNCTION::HEAL:
    case SKILL_FUNCTION::HEAL_CHAIN:
    case SKILL_FUNCTION::HEAL_REPEAT:
      if (!OnAdjustHeal(*target, action, *split.skillSplit, 1)) return;
      break;
    case SKILL_FUNCTION::DEBUFF:
    case SKILL_FUNCTION::BUFF:
      target->OnAdjustBuff(action, function, split);
      break;
    case SKILL_FUNCTION::SUMMON:
      caster.OnSummon(*target, action, *function, split.skillSplit->value);
      break;
    case SKILL_FUNCTION::DISPEL_DEBUFF:
    case SKILL_FUNCTION::DISPEL_BUFF:
      target->OnDispelBuff(kind == SKILL_FUNCTION::DISPEL_BUFF, Truncate(function->Param1));
      break;
    case SKILL_FUNCTION::SUMMON_KILL:
      // Only a unit with an owner dies here; others in the target list are left alone.
      if (target->owner) ArenaDie(*target);
      break;
    case SKILL_FUNCTION::RESURRECT:
      // Somebody may have taken his place since the skill began, or raised him already.
      if (!target->isCanResurrect()) return;
      if (auto battle = PreGameHandler::Inst())
        battle->ResurrectCharacter(*target, function->Param3, split);
      break;
    case SKILL_FUNCTION::VAMPIRIC_HEAL:
      return;
    default:
      // Takes the damage kinds. A blow that missed, met immunity or came too late returns false,
      // and then no target effect plays.
      if (!OnAdjustDamage(*target, action, false, split, 1)) return;
      break;
  }
  // In a chain the effect starts at the unit struck before, which is in the same list as the
  // target. A negative index means that it starts at the caster.
  const auto previous =
      split.prevCharIndex >= 0 ? UnitAt(isMine, split.prevCharIndex) : Ref<CharacterBase>(&caster);
  caster.AdjustSkillTargetEffectAndSound(
      *target, previous,
      caster.FindTargetEffectInfoIndex(split.ans->skillIndex, function->EffectSubjectNum));
}

void ArenaBattleHandler::AdjustTick(CharacterBase& target, const AggroActionData& action,
                                    int32_t idBuff, const ArenaBattleSplit& split) {
  // Ticks are decided when the buff is cast, so the target may be out of play when one comes due.
  // That is normal and isn't logged.
  if (!target.isPlayingGame) return;
  const auto buff = target.GetArenaBuffData(idBuff);
  const auto element = Datatable::dtBuffElement[split.idBuffElement];
  // The buff must still be on the target, since its stack count scales the tick.
  if (!buff || !element)
    return LogError(Logger::Write("ArenaBuffData", target.object()->name(), idBuff));
  // Sign 0 would count as damage here, but OnSimulateBuffElement makes no ticks for it.
  if (element->Sign < 1)
    OnAdjustDamage(target, action, true, split, buff->count);
  else
    OnAdjustHeal(target, action, *split.skillSplit, buff->count);
}

// Lets the other overload take the HP, then handles what follows a blow that landed: vampiric
// healing, condition skills, thorns and fatal points. Ticks pass isByBuff, which keeps them from
// waking condition skills.
bool ArenaBattleHandler::OnAdjustDamage(CharacterBase& target, const AggroActionData& action,
                                        bool isByBuff, const ArenaBattleSplit& split,
                                        int32_t stackCount) {
  if (!target.isPlayingGame) return false;
  auto& attacker = *CharacterBase::Of(action.character);
  const auto& result = *split.skillSplit;
  // The split holds the amount for one stack: a tick of 33 on 3 stacks takes 99.
  if (!OnAdjustDamage(target, action, isByBuff, result.type,
                      int64_t{stackCount} * Truncate(result.value)))
    return false;
  if (attacker.isPlayingGame && result.vampiric > 0) {
    // HP stops at the maximum, but the number shown is the full one: at 950 of 1000 HP a vampiric
    // value of 80 adds 50 and shows 80.
    const int64_t gain = std::min(result.vampiric, attacker.MaxHP - attacker.CurHP);
    attacker.ChangeHP(attacker.gameSlotIndex, gain, 0);
    BattleDisplay::Inst().ShowDamageNumber(attacker, DamageFontType::Heal,
                                           attacker.FontColor(false, true), result.vampiric);
  }
  const bool isCritical = Is(result.type, SkillSplitType::Critical);
  // Asked again because the blow may have killed the target.
  if (target.isPlayingGame) {
    if (!isByBuff) target.UpdateConditionSkill(SKILL_CONDITION::DAMAGED);
    if (!isByBuff && isCritical) target.UpdateConditionSkill(SKILL_CONDITION::CRITICAL_DAMAGED);
    target.StartHitEffect();
  }
  if (!isByBuff) {
    attacker.UpdateConditionSkill(SKILL_CONDITION::ATTACK);
    if (isCritical) attacker.UpdateConditionSkill(SKILL_CONDITION::CRITICAL_ATTACK);
  }
  if (const auto& thorn = result.thorn) {
    // isMyChar was written from the caster's side. If the skill is the opponent's, the comparison
    // turns it round, so both sides reach the same unit.
    const auto owner = UnitAt(split.ans->isMyCharacter() == thorn->isMyChar, thorn->charIndex);
    AggroActionData back;
    // Goes straight to the plain overload, so thorns can't wake further thorns. As isByBuff is
    // true, dodging them sets off no DODGE skill.
    if (owner && owner->GetAggroActionData(back, thorn->skillIndex))
      OnAdjustDamage(attacker, back, true, thorn->type, Truncate(thorn->value));
  }
  // The side that was struck gains the points: 1 for a blow, and with a FATAL_CHARGE of 250 it is
  // 1.25.
  Scene().AddFatalSkillPoint(
      target.gameCharType, 1 + target.statCalculator.childStatF(CHILD_STAT::FATAL_CHARGE) * 0.001f);
  return true;
}

// Takes the HP for blows, ticks and thorns alike. It returns true if the blow landed, even if it
// killed, so the caller still runs what follows.
bool ArenaBattleHandler::OnAdjustDamage(CharacterBase& target, const AggroActionData& action,
                                        bool isByBuff, int32_t type, int64_t damage) {
  if (!target.isPlayingGame) return false;
  if (Is(type, SkillSplitType::Immune)) {
    target.PlayImmune();
    return false;
  }
  auto& display = BattleDisplay::Inst();
  if (Is(type, SkillSplitType::Miss)) {
    display.ShowDamageMsgText(target, UITextEnum::BATTLE_PLAY_DAMAGE_MISS);
    if (!isByBuff) target.UpdateConditionSkill(SKILL_CONDITION::DODGE);
    return false;
  }
  auto& attacker = *action.character;
  int64_t left = std::max<int64_t>(damage, 0);
  // Needs to run before the loss is worked out, which uses what the shield lets through. With 100
  // damage, a shield taking 30 and 50 HP, left is 70 and loss is 50.
  const int64_t absorbed = target.CalcShield(left);
  target.RequestRemoveArenaBuffDatas();
  // Capped so that HP stops at 0, while the number on screen shows all of left.
  const int64_t loss = std::min(left, target.CurHP);
  target.ChangeHP(attacker.gameSlotIndex, -loss, left);
  const bool isCritical = Is(type, SkillSplitType::Critical);
  display.ShowDamageNumber(target,
                           isCritical ? DamageFontType::CriticalDamage : DamageFontType::Damage,
                           attacker.FontColor(isCritical, false), left);
  // Counts what the shield took as well as the HP lost, but no overkill: 30 + 50 = 80 in the
  // example above, times the rate, plus aggroAdd.
  target.OnAddAggro(attacker,
                    Truncate<int64_t>(action.aggroRate * static_cast<float>(absorbed + loss) +
                                      static_cast<float>(action.aggroAdd)));
  if (target.CurHP <= 0) ArenaDie(target);
  return true;
}

// Returns false only if the target is out of play. Healing at full HP still shows its number and
// counts as done.
bool ArenaBattleHandler::OnAdjustHeal(CharacterBase& target, const AggroActionData& action,
                                      const TarnSkillSplit& split, int32_t stackCount) {
  if (!target.isPlayingGame) return false;
  auto& healer = *action.character;
  const int64_t amount = int64_t{stackCount} * Truncate(split.value);
  const int64_t gain = std::min(amount, target.MaxHP - target.CurHP);
  target.ChangeHP(healer.gameSlotIndex, gain, 0);
  const bool isCritical = Is(split.type, SkillSplitType::Critical);
  BattleDisplay::Inst().ShowDamageNumber(
      target, isCritical ? DamageFontType::CriticalHeal : DamageFontType::Heal,
      healer.FontColor(isCritical, true), amount);
  // Based on the HP really gained, so healing beyond the maximum draws no more than aggroAdd.
  const int64_t aggro =
      action.aggroAdd + Truncate<int64_t>(action.aggroRate * static_cast<float>(gain));
  // All enemies of the healed unit still in play turn towards the healer, each by the full amount.
  for (const auto& enemy : BattleScene::Characters(Scene().GetCharacterList(target.enemyType)))
    if (enemy && enemy->isPlayingGame) enemy->OnAddAggro(healer, aggro);
  return true;
}

}  // namespace Tarn
