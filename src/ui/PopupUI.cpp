#include "ui/PopupUI.h"

#include "engine/SceneData.h"
#include "framework/Global.h"
#include "ui/InputBlocker.h"
#include "ui/ShownAgain.h"

namespace Tarn {

// A popup starts switched off: its layer shows it.
SCENE_DATA(PopupUI,
           FIELDS(m_IsUseDefaultBackground, m_IsAutoHideClickDefaultBackground, m_IsDestroyAtHide,
                  m_IsPauseEventAction, m_IsIgnoreHidePopupByBackButtonManager,
                  m_ShowAnimationItem),
           SET(m_ShowAnimationItem, nullptr), OFF(self))

bool PopupUI::isShow() const { return object()->active(); }

void PopupUI::OnCreated() {
  using enum UIAnimationEffectorType;
  for (auto& setter : object()->GetAll<PopupMotion>()) {
    const auto type = setter->animationEffectorType();
    if (type > PopupShowStart && type < PopupShowMax) m_ShowAnimationSetter = setter;
    if (type > PopupHideStart && type < PopupHideMax) m_HideAnimationSetter = setter;
  }
}

void PopupUI::OnDestroyed() {
  // Whoever destroys a popup that is still shown leaves its layer to clear up.
  m_DefaultHidePopupAction(this);
}

void PopupUI::Begin(Phase phase) {
  InputBlocker::SetBlockByPopup(this);
  m_Phase = phase;
  ++m_Transition;
  // What an earlier show or hide still waits for runs first when both are done.
  m_FlagSynchronizer.Init({kAnimation, kContent});
  m_FlagSynchronizer.AddWaitEvent({this, phase == Phase::Showing
                                             ? &PopupUI::OnCompleteShowAnimation
                                             : &PopupUI::OnCompleteHideAnimation});
}

bool PopupUI::PlayAnimationSetter(const Ref<PopupMotion>& animationSetter) {
  // A motion that was cut short would leave the popup shrunk or somewhere else, or hide it later.
  std::exchange(m_Motion, {}).Kill(true);
  if (!animationSetter) {
    m_FlagSynchronizer.ResetFlag(kAnimation);
    return false;
  }
  m_Motion = animationSetter->Invoke(object());
  auto before = m_Motion.onKill();  // comes after every end, an early one too
  m_Motion.OnKill(Bound(this, [this, before, again = ShownAgain(*this)] {
    before();
    if (!again) m_FlagSynchronizer.ResetFlag(kAnimation);
  }));
  return true;
}

void PopupUI::Show(const Args& values) {
  Begin(Phase::Showing);
  // Its effect plays from the beginning only when it is switched on.
  if (m_ShowAnimationItem) object()->SetActive(false);
  if (!PlayAnimationSetter(m_ShowAnimationSetter)) object()->SetActive(true);
  if (auto effect = m_ShowAnimationItem.As<PopupEffect>())
    effect->SetOnlyCompleteAction({this, &PopupUI::OnCompleteShowAnimationItem});
}

void PopupUI::OnCompleteShowAnimation() {
  const ShownAgain again(*this);
  if (m_Phase == Phase::Showing) m_Phase = Phase::Idle;
  m_ShowPopupAction.RaiseOnce();
  if (!again) InputBlocker::ResetBlockByPopup(this);
}

void PopupUI::OnCompleteHideAnimation() {
  const ShownAgain again(*this);
  m_Phase = Phase::Idle;
  object()->SetActive(false);
  m_DefaultHidePopupAction(this);
  m_HidePopupAction.RaiseOnce();
  if (!again) InputBlocker::ResetBlockByPopup(this);
}

void PopupUI::FinishHide() {
  if (!isHiding()) return;
  m_Motion.Kill(true);
  if (isHiding()) CompleteHideAnimation();
}

void PopupUI::OnClickDefaultBackgroundImage() {
  if (m_IsAutoHideClickDefaultBackground) HideNoArgument();
}

void PopupUI::ShowPopupByManager(Action<Ref<PopupUI>> hidePopupAction, const Args& values) {
  m_DefaultHidePopupAction = std::move(hidePopupAction);
  try {
    Show(values);
  } catch (...) {
    CompleteShowAnimation();  // or the screen would stay blocked
    throw;
  }
}

void PopupUI::HidePopupByManager(const Args& values) {
  Begin(Phase::Hiding);
  PlayAnimationSetter(m_HideAnimationSetter);
  try {
    Hide(values);
  } catch (...) {
    CompleteHideAnimation();
    throw;
  }
}

Ref<PopupUI> PopupUI::SetAlias(std::string alias) {
  m_Alias = std::move(alias);
  return this;
}

Ref<PopupUI> PopupUI::SetPlayersOwn(bool isPlayersOwn) {
  m_IsPlayersOwn = isPlayersOwn;
  return this;
}

Ref<PopupUI> PopupUI::SetInitOnceAction(const Action<Ref<PopupUI>>& initAction) {
  if (!std::exchange(m_IsInit, true)) initAction(this);
  return this;
}

Ref<PopupUI> PopupUI::SetShowPopupAction(Action<> showPopupAction) {
  AppendOrClear(m_ShowPopupAction, std::move(showPopupAction));
  return this;
}

Ref<PopupUI> PopupUI::SetHidePopupAction(Action<> hidePopupAction) {
  AppendOrClear(m_HidePopupAction, std::move(hidePopupAction));
  return this;
}

static Routine WaitWhileShown(Ref<PopupUI> popup) {
  co_await WaitWhile([popup] { return popup && popup->isShow(); });
}

RoutineHandle PopupUI::WaitForHide() {
  if (!isShow()) return {};
  if (!m_WaitForHide) m_WaitForHide = ZU::GlobalManager::Inst()->StartRoutine(WaitWhileShown(this));
  return m_WaitForHide;
}

}  // namespace Tarn
