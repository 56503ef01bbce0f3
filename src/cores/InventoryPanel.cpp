/*
 * Shows the account's items in tabs, with a detail pane for the chosen one and buttons to sell or
 * craft it. UpdateUI rebuilds the filtered, sorted id list, and the scroll view asks MakeItemList
 * for a cell per index into that list. A click stores the chosen id and fills the pane. The sell
 * and craft popups report back through their hide action, which rebuilds the list and settles the
 * selection again. The selection is kept as an item id rather than a cell, since cells are reused.
 */
#include "cores/InventoryPanel.h"

#include <algorithm>
#include <tuple>

#include "account/AccountDataStore.h"
#include "cores/QuickItemInfoPopup.h"
#include "cores/SellItemPopup.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "data/items/ItemLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "stats/CombatPoint.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(UIInventoryDetailPageHandler,
           FIELDS(m_TabButtonGroup, m_ScrollRect, m_ListEmptyObj, m_SubPageItemInfoObj,
                  m_IconFrameSpriteSet, m_InventoryItemPrefab, m_InventorySellPopupPrefab,
                  m_CraftItemPopupPrefab, m_CraftEvoElementPopupPrefab, m_CurrentTab),
           IN(m_SubPageItemInfoObj, m_ItemImage, m_ItemFrame, m_TextItemName, m_TextItemType,
              m_TextItemCount, m_ComBatPointObj, m_TextItemEquipLevel, m_TextItemDesc, m_SellBtnObj,
              m_CraftBtnObj),
           IN(m_ComBatPointObj, m_TextCombatPoint), IN(m_SellBtnObj, m_CostLinker),
           TABS(m_TabButtonGroup, COMMON_ALL, LOBBY_MAIN_EQUIPMENTS, COMMON_CONSUMABLE,
                ITEM_MATERIAL_COUNT),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {150, 150}),
           SET(m_ScrollRect.rect, "left 300x900"), HEADING(m_TextItemCount, COMMON_ALREADY_HAVE),
           BIND(m_SellBtnObj, OnClickBtnSellItem), BIND(m_CraftBtnObj, OnClickBtnCraftItem),
           LABEL(m_ListEmptyObj, PVP_NO_DATA), OFF(m_ListEmptyObj),
           LABEL(m_SellBtnObj, COMMON_SALE), LABEL(m_CraftBtnObj, COMMON_CRAFT),
           EXPLAINED_AS(m_CraftBtnObj, "Several of these become a better one."))
SCENE_DATA(InventoryPanel, FIELDS(m_InventoryDetailPage), HUD(BackButton, Gold, Crystal),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::INVENTORY_TITLE))

using Datatable::GetUIText;

void InventoryPanel::Show(const Args&) {
  m_InventoryDetailPage->Open();
  CompleteShowAnimation();
}
void InventoryPanel::Hide(const Args&) { CompleteHideAnimation(); }

// ----- the list -----

void UIInventoryDetailPageHandler::Open() {
  // Drops the selection from the last opening, while m_CurrentTab is kept, so the page comes back
  // on the tab that was last used.
  m_IDSelectedListItem = -1;
  m_TabButtonGroup->Init({this, &UIInventoryDetailPageHandler::OnPressTab})
      ->SelectTab(ToInt(m_CurrentTab));
  UpdateUI(true);
}
void UIInventoryDetailPageHandler::OnPressTab(int32_t tabIdx) {
  m_CurrentTab = To<InventoryTabType>(tabIdx);
  UpdateUI(true);
}

bool UIInventoryDetailPageHandler::IsEnableFilter(int32_t idItem, InventoryTabType tab) {
  const auto item = Datatable::dtItemBase[idItem];
  // This test precedes the tab, so hidden and unknown items stay out of the ALL tab as well. A
  // visible item whose type is in none of the lists below, such as a QUEST item, appears under ALL
  // and nowhere else.
  if (!item || item->InvenHidden == 1) return false;
  using enum ITEM_TYPE;
  const auto isOneOf = [&](std::initializer_list<ITEM_TYPE> types) {
    return std::ranges::find(types, To<ITEM_TYPE>(item->Type)) != types.end();
  };
  switch (tab) {
    case InventoryTabType::ALL:
      return true;
    case InventoryTabType::EQIUPMENT:
      return isOneOf({EQUIPMENT});
    case InventoryTabType::CONSUMABLE:
      return isOneOf({INSCRIPTION_SCROLL, ELIXIR, SCROLL, CORESTAT_CHANGE});
    case InventoryTabType::MATERIAL:
      return isOneOf({MATERIAL, EVOELEMENT_MATERIAL, EQUIP_MATERIAL});
  }
  return false;
}
// By type; the best first.
bool UIInventoryDetailPageHandler::SortItemList(int32_t idItem1, int32_t idItem2) {
  // Tuples compare from left to right. The tier is negated to put higher tiers first: within one
  // type, tiers 5 and 3 give -5 and -3, so tier 5 leads. The id breaks ties, which keeps the order
  // the same from one rebuild to the next.
  const auto key = [](int32_t id) {
    return std::tuple(ToInt(Datatable::GetItemType(id)), -Datatable::GetItemTier(id), id);
  };
  return key(idItem1) < key(idItem2);
}
void UIInventoryDetailPageHandler::InitList() {
  m_ItemDataList.clear();
  // The store may hold entries with a count of zero, and these must not become rows.
  for (const auto& [id, count] : Store().items)
    if (count > 0 && IsEnableFilter(id, m_CurrentTab)) m_ItemDataList.push_back(id);
  std::ranges::sort(m_ItemDataList, &UIInventoryDetailPageHandler::SortItemList);
}

