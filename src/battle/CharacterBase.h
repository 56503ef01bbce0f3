#pragma once
#include <array>
#include <limits>
#include <string>
#include <vector>

#include "battle/BattleUnit.h"
#include "battle/CharacterSkillData.h"
#include "engine/OrderedMap.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Engine {
class Animator;
class AnimationClip;
class AudioClip;
class CapsuleCollider;
class Material;
class NavAgent;
class Renderer;
}  // namespace Engine

namespace Tarn {

class SkillEffect;
class SoundManagerAudioSource;
struct ArenaBattleSplit;
struct ArenaBuffData;
struct BasicBuffData;
struct BuffData;
struct BuffStackData;
struct GuildTowerData;
struct TarnHeroData;
struct TarnSlot;
struct TarnTarnData;
struct TarnTowerData;

namespace Datatable {
struct ActiveSkillFunction;
struct Buff;
struct MonsterData;
struct RaceBattle;
struct SummonData;
}  // namespace Datatable

// One fighter on the battlefield: hero, monster, boss, Tarn, tower, summon or race hero. It fights
// by itself from PlayGame to StopGame: it picks a skill that is ready, walks until the skill
// reaches its objective, and lets the animation deliver the hits.
//
// Threat, aiming, damage and healing are BattleUnit's. What it needs of the battle around it is in
// BattleServices.h.
class CharacterBase : public Component, public BattleUnit {
  SCENE_CLASS(CharacterBase, Component)
 public:
  static constexpr const char* RaceBirthEffect = "Eff_Summon_appear01";
  static constexpr const char* RushEffect = "Eff_rush_001";

  // The unit of a battle that aiming or an attack speaks of.
  static Ref<CharacterBase> Of(const Ref<BattleUnit>& unit) {
    return static_cast<CharacterBase*>(unit.get());
  }

  // ----- who it is -----
  // Its place in its side's list: 0, 1 ... for own units, -1, -2 ... for enemies. A summon has its
  // own here, but its owner's characterIndex.
  int32_t characterIndexSelf = 0;
  int32_t GetCharacterListIndex() const {  // 0, 1 ... on both sides
    return characterIndexSelf >= 0 ? characterIndexSelf : ~characterIndexSelf;
  }
  int32_t idData = 0;     // hero, monster, Tarn, tower, summon, or the row of a race battle
  int32_t idSubData = 0;  // the hero of such a row
  int32_t uiSlotIndex = 0;
  bool isMyElite = false;
  std::vector<Ref<CharacterBase>> summons;  // those that live, oldest first

  bool IsMyHero() const;
  bool IsEnemyHero() const;
  bool isTarn() const;  // by its role: the large ones
  std::string GetName() const;
  int32_t GetRacePoint() const;

  // ----- its parts -----
  Ref<Animator> animator;
  Ref<NavAgent> nvAgent;
  Ref<CapsuleCollider> capsuleCollider;
  float capsuleHeight = 0;
  const std::vector<Ref<SceneObject>>& projectileBones() const { return m_ProjectileBones; }
  Ref<SceneObject> GetBoneTransform(BoneType type) const;  // none when the model has none

  // ===== its life (CharacterBase.cpp) =====
  static void StartNewGame();  // once a battle, before any unit is set up
  void InitValue(bool isResurrect);
  void PlayGame();
  // With an entrance first; then it plays if the battle does.
  void PlayGameForRaceBattle();
  void PlayGameForArenaBattle();
  void StopGame();
  void ExceptGame() { isExceptGame = true; }  // it can't come back to life
  void WinGame(bool isWin);
  void Die() override;
  void StopDisappear();
  void ReadyResurrect();
  void Resurrect(int64_t hp, float lifeTime);  // dies again after so many seconds

  void ChangeColor(Color mainColor, Color additiveColor);
  void ResetColor();
  void SetLayer(int32_t layer);
  void ResetLayer();

  // Who still refers to it: its object must not serve as another unit meanwhile. See UnitHold.
  void IncRef() { ++m_RefCount; }
  void DecRef() { --m_RefCount; }
  int32_t refCount() const { return m_RefCount; }

