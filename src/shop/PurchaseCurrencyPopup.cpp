/*
 * Lists the goods of one shop category in a popup and carries a purchase through. Show turns the
 * subclass's link into a category pair and hands it to the subclass's UpdateUI, which can list the
 * goods with AddGoods. A tapped row comes back through the subclass's OnClickGoods; from there
 * ConfirmGoods leads to PurchaseGoods, with a confirmation in between unless the goods are free.
 */
#include "shop/PurchaseCurrencyPopup.h"

#include "data/items/GoodsRules.h"
#include "data/items/ShopLookup.h"
#include "engine/SceneData.h"
#include "shop/GoodsPurchase.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PurchaseCurrencyPopup, FIELDS(m_TextTitle, m_ScrollRect, m_PurchaseItemPref),
           HANDLERS(OnClickBtn_Close), LABEL(OnClickBtn_Close, COMMON_CLOSE))

void PurchaseCurrencyPopup::Show(const Args& values) {
  Super::Show(values);
  int32_t idCategory = 0, idSubCategory = 0;
  Datatable::GetPurchaseLink(Link(), idCategory, idSubCategory);
  UpdateUI(idCategory, idSubCategory);
  CompleteShowAnimation();
}
void PurchaseCurrencyPopup::AddGoods(int32_t idCategory, int32_t idSubCategory) {
  for (auto& goods : Datatable::GetVisibleGoodsList(idCategory, idSubCategory)) {
    if (DatatableExtensions::IsGoodsPayingOut(goods)) continue;  // which the shop does
    if (auto row = m_ScrollRect->GetReuseItem(m_PurchaseItemPref))
      row->SetData({this, &PurchaseCurrencyPopup::OnClickGoods}, goods->ID);
  }
}

void PurchaseCurrencyPopup::ConfirmGoods(Row<Datatable::Goods> goods) {
  // A cost of 0 alone doesn't make goods free, as they may be sold for real money. With cost 0 and
  // InappID 0 the purchase starts at once; with cost 0 and InappID 7 it is confirmed first.
  if (DatatableExtensions::CostValue(goods) == 0 && goods->InappID < 1)
    return PurchaseGoods(goods->ID);
  GoodsPurchase::Confirm(goods, Bound(this, [this, goods] { PurchaseGoods(goods->ID); }));
}
void PurchaseCurrencyPopup::PurchaseGoods(int32_t idGoods) {
  GoodsPurchase::Buy(m_ScrollRect, idGoods,
                     {.onMailNotice = {},
                      .onRevealing = Bound(this,
                                           [this] {
                                             // Buying one more comes back here when it has closed.
                                             if (isShow() && !isHiding()) HideNoArgument();
                                           }),
                      .onRevealed = {}});
}

}  // namespace Tarn
