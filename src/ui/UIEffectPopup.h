#pragma once
#include "ui/PopupUI.h"

namespace Tarn {

class QXEffectGenerator;

// An announcement: plays its effects and hides when they are over. Callers go on after WaitForHide.
class UIEffectPopup : public PopupUI {
  SCENE_CLASS(UIEffectPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  void OnCompleteEffectGenerator() { HideNoArgument(); }

  Ref<QXEffectGenerator> m_EffectGenerator;
};

}  // namespace Tarn
