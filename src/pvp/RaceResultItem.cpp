/*
 * Fills the race section of a battle's result and counts its points up. SetData sets the name and
 * the chest marks and starts the count as a routine; StopPointAnimation cuts it short and puts the
 * final number there. The two reward lookups are static and touch none of this state.
 */
#include "pvp/RaceResultItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/types/RewardTypeName.h"
#include "engine/SceneData.h"
#include "pvp/RaceRewardsItem.h"
#include "records/TarnEPData.h"
#include "records/TarnRaceBattleChestData.h"
#include "records/TarnRewardData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RaceResultItem,
           FIELDS(m_NameText, m_PointText, m_ChestObject, m_FullObject, m_RewardsItem,
                  m_GoldMoveTargetPosition),
           OFF(m_RewardsItem), LABEL(m_ChestObject, BATTLE_RACE_GET_TREASURE_BOX),
           LABEL(m_FullObject, BATTLE_RACE_ALREADY_HAVE_TREASURE_BOX))

void RaceResultItem::SetData(const TarnEPData& epData, int32_t point, int32_t rewardChestGrade,
                             int32_t /*rewardChestLevel*/, float /*interval*/,
                             float pointAnimationTime, int32_t /*count*/, float boxOpenDelayTime,
                             Vector2 goldMoveTargetPosition) {
  m_GoldMoveTargetPosition = goldMoveTargetPosition;
  RewardChestGrade = rewardChestGrade;
  // Stored before the routine starts, as both the count and StopPointAnimation read it.
  Point = point;
  m_NameText->SetText(epData.nickname());
  const auto& chests = AccountDataStore::instance()->raceBattleChest;
  const bool isFull =
      std::ranges::all_of(chests, [](const auto& chest) { return chest.second->grade > 0; });
  m_ChestObject->SetActive(rewardChestGrade > 0);
  // The full mark needs a battle without a chest and a chest in every slot. The check for empty
  // matters because all_of is true for an empty list.
  m_FullObject->SetActive(rewardChestGrade == 0 && isFull && !chests.empty());
  StartRoutine(PlayRewardAnimation(pointAnimationTime, boxOpenDelayTime));
}

Routine RaceResultItem::PlayRewardAnimation(float pointAnimationTime, float boxOpenDelayTime) {
  // Shows 0 at once, so a number from an earlier result can't linger.
  m_PointText->SetText(Datatable::GetUIText(UITextEnum::BATTLE_RACE_POINT_FORMAT, 0));
  m_PointText->ChangeNumberAnimation(0, Point, pointAnimationTime,
                                     Datatable::GetUIText(UITextEnum::BATTLE_RACE_POINT_FORMAT));
  co_await WaitRealSeconds(boxOpenDelayTime);
}
void RaceResultItem::StopPointAnimation(bool, float, float) {
  // The count is stopped before the text is set; otherwise its next step could overwrite the final
  // number.
  StopAllRoutines();
  m_PointText->StopAnimation();
  m_PointText->SetText(Datatable::GetUIText(UITextEnum::BATTLE_RACE_POINT_FORMAT, Point));
}

// The first reward of the type wins, and null means there is none.
static Rec<TarnRewardData> FindReward(const Rewards& rewards, std::string_view type) {
  const auto found = std::ranges::find_if(rewards, [&](auto& r) { return r->type == type; });
  return found == rewards.end() ? nullptr : *found;
}
Rec<TarnRewardData> RaceResultItem::GetRaceBatleGoldReward(const Rewards& rewards) {
  return FindReward(rewards, RewardTypeName::Gold);
}
Rec<TarnRewardData> RaceResultItem::GetRaceBatleChestReward(const Rewards& rewards) {
  return FindReward(rewards, RewardTypeName::RaceBattleChest);
}

}  // namespace Tarn