  // What the display wants to know of its hit points.
  Action<int32_t /*uiSlotIndex*/, float /*share*/> updateHPGaugeAction;
  Action<int64_t> updateHPTotalDamageAction;
  Action<int64_t /*total damage*/, int32_t /*bar*/, float /*share*/> updateHPMultiplierAction;
  void CallUpdateHPAction() override;

  // ===== set-up, one for each kind (CharacterBaseSetup.cpp) =====
  void Initialize(GameCharacterType side, int32_t index, const Rec<TarnHeroData>& hero,
                  bool isMyElite, StatCalculator::HeroExtras extras);
  void Initialize(GameCharacterType side, int32_t index, const TarnTarnData& tarn,
                  const StatCalculator::Levels* researchSkills);
  void Initialize(GameCharacterType side, int32_t index, const TarnSlot& slot,
                  const StatCalculator::Levels* researchSkills,
                  const StatCalculator::Levels* guildResearchSkills, int64_t initHP, int64_t maxHP);
  void Initialize(GameCharacterType side, int32_t index, const TarnTowerData& tower);
  void Initialize(GameCharacterType side, int32_t index, const GuildTowerData& tower);
  void Initialize(GameCharacterType side, int32_t index, Row<Datatable::StageEnemiesInfo> enemy,
                  Row<Datatable::MonsterData> monster, int32_t difficulty, CHARACTER_TYPE charType,
                  int32_t idBonusStatGroup);
  void Initialize(GameCharacterType side, int32_t index, Row<Datatable::MonsterData> monster,
                  int32_t lv, int32_t evo, int32_t rank, CHARACTER_TYPE charType,
                  int32_t idBonusStatGroup, int64_t initHP);
  void Initialize(GameCharacterType side, int32_t index, Row<Datatable::SummonData> summon,
                  int32_t lv, int32_t evo, int32_t rank, int32_t skillLv);
  void Initialize(GameCharacterType side, int32_t index, Row<Datatable::RaceBattle> raceBattle,
                  int32_t idHero);
  // What the summon has of its owner.
  void InitializeSummon(CharacterBase& owner, CHILD_STAT stat, double statValue,
                        const std::string& birthEffectName);
  void PlayBirthEffect(const std::string& name);

  // Loads all that its skills will show, so that nothing is loaded in battle.
  void ReadyResource();
  void SetCharData(Row<Datatable::CharData> row) { charData = row; }

  void InitializeSlot(int32_t slot);
  void ChangeUISlot(int32_t slot);
  void SetMyElite() { isMyElite = true; }
  void InitializeReservedPos(int32_t index) { reservedPosIndex = index; }

  // ===== animation (CharacterBaseAnimation.cpp) =====
  AnimState nextAnimState{};  // asked for and not yet entered
  bool isAllowAction = true;  // nothing keeps it from acting now

  void OnStateEnterAnimState(AnimState state);
  // Before the parameter of a forced state is set: Dead, Damage, Knockback, Stun.
  void PrepareAnyState(AnimState next);
  void CheckNextAnyState();  // a stun that has waited
  float GetDieAnimationClipLength() const;
  float GetAnimSpeed() const;
  float GetAnimSpeedWithTimeScale() const;  // as if its own slow motion weren't there
  void ChangeAnimSpeed() override;          // after the frame's other updates

  // ===== movement (CharacterBaseMove.cpp) =====
  bool isMoving = false;
  NextActionType nextActionType{};  // when it has arrived

  // True when it is there at once.
  bool CheckMove(MoveType moveType, Vector3 pos, int32_t skillIndex,
                 const Ref<CharacterBase>& objective);
  bool SetMove(MoveType moveType, Vector3 pos);
  void Move(Vector3 pos, bool isRush);
  void StopMove(bool isCheckWhenNotMoving);
  void Turn(const Ref<BattleUnit>& target);
  Routine StartKnockback(Ref<CharacterBase> from, float time, float distance);
  void StartPulled(const Ref<CharacterBase>& from, float time, float radius);
  void StopKnockback();

