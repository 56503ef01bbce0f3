#pragma once
#include "data/items/ShopTables.h"
#include "shop/PurchaseListItem.h"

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
bool IsBuyable(Row<Datatable::Goods> goods);

// Asks first; the action buys it.
void Confirm(Row<Datatable::Goods> goods, Action<> onBuy);
void HideConfirmation();

// Buys it and shows what came of it, with a button to buy another one. The row is drawn anew.
void Buy(Ref<PurchaseListItem> row, int32_t idGoods, Options options);

}  // namespace Tarn::GoodsPurchase
