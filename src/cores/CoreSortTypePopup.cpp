/*
 * Unfolds a short list of sort orders at a given position and reports a newly chosen one. Showing
 * marks the present order and stretches the list from no height to full height. Choosing an entry
 * or clicking beside the list folds it again, and the objects are switched off when the fold has
 * ended. The popup hands its own handler to the entries, so their clicks pass through it before
 * they reach the outside listener.
 */
#include "cores/CoreSortTypePopup.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "engine/Tween.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreSortTypeSelectItem, FIELDS(m_TitleText, m_SelectObject), OFF(m_SelectObject),
           BIND(self, OnClickThisItem), SET(self.rect, "topleft 240x60"))
SCENE_DATA(CoreSortTypePopup, FIELDS(m_NotItemButton, m_SelectRectTransform),
           IN(m_SelectRectTransform, m_SelectItems), SET(m_SelectItems, 3),
           BIND(m_NotItemButton, OnClickNotItem), OFF(m_NotItemButton, m_SelectRectTransform),
           SET(m_IsUseDefaultBackground, false), SET(m_NotItemButton.QXImage.touch, true),
           LABEL(m_NotItemButton, COMMON_CLOSE))

// ----- CoreSortTypeSelectItem -----

Ref<CoreSortTypeSelectItem> CoreSortTypeSelectItem::SetData(CoreListSortType type) {
  sortType = type;
  // The texts must stand in the same order as the sort types, starting at this id: type 2 takes
  // the text two places after it.
  m_TitleText->SetText(
      Datatable::GetUIText(ToInt(UITextEnum::POPUP_CORE_SORT_TYPE_EVO) + ToInt(type)));
  return this;
}
Ref<CoreSortTypeSelectItem> CoreSortTypeSelectItem::SetOnClick(Action<CoreListSortType> onClick) {
  m_OnClickItem = std::move(onClick);
  return this;
}
void CoreSortTypeSelectItem::SetSelectObjectActive(CoreListSortType chosen) {
  m_SelectObject->SetActive(chosen == sortType);
}

// ----- CoreSortTypePopup -----

void CoreSortTypePopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup(values.at(0).As<CoreListSortType>(), values.at(1).As<Vector3>());
}
void CoreSortTypePopup::Hide(const Args& values) {
  // Switching off waits for the end of the fold, as the list would otherwise vanish at once.
  Fold(0, Bound(this, [this] {
         CompleteHideAnimation();
         m_NotItemButton->SetActive(false);
         m_SelectRectTransform->SetActive(false);
       }));
}

void CoreSortTypePopup::ShowPopup(CoreListSortType sortType, Vector3 position) {
  m_CoreListSortType = sortType;
  // The place in the list is the sort type, so the types must count from 0 without gaps.
  for (size_t i = 0; i < m_SelectItems.size(); ++i)
    m_SelectItems[i]
        ->SetData(static_cast<CoreListSortType>(i))
        ->SetOnClick({this, &CoreSortTypePopup::OnClickSelectItem})
        ->SetSelectObjectActive(sortType);
  m_SelectRectTransform->SetPosition(position);
  m_NotItemButton->SetPosition({0, 0, 0});
  m_NotItemButton->SetActive(true);
  // Flat before it is switched on, so that it does not flash at full size. Fold moves the height
  // alone, so width and depth must be 1 from here on.
  m_SelectRectTransform->SetLocalScale({1, 0, 1});
  m_SelectRectTransform->SetActive(true);
  Fold(1, {this, &CoreSortTypePopup::CompleteShowAnimation});
}
void CoreSortTypePopup::Fold(float scale, Action<> onEnd) {
  // Hiding can start while the list still unfolds. Without this, two tweens would pull at the same
  // scale.
  KillTweens(m_SelectRectTransform);
  ScaleTo(m_SelectRectTransform, Goal::Y(scale), 0.1).OnComplete(std::move(onEnd));
}
Ref<CoreSortTypePopup> CoreSortTypePopup::SetOnChangeSortType(Action<CoreListSortType> onChange) {
  m_OnChangeSortType = std::move(onChange);
  return this;
}

void CoreSortTypePopup::OnClickSelectItem(CoreListSortType sortType) {
  // Choosing the present order again closes the list without telling the listener.
  if (sortType != m_CoreListSortType) {
    m_CoreListSortType = sortType;
    for (const auto& item : m_SelectItems) item->SetSelectObjectActive(sortType);
    m_OnChangeSortType(sortType);
  }
  HideNoArgument();
}

}  // namespace Tarn
