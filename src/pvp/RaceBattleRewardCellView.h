#pragma once
#include "data/base_guild_pvp/RaceBattleTables.h"
#include "data/types/CharacterTypes.h"
#include "pvp/PvpPageTypes.h"
#include "ui/QXImage.h"

namespace Tarn {

class RewardItemSlotItem;

// What a race has for one level of the season. Levels are claimed one after the other.
class RaceBattleRewardCellView : public Component {
  SCENE_CLASS(RaceBattleRewardCellView, Component)
 public:
  using States = RaceBattleRewardCellViewStates;
  Races race = Races::None;
  Action<Ref<RaceBattleRewardCellView>> OnClickListener;  // for what can be claimed

  int32_t Level() const { return m_Row->Level; }
  int32_t Point() const { return m_Row->Point; }
  States State() const { return m_State; }

  void SetRaceBattleSeasonReward(Row<Datatable::RaceBattleSeasonReward> row);
  void SetEmpty();  // the race has nothing for the level
  void SetState(States state);
  void OnRewardSlotClick();

 private:
  Ref<QXImage> rewardClaimImage;
  Ref<SceneObject> receivedObject;
  Ref<RewardItemSlotItem> rewardSlot;
  Row<Datatable::RaceBattleSeasonReward> m_Row;
  States m_State = States::None;
};

}  // namespace Tarn
