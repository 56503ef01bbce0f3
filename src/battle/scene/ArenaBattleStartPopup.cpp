/*
 * Plays a looping animation during the wait, then a single one that hides the popup when it ends.
 * SetStartTime delays the change so that the second animation ends at the server's start time,
 * while ShowOnceObject changes at once. Both end in ShowObject, which leaves one of the two
 * objects on.
 */
#include "battle/scene/ArenaBattleStartPopup.h"

#include "data/types/UITextEnum.h"
#include "engine/SceneData.h"
#include "server/ServerTime.h"
#include "ui/QXText.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ArenaBattleStartPopup, FIELDS(m_LoopAnimator, m_OnceAnimationItem, m_OncePlayTime),
           SET(m_IsUseDefaultBackground, false), SET(m_IsIgnoreHidePopupByBackButtonManager, true),
           SET(m_LoopAnimator.clips, {{"Wait", 1, true}}), SET(m_LoopAnimator.realTime, true),
           SET(m_OnceAnimationItem.m_Animator.clips, {{"Start", 2}}),
           SET(m_OnceAnimationItem.m_Animator.realTime, true),
           WITH(m_LoopAnimator, QXText, UITextSetter),
           WITH(m_OnceAnimationItem, QXText, UITextSetter),
           SET(m_LoopAnimator.UITextSetter.textEnum, UITextEnum::BATTLE_POPUP_ARENA_START_LOADING),
           SET(m_OnceAnimationItem.UITextSetter.textEnum,
               UITextEnum::BATTLE_POPUP_ARENA_START_TIMEEND),
           OFF(m_OnceAnimationItem))

void ArenaBattleStartPopup::Show(const Args& values) {
  Super::Show(values);
  if (values.size() > 1 && values[0].As<bool>()) ChangeUpdateModeNormal(values[1].As<float>());
  ShowLoopObject();
  CompleteShowAnimation();
}

void ArenaBattleStartPopup::SetStartTime(int64_t serverStartTime) {
  // With 5000 ms left and a clip of 2 seconds the wait is 3 seconds.
  const auto millis = static_cast<double>(serverStartTime - TarnHandler::serverTime());
  // A new start time replaces the earlier wait; otherwise both would run.
  StopRoutine("WaitForStart");
  StartRoutine(WaitForStart(millis / 1000 - static_cast<double>(m_OncePlayTime)));
}
Routine ArenaBattleStartPopup::WaitForStart(double seconds) {
  co_await WaitRealSeconds(seconds);
  ShowOnceObject();
}

void ArenaBattleStartPopup::ShowObject(bool isLoop) {
  m_LoopAnimator->object()->SetActive(isLoop);
  auto once = m_OnceAnimationItem->object();
  // Already as wanted, so the closing action isn't set a second time.
  if (once->active() == !isLoop) return;
  once->SetActive(!isLoop);
  if (!isLoop)
    m_OnceAnimationItem->SetOnCompleteAction(
        Bound(this, [this](Ref<QXEffectItem>) { HideNoArgument(); }));
}

// The count follows the battle's speed, the waiting doesn't.
void ArenaBattleStartPopup::ChangeUpdateModeNormal(float speed) {
  // Cancels the battle's speed for the loop: at speed 2 it runs at 0.5. The check avoids dividing
  // by zero.
  if (speed > 0) m_LoopAnimator->SetSpeed(1 / speed);
  m_LoopAnimator->SetRealTime(false);
  m_OnceAnimationItem->animator()->SetRealTime(false);
}

}  // namespace Tarn
