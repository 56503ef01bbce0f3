/*
 * Shows the season's rewards as a scrolling table and lets the player claim them. Refresh rebuilds
 * the table from the account's season: a header with the time left and the scores, then a row for
 * each level. A touched cell calls back into the panel, which sends the request, shows what was
 * won and refreshes. Beside this, a routine waits for the season's end and asks for the next one.
 */
#include "pvp/RaceBattleRewardPanel.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/types/PurchaseTypes.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "records/RaceBattleSeason.h"
#include "records/TarnRewardData.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "shop/RewardResultListPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/QXExtensions.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RaceBattleRewardHeaderCellView, FIELDS(race, nameText, scoreText),
           SET(self.rect, "topleft 120x60"))
SCENE_DATA(RaceBattleRewardTableHeaderView, FIELDS(remainingTimeTextLinker, cells),
           IN(cells, cellViews), SET(cellViews, 7), WITH(cells, RowLayout),
           SET(remainingTimeTextLinker.rect, "left 160x60"), SET(cells.rect, "right 840x60"),
           SET(self.rect, "topleft 1000x60"))
SCENE_DATA(RaceBattleRewardRowView, FIELDS(scoreText, cells), IN(cells, cellViews),
           SET(cellViews, 7), WITH(self, QXImage), WITH(cells, RowLayout),
           SET(scoreText.rect, "left 160x120"), SET(cells.rect, "right 840x120"),
           SET(self.rect, "topleft 1000x120"), HEADING(scoreText, PVP_POINT))
SCENE_DATA(RaceBattleRewardPanel,
           FIELDS(rewardScrollRect, raceBattleRewardTableHeaderViewPrefab,
                  raceBattleRewardsRowViewPrefab, rewardListPopupPrefab),
           HUD(BackButton, Gold, Crystal),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::RaceBattleSeasonReward))

namespace {

// The columns: the races that take part, in their order.
template <class T>
void SetRaces(const std::vector<Ref<T>>& cellViews) {
  // Column 0 is Human and each further column takes the next number, so the seven races must have
  // consecutive values. This has to happen before scores or rewards are set, as both are looked up
  // by the cell's race.
  for (size_t i = 0; i < cellViews.size(); ++i)
    cellViews[i]->race = To<Races>(ToInt(Races::Human) + static_cast<int32_t>(i));
}

}  // namespace

void RaceBattleRewardHeaderCellView::SetScore(int32_t score) {
  Score = score;
  // The race's number is added to RACE_START, so the name texts must stand in the order of the
  // races.
  nameText->SetText(Datatable::GetUIText(ToInt(UITextEnum::RACE_START) + ToInt(race)));
  scoreText->SetText(Util::ConvertToPriceMark(score));
}

void RaceBattleRewardTableHeaderView::OnCreated() { SetRaces(cellViews); }
void RaceBattleRewardTableHeaderView::SetRaceBattleSeason(const RaceBattleSeason& season) {
  remainingTimeTextLinker->SetTextFormat(
      Datatable::GetUIText(UITextEnum::COMMON_FORMAT_TIME_LEFT_0));
  remainingTimeTextLinker->SetServerEndTime(season.time);
  for (const auto& cell : cellViews) cell->SetScore(season.FindScore(cell->race));
}

// ----- rows -----

void RaceBattleRewardRowView::OnCreated() { SetRaces(cellViews); }
void RaceBattleRewardRowView::SetRaceBattleRewardCellViewClickListener(
    const Action<Ref<RaceBattleRewardCellView>>& listener) {
  for (const auto& cell : cellViews) cell->OnClickListener = listener;
}