void UIInventoryDetailPageHandler::UpdateUI(bool init) {
  InitList();
  const bool isEmpty = m_ItemDataList.empty();
  // The list with its details and the empty notice exclude each other. With nothing to show, the
  // method ends before the scroll view is set up again.
  m_ScrollRect->object()->SetActive(!isEmpty);
  m_SubPageItemInfoObj->SetActive(!isEmpty);
  m_ListEmptyObj->SetActive(isEmpty);
  if (isEmpty) return;
  m_ScrollRect->InitList(static_cast<int32_t>(m_ItemDataList.size()),
                         {this, &UIInventoryDetailPageHandler::MakeItemList},
                         m_InventoryItemPrefab);
  // The first row goes through OnClickItem just as a tap would, so the frame, the stored id and
  // the detail pane change together. Without init the caller has to settle the selection itself,
  // as UpdateItemAction does.
  if (init)
    m_ScrollRect->SetContentOffset(0, Bound(this, [this](Ref<QXScrollRectItem> row) {
                                     OnClickItem(row.As<InventoryListItem>());
                                   }));
}

Ref<QXScrollRectItem> UIInventoryDetailPageHandler::MakeItemList(int32_t index,
                                                                 Ref<QXScrollRectItem> row) {
  const int32_t idItem = m_ItemDataList.at(static_cast<size_t>(index));
  auto item = row.As<InventoryListItem>();
  if (!item) item = m_ScrollRect->GetReuseItem(m_InventoryItemPrefab);
  if (item->object()->active() && item->idItemInitData == idItem) return item;
  item->idItemInitData = idItem;
  item->SetData(idItem, Store().GetItemCount(idItem));
  item->SetSelected(idItem == m_IDSelectedListItem);
  item->SetOnClickItem({this, &UIInventoryDetailPageHandler::OnClickItem});
  return item;
}

int32_t UIInventoryDetailPageHandler::IndexOf(int32_t idItem) const {
  const auto found = std::ranges::find(m_ItemDataList, idItem);
  return found == m_ItemDataList.end() ? -1 : static_cast<int32_t>(found - m_ItemDataList.begin());
}
Ref<InventoryListItem> UIInventoryDetailPageHandler::RowAt(int32_t index) const {
  // Takes the -1 of IndexOf as well as an index past the end, so GetItemByIdItem can chain the two
  // without a check and callers only test for null.
  return index < 0 || index >= m_ScrollRect->count()
             ? nullptr
             : m_ScrollRect->Item(index).As<InventoryListItem>();
}
Ref<InventoryListItem> UIInventoryDetailPageHandler::GetItemByIdItem(int32_t idItem) const {
  return RowAt(IndexOf(idItem));
}

// ----- the chosen item -----

void UIInventoryDetailPageHandler::OnClickItem(Ref<InventoryListItem> item) {
  if (!item) return;
  // The old cell has to be found before the stored id is overwritten below. Clicking the chosen
  // item again turns its frame off and straight back on.
  if (const auto last = GetItemByIdItem(m_IDSelectedListItem)) last->SetSelected(false);
  item->SetSelected(true);
  m_IDSelectedListItem = item->ItemBase()->ID;
  UpdateInfoUI(m_IDSelectedListItem);
}

