#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "data/types/Enum.h"

namespace Tarn {

enum class ITEM_TYPE : int32_t;
enum class PanelType : int32_t;
enum class RellLoginType : int32_t;
enum class SEARCH_BUFF_TYPE : int32_t;
enum class SoundBGM : int32_t;
enum class SoundEffect : int32_t;
enum class SpriteType : int32_t;
enum class UITextEnum : int32_t;

// The enumerator's name; the number where no enumerator has the value.
std::string EnumName(ITEM_TYPE type);
std::string EnumName(PanelType type);
std::string EnumName(RellLoginType type);
std::string EnumName(SEARCH_BUFF_TYPE type);
std::string EnumName(SoundEffect effect);
std::string EnumName(SpriteType type);
std::string EnumName(UITextEnum text);

// None for any other text: letter case counts.
std::optional<PanelType> FindPanelType(std::string_view name);

// The names of the sounds' clips; empty for None.
std::string ClipName(SoundBGM bgm);
std::string ClipName(SoundEffect effect);

}  // namespace Tarn
