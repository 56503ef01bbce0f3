#pragma once
#include "framework/Record.h"
#include "ui/QXText.h"

namespace Tarn {

class RaceRewardsItem;
struct TarnEPData;
struct TarnRewardData;

// The race section of the battle's result: the points count up from 0. Some arguments are there for
// the popup's sake alone.
class RaceResultItem : public Component {
  SCENE_CLASS(RaceResultItem, Component)
 public:
  int32_t RewardChestGrade = 0, Point = 0;

  void SetData(const TarnEPData& epData, int32_t point, int32_t rewardChestGrade,
               int32_t rewardChestLevel, float interval, float pointAnimationTime, int32_t count,
               float boxOpenDelayTime, Vector2 goldMoveTargetPosition);
  // The player doesn't want to wait.
  void StopPointAnimation(bool isGet, float goldMoveTime, float boxOpenDelayTime);
  void PlayBoxAnimation(bool /*isGet*/, float /*goldMoveTime*/, float /*boxOpenDelayTime*/) {}

  // Among the rewards of a battle; none when there is no such reward.
  static Rec<TarnRewardData> GetRaceBatleGoldReward(
      const std::vector<Rec<TarnRewardData>>& rewards);
  static Rec<TarnRewardData> GetRaceBatleChestReward(
      const std::vector<Rec<TarnRewardData>>& rewards);

 private:
  Routine PlayRewardAnimation(float pointAnimationTime, float boxOpenDelayTime);

  Ref<QXText> m_PointText, m_NameText;
  Ref<SceneObject> m_ChestObject, m_FullObject;  // he has won one, or has no room for it
  Ref<RaceRewardsItem> m_RewardsItem;
  Vector2 m_GoldMoveTargetPosition{0};
};

}  // namespace Tarn
