#include "shop/PurchaseGoldPopup.h"

#include "account/PlayerDataField.h"
#include "data/Texts.h"
#include "data/items/GoodsRules.h"
#include "data/items/ShopLookup.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "shop/FreeRefillGoldItem.h"
#include "shop/GoodsPurchase.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PurchaseCurrencyPopup, FIELDS(m_TextTitle, m_ScrollRect, m_PurchaseItemPref),
           HANDLERS(OnClickBtn_Close), LABEL(OnClickBtn_Close, COMMON_CLOSE))
SCENE_DATA(PurchaseGoldPopup, FIELDS(m_FreeRefillGoldItemPrefab))
SCENE_DATA(PurchaseCashPopup)

void PurchaseCurrencyPopup::Show(const Args& values) {
  Super::Show(values);
  int32_t idCategory = 0, idSubCategory = 0;
  Datatable::GetPurchaseLink(Link(), idCategory, idSubCategory);
  UpdateUI(idCategory, idSubCategory);
  CompleteShowAnimation();
}
void PurchaseCurrencyPopup::Hide(const Args& values) {
  Super::Hide(values);
  CompleteHideAnimation();
}

void PurchaseCurrencyPopup::AddGoods(int32_t idCategory, int32_t idSubCategory) {
  for (auto& goods : Datatable::GetVisibleGoodsList(idCategory, idSubCategory))
    if (auto row = m_ScrollRect->GetReuseItem(m_PurchaseItemPref))
      row->SetData({this, &PurchaseCurrencyPopup::OnClickGoods}, goods->ID);
}

void PurchaseCurrencyPopup::ConfirmGoods(const Ref<PurchaseListItem>& row,
                                         Row<Datatable::Goods> goods) {
  if (DatatableExtensions::CostValue(goods) == 0 && goods->InappID < 1)
    return PurchaseGoods(row, goods->ID);
  GoodsPurchase::Confirm(goods, {this, [this, row, goods] { PurchaseGoods(row, goods->ID); }});
}
void PurchaseCurrencyPopup::PurchaseGoods(Ref<PurchaseListItem> row, int32_t idGoods) {
  GoodsPurchase::Buy(row, idGoods,
                     {.onMailNotice = {},
                      .onRevealing = {this,
                                      [this] {
                                        // Buying one more comes back here when it has closed.
                                        if (isShow() && !isHiding()) HideNoArgument();
                                      }},
                      .onRevealed = {}});
}

// ----- gold -----

void PurchaseGoldPopup::UpdateUI(int32_t idCategory, int32_t idSubCategory) {
  m_ScrollRect->Clear();
  m_TextTitle->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_GOLD_TITLE));
  if (auto refill = m_ScrollRect->GetReuseItem(m_FreeRefillGoldItemPrefab)) {
    refill->Init({this, &PurchaseGoldPopup::OnClickFreeRefillGoldItem});
    refill->SetMarker(4101);
  }
  AddGoods(idCategory, idSubCategory);
}

void PurchaseGoldPopup::OnClickGoods(Ref<PurchaseListItem> row, int32_t idGoods) {
  const auto goods = Datatable::dtGoods[idGoods];
  if (!GoodsPurchase::CheckBuyable(goods)) return;
  if (goods->InappID < 1 && goods->CostItemID == SpecialItemID::Cash &&
      PlayerDataStore::PlayerData.Cash < DatatableExtensions::CostValue(goods)) {
    SystemPopupManager::Inst()
        ->ShowTwoButtonPopup(UITextEnum::PURCHASE_CASH_POPUP_DESC)
        ->SetClickOKButtonAction(
            [] { GlobalOverlayPopupManager::Inst()->ShowPurchaseCashPopup(); });
    return;
  }
  ConfirmGoods(row, goods);
}
void PurchaseGoldPopup::OnClickFreeRefillGoldItem(Ref<FreeRefillGoldItem> item) {
  item->Claim({item, [item] { item->Refresh(); }});
}

// ----- gems -----

void PurchaseCashPopup::UpdateUI(int32_t idCategory, int32_t idSubCategory) {
  m_ScrollRect->Clear();
  m_TextTitle->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_CRYSTAL_TITLE));
  AddGoods(idCategory, idSubCategory);
}
void PurchaseCashPopup::OnClickGoods(Ref<PurchaseListItem> row, int32_t idGoods) {
  const auto goods = Datatable::dtGoods[idGoods];
  if (GoodsPurchase::CheckBuyable(goods) && goods->Type != PURCHASE_TYPE::OFFERWALL)
    ConfirmGoods(row, goods);
}

}  // namespace Tarn
