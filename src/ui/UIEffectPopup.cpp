#include "ui/UIEffectPopup.h"

#include "engine/SceneData.h"
#include "ui/QXEffectGenerator.h"

namespace Tarn {

SCENE_DATA(UIEffectPopup, FIELDS(m_EffectGenerator))

void UIEffectPopup::OnCreated() {
  Super::OnCreated();
  m_EffectGenerator->SetOnCompleteAction({this, &UIEffectPopup::OnCompleteEffectGenerator});
}

void UIEffectPopup::Show(const Args& values) {
  Super::Show(values);
  CompleteShowAnimation();
}

void UIEffectPopup::Hide(const Args& values) {
  Super::Hide(values);
  CompleteHideAnimation();
}

}  // namespace Tarn