  // ===== choice of skills (CharacterBaseSkill.cpp) =====
  // Slots: 0 normal, 1 fatal, 2 touch, 3 to 6 active skills.
  bool isInstantlyUseFatal = false;  // as soon as it plays, whatever the gauge says
  bool isSimulateSkill = false;      // the other player is being told
  Action<Ref<CharacterBase>> checkSkillObjectiveAction;  // whom it is after; none for its friends

  // With a use only if the skill is of that use.
  Row<Datatable::ActiveSkill> GetSkillData(int32_t slot, SKILL_USE use = SKILL_USE::NONE) const;
  Row<Datatable::ActiveSkill> GetSkillData(SKILL_TYPE type, SKILL_USE use = SKILL_USE::NONE) const;
  int32_t GetSkillLv(SKILL_TYPE type) const;
  // The skill in progress: the one that is seen, or the one that was asked for.
  Row<Datatable::ActiveSkill> GetCurActiveSkill(bool isByAnim) const;

  // The player's skills, fatal or touch. False when it refuses; what comes to nothing later on is
  // told to the SkillController.
  bool UseUserSkill(SKILL_TYPE type, bool isUserAction);
  void SetInstantlyUseFatal(bool on) { isInstantlyUseFatal = on; }
  bool ReserveTouchSkill();  // the unit asks for it when its turn comes
  void CancelReserveTouchSkill();
  bool IsCanUseSkill(int32_t slot, bool isShowMsg = false);  // there is somebody to resurrect

  bool IsCanControl() const;
  bool IsCanControl(int32_t slot, bool isCheckSkill) const;
  bool IsCanControlForFatalSkill(bool isCheckSkill) const { return IsCanControl(1, isCheckSkill); }
  bool IsCanControlForTouchSkill(bool isCheckSkill) const { return IsCanControl(2, isCheckSkill); }
  bool IsSkillAction() const;
  bool IsPlayingSkillAnimationClip() const;
  bool isDangerSkill() const { return m_DangerSkillData.isStarted; }  // it warns of its next hit

  // A skill on its way into the animation; -1 for any of its animations.
  void ReadyInputSkill(int32_t slot, int32_t skillAniIndex);
  void StartInputSkill();

  void UpdateConditionSkill(SKILL_CONDITION event) override;
  void OnConditionSkillDie();

  // ===== skills at work (CharacterBaseSkillEvent.cpp) =====
  static bool IsHeal(const Datatable::ActiveSkillFunction& function);
  FocusTouchSkillData focusTouchSkillData;
  OrderedMap<int32_t, int32_t> summonLimits;  // how many of each may live at once

  // The summon's strength follows this stat of its owner.
  void OnSummon(CharacterBase& target, const AggroActionData& action,
                const Datatable::ActiveSkillFunction& function, double mainStat);
  void OnCheckProjectileHit(const Ref<CharacterBase>& target, AggroActionData& action);
  void OnCheckSkillEventFunctions(const Ref<BattleUnit>& target, AggroActionData& action);
  float GetSkillEventTime(SKILL_TYPE type, int32_t skillAniIndex) const;  // of the first hit
  float GetSkillResultTime(int32_t slot, int32_t skillAniIndex, int32_t hitIndex) const;
  // What clips call.
  void OnSkillEvent(int32_t boneIndex);
  void RegisterProjectile(std::string name);
  void OnSkillTimeEnd();
  void OnSkillActionEnd();

  // ===== effects and sounds (CharacterBaseEffect.cpp) =====
  // None when there is no such effect. The connected unit is the other end of a beam.
  Ref<SkillEffect> PlayEffect(CharacterBase& source, CharacterBase& target,
                              const Ref<CharacterBase>& connected, const std::string& name,
                              bool isMyEffect, bool isObjectiveEffect);
  void OnSkillMyEffect(std::string name);
  void StopSkillMyEffect();
  void NotifySkillEffectEnd(SkillEffect& effect);
  // An entry of targetEffectInfos; -1 for none.
  int32_t FindTargetEffectInfoIndex(int32_t slot, int32_t effectSubjectNum) const;
  void AdjustSkillTargetEffectAndSound(CharacterBase& target, const Ref<CharacterBase>& connected,
                                       int32_t targetEffectInfoIndex);
  void PlaySoundEffect(const std::string& name);
  void OnPlaySoundEffect(std::string name);
  void StartHitEffect() override;

