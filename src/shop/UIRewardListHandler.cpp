/*
 * Fills a grid with one cell for each valid reward, first merging cores of the same look if the
 * caller wants that. SetRewards drives it all: MergeCores reorders and counts, CheckValidReward
 * filters, and the cells in rewardSlotItems are filled from the front. Cells outlive a call, so a
 * shorter list hides the surplus instead of destroying it.
 */
#include "shop/UIRewardListHandler.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/types/RewardTypeName.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnCoreData.h"
#include "records/TarnRewardData.h"
#include "shop/RewardItemSlotItem.h"

namespace Tarn {

SCENE_DATA(UIRewardListHandler, FIELDS(rewardSlotParent, rewardSlotItemPrefab),
           WITH(rewardSlotParent, GridLayout),
           SET(rewardSlotParent.GridLayout.cellSize, {120, 120}))

bool UIRewardListHandler::CheckValidReward(const TarnRewardData& reward) {
  namespace Name = RewardTypeName;
  constexpr std::string_view kAlways[] = {Name::Hero, Name::Core, Name::Tarn};
  constexpr std::string_view kCounted[] = {Name::FeverStar, Name::Exp,      Name::Lumber,
                                           Name::Cash,      Name::Ethereum, Name::Ether,
                                           Name::Item,      Name::Cubic,    Name::DungeonToken,
                                           Name::DarkEther, Name::Gold};
  // These types pass even with a value of 0, while the counted ones need more: a hero with 0 gets
  // a cell, gold with 0 doesn't. A type in neither list is rejected.
  if (std::ranges::find(kAlways, reward.type) != std::end(kAlways)) return true;
  return reward.value > 0 && std::ranges::find(kCounted, reward.type) != std::end(kCounted);
}

static std::vector<Rec<TarnRewardData>> MergeCores(
    const std::vector<Rec<TarnRewardData>>& rewards) {
  std::vector<Rec<TarnRewardData>> others, cores;
  for (auto& reward : rewards) {
    if (reward->type != RewardTypeName::Core) {
      others.push_back(reward);
      continue;
    }
    const auto core = AccountDataStore::instance()->GetCoreData(reward->id);
    const auto same = std::ranges::find_if(cores, [&](auto& known) {
      const auto other = AccountDataStore::instance()->GetCoreData(known->id);
      // A core the account store doesn't know matches nothing and keeps a cell of its own.
      return core && other && other->IsSameRewardIcon(*core);
    });
    if (same != cores.end())
      ++(*same)->value;
    else
      cores.push_back(Rec<TarnRewardData>::New(RewardTypeName::Core, reward->id, 1));
  }
  others.insert(others.end(), cores.begin(), cores.end());
  return others;
}

void UIRewardListHandler::SetRewards(std::vector<Rec<TarnRewardData>> rewards, bool isMergingCore) {
  if (isMergingCore) rewards = MergeCores(rewards);
  size_t used = 0;
  for (auto& reward : rewards) {
    if (!CheckValidReward(*reward)) continue;
    // Cells are made only when the kept ones run out. Skipped rewards don't advance used, so they
    // leave no gap.
    if (used == rewardSlotItems.size())
      Util::MakeListItem(rewardSlotItemPrefab, rewardSlotParent, rewardSlotItems);
    const auto& cell = rewardSlotItems[used++];
    cell->SetReward(reward, true);
    cell->object()->SetActive(true);
  }
  // With five cells from an earlier call and three rewards now, the last two are hidden.
  for (; used < rewardSlotItems.size(); ++used) rewardSlotItems[used]->object()->SetActive(false);
}

}  // namespace Tarn
