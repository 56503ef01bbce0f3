/*
 * Shows a long list with few rows: an index has a place that takes part in the layout, and a row
 * is put on it while it is in view. InitList prepares the places, and CheckVisibleItem then finds
 * the range in view, as it does again when the content moves. SetItems compares that range with
 * the last one, gives back the rows that left and has the maker fill the others. The maker may
 * refill the list in the middle of this, so m_Fillings is compared along the way and the older
 * pass gives up when it has changed.
 */
#include "ui/QXDynamicScrollRect.h"

#include <algorithm>

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(QXDynamicScrollRect)

// ----- places -----

void QXDynamicScrollRect::InitList(int32_t count, ItemMaker onItemMake, const ItemRef& itemPrefab) {
  // Clear moves the content to its origin, so the position is kept here, put back below and
  // clamped once the new size is known: a shorter list may not reach that far.
  Vector2 position = content()->anchoredPosition();
  Clear();
  m_OnItemMake = std::move(onItemMake);
  auto size = static_cast<size_t>(std::max(count, 0));
  m_ScrollRectItemList.resize(size);
  m_ShowScrollRectItemList.resize(size);
  auto& places = m_LayoutElementList;
  // Going from 10 entries to 4 puts six places in the pool; going back to 10 takes them from there
  // before new ones are made.
  for (; places.size() > size; places.pop_back()) PushLayoutElementItem(places.back());
  for (auto& place : places) place->SetActive(true);
  while (places.size() < size) places.push_back(PopLayoutElementItem());
  if (itemPrefab && !layoutGroup().As<GridLayout>()) {
    Vector2 scale(itemPrefab->object()->localScale());
    for (auto& place : places) place->SetSizeDelta(itemPrefab->object()->size() * scale);
  }
  content()->SetAnchoredPosition(position);
  CalculateContentSize();
  content()->SetAnchoredPosition(ClampScrollAblePosition(content()->anchoredPosition()));
  CheckVisibleItem();
}

Ref<SceneObject> QXDynamicScrollRect::PopLayoutElementItem() {
  if (m_LayoutElementPools.empty()) return SceneObject::Make("Item", content(), true);
  Ref<SceneObject> place = m_LayoutElementPools.back();
  m_LayoutElementPools.pop_back();
  place->SetActive(true);
  return place;
}
void QXDynamicScrollRect::PushLayoutElementItem(const Ref<SceneObject>& place) {
  place->SetActive(false);
  m_LayoutElementPools.push_back(place);
}

void QXDynamicScrollRect::AddItem(const ItemRef& item, bool isAddScrollRectItemList) {
  Super::AddItem(item, isAddScrollRectItemList);
  m_LayoutElementList.push_back(item->layoutElementRectTransformRef());
  m_OldLastIndex = count() - 1;
}

void QXDynamicScrollRect::Clear() {
  // Counted first, so that a SetItems or ShowItem still running further up the call stack sees the
  // change and stops using its old indices.
  ++m_Fillings;
  for (size_t i = 0; i < m_ScrollRectItemList.size(); ++i) HideItem(i);
  m_ScrollRectItemList.clear();
  m_ShowScrollRectItemList.clear();
  activeItemList.clear();
  m_OldStartIndex = 0, m_OldLastIndex = -1;
  content()->SetAnchoredPosition({0, 0});
}

void QXDynamicScrollRect::CalculateContentSize() {
  FitContent(m_LayoutElementList);
  Vector2 at = content()->anchoredPosition();
  content()->SetAnchoredPosition({horizontal() ? at.x : 0, vertical() ? at.y : 0});
}

// ----- scrolling -----

