#pragma once
#include <string>

#include "data/items/ShopTables.h"
#include "data/types/AppTypes.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/SpriteSet.h"

// How a good is bought, for every list that sells some.
namespace Tarn::GoodsPurchase {

struct Options {
  // What else to do:
  Action<> onMailNotice;  // the player has read that it comes by mail
  Action<> onRevealing;   // the reveal of the rewards begins
  Action<> onRevealed;    // it can be closed
};

// The player may buy it, money aside. Otherwise says that it can't be used.
bool CheckBuyable(Row<Datatable::Goods> goods);
// The account can pay this; otherwise the player is told what is missing. Other items than the
// currencies of the shop are for the server to check.
bool IsEnough(int32_t idItem, int32_t cost);
// The price in words: "$4.99", "300 Crystals" or "Free".
std::string PriceText(Row<Datatable::Goods> goods);
// Its price is that of a hot time.
bool IsBuffFlag(Row<Datatable::Goods> goods);
// The price that was shown with this flag still holds. Otherwise the player is told, and sees the
// new one.
bool CheckPrice(Row<Datatable::Goods> goods, bool isBuffFlag);

// Asks first; the action buys it.
void Confirm(Row<Datatable::Goods> goods, Action<> onBuy, Action<> onHide = {});
void HideConfirmation();

// Buys it and shows what came of it, with a button to buy another one. Then it is drawn anew in the
// list that sells it.
void Buy(const Ref<QXScrollRect>& list, int32_t idGoods, Options options);
// Thanks for a package, or says that it comes by mail.
void SayDelivered(Row<Datatable::Goods> goods, Action<> onRead);
// By the good, as a hot time that begins or ends fills the lists anew.
void Redraw(const Ref<QXScrollRect>& list, int32_t idGoods);

// The red or purple dot of what can be had; none hides it.
void ShowNoti(const Ref<QXImage>& image, const Shared<SpriteSet>& sprites, NotiType noti);

// The law of some countries wants the terms beside a price in real money.
bool IsOnPurchaseTerms();

}  // namespace Tarn::GoodsPurchase
