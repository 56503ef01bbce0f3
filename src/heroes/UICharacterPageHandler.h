#pragma once
#include <vector>

#include "engine/SceneData.h"
#include "heroes/UICharacterSubPageHandler.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// The base of the pages that show one character in tabs, beside a list of cells of class T. The
// screen connects the two: a selection in the list becomes the page's OnSelectItem. Then:
//
//   page->Open();   // makes the lists
//   page->Init();   // hides all sub-pages and shows that of the current tab
//   page->Close();
template <class T>
class UICharacterPageHandler : public Component {
  SCENE_BASE(UICharacterPageHandler, Component)
 public:
  void Init();
  virtual void Open() {}
  virtual void Close();

  virtual void OnSelectItem(const Ref<T>& item);
  virtual void OnClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) {
    if (auto page = ReachedSubPage()) page->OnClickCoreItem(list, item);
  }
  virtual void OnLongClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) {
    if (auto page = ReachedSubPage()) page->OnLongClickCoreItem(list, item);
  }
  void OnClickSwapHeroTargetItem(const Ref<HeroListItem>& item) {
    if (auto page = ReachedSubPage()) page->SetSwapTargetHeroData(item);
  }

  void OnClickBtn_Tab(int32_t tabIndex);
  virtual void SelectTab(int32_t tabIndex, bool isForced);
  virtual void ShowSubPage();
  virtual void UpdateSubPage();
  virtual void SetTargetSelected(bool value) {
    if (auto page = ReachedSubPage()) page->SetTargetSelected(value);
  }
  virtual void UpdateSubPageData() {  // the account has changed
    if (auto page = ReachedSubPage()) page->UpdateData();
  }
  // A sub-page that the layout doesn't have is made when it is first shown.
  virtual void CheckAndActiveSubPage(int32_t index, bool isActive);

  // ----- what the sub-page reports -----
  virtual void OnClearSwapTarget() {}
  virtual void OnClickEmptySlot() {}
  virtual void OnClickEquipSwapTargetSlot(int32_t /*idSrcHero*/, int32_t /*idTargetHero*/) {}

 protected:
  Ref<UICharacterSubPageHandler> SubPage(int32_t index) const {
    const bool exists = index >= 0 && static_cast<size_t>(index) < m_SubPageHandlers.size();
    return exists ? m_SubPageHandlers[static_cast<size_t>(index)] : nullptr;
  }
  int32_t SubPageIndex() const { return m_SubTabPageStartIndex + m_CurrentTabIndex; }
  // That of the current tab; none for a tab that has no button.
  Ref<UICharacterSubPageHandler> ReachedSubPage() const {
    const int32_t buttons = m_TabButtonGroup ? m_TabButtonGroup->buttonCount() : 0;
    return m_CurrentTabIndex != 0 && m_CurrentTabIndex >= buttons ? nullptr
                                                                  : SubPage(SubPageIndex());
  }

  Ref<SceneObject> m_SubPageParentTransform;
  std::vector<Ref<UICharacterSubPageHandler>> m_SubPageHandlers;
  std::vector<Template<UICharacterSubPageHandler>> m_SubPagePrefabs;  // by the same index
  int32_t m_SubTabPageStartIndex = 0;                                 // the sub-page of tab 0
  Ref<TabButtonGroup> m_TabButtonGroup;
  std::vector<Ref<SceneObject>> m_SubTabNotiObjs;
  int32_t m_CurrentTabIndex = 0;
  Ref<T> m_SelectedItem;
  int32_t m_CurrentItemID = 0;     // while a sub-page is filled, still that of the item before
  bool m_IsInitSelectItem = true;  // tabs wait for a selection
};

template <class T>
void UICharacterPageHandler<T>::DescribeScene(SceneFields& s) {
  FIELDS(m_SubPageParentTransform, m_SubPagePrefabs, m_SubTabPageStartIndex, m_TabButtonGroup,
         m_SubTabNotiObjs);
  IN(m_SubPageParentTransform, m_SubPageHandlers);
  SET(m_SubPagePrefabs, 0);
}

template <class T>
void UICharacterPageHandler<T>::Init() {
  m_SelectedItem = {};
  for (size_t i = 0; i < m_SubPageHandlers.size(); ++i)
    CheckAndActiveSubPage(static_cast<int32_t>(i), false);
  SelectTab(m_CurrentTabIndex, true);
}

template <class T>
void UICharacterPageHandler<T>::Close() {
  for (const auto& page : m_SubPageHandlers)
    if (page) page->Close();
  m_CurrentTabIndex = 0;
}

template <class T>
void UICharacterPageHandler<T>::OnSelectItem(const Ref<T>& item) {
  m_SelectedItem = item;
  UpdateSubPage();
  m_CurrentItemID = item ? item->GetID() : 0;
}

template <class T>
void UICharacterPageHandler<T>::OnClickBtn_Tab(int32_t tabIndex) {
  if (!m_IsInitSelectItem || m_SelectedItem) SelectTab(tabIndex, false);
}

template <class T>
void UICharacterPageHandler<T>::SelectTab(int32_t tabIndex, bool isForced) {
  if (tabIndex == m_CurrentTabIndex && !isForced) return;
  m_CurrentTabIndex = tabIndex;
  CheckAndActiveSubPage(SubPageIndex(), true);
  ShowSubPage();
}

template <class T>
void UICharacterPageHandler<T>::ShowSubPage() {
  if (m_TabButtonGroup)
    m_TabButtonGroup->Init({this, &UICharacterPageHandler::OnClickBtn_Tab})
        ->UpdateSelectTabButtonUI(m_CurrentTabIndex);
  for (size_t i = static_cast<size_t>(m_SubTabPageStartIndex); i < m_SubPageHandlers.size(); ++i)
    if (const auto& page = m_SubPageHandlers[i])
      page->object()->SetActive(static_cast<int32_t>(i) == SubPageIndex());
  UpdateSubPage();
}

template <class T>
void UICharacterPageHandler<T>::UpdateSubPage() {
  const auto page = ReachedSubPage();
  if (!page) return;
  page->SetData(Ref<CharListItem>(m_SelectedItem));
  page->SetOnClickEmptySlotItem({this, &UICharacterPageHandler::OnClickEmptySlot});
  page->SetOnClickSwapTargetSlotItem({this, &UICharacterPageHandler::OnClickEquipSwapTargetSlot});
  page->SetOnClearSwapTarget({this, &UICharacterPageHandler::OnClearSwapTarget});
}

template <class T>
void UICharacterPageHandler<T>::CheckAndActiveSubPage(int32_t index, bool isActive) {
  const auto i = static_cast<size_t>(index);
  if (index < 0 || i >= m_SubPageHandlers.size()) return;
  if (!m_SubPageHandlers[i]) {
    if (!isActive || i >= m_SubPagePrefabs.size() || !m_SubPagePrefabs[i]) return;
    m_SubPageHandlers[i] = MakeCopy(m_SubPagePrefabs[i], m_SubPageParentTransform);
  }
  m_SubPageHandlers[i]->object()->SetActive(isActive);
}

}  // namespace Tarn
