/*
 * Runs the settings window with its four tabs for account, options, notices and help. The switches
 * change the data held by DeviceSaveManager in place and then call UpdateOptionTab, which redraws
 * the visible page from that data. Show keeps the game settings as JSON; hiding the window or
 * choosing a language saves them if the JSON has changed since. The help tab swaps a list of
 * topics for a detail view and borrows the back button while a topic is open.
 */
#include "shell/GameSettingPopup.h"

#include <map>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/DeviceRoutines.h"
#include "data/GameTime.h"
#include "data/HelpTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "platform/Device.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnUserData.h"
#include "server/AccountRequests.h"
#include "server/Login.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shell/AccountLinks.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/LanguageSettingPopup.h"
#include "shell/PlatformManager.h"
#include "shell/ResetAccountPopup.h"
#include "shell/SoundManager.h"
#include "social/CouponPopup.h"
#include "ui/BackButtonManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The order of m_TabItems has to match the tab buttons and GameSettingTabType, because SelectTab
// and UpdateOptionTab use the tab's number as an index. The three FPS boxes share one handler and
// differ in the bound grade, 1 to 3, which UpdateOptionPage compares again.
SCENE_DATA(
    GameSettingPopup,
    FIELDS(m_LanguagePopUpPrefab, m_ToastAlarmPopupPrefab, m_ResetAccountPopupPrefab,
           m_CouponPopupPrefab, m_TabButtonGroup, m_TabItems, m_ConnectItemPrefab,
           m_GameSettingSpriteSet, m_GameAlarmListItemPrefab, m_HelpListItemPrefab,
           m_HelpDetailListItemPrefab),
    IN(m_TabItems[0], m_RawImageProfile, m_TextCSCode, m_TextNickname, m_TextLevel, m_TextVersion,
       m_ConnectItemsParent, m_BtnLogout, OnClickBtnResetAccount, OnClickBtnTerms,
       OnClickBtnPrivacy, OnClickBtnCommunity, OnClickBtnInquiry, OnClickBtnCoupon),
    IN(m_TabItems[1], m_ImageEffectSound, m_SliderSoundEffect, m_ImageBGM, m_SliderSoundBGM,
       m_PreventSleepTitle, m_FPSTitle, OnClickBtnLanguageSelect),
    IN(m_PreventSleepTitle, m_CheckBoxPreventSleepOn, m_CheckBoxPreventSleepOff),
    IN(m_FPSTitle, m_CheckBoxFPSLow, m_CheckBoxFPSMid, m_CheckBoxFPSHigh),
    IN(m_TabItems[2], m_AllAlertObj, m_CheckBoxAlertNotice, m_NightAlertObj, m_GameAlarmScroll),
    IN(m_AllAlertObj, m_CheckBoxAlertAll), IN(m_NightAlertObj, m_CheckBoxAlertNight),
    IN(m_TabItems[3], m_HelpItemScroll, m_HelpItemDetailView),
    IN(m_HelpItemDetailView, m_TextDetailViewTitle, m_HelpDetailScroll, OnHelpDetailViewClicked),
    SET(m_TabItems, 4), WITH(m_ConnectItemsParent, ColumnLayout),
    BIND(m_BtnLogout, OnClickBtnLogOut), BIND(m_ImageEffectSound, OnClickBtnEffectSoundOnOff),
    BIND(m_ImageBGM, OnClickBtnBGMOnOff), BIND(m_SliderSoundEffect, OnSoundEffectSlideChanged),
    BIND(m_SliderSoundBGM, OnBGMSlideChanged),
    BIND(m_CheckBoxPreventSleepOn, OnClickBtnPreventSleepOn),
    BIND(m_CheckBoxPreventSleepOff, OnClickBtnPreventSleepOff),
    BIND(m_CheckBoxFPSLow, OnClickBtnFPS, 1), BIND(m_CheckBoxFPSMid, OnClickBtnFPS, 2),
    BIND(m_CheckBoxFPSHigh, OnClickBtnFPS, 3), BIND(m_CheckBoxAlertAll, OnClickBtnAlertAll),
    BIND(m_CheckBoxAlertNotice, OnClickBtnAlertNotice),
    BIND(m_CheckBoxAlertNight, OnClickBtnAlertNight), HANDLERS(OnClickDefaultHideAction),
    LABEL(self, SETTING_TITLE),
    TABS(m_TabButtonGroup, SETTING_ACCOUNT, SETTING_OPTION, SETTING_ALARM, SETTING_HELP),
    LABEL(OnClickBtnCommunity, SETTING_COMMUNITY), LABEL(OnClickBtnCoupon, SETTING_COUPON),
    LABEL(OnClickBtnInquiry, SETTING_INQUIRY), LABEL(OnClickBtnPrivacy, SETTING_PRIVACY),
    LABEL(OnClickBtnResetAccount, SETTING_ACCOUNT_RESET), LABEL(OnClickBtnTerms, SETTING_TERMS),
    LABEL(m_BtnLogout, SETTING_LOGOUT), LABEL(OnClickBtnLanguageSelect, SETTING_LANGUAGE),
    LABEL(m_PreventSleepTitle, SETTING_PREVENT_SCREEN_SLEEP),
    LABEL(m_CheckBoxPreventSleepOn, SETTING_ON), LABEL(m_CheckBoxPreventSleepOff, SETTING_OFF),
    LABEL(m_FPSTitle, SETTING_GRAPHIC_FRAME), LABEL(m_CheckBoxFPSLow, SETTING_FPS_LOW),
    LABEL(m_CheckBoxFPSMid, SETTING_FPS_MID), LABEL(m_CheckBoxFPSHigh, SETTING_FPS_HIGH),
    LABEL(m_CheckBoxAlertAll, SETTING_ALERT_ALL),
    LABEL(m_CheckBoxAlertNotice, SETTING_ALERT_NOTICE),
    LABEL(m_CheckBoxAlertNight, SETTING_ALERT_NIGHT), LABEL(m_ImageBGM, SETTING_BGM),
    LABEL(m_ImageEffectSound, SETTING_EFFECT_SOUND), LABEL(OnHelpDetailViewClicked, "Back"),
    LABEL(OnClickDefaultHideAction, COMMON_CLOSE))

