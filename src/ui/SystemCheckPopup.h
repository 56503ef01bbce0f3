#pragma once
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

// A question with a box to tick. Its OK action learns whether it is ticked.
class SystemCheckPopup : public PopupUI {
  SCENE_CLASS(SystemCheckPopup, PopupUI)
 public:
  // Each takes the place of the present one, which lasts from one show to the next.
  Ref<SystemCheckPopup> SetOnClickOKButton(Action<bool> onClickOKButton);
  Ref<SystemCheckPopup> SetOnClickETCButton(Action<> onClickETCButton);
  Ref<SystemCheckPopup> SetOnClickCancelButton(Action<> onClickCancelButton);
  // As on SystemPopup.
  Ref<SystemCheckPopup> SetHarmless() {
    m_OKButtonText->object()->SetTag("Expected");
    return this;
  }
  // A grey extra button takes no touches.
  Ref<SystemCheckPopup> SetETCButtonGrayScale(bool isGrayScale);

  // The body, the label of the box, and those of the OK, cancel and extra buttons. Without a label
  // there is no extra button.
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowPopup(const std::string& content, const std::string& check, const std::string& ok,
                 const std::string& cancel, const std::string& etc);

  void OnClickCheckButton();
  void OnClickOKButton();
  void OnClickETCButton();
  void OnClickCancelButton();

 private:
  void UpdateCheckIcon();

  Ref<QXText> m_ContentText, m_CheckText, m_OKButtonText, m_CancelButtonText, m_ETCButtonText;
  Ref<SceneObject> m_CheckButton, m_ETCButton;
  Ref<QXImage> m_CheckIconImage;
  Ref<QXGrayScaleGroup> m_ETCGrayScaleGroup;
  Shared<SpriteSet> m_CheckSpriteSet;

  bool m_IsChecked = false;
  Action<bool> m_OnClickOKButton;
  Action<> m_OnClickETCButton, m_OnClickCancelButton;
};

}  // namespace Tarn
