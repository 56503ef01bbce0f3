/*
 * Turns a check box's state into a box colour, looked up in GlobalDataStore, and a shown or hidden
 * mark, and passes strings on to the texts of two small label widgets.
 */
#include "ui/UICheckBox.h"

#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"

namespace Tarn {

SCENE_DATA(UICheckBox, FIELDS(m_ImageBox, m_IconCheck, m_ColorBoxOn, m_ColorBoxOff),
           WITH(m_IconCheck, Text), SET(m_IconCheck.Text.text, "✓"))
SCENE_DATA(AttachImageFromText, FIELDS(m_Img), WITH(self, QXText))
SCENE_DATA(OffsetTextBehaviour, FIELDS(valueText), WITH(self, QXText))
SCENE_DATA(NotificationBadgeBehaviour, FIELDS(notificationBadgeImage))

void UICheckBox::SetBoxColor(ColorType type) {
  if (auto store = GlobalDataStore::Inst()) m_ImageBox->SetColor(store->GetGameColor(type));
}
void UICheckBox::SetCheckBoxOn(bool value) {
  SetBoxColor(value ? m_ColorBoxOn : m_ColorBoxOff);
  m_IconCheck->SetActive(value);
}
void UICheckBox::SetDisable() {
  SetBoxColor(ColorType::Disable);
  m_IconCheck->SetActive(false);
}

Ref<Text> AttachImageFromText::label() { return m_Text ? m_Text : m_Text = object()->Get<Text>(); }
void AttachImageFromText::SetText(const std::string& value) {
  // label() fills m_Text, which the next line reads directly. The leading spaces make room for the
  // image, which goes half the text's width to the left: a width of 100 gives x = -50.
  label()->SetText("    " + value);
  m_Img->object()->SetLocalPosition({-m_Text->PreferredWidth() / 2, 0, 0});
}

void OffsetTextBehaviour::SetText(const std::string& value) {
  object()->Get<Text>()->SetText(value);
  valueText->SetText(value);
}

}  // namespace Tarn
