/*
 * Finds the bundle of an asset in two steps, from its name to an index and from there to the
 * bundle's name.
 */
#include "shell/AssetBundleDatabase.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(AssetBundleDatabase, assetbundleNames, assetDatas, faceSpriteAtlasNames)

std::string AssetBundleDatabase::GetAssetBundleName(std::string_view assetName) const {
  auto found = assetDatas.find(assetName);
  // An unknown asset gets the size as its index, and a negative index turns into a huge one, so
  // the single check below catches both.
  const size_t i =
      found == assetDatas.end() ? assetbundleNames.size() : static_cast<size_t>(found->second);
  return i < assetbundleNames.size() ? assetbundleNames[i] : "";
}

std::string AssetBundleDatabase::GetFaceAssetBundleName(int32_t index) const {
  // at() throws when the index is out of range.
  return GetAssetBundleName(faceSpriteAtlasNames.at(static_cast<size_t>(index)));
}

}  // namespace Tarn
