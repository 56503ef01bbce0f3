/*
 * Declares a popup whose pages are chosen by tabs, with a group of click handlers for each page.
 * The handlers change the live settings or open one of the popups held as templates, and the
 * UpdateAccountPage, UpdateOptionPage and UpdateNoticePage group redraws what is shown. A JSON
 * copy of the settings is kept beside the live ones.
 */
#pragma once
#include <string>
#include <vector>

#include "data/types/UITextEnum.h"
#include "shell/GameAlarmListItem.h"
#include "shell/GameHelpListItem.h"
#include "shell/SNSConnectItem.h"
#include "ui/PopupUI.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXSlider.h"
#include "ui/SpriteSet.h"
#include "ui/TabButtonGroup.h"
#include "ui/ToastAlarmPopup.h"
#include "ui/UICheckBox.h"

namespace Tarn {

// These three are named below just as arguments of Template, so a declaration is enough and their
// headers stay out of this one.
class CouponPopup;
class LanguageSettingPopup;
class ResetAccountPopup;

// The player's account and settings, and the help. What is changed here acts at once and is saved
// when the popup closes.
class GameSettingPopup : public PopupUI {
  SCENE_CLASS(GameSettingPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

  void OnClickTab(int32_t tabIndex) { SelectTab(tabIndex); }

  // ----- account -----
  void OnClickBtnProfile() {}
  // A player in a guild is told to leave it first. Otherwise a warning comes, and after it the
  // account goes only if the right word is typed in.
  void OnClickBtnResetAccount();
  void OnClickBtnLogOut();
  void OnClickBtnTerms();
  void OnClickBtnPrivacy();
  void OnClickBtnCommunity();
  void OnClickBtnInquiry();
  void OnClickBtnCoupon();

  // ----- options -----
  void OnClickBtnEffectSoundOnOff();
  void OnClickBtnBGMOnOff();
  void OnSoundEffectSlideChanged(float value);
  void OnBGMSlideChanged(float value);
  // On and off are two boxes over one value. Both handlers end in SetPreventSleep, so a change to
  // the rule belongs there.
  void OnClickBtnPreventSleepOn() { SetPreventSleep(true); }
  void OnClickBtnPreventSleepOff() { SetPreventSleep(false); }
  void OnClickBtnFPS(int32_t fpsGrade);
  void OnClickBtnLanguageSelect();

  // ----- notices -----
  void OnClickBtnAlertAll();
  // Switching all off also clears the notice, the night and the single alerts. Switching it on
  // again brings back the others but leaves night off.
  void OnClickBtnAlertNotice();
  // Refused with a message while all alerts are off. Switching the notice alert off clears the
  // night alert too.
  void OnClickBtnAlertNight();

  // ----- help -----
  void OnHelpItemClicked(int32_t idHelpGroup);
  void OnHelpDetailViewClicked();

 private:
  void InitUI();
  void Clear();
  void SelectTab(int32_t index);
  void UpdateOptionTab();  // the page that is shown
  void UpdateAccountPage();
  void UpdateOptionPage();
  void UpdateNoticePage();
  void SetPreventSleep(bool isPreventSleep);
  void ShowToastAlarm(UITextEnum text);
  void DeleteAccount();
  void SaveGameSetting();
  void OnSaveGameSettingCallBack();

  Template<LanguageSettingPopup> m_LanguagePopUpPrefab;
  Template<ToastAlarmPopup> m_ToastAlarmPopupPrefab;
  Template<ResetAccountPopup> m_ResetAccountPopupPrefab;
  Template<CouponPopup> m_CouponPopupPrefab;
  Ref<TabButtonGroup> m_TabButtonGroup;
  // Position 1 is the options, position 2 the notices. The tests touch them by these numbers.
  std::vector<Ref<SceneObject>> m_TabItems;  // by GameSettingTabType

  Ref<QXRawImage> m_RawImageProfile;
  Ref<QXText> m_TextCSCode, m_TextNickname, m_TextLevel, m_TextVersion;
  Template<SNSConnectItem> m_ConnectItemPrefab;
  Ref<SceneObject> m_ConnectItemsParent, m_BtnLogout;

  Shared<SpriteSet> m_GameSettingSpriteSet;
  Ref<QXImage> m_ImageEffectSound, m_ImageBGM;
  Ref<QXSlider> m_SliderSoundEffect, m_SliderSoundBGM;
  Ref<SceneObject> m_PreventSleepTitle, m_FPSTitle;
  Ref<UICheckBox> m_CheckBoxPreventSleepOn, m_CheckBoxPreventSleepOff;
  Ref<UICheckBox> m_CheckBoxFPSLow, m_CheckBoxFPSMid, m_CheckBoxFPSHigh;

  Ref<SceneObject> m_AllAlertObj, m_NightAlertObj;
  Ref<UICheckBox> m_CheckBoxAlertAll, m_CheckBoxAlertNotice, m_CheckBoxAlertNight;
  Template<GameAlarmListItem> m_GameAlarmListItemPrefab;
  Ref<QXScrollRect> m_GameAlarmScroll;

  Template<GameHelpListItem> m_HelpListItemPrefab;
  Template<GameHelpDetailListItem> m_HelpDetailListItemPrefab;
  Ref<SceneObject> m_HelpItemDetailView;
  Ref<QXScrollRect> m_HelpItemScroll, m_HelpDetailScroll;
  Ref<QXText> m_TextDetailViewTitle;

  // It is text and not a reference, so later changes to the live settings don't reach it.
  std::string m_OldSettingDataJson;  // as the popup found them
  bool m_IsBGMLoaded = false;        // the music plays, though perhaps silently
  std::vector<Ref<GameAlarmListItem>> m_ListGameAlarmItem;
  std::vector<Ref<SNSConnectItem>> m_ConnectList;
};

}  // namespace Tarn
