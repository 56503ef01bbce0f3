/*
 * Keeps a list of things to come, each with a server time, and carries them out in the order of
 * those times. Messages are checked, turned into records and queued; a skill record also queues
 * its hits and buff ticks ahead. UpdateData takes out what is due, executes it and lets buffs run
 * out in between. Moves and placements of the player's units go out through Tell, which notes them
 * in m_Told, and take effect when they come back. Init empties the lists and must run before each
 * battle.
 */
#include "battle/scene/ArenaBattleHandler.h"

#include <algorithm>
#include <cmath>

#include "battle/CharacterBase.h"
#include "battle/scene/PreGameHandler.h"
#include "data/Lookup.h"
#include "data/character/SkillLookup.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "server/ArenaSocket.h"
#include "server/ServerTime.h"

namespace Tarn {

SCENE_DATA(ArenaBattleHandler)

static BattleScene& Scene() { return BattleScene::Inst(); }

Ref<CharacterBase> ArenaBattleHandler::UnitAt(bool isMine, int32_t index) {
  const auto& units = Scene().GetCharacterList(isMine ? GameCharacterType::MyCharacter
                                                      : GameCharacterType::EnemyCharacter);
  return index >= 0 && index < std::ssize(units) ? units[static_cast<size_t>(index)] : nullptr;
}
Ref<CharacterBase> ArenaBattleHandler::UnitOf(const TarnArenaBattleInfo& info) {
  return UnitAt(info.isMyCharacter(), info.charIndex);
}

void ArenaBattleHandler::Init() {
  m_uidNext = m_idNext = 0;
  m_CurResultTime = 0;
  m_BattleDatas.clear(), m_CheckDatas.clear(), m_BuffDatas.clear();
  m_DieCharacters.clear(), m_SendDeads.clear(), m_Told.clear();
}

// ----- what is passed on -----

static bool IsFinite(std::initializer_list<float> numbers) {
  return std::ranges::all_of(numbers, [](float n) { return std::isfinite(n); });
}

// The other player's client may send anything. Units are looked up when it happens: a summon may
// come between.
bool ArenaBattleHandler::IsSound(const TarnArenaBattleInfo& info) {
  if (auto* placement = dynamic_cast<const TarnArenaBattlePlacement*>(&info))
    return placement->uiSlotIndex >= 0 && placement->uiSlotIndex < Constant::FormEliteMax &&
           IsFinite({placement->x, placement->z, placement->dirX, placement->dirZ});
  if (auto* move = dynamic_cast<const TarnArenaBattleMove*>(&info))
    return IsFinite({move->x, move->z});
  if (auto* die = dynamic_cast<const TarnArenaBattleDie*>(&info))
    return die->isMyChar;  // only its owner knows
  return true;
}

void ArenaBattleHandler::SetReceiveArenaBattleInfo(const Map& message) {
  const auto said = message.find("info"), when = message.find("time");
  if (said == message.end() || when == message.end() || !said->second.isMap()) return;
  int64_t time = 0;
  int32_t type = 0;
  ZU::Util::CastScalar(time, when->second);
  if (const Value* kind = said->second.Find("type")) ZU::Util::CastScalar(type, *kind);
  Rec<TarnArenaBattleInfo> info;
  // The kind decides which record reads the fields. An unknown one ends here, before anything is
  // queued or logged.
  switch (static_cast<ArenaBattleInfoType>(type)) {
    case ArenaBattleInfoType::Placement:
      info = Rec<TarnArenaBattlePlacement>::New();
      break;
    case ArenaBattleInfoType::Move:
      info = Rec<TarnArenaBattleMove>::New();
      break;
    case ArenaBattleInfoType::Skill:
      info = Rec<TarnArenaBattleSkill>::New();
      break;
    case ArenaBattleInfoType::Die:
      info = Rec<TarnArenaBattleDie>::New();
      break;
    default:
      return;
  }
  info->UpdateValues(said->second, true);
  // Asked outside the condition because it uses up the entry in m_Told: behind a failed IsSound it
  // would be skipped and the entry would stay.
  const bool isTold = IsTold(*info);
  if (IsSound(*info) && isTold) return AddBattleData(time, info);
  // ArenaDie also tells the deaths of the opponent's units, with isMyChar false. Those fail
  // IsSound as a matter of course, so they get no warning.
  if (type != ToInt(ArenaBattleInfoType::Die))
    LogWarning(Logger::Write("arenaBattleInfo", type, info->charIndex));
}

// ----- what will happen -----

template <class T>
Rec<T> ArenaBattleHandler::Add(int64_t time) {
  // The list isn't kept in order; UpdateData sorts what is due. So a caller may still change the
  // time of the item it gets back.
  auto data = Rec<T>::New();
  data->uid = ++m_uidNext;
  data->resultTime = time;
  m_BattleDatas.push_back(data);
  return data;
}

void ArenaBattleHandler::AddBattleData(int64_t time, const Ref<CharacterBase>& unit,
                                       Action<> action, bool isCheck) {
  auto data = Add<ArenaBattleAction>(time);
  data->character = unit;
  data->action = std::move(action);
  if (isCheck) m_CheckDatas.push_back(data);
}

void ArenaBattleHandler::AddBattleData(int64_t time, const Rec<TarnArenaBattleInfo>& info) {
  Add<ArenaBattleInfo>(time)->info = info;
  const auto skill = info.As<TarnArenaBattleSkill>();
  if (!skill) return;
  // This carries out all that is due up to the cast. An earlier death of the caster is then in
  // m_DieCharacters, and his animation speed is read as it stands at that time.
  UpdateData(time);  // it begins before its hits are known
  if (const auto caster = UnitOf(*info); caster && !m_DieCharacters.contains(caster))
    GenerateBattleData(*caster, skill, time);
}

void ArenaBattleHandler::GenerateBattleData(CharacterBase& caster,
                                            const Rec<TarnArenaBattleSkill>& ans,
                                            int64_t startTime) {
  const auto skill = caster.GetSkillData(ans->skillIndex);
  if (!skill) return;
  const auto& functions = Datatable::GetDict(*Datatable::dtActiveSkillFunctionByID, skill->ID);
  const bool hasAnimation =
      skill->UseType != SKILL_USE::AURA && skill->UseType != SKILL_USE::CONDITION;
  // The lower bound keeps the division below from zero: at speed 0 a hit at 0.4 seconds would come
  // after 40, at speed 2 after 0.2.
  const float animSpeed = std::max(caster.GetAnimSpeed(), 0.01f);
  for (int32_t hit = 0; hit < skill->Count; ++hit) {
    const auto results = ans->results.find(hit);
    if (results == ans->results.end()) continue;
    const float offset =
        hasAnimation
            ? caster.GetSkillResultTime(ans->skillIndex, ans->skillAniIndex, hit) / animSpeed
            : Constant::ArenaNoSkillAnimTime;
    for (const auto& function : functions)
      if (const auto splits = results->second.find(function->Key); splits != results->second.end())
        GenerateBattleData(*function, splits->second, startTime + Scene().ServerMillis(offset),
                           ans);
  }
}

void ArenaBattleHandler::GenerateBattleData(const Datatable::ActiveSkillFunction& function,
                                            const TarnArenaBattleSkill::Splits& splits,
                                            int64_t resultTime,
                                            const Rec<TarnArenaBattleSkill>& ans) {
  size_t first = 0;  // of the hits on the present unit
  for (size_t i = 0; i < splits.size(); ++i) {
    const auto add = [&](int64_t time, const Rec<TarnSkillSplit>& skillSplit) {
      auto data = Add<ArenaBattleSplit>(time);
      data->idFunction = function.Key;
      data->ans = ans;
      data->skillSplit = skillSplit;
      return data;
    };
    const auto data = add(resultTime, splits[i]);
    switch (To<SKILL_FUNCTION>(function.Function)) {
      case SKILL_FUNCTION::DEBUFF:
      case SKILL_FUNCTION::BUFF: {
        if (!ans->buffResults) break;
        const auto elements = ans->buffResults->find(splits[i]->uid);
        if (elements == ans->buffResults->end()) break;
        for (const auto& [idBuffElement, ticks] : elements->second)
          for (size_t tick = 0; tick < ticks.size(); ++tick) {
            // Ticks are a second apart and the first isn't immediate: tick 0 comes one second
            // after the cast, tick 1 two.
            const auto next =
                add(resultTime + Scene().ServerMillis(static_cast<float>(tick + 1)), ticks[tick]);
            next->idBuffElement = idBuffElement;
            // The queue and the cast share the same item, so a tick marked as removed through the
            // cast is passed over in the queue.
            data->buffResults.push_back(next);
          }
        break;
      }
      case SKILL_FUNCTION::DAMAGE_CHAIN:
      case SKILL_FUNCTION::HEAL_CHAIN:
        // The splits of a chain stand in the order of its jumps. The first has nothing before it
        // and keeps -1.
        if (i > 0) data->prevCharIndex = splits[i - 1]->charIndex;
        break;
      case SKILL_FUNCTION::DAMAGE_REPEAT:
      case SKILL_FUNCTION::HEAL_REPEAT:
        // Repeats are counted for each unit anew, provided its splits stand together. With Param4
        // at 0.5, splits on the units 0, 0, 1, 1 are delayed by 0, 0.5, 0 and 0.5 seconds.
        if (i > 0 && splits[i]->charIndex != splits[i - 1]->charIndex) first = i;
        data->resultTime += Scene().ServerMillis(function.Param4 * static_cast<float>(i - first));
        break;
      default:
        break;
    }
  }
}

// ----- what happens -----

void ArenaBattleHandler::UpdateData() {
  const int64_t now = TarnHandler::serverTime();
  UpdateBuffEndEffect(now);
  UpdateData(now);
}

void ArenaBattleHandler::UpdateData(int64_t serverTime) {
  std::vector<Rec<ArenaBattleData>> due;
  // Due items leave the queue before the first is executed, as executing one may add others. Those
  // wait for the next call, even if already due.
  std::erase_if(m_BattleDatas, [&](const auto& data) {
    if (data->resultTime > serverTime) return false;
    due.push_back(data);
    return true;
  });
  std::ranges::sort(due, &ArenaBattleData::Sort);
  // Buffs end in their turn.
  UpdateBuffData(0, due.empty() ? serverTime : due.front()->resultTime - 1);
  for (size_t i = 0; i < due.size(); ++i) {
    const auto& data = due[i];
    // Looked at only now, because an item before it in this same batch may have killed its unit.
    if (data->isRemoved) continue;
    m_CurResultTime = data->resultTime;
    Guard("arena", [&] { Execute(data); });
    // Buffs run out between items of different times, after all items of one time are done. With
    // items at 100 and 300, a buff that ends at 200 still counts for the first and is gone for the
    // second.
    if (i + 1 == due.size())
      UpdateBuffData(data->resultTime, serverTime);
    else if (due[i + 1]->resultTime != data->resultTime)
      UpdateBuffData(data->resultTime, due[i + 1]->resultTime - 1);
  }
}

void ArenaBattleHandler::Execute(const Rec<ArenaBattleData>& data) {
  // After the decision only deaths count.
  const int64_t end = Scene().serverFinishTime();
  // While the finish time is 0 nothing is decided yet. An item at exactly the finish time still
  // happens.
  const bool isOver = end > 0 && data->resultTime > end;
  if (const auto said = data.As<ArenaBattleInfo>()) {
    if (!isOver || said->info->type == ToInt(ArenaBattleInfoType::Die)) Execute(*said->info);
  } else if (isOver) {
    return;
  } else if (const auto split = data.As<ArenaBattleSplit>()) {
    Execute(*split);
  } else if (const auto act = data.As<ArenaBattleAction>()) {
    std::erase(m_CheckDatas, act);
    act->action();
  }
}

void ArenaBattleHandler::Execute(const TarnArenaBattleInfo& info) {
  const auto unit = UnitOf(info);
  if (!unit) return;
  const auto aim = [&](int32_t skillIndex, int32_t objective) {
    if (objective < 0) return;
    const auto skill = unit->GetSkillData(skillIndex);
    if (!skill) return;
    const bool isOwnSide = IsColleagueObjective(To<SKILL_OBJECTIVE>(skill->Objective));
    // The place counts in the list of the side aimed at, seen from the caster. For an opponent's
    // unit that attacks, false == false gives true and the target is one of mine; if it helps its
    // own side, the target is among the enemies.
    unit->skillObjective = UnitAt(info.isMyCharacter() == isOwnSide, objective);
  };
  if (auto* placement = dynamic_cast<const TarnArenaBattlePlacement*>(&info)) {
    if (auto battle = PreGameHandler::Inst())
      battle->StartArenaPlacement(unit, placement->uiSlotIndex, placement->GetPos(),
                                  placement->GetDir());
  } else if (auto* move = dynamic_cast<const TarnArenaBattleMove*>(&info)) {
    aim(move->skillIndex, move->objective);
    unit->StartMove(static_cast<MoveType>(move->moveType), move->GetPos(),
                    move->objective >= 0 ? move->skillIndex : -1);
  } else if (auto* skill = dynamic_cast<const TarnArenaBattleSkill*>(&info)) {
    if (skill->skillAniIndex < 0) return;
    unit->isSimulateSkill = false;
    aim(skill->skillIndex, skill->objective);
    unit->ReadyInputSkill(skill->skillIndex, skill->skillAniIndex);
    unit->StartInputSkill();
  } else {
    // Only deaths are left here. From now on AddBattleData queues no hits for later skills of this
    // unit, until RemoveDieCharacter takes it out again.
    m_DieCharacters.insert(unit);
    unit->Die();
    if (auto battle = PreGameHandler::Inst()) battle->CheckSurvivors(*unit);
  }
}

// A unit may have died with one player and still live with the other, so that its summon comes with
// him alone. Both number later ones alike all the same.
void ArenaBattleHandler::Execute(const ArenaBattleSplit& split) {
  const auto side = split.ans->isMyCharacter() ? GameCharacterType::MyCharacter
                                               : GameCharacterType::EnemyCharacter;
  const auto& units = Scene().GetCharacterList(side);
  // The size is taken before, since units is a reference and grows with a summon. If a side of two
  // still has two afterwards, place 2 is skipped and the next summon gets place 3, as it does with
  // the other player.
  const size_t count = units.size();
  if (const auto caster = UnitOf(*split.ans)) AdjustBattleSplit(*caster, split);
  const auto function = Datatable::dtActiveSkillFunction[split.idFunction];
  if (function && function->Function == SKILL_FUNCTION::SUMMON && units.size() == count)
    Scene().SkipCharacterIndex(side);
}

// ----- buffs -----

void ArenaBattleHandler::EndBuffDatas(const std::vector<Rec<ArenaBuffData>>& buffs,
                                      bool isByEndTime) {
  for (const auto& buff : buffs) {
    // It leaves the list before EndBuff runs, so that a RemoveBuffData called from there finds
    // nothing and can't end it twice. Callers must pass a list of their own, not m_BuffDatas.
    std::erase(m_BuffDatas, buff);
    if (buff->target) buff->target->EndBuff(buff, isByEndTime);
  }
}

void ArenaBattleHandler::UpdateBuffData(int64_t startTime, int64_t endTime) {
  std::vector<Rec<ArenaBuffData>> ended;
  for (const auto& buff : m_BuffDatas)
    if (buff->serverEndTime >= startTime && buff->serverEndTime < endTime) ended.push_back(buff);
  EndBuffDatas(ended, true);
}

void ArenaBattleHandler::UpdateBuffEndEffect(int64_t serverTime) {
  // Goes through a copy, in case the effects change the list. Nothing here notes that they have
  // begun: PlayBuffEndEffects is called on every frame from serverEndEffectTime until the buff
  // ends, as long as isShow holds.
  for (const auto& buff : std::vector(m_BuffDatas))
    if (buff->isShow && !buff->isEnd && buff->target && buff->serverEndEffectTime <= serverTime &&
        serverTime < buff->serverEndTime)
      buff->target->PlayBuffEndEffects(buff);
}

void ArenaBattleHandler::RemoveBuffData(const Rec<ArenaBuffData>& buff) {
  if (std::ranges::count(m_BuffDatas, buff) > 0) EndBuffDatas({buff}, false);
}

// ----- deaths -----

// The owner of a unit decides it. The opponent's stays until he has told.
void ArenaBattleHandler::ArenaDie(CharacterBase& unit) {
  const auto state = Scene().gameState();
  if (state != GameState::Play && state != GameState::EndWait) return;
  const bool isMine = unit.gameCharType == GameCharacterType::MyCharacter;
  // A unit with an owner dies on each side by itself and isn't told. For the others the set lets
  // only the first call through, so one death is told once.
  if (!unit.owner) {
    if (!m_SendDeads.insert(&unit).second) return;
    TarnArenaBattleDie die;
    die.charIndex = unit.GetCharacterListIndex();
    die.isMyChar = isMine;
    Tell(die);
  }
  if (isMine || unit.owner) unit.Die();
}

void ArenaBattleHandler::DieCharacter(CharacterBase& unit) {
  std::vector<Rec<ArenaBuffData>> ended;
  // Both the buffs on the unit and the auras that come from it end, whoever bears them. An aura
  // must therefore have an entry in buffDatas.
  for (const auto& buff : m_BuffDatas)
    if (buff->target.get() == &unit ||
        (buff->isAura && buff->buffDatas.front()->from.unit().get() == &unit))
      ended.push_back(buff);
  EndBuffDatas(ended, false);
  std::erase_if(m_CheckDatas, [&](const auto& data) {
    if (data->character.get() != &unit) return false;
    // The mark reaches the item wherever it is, in the queue or already among the due ones that
    // UpdateData is working through.
    data->isRemoved = true;
    return true;
  });
}

// Left in the first set, a unit that is back would have skills without hits; left in the second,
// its next death would not be told.
void ArenaBattleHandler::RemoveDieCharacter(CharacterBase& unit) {
  m_DieCharacters.erase(&unit);
  m_SendDeads.erase(&unit);
}

void ArenaBattleHandler::SendMove(CharacterBase& unit, int32_t skillIndex,
                                  Ref<CharacterBase> objective, MoveType moveType, Vector3 pos) {
  TarnArenaBattleMove move;
  move.charIndex = unit.GetCharacterListIndex();
  move.skillIndex = skillIndex;
  move.objective = objective ? objective->GetCharacterListIndex() : -1;
  move.moveType = ToInt(moveType);
  move.SetPos(pos);
  Tell(move);
}

void ArenaBattleHandler::SendPlacement(CharacterBase& unit, int32_t uiSlotIndex, Vector3 pos,
                                       Vector3 dir) {
  TarnArenaBattlePlacement placement;
  placement.charIndex = unit.GetCharacterListIndex();
  placement.uiSlotIndex = uiSlotIndex;
  placement.SetPos(pos);
  placement.SetDir(dir);
  Tell(placement);
}

void ArenaBattleHandler::Tell(TarnArenaBattleInfo& info) {
  info.uidUser = TarnHandler::GetUidUser();
  // m_Told knows only kind and place, not isMyChar. If the death of the opponent's unit 0 were
  // noted, it would pass for one of the player's own unit 0. Noted before sending, as the answer
  // may come at once.
  if (IsSound(info)) m_Told.emplace(info.type, info.charIndex);
  Send(info.ToString());
}
void ArenaBattleHandler::Send(const std::string& json) { TarnHandler::SendArenaBattleInfo(json); }

// Whose record it is stands in it, and the other player's client writes there what it likes.
bool ArenaBattleHandler::IsTold(const TarnArenaBattleInfo& info) {
  if (!info.isMyCharacter()) return true;
  // One entry lets one record through. Erasing by the iterator takes just that one, so two moves
  // told by the same unit can both come back.
  const auto told = m_Told.find({info.type, info.charIndex});
  if (told == m_Told.end()) return false;
  m_Told.erase(told);
  return true;
}

}  // namespace Tarn
