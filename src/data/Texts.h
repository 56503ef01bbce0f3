#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "data/Loaded.h"
#include "data/types/UITextEnum.h"
#include "engine/OrderedMap.h"
#include "framework/StringFormat.h"

// The texts of the present languages. An absent text is empty.
namespace Tarn::Datatable {

// "HeroData.Name.1001" and the like, as the language files have them.
extern Loaded<Engine::OrderedMap<std::string, std::string>> dtML;

std::string GetML(std::string_view key);
std::string GetML(std::string_view table, std::string_view column, int32_t id);
std::string GetML(std::string_view table, std::string_view column, std::string_view id);

// A text of the user interface; with arguments, its placeholders are filled.
std::string GetUIText(int32_t id);
inline std::string GetUIText(UITextEnum id) { return GetUIText(ToInt(id)); }
template <class Id, class... A>
  requires(sizeof...(A) > 0)
std::string GetUIText(Id id, const A&... args) {
  return ZU::Util::StringFormat(GetUIText(id), args...);
}

// The message for an error of the game server: a code, or a code, "/" and a value for the text.
std::string GetServerErrorText(std::string_view code);

// Adds a text of the user interface that comes with the app.
void AddBuiltInText(int32_t id, std::string text);

}  // namespace Tarn::Datatable