static GameSettingData& Settings() { return *DeviceSaveManager::Inst()->gameSettingData; }
// Like Settings, this gives a reference into the manager's own data, so an assignment through it
// counts at once for everyone who reads it there.
static SoundSettingData& Sounds() { return *DeviceSaveManager::Inst()->soundSettingData; }

// ----- coming and going -----

void GameSettingPopup::Show(const Args& values) {
  Super::Show(values);
  // Taken before InitUI, since drawing an alarm row for the first time adds its default entry to
  // the settings. That entry can then count as a change and be saved on hiding.
  m_OldSettingDataJson = DeviceSaveManager::Inst()->GetGameSettingDataJson();
  m_TabButtonGroup->Init({this, &GameSettingPopup::OnClickTab})->SelectTab(0);
  InitUI();
  // Has to follow InitUI, which leaves all pages switched on; this keeps the account page alone
  // and fills it.
  SelectTab(ToInt(GameSettingTabType::Account));
  CompleteShowAnimation();
}

void GameSettingPopup::Hide(const Args& values) {
  SaveGameSetting();
  // Takes the help page's handler off the back button, in case the window is closed while a topic
  // is open.
  if (auto back = BackButtonManager::Inst()) back->SetBackButtonCB({});
  Clear();
  CompleteHideAnimation();
}

