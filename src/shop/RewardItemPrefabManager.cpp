/*
 * Finds the template of a reward view by its type, in the list stored on the manager's own
 * template.
 */
#include "shop/RewardItemPrefabManager.h"

#include "engine/SceneData.h"
#include "shop/RewardBMMixItem.h"
#include "shop/RewardCoreItem.h"
#include "shop/RewardDefaultItem.h"
#include "shop/RewardHeroItem.h"

namespace Tarn {

// The order matters: GetPrefab uses the type's value as an index into this list.
SCENE_DATA(RewardItemPrefabManager, FIELDS(m_RewardItemPrefabs), SET(m_RewardItemPrefabs, 4),
           KIND(m_RewardItemPrefabs, RewardDefaultItem, RewardCoreItem, RewardHeroItem,
                RewardBMMixItem))

Template<RewardItem> RewardItemPrefabManager::GetPrefab(RewardItemPrefabType type) {
  const auto& all = TemplateOf<RewardItemPrefabManager>()->m_RewardItemPrefabs;
  // A negative value turns into a huge one here, so the single comparison catches both ends; the
  // result is then an empty template.
  const auto index = static_cast<size_t>(type);
  if (index < all.size()) return all[index];
  LogWarning("RewardItemPrefabType Error : " + std::to_string(ToInt(type)));
  return {};
}

}  // namespace Tarn
