#pragma once
#include <vector>

#include "data/Table.h"
#include "engine/Animator.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class GameStatisticsItem;
class HighRewardItem;
class RewardItemSlotItem;
class UIGameResultCharExpSlot;
class UIGameResultCharKillSlot;
struct GameResultArguments;
struct TarnRewardData;
namespace Datatable {
struct Search_Area;
}

// How a battle has ended, step by step: the banner, what has been gained, the buttons. A touch, or
// the back key, ends the present wait.
class GameResultPopup : public PopupUI {
  SCENE_CLASS(GameResultPopup, PopupUI)
 public:
  void Show(const Args& values) override;  // Rec<GameResultArguments>
  void Hide(const Args& values) override;  // whether to fight again; not, when nothing is said
  bool WillHidePopupByBackButtonManager() override;
  // Runs once, with what Hide was told.
  Ref<GameResultPopup> SetOnHidePopupWithRestartBattleAction(Action<bool> action);

  void OnClickReturnButton() { HideNoArgument(); }
  void OnClickRetryButton() { RestartBattle(); }
  void OnClickDetailButton();
  void OnClickResultButton();
  void OnClickBackgroundImage() { m_IsTapped = true; }

  void OnDisabled() override;

 private:
  bool IsRaid() const;
  bool IsHeroBattle() const;
  bool IsStage() const;
  bool IsArenaReal() const;

  struct Delta {
    int32_t point = 0, grade = 0;
  };
  Delta MakeReward();
  bool IsHighReward(const TarnRewardData& reward) const;

  Routine ResultAnimation();
  bool ShowBanner();  // false for the kinds that have none
  Routine ShowGains(Delta delta);
  Routine ShowStars();
  Routine ShowKills();
  Routine ShowHeroExp(bool isWin);
  Routine ShowPvpPoints(bool isWin, Delta delta);
  Routine ShowRacePoints();
  Routine ShowWorldBoss();
  Routine ShowGuildBattle();
  Routine ShowRaidGauge();
  void SetBossHP(float percent);
  Routine ShowRewards();
  void SetRewardItems();
  void Punch(const Ref<SceneObject>& object);
  template <class T>
  Ref<T> ShowItem(const Ref<QXPrefabGenerator>& generator);
  static void EndPunch(const Ref<SceneObject>& object);
  Wait WaitForSecondsOrTap(double seconds);
  void RestartBattle();

  // ----- of the scene -----
  Ref<SceneObject> m_ResultObj;
  // Each makes its part when a battle needs it.
  Ref<QXPrefabGenerator> m_PvpResultGenerator, m_RaceResultGenerator, m_WorldBossResultGenerator,
      m_GuildBattleResultGenerator, m_StatisticsGenerator;
  Ref<Animator> m_VictoryAnimator, m_DefeatAnimator, m_DrawAnimator;
  // Victory, then defeat or draw; each for battles against players, then for others.
  std::vector<Ref<AnimatorController>> m_VictoryDefeatAnimatorControllers;
  Ref<SceneObject> m_VictoryStarParent;
  std::vector<Ref<QXImage>> m_VictoryStarImageTransforms;
  Ref<SceneObject> m_RaidParent;
  Ref<QXImage> m_BossFaceImage;
  Ref<QXGauge> m_BossHPGauge;
  Ref<QXText> m_BossHPText;
  Ref<QXImage> m_BossWinHP;  // where the raid is won
  std::vector<Ref<Sprite>> m_BossWinHPSprites;
  Ref<SceneObject> m_RaidTimeOverObj, m_OpponentGoneObj;
  Template<UIGameResultCharKillSlot> m_ResultCharKillSlotPrefab;
  Ref<SceneObject> m_ResultCharKillSlotParent;
  Template<UIGameResultCharExpSlot> m_ResultCharExpSlotPrefab;
  Ref<SceneObject> m_ResultCharSlotParent;
  Template<HighRewardItem> m_HighRewardItemPrefab;
  Template<RewardItemSlotItem> m_RewardItemSlotPrefab;
  Ref<SceneObject> m_ResultItemSlotParent;
  Ref<SceneObject> m_StatisticsButtonObj, m_ReturnButtonObj;
  Ref<SceneObject> m_TapObject;  // touched by who can't wait for the next step
  Ref<UICostButtonLinker> m_RetryCostButton;

  Row<Datatable::Search_Area> Area;
  Rec<GameResultArguments> BattleResultArguments;
  Ref<GameStatisticsItem> m_StatisticsItem;
  Event<bool> m_OnHidePopupWithRestartBattleAction;
  Ref<SceneObject> m_ResultItem;  // the part that is shown
  int32_t RaceBattleChestGrade = 0, RaceBattleChestLevel = 0;
  bool m_IsTapped = false;
  bool m_IsWinHP = false;
  std::vector<Ref<UIGameResultCharExpSlot>> m_CharExpSlots;
  std::vector<Ref<SceneObject>> m_CharObjSlots, m_RewardItems;
};

}  // namespace Tarn
