/*
 * Declares a single chest and the component that holds a result's chests. The holder passes its
 * calls on to the chests, and a chest reports the end of its flight through the action it was
 * given.
 */
#pragma once
#include <vector>

#include "data/base_guild_pvp/RaceBattleTables.h"
#include "engine/Template.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class RewardItemSlotItem;

// A chest that was won, or missed.
class RaceRewardItem : public Component {
  SCENE_CLASS(RaceRewardItem, Component)
 public:
  // Copies of what SetData was given; writing to them doesn't change the display.
  int32_t RewardChestGrade = 0, Level = 0;

  void SetData(int32_t rewardChestGrade, int32_t level);
  void ShowItem();
  // The reward flies there; then the action runs.
  void SetSelected(bool isGet, Vector2 moveTargetPosition, float goldMoveTime,
                   float goldMoveDelayTime, Action<> onEndAnimation);
  static Row<Datatable::RaceBattleChestGrade> GetRaceBattleChestGrade(int32_t grade);  // or none

 private:
  std::vector<Ref<QXImage>> m_ChestImages;
  Ref<RewardItemSlotItem> m_RewardItemSlotItem;
  Ref<QXText> m_PointText, levelText;
  Shared<SpriteSet> m_BoxSpriteSet;
  // ShowItem turns on the first mark. SetSelected turns it off and shows exactly one of the other
  // two, depending on isGet.
  Ref<SceneObject> m_DisableObject, m_GetObject, m_NoneGetObject;
};

// The chests of a result.
class RaceRewardsItem : public Component {
  SCENE_CLASS(RaceRewardsItem, Component)
 public:
  // Filled by SetData and emptied by Clear. Show and SetSelect use the first entry.
  std::vector<Ref<RaceRewardItem>> Rewards;

  void SetData(int32_t battlePoint, int32_t raceBattleChestGrade, int32_t raceBattleChestLevel);
  void Clear();
  void Show();  // the first one
  void ShowAllItem();
  void SetSelect(int32_t chestGrade, bool isGet, float goldMoveTime, float goldMoveDelayTime,
                 Vector2 moveTargetPosition);

 private:
  Template<RaceRewardItem> m_RaceRewardItemPrefab;
  Ref<RewardItemSlotItem> m_RewardItemSlotItem;
  Ref<SceneObject> m_RewardEffectObject;
};

}  // namespace Tarn
