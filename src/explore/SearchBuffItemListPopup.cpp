/*
 * Lets the player choose one owned item of a search buff type and use it up. ShowPopup puts the
 * popup into its unchosen state and fills the list from the account's item counts. A clicked row
 * hands itself to OnClickBuffListItem, which moves the selection mark, fills the info panel and
 * frees the confirm button. Confirming sends the request for the item in m_SelectItem, and the
 * popup closes once that succeeds.
 */
#include "explore/SearchBuffItemListPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/items/ItemTables.h"
#include "data/types/Constant.h"
#include "data/world/AreaLookup.h"
#include "engine/SceneData.h"
#include "explore/SearchBuffMainItem.h"
#include "framework/StringFormat.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/Offer.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(SearchBuffItemListItem, FIELDS(m_ThisButton, m_ItemSlot, m_SelectObject),
           SET(self.rect, "topleft 120x120"), ON(m_ThisButton, self),
           BIND(m_ThisButton, OnClickThis))
SCENE_DATA(SearchBuffInfoItem, FIELDS(m_ItemSlot, m_NameText, m_EffectText, m_CountText))
SCENE_DATA(SearchBuffItemListPopup,
           FIELDS(m_TitleText, m_EmptyObject, m_SearchBuffInfoItem, m_ScrollRect,
                  m_ConfirmGrayScaleGroup, m_ListItemPrefab, m_SpriteSet),
           IN(m_EmptyObject, m_EmptyIconImage), HANDLERS(OnClickConfirm, OnClickHide),
           ON(m_ConfirmGrayScaleGroup, OnClickConfirm),
           KIND(m_ScrollRect.m_LayoutGroup, GridLayout),
           SET(m_ScrollRect.m_LayoutGroup.cellSize, {120, 120}), LABEL(OnClickConfirm, COMMON_OK),
           LABEL(OnClickHide, COMMON_CLOSE), PAYS(OnClickConfirm))

// ----- SearchBuffItemListItem -----

using Item = Ref<SearchBuffItemListItem>;

Item SearchBuffItemListItem::SetData(int32_t idItem, int32_t itemCount) {
  idItemBase = idItem;
  count = itemCount;
  m_ItemSlot->SetItem(idItem, itemCount);
  return this;
}
Item SearchBuffItemListItem::SetMarker(int32_t marker, const std::vector<int32_t>& addMarkers) {
  m_ThisButton->SetMarker(marker, addMarkers);
  return this;
}
Item SearchBuffItemListItem::SetOnClickThis(Action<Item> onClick) {
  m_OnClickThis = std::move(onClick);
  return this;
}
Item SearchBuffItemListItem::SetSelectObjectActive(bool isSelect) {
  m_SelectObject->SetActive(isSelect);
  return this;
}

// ----- SearchBuffInfoItem -----

void SearchBuffInfoItem::SetData(int32_t idItemBase, int32_t count) {
  const auto item = Datatable::dtItemBase[idItemBase];
  // Val0 of the item is the key of its search buff, and Val1 is the level that the effect text is
  // made for. If either row is absent, the panel stays as it was.
  const auto buff = item ? Datatable::dtSearchBuff[item->Val0] : nullptr;
  if (!buff) return;
  m_ItemSlot->SetItem(idItemBase, count);
  m_NameText->SetText(item->Name());
  // Tiers count from 1 and colours from 0, so tier 3 takes colour 2.
  QXExtensions::SetGameColor(m_NameText, To<ColorType>(item->Tier - 1));
  m_EffectText->SetText(DatatableExtensions::TooltipByLevel(buff, item->Val1));
  m_CountText->SetText(Datatable::GetUIText(UITextEnum::SEARCH_BUFF_MAX_COUNT,
                                            Datatable::settingData->SearchBuffLife));
  object()->SetActive(true);
}

// ----- SearchBuffItemListPopup -----

