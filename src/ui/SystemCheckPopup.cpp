/*
 * Runs a dialog with a check box, OK, cancel and an optional further button. Show fills it from
 * its arguments, and the chained setters store what each button does. A click hides the dialog and
 * then runs the stored action; OK also reports whether the box is checked. It appears and goes
 * without an animation, so the completion steps are called directly.
 */
#include "ui/SystemCheckPopup.h"

#include "engine/Layout.h"
#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(SystemCheckPopup,
           FIELDS(m_ContentText, m_CheckButton, m_OKButtonText, m_CancelButtonText, m_ETCButton,
                  m_ETCGrayScaleGroup, m_CheckSpriteSet),
           IN(m_CheckButton, m_CheckIconImage, m_CheckText), IN(m_ETCButton, m_ETCButtonText),
           ON(m_ETCGrayScaleGroup, m_ETCButton), BIND(m_CheckButton, OnClickCheckButton),
           BIND(m_OKButtonText, OnClickOKButton), BIND(m_CancelButtonText, OnClickCancelButton),
           BIND(m_ETCButton, OnClickETCButton))

void SystemCheckPopup::Show(const Args& values) {
  // The five are content, check, OK, cancel and further button, and a null becomes an empty text.
  // With another number of arguments the dialog keeps the texts and the check it had.
  if (values.size() == 5) {
    auto text = [&](size_t i) { return values[i].isNull() ? "" : values[i].As<std::string>(); };
    ShowPopup(text(0), text(1), text(2), text(3), text(4));
  }
  Super::Show(values);
  CompleteShowAnimation();
}

// Resets the check and the gray state, so SetETCButtonGrayScale takes effect only when called
// after this. The stored actions are left as they are.
void SystemCheckPopup::ShowPopup(const std::string& content, const std::string& check,
                                 const std::string& ok, const std::string& cancel,
                                 const std::string& etc) {
  m_IsChecked = false;
  m_ContentText->SetText(content);
  m_CheckText->SetText(check);
  m_OKButtonText->SetText(ok);
  m_CancelButtonText->SetText(cancel);
  m_ETCButtonText->SetText(etc);
  m_OKButtonText->object()->SetTag("Pays");
  // An empty text means that there is no further button.
  m_ETCButton->SetActive(!etc.empty());
  SetETCButtonGrayScale(false);
  UpdateCheckIcon();
  // Comes last, since the new texts and the hidden button change the sizes.
  RebuildLayout(object());
}

void SystemCheckPopup::Hide(const Args& values) {
  object()->SetActive(false);
  CompleteHideAnimation();
}

Ref<SystemCheckPopup> SystemCheckPopup::SetOnClickOKButton(Action<bool> onClickOKButton) {
  m_OnClickOKButton = std::move(onClickOKButton);
  return this;
}
Ref<SystemCheckPopup> SystemCheckPopup::SetOnClickETCButton(Action<> onClickETCButton) {
  m_OnClickETCButton = std::move(onClickETCButton);
  return this;
}
Ref<SystemCheckPopup> SystemCheckPopup::SetOnClickCancelButton(Action<> onClickCancelButton) {
  m_OnClickCancelButton = std::move(onClickCancelButton);
  return this;
}

Ref<SystemCheckPopup> SystemCheckPopup::SetETCButtonGrayScale(bool isGrayScale) {
  m_ETCGrayScaleGroup->SetActive(isGrayScale);
  return this;
}

void SystemCheckPopup::UpdateCheckIcon() {
  m_CheckIconImage->SetSprite(m_CheckSpriteSet->GetSprite(
      m_IsChecked ? SpriteType::Core_List_Check : SpriteType::Core_List_Uncheck));
}

void SystemCheckPopup::OnClickCheckButton() {
  m_IsChecked = !m_IsChecked;
  UpdateCheckIcon();
}

// The actions may show this very dialog again.
void SystemCheckPopup::OnClickOKButton() {
  // Hidden first, because hiding after the action would close a dialog that the action has just
  // shown.
  HideNoArgument();
  m_OnClickOKButton(m_IsChecked);
}
void SystemCheckPopup::OnClickETCButton() {
  // The gray group's active state is the only record of being disabled. A click then does nothing
  // and the dialog stays open.
  if (m_ETCGrayScaleGroup->active()) return;
  HideNoArgument();
  m_OnClickETCButton();
}
void SystemCheckPopup::OnClickCancelButton() {
  HideNoArgument();
  m_OnClickCancelButton();
}

}  // namespace Tarn
