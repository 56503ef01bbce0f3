#include "pvp/ArenaPanel.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "pvp/ArenaSubPageMain.h"
#include "pvp/ArenaSubPageRanking.h"
#include "pvp/ArenaSubPageReward.h"
#include "records/SeasonInfo.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "shop/PurchasePanel.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ArenaPanel,
           FIELDS(m_ArenaMyRankingItem, m_ArenaConditionText, m_RemainTimeTextLinker,
                  m_TabButtonGroup, m_Objects, m_ArenaRewardPopupPrefab),
           SET(m_Objects, 3),
           KIND(m_Objects, ArenaSubPageMain, ArenaSubPageRanking, ArenaSubPageReward),
           HANDLERS(OnClickShopButton), WITH(self, HudController),
           SET(self.HudController.m_ActiveHudTypes, {0, 40, 3, 2}),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::ARENA_TITLE),
           LABEL(OnClickShopButton, LOBBY_MAIN_STORE),
           TABS(m_TabButtonGroup, ARENA_TITLE, COMMON_RANKING, COMMON_REWARD))

static AccountDataStore& Store() { return *AccountDataStore::instance(); }

void ShowSeasonTime(const SeasonInfo& season, const Ref<QXText>& condition,
                    const Ref<TimeTextLinker>& remainTime) {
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
  condition->SetText(Datatable::GetUIText(text));
  // A time that has passed would end at once, and again, for as long as the season isn't renewed.
  if (end > TarnHandler::serverTime())
    remainTime->SetServerEndTime(end);
  else
    remainTime->SetText("");
}

void ArenaPanel::OnCreated() {
  Super::OnCreated();
  for (const auto& page : m_Objects) {
    page->object()->SetActive(false);
    page->SetOnUpdatePanel({this, [this] { ShowPanel(false); }});
  }
}
void ArenaPanel::Show(const Args&) {
  Store().currentContentType = CONTENT_TYPE::ARENA;
  ShowPanel(true);
  CompleteShowAnimation();
}
void ArenaPanel::Hide(const Args&) {
  Store().currentContentType = CONTENT_TYPE::NONE;
  CompleteHideAnimation();
}

void ArenaPanel::ShowPanel(bool isInit) {
  m_ArenaMyRankingItem->Init();
  TimeTextInit();
  const auto& season = Store().arenaSeasonInfo;
  if (!season->IsOnSeason()) {
    if (season->IsBoardPostTime(true))
      RequestRanking();
    else
      UpdateUI();
    return;
  }
  TarnHandler::doTakeArenaReward()
      ->SetSuccessAction({this,
                          [this, isInit] {
                            if (Store().GetRewardDataCount() > 0)
                              GlobalPopupManager::Inst()
                                  ->ShowPopup(m_ArenaRewardPopupPrefab)
                                  ->SetHidePopupAction({this, &ArenaPanel::RequestRanking});
                            else if (isInit)
                              RequestRanking();
                            else
                              UpdateUI();
                          }})
      ->SetFailureAction({this, [this](const std::string& error) {
                            TarnHandler::DefaultRequestFailure(error);
                            UpdateUI();
                          }});
}
void ArenaPanel::RequestRanking() {
  TarnHandler::doArenaRanking()
      ->SetSuccessAction({this, &ArenaPanel::UpdateUI})
      ->SetFailureAction({this, [this](const std::string& error) {
                            TarnHandler::DefaultRequestFailure(error);
                            UpdateUI();
                          }});
}

void ArenaPanel::UpdateUI() {
  m_RemainTimeTextLinker->timeEndAction = {this, &ArenaPanel::OnEndTime};
  m_ArenaMyRankingItem->Init();
  TimeTextInit();
  const int32_t tab = m_TabButtonGroup->SelectedIndex();
  if (tab < 0) {
    m_TabButtonGroup->Init({this, &ArenaPanel::OnClickTabButton})->OnTouchTabButton(0);
  } else {
    const auto& page = m_Objects.at(static_cast<size_t>(tab))->object();
    page->SetActive(false);
    page->SetActive(true);
  }
  m_CheckTime.Stop();
  m_CheckTime = StartRoutine(CheckTime());
}
void ArenaPanel::TimeTextInit() {
  ShowSeasonTime(*Store().arenaSeasonInfo, m_ArenaConditionText, m_RemainTimeTextLinker);
}
Routine ArenaPanel::CheckTime() {
  while (!Store().arenaSeasonInfo->IsNewSeason()) co_await NextFrame();
  StartRoutine(Store().arenaSeasonInfo->UpdateLobby({this, [this] { ShowPanel(false); }}));
}

void ArenaPanel::OnClickTabButton(int32_t index) {
  for (size_t i = 0; i < m_Objects.size(); ++i)
    m_Objects[i]->object()->SetActive(static_cast<int32_t>(i) == index);
}
void ArenaPanel::OnClickShopButton() { PurchasePanel::Show(PURCHASE_LINK::HONOR); }

}  // namespace Tarn
