/*
 * Declares the popup for choosing a search buff item, along with its list row and its info panel.
 * Rows pass themselves to the popup when clicked, and the popup copies the row's item and count
 * into the panel and remembers the row until the player confirms.
 */
#pragma once
#include <vector>

#include "data/types/ExplorationTypes.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class RewardItemSlotItem;

// An elixir or scroll that the player has.
class SearchBuffItemListItem : public QXScrollRectItem {
  SCENE_CLASS(SearchBuffItemListItem, QXScrollRectItem)
 public:
  // Public because the popup reads them back from the clicked row.
  int32_t idItemBase = 0, count = 0;

  // The setters return the row itself, so that the popup can set it up in one chain.
  Ref<SearchBuffItemListItem> SetData(int32_t idItem, int32_t itemCount);
  Ref<SearchBuffItemListItem> SetMarker(int32_t marker, const std::vector<int32_t>& addMarkers);
  Ref<SearchBuffItemListItem> SetOnClickThis(Action<Ref<SearchBuffItemListItem>> onClick);
  Ref<SearchBuffItemListItem> SetSelectObjectActive(bool isSelect);
  void OnClickThis() { m_OnClickThis(this); }

 private:
  Ref<QXButton> m_ThisButton;
  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<SceneObject> m_SelectObject;
  Action<Ref<SearchBuffItemListItem>> m_OnClickThis;
};

// What the chosen one does.
class SearchBuffInfoItem : public Component {
  SCENE_CLASS(SearchBuffInfoItem, Component)
 public:
  // Shows the panel only if the item leads to a search buff.
  void SetData(int32_t idItemBase, int32_t count);

 private:
  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXText> m_NameText, m_EffectText, m_CountText;
};

// The choice of the elixir or scroll to use.
class SearchBuffItemListPopup : public PopupUI {
  SCENE_CLASS(SearchBuffItemListPopup, PopupUI)
 public:
  void Show(const Args& values) override;  // SEARCH_BUFF_TYPE
  void OnClickConfirm();
  void OnClickHide() { HideNoArgument(); }

 private:
  void ShowPopup(SEARCH_BUFF_TYPE type);
  void OnClickBuffListItem(Ref<SearchBuffItemListItem> row);
  void OnUseItem();

  Ref<QXText> m_TitleText;
  Ref<SceneObject> m_EmptyObject;
  Ref<QXImage> m_EmptyIconImage;
  Ref<SearchBuffInfoItem> m_SearchBuffInfoItem;
  Ref<QXScrollRect> m_ScrollRect;
  Ref<QXGrayScaleGroup> m_ConfirmGrayScaleGroup;
  Template<SearchBuffItemListItem> m_ListItemPrefab;
  Shared<SpriteSet> m_SpriteSet;
  // Empty until a row is clicked. It points at a row of the list, so it must be cleared before the
  // rows are reused.
  Ref<SearchBuffItemListItem> m_SelectItem;
};

}  // namespace Tarn
