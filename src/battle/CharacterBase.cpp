/*
 * Carries a unit through its life in battle: set back, entrance, fight, death, fade and a possible
 * return. PlayGame registers its threat and has StartPlayGame set its skills going; StopGame takes
 * the threat back, and Die goes through StopGame before it tells the arena link, the scene, the
 * skill controller and the summons or owner. The waits are routines, and isPlayingGame is the flag
 * that tells entrances, life times and repeated deaths whether they still apply. ReadyResurrect
 * has to come before Resurrect, since it clears isDead and the state of the last life. The last
 * methods pass BattleUnit's requests on to the scene and the display.
 */
#include "battle/CharacterBase.h"

#include <algorithm>
#include <cmath>

#include "battle/BattleServices.h"
#include "battle/BuffData.h"
#include "battle/CharacterStateMachine.h"
#include "battle/SkillEffect.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillTables.h"
#include "data/types/Constant.h"
#include "data/types/Tag.h"
#include "engine/Animator.h"
#include "engine/Navigation.h"
#include "engine/Physics.h"
#include "engine/Renderer.h"
#include "engine/SceneData.h"
#include "engine/Time.h"

namespace Tarn {

SCENE_DATA(CharacterBase, FIELDS(runAnimSpeed, targetEffectInfos, objectiveEffectInfos),
           WITH(self, Animator, NavAgent, CapsuleCollider),
           SET(self.CapsuleCollider.center, {0, 1, 0}),
           CALLS(OnSkillEvent, RegisterProjectile, OnSkillMyEffect, OnPlaySoundEffect,
                 OnSkillTimeEnd, OnSkillActionEnd, OnConditionSkillDie))

namespace {

constexpr const char* kColor = "_Color";
constexpr const char* kAdditiveColor = "_AdditiveColor";
constexpr Color kWaiting(0.6f, 0.6f, 0.6f, 1);

}  // namespace

// The count goes up here and down in the destructor, so a hold kept by a routine keeps the unit's
// refCount above 0 through its waits. An empty unit is accepted.
UnitHold::UnitHold(const Ref<CharacterBase>& unit) : unit_(unit) {
  if (unit_) unit_->IncRef();
}
UnitHold::~UnitHold() {
  if (unit_) unit_->DecRef();
}

bool CharacterBase::IsMyHero() const {
  return gameCharType == GameCharacterType::MyCharacter && charType == CHARACTER_TYPE::HERO;
}
bool CharacterBase::IsEnemyHero() const {
  return gameCharType == GameCharacterType::EnemyCharacter && charType == CHARACTER_TYPE::HERO;
}
bool CharacterBase::isTarn() const { return charData && charData->Role == ROLE::TARN; }

// ----- hooks -----

void CharacterBase::OnCreated() {
  animator = object()->Get<Animator>();
  nvAgent = object()->Get<NavAgent>();
  capsuleCollider = object()->Get<CapsuleCollider>();
  FindRenderers();
}

// Can be called again at any time, as both lists are built anew. The second list holds only
// materials with the character shader; ChangeColor tints those, while SetAlpha goes over all
// renderers.
void CharacterBase::FindRenderers() {
  m_Renderers = object()->GetAll<Renderer>();
  for (auto* child : object()->children())
    for (auto& renderer : child->GetAllInChildren<Renderer>()) m_Renderers.push_back(renderer);
  m_CharacterMaterials.clear();
  for (auto& renderer : m_Renderers)
    for (auto& material : renderer->materials())
      if (material && material->shader == Constant::CharacterShaderName)
        m_CharacterMaterials.push_back(material);
}

void CharacterBase::OnEnabled() { SetAlpha(1); }  // it may have faded the last time

void CharacterBase::OnFirstFrame() {
  m_BoneRefs = {object()->Find("Master"), object()->Find("Ref_Bip01 Spine2"),
                object()->Find("Ref_Bip01 Head")};
  // The list's size is the number of the next name, so the search ends at the first gap: with
  // bones 0, 1 and 3, only 0 and 1 are found.
  while (auto bone = object()->Find("ProjectileBone" + std::to_string(m_ProjectileBones.size())))
    m_ProjectileBones.push_back(bone);
  FindRenderers();
  // Has to be set before Start runs, because the entrance routines that it leads to give up
  // without it.
  m_IsStarted = true;
  StartRoutine(Start());
}

void CharacterBase::OnFrame() {
  if (isMoving) UpdateCheckMove();
}

Routine CharacterBase::Start() {
  // The list was filled in OnFirstFrame; a renderer that is destroyed during this frame leaves an
  // empty entry, which the count below finds.
  co_await NextFrame();
  // Parts of the body may have become one.
  if (std::ranges::count(m_Renderers, Ref<Renderer>()) > 0) FindRenderers();
  if (charType == CHARACTER_TYPE::RACE_HERO)
    PlayGameForRaceBattle();
  else if (BattleScene::Inst().isArenaBattle())
    PlayGameForArenaBattle();
}

// ----- a new battle -----

void CharacterBase::StartNewGame() { m_UidNext = 0; }

// Works in two parts. What comes before the early return belongs to one life and is cleared for a
// resurrection as well.
void CharacterBase::InitValue(bool isResurrect) {
  ResetTotalDamage();
  reservedPosIndex = -1;
  isDead = isExceptGame = isMoving = false;
  isAllowAction = true;
  m_DeadlyHitCheckCount = 0;
  m_DeadlyHitCheckTime = deadlyHitImmunityEndTime = 0;
  isCheckReservedPos = m_IsCheckingAutoSkill = isDamageImmunity = isSimulateSkill = false;
  m_ToldSkill = -1;
  touchChargeTimeRate = worldBossDamageAmplify = 1;
  owner = nullptr;
  summons.clear();
  curAnimState = nextAnimState = AnimState::None;
  nextActionType = NextActionType::None;
  focusTouchSkillData = {};
  m_DangerSkillData = {};
  m_ActiveSkillIndices.clear();

  m_BuffLayerDatas.clear();
  buffStackDatas.clear();
  contBuffElementDatas.clear();
  uidRemoveBuffElements.clear();
  m_SkillMyEffects.clear();
  m_KnockbackRoutine = {};
  m_TowerMoveRef = nullptr;
  // A unit that comes back keeps its display callbacks, skill levels, skills and summon limits.
  // Clearing them here would leave it without skills, since Resurrect doesn't set them up again.
  if (isResurrect) return;
  isInstantlyUseFatal = false;
  checkSkillObjectiveAction = {};
  updateHPGaugeAction = {};
  updateHPTotalDamageAction = {};
  updateHPMultiplierAction = {};
  updateDamageAction = {};
  skillLvs.clear();
  activeSkillDatas.clear();
  m_ConditionSkillDatas.clear();
  summonLimits.clear();
  ResetColor();  // its last battle may have ended while it came back to life
}

// ----- playing -----

void CharacterBase::PlayGame() {
  isPlayingGame = true;
  m_NextSkillTime = Time::Now() - 1;
  if (animator) animator->Behaviour<CharacterStateMachine>()->SetCharacter(this);
  if (gameCharType == GameCharacterType::MyCharacter) object()->SetTag(Tag::MyCharacter);
  if (gameCharType == GameCharacterType::EnemyCharacter) object()->SetTag(Tag::EnemyCharacter);
  SetRush(false);
  MakeAggroDatas();
  AddAggroDataToTargets(GetInitBonusAggroValue());
  // A summon doesn't announce itself to the SkillController, neither here nor in Die; only units
  // without an owner do.
  if (!owner) SkillController::Inst().PlayGame(gameSlotIndex);
  Invoke(&CharacterBase::StartPlayGame, 0);
}

void CharacterBase::StartPlayGame() {
  const auto& scene = BattleScene::Inst();
  const bool isMine = gameCharType == GameCharacterType::MyCharacter;
  // The wish stays set only if there is a fatal skill and UseUserSkill accepts it. Without such a
  // skill, UseUserSkill isn't even called.
  if (isInstantlyUseFatal && (!GetSkillData(SKILL_TYPE::FATAL_SKILL, SKILL_USE::FATAL) ||
                              !UseUserSkill(SKILL_TYPE::FATAL_SKILL, true)))
    isInstantlyUseFatal = false;
  for (int32_t slot = 0; slot < std::ssize(activeSkillDatas); ++slot) {
    auto skill = GetSkillData(slot);
    if (!skill) continue;
    if (skill->UseType == SKILL_USE::AURA) {
      AggroActionData action;
      if (!GetAggroActionData(action, slot)) continue;
      // Sets skillObjective, which both branches below hand on, so it has to come first.
      FindSkillObjective(To<SKILL_OBJECTIVE>(skill->Objective));
      // In a real arena battle the aura isn't applied here: an own unit's goes through ArenaLink,
      // and nothing is done for an enemy's. Cooldown skills below follow the same split and run
      // for own units only.
      if (!scene.isArenaRealBattle())
        SkillEventResult(skillObjective, action, skill);
      else if (isMine)
        ArenaLink::Inst().SimulateSkill(*this, slot, Of(skillObjective), false);
    } else if (skill->UseType == SKILL_USE::COOL && (!scene.isArenaRealBattle() || isMine)) {
      // A skill that is ready from the start joins the queue at once, in slot order; the others go
      // through their cooldown first.
      if (skill->ActiveStart == 1)
        m_ActiveSkillIndices.push_back(slot);
      else
        StartRoutine(CheckSkillCooltime(slot, skill));
    }
  }
  if (IsExistCooltimeSkill()) StartCheckingAutoSkill();
}

void CharacterBase::PlayGameForRaceBattle() { StartRoutine(StartPlayRaceBattle()); }
void CharacterBase::PlayGameForArenaBattle() { StartRoutine(StartPlayArenaBattle()); }

// Both are called for an object that is new, too early, and again once it has started. A summon
// plays by then.
Routine CharacterBase::StartPlayRaceBattle() {
  if (!m_IsStarted || isPlayingGame) co_return;
  PlayBirthEffect(RaceBirthEffect);
  co_await ShowEntrance(2);
}
Routine CharacterBase::StartPlayArenaBattle() {
  if (!m_IsStarted || isPlayingGame) co_return;
  co_await ShowEntrance(1);
}
// The tint is taken off in any case. After the wait everything is checked again, as the unit may
// have died, the battle may be over, or a second entrance that ran alongside may have started it
// already.
Routine CharacterBase::ShowEntrance(float time) {
  ChangeColor(kWaiting, {0.73f, 0.7f, 0.89f, 1});
  co_await WaitSeconds(time);
  ResetColor();
  if (!isPlayingGame && !isDead && BattleScene::Inst().gameState() == GameState::Play) PlayGame();
}

void CharacterBase::StopGame() {
  isPlayingGame = false;
  StopMove(false);
  RemoveAggroDatas();
  RemoveAggroDataToTargets();
}

void CharacterBase::WinGame(bool isWin) {
  if (isWin && !isDead && animator && animator->ActiveAndEnabled())
    animator->SetTrigger(AnimParam::Win);
}

// ----- death -----

void CharacterBase::Die() {
  // Also stops a second death: StopGame clears the flag, so another call, by a hit or by
  // CheckLifeTime, ends here.
  if (!isPlayingGame) return;
  SetCurHP(0);
  StopGame();
  isDead = true;
  PrepareAnyState(AnimState::Dead);
  if (animator) animator->SetFlag(AnimParam::IsDead, true);

  auto& scene = BattleScene::Inst();
  if (scene.isArenaRealBattle()) ArenaLink::Inst().ArenaDie(*this);
  ArenaLink::Inst().DieCharacter(*this);
  if (gameCharType == GameCharacterType::EnemyCharacter &&
      (charType == CHARACTER_TYPE::BOSS || charType == CHARACTER_TYPE::MONSTER))
    scene.UpdateQuestAction(QUEST_OBJECTIVE::KILL_MONSTER, idData);
  scene.CheckGameState(*this);
  if (!owner) {
    SkillController::Inst().DieCharacter(gameSlotIndex);
    // Goes over a copy, so the loop stays valid whatever a death does to the list. These summons
    // don't call NotifySummonDie, because their owner has stopped playing by now; one that dies
    // before its owner does.
    for (const auto& summon : std::vector(summons))
      if (summon) summon->Die();
  } else if (owner->isPlayingGame) {
    Of(owner)->NotifySummonDie(*this);
  }
  StartRoutine(Disappear());
}

void CharacterBase::NotifySummonDie(CharacterBase& summon) {
  auto found = std::ranges::find(summons, Ref<CharacterBase>(&summon));
  if (found != summons.end()) summons.erase(found);
}

Routine CharacterBase::Disappear() {
  // With a clip of 2 seconds, a Tarn lies for 5 seconds and any other unit for 2.5 before it
  // fades.
  co_await WaitSeconds(GetDieAnimationClipLength() + (isTarn() ? 3.f : 0.5f));
  constexpr double kFadeTime = 1;
  // The last alpha may stay above 0: frames of 0.4 seconds show 1, 0.6 and 0.2, then the unit is
  // removed.
  for (double elapsed = 0; elapsed <= kFadeTime; elapsed += Time::Delta()) {
    SetAlpha(static_cast<float>(1 - elapsed / kFadeTime));
    co_await NextFrame();
  }
  BattleScene::Inst().RemoveCharacter(*this);
}

void CharacterBase::StopDisappear() {
  // Keeps Disappear from reaching RemoveCharacter, which would take the unit out of the scene.
  StopRoutine("Disappear");
  StopSkillMyEffect();
}

void CharacterBase::ReadyResurrect() {
  if (capsuleCollider) capsuleCollider->SetEnabled(true);
  if (nvAgent) nvAgent->SetEnabled(true);
  // Clears isDead but leaves isPlayingGame false, so the unit stands tinted and idle until
  // Resurrect. The tint comes after it, to mark this wait.
  InitValue(true);
  ChangeColor(kWaiting, {0.5f, 0.5f, 0, 1});
}

void CharacterBase::Resurrect(int64_t hp, float lifeTime) {
  ResetColor();
  // The inner max keeps the upper bound from falling below 0, since std::clamp is undefined when
  // its bounds are crossed. With a MaxHP of 300, an hp of 500 becomes 300.
  SetCurHP(std::clamp<int64_t>(hp, 0, std::max<int64_t>(MaxHP, 0)));
  PlayGame();
  SkillController::Inst().ResurrectCharacter(gameSlotIndex);
  if (!BattleScene::Inst().isArenaRealBattle()) StartRoutine(CheckLifeTime(lifeTime));
}

Routine CharacterBase::CheckLifeTime(float lifeTime) {
  const double end = Time::Now() + lifeTime;
  while (Time::Now() < end) {
    // A unit that died or was stopped before its time must not be killed by this routine later. A
    // lifeTime of 0 skips the loop and leads straight to Die.
    if (!isPlayingGame) co_return;
    co_await NextFrame();
  }
  Die();
}

// ----- looks -----

void CharacterBase::SetAlpha(float alpha) {
  for (auto& renderer : m_Renderers) {
    if (!renderer) continue;
    // Changes only the alpha, so a tint survives the fade.
    for (auto& material : renderer->materials())
      if (material && material->Has(kColor)) material->colors[kColor].a = alpha;
  }
}

// Replaces the whole main colour, alpha included, so a tint with alpha 1 also undoes a fade on
// these materials.
void CharacterBase::ChangeColor(Color mainColor, Color additiveColor) {
  for (auto& material : m_CharacterMaterials) {
    if (!material) continue;
    material->colors[kColor] = mainColor;
    material->colors[kAdditiveColor] = additiveColor;
  }
}
void CharacterBase::ResetColor() { ChangeColor({1, 1, 1, 1}, {0, 0, 0, 1}); }

void CharacterBase::SetLayer(int32_t layer) {
  // The object's own layer stands for all the rest: when it matches, renderers and effects aren't
  // looked at.
  if (object()->layer() == layer) return;
  object()->SetLayer(layer);
  for (auto& renderer : m_Renderers)
    if (renderer) renderer->object()->SetLayer(layer);
  // Effects have to move along, because during a fatal skill the camera draws the focus layer
  // alone and would leave them out.
  for (auto& effect : m_SkillMyEffects)
    if (effect) effect->SetLayer(layer);
}
void CharacterBase::ResetLayer() { SetLayer(Layers::Named("Default")); }

// ----- what it tells -----

void CharacterBase::CallUpdateHPAction() {
  updateHPGaugeAction(uiSlotIndex, hpPercent());
  updateHPTotalDamageAction(totalDamage());
  // The bar is worked out only when somebody listens for it.
  if (updateHPMultiplierAction) {
    const auto bar = statCalculator.GetHPInfo(CurHP);
    updateHPMultiplierAction(totalDamage(), bar.multiplier, bar.hpPercent);
  }
}

std::vector<Ref<BattleUnit>> CharacterBase::GetCharacterList(GameCharacterType side) const {
  // Returns a new list of base references, so a caller can go on iterating while units leave the
  // scene's own list.
  const auto& units = BattleScene::Inst().GetCharacterList(side);
  return {units.begin(), units.end()};
}
float CharacterBase::gameTime() const { return BattleScene::Inst().gameTime(); }
void CharacterBase::UpdateGameStat(int32_t index, GameStatType type, int64_t value) {
  BattleScene::Inst().UpdateGameStat(index, type, value);
}
void CharacterBase::UpdateGameStat(int32_t index, GameStatType type, int32_t slot, int64_t value) {
  BattleScene::Inst().UpdateGameStat(index, type, slot, value);
}
void CharacterBase::AddFatalSkillPoint(GameCharacterType side, float point) {
  BattleScene::Inst().AddFatalSkillPoint(side, point);
}
void CharacterBase::ShowDamageNumber(DamageFontType font, DamageFontColorType color,
                                     int64_t number) {
  BattleDisplay::Inst().ShowDamageNumber(*this, font, color, number);
}
void CharacterBase::ShowDamageMsgText(UITextEnum text) {
  BattleDisplay::Inst().ShowDamageMsgText(*this, text);
}

}  // namespace Tarn
