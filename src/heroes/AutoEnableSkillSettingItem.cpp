/*
 * Draws a slot's switch from three stored values: isOn, whether the slot is elite, and the hero's
 * id. Setting the data or the hero redraws it at once, and a click flips isOn, redraws and then
 * calls the owner.
 */
#include "heroes/AutoEnableSkillSettingItem.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "ui/QXButton.h"

namespace Tarn {

SCENE_DATA(AutoEnableSkillSettingItem,
           FIELDS(m_GrayScaleGroup, m_FrameImage, m_OnOffText, m_DisableObject),
           ON(m_GrayScaleGroup, self), HANDLERS(OnClickItem), UNDER(OnClickItem, *))

Ref<AutoEnableSkillSettingItem> AutoEnableSkillSettingItem::SetData(bool on, bool isElite,
                                                                    int32_t idHero) {
  isOn = on;
  m_IsElite = isElite;
  // Redraws, so both flags have to be stored before it.
  SetIDHero(idHero);
  return this;
}
void AutoEnableSkillSettingItem::SetIDHero(int32_t idHero) {
  m_IDHero = idHero;
  UpdateUI();
}
Ref<AutoEnableSkillSettingItem> AutoEnableSkillSettingItem::SetOnClick(Action<> onClick) {
  m_OnClick = std::move(onClick);
  return this;
}

void AutoEnableSkillSettingItem::OnClickItem() {
  isOn = !isOn;
  UpdateUI();
  // The listener gets no argument and has to read isOn, which is already flipped here.
  m_OnClick();
}

void AutoEnableSkillSettingItem::UpdateUI() {
  m_OnOffText->object()->parent()->SetActive(m_IDHero != 0);
  // An elite slot with a hero gets the text, the frame and a working button; another slot with a
  // hero gets only the disabled mark.
  const bool isChoice = m_IsElite && m_IDHero != 0;
  m_OnOffText->object()->SetActive(isChoice);
  m_FrameImage->object()->SetActive(isChoice);
  m_DisableObject->SetActive(!m_IsElite && m_IDHero != 0);
  m_FrameImage->object()->parent()->Get<QXButton>()->SetEnabled(isChoice);
  if (!m_IsElite) return;
  m_GrayScaleGroup->SetActive(!isOn);
  m_OnOffText->SetText(
      Datatable::GetUIText(isOn ? UITextEnum::COMMON_AUTO : UITextEnum::COMMON_MANUAL));
}

}  // namespace Tarn