  // ===== buffs (CharacterBaseBuff.cpp) =====
  std::vector<Rec<BuffStackData>> buffStackDatas;  // the last one that was cast first

  Routine StartBuff(Ref<CharacterBase> from, int32_t skillLv, int32_t skillIndex,
                    DAMAGE_TYPE attackType, Row<Datatable::ActiveSkillFunction> function,
                    double atk);
  void OnDispelBuff(Row<Datatable::ActiveSkillFunction> function);
  int32_t GetBuffCount(bool isBuff, bool isIncludeAura, bool isIncludeStackCount) const override;
  int32_t GetBuffIndex(int32_t idBuff, bool isBuff) const;                // among its kind
  Rec<BuffStackData> GetBuffStackData(int32_t index, bool isBuff) const;  // none past the end
  static int32_t NextUid() { return ++m_UidNext; }
  void PlayBuffEndEffects(const Rec<BasicBuffData>& buff);

  // ===== battles between two players (CharacterBaseArena.cpp) =====
  // For a skill, or -1.
  void StartMove(MoveType moveType, Vector3 pos, int32_t skillIndex);
  void OnAdjustBuff(const AggroActionData& action, Row<Datatable::ActiveSkillFunction> function,
                    const ArenaBattleSplit& split);
  void OnDispelBuff(bool isBuff, int32_t count);  // so many casts, the last ones first
  void RequestRemoveArenaBuffDatas();             // of shields that are used up
  void EndBuff(const Rec<ArenaBuffData>& buff, bool isByEndTime);
  Rec<ArenaBuffData> GetArenaBuffData(int32_t idBuff) const;  // none when it isn't on the unit

  // ----- hooks and services -----
  Vector3 position() const override { return object()->position(); }
  void OnCreated() override;
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnFrame() override;

 protected:
  void PlayDamageAnimation() override;
  void ChangeMoveSpeed(float speed) override;
  std::vector<Ref<BattleUnit>> GetCharacterList(GameCharacterType side) const override;
  float gameTime() const override;
  void UpdateGameStat(int32_t index, GameStatType type, int64_t value) override;
  void UpdateGameStat(int32_t index, GameStatType type, int32_t slot, int64_t value) override;
  void AddFatalSkillPoint(GameCharacterType side, float point) override;
  void ShowDamageNumber(DamageFontType font, DamageFontColorType color, int64_t number) override;
  void ShowDamageMsgText(UITextEnum text) override;

 private:
  // ----- life -----
  Routine Start();
  void FindRenderers();
  void StartPlayGame();
  Routine StartPlayRaceBattle();
  Routine StartPlayArenaBattle();
  Routine ShowEntrance(float time);
  void NotifySummonDie(CharacterBase& summon);
  Routine Disappear();
  Routine CheckLifeTime(float lifeTime);
  void SetAlpha(float alpha);

  // ----- set-up -----
  void InitSkillLvs(int32_t idCharData, const StatCalculator::Levels& skills);
  void InitSkillLvs(int32_t idCharData, int32_t skillLv, bool isExceptResurrect);
  void Initialize(GameCharacterType side, int32_t index, bool isMyElite, CHARACTER_TYPE charType,
                  int32_t idData, int32_t idSubData, int32_t idCharData, float scaleMultiplier);
  template <class Tower>
  void InitializeTower(GameCharacterType side, int32_t index, const Tower& tower);
  void CalcStat(int64_t initHP, int64_t maxHP);
  void SetScale(float scale);
  void ReadyResource(const Datatable::ActiveSkillFunction& function);
  static void ReadyResource(const std::string& name);
  static void ReadySymbol(const std::string& texture);

  // ----- animation -----
  void StateExit(AnimState current, AnimState next);
  void StateEnterDamage();
  void LeaveAnyState(AnimState state);  // Stun or Knockback
  void ApplyAnimSpeed();
  Ref<AnimationClip> OwnClip(const std::string& baseName) const;  // that replaces the base's

