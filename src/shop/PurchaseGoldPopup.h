/*
 * Fixes the currency popup to gold: Link picks the category for the base's Show, which then calls
 * UpdateUI here to fill the list, the free refill included.
 */
#pragma once
#include "shop/PurchaseCurrencyPopup.h"

namespace Tarn {

class FreeRefillGoldItem;

// Gold, with what there is for free.
class PurchaseGoldPopup : public PurchaseCurrencyPopup {
  SCENE_CLASS(PurchaseGoldPopup, PurchaseCurrencyPopup)
 public:
  void UpdateUI(int32_t idCategory, int32_t idSubCategory) override;
  void OnClickGoods(Ref<PurchaseListItem> row, int32_t idGoods) override;
  void OnClickFreeRefillGoldItem(Ref<FreeRefillGoldItem> item);

 private:
  PURCHASE_LINK Link() const override { return PURCHASE_LINK::GOLD; }
  Template<FreeRefillGoldItem> m_FreeRefillGoldItemPrefab;
};

}  // namespace Tarn
