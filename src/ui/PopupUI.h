#pragma once
#include <string>

#include "engine/Args.h"
#include "engine/Component.h"
#include "engine/Tween.h"
#include "framework/FlagSynchronizer.h"
#include "ui/AppendOrClear.h"
#include "ui/UITypes.h"

namespace Tarn {

// A motion with which popups come and go; stands on the popup's own object. It ignores the time
// scale: dialogs open over a paused battle.
struct PopupMotion {
  virtual UIAnimationEffectorType animationEffectorType() const = 0;
  virtual Tween Invoke(const Ref<SceneObject>& rectTransform) = 0;

 protected:
  ~PopupMotion() = default;
};

// An effect that plays whenever it is switched on, and tells once when it is over.
struct PopupEffect {
  virtual void SetOnlyCompleteAction(Action<> action) = 0;  // in place of all others

 protected:
  ~PopupEffect() = default;
};

// The base of every popup. A popup layer (PopupManager) makes it from its template, shows it and is
// told when it has hidden. A popup says how it fills itself:
//
//   void ListPopup::Show(const Args& values) {
//     Super::Show(values);                       // blocks input, plays the show motion
//     m_Title->SetText(values.at(0).As<std::string>());
//     CompleteShowAnimation();                   // at once, or when its content is ready
//   }
// One that has to clear up when it goes, or that takes its time, overrides Hide and ends it with
// CompleteHideAnimation().
//
// Callers chain what they want to be told on what ShowPopup returns.
class PopupUI : public Component {
  SCENE_CLASS(PopupUI, Component)
 public:
  bool isUseDefaultBackground() const { return m_IsUseDefaultBackground; }
  bool isAutoHideClickDefaultBackground() const { return m_IsAutoHideClickDefaultBackground; }
  bool isDestroyAtHide() const { return m_IsDestroyAtHide; }
  bool isPauseEventAction() const { return m_IsPauseEventAction; }
  bool isIgnoreHidePopupByBackButtonManager() const {
    return m_IsIgnoreHidePopupByBackButtonManager;
  }
  const std::string& alias() const { return m_Alias; }  // none: empty
  // The player has opened it, and nobody closes it for him: an automatic search waits.
  bool isPlayersOwn() const { return m_IsPlayersOwn; }
  virtual bool isShow() const;  // also while it shows and hides
  bool isHiding() const { return m_Phase == Phase::Hiding; }

  // ----- what a popup extends; overrides call Super's, but for Hide -----
  void OnCreated() override;
  void OnDestroyed() override;
  virtual void Show(const Args& values) = 0;
  virtual void Hide(const Args& values) { CompleteHideAnimation(); }
  // Whether the back key may hide it. A popup that refuses keeps the key from everything else.
  virtual bool WillHidePopupByBackButtonManager() { return true; }
  virtual void HidePopupByBackButtonManager() { HideNoArgument(); }
  virtual void OnClickDefaultBackgroundImage();
  // For close buttons: HANDLERS(OnClickDefaultHideAction).
  virtual void OnClickDefaultHideAction() { HideNoArgument(); }

  // ----- for popup layers -----
  void ShowPopupByManager(Action<Ref<PopupUI>> hidePopupAction, const Args& values);
  virtual void HidePopupByManager(const Args& values);
  // Brings a hide that is still running to its end, its actions included.
  void FinishHide();

  void HideNoArgument() { HidePopupByManager({}); }
  // The next show clears it: set it on what ShowPopup returned.
  Ref<PopupUI> SetAlias(std::string alias);
  // Every show by a touch does this. What opens after a request has been answered needs it said.
  Ref<PopupUI> SetPlayersOwn(bool isPlayersOwn = true);
  // Only in the first call on this instance.
  Ref<PopupUI> SetInitOnceAction(const Action<Ref<PopupUI>>& initAction);
  // Run once, after the next show or hide that completes. They add up; nullptr drops them.
  Ref<PopupUI> SetShowPopupAction(Action<> showPopupAction);
  Ref<PopupUI> SetHidePopupAction(Action<> hidePopupAction);

  // The popup's own part of the show or hide is done; the motion may still run.
  void CompleteShowAnimation() { m_FlagSynchronizer.ResetFlag(kContent); }
  void CompleteHideAnimation() { m_FlagSynchronizer.ResetFlag(kContent); }

  // To go on when it is hidden; an ended handle when it isn't shown:
  //   co_await popup->WaitForHide();
  RoutineHandle WaitForHide();

  // The latest of the calls to Show and Hide: grows with each.
  int32_t transition() const { return m_Transition; }

 protected:
  virtual void OnCompleteShowAnimation();
  virtual void OnCompleteHideAnimation();
  virtual void OnCompleteShowAnimationItem() { CompleteShowAnimation(); }

  Event<> m_ShowPopupAction, m_HidePopupAction;

 private:
  enum Flag { kAnimation, kContent };
  enum class Phase { Idle, Showing, Hiding };
  void Begin(Phase phase);
  bool PlayAnimationSetter(const Ref<PopupMotion>& animationSetter);

  bool m_IsUseDefaultBackground = true;
  bool m_IsAutoHideClickDefaultBackground = false;
  bool m_IsDestroyAtHide = false;
  bool m_IsPauseEventAction = false;
  bool m_IsIgnoreHidePopupByBackButtonManager = false;
  // For popups whose content is ready when an effect is over: KIND(m_ShowAnimationItem, ...).
  Ref<Component> m_ShowAnimationItem;

  std::string m_Alias;
  bool m_IsPlayersOwn = false;
  bool m_IsInit = false;
  Ref<PopupMotion> m_ShowAnimationSetter, m_HideAnimationSetter;
  FlagSynchronizer m_FlagSynchronizer;
  RoutineHandle m_WaitForHide;
  Action<Ref<PopupUI>> m_DefaultHidePopupAction;
  Tween m_Motion;  // of the running show or hide
  Phase m_Phase = Phase::Idle;
  int32_t m_Transition = 0;
};

}  // namespace Tarn
