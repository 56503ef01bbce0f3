#pragma once
#include <utility>
#include <vector>

#include "data/types/AccountTypes.h"
#include "ui/SystemPopup.h"

namespace Tarn {

class UICostButtonLinker;
class UICostLinker;

using ResourceList = std::vector<std::pair<PlayerDataFieldType, int32_t>>;

// Offers the resources that the town lacks, each at its own price in cash.
class SystemTwoButtonCostRewardPopup : public SystemPopup {
  SCENE_CLASS(SystemTwoButtonCostRewardPopup, SystemPopup)
 public:
  void OnClickButtonByBackButtonManager() override { OnClickButton(1); }

 private:
  void ShowPopup(const Args& values) override;
  // Too little cash leads to the shop instead of to the caller's OK action.
  void CallAction(int32_t index, const Event<>& action) override;

  Ref<UICostButtonLinker> m_CostButtonItem;
  std::vector<Ref<UICostLinker>> m_ResourceCostLinker;
};

}  // namespace Tarn
