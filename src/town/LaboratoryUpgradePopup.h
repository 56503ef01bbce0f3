#pragma once
#include "town/LaboratoryListItem.h"
#include "ui/PopupUI.h"

namespace Tarn {

class OwnedHeroListPopup;

// A research, with the one thing that can be done with it now. Opened with its row, its state and
// the laboratory's tab; the laboratory connects the actions.
class LaboratoryUpgradePopup : public PopupUI {
  SCENE_CLASS(LaboratoryUpgradePopup, PopupUI)
 public:
  Action<int32_t /*researchID*/, int32_t /*isCash*/> ugradeAction;
  Action<> instantCompleteAction, completeAction, changeTabAction;

  void Show(const Args& values) override;
  void UpdateData(Row<Datatable::ResearchSkill> research, UpgradeStatus state, int32_t tab);

  void OnClickBtn_Normal();
  void OnClickBtn_Complete() { completeAction(); }
  void OnClickBtn_Upgrade();
  void OnClickBtn_InstantComplete();
  void OnClickBtn_MaxSkill();
  void OnClickBtn_ShowOwnedHeroList();
  void OnClickBtn_Close() { HideNoArgument(); }
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void UpdateUI();
  void ShowNext(int32_t level);
  void ShowState();
  void RefuseUpgrade();
  bool IsRunning() const;  // any research
  Routine CheckTimeLeft();

  Ref<SceneObject> m_NormalObj, m_UpgradeObj, m_CompleteObj, m_MaxLevelObj;
  Ref<SceneObject> m_BeforeLockObj, m_BeforeStatObj, m_AfterLockObj, m_AfterStatObj;
  Ref<SceneObject> m_OwnedHeroInfoBtn;
  Ref<QXText> m_SkillDescText, m_ResearchTimeText;
  Ref<QXText> m_BeforeStat, m_BeforeLevel, m_AfterStat, m_AfterLevel;
  Ref<QXText> m_UnlockLevelText;
  Ref<TimeTextLinker> m_LeftTimeTextLinker;
  ResearchTargets m_Targets;
  Ref<UICostButtonLinker> m_UpdateBtnCostLinker, m_InstantUpdateBtnCostLinker;
  Template<OwnedHeroListPopup> m_OwnedHeroListPopupPrefab;
  Ref<QXImage> m_ImageGauge;

  Row<Datatable::ResearchSkill> m_ResearchSkillData;
  Row<Datatable::ResearchCost> m_ResearchCostData;  // of the next level, or of the highest
  UpgradeStatus m_ResearchStatus = UpgradeStatus::NORMAL;
  int32_t m_SelectedTabIndex = 0;
  int32_t m_InstantCompleteCost = 0;  // cash
  bool m_IsFreeInstatlyComplete = false;
};

}  // namespace Tarn
