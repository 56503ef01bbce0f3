/*
 * Layers JSON settings into one dictionary and writes them back as text. The static loaders build
 * an empty Config and pass it to the member loaders, which all end in LoadJson and Extend, so
 * several sources can be loaded one after another and the later one wins. The getters read through
 * Get, which decides between the stored value and the default.
 */
#include "framework/Config.h"

#include <algorithm>
#include <stdexcept>
#include <vector>

#include "framework/Files.h"
#include "framework/Json.h"
#include "platform/Files.h"

namespace ZU {
namespace {

void WriteIndented(std::string& out, const Value& value, size_t depth) {
  const std::string indent(depth, '\t');
  bool first = true;
  // Starts an entry: the first one gets only a line break, the later ones also the comma that ends
  // the entry before.
  auto line = [&] {
    out += std::exchange(first, false) ? "\n" : ",\n";
    out += indent + '\t';
  };
  if (value.isMap()) {
    std::vector<const std::pair<std::string, Value>*> entries;
    for (const auto& entry : value.AsMap())
      if (!entry.second.isNull()) entries.push_back(&entry);
    std::sort(entries.begin(), entries.end(), [](auto* a, auto* b) { return a->first < b->first; });
    out += '{';
    for (const auto* entry : entries) {
      line();
      out += Util::JsonEncode(entry->first) + ": ";
      WriteIndented(out, entry->second, depth + 1);
    }
    // Nothing was written if first is still true, so a map that is empty or holds only nulls
    // becomes {} on one line.
    out += first ? "}" : '\n' + indent + '}';
  } else if (value.isList()) {
    out += '[';
    // Null items are written too, as dropping one would move those behind it to other places.
    for (const Value& item : value.AsList()) {
      line();
      WriteIndented(out, item, depth + 1);
    }
    out += first ? "]" : '\n' + indent + ']';
  } else {
    out += Util::JsonEncode(value);
  }
}

}  // namespace

Config Config::LoadResource(const std::string& name, std::string_view path, bool debugMode) {
  return Config(name, debugMode).LoadResource(path);
}
Config Config::LoadFile(const std::string& name, const std::string& path, bool debugMode) {
  return Config(name, debugMode).LoadFile(path);
}
Config Config::LoadJson(const std::string& name, std::string_view text, bool debugMode) {
  return Config(name, debugMode).LoadJson(text);
}

Config& Config::LoadResource(std::string_view path) {
  const auto text = Platform::Files::Resource(path);
  if (!text) throw std::runtime_error("there is no resource " + std::string(path));
  return LoadJson(*text);
}

Config& Config::LoadFile(const std::string& path) {
  return LoadJson(Util::ReadText(path).value_or("{}"));
}

Config& Config::LoadJson(std::string_view text) {
  // Decoding and the check for an object come before Extend, so a text that fails leaves dict as
  // it was.
  return Extend(Util::MapIn(Util::JsonDecode(text)));
}

Config& Config::Extend(const Map& other) {
  // Replaces whole values and doesn't merge nested ones: {"a":{"x":1}} extended by {"a":{"y":2}}
  // gives {"a":{"y":2}}.
  for (const auto& [key, value] : other) dict[key] = value;
  return *this;
}

Value Config::Get(std::string_view key, Value otherwise) const {
  const auto found = dict.find(key);
  return found == dict.end() ? otherwise : found->second;
}

std::string Config::GetString(std::string_view key, const std::string& otherwise) const {
  const Value value = Get(key, otherwise);
  return value.isNull() ? std::string() : value.AsText();
}

Map Config::GetDictionary(std::string_view key, const Map& otherwise) const {
  const Value value = Get(key, otherwise);
  return value.isNull() ? Map() : value.AsMap();
}

double Config::GetNumber(std::string_view key, double otherwise) const {
  double number = 0;
  Util::CastScalar(number, Get(key, otherwise));
  return number;
}

std::string Config::ToJson() const { return Util::JsonEncode(dict); }

bool Config::SaveJson(const std::string& path) const {
  std::string text;
  WriteIndented(text, dict, 0);
  return Util::WriteFile(path, text);
}

}  // namespace ZU
