#pragma once
#include "data/items/ItemTables.h"
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardItemSlotItem;

// What an item is, what it gives and how many there are.
class QuickItemInfoLinker : public Component {
  SCENE_CLASS(QuickItemInfoLinker, Component)
 public:
  void SetItemInfo(Row<Datatable::ItemBase> item);
  void Update_();

 private:
  std::string GetItemDescription() const;

  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXText> m_Txt_ItemName, m_Txt_ItemNumber, m_Txt_ItemEquipLevel, m_Txt_ItemDescription;
  Row<Datatable::ItemBase> m_MyItemBase;
};

// {int32_t idItem}
class ItemInfoPopup : public PopupUI {
  SCENE_CLASS(ItemInfoPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickCloseButton() { HideNoArgument(); }

 private:
  Ref<QuickItemInfoLinker> m_ItemInfoLinker;
};

// A name in the colour of its tier; white without one.
void SetTierName(const Ref<QXText>& text, const Datatable::ItemBase& item);

}  // namespace Tarn
