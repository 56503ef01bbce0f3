#pragma once

// Position words of the tutorial scripts.
namespace Tarn::EventParamName {

inline constexpr const char* CENTER = "center";
inline constexpr const char* LEFT = "left";
inline constexpr const char* RIGHT = "right";

}  // namespace Tarn::EventParamName
