#pragma once
#include <vector>

#include "framework/Record.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXText.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class RewardItemSlotItem;
class StatVariationItem;
struct TarnCoreData;

// Smelts a unique core: the server rolls its stats anew, for stones and gold, until all of them are
// at their best.
//   {int32_t idCore}
class CoreSmeltPopup : public PopupUI {
  SCENE_CLASS(CoreSmeltPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowPopup(int32_t idCore);
  void SetOnCompleteAction(Action<int32_t> action) { m_CompleteAction = std::move(action); }
  void OnClickBtnSmeltCore();
  void OnClickBtnClose() { HideNoArgument(); }

  void OnEnabled() override;

 private:
  void UpdateUI();
  void ShowExpectedStats(const TarnCoreData& core);
  void ShowChanges(const TarnCoreData& core);
  bool IsEnableSmeltCore() const;
  void OnSmelted();
  void OnAnimationEvent(const std::string& eventName);

  Ref<QXAnimationItem> m_AnimationItem;
  Ref<QXPrefabGenerator> m_CoreListPrefabGenerator, m_CoreInfoPrefabGenerator;
  Ref<RewardItemSlotItem> m_RewardItem;
  Ref<QXText> m_SmeltStoneCntText;
  Ref<UICostButtonLinker> m_CostButtonLinker;
  std::vector<Ref<QXText>> m_ExpectStatText;  // one for each stat, as below
  std::vector<Ref<StatVariationItem>> m_StatVariation;
  Action<int32_t> m_CompleteAction;

  int32_t m_IdSelectedCore = 0;
  Rec<TarnCoreData> m_OldCoreData;  // before the last smelting
};

}  // namespace Tarn
