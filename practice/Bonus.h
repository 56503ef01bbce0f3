#pragma once
#include <cstdint>

#include "data/types/BuffTypes.h"

namespace Practice {

class Call;

// An hour with a bonus for everybody, each day at the same time. They take turns, and the first one
// begins soon after the player's first login.
void SendBonusTimes(Call& c);
// A half more than usual, while there is a bonus of the kind.
int64_t WithBonus(const Call& c, Tarn::BUFF_EVENT kind, int64_t usual);

}  // namespace Practice
