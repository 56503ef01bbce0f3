/*
 * Gathers cores touched in the list, or named in the batch popup, into rows with prices, and sells
 * them together after a confirmation. The ids in m_IDSaleCores and the rows in m_SaleCoreDic
 * change together in Choose, GiveUpCore and Clear, and UpdateUI then derives the price, the count
 * and the button states from the ids. The core list is handed the same id vector to mark what is
 * chosen. The choice is kept until the request succeeds; OnSold then empties it and rebuilds the
 * list.
 */
#include "cores/UICoreSaleSubPage.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/CoreBatchPopup.h"
#include "cores/CoreInfoPopup.h"
#include "cores/CoreList.h"
#include "cores/CoreListItem.h"
#include "cores/ValuableCores.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "shop/RewardBoxManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreSaleListItem,
           FIELDS(m_CoreListItemParentTransform, m_CostLinker, m_CoreListItemPrefab),
           SET(self.rect, "topleft 600x150"))
SCENE_DATA(UICoreSaleSubPage,
           FIELDS(m_EmptyObject, m_CountText, m_CostLinker, m_ScrollRect, m_TransformGold,
                  m_SellGrayScaleGroup, m_BatchGrayScaleGroup, m_CoreSaleListItemPrefab,
                  m_CoreBatchPopupPrefab),
           ON(m_TransformGold, m_CostLinker), BIND(m_SellGrayScaleGroup, OnClickSaleButton),
           BIND(m_BatchGrayScaleGroup, OnClickSaleBatch),
           LABEL(m_EmptyObject, CORE_SALE_SELECT_MSG), LABEL(m_SellGrayScaleGroup, COMMON_SALE),
           LABEL(m_BatchGrayScaleGroup, CORE_BATCH_POPUP_TITLE),
           HEADING(m_CountText, CORE_SALE_SELECT_LIST), SET(m_ScrollRect.tag, "Lasting"),
           EXPLAINED_AS(m_BatchGrayScaleGroup, "Chooses all cores of the kinds that you name."))

using Datatable::GetUIText;
using enum CoreListItemSelectType;

// ----- CoreSaleListItem -----

using SaleRow = CoreSaleListItem::SaleRow;

SaleRow CoreSaleListItem::SetData(const Rec<TarnCoreData>& data) {
  idCore = data->idCore;
  Util::MakeItem(m_CoreListItemPrefab, m_CoreListItemParentTransform, m_CoreListItem)
      ->SetData(data, CoreListType::Normal);
  // The cell's clicks go to the row first, which passes itself on, so the page learns which row
  // was meant.
  m_CoreListItem->SetOnClickItem({this, &CoreSaleListItem::OnClickCoreItem})
      ->SetOnLongClickItem({this, &CoreSaleListItem::OnLongClickCoreItem});
  m_CostLinker->SetCostTypeAndValue(SpecialItemID::Gold, data->salePrice());
  return this;
}
SaleRow CoreSaleListItem::SetOnClickItem(Action<SaleRow> onClick) {
  m_OnClickItem = std::move(onClick);
  return this;
}
SaleRow CoreSaleListItem::SetOnLongClickItem(Action<SaleRow> onLongClick) {
  m_OnLongClickItem = std::move(onLongClick);
  return this;
}

// ----- choosing -----

void UICoreSaleSubPage::SetSubPageType(int32_t /*type*/) { Clear(); }
void UICoreSaleSubPage::Close() {
  Super::Close();
  Clear();
}
void UICoreSaleSubPage::Clear() {
  // The vector is emptied in place and not replaced, because the core list and the batch popup are
  // given this same pointer.
  m_IDSaleCores->clear();
  m_SaleCoreDic.clear();
  m_ScrollRect->Clear();
  UpdateUI();
}

bool UICoreSaleSubPage::m_IsMaxCount() const {
  // Reaching the limit already counts as full: if it were 3, the third core would still be
  // accepted and a fourth refused.
  return static_cast<int32_t>(m_IDSaleCores->size()) >= Datatable::settingData->CoreMaxSaleCount;
}

