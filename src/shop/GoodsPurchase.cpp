#include "shop/GoodsPurchase.h"

#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/items/GoodsRules.h"
#include "shell/GameManager.h"
#include "shop/GotchaBoxDetailPopup.h"
#include "shop/RewardResultPopup.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"

namespace Tarn::GoodsPurchase {

using Goods = Row<Datatable::Goods>;

bool IsBuyable(Goods goods) {
  return !DatatableExtensions::IsGoodsSoldOut(goods) &&
         DatatableExtensions::IsGoodsFitMainQuest(goods);
}
bool CheckBuyable(Goods goods) {
  if (IsBuyable(goods)) return true;
  AccountHooks::ShowMessage(Datatable::GetUIText(UITextEnum::COMMON_CANNOT_USE));
  return false;
}

void Confirm(Goods goods, Action<> onBuy) {
  GlobalOverlayPopupManager::Inst()->ShowPopup(TemplateOf<GotchaBoxDetailPopup>(),
                                               {goods, std::move(onBuy)});
}
void HideConfirmation() {
  if (const auto layer = GlobalOverlayPopupManager::Inst())
    layer->HidePopup(TemplateOf<GotchaBoxDetailPopup>());
}

static void Refresh(const Ref<PurchaseListItem>& row) {
  HideConfirmation();
  if (row) row->UpdateUI();
}

static void Reveal(Ref<PurchaseListItem> row, Goods goods, const Options& options) {
  const auto layer = GlobalPopupManager::Inst();
  const auto prefab = TemplateOf<RewardResultPopup>();
  layer->HidePopup(prefab);
  const Func<bool> canBuyMore =
      Free([goods] { return !DatatableExtensions::IsGoodsSoldOut(goods); });
  const Action<> buyMore = Free([=] {
    Confirm(goods, Free([=] {
              if (CheckBuyable(goods)) Buy(row, goods->ID, options);
            }));
  });
  layer->ShowPopup(prefab, {RewardResultPopupType::GotchaBox, goods->ID, canBuyMore, buyMore})
      ->SetShowPopupAction(Free([=] {
        Refresh(row);
        options.onRevealed();
      }));
  options.onRevealing();
}

void Buy(Ref<PurchaseListItem> row, int32_t idGoods, Options options) {
  const auto goods = Datatable::dtGoods[idGoods];
  GameManager::Inst()->Purchase(idGoods, row && row->isBuffFlag(), -1, Free([=](bool isDelivered) {
                                  if (!isDelivered) return;
                                  if (goods->ByMail == 0) return Reveal(row, goods, options);
                                  SystemPopupManager::Inst()
                                      ->ShowOneButtonPopup(Datatable::GetUIText(
                                          UITextEnum::PURCHASE_SEND_POSTBOX, goods->Name()))
                                      ->SetClickButtonAction(Free([=] {
                                        Refresh(row);
                                        options.onMailNotice();
                                      }));
                                }));
}

}  // namespace Tarn::GoodsPurchase
