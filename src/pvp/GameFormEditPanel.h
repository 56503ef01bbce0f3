/*
 * Lets the player put heroes into elite and support places and shows at once what the choice
 * means. Heroes are handled as places in sortedHeros: InitForm sorts them, restores the saved
 * formation, draws it and then opens the hero list. Clicks on the list or on a slot change
 * eliteIndices and supportIndices, after which UpdateForm redraws the slots, the combat points,
 * the mark on the start button and the list. For gathering, a click hands one hero to
 * m_GatherInfoItem instead. Both index lists and the kept combat points have a meaning only
 * together with the present order of sortedHeros.
 */
#pragma once
#include <map>
#include <vector>

#include "data/types/DeckTypes.h"
#include "data/types/ExplorationTypes.h"
#include "explore/ExplorationEnemyCardItem.h"
#include "pvp/GameFormEditCharListItem.h"
#include "ui/MaxResourceObserver.h"
#include "ui/Panel.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class GameFormEditGatherInfoItem;
class GameFormEditRaceBoxItem;
class GameFormEditTabInfoItem;
class GameFormSelectPopup;
class HeroList;
class HeroListItem;
class PvpGradeItem;
class RewardSlotsItem;
struct GameFormData;
struct InStageInfoData;

// Before every battle: the opponent, the player's formation and the heroes to choose from. Also
// sends a hero to a gathering point.
//   {Rec<TarnEPData> card, Vector3 where the card lies in the world}
//
// The formation is the one that the device keeps, and is edited in place.
class GameFormEditPanel : public Panel, public INeedCheckItems {
  SCENE_CLASS(GameFormEditPanel, Panel)
 public:
  const Rec<TarnEPData>& EventPoint() const { return m_EventPoint; }
  const Ref<HeroList>& HerosView() const { return m_HeroList; }  // none while the panel is hidden

  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnCreated() override;
  void OnDisabled() override;
  std::vector<CheckedItem> OnNeedCheckItems() override;

  void OnClickGameFormSelect();
  void SelectGameForm(int32_t gameFormIndex);
  void OnClickAutoSettingButton();
  void OnRaceBattleSeasonRewardButtonClick();

  // ----- heroes (GameFormEditPanelHeroes.cpp) -----
  void OnClickHeroListItem(Ref<HeroListItem> item);
  // Elite slots are numbered from 0 and support slots from Formation::FirstSupport(). A click on
  // an occupied slot takes its hero out; an empty one is ignored.
  void SelectFormMemberSlot(int32_t slotIndex);

  // ----- the start (GameFormEditPanelStart.cpp) -----
  void OnClickStartBattle();
  void Save();  // without starting
  InStageInfoData GetStageInfoData() const;

 private:
  using Slots = GameFormEditCharListItem::Slots;
  using Hero = Rec<TarnHeroData>;

  // ----- layout -----
  void ShowPanel(Rec<TarnEPData> epData, Vector3 cardPosition);
  void HidePanel();
  void SetCommon(Rec<TarnEPData> epData);
  void OpenPooledHeroList();
  void LoadForm();
  void ShowFormNumber(bool isAutoIndex);
  void ShowLayout(Vector3 cardPosition);
  void ShowStage(Vector3 cardPosition);
  void ShowPvP();
  void ShowBaseRaid(Vector3 cardPosition);
  void ShowGather(Vector3 cardPosition);
  void ShowRace(Vector3 cardPosition);
  void ShowWorldBoss();
  void ShowGuildBattle();
  void ShowStartIcon(SpriteType icon);
  void ShowEnemy(Vector3 cardPosition);
  void MoveCardTo(Vector2 localPosition);
  void MoveCombatScoreGobject(float x);
  void ShowTip(const std::string& text);
  void UpdateRaceBattleSeasonRewardButtonBadge();
  void SetAutoSkillEnableButton(bool isShow);
  void SaveDeck();
  bool IsCategory(EP_CATEGORY category) const;
  Routine CheckAutoExploration();
  void ClosePanel();

