/*
 * Gives three tag strings shared names, so that callers agree on the spelling.
 */
#pragma once

namespace Tarn::Tag {

inline constexpr const char* Untagged = "Untagged";
inline constexpr const char* MyCharacter = "MyCharacter";
inline constexpr const char* EnemyCharacter = "EnemyCharacter";

}  // namespace Tarn::Tag
