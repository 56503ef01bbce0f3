/*
 * Carries a buff or debuff on its target from the cast to its end, with its stat changes, states,
 * ticks, icons and effects. buffStackDatas holds one stack for a buff, the latest cast in front; a
 * stack holds a BuffData per cast, and a cast starts up to two elements. StartBuff is a routine
 * that lives as long as its cast: it starts the elements, waits frame by frame and undoes them.
 * Icon methods find a buff by its place in buffStackDatas, so they have to be called before that
 * list changes.
 */
#include <algorithm>
#include <limits>

#include "battle/BattleServices.h"
#include "battle/BuffData.h"
#include "battle/CharacterBase.h"
#include "battle/CharacterStateMachine.h"
#include "battle/SkillEffect.h"
#include "data/Lookup.h"
#include "data/character/BuffLookup.h"
#include "data/character/SkillTables.h"
#include "engine/Animator.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"
#include "framework/SafeMath.h"

namespace Tarn {

using Datatable::ActiveSkillFunction;
using ZU::Util::Truncate;

bool BasicBuffData::isPossibleDispel() const {
  auto row = Datatable::dtBuff[idBuff];
  return row && row->IsDispelled;
}

// ----- one cast, from its start to its end -----

Routine CharacterBase::StartBuff(Ref<CharacterBase> from, int32_t skillLv, int32_t skillIndex,
                                 DAMAGE_TYPE attackType, Row<ActiveSkillFunction> function,
                                 double atk) {
  auto row = Datatable::dtBuff[function->BuffID];
  if (!isPlayingGame || !row || IsBuffOn(ABNORMAL_STATE::EXILED)) co_return;
  const bool isBuff = function->Function == SKILL_FUNCTION::BUFF;
  // Counted before immunity is tested, so a debuff that is resisted still adds to the caster's
  // statistics.
  UpdateGameStat(from->characterIndex, isBuff ? GameStatType::BuffCount : GameStatType::DebuffCount,
                 1);
  if (!isBuff && IsImmune(attackType)) {
    PlayImmune();
    co_return;
  }

  const BuffCast cast{*row, *function, skillLv, skillIndex};
  // Auras and skills of limited time may give the same buff: each cast has its own end.
  const bool isAura = static_cast<bool>(from->GetSkillData(skillIndex, SKILL_USE::AURA));
  auto stack = FindBuffStack(row->ID);
  if (stack) {
    const auto count = static_cast<int32_t>(stack->buffDatas.size());
    ShowBuffIcon(row->ID, isBuff, std::min(count, row->MaxStack - 1));
    auto place = std::ranges::find(buffStackDatas, stack);
    std::rotate(buffStackDatas.begin(), place, place + 1);
    // A full stack gives up its oldest cast. With MaxStack 1 this leaves the stack empty for a
    // moment; the last argument keeps it in the list so that the new cast can join it.
    if (count >= row->MaxStack && count > 0)
      EndBuffData(stack, stack->buffDatas.back(), true, true);
    // Older casts start again with the level and parameters of the new one but keep their own
    // caster and attack value. This is skipped when the stack already had a cast in this frame.
    if (stack->startFrame != Time::Frame())
      for (size_t i = stack->buffDatas.size(); i-- > 0;) {
        const auto older = stack->buffDatas[i];
        EndBuffElements(*older, true);
        StartBuffElements(*older, cast);
      }
  } else {
    ShowBuffIcon(row->ID, isBuff, 0);
    stack = Rec<BuffStackData>::New();
    stack->idBuff = row->ID;
    stack->isBuff = isBuff;
    stack->isAura = isAura;
    buffStackDatas.insert(buffStackDatas.begin(), stack);
  }
  // Sets the end time for the whole stack, so older casts are prolonged too: with a duration of
  // 10, casts at 0 and 4 both end at 14.
  const auto data = StartBuffData(*stack, from, atk, cast);

  // A newer cast may push this one out; it has ended then.
  const auto isRunning = [&] { return std::ranges::count(stack->buffDatas, data) > 0; };
  bool isRemoved = false;
  // An aura has no end time; it lasts while caster and target live and the battle has no result.
  // If immunity left no elements, neither loop runs and the cast ends at once.
  if (isAura && !data->buffElementDatas.empty()) {
    while (data->from && !data->from->isDead && !isDead &&
           BattleScene::Inst().gameState() != GameState::Result) {
      co_await NextFrame();
      if (!isRunning()) co_return;
    }
    isRemoved = true;
  } else if (!data->buffElementDatas.empty()) {
    PlayBuffEffects(stack);
    // The end time is read anew on every turn because a later cast may have moved it.
    while (!isRemoved && Time::Now() < stack->endTime) {
      if (stack->isShow && !stack->isEnd && Time::Now() >= stack->endEffectTime)
        PlayBuffEndEffects(stack);
      co_await NextFrame();
      // Whoever pushed this cast out has already ended its elements and kept the icon, so nothing
      // may be undone a second time.
      if (!isRunning()) co_return;
      // Stays false when the time simply runs out. EndBuffData then leaves a tick routine alone,
      // so the last tick, due at the same moment as the end, can still arrive.
      isRemoved = data->isDispelled || isDead || IsShieldUsedUp(*data);
    }
  }
  // Passes the number of casts including this one: 1 removes the icon, 3 changes its number to 2.
  HideBuffIcon(row->ID, isBuff, static_cast<int32_t>(stack->buffDatas.size()));
  EndBuffData(stack, data, isRemoved, false);
}

Rec<BuffStackData> CharacterBase::FindBuffStack(int32_t idBuff) const {
  auto found = std::ranges::find(buffStackDatas, idBuff, [](auto& s) { return s->idBuff; });
  return found == buffStackDatas.end() ? nullptr : *found;
}

Rec<BuffData> CharacterBase::StartBuffData(BuffStackData& stack, const Ref<CharacterBase>& from,
                                           double atk, const BuffCast& cast) {
  constexpr double kEndEffectTime = 1;
  stack.startFrame = Time::Frame();
  stack.endTime = Time::Now() + cast.row.Duration;
  // The end effect begins one second before the end. Without one the time is set out of reach, so
  // the loop in StartBuff never plays it.
  stack.endEffectTime = GameObjectPool::GetPrefab(cast.row.EndEffect1) ||
                                GameObjectPool::GetPrefab(cast.row.EndEffect2)
                            ? stack.endTime - kEndEffectTime
                            : std::numeric_limits<double>::max();
  stack.isEnd = false;
  from->AdjustSkillTargetEffectAndSound(
      *this, from,
      from->FindTargetEffectInfoIndex(cast.skillIndex, cast.function.EffectSubjectNum));
  auto data = Rec<BuffData>::New();
  data->uid = NextUid();
  data->from = UnitHold(from);
  data->atk = atk;
  // New casts go in front, which makes the back of the list the oldest one.
  stack.buffDatas.insert(stack.buffDatas.begin(), data);
  StartBuffElements(*data, cast);
  ShowBuffText(stack.isBuff, *data);
  // Has to wait until ShowBuffText has named the immune elements. An empty list afterwards tells
  // StartBuff that nothing took hold.
  std::erase_if(data->buffElementDatas, [](auto& element) { return element->isImmune; });
  return data;
}

// The data is taken by value on purpose: StartBuff passes an element of stack->buffDatas itself,
// and the erase below would otherwise move things under the reference it compares with.
void CharacterBase::EndBuffData(const Rec<BuffStackData>& stack, Rec<BuffData> data,
                                bool isStopRoutine, bool isByMaxStack) {
  EndBuffElements(*data, isStopRoutine);
  std::erase(stack->buffDatas, data);
  if (!stack->buffDatas.empty() || isByMaxStack) return;
  if (stack->isShow) StopBuffEffect(*stack);
  std::erase(buffStackDatas, stack);
}

// Also takes the notice off the list.
bool CharacterBase::IsShieldUsedUp(const BuffData& data) {
  return std::ranges::any_of(data.buffElementDatas, [this](auto& element) {
    // Elements that last get a uid in StartBuffElement; the others are not looked up. Since the
    // notice is erased, a second call for the same shield returns false.
    return element->uid >= 0 && std::erase(uidRemoveBuffElements, element->uid) > 0;
  });
}

// ----- elements -----

void CharacterBase::StartBuffElements(BuffData& data, const BuffCast& cast) {
  const auto& f = cast.function;
  // The four parameters are split by element: the first takes Param1 and Param2, the second Param3
  // and Param4. An id without a row is passed over.
  StartBuffElement(data, cast, cast.row.ElementID1, f.Param1, f.Param2);
  StartBuffElement(data, cast, cast.row.ElementID2, f.Param3, f.Param4);
}

void CharacterBase::StartBuffElement(BuffData& data, const BuffCast& cast, int32_t id, float param1,
                                     float param2) {
  auto row = Datatable::dtBuffElement[id];
  if (!row || !data.from) return;
  auto element = Rec<BuffElementData>::New();
  element->idBuffElement = id;
  element->skillIndex = cast.skillIndex;
  element->from = data.from.unit();
  // Added before immunity is tested, so that an immune element can still appear in the text.
  // EndBuffElements skips it, as it never took effect.
  data.buffElementDatas.push_back(element);
  if (row->TypeGroup == BUFF_TYPE::ABNORMAL_STATE &&
      DatatableExtensions::IsImmuneAbnormalState(charData, row->Value)) {
    element->isImmune = true;
    return;
  }
  if (row->Time == BUFF_TIME::ONCE) {
    if (row->TypeGroup == BUFF_TYPE::ABNORMAL_STATE)
      StartBuffElementOnce(*element, row->Value, param1, param2);
    return;
  }
  element->param = CalcBuffElementParam(*row, data.atk, cast.skillLv, cast.count, param1, param2);
  if (row->Time == BUFF_TIME::TICK) {
    // Between two players they are told.
    if (BattleScene::Inst().isArenaRealBattle()) return;
    // The handle is kept so that EndBuffElements can stop the ticks when the cast is cut short.
    element->coroutine = StartRoutine(PlayBuffTicks(element, cast.row.Duration));
  } else if (row->Time == BUFF_TIME::CONT) {
    element->uid = NextUid();
    // The element is listed before it takes effect, because StartBuffElementCont has stats worked
    // out again and, for a stun, asks IsBuffOn.
    contBuffElementDatas[id].push_back(element);
    StartBuffElementCont(data.from.unit(), row->TypeGroup, row->Value);
  }
}

void CharacterBase::EndBuffElements(BuffData& data, bool isStopRoutine) {
  // The list is emptied before the work begins, so a second call for the same cast finds nothing
  // left to undo.
  for (const auto& element : std::exchange(data.buffElementDatas, {})) {
    auto row = Datatable::dtBuffElement[element->idBuffElement];
    if (!row || element->isImmune) continue;
    // Taken off before the stat is worked out again or IsBuffOn is asked below; otherwise the
    // ending element would still be in the list.
    if (element->uid >= 0) std::erase(contBuffElementDatas[element->idBuffElement], element);
    if (row->Time != BUFF_TIME::CONT) {
      if (!isStopRoutine || !element->coroutine.running()) continue;
      if (row->Time == BUFF_TIME::TICK)
        element->coroutine.Stop();
      else if (element->coroutine.state() == m_KnockbackRoutine.state())
        element->coroutine.Stop(), StopKnockback();
    } else if (row->TypeGroup == BUFF_TYPE::CHILD_STAT) {
      CalcChildStat(To<CHILD_STAT>(row->Value));
    } else if (row->TypeGroup == BUFF_TYPE::PARENT_STAT) {
      CalcParentStat(To<PARENT_STAT>(row->Value));
    } else if (row->TypeGroup == BUFF_TYPE::ABNORMAL_STATE && row->Value == ABNORMAL_STATE::STUN &&
               !IsBuffOn(ABNORMAL_STATE::STUN)) {
      LeaveAnyState(AnimState::Stun);
    }
  }
}

void CharacterBase::StartBuffElementOnce(BuffElementData& element, int32_t state, float time,
                                         float distance) {
  const auto from = Of(element.from);
  switch (To<ABNORMAL_STATE>(state)) {
    case ABNORMAL_STATE::PULLED:
      StartPulled(from, time, distance);
      // Keeps the routine that the pull has started, by which EndBuffElements later recognizes its
      // own movement.
      element.coroutine = m_KnockbackRoutine;
      return;
    case ABNORMAL_STATE::KNOCKBACK:
      Push(from, time, distance);
      element.coroutine = m_KnockbackRoutine;
      return;
    case ABNORMAL_STATE::DEADLYHIT:
      return OnDeadlyHit();
    default:
      return;
  }
}

void CharacterBase::StartBuffElementCont(const Ref<CharacterBase>& from, int32_t typeGroup,
                                         int32_t value) {
  if (typeGroup == BUFF_TYPE::CHILD_STAT) return CalcChildStat(To<CHILD_STAT>(value));
  if (typeGroup == BUFF_TYPE::PARENT_STAT) return CalcParentStat(To<PARENT_STAT>(value));
  if (typeGroup != BUFF_TYPE::ABNORMAL_STATE) return;
  switch (const auto state = To<ABNORMAL_STATE>(value)) {
    case ABNORMAL_STATE::UNABLE_SKILL:
    case ABNORMAL_STATE::UNABLE_SPELL:
    case ABNORMAL_STATE::UNABLE_NONSPELL:
      return StopSkillOf(state);
    case ABNORMAL_STATE::UNABLE_MOVE:
      return StopMove(false);
    case ABNORMAL_STATE::STUN:
      // Movement ends before the stun is prepared. CheckNextAnyState tests the buff and sets the
      // animator's flag.
      StopMove(false);
      return CheckNextAnyState();
    case ABNORMAL_STATE::PROVOKED:
      return StartBuffElementProvoked(*from);
    default:
      return;
  }
}

// Ends a skill in progress that the state forbids.
void CharacterBase::StopSkillOf(ABNORMAL_STATE state) {
  auto skill = GetCurActiveSkill(true);
  if (BattleScene::Inst().isArenaRealBattle() || curAnimState != AnimState::Skill || !skill) return;
  // UNABLE_SKILL spares the skill with index 0. The other two compare kinds: a spell is stopped by
  // UNABLE_SPELL, and a skill with IsSpell 0 by UNABLE_NONSPELL.
  const bool isForbidden = state == ABNORMAL_STATE::UNABLE_SKILL
                               ? m_CurSkillIndex != 0
                               : (skill->IsSpell != 0) == (state == ABNORMAL_STATE::UNABLE_SPELL);
  if (isForbidden && animator) animator->SetTrigger(AnimParam::Stop);
}

void CharacterBase::StartBuffElementProvoked(CharacterBase& from) {
  // The provoker trades places with the unit that leads in aggro: with 500 against 200, the
  // provoker gets 500 and the former leader 200. If the values are equal, nothing is swapped.
  if (auto* top = FindObjectiveByAggro(false); top && top != &from) {
    const int64_t highest = GetAggroValue(*top), own = GetAggroValue(from);
    if (own < highest) {
      OnSetAggro(from, highest);
      OnSetAggro(*top, own);
      UpdateGameStat(from.characterIndex, GameStatType::Aggro1Count, 1);
    }
  }
  // In a real arena battle the change of aggro is the whole effect; the rest, which picks a new
  // target, is left out.
  if (BattleScene::Inst().isArenaRealBattle()) return;
  if (curAnimState == AnimState::Idle) return TurnToNormalSkillObjective();
  auto skill = GetCurActiveSkill(curAnimState == AnimState::Skill);
  if (!skill) return;
  const auto kind = To<SKILL_OBJECTIVE>(skill->Objective);
  // A skill that has not hit yet can still change its target; after the first hit it keeps the one
  // it has.
  if (curAnimState == AnimState::Skill && m_SkillHitCount == 0) {
    RefindSkillObjective(kind);
    if (!skillObjective && animator) {
      // With no target left the skill is broken off, and the index is reset to -1. A unit that
      // targets itself has no need to turn.
      animator->SetTrigger(AnimParam::Stop);
      animator->SetInt(AnimParam::SkillIndex, -1);
    } else if (skillObjective.get() != this) {
      Turn(skillObjective);
    }
  } else if (curAnimState == AnimState::Run) {
    RefindSkillObjective(kind);
    Vector3 pos{0};
    // If the new target is out of range, the unit runs on to the place that CheckRange gives in
    // pos; if it is in range or there is none, it stops.
    if (skillObjective && !CheckRange(*skillObjective, skill->Range, pos))
      CheckMove(To<MoveType>(skill->MoveType), pos, RequestedSkill(), Of(skillObjective));
    else
      StopMove(false);
  }
}

Routine CharacterBase::PlayBuffTicks(Rec<BuffElementData> element, float duration) {
  auto row = Datatable::dtBuffElement[element->idBuffElement];
  // Ticks are played for current HP and its rate; any other element ends here without effect.
  if (row->TypeGroup != BUFF_TYPE::ETC_STAT ||
      (row->Value != ETC_STAT::CUR_HP && row->Value != ETC_STAT::CUR_HP_RATE))
    co_return;
  const bool isHPRate = row->Value == ETC_STAT::CUR_HP_RATE;
  const int32_t count = Truncate(duration);
  if (count <= 0) co_return;
  const auto step = Truncate<int64_t>(element->param / count);
  // The last tick takes what truncation left over, so the sum is exact: 100 over 3 seconds gives
  // 33, 33 and 100 - 66 = 34.
  const int64_t last = Truncate<int64_t>(element->param) - step * (count - 1);
  double next = Time::Now();
  for (int32_t i = 1; i <= count; ++i) {
    // The due time advances by whole seconds from the start rather than from the last wake-up, so
    // late frames don't add up. A tick that is already overdue follows without waiting.
    next += 1;
    if (next > Time::Now()) co_await WaitSeconds(next - Time::Now());
    if (!isPlayingGame || IsBuffOn(ABNORMAL_STATE::EXILED)) co_return;
    AggroActionData action;
    // The caster is asked again at every tick, and the ticks end for good once it is gone or has
    // no action data for the skill.
    if (!element->from || !element->from->GetAggroActionData(action, element->skillIndex))
      co_return;
    const auto amount = static_cast<double>(i == count ? last : step);
    action.attackPower = row->Sign > 0 ? amount : -amount;
    if (row->Sign > 0) OnAdjustHeal(action, isHPRate);
    if (row->Sign < 0) OnAdjustDamage(action, {.isByBuff = true, .isHPRate = isHPRate});
  }
}

// ----- dispelling and counting -----

void CharacterBase::OnDispelBuff(Row<ActiveSkillFunction> function) {
  // Casts are counted, not stacks, beginning with the latest: with Param1 at 2, a stack of three
  // loses its two newest. They are just marked here; the StartBuff routine of a timed cast sees
  // the mark after its next frame and cleans up.
  int32_t left = Truncate(function->Param1);
  for (const auto& stack : buffStackDatas) {
    if (stack->isBuff != (function->Function == SKILL_FUNCTION::DISPEL_BUFF) ||
        !stack->isPossibleDispel())
      continue;
    for (const auto& data : stack->buffDatas) {
      // A cast already marked in this frame doesn't use up the allowance.
      if (data->isDispelled) continue;
      if (left-- <= 0) return;
      data->isDispelled = true;
    }
  }
}

int32_t CharacterBase::GetBuffCount(bool isBuff, bool isIncludeAura,
                                    bool isIncludeStackCount) const {
  int32_t count = 0;
  for (const auto& stack : buffStackDatas)
    if (stack->isBuff == isBuff && (isIncludeAura || !stack->isAura))
      count += isIncludeStackCount ? stack->stackCount() : 1;
  return count;
}

// Counts within one kind, buffs or debuffs, which matches the order of the icons. GetBuffStackData
// is the reverse lookup.
int32_t CharacterBase::GetBuffIndex(int32_t idBuff, bool isBuff) const {
  int32_t index = 0;
  for (const auto& stack : buffStackDatas) {
    if (stack->isBuff != isBuff) continue;
    if (stack->idBuff == idBuff) return index;
    ++index;
  }
  return -1;
}

Rec<BuffStackData> CharacterBase::GetBuffStackData(int32_t index, bool isBuff) const {
  // The index goes down just for stacks of the asked kind, because the second test isn't reached
  // for the others. An index past the end gives null.
  for (const auto& stack : buffStackDatas)
    if (stack->isBuff == isBuff && index-- == 0) return stack;
  return {};
}

// ----- icons and texts -----

static constexpr int32_t kIcons = 3;  // that are shown of each kind

// The number is how many casts there were before this one, hence the 1 added below. For a unit
// that isn't isMyElite, an icon is added just for a new buff while fewer than three are present.
void CharacterBase::ShowBuffIcon(int32_t idBuff, bool isBuff, int32_t number) {
  auto& display = BattleDisplay::Inst();
  const int32_t index = GetBuffIndex(idBuff, isBuff), count = GetBuffCount(isBuff, true, false);
  if (!isMyElite) {
    if (index < 0 && count < kIcons) display.ShowBuffIcon(*this, isBuff);
    return;
  }
  if (index == 0) return display.ChangeBuffIconNumber(uiSlotIndex, isBuff, 0, number + 1);
  // A buff further back moves to the front, so its icon is taken from the old place and shown
  // again by the next call.
  if (index > 0) display.HideBuffIcon(uiSlotIndex, isBuff, index, count > kIcons);
  display.ShowBuffIcon(uiSlotIndex, isBuff, false, Datatable::dtBuff[idBuff]->Icon, number + 1);
}

void CharacterBase::HideBuffIcon(int32_t idBuff, bool isBuff, int32_t number) {
  auto& display = BattleDisplay::Inst();
  const int32_t index = GetBuffIndex(idBuff, isBuff), count = GetBuffCount(isBuff, true, false);
  if (index < 0) return;
  if (!isMyElite) {
    if (number == 1 && count <= kIcons) display.HideBuffIcon(*this, isBuff);
    return;
  }
  if (number != 1) return display.ChangeBuffIconNumber(uiSlotIndex, isBuff, index, number - 1);
  // The buff is still in the list at this point, so the number that remain is count - 1.
  display.HideBuffIcon(uiSlotIndex, isBuff, index, count - 1 > kIcons);
  if (index >= kIcons) return;
  // For the same reason index 3 is the first stack without an icon: with four buffs, losing one of
  // the first three brings the fourth into view.
  if (auto next = GetBuffStackData(kIcons, isBuff))
    display.ShowBuffIcon(uiSlotIndex, isBuff, true, Datatable::dtBuff[next->idBuff]->Icon,
                         next->stackCount());
}

void CharacterBase::ShowBuffText(bool isBuff, const BuffData& data) {
  std::string text;
  for (const auto& element : data.buffElementDatas)
    text += (text.empty() ? "" : "\n") + element->buffText();
  if (!data.buffElementDatas.empty())
    BattleDisplay::Inst().ShowBuffText(
        *this, isBuff ? BuffTextColorType::Buff : BuffTextColorType::Debuff, text);
}

// ----- effects -----

void CharacterBase::PlayBuffEffects(const Rec<BuffStackData>& stack) {
  const auto& row = *Datatable::dtBuff[stack->idBuff];
  // A recast starts the effects from the beginning, so those of the earlier cast are stopped
  // first. isShow must be true again before playing, as the callback in PlayBuffEffect goes on
  // just while it is set.
  if (stack->isShow) StopBuffEffect(*stack);
  stack->isShow = true;
  const auto play = [&](BuffEffectPlace place, const std::string& start, const std::string& loop,
                        int32_t layer, const std::string& symbol) {
    TakeBuffLayer(stack, layer);
    // With no start effect the loop plays straight away and nothing follows it; otherwise the
    // start plays first and hands over to the loop.
    PlayBuffEffect(stack, place, start.empty() ? loop : start, symbol, start.empty() ? "" : loop);
  };
  play(&BasicBuffData::effect1, row.StartEffect1, row.LoopEffect1, row.Layer1,
       row.IsSymbol ? row.Texture : "");
  play(&BasicBuffData::effect2, row.StartEffect2, row.LoopEffect2, row.Layer2, "");
}

// A layer shows one buff.
void CharacterBase::TakeBuffLayer(const Rec<BasicBuffData>& buff, int32_t layer) {
  // Layers of 0 or less are shared freely. A higher one is taken from the buff that holds it,
  // which loses both its effects but goes on working.
  if (layer <= 0) return;
  if (auto other = m_BuffLayerDatas[layer]; other && other != buff && other->isShow)
    StopBuffEffect(*other);
  m_BuffLayerDatas[layer] = buff;
}

void CharacterBase::PlayBuffEffect(const Rec<BasicBuffData>& buff, BuffEffectPlace place,
                                   const std::string& name, const std::string& symbol,
                                   const std::string& next) {
  // An empty name clears the place and ends the chain.
  auto effect = name.empty() ? nullptr : PlayEffect(*this, *this, {}, name, false, false);
  (*buff).*place = effect;
  if (!effect) return;
  if (auto material = GameObjectPool::GetPrefab(symbol).As<Material>())
    effect->ChangeSymbolMaterial(material);
  // When the effect is over, the next name is played without a successor, so the chain is at most
  // start and then loop. The callback holds the buff's record, which may have left buffStackDatas
  // by then.
  effect->SetCallback(Bound(this, [this, buff, place, symbol, next](SkillEffect&) {
    (*buff).*place = nullptr;
    if (buff->isShow) PlayBuffEffect(buff, place, next, symbol);
  }));
}

void CharacterBase::StopBuffEffect(BasicBuffData& buff) {
  // Cleared before the effects are stopped, so that a callback running meanwhile doesn't start the
  // next one.
  buff.isShow = false;
  for (auto* effect : {&buff.effect1, &buff.effect2})
    if (auto playing = std::exchange(*effect, nullptr)) playing->StopEffect();
  for (auto layer = m_BuffLayerDatas.begin(); layer != m_BuffLayerDatas.end(); ++layer)
    if (layer->second.get() == &buff) layer.value() = nullptr;
}

void CharacterBase::PlayBuffEndEffects(const Rec<BasicBuffData>& buff) {
  // Set at once, because StartBuff tests it every frame and would otherwise play the end effects
  // again. A new cast resets it in StartBuffData.
  buff->isEnd = true;
  const auto& row = *Datatable::dtBuff[buff->idBuff];
  const auto play = [&](BuffEffectPlace place, const std::string& name, const std::string& symbol) {
    // Where a buff has no end effect for this place, the running effect is left alone until
    // StopBuffEffect.
    if (!GameObjectPool::GetPrefab(name)) return;
    if (auto playing = (*buff).*place) playing->StopEffect();
    PlayBuffEffect(buff, place, name, symbol);
  };
  play(&BasicBuffData::effect1, row.EndEffect1, row.IsSymbol ? row.Texture : "");
  play(&BasicBuffData::effect2, row.EndEffect2, "");
}

}  // namespace Tarn
