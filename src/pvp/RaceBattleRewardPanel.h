#pragma once
#include <vector>

#include "framework/Record.h"
#include "pvp/RaceBattleRewardCellView.h"
#include "ui/Panel.h"
#include "ui/QXScrollRect.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class RewardResultListPopup;
struct RaceBattleSeason;

// A race's points of the season, at the top of its column.
class RaceBattleRewardHeaderCellView : public Component {
  SCENE_CLASS(RaceBattleRewardHeaderCellView, Component)
 public:
  Races race = Races::None;
  int32_t Score = 0;
  void SetScore(int32_t score);

 private:
  Ref<QXText> nameText, scoreText;
};

class RaceBattleRewardTableHeaderView : public QXScrollRectItem {
  SCENE_CLASS(RaceBattleRewardTableHeaderView, QXScrollRectItem)
 public:
  void SetRaceBattleSeason(const RaceBattleSeason& season);
  void OnCreated() override;

 private:
  Ref<SceneObject> cells;
  std::vector<Ref<RaceBattleRewardHeaderCellView>> cellViews;
  Ref<TimeTextLinker> remainingTimeTextLinker;
};

// One level, with a cell for each race.
class RaceBattleRewardRowView : public QXScrollRectItem {
  SCENE_CLASS(RaceBattleRewardRowView, QXScrollRectItem)
 public:
  int32_t Level = 0;
  void SetLevel(int32_t rewardSetId, int32_t level);
  void SetRaceBattleRewardCellViewClickListener(
      const Action<Ref<RaceBattleRewardCellView>>& listener);
  void OnCreated() override;

 private:
  Ref<SceneObject> cells;
  std::vector<Ref<RaceBattleRewardCellView>> cellViews;
  Ref<QXText> scoreText;  // how many points the level takes
};

// The rewards of the race battle season: a row for each level, a column for each race.
class RaceBattleRewardPanel : public Panel {
  SCENE_CLASS(RaceBattleRewardPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void Refresh();

 private:
  void OnSeason();
  Routine WaitForNextSeason();
  void OnRaceBattleRewardRowViewInit(Ref<RaceBattleRewardRowView> row);
  void OnRaceBattleRewardCellViewClick(Ref<RaceBattleRewardCellView> cell);
  void OnRewarded();

  Template<RaceBattleRewardRowView> raceBattleRewardsRowViewPrefab;
  Template<RaceBattleRewardTableHeaderView> raceBattleRewardTableHeaderViewPrefab;
  Template<RewardResultListPopup> rewardListPopupPrefab;
  Ref<QXScrollRect> rewardScrollRect;
};

}  // namespace Tarn