  // ----- heroes -----
  void InitForm();
  // Draws the opponent's team from m_EventPoint->pvp, which must be set, into slots that get no
  // click handler.
  void InitPvpForm();
  // Renumbers the heroes: places taken before this call may mean somebody else afterwards, so the
  // formation has to be restored after it.
  void UpdateSortedHeros();
  void SetHeroRecommendations();
  // Expects the slots and sortedHeros to be ready. With isAutoFill, heroes who can't fight lose
  // their saved places too, and the free places go to the first usable ones in sortedHeros.
  void RestoreForm(bool isAutoFill);
  void RestoreRevengeForm();
  void RestoreAutoSkills();
  void AddItem(int32_t slotIndex, int32_t sortedHeroIndex);
  int32_t FindSortedHero(int32_t idHero) const;  // -1: the player doesn't own the hero
  bool IsValidHeroSlot(int32_t index) const;
  // Needs m_HeroList. Pass true after restoring, which keeps the restored auto skill switches;
  // with false they are either reset or read back from the slots.
  void UpdateForm(bool isInit);
  double ShowHero(const Ref<GameFormEditCharListItem>& slot, int32_t sortedHeroIndex);
  // Not a plain query: it also stores the present elites as last seen, so a second call in a row
  // returns false.
  bool IsChangeEliteIndices();
  void OpenHeroList();
  void ClickHeroListItem_Battle(const Ref<HeroListItem>& item);
  void ClickHeroListItem_Gather(const Ref<HeroListItem>& item);
  bool IsNotUsableHero(const Hero& hero) const;
  void ShowUnusableHeroes();
  bool IsPenaltyHero(const Hero& hero) const;
  // Looks through the elites first, then the supports, and returns an empty record when everybody
  // can go, also for an empty formation.
  Hero FindUnusableHero() const;
  bool IsUsableHeroes() const { return !FindUnusableHero(); }
  bool IsValidGameFormation() const;
  double GetMyHeroCombatPoint(int32_t sortedHeroIndex);
  int32_t HeroCount() const {
    return static_cast<int32_t>(eliteIndices.size() + supportIndices.size());
  }
  bool IsIncomplete() const;  // others could fight, too
  void CheckStartBattle();
  void CheckStartGather();
  void ExpectStart();  // as soon as somebody can go
  // Has no end of its own and rewrites isValidForm and isUsableHero on each frame, so it doesn't
  // go together with CheckStartGather, which sets the same flags.
  Routine UpdateFormGrayScale();

  // ----- the start -----
  void ClickStartGather();
  void ClickStartBattle();
  void CheckGameFormAndBattle();
  void SaveAndCheckBattle();
  void SaveInStageData();
  void CheckCostBattle();
  void StartBattle();
  void StartBaseRaid();
  void StartRevengeRaid();
  bool CheckSeason(bool isOn, const char* error);
  void StartPvpBattle();
  bool CheckPvpBattle();
  bool CheckWorldBossBattle();
  bool CheckGuildBattle();
  bool CheckBaseRaidBattleTime();
  bool CheckRevengeRaidBattleTime();
  bool CheckBaseRaidBattleTarn();
  bool CheckRevengeRaidBattleTarn();
  void CheckShield(int64_t shieldTime, Action<> goOn);
  void ShowTimeOver();
  void WinWithoutBattle();
  void MoveNext();

