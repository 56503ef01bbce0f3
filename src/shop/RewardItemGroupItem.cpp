/*
 * Lists the rewards of a range of tiers under a caption. SetData sets caption and colours and
 * hands on to SetRewards, which empties the list, picks the rewards that fit and adds them through
 * AddItem. SetRewards also works alone, if only the rows are to change.
 */
#include "shop/RewardItemGroupItem.h"

#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "records/TarnRewardData.h"
#include "shop/RewardItemSlotItem.h"

namespace Tarn {

SCENE_DATA(RewardItemGroupItem,
           FIELDS(m_BackgroundImage, m_DecorationImage, m_TierText, m_ScrollRect,
                  m_RewardItemPrefab),
           KIND(m_ScrollRect.m_LayoutGroup, RowLayout))

void RewardItemGroupItem::SetData(int32_t minItemTier, int32_t maxItemTier, bool isShowEtc,
                                  const Rewards& rewardList) {
  // The texts and colours are taken by their distance from tier 1: a lowest tier of 3 gives index
  // 2. Outside 1 to 6 the caption is empty and the colours are those of rank 1.
  const bool isTier = minItemTier >= 1 && minItemTier <= 6;
  const int32_t index = isTier ? minItemTier - 1 : 0;
  m_TierText->SetText(
      isTier ? Datatable::GetUIText(To<UITextEnum>(ToInt(UITextEnum::ITEM_TIER_1) + index)) : "");
  m_DecorationImage->SetColorType(To<ColorType>(ToInt(ColorType::Rank1) + index));
  m_BackgroundImage->SetColorType(To<ColorType>(ToInt(ColorType::Rank1Background) + index));
  SetRewards(minItemTier, maxItemTier, isShowEtc, rewardList);
}

void RewardItemGroupItem::SetRewards(int32_t minItemTier, int32_t maxItemTier, bool isShowEtc,
                                     const Rewards& rewardList) {
  m_ScrollRect->Clear();
  for (auto& reward : rewardList) {
    const auto isListed = [&] {
      // Only items are looked up by tier, so for other rewards the flag alone decides.
      if (reward->type != RewardTypeName::Item) return isShowEtc;
      const int32_t tier = Datatable::GetItemTier(reward->id);
      // Both ends belong to the range: 3 to 3 lists just tier 3.
      return tier >= minItemTier && tier <= maxItemTier;
    };
    if (isListed()) AddItem(reward);
  }
  m_ScrollRect->ScrollToFirst();
}

void RewardItemGroupItem::AddItem(const Rec<TarnRewardData>& reward) {
  // The list may return no row, and then the reward is skipped.
  if (auto row = m_ScrollRect->GetReuseItem(m_RewardItemPrefab)) row->SetReward(reward, true);
}

}  // namespace Tarn
