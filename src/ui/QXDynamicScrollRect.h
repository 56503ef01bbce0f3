#pragma once
#include "ui/QXScrollRect.h"

namespace Tarn {

// The list for long data sets: every index has its place from the start, but only those in view
// have a row.
//
//   m_List->InitList(count, {this, &CoreList::MakeRow}, m_CellPrefab);
//
//   Ref<QXScrollRectItem> CoreList::MakeRow(int32_t index, Ref<QXScrollRectItem> item) {
//     Ref<CoreListItem> row = item.As<CoreListItem>();
//     if (!row) row = m_List->GetReuseItem(m_CellPrefab);
//     ...
//     return row;
//   }
//
// The maker is called with no row to make one, and again with the row whenever the list moves. It
// keeps a key of what the row shows in idItemInitData and leaves the row alone while that fits.
class QXDynamicScrollRect : public QXScrollRect {
  SCENE_CLASS(QXDynamicScrollRect, QXScrollRect)
 public:
  using ItemMaker = Func<ItemRef, int32_t, ItemRef>;

  // The list stays where it is scrolled to. Places have the template's size; grids have cells of
  // their own.
  void InitList(int32_t count, ItemMaker onItemMake, const ItemRef& itemPrefab = {});
  template <class T>
  void InitList(int32_t count, ItemMaker onItemMake, const Template<T>& itemPrefab) {
    InitList(count, std::move(onItemMake), ItemRef(itemPrefab.get()));
  }
  void Clear() override;

  using QXScrollRect::SetContentOffset;
  // Calls back with the row of that index, within this call. Where there is no such index it waits
  // for a list that has one.
  void SetContentOffset(int32_t index, Action<ItemRef> onMoveEnd);
  void SetContentOffset(int32_t index, bool isFixedHorizontal, bool isFixedVertical,
                        float marginRatio) override;
  void ScrollToFirst() override;
  void ScrollToLast() override;

  void CalculateContentSize() override;
  void CheckVisibleItem() override;

  std::vector<ItemRef> activeItemList;  // the rows in view

 protected:
  void AddItem(const ItemRef& item, bool isAddScrollRectItemList) override;
  void OnContentMoved() override { CheckVisibleItem(); }  // places move with the content only

 private:
  // These would break the rule of one entry for each index.
  using Super::Add, Super::AddRange, Super::Remove, Super::RemoveByIndex, Super::Sort,
      Super::Filter;

  Ref<SceneObject> PopLayoutElementItem();
  void PushLayoutElementItem(const Ref<SceneObject>& place);
  void SetItems(int32_t first, int32_t last);
  void ShowItem(size_t index);
  void HideItem(size_t index);

  std::vector<Ref<SceneObject>> m_LayoutElementList;  // a place for each index
  std::vector<Ref<SceneObject>> m_LayoutElementPools;
  ItemMaker m_OnItemMake;
  Action<ItemRef> m_OnMoveEnd;
  int32_t m_MoveTargetIndex = 0;
  int32_t m_OldStartIndex = 0, m_OldLastIndex = -1;  // rows exist between these
  uint32_t m_Fillings = 0;  // rows may refill the list while they are made or switched
};

}  // namespace Tarn
