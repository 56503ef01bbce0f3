/*
 * Works out from the account's season whether one race's reward for a level is received, claimable
 * or out of reach, and shows it. The season is read when the row is set, so a later change shows
 * only after the row is set again.
 */
#include "pvp/RaceBattleRewardCellView.h"

#include <stdexcept>

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "records/RaceBattleSeason.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(RaceBattleRewardCellView, FIELDS(race, rewardSlot, rewardClaimImage, receivedObject),
           WITH(rewardSlot, CanvasGroup), LABEL(rewardClaimImage, PURCHASE_RECEIVE_REWARD),
           LABEL(receivedObject, PURCHASE_RECEIVE_COMPLETE), SET(self.rect, "topleft 120x120"))

void RaceBattleRewardCellView::SetRaceBattleSeasonReward(
    Row<Datatable::RaceBattleSeasonReward> row) {
  // The race has to be set before the row. A row of another race throws before the cell has
  // changed.
  if (To<Races>(row->Race) != race) throw std::runtime_error("Race가 유효하지 않습니다.");
  m_Row = row;
  rewardSlot->object()->SetActive(true);
  const auto& season = *AccountDataStore::instance()->raceBattleSeason;
  const int32_t claimed = season.FindRewardedLevel(race);
  // With level 1 claimed and a score of 350, level 1 is Received, level 2 at 300 points is Enable
  // and level 3 at 600 is Disable. Even 700 points leave level 3 disabled until level 2 is
  // claimed.
  const States state = claimed >= row->Level ? States::Received
                       : season.FindScore(race) >= row->Point && row->Level == claimed + 1
                           ? States::Enable
                           : States::Disable;
  // Only what can be claimed waits for a touch.
  rewardSlot->SetClickableItem(row->ItemID_0, row->ItemVal_0,
                               state == States::Enable
                                   ? Action<>(this, &RaceBattleRewardCellView::OnRewardSlotClick)
                                   : Action<>());
  SetState(state);
}

void RaceBattleRewardCellView::SetEmpty() {
  // Set directly, because SetState throws on None.
  m_State = States::None;
  rewardSlot->object()->SetActive(false);
  rewardClaimImage->object()->SetActive(false);
  receivedObject->SetActive(false);
}

void RaceBattleRewardCellView::SetState(States state) {
  if (state != States::Enable && state != States::Disable && state != States::Received)
    throw std::runtime_error("State가 유효하지 않습니다.");
  m_State = state;
  rewardClaimImage->object()->SetActive(state == States::Enable);
  receivedObject->SetActive(state == States::Received);
  rewardSlot->SetGrayScale(state == States::Received);
  rewardSlot->object()->Get<CanvasGroup>()->SetAlpha(1);
}

void RaceBattleRewardCellView::OnRewardSlotClick() {
  // The method is public, so the state is checked here as well as when the slot's action is
  // chosen.
  if (m_State == States::Enable) OnClickListener(this);
}

}  // namespace Tarn
