#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// The names of UI text ids. Ids without a name are looked up by their number.
enum class UITextEnum : int32_t {
#define TEXT(name, id) name = id,
#include "data/types/UITextEnum.inl"
#undef TEXT
};

}  // namespace Tarn