void UICoreSaleSubPage::OnClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) {
  m_CoreList = list;
  if (!item->CheckEnableClick()) return;
  const int32_t id = item->Core()->idCore;
  // Tested before the limit, so that a chosen core can still be taken back when the selection is
  // full.
  if (IsChosen(id)) return GiveUpCore(id);
  if (m_IsMaxCount()) return Say(UITextEnum::CORE_SALE_COUNT_OVER_MSG);
  Choose(id);
  item->SetSelectItem(MaterialSelect);
  m_CoreList->SetIdSelect(0, m_IDSaleCores);
  UpdateUI();
}
// Adds the id and its row but leaves the totals and the list's marks to the caller, so a batch
// refreshes them once. An id without a record is skipped before anything changes.
void UICoreSaleSubPage::Choose(int32_t idCore) {
  const auto core = Store().GetCoreData(idCore);
  if (!core) return;
  m_IDSaleCores->push_back(idCore);
  m_ScrollRect->object()->SetActive(true);  // a hidden list has no rows to give
  m_SaleCoreDic[idCore] =
      m_ScrollRect->GetReuseItem(m_CoreSaleListItemPrefab)
          ->SetData(core)
          ->SetOnClickItem({this, &UICoreSaleSubPage::OnClickSaleCoreItem})
          ->SetOnLongClickItem({this, &UICoreSaleSubPage::OnLongClickSaleCoreItem});
  m_ScrollRect->ScrollToLast();
}
// The list may not show the core, when it is filtered.
void UICoreSaleSubPage::GiveUpCore(int32_t idCore) {
  // The base class calls this for cores that may not be chosen. Without the test, the map lookup
  // below would insert an empty row for such an id.
  if (!IsChosen(idCore)) return;
  std::erase(*m_IDSaleCores, idCore);
  m_ScrollRect->Remove(m_SaleCoreDic[idCore]);
  m_SaleCoreDic.erase(idCore);
  m_ScrollRect->ScrollToLast();
  MarkCell(idCore, NotSelect);
  m_CoreList->SetIdSelect(0, m_IDSaleCores);
  UpdateUI();
}

// The right popup shows a core of the sale rows and not of the list, so it is closed before the
// left one moves to a neighbour.
void UICoreSaleSubPage::OnClickMoveCoreButton(bool isNext) {
  HideRightCoreInfoPopup();
  Super::OnClickMoveCoreButton(isNext);
}
void UICoreSaleSubPage::OnLongClickSaleCoreItem(SaleRow row) {
  // The rows stay fixed while the popup is open; its hide action lets them scroll again.
  m_ScrollRect->SetVertical(false);
  ShowRightCoreInfoPopup({.idCore = row->idCore, .isEnableLockButton = false})
      ->SetHidePopupAction(Bound(this, [this] { m_ScrollRect->SetVertical(true); }));
}

void UICoreSaleSubPage::OnClickSaleBatch() {
  if (m_IsMaxCount()) return;
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CoreBatchPopupPrefab, {true, m_IDSaleCores})
      ->SetOnConfirmButton({this, &UICoreSaleSubPage::OnConfirmBatch});
}
void UICoreSaleSubPage::OnConfirmBatch(const std::vector<int32_t>& idCores) {
  for (const int32_t id : idCores) Choose(id);
  // Many cells may have changed, so the list is built again with the new ids, whereas a single
  // touch marks just its own cell.
  m_CoreList->SetIdSelect(0, m_IDSaleCores)->Init(CoreListType::Sale);
  UpdateUI();
}

// Adds the price up from zero each time, so it can't drift from the chosen ids: cores at 100 and
// 250 give 350, and giving up the first gives 250. It relies on each chosen id having a record in
// the store.
void UICoreSaleSubPage::UpdateUI() {
  m_SalePrice = 0;
  for (const int32_t id : *m_IDSaleCores) m_SalePrice += Store().GetCoreData(id)->salePrice();
  m_CostLinker->SetCostTypeAndValue(SpecialItemID::Gold, m_SalePrice);
  m_CountText->SetText(ZU::Util::StringFormat(
      m_IsMaxCount() ? "<color=#E42857FF>{0}</color> / {1}" : "<color=#0bff9bff>{0}</color> / {1}",
      m_IDSaleCores->size(), Datatable::settingData->CoreMaxSaleCount));
  // Active here means greyed out, hence the negation: the sale button is grey while nothing is
  // chosen, and the batch button below once the limit is reached.
  m_SellGrayScaleGroup->SetActive(!m_IsSelectSaleCores());
  m_EmptyObject->SetActive(!m_IsSelectSaleCores());
  m_ScrollRect->object()->SetActive(m_IsSelectSaleCores());
  m_BatchGrayScaleGroup->SetActive(m_IsMaxCount());
}

// ----- selling -----

void UICoreSaleSubPage::OnClickSaleButton() {
  // The grey button still reacts to a click, which is answered with a hint instead of the
  // confirmation.
  if (!m_IsSelectSaleCores()) return Say(UITextEnum::CORE_SALE_SELECT_MSG);
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(
          NameValuableCores(*m_IDSaleCores) +
          GetUIText(UITextEnum::CORE_SALE_RARE_CORE_MSG, m_IDSaleCores->size(), m_SalePrice))
      ->SetClickOKButtonAction({this, &UICoreSaleSubPage::DoSale});
}
void UICoreSaleSubPage::DoSale() {
  TarnHandler::doSaleCore(*m_IDSaleCores)->SetSuccessAction({this, &UICoreSaleSubPage::OnSold});
}
void UICoreSaleSubPage::OnSold() {
  // The reward is shown before Clear, because UpdateUI sets m_SalePrice back to 0 once no ids are
  // left.
  if (const auto rewards = RewardBoxManager::Inst())
    rewards->OpenTreasureNormal(SpecialItemID::Gold, m_SalePrice, m_TransformGold->position());
  Clear();
  m_CoreList->SetIdSelect(0, m_IDSaleCores)->Init(CoreListType::Sale);
}

}  // namespace Tarn
