#pragma once
#include <string>
#include <string_view>

#include "engine/Value.h"
#include "framework/Names.h"

namespace ZU {

// Settings by key, loaded from JSON text. The values are as decoded.
class Config {
 public:
  bool isDebug = false;
  std::string name;
  Map dict;

  explicit Config(std::string name = {}, bool debugMode = false)
      : isDebug(debugMode), name(std::move(name)) {}

  // From a built-in resource such as "config/global", a file, or a text. A missing resource and
  // text that is no JSON object raise an error; a file that can't be read loads as an empty object.
  static Config LoadResource(const std::string& name, std::string_view path, bool debugMode);
  static Config LoadFile(const std::string& name, const std::string& path, bool debugMode);
  static Config LoadJson(const std::string& name, std::string_view text, bool debugMode);
  Config& LoadResource(std::string_view path);
  Config& LoadFile(const std::string& path);
  Config& LoadJson(std::string_view text = "{}");

  Config& Extend(const Map& other);  // the other's values win
  Config& Extend(const Config& other) { return Extend(other.dict); }
  void Set(const std::string& key, Value value) { dict[key] = std::move(value); }

  // The default counts only where the key is absent, not where its value is null. Values of another
  // kind raise an error; null reads as the empty text or dictionary.
  Value Get(std::string_view key, Value otherwise = {}) const;
  std::string GetString(std::string_view key, const std::string& otherwise = {}) const;
  Map GetDictionary(std::string_view key, const Map& otherwise = {}) const;
  double GetNumber(std::string_view key, double otherwise = 0) const;

  std::string ToJson() const;
  // Indented, by ascending keys, without entries that are null. Tells whether it was written.
  bool SaveJson(const std::string& path) const;
};

}  // namespace ZU