  // ----- movement -----
  void UpdateCheckMove();
  void SetRush(bool isRush);
  bool IsActingInArena() const;
  void Push(const Ref<CharacterBase>& from, float time, float distance);
  void CheckNextActionWhenMoveFinished();
  void CheckNextAction();

  // ----- choice of skills -----
  static constexpr double kSkillAttemptTime = 5;  // seconds until it gives up
  int32_t RequestedSkill() const;                 // the slot that the animator is asked for
  void DropSkillOnItsWay();
  bool IsSkillForbidden(int32_t slot, const Datatable::ActiveSkill& skill) const;
  bool IsHeld() const;  // by an abnormal state
  static bool IsPlayersSkill(Row<Datatable::ActiveSkill> skill);
  bool IsExistCooltimeSkill() const;
  int32_t GetUsableActiveSkillIndex() const;
  void StartSkill(int32_t slot, int32_t skillAniIndex);
  bool CheckSkill(int32_t slot, bool refind, bool isFirstCheck);
  void SetCheckInputSkill(bool isCheckSkill);
  void ResetSkill(int32_t slot, bool isResetInput);
  void CancelSkill(SKILL_TYPE type);
  Routine CheckSkillCooltime(int32_t slot, Row<Datatable::ActiveSkill> skill);
  void StartCheckingAutoSkill();
  Routine CheckingAutoSkill();
  void ExecuteConditionSkill(ConditionSkillData& data);
  void InitDangerSkill();
  void StartDangerSkill();
  void EndDangerSkill();
  Routine PlayDangerSkill();

  // ----- skills at work -----
  void StateEnterSkill();
  void StateExitSkill(AnimState next);
  void TurnToNormalSkillObjective();
  void SkillEventProjectile(int32_t boneIndex, const AggroActionData& action, PROJECTILE type);
  void SkillEventResult(const Ref<BattleUnit>& objective, AggroActionData& action,
                        Row<Datatable::ActiveSkill> skill);
  void SkillEventFunctions(Ref<BattleUnit> objective, AggroActionData& action,
                           Row<Datatable::ActiveSkill> skill);
  void AdjustSkillFunction(CharacterBase& target, AggroActionData& action,
                           Row<Datatable::ActiveSkill> skill,
                           Row<Datatable::ActiveSkillFunction> function, double atk);
  void OnFunctionChain(CharacterBase& target, AggroActionData& action,
                       Row<Datatable::ActiveSkill> skill,
                       Row<Datatable::ActiveSkillFunction> function);
  void SkillEventFunctionsForProjectileChain(CharacterBase& target, AggroActionData& action,
                                             Row<Datatable::ActiveSkill> skill);
  bool OnFunctionProjectileNextChain(CharacterBase& target, AggroActionData& action,
                                     Row<Datatable::ActiveSkillFunction> function);
  Routine OnFunctionRepeat(AggroActionData action, Row<Datatable::ActiveSkillFunction> function);
  void StartFocusTouchSkill(bool isFatalSkill);
  void EndFocusTouchSkill();
  void EndFocusTouchSkillTime();
  void EndFocusTouchSkillAction();

  // ----- effects and sounds -----
  std::string FindObjectiveEffectPrefabName(int32_t slot) const;
  void PlaySoundEffect(const Ref<AudioClip>& clip);
  void OnEndPlaySoundEffect(Ref<SoundManagerAudioSource> source);
  Routine PlayHitEffect();

