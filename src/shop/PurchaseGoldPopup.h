#pragma once
#include "engine/Template.h"
#include "shop/PurchaseListItem.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

class FreeRefillGoldItem;

// Sells one currency on top of any screen. Goods are bought as in the shop.
class PurchaseCurrencyPopup : public PopupUI {
  SCENE_CLASS(PurchaseCurrencyPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickBtn_Close() { HideNoArgument(); }

  virtual void UpdateUI(int32_t idCategory, int32_t idSubCategory) = 0;
  virtual void OnClickGoods(Ref<PurchaseListItem> row, int32_t idGoods) = 0;
  void PurchaseGoods(Ref<PurchaseListItem> row, int32_t idGoods);

 protected:
  virtual PURCHASE_LINK Link() const = 0;
  void AddGoods(int32_t idCategory, int32_t idSubCategory);
  void ConfirmGoods(const Ref<PurchaseListItem>& row, Row<Datatable::Goods> goods);

  Ref<QXScrollRect> m_ScrollRect;
  Template<PurchaseListItem> m_PurchaseItemPref;
  Ref<QXText> m_TextTitle;
};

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

class PurchaseCashPopup : public PurchaseCurrencyPopup {
  SCENE_CLASS(PurchaseCashPopup, PurchaseCurrencyPopup)
 public:
  void UpdateUI(int32_t idCategory, int32_t idSubCategory) override;
  void OnClickGoods(Ref<PurchaseListItem> row, int32_t idGoods) override;

 private:
  PURCHASE_LINK Link() const override { return PURCHASE_LINK::CASH; }
};

}  // namespace Tarn
