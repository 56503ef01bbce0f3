/*
 * Names single item ids, which are not ITEM_TYPE values. CashRed has id 18, but 18 cast to
 * ITEM_TYPE is ETHEREUM; Gold has id 11 and type 3. The constants are plain integers, so the
 * compiler does not catch such a mix-up.
 */
#pragma once
#include <cstdint>

// Ids of items with a fixed meaning.
namespace Tarn::SpecialItemID {

inline constexpr int32_t BaseExp = 1;
inline constexpr int32_t Ethereum = 14;
inline constexpr int32_t Energy = 2;
inline constexpr int32_t DungeonToken = 15;
inline constexpr int32_t GuildPoint = 9;
inline constexpr int32_t WorldBossToken = 16;
inline constexpr int32_t GuildCoin = 10;
inline constexpr int32_t CashRed = 18;
inline constexpr int32_t Gold = 11;
inline constexpr int32_t DarkEther = 21;
inline constexpr int32_t Cash = 12;
inline constexpr int32_t Lumber = 22;
inline constexpr int32_t Ether = 13;
inline constexpr int32_t Cubic = 23;
inline constexpr int32_t ArenaCurrency = 93;
inline constexpr int32_t CoreInventory = 99;
inline constexpr int32_t InscriptionEnchantPaper = 101;

}  // namespace Tarn::SpecialItemID
