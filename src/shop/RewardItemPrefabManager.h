#pragma once
#include <vector>

#include "engine/Template.h"
#include "shop/RewardItem.h"
#include "shop/ShopTypes.h"

namespace Tarn {

// The views that reward cells take. One for the whole game; it stands in no scene.
class RewardItemPrefabManager : public Component {
  SCENE_CLASS(RewardItemPrefabManager, Component)
 public:
  static Template<RewardItem> GetPrefab(RewardItemPrefabType type);

 private:
  std::vector<Template<RewardItem>> m_RewardItemPrefabs;  // by RewardItemPrefabType
};

}  // namespace Tarn
