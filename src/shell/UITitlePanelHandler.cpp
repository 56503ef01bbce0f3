/*
 * Leads the title scene from the first frame to the lobby. Once a GameManager exists, the panel
 * subscribes to its events and to the global ones, and from then on the download gauge, the
 * loading effect and the touch prompt follow them. The ready event brings the action that a touch
 * will run, and a completed login loads the lobby. The terms popup is shown when the saved version
 * differs from the current one, and its start button needs both boxes ticked.
 */
#include "shell/UITitlePanelHandler.h"

#include "data/SettingData.h"
#include "data/Texts.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/Global.h"
#include "framework/Logger.h"
#include "platform/Device.h"
#include "records/DeviceSaveManager.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/GameManager.h"
#include "shell/SoundManager.h"
#include "ui/BackButtonManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemBasePopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The panel's m_LoadingEffectGenerator takes this as its template, by name.
class TitleLoadingEffect : public QXAnimationItem {
  SCENE_CLASS(TitleLoadingEffect, QXAnimationItem)
};
SCENE_DATA(TitleLoadingEffect, LABEL(self, "Loading ..."))

// ----- UITitlePanelHandler -----

SCENE_DATA(UITitlePanelHandler,
           FIELDS(m_ConnectSNSPopupPrefab, m_ChangeAccountAlertPopupPrefab, m_Img_Titles,
                  m_LoadingEffectGenerator, m_Popup_Download),
           IN(m_Popup_Download, m_Text_Download, m_DownloadGauge), SET(m_Img_Titles, 1),
           OFF(m_Img_Titles), OFF(m_Popup_Download), FIELDS(m_ImgTouchToStart, m_SNSConnectButton),
           IN(m_ImgTouchToStart, OnClickBtn_TouchScreen),
           BIND(m_SNSConnectButton, OnClickBtnConnectSNS), OFF(m_SNSConnectButton),
           LABEL(m_SNSConnectButton, POPUP_CONNECT_SNS_ICON_TITLE),
           LABEL(OnClickBtn_TouchScreen, TITLE_TOUCH_TO_START),
           SET(m_LoadingEffectGenerator.m_EffectPrefab, {"TitleLoadingEffect"}))

void UITitlePanelHandler::OnFirstFrame() {
  // Nothing can be started yet: touches and the back key are ignored until OnReadyTouchToStart has
  // brought an action.
  EnableTouchToStart(false);
  if (auto back = BackButtonManager::Inst())
    back->SetSceneCB({this, &UITitlePanelHandler::OnBackKey});
  StartRoutine(Subscribe());
}

// The GameManager may appear some frames after this panel, so this looks for it once a frame and
// subscribes to nothing before.
Routine UITitlePanelHandler::Subscribe() {
  while (!GameManager::Inst()) co_await NextFrame();
  auto game = GameManager::Inst();
  using Self = UITitlePanelHandler;
  game->evtDownloadStart.Add(this, &Self::OnDownloadStart);
  game->evtDownloadCompleted.Add(this, &Self::OnDownloadCompleted);
  game->evtDownloadProgress.Add(this, &Self::OnDownloading);
  // This joins the manager to itself: the login starts when the assets are ready, and the panel
  // has no part in it.
  game->evtAssetInitCompleted.Add(game.get(), &GameManager::OnStartCairnLogin);
  game->evtGameLoginCompleted.Add(this, &Self::OnGameLoginCompleted);
  game->evtReadyTouchToStart.Add(this, &Self::OnReadyTouchToStart);
  ZU::Global::evtGlobalInitialized.Add(this, &Self::OnGlobalInitialized);
  ZU::Global::evtLoadingStart.Add(this, &Self::OnLoadingStart);
  ZU::Global::evtLoadingEnd.Add(this, &Self::OnLoadingEnd);
  m_Img_Titles.at(0)->object()->SetActive(true);
}

void UITitlePanelHandler::OnDestroyed() {
  // The receiver here is the manager, not this panel, so the subscription has to be taken back by
  // hand. If the manager outlived the panel, the next title panel would add it a second time and
  // the login would start twice.
  if (auto game = GameManager::Inst())
    game->evtAssetInitCompleted.Remove(game.get(), &GameManager::OnStartCairnLogin);
}

void UITitlePanelHandler::OnGlobalInitialized() {
  SoundManager::PlayBGM(SoundBGM::ExplorationNormal, true, true);
  // Any difference counts, not just a higher number: with 3 saved and 4 in the data the popup is
  // shown, with 4 and 4 it is not.
  if (DeviceSaveManager::Inst()->GetTermsVersion() != Datatable::settingData->TermsOfServiceVersion)
    SuperOverlayPopupManager::Inst()->ShowPopup(TemplateOf<TermsOfServicePopup>());
}

void UITitlePanelHandler::OnDownloading(int32_t current, int32_t total) {
  m_Text_Download->SetText(ZU::Util::StringFormat("{0} / {1}", current, total));
  // For 3 of 12 this fills 0.25. Without the casts the integer division would give 0 until the
  // very end.
  m_DownloadGauge->SetFillAmount(static_cast<float>(current) / static_cast<float>(total));
}