void SearchBuffItemListPopup::Show(const Args& values) {
  Super::Show(values);
  // The caller must pass the buff type as the first value.
  ShowPopup(values.at(0).As<SEARCH_BUFF_TYPE>());
  CompleteShowAnimation();
}
void SearchBuffItemListPopup::ShowPopup(SEARCH_BUFF_TYPE type) {
  m_EmptyObject->SetActive(true);
  m_SearchBuffInfoItem->object()->SetActive(false);
  // Active means greyed out here; choosing a row turns it off.
  m_ConfirmGrayScaleGroup->SetActive(true);
  SetOffer(*m_ConfirmGrayScaleGroup, "");
  // Dropped before the list is rebuilt, since rows are reused and the old reference could end up
  // on a row for another item.
  m_SelectItem = {};
  // The type is an offset into consecutive texts and icons. For type 1 the title is the entry one
  // after the start value, while the icon is the first one, because 1 is taken off there.
  m_TitleText->SetText(
      Datatable::GetUIText(ToInt(UITextEnum::SEARCH_BUFF_TYPE_START) + ToInt(type)));
  m_EmptyIconImage->SetSprite(m_SpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::Search_Buff_Type_Empty_Icon_1) - 1 + ToInt(type))));

  m_ScrollRect->Clear();
  std::vector<int32_t> ids;
  for (const auto& [id, count] : Store().items) {
    const auto item = Datatable::dtItemBase[id];
    // Items with a count of zero or without a table row are left out, by the same test as
    // HasUsableItem.
    if (count > 0 && item && SearchBuffTypeItem::IsEnableItemType(To<ITEM_TYPE>(item->Type), type))
      ids.push_back(id);
  }
  // Ordering by id ties each row's index marker to a fixed order, whatever order the store yields.
  std::sort(ids.begin(), ids.end());
  // A reused row may still carry the data, click action and selection mark of its last use, so all
  // of them are set again.
  for (size_t i = 0; i < ids.size(); ++i)
    m_ScrollRect->GetReuseItem(m_ListItemPrefab)
        ->SetData(ids[i], Store().GetItemCount(ids[i]))
        ->SetMarker(Constant::Marker_ItemIDSlot + ids[i],
                    {Constant::Marker_ItemIndexSlot + static_cast<int32_t>(i)})
        ->SetOnClickThis({this, &SearchBuffItemListPopup::OnClickBuffListItem})
        ->SetSelectObjectActive(false);
  m_ScrollRect->ScrollToFirst();
}

void SearchBuffItemListPopup::OnClickBuffListItem(Item row) {
  // Each id has one row, so equal ids mean that the chosen row was clicked again and there is
  // nothing to change.
  if (m_SelectItem && m_SelectItem->idItemBase == row->idItemBase) return;
  if (m_SelectItem) m_SelectItem->SetSelectObjectActive(false);
  m_SelectItem = row->SetSelectObjectActive(true);
  m_ConfirmGrayScaleGroup->SetActive(false);
  m_EmptyObject->SetActive(false);
  m_SearchBuffInfoItem->SetData(row->idItemBase, row->count);
  SetOffer(
      *m_ConfirmGrayScaleGroup,
      ZU::Util::StringFormat(Translate("Use up {0}"), Datatable::GetItemName(row->idItemBase)));
}
void SearchBuffItemListPopup::OnClickConfirm() {
  // With nothing chosen, the player gets a hint and no request is sent.
  if (!m_SelectItem) return Say(UITextEnum::SEARCH_BUFF_SELECT_ITEM_DESC);
  TarnHandler::doUseItem(m_SelectItem->idItemBase)
      ->SetSuccessAction({this, &SearchBuffItemListPopup::OnUseItem});
}
// Reached only through the success action, so after a failed request the popup stays open with its
// choice.
void SearchBuffItemListPopup::OnUseItem() {
  HideNoArgument();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::ANY_SEARCH_BUFF_ACTIVATE);
}

}  // namespace Tarn
