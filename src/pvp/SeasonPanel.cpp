/*
 * Draws a season's panel from the record that a subclass supplies through Season(), and keeps it
 * in step with server time. A ranking request ends in UpdateUI() whether it succeeds or fails.
 * UpdateUI() fills the texts, wakes the open page and starts a new CheckTime() routine. That
 * routine and the countdown both lead to Refresh() once the season has moved on.
 */
#include "pvp/SeasonPanel.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "records/SeasonInfo.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shop/PurchasePanel.h"
#include "ui/HudManager.h"

namespace Tarn {

static constexpr int32_t kRankingTab = 1;

void SeasonPanel::DescribeScene(SceneFields& s) {
  WITH(self, HudController);
  HUD(BackButton, Gold, Crystal, Ether, ArenaCurrency);
}

void SeasonPanel::OnCreated() {
  Super::OnCreated();
  for (const auto& page : m_SubPages) page->object()->SetActive(false);
}
void SeasonPanel::Hide(const Args&) {
  AccountDataStore::instance()->currentContentType = CONTENT_TYPE::NONE;
  CompleteHideAnimation();
}

void SeasonPanel::RequestRanking(const Rec<QXRequest>& request) {
  m_IsRankingMissing = false;
  request->SetSuccessAction({this, &SeasonPanel::UpdateUI})
      ->SetFailureAction({this, &SeasonPanel::OnRequestFailed});
}
void SeasonPanel::OnRequestFailed(const std::string& error) {
  TarnHandler::DefaultRequestFailure(error);
  // The flag goes up after the drawing, so a tab callback made while drawing can't ask again at
  // once. The next touch on the ranking tab does.
  UpdateUI();
  m_IsRankingMissing = true;
}

void SeasonPanel::UpdateUI() {
  m_RemainTimeTextLinker->timeEndAction = {this, &SeasonPanel::OnEndTime};
  MyInfoInit();
  TimeTextInit();
  const int32_t tab = m_TabButtonGroup->SelectedIndex();
  if (tab < 0) {
    m_TabButtonGroup->Init({this, &SeasonPanel::OnClickTabButton})->OnTouchTabButton(0);
  } else {
    const auto& page = m_SubPages.at(static_cast<size_t>(tab))->object();
    // Off and on again, so that a page which is already open passes through its activation once
    // more with the new data.
    page->SetActive(false);
    page->SetActive(true);
  }
  // Every redraw starts its own watch. Without the stop, several would run side by side and each
  // would ask the lobby.
  m_CheckTime.Stop();
  m_CheckTime = StartRoutine(CheckTime());
}
Routine SeasonPanel::CheckTime() {
  // The lobby may have noticed it first.
  const int32_t shown = Season().idSeason;
  while (shown == Season().idSeason && !Season().IsNewSeason()) co_await NextFrame();
  StartRoutine(Season().UpdateLobby({this, &SeasonPanel::Refresh}));
}

// Picks the first phase that fits: running, checking, waiting for the results, or else the next
// season. If idSeasonNext is 0 in that last case, end stays 0, which is never later than the
// server time, so the countdown is left blank.
void SeasonPanel::TimeTextInit() {
  const SeasonInfo& season = Season();
  UITextEnum text = UITextEnum::ARENA_NEXT_TIME;
  int64_t end = season.idSeasonNext ? season.startDateNext : 0;
  if (season.IsOnSeason()) {
    text = UITextEnum::ARENA_SEASON_TIME;
    end = season.endDate;
  } else if (season.IsCheckingTime()) {
    text = UITextEnum::ARENA_CHECK_TIME;
    end = season.resetDate;
  } else if (!season.IsBoardPostOverTime()) {
    text = UITextEnum::ARENA_BOARDPOST_TIME;
    end = season.boardPostDate;
  }
  m_ConditionText->SetText(Datatable::GetUIText(text));
  // A time that has passed would end at once, and again, for as long as the season isn't renewed.
  if (end > TarnHandler::serverTime())
    m_RemainTimeTextLinker->SetServerEndTime(end);
  else
    m_RemainTimeTextLinker->SetText("");
}

void SeasonPanel::OnEndTime() {
  TimeTextInit();
  if (Season().IsBoardPostTime(true)) Refresh();  // the results are there now
}

void SeasonPanel::OnClickTabButton(int32_t index) {
  for (size_t i = 0; i < m_SubPages.size(); ++i)
    m_SubPages[i]->object()->SetActive(static_cast<int32_t>(i) == index);
  if (index == kRankingTab && m_IsRankingMissing) Refresh();
}
void SeasonPanel::OnClickShopButton() { PurchasePanel::Show(PURCHASE_LINK::HONOR); }

}  // namespace Tarn