  // ----- buffs -----
  struct BuffCast {
    const Datatable::Buff& row;
    const Datatable::ActiveSkillFunction& function;
    int32_t skillLv, skillIndex;
    int32_t count = 1;  // casts at once
  };
  Rec<BuffStackData> FindBuffStack(int32_t idBuff) const;
  Rec<BuffData> StartBuffData(BuffStackData& stack, const Ref<CharacterBase>& from, double atk,
                              const BuffCast& cast);
  void EndBuffData(const Rec<BuffStackData>& stack, Rec<BuffData> data, bool isStopRoutine,
                   bool isByMaxStack);
  bool IsShieldUsedUp(const BuffData& data);
  void StartBuffElements(BuffData& data, const BuffCast& cast);
  void StartBuffElement(BuffData& data, const BuffCast& cast, int32_t id, float param1,
                        float param2);
  void EndBuffElements(BuffData& data, bool isStopRoutine);
  void StartBuffElementOnce(BuffElementData& element, int32_t state, float time, float distance);
  void StartBuffElementCont(const Ref<CharacterBase>& from, int32_t typeGroup, int32_t value);
  void StartBuffElementProvoked(CharacterBase& from);
  void StopSkillOf(ABNORMAL_STATE state);
  Routine PlayBuffTicks(Rec<BuffElementData> element, float duration);
  void ShowBuffIcon(int32_t idBuff, bool isBuff, int32_t number);
  void HideBuffIcon(int32_t idBuff, bool isBuff, int32_t number);
  void ShowBuffText(bool isBuff, const BuffData& data);
  // One of the two effects that a buff has. The other effect follows when it is over.
  using BuffEffectPlace = Ref<SkillEffect> BasicBuffData::*;
  void PlayBuffEffect(const Rec<BasicBuffData>& buff, BuffEffectPlace place,
                      const std::string& name, const std::string& symbol,
                      const std::string& next = {});
  void TakeBuffLayer(const Rec<BasicBuffData>& buff, int32_t layer);
  void PlayBuffEffects(const Rec<BuffStackData>& stack);
  void StopBuffEffect(BasicBuffData& buff);
  void StartBuff(const Rec<ArenaBuffData>& buff, const AggroActionData& action,
                 Row<Datatable::ActiveSkillFunction> function, const ArenaBattleSplit& split);
  void ChangeBuffStack(const ArenaBuffData& buff);

  // ----- of the template -----
  std::vector<TargetEffectInfo> targetEffectInfos;
  std::vector<ObjectiveEffectInfo> objectiveEffectInfos;
  float runAnimSpeed = 1;

  std::vector<Ref<Renderer>> m_Renderers;
  std::vector<Ref<Material>> m_CharacterMaterials;  // those that can be tinted
  bool m_IsStarted = false;                         // these and the bones have been looked for
  std::array<Ref<SceneObject>, ToInt(BoneType::Max)> m_BoneRefs;
  std::vector<Ref<SceneObject>> m_ProjectileBones;
  Ref<SceneObject> m_TowerMoveRef;  // what a tower turns
  int32_t m_RefCount = 0;

  bool m_IsAnimSpeedChanging = false;  // it follows at the end of the frame
  int32_t m_DeadlyHitCheckCount = 0;
  float m_DeadlyHitCheckTime = 0;
  bool m_IsRush = false;
  double m_CheckMoveTime = 0;
  RoutineHandle m_KnockbackRoutine;

  double m_StartSkillTime = 0, m_NextSkillTime = 0;
  int32_t m_ToldSkill = -1;  // slot; the other player is being told that it goes for this skill
  std::vector<int32_t> m_ActiveSkillIndices;  // slots that are ready, in the order they became so
  bool m_IsCheckingAutoSkill = false;
  OrderedMap<SKILL_CONDITION, std::vector<ConditionSkillData>> m_ConditionSkillDatas;
  OrderedMap<int32_t, float> m_DangerSkillInfos;  // slot -> time of the first hit
  DangerSkillData m_DangerSkillData;
  int32_t m_CurSkillIndex = -1;
  int32_t m_SkillHitCount = 0;
  Ref<SceneObject> m_CurProjectilePrefab;

  std::vector<Ref<SkillEffect>> m_SkillMyEffects;
  std::vector<Ref<SoundManagerAudioSource>> m_EffectAudioSources;
  float m_SoundEffectSpeed = 1;

  OrderedMap<int32_t, Rec<BasicBuffData>> m_BuffLayerDatas;  // whose effect each layer shows
  static inline int32_t m_UidNext = 0;
};

}  // namespace Tarn