void GameSettingPopup::InitUI() {
  m_RawImageProfile->SetTexture(PlatformManager::Inst()->ProfileTexture);
  // Lists take their rows while they are shown.
  for (auto& page : m_TabItems) page->SetActive(true);
  // The list may still be off from a topic that was open when the window was last closed.
  m_HelpItemScroll->object()->SetActive(true);
  // Gives back the rows of an earlier showing, which would otherwise stand beside the new ones.
  Clear();
  m_HelpItemDetailView->SetActive(false);
  for (const auto& [id, group] : Datatable::dtHelpGroup)
    m_HelpItemScroll->GetReuseItem(m_HelpListItemPrefab)
        ->SetData(id, {this, &GameSettingPopup::OnHelpItemClicked});
  // One row is enough: GATHER_COMPLETE is the id that GameAlarmListItem lets the player switch.
  m_ListGameAlarmItem = {m_GameAlarmScroll->GetReuseItem(m_GameAlarmListItemPrefab)};
  m_ListGameAlarmItem[0]->SetData(ToInt(SETTING_PUSH::GATHER_COMPLETE));
  m_ConnectList = SNSConnectItem::MakeRows(
      m_ConnectItemPrefab, m_ConnectItemsParent, Bound(this, [this](SNSConnectType type) {
        // The page is redrawn through the action handed over here, so the rows show the new link.
        AccountLinks::ConnectSNS(type, {this, &GameSettingPopup::UpdateAccountPage});
      }));

  const auto& user = *AccountDataStore::instance()->user;
  m_TextCSCode->SetText(
      Datatable::GetUIText(UITextEnum::SETTING_CS_CODE, TarnHandler::GetCSCode()));
  m_TextNickname->SetText(Datatable::GetUIText(UITextEnum::SETTING_NICKNAME, user.GetNickname()));
  m_TextLevel->SetText(Datatable::GetUIText(UITextEnum::SETTING_USER_LEVEL, user.level));
  m_TextVersion->SetText(
      Datatable::GetUIText(UITextEnum::SETTING_VERSION, Platform::Device::AppVersion()));
  // With the music muted on opening, it counts as not yet started, and OnClickBtnBGMOnOff starts
  // it at the first unmuting.
  m_IsBGMLoaded = !Sounds().isMuteSoundBGM;
}

void GameSettingPopup::Clear() {
  SNSConnectItem::ReturnRows(m_ConnectList);
  m_HelpItemScroll->Clear();
  m_HelpDetailScroll->Clear();
  m_GameAlarmScroll->Clear();
  // These are the same rows that the scroll has just taken back; UpdateNoticePage must not touch
  // them any more.
  m_ListGameAlarmItem.clear();
}

void GameSettingPopup::SaveGameSetting() {
  const std::string json = DeviceSaveManager::Inst()->GetGameSettingDataJson();
  // The whole text is compared, so a box switched on and off again costs no write. The new text
  // becomes the mark afterwards, and a later Hide saves only if something changed after this save.
  if (json == m_OldSettingDataJson) return;
  DeviceSaveManager::Inst()->SaveGameSetting(json);
  m_OldSettingDataJson = json;
}
void GameSettingPopup::OnSaveGameSettingCallBack() {
  // Saved before the restart, so that the changes don't depend on Hide still being called.
  SaveGameSetting();
  BaseOperatorUnit::RestartApp();
}

// ----- tabs -----

void GameSettingPopup::SelectTab(int32_t index) {
  for (size_t i = 0; i < m_TabItems.size(); ++i)
    m_TabItems[i]->SetActive(static_cast<int32_t>(i) == index);
  if (index == ToInt(GameSettingTabType::Help)) return;
  UpdateOptionTab();
  OnHelpDetailViewClicked();
}

// Redraws whichever page is active, not only the options, so a handler needn't know its tab. While
// the help is shown no case fits and nothing happens.
void GameSettingPopup::UpdateOptionTab() {
  auto isShown = [this](GameSettingTabType tab) {
    return m_TabItems.at(static_cast<size_t>(tab))->active();
  };
  if (isShown(GameSettingTabType::Notice)) return UpdateNoticePage();
  if (isShown(GameSettingTabType::Account)) return UpdateAccountPage();
  if (isShown(GameSettingTabType::Option)) return UpdateOptionPage();
}

// ----- account -----

void GameSettingPopup::UpdateAccountPage() {
  for (const auto& row : m_ConnectList) row->UpdateUI();
  m_BtnLogout->SetActive(false);
}

