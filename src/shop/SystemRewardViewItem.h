#pragma once
#include <vector>

#include "engine/Layout.h"
#include "engine/Template.h"
#include "framework/Names.h"

namespace Tarn {

class UICostLinker;

// Amounts, one below the other. The caller fills what GetReuseItem gives, then calls UpdateUI.
class SystemRewardViewItem : public Component {
  SCENE_CLASS(SystemRewardViewItem, Component)
 public:
  Ref<UICostLinker> GetReuseItem();
  Ref<UICostLinker> Item(int32_t index) const;  // none outside the list
  void UpdateUI();
  void Release();

 private:
  Ref<GridLayout> m_SystemRewardLayoutGroup;
  Template<UICostLinker> m_SystemRewardPrefab;
  std::vector<Ref<UICostLinker>> m_SystemRewardItems;
};

}  // namespace Tarn
