#pragma once
#include <vector>

#include "cores/CoreListFilterButtonItem.h"
#include "data/types/AccountTypes.h"
#include "data/types/ExplorationTypes.h"
#include "explore/AutoExplorationResultData.h"
#include "explore/ExploreTypes.h"
#include "records/AutoExplorationSettingData.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRect.h"
#include "ui/QXSlider.h"
#include "ui/QXText.h"
#include "ui/TabButtonGroup.h"
#include "ui/UICheckBox.h"

namespace Tarn {

struct PanelData;

// The popups around the automatic exploration. What the player sets is saved whenever one hides.

// How many searches; starts the run.
class AutoExplorationStartPopup : public PopupUI {
  SCENE_CLASS(AutoExplorationStartPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnValueChangedSearchCountSlider(float value);
  void OnClickSettingBtn();
  void OnClickStartBtn();

 private:
  void ShowPopup();
  void SetSearchCount(int32_t count);
  void Save() const;

  Ref<QXText> m_SearchCountText;
  Ref<QXSlider> m_SearchCountSlider;
  Rec<AutoExplorationSettingData> m_SettingData;
};

// All settings: what ends a run, and what it plays.
class AutoExplorationSettingPopup : public PopupUI {
  SCENE_CLASS(AutoExplorationSettingPopup, PopupUI)
 public:
  using TabType = AutoExplorationSettingPopupTabType;
  using Buttons = std::vector<Ref<CoreListFilterButtonItem>>;

  void Show(const Args& values) override;  // Rec<AutoExplorationSettingData>, which it changes
  void Hide(const Args& values) override;
  void OnClickSearchCountMinusBtn() { ChangeSearchCount(-1); }
  void OnClickSearchCountMinusXBtn() { ChangeSearchCount(-10); }
  void OnClickSearchCountPlusBtn() { ChangeSearchCount(1); }
  void OnClickSearchCountPlusXBtn() { ChangeSearchCount(10); }
  void OnValueChangedSearchCountSlider(float value);
  void OnClickAlarmCheckBox();
  void OnClickResetBtn();
  void OnClickStartBtn();

 private:
  void ShowPopup(Rec<AutoExplorationSettingData> data);
  void InitUI();
  void UpdateUI();
  void OnClickTabButton(int32_t index);
  void ChangeSearchCount(int32_t delta);
  void SetSearchCount(int32_t count);
  int32_t* MaskOf(AutoExplorationFilterType type) const;
  void SetFilterItems(AutoExplorationFilterType type, const Buttons& buttons);
  void OnClickFilterItem(Ref<CoreListFilterButtonItem> button);
  void Save() const;

  Ref<TabButtonGroup> m_TabButtonGroup;
  std::vector<Ref<QXScrollRect>> m_ScrollRects;  // by TabType
  Ref<QXText> m_SearchCountText;
  Ref<QXSlider> m_SearchCountSlider;
  Ref<SceneObject> m_StopItemRow, m_StopCardRow, m_PlayMonsterStageRow, m_PlayBattleRow,
      m_PlayGatherRow;
  Buttons m_StopItemButtons, m_StopCardButtons, m_PlayMonsterStageButtons, m_PlayBattleButtons,
      m_PlayGatherButtons;
  Ref<UICheckBox> m_AlarmCheckBox;
  Rec<AutoExplorationSettingData> m_SettingData;
};

// Stands on the screen while a run is on. Its button ends the run, or, away from the exploration
// screen, reserves that.
class AutoExplorationPopup : public PopupUI {
  SCENE_CLASS(AutoExplorationPopup, PopupUI)
 public:
  void Show(const Args& values) override;  // the settings and the result, as records
  void OnClickStopBtn();
  void OnExecuteBackButton() { OnClickStopBtn(); }
  void SetForceStop();

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void SetInfoText();
  void SetStopButton();
  bool IsEnableStop() const;
  void ChangeReserveStop(bool isReserve);
  void OnWillShowPanel(Rec<PanelData> panelData);
  void OnUpdateUserData(UserDataFlag updateFlag) { UpdateUserData(); }
  void UpdateUserData();

  Ref<QXText> m_InfoText;  // none in battles
  Ref<QXText> m_StopButtonText;
  Ref<SceneObject> m_EffectObject;
  Rec<AutoExplorationSettingData> m_SettingData;
  Rec<AutoExplorationResultData> m_ResultData;
  bool m_isForceStop = false;
};

// What it has brought, and why it ended.
class AutoExplorationResultPopup : public PopupUI {
  SCENE_CLASS(AutoExplorationResultPopup, PopupUI)
 public:
  void Show(const Args& values) override;  // settings, result, AutoExplorationStopReason, int32_t

 private:
  void ShowPopup(const AutoExplorationSettingData& setting, const AutoExplorationResultData& result,
                 AutoExplorationStopReason reason, int32_t reasonValue);

  Ref<QXText> m_InfoText, m_ReasonText;
};

}  // namespace Tarn
