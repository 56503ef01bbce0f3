#pragma once
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "battle/BattleServices.h"
#include "battle/scene/ArenaBattleData.h"
#include "engine/Value.h"

namespace Tarn {

struct AggroActionData;

// A battle against another player who plays at the same time. Each side decides for its own units
// alone: what one of them does is told to the server, with all that will come of it, and happens on
// both sides when the server has passed it on, by its clock.
class ArenaBattleHandler : public Component, public ArenaLink {
  SCENE_CLASS(ArenaBattleHandler, Component)
 public:
  void Init();                                               // before each battle
  int64_t GetResultTime() const { return m_CurResultTime; }  // of what happens now

  // ----- what the server passes on; what makes no sense is dropped -----
  void SetReceiveArenaBattleInfo(const Map& message);
  void AddBattleData(int64_t time, const Rec<TarnArenaBattleInfo>& info);
  // With isCheck it doesn't happen once the unit has died.
  void AddBattleData(int64_t time, const Ref<CharacterBase>& unit, Action<> action, bool isCheck);
  void UpdateData();                             // every frame
  void RemoveDieCharacter(CharacterBase& unit);  // it comes back

  // ----- told by units -----
  void SimulateSkill(CharacterBase& unit, int32_t skillIndex, Ref<CharacterBase> objective,
                     bool isAnimation) override;
  void SendMove(CharacterBase& unit, int32_t skillIndex, Ref<CharacterBase> objective,
                MoveType moveType, Vector3 pos) override;
  void SendPlacement(CharacterBase& unit, int32_t uiSlotIndex, Vector3 pos, Vector3 dir);
  void ArenaDie(CharacterBase& unit) override;
  void DieCharacter(CharacterBase& unit) override;
  void AddBuffData(const Rec<ArenaBuffData>& buff) override { m_BuffDatas.push_back(buff); }
  void RemoveBuffData(const Rec<ArenaBuffData>& buff) override;

  void OnCreated() override { Serve(); }

 protected:
  virtual void Send(const std::string& json);

 private:
  void Tell(TarnArenaBattleInfo& info);
  bool IsTold(const TarnArenaBattleInfo& info);  // once

  // Units travel as places in their side's list; -1 for none.
  static Ref<CharacterBase> UnitAt(bool isMine, int32_t index);
  static Ref<CharacterBase> UnitOf(const TarnArenaBattleInfo& info);
  static bool IsSound(const TarnArenaBattleInfo& info);
  // Whether what a skill is aimed at, and what it reaches, stands on its owner's side.
  static bool IsColleagueObjective(SKILL_OBJECTIVE kind);
  static bool IsColleagueTarget(SKILL_TARGET type, SKILL_OBJECTIVE kind);

  template <class T>
  Rec<T> Add(int64_t time);
  void GenerateBattleData(CharacterBase& caster, const Rec<TarnArenaBattleSkill>& ans,
                          int64_t startTime);
  void GenerateBattleData(const Datatable::ActiveSkillFunction& function,
                          const TarnArenaBattleSkill::Splits& splits, int64_t resultTime,
                          const Rec<TarnArenaBattleSkill>& ans);
  void UpdateData(int64_t serverTime);
  void UpdateBuffData(int64_t startTime, int64_t endTime);
  void UpdateBuffEndEffect(int64_t serverTime);
  void EndBuffDatas(const std::vector<Rec<ArenaBuffData>>& buffs, bool isByEndTime);
  void Execute(const Rec<ArenaBattleData>& data);
  void Execute(const TarnArenaBattleInfo& info);
  void Execute(const ArenaBattleSplit& split);

  // ----- outcomes, decided once (ArenaBattleSkill.cpp) -----
  struct Cast;
  void SimulateSkillFunction(Cast& cast, CharacterBase& target);
  void OnSimulateBuff(Cast& cast, CharacterBase& target);
  void OnSimulateBuffElement(Cast& cast, CharacterBase& target, int32_t uid, int32_t idBuffElement,
                             float buffParam1, float buffParam2, float duration);
  void OnSimulateFunctionChain(Cast& cast, CharacterBase& target);

  // ----- and applied on both sides -----
  void AdjustBattleSplit(CharacterBase& caster, const ArenaBattleSplit& split);
  void AdjustTick(CharacterBase& target, const AggroActionData& action, int32_t idBuff,
                  const ArenaBattleSplit& split);
  bool OnAdjustDamage(CharacterBase& target, const AggroActionData& action, bool isByBuff,
                      const ArenaBattleSplit& split, int32_t stackCount);
  bool OnAdjustDamage(CharacterBase& target, const AggroActionData& action, bool isByBuff,
                      int32_t type, int64_t damage);
  bool OnAdjustHeal(CharacterBase& target, const AggroActionData& action,
                    const TarnSkillSplit& split, int32_t stackCount);

  int32_t m_uidNext = 0, m_idNext = 0;  // of items, of buffs
  int64_t m_CurResultTime = 0;
  std::vector<Rec<ArenaBattleData>> m_BattleDatas;
  std::vector<Rec<ArenaBattleAction>> m_CheckDatas;
  std::vector<Rec<ArenaBuffData>> m_BuffDatas;
  std::set<Ref<CharacterBase>> m_DieCharacters;  // whose death has been passed on
  std::set<Ref<CharacterBase>> m_SendDeads;      // and has been told
  // Own records, by kind and unit, that the server hasn't passed on yet.
  std::multiset<std::pair<int32_t, int32_t>> m_Told;
};

}  // namespace Tarn
