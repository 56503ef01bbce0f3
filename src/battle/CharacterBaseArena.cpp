// Battles between two players: what units do on both sides, and buffs that begin, tick and end at
// the same time for both.
#include <algorithm>
#include <limits>

#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "battle/CharacterStateMachine.h"
#include "battle/scene/ArenaBattleData.h"
#include "data/character/BuffTables.h"
#include "data/character/SkillTables.h"
#include "engine/Animator.h"
#include "engine/Navigation.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"

namespace Tarn {

using Datatable::ActiveSkillFunction;

void CharacterBase::StartMove(MoveType moveType, Vector3 pos, int32_t skillIndex) {
  if (!nvAgent || !nvAgent->enabled()) return;
  const bool isOwnSkill = skillIndex >= 0 && gameCharType == GameCharacterType::MyCharacter;
  // It goes there all the same when it has dropped the skill meanwhile.
  if (isOwnSkill && skillIndex != m_ToldSkill && moveType != MoveType::Warp)
    return Move(pos, moveType == MoveType::Rush);
  // The told skill is used up here, so a second order with the same index ends in the plain move
  // above, unless it is a warp.
  if (isOwnSkill) m_ToldSkill = -1;
  if (skillIndex >= 0 && animator) animator->SetInt(AnimParam::SkillIndex, skillIndex);
  m_StartSkillTime = Time::Now();
  if (!SetMove(moveType, pos) || !isOwnSkill) return;
  nextActionType = NextActionType::Skill;
  CheckNextActionWhenMoveFinished();
}

Rec<ArenaBuffData> CharacterBase::GetArenaBuffData(int32_t idBuff) const {
  return FindBuffStack(idBuff).As<ArenaBuffData>();
}

// Keeps a single record with a count for a buff, where StartBuff with a caster keeps a BuffData
// for every cast. A recast restarts the time even when the count is already at MaxStack.
void CharacterBase::OnAdjustBuff(const AggroActionData& action, Row<ActiveSkillFunction> function,
                                 const ArenaBattleSplit& split) {
  const auto row = Datatable::dtBuff[function->BuffID];
  if (!isPlayingGame || !row || !action.character) return;
  const bool isBuff = function->Function == SKILL_FUNCTION::BUFF;
  if (!isBuff && IsImmune(action.attackType)) return PlayImmune();
  auto buff = GetArenaBuffData(row->ID);
  if (buff) {
    // Must run before the order and the count change: ShowBuffIcon looks up the old place and adds
    // 1 to the number. With MaxStack 3, counts of 1, 2 and 3 show 2, 3 and 3.
    ShowBuffIcon(row->ID, isBuff, std::min(buff->count, row->MaxStack - 1));
    auto place = std::ranges::find(buffStackDatas, Rec<BuffStackData>(buff));
    // Brings the stack to the front and keeps the others in their order.
    std::rotate(buffStackDatas.begin(), place, place + 1);
    if (buff->count < row->MaxStack) ++buff->count;
  } else {
    ShowBuffIcon(row->ID, isBuff, 0);
    buff = Rec<ArenaBuffData>::New();
    buff->idBuff = row->ID;
    buff->isBuff = isBuff;
    buff->isAura =
        static_cast<bool>(Of(action.character)->GetSkillData(action.skillIndex, SKILL_USE::AURA));
    buff->target = this;
    buff->buffDatas = {Rec<BuffData>::New()};
    buffStackDatas.insert(buffStackDatas.begin(), buff);
    ArenaLink::Inst().AddBuffData(buff);
  }
  StartBuff(buff, action, function, split);
}

void CharacterBase::StartBuff(const Rec<ArenaBuffData>& buff, const AggroActionData& action,
                              Row<ActiveSkillFunction> function, const ArenaBattleSplit& split) {
  const auto& row = *Datatable::dtBuff[buff->idBuff];
  const Ref<CharacterBase> from = Of(action.character);
  const auto& scene = BattleScene::Inst();
  const bool hasEndEffect =
      GameObjectPool::GetPrefab(row.EndEffect1) || GameObjectPool::GetPrefab(row.EndEffect2);
  buff->serverEndTime = split.resultTime + scene.ServerMillis(row.Duration);
  // Without an end effect this is the largest value there is, a time that never comes.
  buff->serverEndEffectTime = hasEndEffect ? buff->serverEndTime - scene.ServerMillis(1)
                                           : std::numeric_limits<int64_t>::max();
  buff->isEnd = false;
  buff->function = function;
  buff->skillLv = action.skillLv;
  // Takes over the ticks of the new cast and marks those of the previous one, so that whoever
  // still holds them can tell they no longer count.
  for (const auto& tick : std::exchange(buff->buffResults, split.buffResults))
    tick->isRemoved = true;

  BuffData& data = *buff->buffDatas.front();
  // The one BuffData is used again for each cast, so its old elements must end before new ones are
  // added, or both would count.
  EndBuffElements(data, true);
  data.from = UnitHold(from);
  data.atk = split.skillSplit->value;
  from->AdjustSkillTargetEffectAndSound(
      *this, {}, from->FindTargetEffectInfoIndex(action.skillIndex, function->EffectSubjectNum));
  StartBuffElements(data, {row, *function, action.skillLv, action.skillIndex, buff->count});
  ShowBuffText(buff->isBuff, data);
  // Elements the unit is immune to stay in the list until their text has been shown.
  std::erase_if(data.buffElementDatas, [](auto& element) { return element->isImmune; });
  if (!data.buffElementDatas.empty() && !buff->isAura) PlayBuffEffects(buff);
}

// Lasting changes of stats follow the number of casts.
void CharacterBase::ChangeBuffStack(const ArenaBuffData& buff) {
  const auto& row = *Datatable::dtBuff[buff.idBuff];
  const auto& f = *buff.function;
  const BuffData& data = *buff.buffDatas.front();
  for (const auto& element : data.buffElementDatas) {
    const auto kind = Datatable::dtBuffElement[element->idBuffElement];
    if (!kind || kind->Time != BUFF_TIME::CONT ||
        (kind->TypeGroup != BUFF_TYPE::PARENT_STAT && kind->TypeGroup != BUFF_TYPE::CHILD_STAT))
      continue;
    const bool isFirst = element->idBuffElement == row.ElementID1;
    // The record is changed in place, and contBuffElementDatas lists the same one. This must come
    // before StartBuffElementCont, which has the stat worked out again.
    element->param =
        CalcBuffElementParam(*kind, data.atk, buff.skillLv, buff.count,
                             isFirst ? f.Param1 : f.Param3, isFirst ? f.Param2 : f.Param4);
    StartBuffElementCont(data.from.unit(), kind->TypeGroup, kind->Value);
  }
}

void CharacterBase::OnDispelBuff(bool isBuff, int32_t count) {
  if (!isPlayingGame) return;
  std::vector<Rec<ArenaBuffData>> ended;
  for (const auto& stack : buffStackDatas) {
    const auto buff = stack.As<ArenaBuffData>();
    if (count <= 0) break;
    if (!buff || buff->isBuff != isBuff || !buff->isPossibleDispel()) continue;
    // To take 3 from buffs with counts of 2 and 4, the first loses 2 and ends, and the second
    // loses 1 and goes on with 3.
    const int32_t taken = std::min(buff->count, count);
    count -= taken;
    buff->count -= taken;
    if (buff->count > 0) {
      ChangeBuffStack(*buff);
      HideBuffIcon(buff->idBuff, isBuff, buff->count + 1);  // shows one less
    } else {
      ended.push_back(buff);
    }
  }
  // Ended buffs are gathered first, because ending one through EndBuff erases it from the list
  // that the loop above walks.
  for (const auto& buff : ended) ArenaLink::Inst().RemoveBuffData(buff);
}

// Of shields that are used up.
void CharacterBase::RequestRemoveArenaBuffDatas() {
  // Walks a copy, since a removal may change buffStackDatas meanwhile.
  for (const auto& stack : std::vector(buffStackDatas))
    if (const auto buff = stack.As<ArenaBuffData>();
        buff && IsShieldUsedUp(*buff->buffDatas.front()))
      ArenaLink::Inst().RemoveBuffData(buff);
}

void CharacterBase::EndBuff(const Rec<ArenaBuffData>& buff, bool isByEndTime) {
  // An early end cancels the remaining ticks. At the regular end they stay unmarked, so one due at
  // that very moment can still count.
  if (!isByEndTime)
    for (const auto& tick : buff->buffResults) tick->isRemoved = true;
  // Comes before the erase below, because the icon's place is looked up in buffStackDatas. The
  // number 1 makes the icon go whatever the count is.
  HideBuffIcon(buff->idBuff, buff->isBuff, 1);
  if (buff->isShow) StopBuffEffect(*buff);
  EndBuffElements(*buff->buffDatas.front(), true);
  std::erase(buffStackDatas, Rec<BuffStackData>(buff));
}

}  // namespace Tarn
