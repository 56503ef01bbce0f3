/*
 * Names number patterns in .NET notation.
 */
#pragma once

// Number format patterns.
namespace Tarn::ValueFormat {

inline constexpr const char* COMMON_N0 = "N0";
inline constexpr const char* COMMON_N1 = "N1";
inline constexpr const char* COMMON_N2 = "N2";
// Decimals show when needed: 2.5 stays 2.5, 2 stays 2.
inline constexpr const char* COMMON_F1 = "0.#";
inline constexpr const char* COMMON_F3 = "0.###";
inline constexpr const char* COMMON_X2 = "X2";
// Pads to four digits: 7 becomes 0007.
inline constexpr const char* SCENE_NUMBER = "0000";

}  // namespace Tarn::ValueFormat