void RaceBattleRewardRowView::SetLevel(int32_t rewardSetId, int32_t level) {
  Level = level;
  // Odd levels get 0.3 and even ones 0.5, which makes neighbouring rows differ.
  QXExtensions::SetAlpha(object()->Get<QXImage>(), level % 2 != 0 ? 0.3f : 0.5f);
  const auto find = [&](Races race) {
    return Datatable::RaceBattleSeasonReward::FindOrNone(rewardSetId, ToInt(race), level);
  };
  // The points come from the Beast's reward and label the whole row, so they speak for the other
  // columns only while the table asks the same of every race. Without a Beast reward the label is
  // empty.
  const auto first = find(Races::Beast);
  scoreText->SetText(first ? Util::ConvertToPriceMark(first->Point) : "");
  for (const auto& cell : cellViews) {
    // A row may have shown another level before, so a cell without a reward has to be emptied
    // rather than skipped.
    if (const auto row = find(cell->race))
      cell->SetRaceBattleSeasonReward(row);
    else
      cell->SetEmpty();
  }
}

// ----- RaceBattleRewardPanel -----

void RaceBattleRewardPanel::Show(const Args& /*values*/) {
  Refresh();
  StartRoutine(WaitForNextSeason());  // this one may be over already
  CompleteShowAnimation();
}
void RaceBattleRewardPanel::OnSeason() {
  Refresh();
  // If the answer still holds an ended season, no new wait starts. That wait would be over at once
  // and send one request after another.
  if (!Store().raceBattleSeason->IsSeasonEnded()) StartRoutine(WaitForNextSeason());
}
// Checks once a frame. A season that is already over skips the loop and is asked for right away;
// OnSeason then takes up the next wait.
Routine RaceBattleRewardPanel::WaitForNextSeason() {
  while (!Store().raceBattleSeason->IsSeasonEnded()) co_await NextFrame();
  StartRoutine(Store().raceBattleSeason->RequestUpdateRaceBattleSeason(
      {this, &RaceBattleRewardPanel::OnSeason}));
}

void RaceBattleRewardPanel::Refresh() {
  const auto& season = *Store().raceBattleSeason;
  rewardScrollRect->Clear();
  rewardScrollRect->GetReuseItem(raceBattleRewardTableHeaderViewPrefab)
      ->SetRaceBattleSeason(season);
  // A season that the table doesn't know leaves the header standing alone.
  const auto row = Datatable::dtRaceBattleSeason[season.season];
  if (!row) return;
  for (const int32_t level : Datatable::RaceBattleSeasonReward::FindLevels(row->RewardID))
    rewardScrollRect
        ->GetReuseItem(raceBattleRewardsRowViewPrefab,
                       [this](auto made) { OnRaceBattleRewardRowViewInit(made); })
        ->SetLevel(row->RewardID, level);
  const int32_t lowest = season.FindLowestRewaredLevel();
  // A value of 5 gives the offset 3. Below 3 the list stays at its top, so the offset can't become
  // negative.
  rewardScrollRect->SetContentOffset(lowest >= 3 ? lowest - 2 : 0);
}

void RaceBattleRewardPanel::OnRaceBattleRewardRowViewInit(Ref<RaceBattleRewardRowView> row) {
  row->SetRaceBattleRewardCellViewClickListener(
      {this, &RaceBattleRewardPanel::OnRaceBattleRewardCellViewClick});
}

void RaceBattleRewardPanel::OnRaceBattleRewardCellViewClick(Ref<RaceBattleRewardCellView> cell) {
  // Cells call this only in the state Enable, which SetRaceBattleSeasonReward sets together with a
  // row, so Level has one to read.
  TarnHandler::doRaceBattleGetSeasonReward(ToInt(cell->race), cell->Level())
      ->SetSuccessAction({this, &RaceBattleRewardPanel::OnRewarded});
}
void RaceBattleRewardPanel::OnRewarded() {
  GlobalPopupManager::Inst()->ShowPopup(
      rewardListPopupPrefab,
      {RewardResultPopupType::RaceBattleSeasonReward, Store().GetIntegratedRewardDataList()});
  // Every cell works out its state anew, so the claimed level turns to Received and the next one
  // may open.
  Refresh();
}

}  // namespace Tarn
