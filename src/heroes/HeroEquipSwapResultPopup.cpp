/*
 * Plays the swap animation over two hero slots. Show fills them with the state before the swap,
 * and the clip's HeroEquipSwapResult event changes both to the state after it; the records are
 * kept as members for that later step.
 */
#include "heroes/HeroEquipSwapResultPopup.h"

#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HeroEquipSwapResultPopup,
           FIELDS(m_AnimationItem, m_SrcHeroEquipSwapSlot, m_DstHeroEquipSwapSlot),
           SET(m_AnimationItem.m_Animator.clips, {{"Swap", 1.5, "HeroEquipSwapResult@1"}}),
           HANDLERS(OnClickBtnClose), LABEL(OnClickBtnClose, COMMON_CLOSE),
           SET(m_IsPauseEventAction, true))

void HeroEquipSwapResultPopup::Show(const Args& values) {
  Super::Show(values);
  CompleteShowAnimation();
  if (values.size() < 2) return;
  m_SrcHeroData = values[0].As<Rec<TarnHeroData>>();
  m_DstHeroData = values[1].As<Rec<TarnHeroData>>();
  // Each slot gets its own hero first and the other second, here and in the event handler, so the
  // sides stay put.
  m_SrcHeroEquipSwapSlot->SetBeforeEffectData(m_SrcHeroData, m_DstHeroData);
  m_DstHeroEquipSwapSlot->SetBeforeEffectData(m_DstHeroData, m_SrcHeroData);
  m_AnimationItem->SetOnAnimationEventAction(nullptr);
  m_AnimationItem->SetOnAnimationEventAction({this, &HeroEquipSwapResultPopup::OnAnimationEvent});
  // Comes last, because the event needs both records and the handler in place.
  m_AnimationItem->Play();
}
void HeroEquipSwapResultPopup::OnAnimationEvent(const std::string& eventName) {
  if (eventName != "HeroEquipSwapResult") return;
  m_SrcHeroEquipSwapSlot->SetAfterEffectData(m_SrcHeroData, m_DstHeroData);
  m_DstHeroEquipSwapSlot->SetAfterEffectData(m_DstHeroData, m_SrcHeroData);
}

}  // namespace Tarn
