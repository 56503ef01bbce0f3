/*
 * Gives layers their text names; spelling and letter case belong to the value.
 */
#pragma once

namespace Tarn::Layer {

inline constexpr const char* Default = "Default";
inline constexpr const char* FocusCharacter = "FocusCharacter";
inline constexpr const char* MapObject = "MapObject";
inline constexpr const char* Ground = "Ground";

}  // namespace Tarn::Layer
