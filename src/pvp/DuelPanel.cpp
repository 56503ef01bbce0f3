/*
 * Runs the duel season's panel with its pages for the duel, the ranking and the rewards. Show
 * marks duels as the current content and goes through ShowPanel, which fills the header and then
 * either asks the server for the ranking or updates the pages at once. Refresh takes the same
 * path, but leaves the content type and the show animation alone.
 */
#include "pvp/DuelPanel.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "engine/SceneData.h"
#include "pvp/DuelSubPageMain.h"
#include "pvp/DuelSubPageRanking.h"
#include "pvp/DuelSubPageReward.h"
#include "records/RankingRecords.h"
#include "records/SeasonInfo.h"
#include "records/TarnUserData.h"
#include "server/CompetitionRequests.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The kinds of m_SubPages and the titles in TABS follow the same order, so a change to one needs
// the same change to the other.
SCENE_DATA(DuelPanel, FIELDS(m_RankingText, m_PointText),
           FIELD_AS(m_RemainTimeStateText, m_ConditionText),
           FIELDS(m_RemainTimeTextLinker, m_TabButtonGroup, m_SubPages), SET(m_SubPages, 3),
           KIND(m_SubPages, DuelSubPageMain, DuelSubPageRanking, DuelSubPageReward),
           HANDLERS(OnClickShopButton),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::DUEL_TITLE),
           LABEL(OnClickShopButton, LOBBY_MAIN_STORE),
           TABS(m_TabButtonGroup, DUEL_TITLE, COMMON_RANKING, COMMON_REWARD))

SeasonInfo& DuelPanel::Season() const { return *Store().duelSeasonInfo; }

void DuelPanel::Show(const Args&) {
  Store().currentContentType = CONTENT_TYPE::DUEL;
  ShowPanel();
  CompleteShowAnimation();
}

void DuelPanel::ShowPanel() {
  // Runs before the ranking is requested, so the header starts with the rank already in the store.
  MyInfoInit();
  TimeTextInit();
  if (Season().IsShowRanking())
    RequestRanking(TarnHandler::doDuelRanking());
  else
    UpdateUI();
}

void DuelPanel::MyInfoInit() {
  const bool isShown = Season().IsShowRanking();
  m_RankingText->SetText(isShown ? Util::GetRankFormat(Store().duelUserRanking->rank) : "-");
  m_PointText->SetText(
      isShown ? Datatable::GetUIText(UITextEnum::COMMON_POINT_FORMAT, Store().user->duelPoint)
              : "-");
}

}  // namespace Tarn
