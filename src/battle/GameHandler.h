#pragma once
#include <array>
#include <string>
#include <vector>

#include "battle/BattleServices.h"
#include "battle/GameCharInfo.h"
#include "data/types/Constant.h"
#include "records/TarnDictionary.h"

namespace Tarn {

class StageHelperHandler;

// The player's hand in a battle, and the hand of whoever plays by itself: charges of touch skills,
// fatal skills, slow motion, and who stands in which place of an arena team.
//
// Units are known by their game slot: own ones in the order of the formation, then the enemy's. The
// cards of the display have slots of their own, -1 for a unit that was taken out.
class GameHandler : public Component, public SkillController {
  SCENE_CLASS(GameHandler, Component)
 public:
  using Characters = BattleScene::Characters;
  using HeroDatas = BattleDisplay::HeroDatas;
  using GameCharInfos = BattleDisplay::GameCharInfos;

  // Of the stage: where units belong, and where they start.
  const Ref<SceneObject>& characterParent() const { return m_CharacterParent; }
  const Ref<StageHelperHandler>& stageHelperHandler() const { return m_StageHelperHandler; }

  struct Battle {
    std::vector<int32_t> gameFormationIds;  // elites in the first places, then supports
    int32_t elitePlaces = Constant::FormEliteMax;
    std::vector<bool> isAutoSkillEnables;  // by place; on where there is none
    const Characters& myCharacters;        // in the formation's order, without empty places
    int32_t enemyEliteCount = 0;
    const Characters& enemyCharacters;
    int32_t bossIndex = -1, leaderIndex = -1;  // among the enemies
    bool isRaidBattle = false;
    std::string userNickname;
    // Of the enemy's heroes, by id.
    const TarnDictionary<int32_t, Rec<TarnHeroData>>* enemyHeroes = nullptr;
  };
  void Initialize(const Battle& battle);
  bool isInited() const { return m_IsInited; }
  void StopGame();

  // ----- touches on cards, by their place -----
  void UseTouchSkillByUI(int32_t uiSlotIndex);
  void UseFatalSkill(int32_t uiSlotIndex);
  void ChangeAutoBattle();  // after the change
  void ChangeBattleSpeed() { UpdateTimeScale(); }
  void UpdateTimeScale();

  const HeroDatas& heroDatas() const { return m_HeroDatas; }
  const GameCharInfos& GetGameCharInfos() const { return m_GameCharInfos; }
  Rec<GameCharInfo> GetGameCharInfo(int32_t slot) const;  // none outside the list
  bool IsAllDeadEliteSlots() const;

  // ----- arena teams, which take in supports -----
  // The place for the next one: a new one, or a fallen unit's; -1 for none.
  int32_t GetEmptyOrDeadEliteSlotIndex() const;
  int32_t GetEnemyEmptyOrDeadEliteSlotIndex() const;
  bool IsFreePlace(bool isMine, int32_t uiSlotIndex) const;
  int32_t GetCharacterIndexByArenaSupport(int32_t index) const;  // its game slot, or -1
  int32_t GetByArenaRandomSupportSlotIndex() const;              // an index for the above, or -1
  Ref<CharacterBase> GetEnemyCharacterByArenaSupport(int32_t index) const;
  void StartMyArenaPlacement(int32_t uiSlotIndex, int32_t slot);
  void StartEnemyArenaPlacement(int32_t uiSlotIndex, int32_t slot, bool isInstantlyUseFatal);
  bool SetPlacementBlock();  // false while another placement is on its way
  void ResetPlacementBlock() { m_IsPlacementBlock = false; }

