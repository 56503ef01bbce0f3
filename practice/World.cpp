/*
 * Turns the world's folder into tables, texts and downloadable objects. ReadTables gathers rows,
 * settings and texts and lets the calendar set the dates; PublicTables derives from them what
 * clients get. World::Read keeps the plain tables for the servers, and packs the public ones with
 * texts, word lists and further content into objects found by their ids, which the seed's object
 * lists. LoadTables feeds the public tables and English texts straight to the game's own data
 * instead.
 */
#include "practice/World.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "data/Datatable.h"
#include "data/SampleTables.h"
#include "data/Texts.h"
#include "data/types/EnumNames.h"
#include "data/types/UITextEnum.h"
#include "framework/Container.h"
#include "framework/Hash.h"
#include "framework/Json.h"
#include "platform/Clock.h"
#include "practice/Content.h"
#include "practice/Folder.h"
#include "practice/GameServer.h"

namespace Practice {
namespace {

namespace fs = std::filesystem;
using Engine::List;
using Engine::Map;
using Engine::Value;
using ZU::Util::JsonEncode;

constexpr int64_t kMinute = 60'000;  // seasons run from the first moment on

struct UIText {
  std::string_view name;
  int32_t id;
};
constexpr UIText kUITexts[] = {
#define TEXT(name, id) {#name, id},
#include "data/types/UITextEnum.inl"
#undef TEXT
};

std::string UITextKey(int32_t id) { return "UIText.Text." + std::to_string(id); }

// A key that is the name of a UI text is stored under its number, so a name with id 57 becomes
// UIText.Text.57. Other keys stay as they are.
std::map<std::string, std::string> ReadTexts(const fs::path& path) {
  std::map<std::string, std::string> texts;
  const Value file = ReadJson(path);
  for (const auto& [key, text] : file.AsMap()) {
    auto named = std::ranges::find(kUITexts, key, &UIText::name);
    texts[named == std::end(kUITexts) ? key : UITextKey(named->id)] = text.AsText();
  }
  return texts;
}

// What the game knows of its world, as the files say it.
struct Tables {
  Map tables;
  std::map<std::string, std::map<std::string, std::string>> texts;  // by language, then by key
};

// They are a table as well.
void SetSettings(Map& tables, const Map& settings) {
  // Rows that are there already stay unless their key comes again, so a second call overrides
  // single settings of the first.
  Map& rows = tables.try_emplace("SettingWorld", Map()).first.value().AsMap();
  for (const auto& [key, value] : settings) rows[key] = Map{{"Key", key}, {"Value", value}};
}

Tables ReadTables(const fs::path& folder, Calendar& calendar, int64_t now) {
  Tables t;
  for (const auto& path : FilesIn(folder / "tables")) {
    const std::string name = path.stem().string();
    Value& rows = t.tables[name] = ReadJson(path);
    calendar.SetDates(name, rows.AsMap(), now);
  }
  const Value settings = ReadJson(folder / "settings.json");
  SetSettings(t.tables, settings.AsMap());
  for (const auto& path : FilesIn(folder / "texts"))
    t.texts[path.stem().string()] = ReadTexts(path);
  // A text of the user interface shows only when its table has a row for it.
  Map& uiTexts = t.tables.try_emplace("UIText", Map()).first.value().AsMap();
  // The prefix has 12 characters, so UIText.Text.57 gives row 57. Asking for "en" with operator[]
  // leaves an empty entry when there is no such file, so that LoadTables finds one.
  for (const auto& [key, text] : t.texts["en"])
    if (key.starts_with("UIText.Text.")) uiTexts[key.substr(12)] = Map{{"ID", key.substr(12)}};
  return t;
}

const Map& RowsOf(const Value& tables, std::string_view table) {
  static const Map none;
  const Value* rows = tables.Find(table);
  return rows ? rows->AsMap() : none;
}

// What players can read: the finds of an area are also what its monsters leave.
Value PublicTables(Value tables) {
  Map finds = RowsOf(tables, "AreaItemDrop");
  std::set<std::pair<int64_t, int64_t>> known;  // area and item
  for (const auto& [_, find] : finds) known.emplace(Cell(find, "SearchID"), Cell(find, "ItemID"));
  for (const auto& [_, area] : RowsOf(tables, "Search_Area"))
    for (const auto& [_, reward] : RowsOf(tables, "StageReward")) {
      const Value& stage = At(tables, {"StageData", Cell(reward, "StageID")});
      const int64_t idSearch = Cell(area, "ID"), idItem = Cell(reward, "ItemID");
      // The pair is entered last, only when area and difficulty match. A second stage of the area
      // with the same reward then finds it known and adds no second row.
      if (Cell(stage, "ValidArea") != Cell(area, "Area") ||
          Cell(reward, "Difficulty") != Cell(area, "Difficulty") ||
          !known.emplace(idSearch, idItem).second)
        continue;
      // Numbers go on after the count: with 40 rows the next is 41. The file's rows must be
      // numbered from 1 without gaps, or a new one would replace one of them.
      const int64_t key = std::ssize(finds) + 1;
      finds[Key(key)] = Map{{"Key", key}, {"SearchID", idSearch}, {"ItemID", idItem}};
    }
  tables.AsMap()["AreaItemDrop"] = std::move(finds);
  return Tarn::Datatable::CompleteTables(tables);
}

Value ColumnFile(const std::map<std::string, std::string>& texts) {
  List rows;
  for (const auto& [key, text] : texts) rows.push_back(List{key, text});
  return Map{{"keyIndex", 0}, {"names", List{"Key", "Text"}}, {"datas", std::move(rows)}};
}

}  // namespace

std::string World::AddObject(std::string bytes) {
  // The id comes from the bytes, so it must be made before they are moved; equal contents share
  // one object.
  std::string id = ZU::Util::ToGitHash(bytes);
  objects[id] = std::move(bytes);
  return id;
}

const Map& World::Rows(std::string_view table) const { return RowsOf(tables, table); }
const Value& World::Row(std::string_view table, int64_t key) const {
  return At(tables, {table, key});
}
int64_t World::Setting(std::string_view name) const {
  return Number(At(tables, {"SettingWorld", name, "Value"}));
}

void LoadTables(const std::string& folder) {
  const int64_t now = Platform::Clock::UtcMillis();
  Calendar calendar(now - kMinute);
  const Tables read = ReadTables(folder, calendar, now);
  const Value file = PublicTables(read.tables);
  Tarn::Datatable::Build::Change([&] {
    for (const auto& [key, text] : read.texts.at("en")) Tarn::Datatable::dtML.Edit()[key] = text;
    Tarn::Datatable::LoadDatatable(file);
    Tarn::Datatable::MakeClientDT();
  });
}

World World::Read(const std::string& folderName, int64_t began, const Map& settings) {
  const fs::path folder = folderName;
  World w;
  w.calendar = Calendar(began != 0 ? began : Call::Now() - kMinute);
  w.account = ReadJson(folder / "account.json");
  w.base = ReadJson(folder / "base.json");

  List content;
  auto add = [&](const std::string& name, std::string bytes) {
    // Measured before the bytes are moved away, and after encoding, as they are stored.
    int64_t size = static_cast<int64_t>(bytes.size());
    content.push_back(List{w.AddObject(std::move(bytes)), name, size});
  };
  auto addJson = [&](const std::string& name, const Value& v) {
    add(name, ZU::Util::ZUEEncode(JsonEncode(v)));
  };

  Tables read = ReadTables(folder, w.calendar, Call::Now());
  // Comes after the file's settings and before any use of the tables, so that both the servers'
  // copy and the download have the caller's values.
  SetSettings(read.tables, settings);
  w.tables = read.tables;
  for (const auto& [language, texts] : read.texts)
    addJson("dt/ml." + language + ".json", ColumnFile(texts));
  addJson("dt/tarndatas.json", PublicTables(read.tables));

  for (const auto& path : FilesIn(folder / "words")) {
    std::map<std::string, std::string> words;
    const Value file = ReadJson(path);
    // The words are the keys, with empty texts; the map sorts them and drops repeats.
    for (const auto& word : file.AsList()) words[word.AsText()] = "";
    addJson("dt/pw." + path.stem().string() + ".json", ColumnFile(words));
  }
  for (auto& [name, bytes] : ReadContent((folder / "content").string(), read.tables))
    add(name, std::move(bytes));
  // Comes last because it takes the finished list, whose entries are id, name and size. The list's
  // own object isn't in it.
  w.seed = w.AddObject(ZU::Util::ZUEEncode(JsonEncode(Value(std::move(content)))));
  return w;
}

}  // namespace Practice