void UITitlePanelHandler::OnReadyTouchToStart(bool isManualLogin, Action<> touchAction) {
  m_bIsManualLogin = isManualLogin;
  m_SNSConnectButton->SetActive(isManualLogin);  // else nobody is known yet whom it could link
  EnableTouchToStart(true);
  evtTouchToStart = std::move(touchAction);
}
// The lock and the prompt change together, so the prompt is visible just while touches and the
// back key are accepted.
void UITitlePanelHandler::EnableTouchToStart(bool val) {
  m_bIsLocked = !val;
  m_ImgTouchToStart->SetActive(val);
}
void UITitlePanelHandler::OnClickBtn_TouchScreen() {
  Logger::Write("OnClickBtn_TouchScreen");
  if (m_bIsLocked) return;
  // Locked before the action runs, so that a second touch can't run it again. Locking afterwards
  // would also undo a new prompt that the action itself might bring up.
  EnableTouchToStart(false);
  evtTouchToStart();
}
// With a manual login the button does the same as a touch on the screen, as the player has yet to
// choose an account.
void UITitlePanelHandler::OnClickBtnConnectSNS() {
  if (m_bIsManualLogin)
    evtTouchToStart();
  else
    GlobalPopupManager::Inst()->ShowPopupByName(m_ConnectSNSPopupPrefab);
}
void UITitlePanelHandler::OnAccountChangeAlertCB(Action<bool> cb) {
  GlobalPopupManager::Inst()->ShowPopupByName(m_ChangeAccountAlertPopupPrefab, {std::move(cb)});
}

void UITitlePanelHandler::OnLoadingStart() {
  // The effect stops 0.1 seconds after a loading ends, and a new start drops that pending stop. If
  // one loading ends at 2.0 and the next starts at 2.05, the stop due at 2.1 never comes and the
  // effect runs on without a flicker.
  CancelInvoke(&UITitlePanelHandler::StopLoadingEffect);
  PlayLoadingEffect();
}
void UITitlePanelHandler::OnLoadingEnd() { Invoke(&UITitlePanelHandler::StopLoadingEffect, 0.1); }

void UITitlePanelHandler::OnGameLoginCompleted() {
  BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::Lobby, false);
}

void UITitlePanelHandler::OnBackKey() {
  if (!m_bIsLocked) BaseOperatorUnit::ExitGame(false);
}

// ----- TermsOfServicePopup -----

SCENE_DATA(TermsOfServicePopup, FIELDS(m_DescText, m_Agreements),
           IN(m_Agreements, m_Terms, m_Privacy), IN(m_Terms, OnClickTermsCheckBtn, OnClickTermsBtn),
           IN(OnClickTermsCheckBtn, m_TermsCheckBox),
           IN(m_Privacy, OnClickPrivacyCheckBtn, OnClickPrivacyBtn),
           IN(OnClickPrivacyCheckBtn, m_PrivacyCheckBox), WITH(m_Agreements, ColumnLayout),
           FIELDS(m_StartButton, m_StartButtonGrayScaleGroup),
           ON(m_StartButtonGrayScaleGroup, m_StartButton), BIND(m_StartButton, OnClickStartBtn),
           LABEL(self, TERMS_OF_SERVICE_TITLE), LABEL(m_DescText, TERMS_OF_SERVICE_DESC),
           LABEL(OnClickPrivacyBtn, SETTING_PRIVACY), LABEL(OnClickTermsBtn, SETTING_TERMS),
           LABEL(OnClickPrivacyCheckBtn, TERMS_OF_SERVICE_AGREE),
           LABEL(OnClickTermsCheckBtn, TERMS_OF_SERVICE_AGREE),
           LABEL(m_StartButton, TERMS_OF_SERVICE_GAME_START), EXPECTED(m_StartButton))

void TermsOfServicePopup::Show(const Args& values) {
  Super::Show(values);
  UpdateUI();
  CompleteShowAnimation();
}
// Draws everything from the two flags, so each change of a flag has to be followed by a call. The
// tag marks a box that still waits for its tick.
void TermsOfServicePopup::UpdateUI() {
  m_TermsCheckBox->SetCheckBoxOn(m_isTermsAgree);
  m_TermsCheckBox->object()->SetTag(m_isTermsAgree ? "" : "Expected");
  m_PrivacyCheckBox->SetCheckBoxOn(m_isPrivacyAgree);
  m_PrivacyCheckBox->object()->SetTag(m_isPrivacyAgree ? "" : "Expected");
  // With the terms ticked and privacy not, the button is disabled and gray; the second tick turns
  // both around.
  const bool isReady = m_isTermsAgree && m_isPrivacyAgree;
  m_StartButton->SetEnabled(isReady);
  m_StartButtonGrayScaleGroup->SetActive(!isReady);
}
void TermsOfServicePopup::OnClickTermsCheckBtn() {
  m_isTermsAgree = !m_isTermsAgree;
  UpdateUI();
}
void TermsOfServicePopup::OnClickPrivacyCheckBtn() {
  m_isPrivacyAgree = !m_isPrivacyAgree;
  UpdateUI();
}
void TermsOfServicePopup::OnClickTermsBtn() {
  Platform::Device::OpenURL(Datatable::GetUIText(UITextEnum::SETTING_TERMS_URL));
}
void TermsOfServicePopup::OnClickPrivacyBtn() {
  Platform::Device::OpenURL(Datatable::GetUIText(UITextEnum::SETTING_PRIVACY_URL));
}
void TermsOfServicePopup::OnClickStartBtn() {
  // The saved version is what OnGlobalInitialized compares at the next start, so the popup stays
  // away until the version in the data changes.
  DeviceSaveManager::Inst()->SaveTermsVersion(Datatable::settingData->TermsOfServiceVersion);
  HideNoArgument();
}

// ----- VersionLinker -----

SCENE_DATA(VersionLinker, FIELDS(m_Text_Version), ON(m_Text_Version, self))
void VersionLinker::OnFirstFrame() {
  m_Text_Version->SetText("v " + Platform::Device::AppVersion());
}

}  // namespace Tarn
