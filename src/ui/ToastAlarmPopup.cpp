/*
 * Fades a message in, holds it, fades it out and hides the popup. ShowToast can be called again
 * while a message is up: it starts over from transparent.
 */
#include "ui/ToastAlarmPopup.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(ToastAlarmPopup, FIELDS(m_CG_Root, m_TextMsg), UNDER(m_CG_Root, *),
           SET(m_IsUseDefaultBackground, false), SET(m_IsIgnoreHidePopupByBackButtonManager, true))

void ToastAlarmPopup::OnCreated() {
  Super::OnCreated();
  m_CG_Root->SetAlpha(0);
}

void ToastAlarmPopup::Show(const Args& values) {
  Super::Show(values);
  if (!values.empty() && !values[0].isNull()) ShowToast(values[0].As<std::string>());
  CompleteShowAnimation();
}

void ToastAlarmPopup::ShowToast(std::string msg) {
  m_TextMsg->SetText(std::move(msg));
  // A fade-out still running would otherwise hide the popup under the new message when it
  // completes.
  KillTweens(m_CG_Root);
  m_CG_Root->SetAlpha(0);
  StopRoutine("Fade");
  StartRoutine(Fade());
}

Routine ToastAlarmPopup::Fade() {
  co_await NextFrame();
  AlphaTo(m_CG_Root, 1, 0.1);
  co_await WaitSeconds(1.8);
  // The 1.8 seconds include the fade-in, so the message is fully visible for about 1.7.
  AlphaTo(m_CG_Root, 0, 0.1).OnComplete({this, &ToastAlarmPopup::HideNoArgument});
}

}  // namespace Tarn
