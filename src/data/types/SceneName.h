/*
 * Names the scenes by their full text; the numeric prefix belongs to the name, and Splash has two
 * zeros.
 */
#pragma once

namespace Tarn::SceneName {

inline constexpr const char* Splash = "00_Splash";
inline constexpr const char* Title = "0_Title";
inline constexpr const char* Lobby = "1_Lobby";
inline constexpr const char* Base = "2_Base";
inline constexpr const char* PreGame = "3_PreGame";
inline constexpr const char* GuildBase = "4_GuildBase";

}  // namespace Tarn::SceneName
