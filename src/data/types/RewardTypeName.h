/*
 * Holds the texts that tell which kind of reward an entry from the server is. They must match the
 * server's letters exactly, including the capitals inside a word, as in "dungeonToken".
 */
#pragma once

// Reward kinds as the server spells them.
namespace Tarn::RewardTypeName {

inline constexpr const char* Exp = "exp";
inline constexpr const char* Energy = "energy";
inline constexpr const char* Gold = "gold";
inline constexpr const char* Ether = "ether";
inline constexpr const char* Ethereum = "ethereum";
inline constexpr const char* DungeonToken = "dungeonToken";
inline constexpr const char* Item = "item";
inline constexpr const char* FeverStar = "feverStar";
inline constexpr const char* Hero = "hero";
// Begins with "hero", as does "heroExp"; compare whole texts, because a prefix test for Hero would
// catch these too.
inline constexpr const char* HeroSoul = "heroSoul";
inline constexpr const char* Tarn = "tarn";
inline constexpr const char* Cash = "cash";
// All lower case, unlike the other two-word kinds: "darkEther" would not match.
inline constexpr const char* DarkEther = "darkether";
inline constexpr const char* Lumber = "lumber";
inline constexpr const char* Cubic = "cubic";
inline constexpr const char* ArenaCurrency = "arenaCurrency";
inline constexpr const char* CashRed = "cashRed";
inline constexpr const char* StarRewardCash = "starRewardCash";
inline constexpr const char* LevelUp = "levelUp";
inline constexpr const char* Inscription = "inscription";
inline constexpr const char* PvpHeroPoint = "pvpHeroPoint";
inline constexpr const char* Core = "core";
inline constexpr const char* FeverReady = "feverReady";
inline constexpr const char* HeroExp = "heroExp";
inline constexpr const char* RaceBattleChest = "raceBattleChest";
inline constexpr const char* ExtraBossPoint = "extraBossPoint";
inline constexpr const char* ExtraBossClear = "extraBossClear";
inline constexpr const char* ArenaPoint = "arenaPoint";
inline constexpr const char* ArenaGrade = "arenaGrade";
inline constexpr const char* GuildPoint = "guildPoint";
inline constexpr const char* GuildCoin = "guildCoin";
inline constexpr const char* DuelPoint = "duelPoint";

}  // namespace Tarn::RewardTypeName