void QXDynamicScrollRect::ScrollToFirst() { SetContentOffset(0, false, false, 0); }
void QXDynamicScrollRect::ScrollToLast() {
  SetContentOffset(static_cast<int32_t>(m_LayoutElementList.size()) - 1, false, false, 0);
}
void QXDynamicScrollRect::SetContentOffset(int32_t index, Action<ItemRef> onMoveEnd) {
  // Both are stored before the move, because the move itself leads to SetItems, which makes the
  // callback.
  m_MoveTargetIndex = index;
  m_OnMoveEnd = std::move(onMoveEnd);
  SetContentOffset(index, false, false, 0);
}
void QXDynamicScrollRect::SetContentOffset(int32_t index, bool isFixedHorizontal,
                                           bool isFixedVertical, float marginRatio) {
  if (index < 0 || static_cast<size_t>(index) >= m_LayoutElementList.size()) return;
  SetContentOffset(m_LayoutElementList[static_cast<size_t>(index)], isFixedHorizontal,
                   isFixedVertical, marginRatio);
}

// ----- rows -----

void QXDynamicScrollRect::CheckVisibleItem() {
  Rect view = ViewInContent();
  auto& all = m_LayoutElementList;
  auto isBefore = [&](auto& place) {
    Rect r = RectInContent(*place);
    return r.y - r.height * 0.1f > view.top() || r.right() + r.width * 0.1f < view.x;
  };
  auto isInView = [&](auto& place) { return IsInView(view, RectInContent(*place)); };
  // Layouts go from the upper left on, so the first one in view is found in a few steps. In a grid
  // that begins elsewhere it is not.
  auto first = std::partition_point(all.begin(), all.end(), isBefore);
  if (first == all.end() || !isInView(*first))
    first = std::find_if(all.begin(), all.end(), isInView);
  // With places 3 to 7 in view, first is 3 and end is 8, so SetItems gets 3 and 7, both inclusive.
  auto end = std::find_if_not(first, all.end(), isInView);
  if (first == all.end())
    SetItems(-1, -1);
  else
    SetItems(static_cast<int32_t>(first - all.begin()),
             static_cast<int32_t>(end - all.begin()) - 1);
}

void QXDynamicScrollRect::SetItems(int32_t first, int32_t last) {
  uint32_t filling = m_Fillings;
  activeItemList.clear();
  // The new range is stored before rows are switched. From 3..7 to 5..9, rows 3 and 4 are hidden,
  // then 5 to 9 go through ShowItem, so the maker is also called for 5 to 7, which have rows
  // already.
  int32_t oldFirst = std::exchange(m_OldStartIndex, first);
  int32_t oldLast = std::exchange(m_OldLastIndex, last);
  // What leaves the view comes first: its rows are used for what enters.
  for (int32_t i = std::max(oldFirst, 0); i <= oldLast && filling == m_Fillings; ++i)
    if (i < first || i > last) HideItem(static_cast<size_t>(i));
  for (int32_t i = std::max(first, 0); i <= last && filling == m_Fillings; ++i)
    ShowItem(static_cast<size_t>(i));
  if (filling != m_Fillings || !m_OnMoveEnd || m_MoveTargetIndex < 0 ||
      m_MoveTargetIndex >= count())
    return;
  // Emptied before the call, so it runs once and may itself ask for another move.
  std::exchange(m_OnMoveEnd, nullptr)(Item(m_MoveTargetIndex));
}

void QXDynamicScrollRect::ShowItem(size_t index) {
  if (index >= m_ScrollRectItemList.size()) return;
  ItemRef item = m_ScrollRectItemList[index];
  if (m_OnItemMake) {
    uint32_t filling = m_Fillings;
    m_IsAddRange = true;
    item = MakeRow([&] { return m_OnItemMake(static_cast<int32_t>(index), item); }, item);
    m_IsAddRange = false;
    if (filling != m_Fillings) return;
  }
  if (!item) return;
  m_ScrollRectItemList[index] = m_ShowScrollRectItemList[index] = item;
  activeItemList.push_back(item);
  item->object()->SetParent(m_LayoutElementList[index]);
  item->object()->SetActive(true);
}

void QXDynamicScrollRect::HideItem(size_t index) {
  if (index >= m_ScrollRectItemList.size()) return;
  ItemRef item = std::exchange(m_ScrollRectItemList[index], {});
  m_ShowScrollRectItemList[index] = {};
  if (!item) return;
  // The key is cleared so that the row, used again for another index, doesn't pass for one that is
  // filled already.
  item->idItemInitData = 0;
  item->object()->SetActive(false);
  PushItem(item);
}

}  // namespace Tarn
