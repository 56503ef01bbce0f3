/*
 * Builds the map of downloadable files in two passes. The first reads the folder: JSON below
 * android/ is collected as bundles, all else goes straight into the result. The second walks the
 * tables and adds only assets and pictures that the folder didn't bring. Bundles, manifest and
 * database are encoded last, because the table pass can still add bundles and sprites.
 */
#include "practice/Content.h"

#include <algorithm>
#include <set>

#include "framework/Container.h"
#include "framework/Hash.h"
#include "framework/Json.h"
#include "platform/Files.h"
#include "practice/Folder.h"

namespace Practice {
namespace {

using Engine::List;
using Engine::Map;
using Engine::Value;
using ZU::Util::JsonEncode;

// The lambda takes unsigned char because std::tolower is undefined for negative values, which a
// plain char can have.
std::string ToLower(std::string name) {
  std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
  return name;
}

// Keeps bundle bodies, asset owners and dependency lists in step. The owner of an asset must be a
// key of bundles_, since Database looks it up with at().
class Bundles {
 public:
  // Moves "needs" out of the bundle, as it belongs to the manifest; a bundle without it gets an
  // empty list there. Then it claims the assets in each map except "scene". emplace keeps the
  // first owner when two bundles have the same asset.
  void Add(const std::string& name, Value bundle) {
    needs_[name] = List();
    if (auto* needs = bundle.Find("needs")) needs_[name] = *needs;
    bundle.AsMap().erase("needs");
    for (const auto& [kind, assets] : bundle.AsMap())
      if (assets.isMap() && kind != "scene")
        for (const auto& [asset, said] : assets.AsMap()) owners_.emplace(asset, name);
    bundles_[name] = std::move(bundle);
  }

  // What a row of a table names.
  void AddCharacter(const std::string& name) {
    if (!owners_.contains(name))
      Add(ToLower(name), Map{{"template", Map{{name, Map{{"of", "Unit"}}}}}});
  }
  // An atlas that a bundle already owns keeps its sprites. Otherwise an empty one is made:
  // "BuffIcon" goes into the bundle "bufficon".
  void AddAtlas(const std::string& name) {
    if (!owners_.contains(name)) Add(ToLower(name), Map{{"atlas", Map{{name, List()}}}});
  }
  // The atlas must have an owner already, because operator[] would otherwise invent an entry with
  // an empty bundle name.
  void AddSprite(const std::string& atlas, const std::string& name) {
    List& names = bundles_[owners_[atlas]].AsMap()["atlas"].AsMap()[atlas].AsList();
    // Rows may share a picture, so a name that is listed already isn't added again.
    if (std::ranges::find(names, Value(name)) == names.end()) names.push_back(name);
  }

  Value Manifest() const { return Map{{"manifest", Map{{"AssetBundleManifest", needs_}}}}; }
  // Assets refer to their bundle by its position in the list of names. With the bundles "bufficon"
  // and "face" the places are 0 and 1, so the asset "Face" gets 1.
  Value Database() const {
    List names;
    std::map<std::string, int64_t> places;
    for (const auto& [name, bundle] : bundles_) {
      places[name] = static_cast<int64_t>(names.size());
      names.push_back(name);
    }
    Map assets;
    for (const auto& [asset, bundle] : owners_) assets[asset] = places.at(bundle);
    return Map{{"assetbundleNames", std::move(names)},
               {"assetDatas", std::move(assets)},
               {"faceSpriteAtlasNames", List{"Face"}}};
  }
  const std::map<std::string, Value>& all() const { return bundles_; }

 private:
  std::map<std::string, Value> bundles_;
  std::map<std::string, std::string> owners_;  // the bundle of each asset
  Map needs_;
};

// A picture of one pixel.
std::string Dot() {
  return ZU::Util::Base64Decode(
      "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR42mP4DwABAQEAHLCMmQAAAABJRU5ErkJggg="
      "=");
}

// Calls `use` with every text that the column has.
template <class F>
void ForEach(const Value& tables, const char* table, const char* column, F use) {
  // A missing table, a missing column and an empty text are passed over without an error.
  if (auto* rows = tables.Find(table))
    for (const auto& [key, row] : rows->AsMap())
      if (auto* name = row.Find(column); name && !name->AsText().empty()) use(name->AsText());
}

}  // namespace

std::map<std::string, std::string> ReadContent(const std::string& folder, const Value& tables) {
  std::map<std::string, std::string> files;
  Bundles bundles;
  for (const auto& path : FilesIn(folder)) {
    // generic_string separates with slashes on any platform, which the prefixes below and the keys
    // of the result rely on.
    const std::string name = path.lexically_relative(folder).generic_string();
    if (name.starts_with("android/"))
      bundles.Add(path.stem().string(), ReadJson(path));
    else if (name.starts_with("raw/json/"))
      files[name] = ZU::Util::ZUEEncode(JsonEncode(ReadJson(path)));
    else
      files[name] = Platform::Files::Read(path.string());
  }

  // Both atlases must exist before the AddSprite calls below.
  bundles.AddAtlas("Face"), bundles.AddAtlas("BuffIcon");
  ForEach(tables, "CharData", "PrefabName", [&](auto& name) { bundles.AddCharacter(name); });
  ForEach(tables, "CharData", "FaceImage", [&](auto& name) { bundles.AddSprite("Face", name); });
  for (const char* table : {"Gather_Herb", "Gather_Tree", "Gather_Vein"})
    ForEach(tables, table, "ImageRes", [&](auto& name) { bundles.AddSprite("Face", name); });
  for (const char* table : {"Buff", "BuffEvent", "WorldBossOption"})
    ForEach(tables, table, "Icon", [&](auto& name) { bundles.AddSprite("BuffIcon", name); });

  constexpr std::pair<const char*, const char*> kPictures[] = {{"ItemBase", "Icon"},
                                                               {"Transmute", "Icon"},
                                                               {"Transmute", "ChoiceCostIcon"},
                                                               {"Core", "Icon"},
                                                               {"CoreUnique", "Icon"},
                                                               {"ActiveSkill", "Icon"},
                                                               {"PassiveSkill", "Icon"},
                                                               {"BuffEvent", "Icon"},
                                                               {"CharData", "WorldBossImage"},
                                                               {"CostumeData", "CostumeImage"},
                                                               {"InscriptionData", "ImageRes"},
                                                               {"PurchaseCategory", "Icon"},
                                                               {"Goods", "ImageRes"},
                                                               {"WebEvent", "IconLink"},
                                                               {"WebEvent", "MainIconLink"}};
  // These columns hold the file name as it is, so nothing is appended. try_emplace leaves a
  // picture from the folder untouched.
  for (const auto& [table, column] : kPictures)
    ForEach(tables, table, column,
            [&](auto& name) { files.try_emplace("raw/img/" + name, Dot()); });
  ForEach(tables, "Tip", "Image",
          [&](auto& name) { files.try_emplace("raw/img/loading/" + name, Dot()); });
  // Who speaks in a dialog.
  ForEach(tables, "CharData", "FaceImage",
          [&](auto& name) { files.try_emplace("raw/img/" + name + ".png", Dot()); });

  // The key has no extension: android/X.json is delivered as android/X.
  for (const auto& [name, bundle] : bundles.all()) files["android/" + name] = JsonEncode(bundle);
  files["android/Android"] = JsonEncode(bundles.Manifest());
  // Assigned after the folder was read, so this replaces a file of the same name there.
  files["raw/json/AssetBundleDatabase.json"] = ZU::Util::ZUEEncode(JsonEncode(bundles.Database()));
  return files;
}

}  // namespace Practice
