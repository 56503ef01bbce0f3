#pragma once
#include <cstdint>

#include "engine/Value.h"

namespace Practice {

class Call;
struct World;

// A stock that grows by one unit a period up to its maximum, brought up to the present time.
struct Stock {
  Stock(int64_t count, int64_t time, int64_t most, int64_t period);
  int64_t count, time;
};

// How much the player has of an item. Currencies are items too, wherever the account keeps them.
int64_t Balance(const Call& c, int64_t idItem);
// Gives so much of it or takes it away; or answers that there is too little.
void Add(Call& c, int64_t idItem, int64_t by);
// The name of a currency as a reward; none for every other item.
const char* CurrencyName(int64_t idItem);

}  // namespace Practice
