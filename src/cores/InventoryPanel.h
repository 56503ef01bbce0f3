#pragma once
#include <vector>

#include "cores/CorePageTypes.h"
#include "cores/InventoryListItem.h"
#include "engine/Template.h"
#include "ui/Panel.h"
#include "ui/QXDynamicScrollRect.h"
#include "ui/SpriteSet.h"
#include "ui/TabButtonGroup.h"
#include "ui/UICostLinker.h"

namespace Tarn {

class QuickItemInfoPopup;
class SellItemPopup;

// The account's items in tabs by what they are for, and all about the chosen one.
class UIInventoryDetailPageHandler : public Component {
  SCENE_CLASS(UIInventoryDetailPageHandler, Component)
 public:
  void Open();
  void UpdateUI(bool init);  // init: from the top, with the first item chosen
  void OnPressTab(int32_t tabIdx);
  void OnClickItem(Ref<InventoryListItem> item);
  void OnClickBtnSellItem();
  void OnClickBtnCraftItem();

  void OnCreated() override { m_OriginalCountColor = m_TextItemCount->color(); }

 private:
  void InitList();
  static bool IsEnableFilter(int32_t idItem, InventoryTabType tab);
  static bool SortItemList(int32_t idItem1, int32_t idItem2);  // whether the first goes before
  Ref<QXScrollRectItem> MakeItemList(int32_t index, Ref<QXScrollRectItem> row);
  int32_t IndexOf(int32_t idItem) const;  // -1 when it isn't shown
  Ref<InventoryListItem> GetItemByIdItem(int32_t idItem) const;
  Ref<InventoryListItem> RowAt(int32_t index) const;  // none out of view

  void UpdateInfoUI(int32_t idItem);
  void UpdateInfoCountText();
  void UpdateItemAction(int32_t index);

  Ref<QXDynamicScrollRect> m_ScrollRect;
  Template<InventoryListItem> m_InventoryItemPrefab;
  Ref<TabButtonGroup> m_TabButtonGroup;
  Ref<QXText> m_TextItemName, m_TextItemType, m_TextItemCount, m_TextItemDesc, m_TextItemEquipLevel,
      m_TextCombatPoint;
  Ref<SceneObject> m_ComBatPointObj, m_SellBtnObj, m_CraftBtnObj, m_ListEmptyObj,
      m_SubPageItemInfoObj;
  Ref<QXRawImage> m_ItemImage;
  Ref<QXImage> m_ItemFrame;
  Shared<SpriteSet> m_IconFrameSpriteSet;
  Template<SellItemPopup> m_InventorySellPopupPrefab;
  Template<QuickItemInfoPopup> m_CraftItemPopupPrefab, m_CraftEvoElementPopupPrefab;
  Ref<UICostLinker> m_CostLinker;  // for one piece

  Color m_OriginalCountColor{1};
  InventoryTabType m_CurrentTab = InventoryTabType::ALL;
  int32_t m_IDSelectedListItem = -1;
  std::vector<int32_t> m_ItemDataList;  // in the order of the list
};

class InventoryPanel : public Panel {
  SCENE_CLASS(InventoryPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  Ref<UIInventoryDetailPageHandler> m_InventoryDetailPage;
};

}  // namespace Tarn
