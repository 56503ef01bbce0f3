#pragma once

namespace Practice {

class Call;

// How the player's guild stands in the battle of guilds.
void SendGuildBattle(Call& c);

}  // namespace Practice
