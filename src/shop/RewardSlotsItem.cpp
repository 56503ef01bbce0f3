/*
 * Fills a grid, five to a line, with shrunken reward cells from a pool. SetRewards adds to what is
 * there, so Release has to come between two lists.
 */
#include "shop/RewardSlotsItem.h"

#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXExtensions.h"

namespace Tarn {

SCENE_DATA(RewardSlotsItem, FIELDS(m_RewardItemPrefab), WITH(self, GridLayout),
           SET(self.GridLayout.cellSize, {80, 80}), SET(self.GridLayout.limitCount, 5))

void RewardSlotsItem::SetRewards(const std::vector<Rec<TarnRewardData>>& rewards) {
  for (auto& reward : rewards) {
    auto cell = GameObjectPool::Pop(m_RewardItemPrefab, object());
    QXExtensions::SetLocalScaleXY(*cell->object(), ITEMSLOTITEM_SCALE);
    cell->SetReward(reward, true);
    m_RewardItemList.push_back(cell);
  }
}

void RewardSlotsItem::Release() {
  for (auto& cell : m_RewardItemList) {
    // The pool's cells are used at full size elsewhere, so the scale is undone before they go
    // back.
    QXExtensions::SetLocalScaleXY(*cell->object(), 1);
    GameObjectPool::Push(cell->object());
  }
  m_RewardItemList.clear();
}

}  // namespace Tarn