  // ----- told by units and gauges -----
  void PlayGame(int32_t slot) override;
  void DieCharacter(int32_t slot) override;
  void ResurrectCharacter(int32_t slot) override;
  void UseReservedTouchSkill(int32_t slot) override;
  void StartTouchSkillAnim(int32_t slot) override;
  void CancelTouchSkillAnim(int32_t slot) override;
  void StartFatalSkillAnim(int32_t slot) override;
  void CancelFatalSkillAnim(int32_t slot) override;
  void EnterFocusTouchSkill(CharacterBase& unit, bool isFatal) override;
  void ExitFocusTouchSkillTime(CharacterBase& unit, bool isFatal) override;
  void ExitFocusTouchSkillAction(CharacterBase& unit, bool isFatal) override;
  void NotifyMyFatalSkillFull() override;
  void NotifyEnemyFatalSkillFull() override;

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  // How one side uses touch skills by itself.
  struct SkillAutoInfo {
    bool isBlocked = false;  // one was ordered and has neither started nor been cancelled
    double usedTime = 0;     // when the last one started
    bool isReserved = false;
    double reservedTime = 0;
    int32_t reservedGameSlotIndex = 0;
  };

  Rec<GameCharInfo> MakeGameCharInfo(const Ref<CharacterBase>& unit, int32_t slot);
  void InitForm(const Battle& battle, const Ref<CharacterBase>& boss);
  bool IsMine(int32_t slot) const { return slot < m_MyFormCount; }
  bool IsCard(int32_t slot) const;            // an own elite hero, whom the player can touch
  bool IsLeftToPlayer(int32_t slot) const;    // nobody but him decides for it now
  bool IsLeftToOpponent(int32_t slot) const;  // in a battle between two players
  bool IsFocused(const GameCharInfo& info) const;
  bool IsAutoSkillEnable(int32_t slot) const;
  SkillAutoInfo& AutoInfoOf(const CharacterBase& unit);

  // ----- touch skills -----
  Routine CheckTouchSkillCoolTimes();
  void CheckTouchSkills();
  void CheckTouchSkill(int32_t slot, GameCharInfo& info);
  void CheckEnableTouch(GameCharInfo& info);
  bool IsSatisfyTouchSkillCondition(const GameCharInfo& info) const;
  void UseTouchSkill(int32_t slot, bool isUserAction);
  void CheckAndUseTouchSkill(int32_t slot);
  bool CheckSkillAuto(const CharacterBase& unit, int32_t kind) const;
  void CheckAndUseTouchSkillNormal(GameCharacterType side);
  void CancelReservedTouchSkill(SkillAutoInfo& info);

  // ----- fatal skills -----
  int32_t FindSlotIndexByFatalSkill(GameCharacterType side) const;
  Routine CheckAndUseFatalSkill(int32_t slot);
  void OrderFatalSkill(int32_t slot);
  void NotifyNextFrame(void (GameHandler::*notify)());

  int32_t FindFreePlace(bool isMine) const;
  void ExceptCharacter(int32_t slot);

  // ----- of the scene -----
  Ref<SceneObject> m_CharacterParent;
  Ref<StageHelperHandler> m_StageHelperHandler;

  bool m_IsInited = false;
  int32_t m_MyEliteCount = 0, m_MyFormCount = 0, m_EnemyEliteCount = 0;
  int32_t m_EnemyFirstSlotIndexForFatalSkill = -1;  // the leader's, tried first
  HeroDatas m_HeroDatas;
  GameCharInfos m_GameCharInfos;
  RoutineHandle m_FatalSkillCoroutine;
  bool m_IsFatalSkillBlocked = false;  // as with touch skills
  bool m_IsFatalTimeScale = false, m_IsPlayingFatalSkill = false;
  std::vector<Ref<CharacterBase>> m_FocusTouchSkillCharacters;
  int32_t m_FocusTouchSkillTimeCount = 0;
  // Game slots, by place.
  std::vector<int32_t> m_MyEliteIndices, m_MySupportIndices, m_EnemyIndices;
  bool m_IsPlacementBlock = false;
  std::array<SkillAutoInfo, 2> m_SkillAutoInfos;  // own, enemy
  std::vector<bool> m_IsAutoSkillEnables;
};

}  // namespace Tarn
