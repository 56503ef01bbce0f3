/*
 * Declares what the title screen is made of: the panel that follows the game's events up to the
 * touch, the popup that asks for consent, and a text with the app's version. The panel keeps a
 * lock, the kind of login and the touch action, which arrive together through OnReadyTouchToStart
 * and are used by the click handlers.
 */
#pragma once
#include "ui/QXEffectGenerator.h"
#include "ui/QXGauge.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXText.h"
#include "ui/UICheckBox.h"

namespace Tarn {

// The face of the start: shows the download, waits for a touch and hands it on.
class UITitlePanelHandler : public Component {
  SCENE_CLASS(UITitlePanelHandler, Component)
 public:
  void OnDownloadStart() { m_Popup_Download->SetActive(true); }
  void OnDownloadCompleted() { m_Popup_Download->SetActive(false); }
  void OnDownloading(int32_t current, int32_t total);
  // The action is kept until a touch runs it; a later call replaces it.
  void OnReadyTouchToStart(bool isManualLogin, Action<> touchAction);
  void OnGlobalInitialized();
  void OnGameLoginCompleted();
  void OnLoadingStart();
  void OnLoadingEnd();
  void OnClickBtn_TouchScreen();
  void OnClickBtnConnectSNS();
  // The callback is only handed on to the popup, not run here.
  void OnAccountChangeAlertCB(Action<bool> cb);

  void OnFirstFrame() override;
  void OnDestroyed() override;

 private:
  Routine Subscribe();
  void OnBackKey();
  void EnableTouchToStart(bool val);
  void PlayLoadingEffect() { m_LoadingEffectGenerator->Play(); }
  void StopLoadingEffect() { m_LoadingEffectGenerator->Stop(); }

  std::string m_ConnectSNSPopupPrefab{"ConnectSNSPopup"},
      m_ChangeAccountAlertPopupPrefab{"ChangeAccountAlertPopup"};  // templates by name
  Ref<QXEffectGenerator> m_LoadingEffectGenerator;
  Ref<SceneObject> m_ImgTouchToStart, m_SNSConnectButton, m_Popup_Download;
  Ref<QXText> m_Text_Download;
  Ref<QXGauge> m_DownloadGauge;
  std::vector<Ref<Image>> m_Img_Titles;  // the first one is shown
  // Locked from the start, since there is no touch action yet.
  bool m_bIsLocked = true, m_bIsManualLogin = false;
  Action<> evtTouchToStart;
};

// Asks for the terms of service whenever they have changed.
class TermsOfServicePopup : public PopupUI {
  SCENE_CLASS(TermsOfServicePopup, PopupUI)
 public:
  void Show(const Args& values) override;
  // Keeps the back button from closing the popup, which would get the player past the terms
  // without consent.
  bool WillHidePopupByBackButtonManager() override { return false; }
  void UpdateUI();
  void OnClickTermsBtn();
  void OnClickTermsCheckBtn();
  void OnClickPrivacyBtn();
  void OnClickPrivacyCheckBtn();
  void OnClickStartBtn();

 private:
  Ref<SceneObject> m_DescText, m_Agreements, m_Terms, m_Privacy;
  Ref<UICheckBox> m_TermsCheckBox, m_PrivacyCheckBox;
  Ref<QXButton> m_StartButton;
  Ref<QXGrayScaleGroup> m_StartButtonGrayScaleGroup;
  // Held only in this popup and unticked at first, so consent to an earlier version is not carried
  // over.
  bool m_isTermsAgree = false, m_isPrivacyAgree = false;
};

// Writes the version once, on the first frame, into the text on its own object.
class VersionLinker : public Component {
  SCENE_CLASS(VersionLinker, Component)
 public:
  void OnFirstFrame() override;

 private:
  Ref<QXText> m_Text_Version;
};

}  // namespace Tarn
