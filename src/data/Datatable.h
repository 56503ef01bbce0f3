#pragma once
#include <functional>
#include <string>

namespace Engine {
class Value;
}

// The static data: tables (data/*Tables.h), texts (Texts.h), settings (SettingData.h), word lists
// (ProhibitedWords.h) and the indexes over the tables, declared beside what they serve.
namespace Tarn::Datatable {

// Loads texts, chat word lists and tables, then builds the indexes. A failure leaves the tables and
// indexes in use as they were. Main thread; so is the answer.
void Load(std::string defaultLanguage, std::string language, std::function<void(bool failure)> cb);
bool isLoaded();  // the last load has ended well

// Replaces the texts: those of the language over those of the default language over the built-in
// ones. What can't be loaded is left out.
void LoadLanguage(std::string defaultLanguage, std::string language, std::function<void()> cb);
// Puts a language's texts over the present ones, unless they are the last ones loaded.
void SetLanguage(std::string language, std::function<void()> cb);
// The language loaded last; empty while one loads and after one has failed.
const std::string& currentLanguage();

// Reads the decoded table file into the present build. Raises an error at the first missing table
// and the first malformed cell.
void LoadDatatable(const Engine::Value& file);
// The same, except that an error is logged and ends only its table.
void UnsafeLoadDatatable(const Engine::Value& file);
// Builds all indexes over the tables, in the present build.
void MakeClientDT();

// Reads a file of static data ("dt/...") and answers on the main thread, at once when there is no
// such file; the answer is null then.
inline std::function<void(const std::string& name, std::function<void(Engine::Value)> cb)>
    LoadJsonFileByThread;
// Adds the texts that come with the app, with AddBuiltInText.
inline std::function<void()> AddBuiltInString;

}  // namespace Tarn::Datatable
