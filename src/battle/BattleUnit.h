#pragma once
#include <algorithm>
#include <cstdint>
#include <optional>
#include <vector>

#include "battle/AggroActionData.h"
#include "battle/BattleFieldTypes.h"
#include "data/Table.h"
#include "data/types/BattleTypes.h"
#include "data/types/CharacterTypes.h"
#include "data/types/SkillTypes.h"
#include "data/types/StatTypes.h"
#include "data/types/UITextEnum.h"
#include "engine/Rotation.h"
#include "stats/BuffElementData.h"
#include "stats/StatCalculator.h"

namespace Tarn {

namespace Datatable {
struct ActiveSkill;
struct BuffElement;
struct CharData;
}  // namespace Datatable

struct AggroData {
  Ref<BattleUnit> character;
  int64_t aggroValue = 0;
};

struct HitKind {
  bool isByBuff = false;
  bool isHPRate = false;  // the power is the amount
  bool isThorns = false;
};

// What a unit decides and suffers in battle: whom it is angry at, whom it aims at, whom its skills
// reach, and what hits and heals do to it. How it moves and looks is the business of the class that
// derives from this one, as are the services at the end.
//
// Finders answer null when there is nobody. Of equal candidates the first of the list is taken.
class BattleUnit {
 public:
  virtual ~BattleUnit() = default;

  // ----- who it is -----
  GameCharacterType gameCharType{};                // its side
  GameCharacterType colleagueType{}, enemyType{};  // its friends' and its enemies'
  CHARACTER_TYPE charType{};
  Row<Datatable::CharData> charData;
  int32_t characterIndex = 0;  // a summon has its owner's
  int32_t gameSlotIndex = 0;
  Ref<BattleUnit> owner;  // of a summon
  std::vector<int32_t> skillLvs;
  std::vector<Row<Datatable::ActiveSkill>> activeSkillDatas;
  float capsuleRadius = 0;
  Quaternion initialRot{1, 0, 0, 0};

  // ----- how it is -----
  bool isPlayingGame = false;
  bool isDead = false;
  bool isExceptGame = false;  // taken out for good
  AnimState curAnimState{};
  StatCalculator statCalculator;
  BuffElementDatas contBuffElementDatas;
  std::vector<int32_t> uidRemoveBuffElements;  // to end with their next step
  float touchChargeTimeRate = 1;

  // ===== threat (BattleUnitAggro.cpp) =====
  std::vector<AggroData> aggroDatas;  // one entry for each enemy that plays

  const char* GetEnemyTag() const;
  int64_t GetInitBonusAggroValue() const;  // what it starts with in its enemies' lists
  void MakeAggroDatas();
  void RemoveAggroDatas() { aggroDatas.clear(); }
  void AddAggroDataToTargets(int64_t value);
  void RemoveAggroDataToTargets();
  void AddAggroData(BattleUnit& unit, int64_t value);
  void RemoveAggroData(const BattleUnit& unit);
  AggroData* FindAggroData(const BattleUnit& unit);
  const AggroData* FindAggroData(const BattleUnit& unit) const;
  int64_t GetAggroValue(const BattleUnit& unit) const;  // 0 without an entry
  // How many it is more angry at; the largest number without an entry.
  int32_t GetAggroRank(const BattleUnit& unit) const;
  void OnAddAggro(BattleUnit& attacker, int64_t value);  // goes to who has provoked it, if anybody
  void OnSetAggro(BattleUnit& unit, int64_t value);
  BattleUnit* FindObjectiveByAggro(bool isCheckProvoked) const;
  BattleUnit* FindObjectiveByProvoked() const;  // who has provoked it
  BattleUnit* FindObjectiveByProvoke() const;   // who provokes everybody
  BattleUnit* FindObjectiveByProvokedAndProvoke() const;
  // False for a slot without a skill.
  bool GetAggroActionData(AggroActionData& action, int32_t skillIndex);

  // ===== aiming (BattleUnitObjective.cpp) =====
  Ref<BattleUnit> skillObjective;
  int32_t reservedPosIndex = -1;    // its place around a defender
  bool isCheckReservedPos = false;  // it has been there

  static bool IsInvalidSkillObjective(const BattleUnit* unit);
  float GetDistanceExcludeRadius(const BattleUnit& unit) const;  // between their capsules
  void FindSkillObjective(SKILL_OBJECTIVE kind);
  void RefindSkillObjective(SKILL_OBJECTIVE kind);  // keeps one that still plays
  // Measured to the other's capsule.
  BattleUnit* FindObjectiveByDistance(GameCharacterType side, bool isFarthest = false,
                                      const std::vector<Ref<BattleUnit>>& excluded = {}) const;
  // Whether a skill reaches the objective from here; otherwise where to go for it.
  bool CheckRange(const BattleUnit& objective, float range, Vector3& pos) const;
  std::optional<Vector3> GetReservedPosByRangeType(bool isRanged, int32_t index) const;

  // ===== whom a skill reaches (BattleUnitTargets.cpp) =====
  // Of too many a random choice.
  std::vector<Ref<BattleUnit>> FindSkillTargets(const BattleUnit* objective, SKILL_TARGET type,
                                                float area, int32_t number);

