/*
 * Carries a purchase from the checks before it to the news after it. Buy hands the good to
 * GameManager and goes on only when the callback reports a delivery: a good with ByMail set gets a
 * notice, another one goes to Reveal, which opens the result popup. From there the player can
 * confirm one more, which leads back into Buy with the same list and options. The functions keep
 * no state of their own between calls, so the callbacks carry the list, the good and the options
 * with them.
 */
#include "shop/GoodsPurchase.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "account/PlayerDataField.h"
#include "data/Texts.h"
#include "data/items/GoodsRules.h"
#include "data/items/ItemLookup.h"
#include "data/types/SpecialItemID.h"
#include "framework/StringFormat.h"
#include "records/DeviceSaveManager.h"
#include "shell/GameManager.h"
#include "shell/InappManager.h"
#include "shop/GotchaBoxDetailPopup.h"
#include "shop/PurchaseListItem.h"
#include "shop/RewardResultPopup.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/ShownAgain.h"
#include "ui/SystemPopupManager.h"

namespace Tarn::GoodsPurchase {

using Goods = Row<Datatable::Goods>;

bool CheckBuyable(Goods goods) {
  if (DatatableExtensions::IsGoodsBuyable(goods)) return true;
  Say(UITextEnum::COMMON_CANNOT_USE);
  return false;
}

bool IsEnough(int32_t idItem, int32_t cost) {
  const auto& player = PlayerDataStore::PlayerData;
  const auto owned = [&]() -> int32_t {
    switch (idItem) {
      case SpecialItemID::Gold:
        return player.Gold;
      case SpecialItemID::Cash:
        return player.Cash;
      case SpecialItemID::CashRed:
        return player.CashRed;
      case SpecialItemID::ArenaCurrency:
        return player.ArenaCurrency;
      default:
        // Giving back the cost itself makes the comparison below pass, so an item without a case
        // above never raises the message.
        return cost;
    }
  };
  // An exact match is enough: 300 owned pay a cost of 300, while 299 bring up the message.
  if (owned() >= cost) return true;
  AccountHooks::ShowNotEnoughItemMessage(idItem);
  return false;
}
std::string PriceText(Goods goods) {
  // The price in real money is asked for by the ID of the good, not by its InappID.
  if (goods->InappID > 0) return InappManager::Instance()->GetInappDisplayPrice(goods->ID);
  const int32_t cost = DatatableExtensions::CostValue(goods);
  return cost == 0 ? Datatable::GetUIText(UITextEnum::PURCHASE_FREE)
                   : ZU::Util::StringFormat("{0:N0} {1}", cost,
                                            Datatable::GetItemName(goods->CostItemID));
}
// A BuffEventID of 0 means no event, and the account is not asked.
bool IsBuffFlag(Goods goods) {
  return goods->BuffEventID != 0 &&
         AccountDataStore::instance()->IsExistBuff(To<BUFF_EVENT>(goods->BuffEventID));
}

bool CheckPrice(Goods goods, bool isBuffFlag) {
  // A price in real money does not depend on the flag, so the check ends before the account is
  // asked.
  return goods->InappID > 0 || AccountDataStore::instance()->CheckBuffEvent(
                                   To<BUFF_EVENT>(goods->BuffEventID), isBuffFlag);
}

// GotchaBoxDetailPopup::Show reads the two values by position, so the good must stay first and the
// action second. The popup runs the action only after its own checks of price, availability and
// balance.
void Confirm(Goods goods, Action<> onBuy, Action<> onHide) {
  GlobalOverlayPopupManager::Inst()
      ->ShowPopup(TemplateOf<GotchaBoxDetailPopup>(), {goods, std::move(onBuy)})
      ->SetHidePopupAction(std::move(onHide));
}
void HideConfirmation() {
  if (const auto layer = GlobalOverlayPopupManager::Inst())
    layer->HidePopup(TemplateOf<GotchaBoxDetailPopup>());
}

// Looks at every row, as a good may stand in the list more than once. Rows of another type fail
// the cast and are passed over, and a null list ends the loop at once.
void Redraw(const Ref<QXScrollRect>& list, int32_t idGoods) {
  for (int32_t i = 0; list && i < list->count(); ++i)
    if (const auto row = list->Item(i).As<PurchaseListItem>(); row && row->idGoods() == idGoods)
      row->UpdateUI();
}

static void Reveal(const Ref<QXScrollRect>& list, Goods goods, const Options& options) {
  const auto layer = GlobalPopupManager::Inst();
  const auto prefab = TemplateOf<RewardResultPopup>();
  layer->HidePopup(prefab);
  // A function and not a value, so the answer takes in what this purchase has changed by the time
  // the popup asks.
  const Func<bool> canBuyMore =
      Free([goods] { return DatatableExtensions::IsGoodsBuyable(goods); });
  // If the next purchase goes through, Reveal shows the same popup again before it hides the
  // confirmation. The hide action must then leave the new result alone, and closes the old one
  // only when the player backed out.
  const Action<> buyMore = Free([=] {
    const auto shown = layer->GetPopup(prefab);
    Confirm(goods, Free([=] {
              if (CheckBuyable(goods)) Buy(list, goods->ID, options);
            }),
            Free([shown, again = ShownAgain(*shown)] {
              if (!again) shown->HideNoArgument();  // the player wants no more
            }));
  });
  layer->ShowPopup(prefab, {RewardResultPopupType::GotchaBox, goods->ID, canBuyMore, buyMore})
      ->SetShowPopupAction(Free([=] {
        HideConfirmation();
        Redraw(list, goods->ID);
        options.onRevealed();
      }));
  options.onRevealing();
}

void Buy(const Ref<QXScrollRect>& list, int32_t idGoods, Options options) {
  const auto goods = Datatable::dtGoods[idGoods];
  // The flag is worked out at the moment of the purchase, not taken from what a row has drawn.
  GameManager::Inst()->Purchase(idGoods, IsBuffFlag(goods), -1, Free([=](bool isDelivered) {
                                  if (!isDelivered) return;
                                  if (goods->ByMail == 0) return Reveal(list, goods, options);
                                  SystemPopupManager::Inst()
                                      ->ShowOneButtonPopup(Datatable::GetUIText(
                                          UITextEnum::PURCHASE_SEND_POSTBOX, goods->Name()))
                                      ->SetClickButtonAction(Free([=] {
                                        HideConfirmation();
                                        Redraw(list, idGoods);
                                        options.onMailNotice();
                                      }));
                                }));
}

void SayDelivered(Goods goods, Action<> onRead) {
  SystemPopupManager::Inst()
      ->ShowOneButtonPopup(
          goods->ByMail != 0
              ? Datatable::GetUIText(UITextEnum::PURCHASE_SEND_POSTBOX, goods->Name())
              : Datatable::GetUIText(UITextEnum::PURCHASE_INAPP_COMPLETE))
      ->SetClickButtonAction(std::move(onRead));
}

void ShowNoti(const Ref<QXImage>& image, const Shared<SpriteSet>& sprites, NotiType noti) {
  // For None the image is only hidden and keeps its old sprite. A value other than None and Purple
  // gets the red one.
  image->object()->SetActive(noti != NotiType::None);
  if (noti != NotiType::None)
    image->SetSprite(sprites->GetSprite(noti == NotiType::Purple ? SpriteType::IconNoti_Purple
                                                                 : SpriteType::IconNoti_Red));
}

// Goes by the language set on the device, not by where the player is.
bool IsOnPurchaseTerms() { return DeviceSaveManager::Inst()->IsCurrentLanguageEqual("Korean"); }

}  // namespace Tarn::GoodsPurchase