void UIInventoryDetailPageHandler::UpdateInfoUI(int32_t idItem) {
  const auto item = Datatable::dtItemBase[idItem];
  if (!item) return;
  const auto type = To<ITEM_TYPE>(item->Type);
  m_TextItemName->SetText(item->Name());
  m_TextItemType->SetText(GetUIText(ToInt(UITextEnum::ITEM_TYPE_START) + item->Type));
  const bool isForAreas = type == ITEM_TYPE::ELIXIR || type == ITEM_TYPE::SCROLL;
  m_TextItemDesc->SetText(DatatableExtensions::TooltipDesc(item) +
                          (isForAreas ? "\n" + Translate("You use it in an area.") : ""));
  UpdateInfoCountText();
  m_CostLinker->SetCostTypeAndValue(PlayerDataFieldType::Gold, item->SaleGold);
  m_ItemImage->AsyncLoadTexture(item->Icon);
  m_ItemFrame->object()->SetActive(true);
  // Frame sprites are numbered upwards from IconFrame_0 by tier, so an item of tier 3 takes the
  // value IconFrame_0 + 3. The enum has to keep these values next to each other.
  m_ItemFrame->SetSprite(
      m_IconFrameSpriteSet->GetSprite(To<SpriteType>(ToInt(SpriteType::IconFrame_0) + item->Tier)));

  const bool isEquipment = type == ITEM_TYPE::EQUIPMENT;
  m_ComBatPointObj->SetActive(isEquipment);
  // Other types clear the level text, since it would otherwise still show the level of the
  // equipment chosen before. The combat text needs no clearing because its parent object is
  // switched off.
  m_TextItemEquipLevel->SetText(isEquipment ? GetUIText(UITextEnum::ITEM_EQUIPLEVEL, item->Level)
                                            : "");
  if (isEquipment)
    m_TextCombatPoint->SetText(
        Datatable::GetCombatPointString(Util::GetItemCombatPoint(idItem), false));
  // A quest item can't be sold even if it has a price, and a price of zero hides the button for
  // the other types.
  m_SellBtnObj->SetActive(type != ITEM_TYPE::QUEST && item->SaleGold > 0);
  m_CraftBtnObj->SetActive(type == ITEM_TYPE::EVOELEMENT_MATERIAL);
}
void UIInventoryDetailPageHandler::UpdateInfoCountText() {
  InventoryListItem::ShowCount(m_TextItemCount, Store().GetItemCount(m_IDSelectedListItem),
                               m_OriginalCountColor);
}

// ----- what can be done with it -----

void UIInventoryDetailPageHandler::OnClickBtnSellItem() {
  // The position is taken before the popup opens. If the whole stack is sold, the id is no longer
  // in the rebuilt list and IndexOf would give -1.
  const int32_t index = IndexOf(m_IDSelectedListItem);
  GlobalPopupManager::Inst()
      ->ShowPopup(m_InventorySellPopupPrefab, {m_IDSelectedListItem})
      ->SetHidePopupAction(Bound(this, [this, index] { UpdateItemAction(index); }));
}
void UIInventoryDetailPageHandler::OnClickBtnCraftItem() {
  const auto item = Datatable::dtItemBase[m_IDSelectedListItem];
  if (!item) return;
  const int32_t index = IndexOf(item->ID);
  const auto type = To<ITEM_TYPE>(item->Type);
  // Elements lead up to the best one of their race.
  const int32_t target = type == ITEM_TYPE::EVOELEMENT_MATERIAL
                             ? Datatable::GetMaxEvoElementItem(item->Val0)
                             : item->ID;
  const auto popup = GlobalPopupManager::Inst()->ShowPopup(
      type == ITEM_TYPE::EQUIPMENT ? m_CraftItemPopupPrefab : m_CraftEvoElementPopupPrefab);
  // This popup gets its item through SetData after it is shown, not through the arguments of
  // ShowPopup as the sell popup does.
  popup->SetData(target);
  popup->SetHidePopupAction(Bound(this, [this, index] { UpdateItemAction(index); }));
}

// The item may be gone: then the one in its place is chosen.
void UIInventoryDetailPageHandler::UpdateItemAction(int32_t index) {
  // Passing false keeps the rebuild from choosing the first item, which would lose the player's
  // selection after each sale or craft.
  UpdateUI(false);
  if (Store().GetItemCount(m_IDSelectedListItem) > 0) return UpdateInfoUI(m_IDSelectedListItem);
  if (m_ItemDataList.empty()) return;
  const auto last = static_cast<int32_t>(m_ItemDataList.size()) - 1;
  // Suppose five items were listed. If the one at index 2 is used up, its successor has moved to 2
  // and is chosen. If the one at index 4 is used up, last is 3 and the clamp picks the new final
  // item. An index of -1 becomes 0.
  m_IDSelectedListItem = m_ItemDataList[static_cast<size_t>(std::clamp(index, 0, last))];
  // The newly chosen item may have no cell at the moment; the detail pane is filled either way.
  if (const auto row = GetItemByIdItem(m_IDSelectedListItem)) row->SetSelected(true);
  UpdateInfoUI(m_IDSelectedListItem);
}

}  // namespace Tarn
