#pragma once
#include <functional>
#include <string>

#include "engine/Value.h"

namespace Practice {

class Call;

// The player's guild with its members; null without one.
void SendGuild(Call& c);
// How it stands in the battle of guilds.
void SendGuildBattle(Call& c);
// What the game computes for a Tarn in a tower.
int64_t HitPointsOf(int64_t idTarn, int64_t level);
// Pays a season that is over, and shows the next one.
void KeepGuildSeason(Call& c);

// Tells the guild's chat what the player has done; `subType` names the kind of news.
void TellGuild(Call& c, const char* subType, Engine::Map news = {});
// The chat, while there is one.
inline std::function<void(const std::string& gid, const Engine::Value& message)> guildChat;

}  // namespace Practice
