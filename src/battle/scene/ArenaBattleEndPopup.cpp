/*
 * Show opens the popup with its animation switched off, and SetDelay switches it on later. When
 * the animation has run, the stored action is called and the popup hides itself.
 */
#include "battle/scene/ArenaBattleEndPopup.h"

#include "engine/SceneData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Support heroes can be touched meanwhile.
SCENE_DATA(ArenaBattleEndPopup, FIELDS(m_AnimationItem), SET(m_IsUseDefaultBackground, false),
           SET(m_IsIgnoreHidePopupByBackButtonManager, true),
           SET(m_AnimationItem.m_Animator.clips, {{"Warning", 3}}), OFF(m_AnimationItem),
           LABEL(m_AnimationItem, "Nobody is left: a support comes in!"))

void ArenaBattleEndPopup::Show(const Args& values) {
  Super::Show(values);
  ShowObject(false);
  CompleteShowAnimation();
}

Ref<ArenaBattleEndPopup> ArenaBattleEndPopup::SetOnCompleteAction(Action<> onCompleteAction) {
  m_OnCompleteAction = std::move(onCompleteAction);
  return this;
}

void ArenaBattleEndPopup::SetDelay(float delay) {
  // A new delay replaces the one that still runs; otherwise both would switch the animation on.
  StopRoutine("WaitForDelay");
  StartRoutine(WaitForDelay(delay));
}
Routine ArenaBattleEndPopup::WaitForDelay(float delay) {
  co_await WaitSeconds(static_cast<double>(delay));
  ShowObject(true);
}

void ArenaBattleEndPopup::ShowObject(bool value) {
  m_AnimationItem->object()->SetActive(value);
  if (value)
    m_AnimationItem->SetOnCompleteAction({this, &ArenaBattleEndPopup::OnCompleteAnimationItem});
}

void ArenaBattleEndPopup::OnCompleteAnimationItem(Ref<QXEffectItem>) {
  // The action comes first, so it runs before the popup begins to hide.
  m_OnCompleteAction();
  HideNoArgument();
}

}  // namespace Tarn
