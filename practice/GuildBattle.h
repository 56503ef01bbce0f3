#pragma once

namespace Practice {

class Call;

// The player's guild with its members; null without one.
void SendGuild(Call& c);
// How it stands in the battle of guilds.
void SendGuildBattle(Call& c);

}  // namespace Practice
