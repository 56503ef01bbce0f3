/*
 * Ends a step of a reveal with either a touch area or a set of buttons, never both. ShowPopup
 * stores the caller's two actions, and touches, buttons and the back key do no more than run them.
 * Hiding is finished in a pushed task, which after the last step also checks the triggers that a
 * new hero or purchase can set off.
 */
#include "shop/RewardResultFinalPopup.h"

#include "engine/SceneData.h"
#include "framework/Global.h"
#include "shell/WorldMap.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/LockedContents.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RewardResultFinalPopup, FIELDS(m_TouchScreenObj, m_BtnsObj),
           IN(m_BtnsObj, OnClickBtn_Close, m_OneMoreBtnObj), SET(m_IsUseDefaultBackground, false),
           BIND(m_TouchScreenObj, OnClickBtn_TouchScreen),
           BIND(m_OneMoreBtnObj, OnClickBtn_OneMore), LABEL(m_OneMoreBtnObj, BATTLE_RESULT_ONEMORE),
           LABEL(m_TouchScreenObj, COMMON_TOUCHSCREEN), LABEL(OnClickBtn_Close, COMMON_CLOSE),
           LOCKED(m_OneMoreBtnObj, ONE_MORE), SET(m_IsPauseEventAction, true),
           EXPLAINED_AS(m_OneMoreBtnObj, "Buys the same again."))

static Action<> ActionOf(const Arg& value) {
  // A value of another kind, such as nullptr, becomes an empty action, and ShowPopup then hides
  // the button for another one.
  const auto* action = value.If<Action<>>();
  return action ? *action : Action<>();
}

void RewardResultFinalPopup::Show(const Args& values) {
  Super::Show(values);
  if (values.size() > 3)
    ShowPopup(values[0].As<bool>(), values[1].As<bool>(), ActionOf(values[2]), ActionOf(values[3]));
}

void RewardResultFinalPopup::ShowPopup(bool isContinue, bool /*isRaceBox*/,
                                       Action<> onClickOneMoreAction, Action<> onHideAction) {
  m_TouchScreenObj->SetActive(isContinue);
  m_BtnsObj->SetActive(!isContinue);
  m_OneMoreBtnObj->SetActive(static_cast<bool>(onClickOneMoreAction));
  m_OnClickOneMoreAction = std::move(onClickOneMoreAction);
  m_OnHideAction = std::move(onHideAction);
  // There is no animation to wait for, so the popup counts as shown at once.
  CompleteShowAnimation();
}

bool RewardResultFinalPopup::WillHidePopupByBackButtonManager() {
  // Going back does the same as the close button or a touch.
  m_OnHideAction();
  return false;
}

void RewardResultFinalPopup::Hide(const Args& values) {
  ZU::Global::PushTask([self = Ref(this)] {
    if (self) self->HidePopup();
  });
}

void RewardResultFinalPopup::HidePopup() {
  if (!isHiding()) return;  // its layer was faster
  // Buttons mark the last step. Between steps the triggers are left alone.
  const bool isEnd = m_BtnsObj->active();
  CompleteHideAnimation();
  if (!isEnd) return;
  LobbyHooks::CheckTriggers(
      {EVENT_TRIGGER::HERO_NUMBER, EVENT_TRIGGER::HERO_SUMMONED, EVENT_TRIGGER::BUY_COUNT_GOTCHA});
}

}  // namespace Tarn
