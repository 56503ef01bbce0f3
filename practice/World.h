#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/Value.h"
#include "practice/Seasons.h"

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
  Engine::Value account, base;
  std::string address;                                   // "host:port" of the servers
  Engine::Value tables;                                  // as the files say, settings too
  std::unordered_map<std::string, std::string> objects;  // content objects by id
  std::string seed;                                      // the id of the list of all content
  Calendar calendar;

  // A row of a table; empty for what the files leave out.
  const Engine::Value& Row(std::string_view table, int64_t key) const;
  int64_t Setting(std::string_view name) const;

  // Raises an error that names the file. `began` is the world's first moment; 0: now.
  static World Read(const std::string& folder, int64_t began = 0);

 private:
  std::string AddObject(std::string bytes);
};

// A number, and a member that is one; 0 for what isn't there.
int64_t Number(const Engine::Value& value);
int64_t Cell(const Engine::Value& row, std::string_view column);

// For tests that need no server: the world's tables and English texts, as if downloaded.
void LoadTables(const std::string& folder = "practice/world");

// Puts `changes` over `to`, member by member. Null removes.
void Merge(Engine::Value& to, const Engine::Value& changes);

}  // namespace Practice
