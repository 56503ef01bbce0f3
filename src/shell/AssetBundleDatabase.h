#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/OrderedMap.h"
#include "framework/Record.h"

namespace Tarn {

// Which bundle holds each asset. A downloaded file.
struct AssetBundleDatabase {
  ZU_RECORD(AssetBundleDatabase)
  std::vector<std::string> assetbundleNames;
  Engine::OrderedMap<std::string, int32_t> assetDatas;  // index of the bundle, by asset
  std::vector<std::string> faceSpriteAtlasNames;

  std::string GetAssetBundleName(std::string_view assetName) const;  // empty for an unknown one
  std::string GetFaceAssetBundleName(int32_t index) const;
};

}  // namespace Tarn
