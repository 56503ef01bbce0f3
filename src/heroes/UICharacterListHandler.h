#pragma once
#include <vector>

#include "engine/OrderedMap.h"
#include "engine/SceneData.h"
#include "heroes/CharListItem.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// The base of lists of characters: one cell of class T for each, one of them selected.
template <class T>
class UICharacterListHandler : public Component {
  SCENE_BASE(UICharacterListHandler, Component)
 public:
  // From the second time on it refreshes and sorts the cells and selects one.
  virtual void Init();
  virtual void Close();
  void GoOnTopList() {
    if (!m_ItemsList.empty()) m_ScrollRect->ScrollToFirst();
  }
  Ref<T> GetSelectedItem() const { return m_SelectedItem; }

  // A touch; the selected cell takes it in costume mode only.
  void OnSelectItem(Ref<CharListItem> item);
  virtual void OnSelectItem(const Ref<T>& item);
  // Whether the first goes before the second.
  virtual bool Sort(const Ref<T>& /*data1*/, const Ref<T>& /*data2*/) const { return false; }
  void RearrangeListItem();
  // Touches the selected cell, or else the first that may be touched so, or else the first.
  void FindAutoTouch();

 protected:
  void ClearListItem();
  Ref<T> AddListItem(int32_t id);
  Ref<T> FindListItem(int32_t id) const {
    const auto found = m_ItemsDict.find(id);
    return found == m_ItemsDict.end() ? nullptr : found->second;
  }

  Ref<QXScrollRect> m_ScrollRect;
  Template<T> m_CharListItemPrefab;
  Ref<T> m_SelectedItem;
  std::vector<Ref<T>> m_ItemsList;  // in the order in which they were added
  OrderedMap<int32_t, Ref<T>> m_ItemsDict;
  bool m_IsInited = false;
  bool m_AutoTouch = true;
  bool m_IsCostumeMode = false;

 private:
  void InitListItem(const Ref<T>& item) {
    item->onSelectAction.Add(Bound(this, [this](Ref<CharListItem> i) { OnSelectItem(i); }));
  }
};

template <class T>
void UICharacterListHandler<T>::DescribeScene(SceneFields& s) {
  FIELDS(m_ScrollRect, m_CharListItemPrefab);
  SET(m_ScrollRect.tag, "Lasting");
}

template <class T>
void UICharacterListHandler<T>::Init() {
  if (!std::exchange(m_IsInited, true)) return;
  for (const auto& item : m_ItemsList) item->UpdateData();
  RearrangeListItem();
  FindAutoTouch();
}
template <class T>
void UICharacterListHandler<T>::Close() {
  if (m_SelectedItem) m_SelectedItem->Release();
  m_SelectedItem = {};
}

template <class T>
void UICharacterListHandler<T>::OnSelectItem(Ref<CharListItem> item) {
  const auto cell = item.As<T>();
  if (m_SelectedItem && m_SelectedItem == cell && !m_IsCostumeMode) return;
  OnSelectItem(cell);
}
template <class T>
void UICharacterListHandler<T>::OnSelectItem(const Ref<T>& item) {
  if (m_SelectedItem && m_SelectedItem != item) m_SelectedItem->Release();
  item->Selected(true);
  m_SelectedItem = item;
}

template <class T>
void UICharacterListHandler<T>::RearrangeListItem() {
  m_ScrollRect->Sort([this](const Ref<QXScrollRectItem>& a, const Ref<QXScrollRectItem>& b) {
    return Sort(a.As<T>(), b.As<T>());
  });
}
template <class T>
void UICharacterListHandler<T>::FindAutoTouch() {
  if (!m_AutoTouch) return;
  if (m_SelectedItem) return m_SelectedItem->OnClickBtn_Touch();
  for (const auto& item : m_ItemsList)
    if (item->IsAutoTouch()) return item->OnClickBtn_Touch();
  if (!m_ItemsList.empty()) m_ItemsList.front()->OnClickBtn_Touch();
}

template <class T>
void UICharacterListHandler<T>::ClearListItem() {
  m_ItemsList.clear();
  m_ItemsDict.clear();
  m_ScrollRect->Clear();
}
template <class T>
Ref<T> UICharacterListHandler<T>::AddListItem(int32_t id) {
  const auto item =
      m_ScrollRect->GetReuseItem(m_CharListItemPrefab, [this](Ref<T> i) { InitListItem(i); });
  m_ItemsList.push_back(item);
  m_ItemsDict[id] = item;
  return item;
}

}  // namespace Tarn
