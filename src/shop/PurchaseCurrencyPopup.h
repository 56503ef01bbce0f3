#pragma once
#include "engine/Template.h"
#include "shop/PurchaseListItem.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

// Sells one currency on top of any screen. Goods are bought as in the shop.
class PurchaseCurrencyPopup : public PopupUI {
  SCENE_CLASS(PurchaseCurrencyPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickBtn_Close() { HideNoArgument(); }

  virtual void UpdateUI(int32_t idCategory, int32_t idSubCategory) = 0;
  virtual void OnClickGoods(Ref<PurchaseListItem> row, int32_t idGoods) = 0;
  void PurchaseGoods(int32_t idGoods);

 protected:
  virtual PURCHASE_LINK Link() const = 0;
  void AddGoods(int32_t idCategory, int32_t idSubCategory);
  void ConfirmGoods(Row<Datatable::Goods> goods);

  Ref<QXScrollRect> m_ScrollRect;
  Template<PurchaseListItem> m_PurchaseItemPref;
  Ref<QXText> m_TextTitle;
};

}  // namespace Tarn
