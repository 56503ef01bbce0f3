/*
 * Fills a two-button question whose OK button also carries a price, in an item or a currency.
 */
#include "ui/SystemTwoButtonCostPopup.h"

#include "engine/SceneData.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

SCENE_DATA(SystemTwoButtonCostPopup, IN(m_ButtonTexts[0], m_CostButtonItem), SET(m_ButtonTexts, 2),
           SET(m_CostButtonItem.m_TitleText, nullptr))

// The body, what is paid with, how much of it, and the OK label.
void SystemTwoButtonCostPopup::ShowPopup(const Args& values) {
  // Body, payment and amount are required; the OK label may be missing.
  if (values.size() < 3) return;
  m_BodyTexts->SetText(values[0].As<std::string>());
  const auto* label = values.size() > 3 ? values[3].If<std::string>() : nullptr;
  m_ButtonTexts.at(0)->SetText(label ? *label : "");
  m_ButtonTexts.at(1)->SetText(Datatable::GetUIText(UITextEnum::COMMON_CANCEL));
  const int32_t cost = values[2].As<int32_t>();
  // The held type decides: an int32_t is an item id, otherwise the value is read as a
  // PlayerDataFieldType.
  if (const auto* idItem = values[1].If<int32_t>())
    m_CostButtonItem->SetEnoughCostType(*idItem, cost);
  else
    m_CostButtonItem->SetEnoughCostType(values[1].As<PlayerDataFieldType>(), cost);
}

}  // namespace Tarn
