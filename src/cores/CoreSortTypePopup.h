#pragma once
#include <vector>

#include "cores/CorePageTypes.h"
#include "engine/SceneObject.h"
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

// An order of the core list: an entry of the drop-down, and the button that opens it.
class CoreSortTypeSelectItem : public Component {
  SCENE_CLASS(CoreSortTypeSelectItem, Component)
 public:
  CoreListSortType sortType{};

  Ref<CoreSortTypeSelectItem> SetData(CoreListSortType type);
  Ref<CoreSortTypeSelectItem> SetOnClick(Action<CoreListSortType> onClick);
  void SetSelectObjectActive(CoreListSortType chosen);
  void OnClickThisItem() { m_OnClickItem(sortType); }

 private:
  Ref<QXText> m_TitleText;
  Ref<SceneObject> m_SelectObject;
  Action<CoreListSortType> m_OnClickItem;
};

// The drop-down with the orders of the core list; it folds out where it is told.
//   {CoreListSortType, Vector3 position}
class CoreSortTypePopup : public PopupUI {
  SCENE_CLASS(CoreSortTypePopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowPopup(CoreListSortType sortType, Vector3 position);
  Ref<CoreSortTypePopup> SetOnChangeSortType(Action<CoreListSortType> onChange);

  void OnClickSelectItem(CoreListSortType sortType);
  void OnClickNotItem() { HideNoArgument(); }

 private:
  void Fold(float scale, Action<> onEnd);

  Ref<SceneObject> m_SelectRectTransform, m_NotItemButton;
  std::vector<Ref<CoreSortTypeSelectItem>> m_SelectItems;  // by CoreListSortType
  CoreListSortType m_CoreListSortType{};
  Action<CoreListSortType> m_OnChangeSortType;
};

}  // namespace Tarn