  // ----- the opponent -----
  Ref<SceneObject> m_EnemyObject;
  Ref<QXText> m_EnemyNameText;
  Ref<SceneObject> m_EnemyCardObject;
  Template<ExplorationEnemyCardItem> m_EnemyCardPrefab;
  Ref<SceneObject> m_StageEnemyCombatPointBox;
  Ref<QXText> m_StageEnemyCombatPointText;
  Ref<RewardSlotsItem> m_RewardSlotsItem;
  Ref<GameFormEditTabInfoItem> m_TabInfoItem;
  Ref<SceneObject> m_PvpObject;
  Ref<QXText> m_EnemyLevelText;
  Ref<PvpGradeItem> m_EnemyPvpGradeItem, m_MyPvpGradeItem;
  Ref<SceneObject> m_EnemyCharSlotParent;
  Ref<QXText> m_PvpCombatPointText, m_MyLevelText, m_MyNameText;
  Ref<GameFormEditGatherInfoItem> m_GatherInfoItem;
  Ref<SceneObject> m_RaceDescObject;
  Ref<QXText> m_RaceDescText;
  Ref<QXButton> raceBattleSeasonRewardButton;
  Ref<SceneObject> raceBattleSeasonRewardButtonBadge;
  Ref<GameFormEditRaceBoxItem> m_RaceBoxItem;
  Ref<SceneObject> m_WorldBossObject, m_GuildBattleObject;
  Ref<SceneObject> tipGobject;
  Ref<QXText> tipText;
  Vector2 m_EnemyCardPos{0, 40}, enemyCardWithTipPosition{-120, 40}, m_BaseEnemyCardPos{0, 0};
  Vector2 rewardSlotsPosition{0, -180}, rewardSlotsWithTipPosition{160, -60};

  // ----- the formation -----
  Ref<SceneObject> m_GameFormEditCharSlotParent;
  // Serves the player's elite and support slots and the opponent's slots alike.
  Template<GameFormEditCharListItem> m_GameFormEditCharSlotPrefab;
  std::vector<Ref<SceneObject>> m_MyCombatPointBoxes;
  std::vector<Ref<QXText>> m_MyCombatPointTexts;  // without and with support slots
  Ref<QXButton> m_AutoSkillEnableSettingButton;
  Ref<QXImage> m_AutoSkillEnableOnImage, m_AutoSkillEnableOffImage;
  Ref<SceneObject> m_GameFormNumberObject;
  Ref<QXText> m_GameFormNumberText;
  Ref<SceneObject> m_AutoExplorationObject;
  Ref<SceneObject> m_GameFormSelectButtonObject;
  Template<GameFormSelectPopup> m_GameFormSelectPopupPrefab;
  Ref<SceneObject> m_HeroListParent;
  Template<HeroList> m_HeroListPrefab;

  // ----- the start -----
  Ref<QXButton> m_StartBattleBtn;
  Ref<QXImage> m_StartBattleDecoImage;
  Ref<UICostButtonLinker> m_StartInstantCost;
  Ref<SceneObject> m_RetryObj, m_WorldBossStartObject;
  Ref<QXText> m_WorldBossTokenText;
  Shared<SpriteSet> m_IconSpriteSet;

  Rec<TarnEPData> m_EventPoint;
  GameFormBattleType m_BattleType = GameFormBattleType::None;
  int32_t m_GameFormIndex = 0;
  bool m_IsAutoForm = false;  // of automatic exploration, which has formations of its own
  // idHeroes is read by slot number, with supports from Formation::FirstSupport() on, and
  // isAutoSkillEnables by elite slot.
  Rec<GameFormData> m_GameFormData;
  int32_t m_MaxEliteHeroCount = 0, m_MaxSupportHeroCount = 0;
  std::vector<bool> m_IsAutoSkillEnables;  // of the elite slots
  // Places in sortedHeros, ascending: the strongest protectors stand in front.
  std::vector<Hero> sortedHeros;
  // A hero stands in one of the two at most. Elites fill up first, and both stay sorted, so that
  // position i is drawn in slot i of its group.
  std::vector<int32_t> eliteIndices, supportIndices;
  std::vector<int32_t> tempEliteIndices;     // as last seen
  std::map<int32_t, double> myCombatPoints;  // by place in sortedHeros
  Slots m_EliteSlots, m_SupportSlots, m_PvpEliteSlots;
  size_t curMyCombatPointIndex = 0;
  // The start button is tagged as expected only while both are true.
  bool isValidForm = false, isUsableHero = false;
  bool isBattleCost = false;
  int32_t battleCostItemID = 0, battleCostValue = 0;
  bool isShowAutoSkillEnable = false;
  Ref<HeroList> m_HeroList;
  Ref<ExplorationEnemyCardItem> m_EnemyCardItem;
};

}  // namespace Tarn
