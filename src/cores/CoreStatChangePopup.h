#pragma once
#include <vector>

#include "engine/Template.h"
#include "framework/Record.h"
#include "heroes/CoreStatRow.h"
#include "ui/PopupUI.h"
#include "ui/QXButton.h"
#include "ui/QXEffectGenerator.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnCoreData;

// A stat of the core, and for whom or where it counts.
class CoreStatChangeListItem : public CoreStatRow {
  SCENE_CLASS(CoreStatChangeListItem, CoreStatRow)
 public:
  using StatRow = Ref<CoreStatChangeListItem>;

  StatRow SetData(const TarnCoreData& coreData, int32_t index);
  StatRow SetGrayScale(bool isBlock);
  StatRow SetSelect(bool isSelect);
  StatRow SetEnableButton(bool isEnable);
  StatRow SetOnClickItem(Action<int32_t> onClick);
  StatRow ShowEffect(bool isShow);
  void OnClickThisButton() { m_OnClickItem(m_Index); }

 private:
  Ref<SceneObject> m_SelectObject;
  Ref<QXButton> m_ThisButton;
  Ref<QXEffectGenerator> m_EffectItem;
  Action<int32_t> m_OnClickItem;
  int32_t m_Index = 0;
};

// Has the server change one stat of a core. The first change decides which one; from then on only
// that can be changed again, for ever higher prices.
//   {Rec<TarnCoreData>}
class CoreStatChangePopup : public PopupUI {
  SCENE_CLASS(CoreStatChangePopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowPopup(const Rec<TarnCoreData>& coreData);
  Ref<CoreStatChangePopup> SetOnChangeStat(Action<> onChangeStat);
  void OnClickStatItem(int32_t statIndex);
  void OnClickChangeButton();
  void OnClickClose() { HideNoArgument(); }

 private:
  void ShowStats();
  void UpdateChangeButton();
  void ChangeStat();
  void OnChanged();

  Ref<QXText> m_DescText;
  Ref<SceneObject> m_CoreStatChangeListItemParentTransform;
  Ref<UICostButtonLinker> m_CostButtonLinker;
  Ref<RewardItemSlotItem> m_RewardItemSlotItem;
  Ref<QXText> m_HaveCostItemText;
  Template<CoreStatChangeListItem> m_CoreStatChangeListItemPrefab;
  Action<> m_OnChangeStat;

  std::vector<Ref<CoreStatChangeListItem>> m_CoreStatChangeListItems;
  Rec<TarnCoreData> m_CoreData;  // the account's own
  bool m_IsFirst = true;         // asks before it changes anything
  int32_t m_IDCostItem = 0, m_CostItemValue = 0;
  int32_t m_ChangeStatIndex = -1;
};

}  // namespace Tarn
