/*
 * Lists the free gold refill above the goods that sell gold, and decides what a tap on either
 * does. The base popup calls UpdateUI with the category pair and takes over again in ConfirmGoods,
 * once a tap has passed the checks here. If the player has too little cash, an offer to open the
 * cash popup takes the place of the purchase.
 */
#include "shop/PurchaseGoldPopup.h"

#include "account/PlayerDataField.h"
#include "data/Texts.h"
#include "data/items/GoodsRules.h"
#include "data/types/Constant.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "shop/FreeRefillGoldItem.h"
#include "shop/GoodsPurchase.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

SCENE_DATA(PurchaseGoldPopup, FIELDS(m_FreeRefillGoldItemPrefab))

void PurchaseGoldPopup::UpdateUI(int32_t idCategory, int32_t idSubCategory) {
  m_ScrollRect->Clear();
  m_TextTitle->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_GOLD_TITLE));
  // Added before the goods so that it stands first. Without a row for it the goods are still
  // listed.
  if (auto refill = m_ScrollRect->GetReuseItem(m_FreeRefillGoldItemPrefab)) {
    refill->Init({this, &PurchaseGoldPopup::OnClickFreeRefillGoldItem});
    refill->SetMarker(Constant::Marker_Purchase_Free_Gold_Refill);
  }
  AddGoods(idCategory, idSubCategory);
}

void PurchaseGoldPopup::OnClickGoods(Ref<PurchaseListItem> /*row*/, int32_t idGoods) {
  const auto goods = Datatable::dtGoods[idGoods];
  if (!GoodsPurchase::CheckBuyable(goods)) return;
  // Goods sold for real money skip this. A price equal to the balance passes: with 100 cash, 100
  // goes on to ConfirmGoods and 101 doesn't.
  if (goods->InappID < 1 && goods->CostItemID == SpecialItemID::Cash &&
      PlayerDataStore::PlayerData.Cash < DatatableExtensions::CostValue(goods)) {
    SystemPopupManager::Inst()
        ->ShowTwoButtonPopup(UITextEnum::PURCHASE_CASH_POPUP_DESC)
        ->SetClickOKButtonAction(
            [] { GlobalOverlayPopupManager::Inst()->ShowPurchaseCashPopup(); });
    return;
  }
  ConfirmGoods(goods);
}
void PurchaseGoldPopup::OnClickFreeRefillGoldItem(Ref<FreeRefillGoldItem> item) {
  item->Claim(Bound(item, [item] { item->Refresh(); }));
}

}  // namespace Tarn
