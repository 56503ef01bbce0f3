#pragma once
#include <string>

#include "engine/OrderedMap.h"

// Texts that come with the app, for the time before the language files are loaded and for the
// choice of a language.
namespace Tarn::BuiltInTextAdder {

using Texts = Engine::OrderedMap<int32_t, std::string>;  // by the ids of UI texts

const Engine::OrderedMap<std::string, Texts>& builtinDic();  // by language code
const Engine::OrderedMap<std::string, std::string>&
builtinLangCode();  // what languages call themselves

// Those of the default language and over them those of the player's.
void AddBuiltInString();
void AddToDataTable(const std::string& currentLanguage);

}  // namespace Tarn::BuiltInTextAdder
