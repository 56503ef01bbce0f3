/*
 * Works out what a hit or a heal does and carries it out on the unit that receives it.
 * OnAdjustDamage rolls for a miss, checks immunity, sends the amount from CalcDamage through
 * CalcShield into ChangeHP, and then deals with threat, death, life steal, triggered skills and
 * thorns. Heals take a shorter way through AddHP to the same ChangeHP. The numbers on screen show
 * the full amount, while statistics and threat go by what hit points and shield really took or
 * gained.
 */
#include <algorithm>
#include <cmath>

#include "battle/BattleUnit.h"
#include "data/Lookup.h"
#include "data/character/BattleLookup.h"
#include "data/character/BuffLookup.h"
#include "data/character/CharacterTables.h"
#include "engine/Random.h"
#include "framework/SafeMath.h"

namespace Tarn {

using ZU::Util::Truncate;

namespace {

// Stats count in thousandths: 250 is a quarter.
constexpr float kPerMille = 0.001f;

// Damage of other types can't miss, be critical, meet defence or set off thorns.
bool IsTyped(DAMAGE_TYPE type) {
  return type == DAMAGE_TYPE::PHYSICAL_DAMAGE || type == DAMAGE_TYPE::MAGICAL_DAMAGE;
}

// Whether something comes to pass that fails with the given chance.
bool Roll(float failure) { return Random::Range(0, 1) >= std::clamp(failure, 0.f, 1.f); }

double CriticalFactor(const StatCalculator& stats, DAMAGE_TYPE type) {
  // A critical is at least double: a stat of 500 gives 2.5, and a negative one still 2.
  return 2 + std::max(stats.childStat(CHILD_STAT::PHYSICAL_CRITICAL_DAMAGE, type) * 0.001, 0.);
}

const std::vector<int32_t>& ElementsOf(ABNORMAL_STATE state) {
  return Datatable::GetBuffElementIDs(BUFF_TYPE::ABNORMAL_STATE, ToInt(state));
}

// Debuffs can take more of an attack than there is. Hits must not heal then, nor heals hurt.
double PowerOf(const AggroActionData& action) { return std::max(action.attackPower, 0.); }

// The threat of so many hit points.
int64_t AggroOf(const AggroActionData& action, int64_t hp) {
  // A rate of 1.5 and an addition of 20 make 170 of 100 hit points. The addition counts even when
  // no hit points changed.
  return Truncate<int64_t>(action.aggroRate * static_cast<float>(hp) +
                           static_cast<float>(action.aggroAdd));
}

}  // namespace

bool BattleUnit::IsBuffOn(ABNORMAL_STATE state) const {
  // The qualified name reaches the free function; the plain one would find this member.
  return Tarn::IsBuffOn(contBuffElementDatas, BUFF_TYPE::ABNORMAL_STATE, ToInt(state));
}

DamageFontColorType BattleUnit::FontColor(bool isCritical, bool isHeal) const {
  using enum DamageFontColorType;
  const bool isMine = gameCharType == GameCharacterType::MyCharacter;
  // Tested before isHeal, so a critical heal has the colour of a critical.
  if (isCritical) return isMine ? MyCritical : EnemyCritical;
  if (isHeal) return isMine ? MyHeal : EnemyHeal;
  return isMine ? MyDamage : EnemyDamage;
}

// ----- amounts -----

bool BattleUnit::IsMiss(const AggroActionData& action) const {
  if (!IsTyped(action.attackType)) return false;
  const float hit =
      action.character->statCalculator.childStatF(CHILD_STAT::HIT_RATE, action.attackType);
  const float dodge = statCalculator.childStatF(CHILD_STAT::DODGE, action.attackType);
  // The roll is for the miss, so its failure is the hit: 50 against a dodge of 250 gives 0.8, a
  // miss in one of five. If dodge doesn't exceed the hit rate, the failure is clamped to 1.
  return Roll(1 + (hit - dodge) * kPerMille);
}

bool BattleUnit::IsImmune(DAMAGE_TYPE type) const {
  return IsBuffOn(ABNORMAL_STATE::IMMUNE) ||
         (type == DAMAGE_TYPE::MAGICAL_DAMAGE && IsBuffOn(ABNORMAL_STATE::IMMUNE_MAGICAL)) ||
         (type == DAMAGE_TYPE::PHYSICAL_DAMAGE && IsBuffOn(ABNORMAL_STATE::IMMUNE_PHYSICAL));
}

BattleUnit::Damage BattleUnit::CalcDamage(const AggroActionData& action, bool isHPRate) const {
  Damage damage;
  // The power is already the final amount, so criticals, defence and amplification are left out
  // and defDamage stays 0.
  if (isHPRate) {
    damage.value = Truncate<int64_t>(PowerOf(action));
    return damage;
  }
  const BattleUnit& source = *action.character;
  const auto& attacker = source.statCalculator;
  const auto& defender = statCalculator;
  const DAMAGE_TYPE type = action.attackType;
  double critical = 1, defence = 0;
  if (IsTyped(type)) {
    // The defender's mastery lowers the chance: 300 against 100 leaves 20 percent.
    damage.isCritical = Roll(1 - (attacker.childStatF(CHILD_STAT::PHYSICAL_CRITICAL_CHANCE, type) -
                                  defender.childStatF(CHILD_STAT::DEF_MASTERY)) *
                                     kPerMille);
    if (damage.isCritical) critical = CriticalFactor(attacker, type);
    damage.isIgnoreDef =
        Roll(1 - attacker.childStatF(CHILD_STAT::IGNORE_PHYSICAL_DEF, type) * kPerMille);
    const double points = defender.childStat(CHILD_STAT::PHYSICAL_DEF, type);
    // Defence has diminishing returns: 1000 points against an attacker of level 2 stop 1000 /
    // (1000 + 1000), or half. Points of 0 or less are left out, so that they can't raise the
    // damage.
    if (!damage.isIgnoreDef && points > 0) defence = points / (points + attacker.lv() * 500.);
  }
  // Stats of one unit add up, and the sums of the two units multiply: 200 dealt and 100 taken give
  // 1.2 * 1.1 = 1.32.
  const double dealt = attacker.childStat(CHILD_STAT::DAMAGE_AMPLIFY) +
                       attacker.childStat(CHILD_STAT::PHYSICAL_DAMAGE_AMPLIFY, type);
  const double taken = defender.childStat(CHILD_STAT::DAMAGED_AMPLIFY) +
                       defender.childStat(CHILD_STAT::PHYSICAL_DAMAGED_AMPLIFY, type);
  const double amplified =
      (1 + dealt * 0.001) * source.worldBossDamageAmplify * (1 + taken * 0.001);
  const double evolved = (1 + attacker.childStat(CHILD_STAT::EVO_DAMAGE) * 0.001) *
                         (1 + defender.childStat(CHILD_STAT::EVO_DAMAGED) * 0.001);
  // Each is clamped on its own, since two negative factors would multiply to a positive one.
  const double factor = critical * std::max(amplified, 0.) * std::max(evolved, 0.);
  damage.value = Truncate<int64_t>(factor * (1 - defence) * PowerOf(action));
  // What the hit would have done without defence, less what it does: a power of 200 with a factor
  // of 1.5 and a defence of 0.25 gives a value of 225 and a defDamage of 75.
  damage.defDamage = Truncate<int64_t>(PowerOf(action) * factor) - damage.value;
  return damage;
}

BattleUnit::Heal BattleUnit::CalcHeal(const AggroActionData& action, bool isHPRate) const {
  if (isHPRate) return {Truncate<int64_t>(PowerOf(action))};
  const auto& healer = action.character->statCalculator;
  const DAMAGE_TYPE type = action.attackType;
  // Unlike for damage, the receiver's DEF_MASTERY doesn't lower this chance.
  const bool isCritical =
      IsTyped(type) &&
      Roll(1 - healer.childStatF(CHILD_STAT::PHYSICAL_CRITICAL_CHANCE, type) * kPerMille);
  const float factor =
      (1 + healer.childStatF(CHILD_STAT::PHYSICAL_DAMAGE_AMPLIFY, type) * kPerMille) *
      (1 + statCalculator.childStatF(CHILD_STAT::HEALED_AMPLIFY) * kPerMille) *
      (1 + healer.childStatF(CHILD_STAT::EVO_HEAL) * kPerMille);
  return {Truncate<int64_t>(std::max(factor, 0.f) *
                            (isCritical ? CriticalFactor(healer, type) : 1) * PowerOf(action)),
          isCritical};
}

int64_t BattleUnit::CalcVampiric(const AggroActionData& action, int64_t damage) {
  const auto& source = action.character->statCalculator;
  // With VAMPIRIC 100 and HEALED_AMPLIFY 200, 500 damage gives 50 * 1.2 = 60.
  return Truncate<int64_t>(source.childStat(CHILD_STAT::VAMPIRIC) * 0.001 *
                           static_cast<double>(damage) *
                           (1 + source.childStat(CHILD_STAT::HEALED_AMPLIFY) * 0.001));
}

int64_t BattleUnit::CalcVampiricHeal(const AggroActionData& action) const {
  // The rate is that of the unit being healed; -400 leaves 60 percent, and the result never goes
  // below 0.
  return Truncate<int64_t>(
      std::max(1 + statCalculator.childStat(CHILD_STAT::VAMPIRIC_HEALED_RATE) * 0.001, 0.) *
      PowerOf(action));
}

int64_t BattleUnit::CalcShield(int64_t& damage) {
  if (damage <= 0) return 0;
  for (int32_t id : ElementsOf(ABNORMAL_STATE::SHIELD)) {
    const auto& running = Datatable::GetDict(contBuffElementDatas, id);
    if (running.empty()) continue;
    BuffElementData& shield = *running.front();
    const auto strength = Truncate<int64_t>(shield.param);
    // A shield stops the whole hit even when it is weaker: with 30 left against 100, 30 is
    // returned and the damage becomes 0. Only the first running shield is used.
    const int64_t absorbed = std::min(damage, strength);
    // Has to come before the damage is set to 0, as it needs the original amount.
    shield.param = damage < strength ? shield.param - static_cast<double>(damage) : 0;
    damage = 0;
    if (shield.param <= 0) OnShieldUsedUp(shield);
    ShowDamageMsgText(UITextEnum::BATTLE_PLAY_ABSORB);
    return absorbed;
  }
  return 0;
}

void BattleUnit::OnShieldUsedUp(const BuffElementData& shield) {
  // The buff is only marked here and ends with its next step, so the lists of running elements
  // aren't changed under a caller. A shield may be reported again before that, hence the search.
  if (std::ranges::find(uidRemoveBuffElements, shield.uid) == uidRemoveBuffElements.end())
    uidRemoveBuffElements.push_back(shield.uid);
}

double BattleUnit::CalcBuffElementParam(const Datatable::BuffElement& element, double atk,
                                        int32_t skillLv, int32_t count, float buffParam1,
                                        float buffParam2) const {
  // Level 3 with parameters 10 and 2, two stacks and a Sign of -1 gives (2 * 2 + 10) * -2 = -28.
  const double base = (static_cast<float>(skillLv - 1) * buffParam2 + buffParam1) *
                      static_cast<float>(element.Sign * count);
  if (element.TypeGroup == BUFF_TYPE::ETC_STAT) {
    if (element.Value == ETC_STAT::CUR_HP) return base * atk;
    // A share of this unit's own MaxHP; the attack plays no part.
    if (element.Value == ETC_STAT::CUR_HP_RATE) return base * static_cast<double>(MaxHP);
  }
  if (element.TypeGroup == BUFF_TYPE::ABNORMAL_STATE) {
    // Whole points, as CalcShield counts a shield's strength in whole points too.
    if (element.Value == ABNORMAL_STATE::SHIELD) return std::floor(base * atk);
    if (element.Value == ABNORMAL_STATE::THORNS_PHYSICAL ||
        element.Value == ABNORMAL_STATE::THORNS_MAGICAL)
      return base * atk;
  }
  return base;
}

// ----- hits -----

void BattleUnit::PlayImmune() {
  ShowDamageMsgText(UITextEnum::BATTLE_PLAY_IMMUNE);
  // An immune unit sets off its DODGE skills even when the hit came from a buff, which a miss
  // doesn't do.
  UpdateConditionSkill(SKILL_CONDITION::DODGE);
}

void BattleUnit::OnDeadlyHit() {
  // A unit that already flinches isn't made to start again.
  if (!isDamageImmunity && curAnimState != AnimState::Damage &&
      gameTime() > deadlyHitImmunityEndTime)
    PlayDamageAnimation();
}

bool BattleUnit::OnAdjustDamage(const AggroActionData& action, HitKind kind) {
  if (!isPlayingGame || !action.character) return false;
  BattleUnit& source = *action.character;
  const DAMAGE_TYPE type = action.attackType;  // what follows may refill the action
  const int32_t from = source.characterIndex, to = characterIndex;

  // Attempts are counted before the miss is rolled, and HitCount before immunity is checked, so an
  // immune unit was still hit.
  UpdateGameStat(from, GameStatType::DamageCount, 1);
  UpdateGameStat(to, GameStatType::DamagedCount, 1);
  if (IsMiss(action)) {
    ShowDamageMsgText(UITextEnum::BATTLE_PLAY_DAMAGE_MISS);
    if (!kind.isByBuff) UpdateConditionSkill(SKILL_CONDITION::DODGE);
    UpdateGameStat(to, GameStatType::DodgeCount, 1);
    return false;
  }
  UpdateGameStat(from, GameStatType::HitCount, 1);
  if (IsImmune(type)) {
    PlayImmune();
    return false;
  }

  const Damage damage = CalcDamage(action, kind.isHPRate);
  if (damage.isCritical) {
    UpdateGameStat(from, GameStatType::CriticalDamageCount, 1);
    UpdateGameStat(to, GameStatType::CriticalDamagedCount, 1);
  }
  if (damage.isIgnoreDef) UpdateGameStat(from, GameStatType::IgnoreDefCount, 1);
  UpdateGameStat(to, GameStatType::DefDamage, damage.defDamage);

  int64_t left = damage.value;
  const int64_t absorbed = CalcShield(left);
  // With 30 hit points left, a hit of 100 applies 30; the listeners of ChangeHP and the number on
  // screen still get 100.
  const int64_t applied = std::min(left, CurHP);
  ChangeHP(source.gameSlotIndex, -applied, left);
  if (!kind.isByBuff) source.damageForVampiricHeal += applied;
  if (left > 0)
    ShowDamageNumber(damage.isCritical ? DamageFontType::CriticalDamage : DamageFontType::Damage,
                     source.FontColor(damage.isCritical, false), left);
  // What the shield took counts as dealt, so hitting a shielded unit still earns threat and
  // statistics.
  const int64_t total = applied + absorbed;
  UpdateGameStat(from, GameStatType::Damage, total);
  UpdateGameStat(from, GameStatType::NormalSkillDamage, action.skillIndex, total);
  UpdateGameStat(to, GameStatType::Damaged, total);
  if (IsTyped(type))
    UpdateGameStat(from,
                   type == DAMAGE_TYPE::PHYSICAL_DAMAGE ? GameStatType::PhysicalDamage
                                                        : GameStatType::MagicalDamage,
                   total);
  // Must come before Die, since OnAddAggro ignores a unit that no longer plays.
  OnAddAggro(source, AggroOf(action, total));

  // A death counts as a kill unless a summon died. A survivor flinches when it loses a tenth of
  // its MaxHP, so 100 of 1000 is enough; what a shield took doesn't count towards that.
  if (CurHP <= 0) {
    Die();
    if (!owner) UpdateGameStat(from, GameStatType::Kill, 1);
  } else if (static_cast<float>(applied) >= 0.1f * static_cast<float>(MaxHP)) {
    OnDeadlyHit();
  }

  // Life is stolen from lost hit points only, not from what the shield took. An attacker that no
  // longer plays gets nothing, nor do thorns or amounts given as hit points.
  if (source.isPlayingGame && !kind.isHPRate && !kind.isThorns)
    if (const int64_t stolen = CalcVampiric(action, applied); stolen > 0) {
      const int64_t healed = source.AddHP(source, stolen);
      source.ShowDamageNumber(DamageFontType::Heal, source.FontColor(false, true), stolen);
      UpdateGameStat(from, GameStatType::Heal, healed);
      UpdateGameStat(from, GameStatType::Healed, healed);
    }

  // Asked again, because the hit may have killed the unit since the check at the top.
  if (isPlayingGame) {
    if (!kind.isByBuff) {
      UpdateConditionSkill(SKILL_CONDITION::DAMAGED);
      if (damage.isCritical) UpdateConditionSkill(SKILL_CONDITION::CRITICAL_DAMAGED);
    }
    StartHitEffect();
  }
  if (!kind.isByBuff) {
    source.UpdateConditionSkill(SKILL_CONDITION::ATTACK);
    if (damage.isCritical) source.UpdateConditionSkill(SKILL_CONDITION::CRITICAL_ATTACK);
    // Reflected hits are marked as coming from a buff and so never get here; otherwise two units
    // with thorns would strike each other without end.
    ReflectDamage(source, type);
  }
  // The point goes to the side that was hit: a FATAL_CHARGE of 200 makes it 1.2. Misses and immune
  // hits have returned earlier and give none.
  AddFatalSkillPoint(gameCharType,
                     1 + statCalculator.childStatF(CHILD_STAT::FATAL_CHARGE) * kPerMille);
  return true;
}

void BattleUnit::ReflectDamage(BattleUnit& source, DAMAGE_TYPE type) {
  // Hits from its own side aren't reflected.
  if (!IsTyped(type) || source.gameCharType == colleagueType) return;
  const auto state = type == DAMAGE_TYPE::PHYSICAL_DAMAGE ? ABNORMAL_STATE::THORNS_PHYSICAL
                                                          : ABNORMAL_STATE::THORNS_MAGICAL;
  // Collected first, because the hits below can set off skills that change the running buffs.
  std::vector<Rec<BuffElementData>> thorns;
  for (int32_t id : ElementsOf(state))
    for (const auto& element : Datatable::GetDict(contBuffElementDatas, id))
      thorns.push_back(element);
  for (const auto& thorn : thorns) {
    AggroActionData reflected;  // its owner may be in the middle of a skill
    // The reflected hit belongs to whoever gave the thorns, which need not be this unit. The power
    // is set afterwards, since the call fills in all but that.
    if (!thorn->from || !thorn->from->GetAggroActionData(reflected, thorn->skillIndex)) continue;
    reflected.attackPower = thorn->param;
    source.OnAdjustDamage(reflected, {.isByBuff = true, .isThorns = true});
  }
}

// ----- heals -----

int64_t BattleUnit::AddHP(BattleUnit& healer, int64_t heal) {
  // At 950 of 1000 hit points a heal of 100 adds 50.
  const int64_t added = std::min(heal, MaxHP - CurHP);
  ChangeHP(healer.gameSlotIndex, added, 0);
  return added;
}

bool BattleUnit::OnAdjustHeal(const AggroActionData& action, bool isHPRate) {
  if (!isPlayingGame || !action.character) return false;
  BattleUnit& healer = *action.character;
  UpdateGameStat(healer.characterIndex, GameStatType::HealCount, 1);
  UpdateGameStat(characterIndex, GameStatType::HealedCount, 1);
  const Heal heal = CalcHeal(action, isHPRate);
  if (heal.isCritical) UpdateGameStat(healer.characterIndex, GameStatType::CriticalHealCount, 1);
  const int64_t added = AddHP(healer, heal.value);
  ShowDamageNumber(heal.isCritical ? DamageFontType::CriticalHeal : DamageFontType::Heal,
                   healer.FontColor(heal.isCritical, true), heal.value);
  UpdateGameStat(healer.characterIndex, GameStatType::Heal, added);
  UpdateGameStat(healer.characterIndex, GameStatType::NormalSkillHeal, action.skillIndex, added);
  UpdateGameStat(characterIndex, GameStatType::Healed, added);
  // Enemies get angry at the healer, not at the healed unit, and only for what was really added.
  // Healing a full unit still earns the flat addition.
  for (auto* enemy : PlayingUnits(enemyType)) enemy->OnAddAggro(healer, AggroOf(action, added));
  return true;
}

// Can't be critical and, unlike OnAdjustHeal, makes no enemy angry.
bool BattleUnit::OnAdjustVampiricHeal(const AggroActionData& action) {
  if (!isPlayingGame || !action.character) return false;
  BattleUnit& healer = *action.character;
  UpdateGameStat(healer.characterIndex, GameStatType::HealCount, 1);
  UpdateGameStat(characterIndex, GameStatType::HealedCount, 1);
  const int64_t heal = CalcVampiricHeal(action);
  const int64_t added = AddHP(healer, heal);
  ShowDamageNumber(DamageFontType::Heal, healer.FontColor(false, true), heal);
  UpdateGameStat(healer.characterIndex, GameStatType::Heal, added);
  UpdateGameStat(healer.characterIndex, GameStatType::NormalSkillHeal, action.skillIndex, added);
  UpdateGameStat(characterIndex, GameStatType::Healed, added);
  return true;
}

// ----- hit points -----

void BattleUnit::ChangeHP(int32_t slot, int64_t delta, int64_t damage) {
  // Losses are negative in delta and positive for the listeners, who are called while CurHP still
  // has its old value.
  updateDamageAction(slot, -delta, damage);
  // Heals lower the total again and can take it below 0, which totalDamage() hides.
  totalDamage_ -= delta;
  CurHP += delta;
  CallUpdateHPAction();
}

// Leaves the total damage alone and doesn't call updateDamageAction, unlike ChangeHP.
void BattleUnit::SetCurHP(int64_t hp) {
  CurHP = hp;
  CallUpdateHPAction();
}

float BattleUnit::hpPercent() const {
  return ZU::Util::Ratio(static_cast<double>(CurHP), static_cast<double>(MaxHP));
}

float BattleUnit::GetTotalDamagePercent() const {
  const auto before = statCalculator.GetHPInfo(initHP);
  const auto now = statCalculator.GetHPInfo(initHP - totalDamage());
  // Whole bars and the rest of a bar are compared together: from 5 bars and 0.2 to 3 bars and 0.7
  // is 2 - 0.5 = 1.5.
  return std::max(
      static_cast<float>(before.multiplier - now.multiplier) + before.hpPercent - now.hpPercent,
      0.f);
}

// ----- stats -----

void BattleUnit::CalcParentStat(PARENT_STAT stat) {
  // The parent goes first, as the children that share in it are worked out from it.
  statCalculator.CalcParentStat(stat);
  for (const auto& share : Datatable::GetDict(*Datatable::dtParentDistByParent, stat))
    CalcChildStat(To<CHILD_STAT>(share->Child));
}

void BattleUnit::CalcChildStat(CHILD_STAT stat) {
  statCalculator.CalcChildStat(stat);
  CalcChildStatAfter(stat);
}

float BattleUnit::MoveSpeed() const {
  // A speed of 4 with a stat of 250 gives 5; without charData the unit stands still.
  return (charData ? charData->MoveSpeed : 0) *
         (1 + statCalculator.childStatF(CHILD_STAT::MOVE_SPEED) * kPerMille);
}

void BattleUnit::CalcChildStatAfter(CHILD_STAT stat) {
  switch (stat) {
    case CHILD_STAT::ANIM_SPEED:
      return ChangeAnimSpeed();
    case CHILD_STAT::MOVE_SPEED:
      return ChangeMoveSpeed(MoveSpeed());
    case CHILD_STAT::COOLTIME:
    case CHILD_STAT::TOUCH_COOLTIME:
      // The inverse, so a cooldown factor of 0.5 charges twice as fast. Either of the two stats
      // leads to the same new rate.
      touchChargeTimeRate = 1 / statCalculator.cooltimeStat(SKILL_TYPE::TOUCH_SKILL);
      return;
    default:
      return;
  }
}

}  // namespace Tarn
