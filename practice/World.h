#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "practice/Seasons.h"
#include "practice/Values.h"

namespace Practice {

// The sample world: a folder of JSON files that a person can edit.
//
//   account.json     what a new player has, as the server sends it
//   base.json        and the player's town
//   settings.json    the game's tuning values by name
//   tables/X.json    rows of table X by their keys; columns that are left out are 0 or empty.
//                    Seasons and sales are counted in days (practice/Seasons.h)
//   texts/en.json    texts by their keys: "HeroData.Name.1001", or by the names of UI texts
//   words/X.json     lists of prohibited words
//   content/...      further downloads, such as asset bundles (practice/Content.h)
struct World {
  Value account, base;
  std::string address;                                   // "host:port" of the servers
  Value tables;                                          // as the files say, settings too
  std::unordered_map<std::string, std::string> objects;  // content objects by id
  std::string seed;                                      // the id of the list of all content
  Calendar calendar;

  // All rows of a table, and one of them; empty for what the files leave out.
  const Map& Rows(std::string_view table) const;
  const Value& Row(std::string_view table, int64_t key) const;
  int64_t Setting(std::string_view name) const;

  // Raises an error that names the file. `began` is the world's first moment; 0: now. `settings`
  // replace those of the file.
  static World Read(const std::string& folder, int64_t began = 0, const Map& settings = {});

 private:
  std::string AddObject(std::string bytes);
};

// For tests that need no server: the world's tables and English texts, as if downloaded.
void LoadTables(const std::string& folder = "practice/world");

}  // namespace Practice
