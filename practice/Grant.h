#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/Value.h"

namespace Practice {

using Engine::Map;
using Engine::Value;

class Call;
struct World;

// Gives the player what an item stands for, as a reward: a currency, what a box holds, or the item
// itself. Boxes hold what the tables have, in turn. Tickets come by mail, where the player chooses,
// and so do heroes, to be introduced.
void Grant(Call& c, int64_t idItem, int64_t count);
// The same where the game introduces heroes at once: shops, mail and an area's targets.
void Open(Call& c, int64_t idItem, int64_t count);
// A hero that the player has brings a soul. Without `evo` he comes as the table says.
void GrantHero(Call& c, int64_t idHero, int64_t evo = 0);
// Without `evo` and `rank` every core is another one.
void GrantCore(Call& c, int64_t idDtCore, int64_t evo = 0, int64_t rank = 0);
// A core of the next grade has a further stat.
void AddCoreStat(Call& c, int64_t idCore);
// A hero as he joins, or further on.
Map NewHero(const World& world, int64_t idHero, int64_t evo = 0, int64_t level = 1,
            int64_t rank = 1);
// From 0. Nobody can tell what comes next, but who plays the same way gets the same.
int64_t Dice(int64_t number, int64_t sides);
int64_t Roll(Call& c, int64_t sides);  // the player's next one
// Experience, which may raise the hero's level.
void Train(Call& c, int64_t idHero, int64_t exp);
// The player's level follows his experience. A chest and places for quests come with it.
void RaiseLevel(Call& c);
// Affection of an NPC that the player has met. It opens further places for heroes.
void GrantLike(Call& c, int64_t idNPC, int64_t more);

// A card of the area that the request names. Raises an error when there is none.
Value Card(const Call& c, int64_t epNum);

// Whether the player has won the stage in this area.
bool IsWon(const Call& c, int64_t idSearch, int64_t idStage);

// For a raid on another town, as far as it came; tells whether that town is beaten.
bool RewardRaid(Call& c, const Engine::Value& raid);

// Takes it from the player, or answers that there is too little.
void Pay(Call& c, int64_t idItem, int64_t cost);
// The same; what the town's stores lack of it is bought with crystals first.
void PayWithCash(Call& c, int64_t idItem, int64_t cost);
// The price for ending a timer now, by the setting with its factor.
void PayToFinish(Call& c, int64_t end, std::string_view setting);
// What can be bought some times a day costs more each time; refused when the table ends.
void PayForNext(Call& c, std::string_view table, int64_t boughtToday);

// Grants by a letter, which the player opens. What was bought names its goods instead of a text.
void Mail(Call& c, int64_t idItem, int64_t count, const std::string& text, int64_t idGoods = 0);

}  // namespace Practice
