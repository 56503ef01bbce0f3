/*
 * Shows a number or text in a colour chosen by type and keeps it over a point of the battlefield
 * while its animation plays. The setters fill one text widget and AppendText adds lines to it.
 * SetWorldPos stores the cameras and the point; UpdatePos then has to be called again to follow
 * them, until it returns false.
 */
#include "battle/UIDamageText.h"

#include "data/Texts.h"
#include "engine/Animator.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"
#include "ui/QXExtensions.h"

namespace Tarn {

// Fonts and colours are looked up by enum value, so their order here must match the enums.
SCENE_DATA(UIDamageText, FIELDS(m_Animator, m_Text, m_Fonts, m_Colors), ON(m_Animator, self),
           ON(m_Text, self), SET(m_Animator.clips, {{"Show", 1}}),
           SET(m_Fonts, {"Damage", "Heal", "CriticalDamage", "CriticalHeal"}),
           SET(m_Colors, {{1, 1, 1, 1},
                          {1, 0.3, 0.3, 1},
                          {0.4, 1, 0.4, 1},
                          {0.2, 0.7, 0.2, 1},
                          {1, 0.8, 0.1, 1},
                          {1, 0.4, 0, 1}}))

void UIDamageText::SetNumber(DamageFontType fontType, DamageFontColorType colorType,
                             int64_t number) {
  colorTypeIndex = ToInt(colorType);
  m_Text->SetFont(m_Fonts.at(static_cast<size_t>(ToInt(fontType))));
  m_Text->SetColor(m_Colors.at(static_cast<size_t>(colorTypeIndex)));
  m_Text->SetText(std::to_string(number));
}

void UIDamageText::SetText(BuffTextColorType colorType, const std::string& text) {
  colorTypeIndex = ToInt(colorType);
  // The font stays as it was, perhaps from an earlier number.
  m_Text->SetColor(m_Colors.at(static_cast<size_t>(colorTypeIndex)));
  m_Text->SetText(text);
}

void UIDamageText::AppendText(BuffTextColorType colorType, const std::string& text) {
  std::string line = text;
  // Untagged text takes the widget's colour, so only a line of another type needs a tag.
  if (ToInt(colorType) != colorTypeIndex)
    line = "<color=#" +
           GlobalDataStore::ColorToString(m_Colors.at(static_cast<size_t>(ToInt(colorType)))) +
           ">" + text + "</color>";
  m_Text->SetText(m_Text->text() + "\n" + line);
}

// Keeps the present colour and its index.
void UIDamageText::SetText(UITextEnum textEnum) { m_Text->SetText(Datatable::GetUIText(textEnum)); }

void UIDamageText::SetWorldPos(const Ref<Camera>& worldCamera, const Ref<Camera>& uiCamera,
                               Vector3 pos) {
  m_WorldCamera = worldCamera;
  m_UICamera = uiCamera;
  worldPos = pos;
  // Places it now, so that it is not seen at its old position first.
  UpdatePos();
}

bool UIDamageText::UpdatePos() {
  // Also over when either camera is gone, as the point can then no longer be converted.
  if (m_Animator->normalizedTime() >= 1 || !m_WorldCamera || !m_UICamera) return false;
  QXExtensions::SetPositionXY(
      *object(), Vector2(QXExtensions::WorldToWorldPoint(*m_WorldCamera, *m_UICamera, worldPos)));
  return true;
}

}  // namespace Tarn
