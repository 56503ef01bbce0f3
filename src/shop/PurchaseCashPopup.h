/*
 * Adapts the currency popup to PURCHASE_LINK::CASH, with its own way to fill the list and to
 * answer a click on a good.
 */
#pragma once
#include "shop/PurchaseCurrencyPopup.h"

namespace Tarn {

class PurchaseCashPopup : public PurchaseCurrencyPopup {
  SCENE_CLASS(PurchaseCashPopup, PurchaseCurrencyPopup)
 public:
  void UpdateUI(int32_t idCategory, int32_t idSubCategory) override;
  void OnClickGoods(Ref<PurchaseListItem> row, int32_t idGoods) override;

 private:
  PURCHASE_LINK Link() const override { return PURCHASE_LINK::CASH; }
};

}  // namespace Tarn
