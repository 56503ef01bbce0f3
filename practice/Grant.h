#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Value.h"

namespace Practice {

using Engine::Value;

class Call;

// Gives the player what an item stands for, as a reward: a currency, a hero or core out of a box,
// or the item itself. Boxes hold what the tables have, in turn.
void Grant(Call& c, int64_t idItem, int64_t count);
// A hero that the player has brings a soul.
void GrantHero(Call& c, int64_t idHero);
void GrantCore(Call& c, int64_t idDtCore);
// Experience, which may raise the hero's level.
void Train(Call& c, int64_t idHero, int64_t exp);
// Affection of an NPC that the player has met. It opens further places for heroes.
void GrantLike(Call& c, int64_t idNPC, int64_t more);

// A card of the area that the request names. Raises an error when there is none.
Value Card(const Call& c, int64_t epNum);

// For a raid on another town, as far as it came; tells whether that town is beaten.
bool RewardRaid(Call& c);

// Takes it from the player, also out of the town's stores; or answers that there is too little.
void Pay(Call& c, int64_t idItem, int64_t cost);
// The price for ending a timer now, by the setting with its factor.
void PayToFinish(Call& c, int64_t end, std::string_view setting);

// Grants by a letter, which the player opens.
void Mail(Call& c, int64_t idItem, int64_t count, const std::string& text);

}  // namespace Practice
