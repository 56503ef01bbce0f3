#include "pvp/DuelPanel.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "framework/GameLabels.h"
#include "pvp/ArenaPanel.h"
#include "pvp/DuelSubPageMain.h"
#include "pvp/DuelSubPageRanking.h"
#include "pvp/DuelSubPageReward.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnUserData.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "shop/PurchasePanel.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(DuelPanel,
           FIELDS(m_RankingText, m_PointText, m_RemainTimeStateText, m_RemainTimeTextLinker,
                  m_TabButtonGroup, m_SubPages),
           SET(m_SubPages, 3),
           KIND(m_SubPages, DuelSubPageMain, DuelSubPageRanking, DuelSubPageReward),
           HANDLERS(OnClickShopButton), WITH(self, HudController),
           SET(self.HudController.m_ActiveHudTypes, {0, 40, 3, 2}),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::DUEL_TITLE),
           LABEL(OnClickShopButton, LOBBY_MAIN_STORE),
           TABS(m_TabButtonGroup, DUEL_TITLE, COMMON_RANKING, COMMON_REWARD))

static AccountDataStore& Store() { return *AccountDataStore::instance(); }

void DuelPanel::OnCreated() {
  Super::OnCreated();
  for (const auto& page : m_SubPages) page->object()->SetActive(false);
}
void DuelPanel::Show(const Args&) {
  Store().currentContentType = CONTENT_TYPE::DUEL;
  ShowPanel();
  CompleteShowAnimation();
}
void DuelPanel::Hide(const Args&) {
  Store().currentContentType = CONTENT_TYPE::NONE;
  CompleteHideAnimation();
}

void DuelPanel::ShowPanel() {
  MyInfoInit();
  TimeTextInit();
  if (!Store().duelSeasonInfo->IsShowRanking()) return UpdateUI();
  TarnHandler::doDuelRanking()
      ->SetSuccessAction({this, &DuelPanel::UpdateUI})
      ->SetFailureAction({this, [this](const std::string& error) {
                            TarnHandler::DefaultRequestFailure(error);
                            UpdateUI();
                          }});
}

void DuelPanel::UpdateUI() {
  m_RemainTimeTextLinker->timeEndAction = {this, &DuelPanel::OnEndTime};
  MyInfoInit();
  TimeTextInit();
  const int32_t tab = m_TabButtonGroup->SelectedIndex();
  if (tab < 0) {
    m_TabButtonGroup->Init({this, &DuelPanel::OnClickTabButton})->OnTouchTabButton(0);
  } else {
    const auto& page = m_SubPages.at(static_cast<size_t>(tab))->object();
    page->SetActive(false);
    page->SetActive(true);
  }
  m_CheckTime.Stop();
  m_CheckTime = StartRoutine(CheckTime());
}
Routine DuelPanel::CheckTime() {
  while (!Store().duelSeasonInfo->IsNewSeason()) co_await NextFrame();
  StartRoutine(Store().duelSeasonInfo->UpdateLobby({this, &DuelPanel::ShowPanel}));
}

void DuelPanel::MyInfoInit() {
  const bool isShown = Store().duelSeasonInfo->IsShowRanking();
  m_RankingText->SetText(isShown ? Util::GetRankFormat(Store().duelUserRanking->rank) : "-");
  m_PointText->SetText(
      isShown ? Datatable::GetUIText(UITextEnum::COMMON_POINT_FORMAT, Store().user->duelPoint)
              : "-");
}
void DuelPanel::TimeTextInit() {
  ShowSeasonTime(*Store().duelSeasonInfo, m_RemainTimeStateText, m_RemainTimeTextLinker);
}

void DuelPanel::OnClickTabButton(int32_t index) {
  for (size_t i = 0; i < m_SubPages.size(); ++i)
    m_SubPages[i]->object()->SetActive(static_cast<int32_t>(i) == index);
}
void DuelPanel::OnClickShopButton() { PurchasePanel::Show(PURCHASE_LINK::HONOR); }

}  // namespace Tarn
