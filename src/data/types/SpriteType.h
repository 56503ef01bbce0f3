/*
 * Builds one enumerator from each SPRITE entry of SpriteType.inl.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class SpriteType : int32_t {
#define SPRITE(name, number) name = number,
#include "data/types/SpriteType.inl"
#undef SPRITE
};

}  // namespace Tarn
