/*
 * Keeps a column of pooled cost rows and fits the grid's height to their number.
 */
#include "shop/SystemRewardViewItem.h"

#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "ui/UICostLinker.h"

namespace Tarn {

SCENE_DATA(SystemRewardViewItem, FIELDS(m_SystemRewardLayoutGroup, m_SystemRewardPrefab),
           SET(m_SystemRewardLayoutGroup.cellSize, {160, 40}),
           SET(m_SystemRewardLayoutGroup.limit, 1), SET(m_SystemRewardLayoutGroup.limitCount, 1))

Ref<UICostLinker> SystemRewardViewItem::GetReuseItem() {
  return m_SystemRewardItems.emplace_back(
      GameObjectPool::Pop(m_SystemRewardPrefab, m_SystemRewardLayoutGroup->object()));
}

// The sign is tested too, because a negative index becomes a huge size_t.
Ref<UICostLinker> SystemRewardViewItem::Item(int32_t index) const {
  const auto i = static_cast<size_t>(index);
  return index >= 0 && i < m_SystemRewardItems.size() ? m_SystemRewardItems[i] : nullptr;
}

// Three rows of 40 need 120 plus two spacings and the padding. An empty list hides the grid and
// leaves its height alone, since count - 1 would be negative.
void SystemRewardViewItem::UpdateUI() {
  const auto& grid = *m_SystemRewardLayoutGroup;
  const auto count = static_cast<float>(m_SystemRewardItems.size());
  grid.object()->SetActive(count > 0);
  if (count > 0)
    grid.object()->SetHeight(grid.cellSize.y * count + grid.spacing.y * (count - 1) +
                             grid.padding.top + grid.padding.bottom);
}

// The grid keeps its height and stays active until the next UpdateUI.
void SystemRewardViewItem::Release() {
  for (auto& item : m_SystemRewardItems) GameObjectPool::Push(item->object());
  m_SystemRewardItems.clear();
}

}  // namespace Tarn
