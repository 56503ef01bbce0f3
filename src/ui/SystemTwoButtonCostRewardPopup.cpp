/*
 * Works out what the account still lacks of the requested resources, shows each shortfall and puts
 * the total price in cash on the OK button. ShowPopup sets that price, and CallAction later asks
 * the same cost button whether it can be paid.
 */
#include "ui/SystemTwoButtonCostRewardPopup.h"

#include <algorithm>
#include <limits>

#include "account/AccountDataStore.h"
#include "data/base_guild_pvp/BuildingLookup.h"
#include "engine/SceneData.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

SCENE_DATA(SystemTwoButtonCostRewardPopup, FIELDS(m_ResourceCostLinker),
           IN(m_ButtonTexts[0], m_CostButtonItem), SET(m_ButtonTexts, 2),
           SET(m_ResourceCostLinker, 3), SET(m_CostButtonItem.m_TitleText, nullptr))

// The body, the resources and the OK label.
void SystemTwoButtonCostRewardPopup::ShowPopup(const Args& values) {
  if (values.size() < 3) return;
  m_BodyTexts->SetText(values[0].As<std::string>());
  m_ButtonTexts.at(0)->SetText(values[2].As<std::string>());
  m_ButtonTexts.at(1)->SetText(Datatable::GetUIText(UITextEnum::COMMON_CANCEL));
  const auto resources = values[1].As<ResourceList>();
  int64_t total = 0;
  for (size_t i = 0; i < m_ResourceCostLinker.size(); ++i) {
    auto& slot = m_ResourceCostLinker[i];
    // Slots past the end of the list get a need of 0, which hides them even if an earlier show had
    // used them.
    const int32_t need = i < resources.size() ? AccountDataStore::instance()->GetNeedBaseResource(
                                                    resources[i].first, resources[i].second)
                                              : 0;
    slot->object()->SetActive(need > 0);
    if (need < 1) continue;
    slot->SetCostTypeAndValue(resources[i].first, need);
    // Each shortfall is priced alone: 10 and 31 units are two lookups, not one for 41.
    total += Datatable::GetBaseResourceCost(need);
  }
  // What no price is known for costs more than anybody has.
  const int64_t most = std::numeric_limits<int32_t>::max();
  // The sum is capped at 2147483647 before the cast, as a larger one wouldn't fit an int32_t.
  m_CostButtonItem->SetEnoughCostType(PlayerDataFieldType::Cash,
                                      static_cast<int32_t>(std::min(total, most)));
}

void SystemTwoButtonCostRewardPopup::CallAction(int32_t index, const Event<>& action) {
  // Only OK is held back; the actions for any button still run afterwards.
  if (index == 0 && !m_CostButtonItem->IsEnoughCost())
    m_CostButtonItem->DefaultNotEnoughAction();
  else
    action.Raise();
}

}  // namespace Tarn
