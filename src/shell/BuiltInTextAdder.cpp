/*
 * Puts the texts of the BuiltInText resource into the data tables. Each of its three parts is read
 * when first asked for and then kept. Datatable calls AddBuiltInString through a hook set at
 * start-up; that takes the language saved on the device and passes it to AddToDataTable, which
 * does the writing.
 */
#include "shell/BuiltInTextAdder.h"

#include "data/Datatable.h"
#include "data/Texts.h"
#include "engine/AssetBundle.h"
#include "engine/Log.h"
#include "framework/Config.h"
#include "framework/Fields.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "records/DeviceSaveManager.h"

namespace Tarn::BuiltInTextAdder {
namespace {

using Words = Engine::OrderedMap<std::string, std::string>;

// A missing resource counts as an empty object, and a missing member leaves the table empty.
template <class T>
T Read(std::string_view member) {
  T table;
  Guard("BuiltInText", [&] {
    const Value file = ZU::Util::JsonDecode(Resources::Text("BuiltInText").value_or("{}"));
    if (auto* m = file.Find(member)) table = ZU::Util::CastValue<T>(*m);
  });
  return table;
}

const bool connected = [] {
  Datatable::AddBuiltInString = &AddBuiltInString;
  return true;
}();

}  // namespace

const Engine::OrderedMap<std::string, Texts>& builtinDic() {
  static const auto all = Read<Engine::OrderedMap<std::string, Texts>>("text");
  return all;
}
const Engine::OrderedMap<std::string, std::string>& builtinLangCode() {
  static const auto all = Read<Engine::OrderedMap<std::string, std::string>>("langCode");
  return all;
}

void AddBuiltInString() { AddToDataTable(DeviceSaveManager::Inst()->GetLanguage()); }

// Plain words of the screens, which are English, in other languages.
static const Engine::OrderedMap<std::string, Words>& builtinWords() {
  static const auto all = Read<Engine::OrderedMap<std::string, Words>>("words");
  return all;
}

void AddToDataTable(const std::string& currentLanguage) {
  // Returns before anything is changed, so for an unknown language not even the default texts are
  // added.
  if (!builtinDic().contains(currentLanguage))
    return LogWarning("builtinText not contain language :" + currentLanguage);
  // The default language goes first, so an id that both have ends with the player's text, and one
  // that only the default has is still filled.
  Datatable::Build::Change([&] {
    for (auto& language : {ZU::Global::cfg().GetString("defaultLanguage"), currentLanguage})
      if (auto texts = builtinDic().find(language); texts != builtinDic().end())
        for (auto& [id, text] : texts->second) Datatable::AddBuiltInText(id, text);
    // English has none of its own: those of the language before it have to go.
    auto& texts = Datatable::dtML.Edit();
    // Which language was there before isn't known here, so the words of every language are taken
    // out.
    for (auto& [language, words] : builtinWords())
      for (auto& [word, text] : words) texts.unordered_erase("Word." + word);
    if (auto words = builtinWords().find(currentLanguage); words != builtinWords().end())
      for (auto& [word, text] : words->second) texts["Word." + word] = text;
  });
}

}  // namespace Tarn::BuiltInTextAdder
