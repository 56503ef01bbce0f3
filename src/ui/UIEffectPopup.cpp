/*
 * Ties a popup's life to its effect generator: OnCreated subscribes to the generator's completion,
 * which hides the popup, and Show fills in the text.
 */
#include "ui/UIEffectPopup.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

// What is seen unless scene data names effects.
class AnnouncementEffect : public QXAnimationItem {
  SCENE_CLASS(AnnouncementEffect, QXAnimationItem)
};
SCENE_DATA(AnnouncementEffect, SET(m_Animator.clips, {{"Show", 2}}))

SCENE_DATA(UIEffectPopup, FIELDS(m_EffectGenerator, m_Text, m_TextEnum),
           SET(m_EffectGenerator.m_PlayOnAwake, true),
           SET(m_EffectGenerator.m_EffectPrefab, {"AnnouncementEffect"}))

void UIEffectPopup::OnCreated() {
  Super::OnCreated();
  m_EffectGenerator->SetOnCompleteAction({this, &UIEffectPopup::OnCompleteEffectGenerator});
}

void UIEffectPopup::Show(const Args& values) {
  Super::Show(values);
  // A value of 0 means that no text was chosen, and m_Text keeps what it has.
  if (ToInt(m_TextEnum) != 0) m_Text->SetText(Datatable::GetUIText(m_TextEnum));
  CompleteShowAnimation();
}

}  // namespace Tarn
