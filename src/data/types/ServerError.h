#pragma once

// Error codes of the game server that the client reacts to. They are compared as texts.
namespace Tarn::ServerError {

// Made by the client: no connection, time-out or an unreadable reply.
inline constexpr const char* NETWORK_ERROR = "NETWORK_ERROR";
inline constexpr const char* INVALID_VERSION = "1006";
inline constexpr const char* IN_PROGRESS_ERROR = "10005";
inline constexpr const char* ALREADY_PROCESSED_RECEIPT = "11003";
inline constexpr const char* BUFF_EVENT_ERROR = "11009";
inline constexpr const char* TOKEN_ERROR = "12004";
inline constexpr const char* LOGIN_ERROR = "12005";
inline constexpr const char* CAIRN_ERROR = "12006";
inline constexpr const char* OVERLAP_LOGIN = "12007";
inline constexpr const char* BASE_RAID_TIME_OVER = "27006";
inline constexpr const char* BASE_RAID_BATTLE_ING = "27007";
inline constexpr const char* PVP_HERO_SUMMARY = "28000";
inline constexpr const char* NOT_GUILD_BATTLE_PERIOD = "33050";
inline constexpr const char* NOT_ENOUGH_GUILD_LEVEL = "33028";
inline constexpr const char* MAX_LEVEL_TARGET_GUILD_BUILDING = "33030";
inline constexpr const char* ALREADY_GUILD_BATTLE_PLACEMENT_STATUS = "33034";
inline constexpr const char* NOT_TARN_OWNER_GUILD_MEMBER = "33035";
inline constexpr const char* SHORTAGE_GUILD_BATTLE_TARN_COUNT = "33041";
inline constexpr const char* NOT_YET_GUILD_BATTLE_TARN_ALL_DESTROY = "33045";
inline constexpr const char* NOT_ENOUGH_GUILD_COIN = "33059";
inline constexpr const char* NOT_WORLD_BOSS_SEASON = "36003";
inline constexpr const char* DUEL_DAILY_INVALID = "38005";

}  // namespace Tarn::ServerError