  // ===== damage and healing (BattleUnitDamage.cpp) =====
  int64_t CurHP = 0, MaxHP = 0;
  int64_t initHP = 0;                 // at the start of the battle
  int64_t damageForVampiricHeal = 0;  // dealt by the skill in progress
  float worldBossDamageAmplify = 1;
  bool isDamageImmunity = false;  // hits don't make it flinch
  float deadlyHitImmunityEndTime = 0;
  Action<int32_t /*slot*/, int64_t /*taken*/, int64_t /*hit*/> updateDamageAction;

  struct Damage {
    int64_t value = 0;
    bool isCritical = false, isIgnoreDef = false;
    int64_t defDamage = 0;  // kept off by the defence
  };
  struct Heal {
    int64_t value = 0;
    bool isCritical = false;
  };
  bool IsMiss(const AggroActionData& action) const;
  bool IsImmune(DAMAGE_TYPE type) const;
  void PlayImmune();
  Damage CalcDamage(const AggroActionData& action, bool isHPRate) const;
  Heal CalcHeal(const AggroActionData& action, bool isHPRate) const;
  static int64_t CalcVampiric(const AggroActionData& action, int64_t damage);
  int64_t CalcVampiricHeal(const AggroActionData& action) const;
  int64_t CalcShield(int64_t& damage);  // what a shield takes; nothing is left of the damage then
  double CalcBuffElementParam(const Datatable::BuffElement& element, double atk, int32_t skillLv,
                              int32_t count, float buffParam1, float buffParam2) const;

  // Whether the hit or heal took place.
  bool OnAdjustDamage(const AggroActionData& action, HitKind kind = {});
  bool OnAdjustHeal(const AggroActionData& action, bool isHPRate = false);
  bool OnAdjustVampiricHeal(const AggroActionData& action);
  void OnDeadlyHit();  // it flinches unless something keeps it from that

  void ChangeHP(int32_t gameSlotIndex, int64_t delta, int64_t damage);
  void SetCurHP(int64_t hp);
  void ResetTotalDamage() { totalDamage_ = 0; }
  int64_t totalDamage() const { return std::max<int64_t>(totalDamage_, 0); }
  float hpPercent() const;              // from 0 to 1
  float GetTotalDamagePercent() const;  // in bars of hit points

  // One stat anew, with what follows from it.
  void CalcParentStat(PARENT_STAT stat);
  void CalcChildStat(CHILD_STAT stat);
  void CalcChildStatAfter(CHILD_STAT stat);
  float MoveSpeed() const;

  DamageFontColorType FontColor(bool isCritical, bool isHeal) const;  // of what it does to others

  bool IsBuffOn(ABNORMAL_STATE state) const;
  bool isCanResurrect() const { return isDead && !isExceptGame && !owner; }

  // ===== services of the unit and its battle =====
  virtual Vector3 position() const = 0;
  virtual int32_t GetBuffCount(bool isBuff, bool isIncludeAura, bool isIncludeStackCount) const = 0;
  virtual void Die() = 0;
  virtual void UpdateConditionSkill(SKILL_CONDITION event) = 0;

 protected:
  virtual void CallUpdateHPAction() = 0;
  virtual void PlayDamageAnimation() = 0;  // goes into the state Damage
  virtual void StartHitEffect() = 0;
  virtual void ChangeAnimSpeed() = 0;  // after the frame's other updates
  virtual void ChangeMoveSpeed(float speed) = 0;
  virtual void OnShieldUsedUp(const BuffElementData& shield);  // its buff ends

  virtual std::vector<Ref<BattleUnit>> GetCharacterList(GameCharacterType side) const = 0;
  virtual float gameTime() const = 0;  // seconds since the battle began
  virtual void UpdateGameStat(int32_t characterIndex, GameStatType type, int64_t value) = 0;
  // The type is the family's first, for normal skills.
  virtual void UpdateGameStat(int32_t characterIndex, GameStatType type, int32_t skillIndex,
                              int64_t value) = 0;
  virtual void AddFatalSkillPoint(GameCharacterType side, float point) = 0;
  virtual void ShowDamageNumber(DamageFontType font, DamageFontColorType color, int64_t number) = 0;
  virtual void ShowDamageMsgText(UITextEnum text) = 0;

 private:
  struct Strongest;
  void CompareAggro(BattleUnit* candidate, Strongest& strongest) const;
  std::vector<BattleUnit*> PlayingUnits(GameCharacterType side) const;
  std::vector<BattleUnit*> ValidUnits(GameCharacterType side) const;
  BattleUnit* PickObjective(SKILL_OBJECTIVE kind) const;
  BattleUnit* FindObjectiveBySmartHeal() const;
  BattleUnit* FindObjectiveBySmartDamage() const;
  BattleUnit* FindObjectiveBySmartProvoked() const;
  BattleUnit* FindObjectiveByMaxBuff(GameCharacterType side, bool isBuff) const;
  std::vector<BattleUnit*> FindTargets(const BattleUnit* objective, SKILL_TARGET type, float area);
  void ReflectDamage(BattleUnit& source, DAMAGE_TYPE type);
  int64_t AddHP(BattleUnit& healer, int64_t heal);

  int64_t totalDamage_ = 0;
};

}  // namespace Tarn