void GameSettingPopup::OnClickBtnResetAccount() {
  // Asked before the warning, so a guild member never gets as far as the delete dialog.
  if (AccountDataStore::instance()->IsOnGuildMembership()) {
    SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::GUILD_SECEDE_BEFORE_RESET);
    return;
  }
  // Deleting takes two confirmations: OK here only opens the reset popup, and its OK button runs
  // DeleteAccount.
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::SETTING_WARNING_ACCOUNT_RESET, UITextEnum::SETTING_DELETE)
      ->SetClickOKButtonAction(Bound(this, [this] {
        GlobalPopupManager::Inst()
            ->ShowPopup(m_ResetAccountPopupPrefab)
            ->SetClickOkButton({this, &GameSettingPopup::DeleteAccount});
      }));
}
// All that follows hangs on the success of the request; after a failure the local data and the
// session are left alone here. The restart waits until the player has clicked the message away.
void GameSettingPopup::DeleteAccount() {
  TarnHandler::doResetAccount()->SetSuccessAction([] {
    // The new account may have the same number, but not the heroes of the saved formations.
    DeviceSaveManager::Inst()->SetUID(0, false);
    SystemPopupManager::Inst()
        ->ShowOneButtonPopup(Translate("Your account is deleted. The game starts anew."))
        ->SetClickButtonAction(&BaseOperatorUnit::RestartApp);
  });
}

void GameSettingPopup::OnClickBtnLogOut() {
  SystemPopupManager::Inst()->ShowTwoButtonPopup(UITextEnum::SETTING_CONFIRM_LOGOUT);
}
void GameSettingPopup::OnClickBtnTerms() { Util::OpenTermsURL(); }
void GameSettingPopup::OnClickBtnPrivacy() {
  Platform::Device::OpenURL(Datatable::GetUIText(UITextEnum::SETTING_PRIVACY_URL));
}
void GameSettingPopup::OnClickBtnCommunity() {
  Platform::Device::OpenURL(Datatable::GetUIText(UITextEnum::SETTING_COMMUNITY_URL));
}
void GameSettingPopup::OnClickBtnInquiry() {
  // Fills in the same code that the account page shows, so the message tells which account it is
  // about.
  Platform::Device::OpenURL(
      Datatable::GetUIText(UITextEnum::SETTING_MAILTO, TarnHandler::GetCSCode()));
}
void GameSettingPopup::OnClickBtnCoupon() {
  GlobalPopupManager::Inst()->ShowPopup(m_CouponPopupPrefab);
}

// ----- options -----

void GameSettingPopup::UpdateOptionPage() {
  const auto& sounds = Sounds();
  // A muted sound still shows its stored volume on the disabled slider, and unmuting brings that
  // value back.
  auto show = [this](const Ref<QXImage>& image, const Ref<QXSlider>& slider, bool isMuted,
                     float volume) {
    image->SetSprite(m_GameSettingSpriteSet->GetSprite(isMuted ? SpriteType::GameSetting_Sound_Off
                                                               : SpriteType::GameSetting_Sound_On));
    slider->SetEnable(!isMuted);
    slider->SetValue(volume);
  };
  show(m_ImageEffectSound, m_SliderSoundEffect, sounds.isMuteSoundEft, sounds.volumeEffect);
  show(m_ImageBGM, m_SliderSoundBGM, sounds.isMuteSoundBGM, sounds.volumeBGM);
  const auto& settings = Settings();
  // Both boxes come from one flag, so exactly one of the pair is on.
  m_CheckBoxPreventSleepOn->SetCheckBoxOn(settings.isPreventSleep);
  m_CheckBoxPreventSleepOff->SetCheckBoxOn(!settings.isPreventSleep);
  // A grade of 2 checks the middle box alone; a value outside 1 to 3 would leave all three empty.
  m_CheckBoxFPSLow->SetCheckBoxOn(settings.fpsGrade == 1);
  m_CheckBoxFPSMid->SetCheckBoxOn(settings.fpsGrade == 2);
  m_CheckBoxFPSHigh->SetCheckBoxOn(settings.fpsGrade == 3);
}

