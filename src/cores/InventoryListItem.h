/*
 * Declares the item cell used by scrolling lists. The owner fills it with SetData, marks it with
 * SetSelected and registers a click action; the cell then reports clicks by passing itself, so the
 * owner can read its item row and change its frame.
 */
#pragma once
#include "data/items/ItemLookup.h"
#include "data/items/ItemTables.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"

namespace Tarn {

// An item with its count, in the inventory and in the lists of equipment.
class InventoryListItem : public QXScrollRectItem, public Explained {
  SCENE_CLASS(InventoryListItem, QXScrollRectItem)
 public:
  void SetData(int32_t idItemBase, int32_t count);
  void SetSelected(bool isSelected) { m_SelectedFrameObj->SetActive(isSelected); }
  void SetOnClickItem(Action<Ref<InventoryListItem>> onClick) {
    m_OnClickItem = std::move(onClick);
  }
  void SetMarker(int32_t marker);
  void OnClickItem() { m_OnClickItem(this); }

  const Row<Datatable::ItemBase>& ItemBase() const { return m_ItemBase; }
  Ref<QXImage> FrameImage() const { return m_ItemFrameImage; }
  Ref<QXRawImage> IconImage() const { return m_ItemIconImage; }

  // Before SetData has stored a row there is nothing to explain, so the text is empty.
  std::string Explanation() const override {
    return m_ItemBase ? Datatable::GetItemNameAndDesc(m_ItemBase->ID) : "";
  }
  // Remembers the text's colour at creation, before ShowCount can replace it with the warning
  // colour.
  void OnCreated() override { m_OriginalCountColor = m_TextItemCount->color(); }

  // The warning colour where no more fit.
  static void ShowCount(const Ref<QXText>& text, int32_t count, Color normalColor);

 private:
  Ref<QXRawImage> m_ItemIconImage;
  Ref<QXImage> m_ItemFrameImage;
  Ref<QXText> m_TextItemCount;
  Ref<SceneObject> m_SelectedFrameObj, m_EquipedObj;
  Color m_OriginalCountColor{1};
  Row<Datatable::ItemBase> m_ItemBase;
  Action<Ref<InventoryListItem>> m_OnClickItem;
};

}  // namespace Tarn
