/*
 * Fills the list with the goods of a category under the crystal title, and asks for confirmation
 * when a buyable one is clicked.
 */
#include "shop/PurchaseCashPopup.h"

#include "data/Texts.h"
#include "engine/SceneData.h"
#include "shop/GoodsPurchase.h"

namespace Tarn {

SCENE_DATA(PurchaseCashPopup)

void PurchaseCashPopup::UpdateUI(int32_t idCategory, int32_t idSubCategory) {
  m_ScrollRect->Clear();
  m_TextTitle->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_CRYSTAL_TITLE));
  AddGoods(idCategory, idSubCategory);
}
void PurchaseCashPopup::OnClickGoods(Ref<PurchaseListItem> /*row*/, int32_t idGoods) {
  const auto goods = Datatable::dtGoods[idGoods];
  // A good of the offerwall type never reaches the confirmation here.
  if (GoodsPurchase::CheckBuyable(goods) && goods->Type != PURCHASE_TYPE::OFFERWALL)
    ConfirmGoods(goods);
}

}  // namespace Tarn