// The player feels and hears that a sound is on.
static void PlayVibrate() {
  Platform::Device::Vibrate();
  SoundManager::PlayEffect(SoundEffect::ExploreButton);
}

void GameSettingPopup::OnClickBtnEffectSoundOnOff() {
  bool& isMuted = Sounds().isMuteSoundEft;
  // Flipped before PlayVibrate, so the effect is already on when its sample is played.
  isMuted = !isMuted;
  if (isMuted)
    SoundManager::StopAllEffect();
  else
    PlayVibrate();
  UpdateOptionTab();
}
void GameSettingPopup::OnClickBtnBGMOnOff() {
  bool& isMuted = Sounds().isMuteSoundBGM;
  isMuted = !isMuted;
  if (isMuted) {
    // Muting only turns the volume down and leaves volumeBGM as it is, for the unmuting below.
    SoundManager::AdjustBGMVolume(0);
  } else {
    // Needed once, when the window was opened with the music muted. Later unmutings only restore
    // the volume.
    if (!m_IsBGMLoaded) SoundManager::PlayCurrentBGM(false);
    m_IsBGMLoaded = true;
    SoundManager::AdjustBGMVolume(Sounds().volumeBGM);
    PlayVibrate();
  }
  UpdateOptionTab();
}
void GameSettingPopup::OnSoundEffectSlideChanged(float value) {
  // Events of the slider are dropped while the sound is muted, so they can't overwrite the volume
  // that unmuting returns to.
  if (Sounds().isMuteSoundEft) return;
  Sounds().volumeEffect = value;
  if (value <= 0)
    SoundManager::StopAllEffect();
  else
    SoundManager::AdjustEffectVolume(value);
}
void GameSettingPopup::OnBGMSlideChanged(float value) {
  if (Sounds().isMuteSoundBGM) return;
  Sounds().volumeBGM = value;
  SoundManager::AdjustBGMVolume(value);
}

void GameSettingPopup::SetPreventSleep(bool isPreventSleep) {
  Settings().isPreventSleep = isPreventSleep;
  // SetSleepTimeout is given no value, so the setting has to be stored before the call.
  // ApplyFpsGrade below needs the same order.
  DeviceSaveManager::Inst()->SetSleepTimeout();
  UpdateOptionTab();
}
void GameSettingPopup::OnClickBtnFPS(int32_t fpsGrade) {
  Settings().fpsGrade = fpsGrade;
  Util::ApplyFpsGrade();
  UpdateOptionTab();
}
void GameSettingPopup::OnClickBtnLanguageSelect() {
  GlobalPopupManager::Inst()
      ->ShowPopup(m_LanguagePopUpPrefab)
      ->SetInitSaveSettingAction({this, &GameSettingPopup::OnSaveGameSettingCallBack});
}

// ----- notices -----

void GameSettingPopup::UpdateNoticePage() {
  const auto& settings = Settings();
  m_GameAlarmScroll->ScrollToFirst();
  m_CheckBoxAlertAll->SetCheckBoxOn(settings.isAllAlert);
  m_CheckBoxAlertNotice->SetCheckBoxOn(settings.isNoticeAlert);
  m_CheckBoxAlertNight->SetCheckBoxOn(settings.isNightAlert);
  // The rows read their switches anew, which is how a click on the box for all alerts reaches
  // them.
  for (auto& row : m_ListGameAlarmItem) row->UpdateUI();
}

// The date is taken from the server's time, shifted to the player's zone, and not from the
// device's clock. At 23:30 UTC a player nine hours ahead reads the date of the next day.
void GameSettingPopup::ShowToastAlarm(UITextEnum text) {
  const auto date =
      Util::GetDateTimeFromUnixTime(TarnHandler::serverTime() + Util::GetLocalTimeOffset());
  GlobalPopupManager::Inst()->ShowPopup(
      m_ToastAlarmPopupPrefab, {Datatable::GetUIText(text, date.year, date.month, date.day)});
}

