#pragma once
#include <vector>

#include "data/items/CraftLookup.h"
#include "data/items/ItemTables.h"
#include "engine/Animator.h"
#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class RewardItemSlotItem;
struct TarnHeroData;

// A step of a craft chain: an item that can be made, together with what is short for it.
class ItemInfoRecipeListItem : public QXScrollRectItem {
  SCENE_CLASS(ItemInfoRecipeListItem, QXScrollRectItem)
 public:
  using Step = Ref<ItemInfoRecipeListItem>;
  using Item = Row<Datatable::ItemBase>;

  Step SetRecipeItem(Item itemBase, int32_t index, int32_t count);  // its place in the chain
  Step SetOnStartCraft(Func<bool> onStartCraft);                    // false: not now
  Step SetOnEndCraft(Action<bool /*isCrafted*/> onEndCraft);
  Step SetSelectItemInfo(Action<Item> onSelectItem);
  void Refresh() { UpdateUI(); }
  int32_t GetItemID() const { return m_MyItemBase->ID; }
  void SetSelect(bool isSelect);

  void OnClickBtn_SelectItem() { m_OnSelectItem(m_MyItemBase); }
  void OnClickBtn_DoCraft();
  void OnClickBtn_Disable();
  void OnClickBtn_BuyItembyCash();

 private:
  void UpdateUI();
  void InitCraftMaterialData();
  bool IsRoomForOne(bool isShowMsg) const;
  void DoCraft();
  void DoBuy();
  void DoCraftResult(const std::vector<CraftMaterialItemData>& crafted);
  void ShowCrafted();

  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXImage> m_ArrowImage;
  Ref<Animator> m_ArrowAnimator;
  Ref<QXText> m_ItemNameText;
  Ref<UICostButtonLinker> m_CraftCostLinker;
  Ref<SceneObject> m_CraftDisableObject, m_BuyRecipeItemObject, m_SelectObject;
  Ref<QXGrayScaleGroup> m_MakeButtonGrayScaleGroup;

  Item m_MyItemBase;
  int32_t m_Index = 0, m_Count = 0;
  bool m_IsPossibleCraft = false;
  std::vector<CraftMaterialItemData> m_CraftMaterialItemDatas;  // empty: of what is there
  Func<bool> m_OnStartCraft;
  Action<bool> m_OnEndCraft;
  Action<Item> m_OnSelectItem;
};

// Makes an item, or first what it is made of. The opener says which one:
//
//   popups->ShowPopup(m_CraftItemPopupPrefab)->SetData(idItem);
//
// For a hero's equipment slot it also puts the item on.
class QuickItemInfoPopup : public PopupUI {
  SCENE_CLASS(QuickItemInfoPopup, PopupUI)
 public:
  using Popup = Ref<QuickItemInfoPopup>;
  using Item = ItemInfoRecipeListItem::Item;

  void Show(const Args& values) override;
  Popup SetData(int32_t idItem);
  Popup SetData(const Rec<TarnHeroData>& heroData, int32_t slot);
  Popup SetOnEquip(Action<> onEquip);
  void OnClickBtn_Equip();
  void OnClickBtn_Close() { HideNoArgument(); }

 private:
  void Fill(int32_t idItem);
  void SetupRecipeList();
  void UpdateUI();
  void UpdateMaterials();
  void UpdateHeroMode();
  void UpdateSelectItem();
  bool OnStartCraft();
  void OnEndCraft(bool isCrafted);
  void OnSelectItem(Item item);

  Ref<QXScrollRect> m_ScrollRect;
  Template<ItemInfoRecipeListItem> m_ItemInfoRecepiItemPrefab;
  Ref<QXText> m_ItemNameText, m_ItemDescText, m_ItemEquipLevelText, m_CombatPointText;
  Ref<RewardItemSlotItem> m_TargetSlotItem;
  std::vector<Ref<RewardItemSlotItem>> m_MaterialSlotItems;  // the main one, then the second
  Ref<SceneObject> m_NotMaterialObject, m_OkButton, m_EquipButton;
  Ref<QXGrayScaleGroup> m_EquipButtonGrayScaleGroup;

  Item m_ItemBase, m_SelectedItemBase;
  std::vector<ItemInfoRecipeListItem::Step> m_ListItems;
  bool m_IsRunning = false;      // a craft is under way
  Rec<TarnHeroData> m_HeroData;  // none: the item alone
  int32_t m_SlotIndex = 0;
  Action<> m_OnEquip;
};

}  // namespace Tarn
