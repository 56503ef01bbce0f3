#pragma once
#include "data/types/UITextEnum.h"
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

class QXEffectGenerator;

// An announcement: says its text while its effects play and hides when they are over. Callers go on
// after WaitForHide.
//   SET(m_FoundPopupPrefab.m_TextEnum, UITextEnum::LOBBY_MAIN_FINDED_MAINQUEST_TARGET)
class UIEffectPopup : public PopupUI {
  SCENE_CLASS(UIEffectPopup, PopupUI)
 public:
  void OnCreated() override;
  void Show(const Args& values) override;

 private:
  void OnCompleteEffectGenerator() { HideNoArgument(); }

  Ref<QXEffectGenerator> m_EffectGenerator;
  Ref<QXText> m_Text;
  UITextEnum m_TextEnum{};
};

}  // namespace Tarn