// Switching all on sets the notices and the game alerts but leaves the night alerts as they are,
// so those need a click of their own. Switching all off clears every one of them, night included.
void GameSettingPopup::OnClickBtnAlertAll() {
  auto& settings = Settings();
  const bool isOn = settings.isAllAlert = !settings.isAllAlert;
  settings.isNoticeAlert = isOn;
  if (!isOn) settings.isNightAlert = false;
  // The alarm row adds its entry when it is first drawn in InitUI, so the loop finds it here.
  for (auto it = settings.gameAlerts.begin(); it != settings.gameAlerts.end(); ++it)
    it.value() = isOn;
  if (DeviceSaveManager::Inst()->IsCurrentLanguageEqual("Korean"))
    ShowToastAlarm(isOn ? UITextEnum::SETTING_PUSH_AGREE_MSG : UITextEnum::SETTING_PUSH_DENY_MSG);
  UpdateOptionTab();
}
void GameSettingPopup::OnClickBtnAlertNotice() {
  auto& settings = Settings();
  const bool isOn = settings.isNoticeAlert = !settings.isNoticeAlert;
  // Night alerts depend on the notices and go off with them.
  if (!isOn) settings.isNightAlert = false;
  ShowToastAlarm(isOn ? UITextEnum::SETTING_PUSH_AGREE_MSG : UITextEnum::SETTING_PUSH_DENY_MSG);
  UpdateOptionTab();
}
void GameSettingPopup::OnClickBtnAlertNight() {
  auto& settings = Settings();
  // With both off, a click changes nothing and only shows why. If the night alerts are on, they
  // can be switched off whatever the notices say.
  if (!settings.isNoticeAlert && !settings.isNightAlert)
    return Say(UITextEnum::SETTING_NOT_ALLOW_NIGHTPUSH);
  settings.isNightAlert = !settings.isNightAlert;
  ShowToastAlarm(settings.isNightAlert ? UITextEnum::SETTING_NIGHT_PUSH_AGREE_MSG
                                       : UITextEnum::SETTING_NIGHT_PUSH_DENY_MSG);
  UpdateOptionTab();
}

// ----- help -----

void GameSettingPopup::OnHelpItemClicked(int32_t idHelpGroup) {
  m_HelpItemScroll->object()->SetActive(false);
  // Switched on before its list is filled, since lists take their rows while they are shown.
  m_HelpItemDetailView->SetActive(true);
  m_TextDetailViewTitle->SetText(Datatable::dtHelpGroup[idHelpGroup]->Title());
  // Back now leads from the topic to the list of topics; OnHelpDetailViewClicked takes this
  // handler off again.
  if (auto back = BackButtonManager::Inst())
    back->SetBackButtonCB({this, &GameSettingPopup::OnHelpDetailViewClicked});

  // The map sorts by key, so rows met as 12, 3, 7 are shown as 3, 7, 12, whatever order the table
  // is walked in.
  std::map<int32_t, Row<Datatable::HelpText>> pages;  // the keys of the rows give the order
  for (const auto& [key, text] : Datatable::dtHelpText)
    if (text->GroupID == idHelpGroup) pages.emplace(key, text);
  // The view is used for each topic in turn, so the paragraphs of the last one go first, and the
  // scroll position is reset after filling.
  m_HelpDetailScroll->Clear();
  for (auto& [key, text] : pages)
    m_HelpDetailScroll->GetReuseItem(m_HelpDetailListItemPrefab)->SetData(text);
  m_HelpDetailScroll->ScrollToFirst();
}
// Also called by SelectTab when no topic is open; it then sets the same state once more.
void GameSettingPopup::OnHelpDetailViewClicked() {
  m_HelpItemScroll->object()->SetActive(true);
  m_HelpItemDetailView->SetActive(false);
  if (auto back = BackButtonManager::Inst()) back->SetBackButtonCB({});
}

}  // namespace Tarn
