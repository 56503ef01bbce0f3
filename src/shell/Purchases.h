#pragma once
#include <cstdint>
#include <string_view>

#include "data/Table.h"
#include "engine/Delegate.h"
#include "framework/Names.h"

namespace Tarn::Datatable {
struct Goods;
}

// What the player buys in the shop. Goods for real money pass three parties: the store takes the
// money, the platform's server checks the receipt and keeps a record, the game server delivers.
// Whatever interrupts that, Restore brings it to its end: at the next start, or in the shop.
namespace Tarn::Purchases {

// The result tells whether the goods were delivered. A refusal of goods that the game server sells
// by itself is shown by the request, and has no result.
void Purchase(int32_t idGoods, bool isBuffFlag, int32_t idHero, Action<bool> resultAction);

// Delivers what was paid for and never arrived, and shows it. The action runs afterwards, also when
// there was nothing.
void Restore(Action<> resultAction = {});

// For the lobby, each time that it begins: connects the store if need be, and restores once a
// start.
void Resume();

// The goods of a store's product; none for an unknown one.
Row<Datatable::Goods> FindGoods(std::string_view productID);

}  // namespace Tarn::Purchases
