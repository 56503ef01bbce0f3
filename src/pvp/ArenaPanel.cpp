/*
 * Opens the arena and brings its data up to date before the pages are drawn. ShowPanel first fills
 * in what is already known, then, in reward time, asks for the season's reward, and only
 * afterwards for the ranking. Each successful way ends in UpdateUI or in RequestRanking. The
 * sub-pages can start the same round again through the callback they get in OnCreated.
 */
#include "pvp/ArenaPanel.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "pvp/ArenaSubPageMain.h"
#include "pvp/ArenaSubPageRanking.h"
#include "pvp/ArenaSubPageReward.h"
#include "records/SeasonInfo.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ArenaPanel, FIELDS(m_ArenaMyRankingItem),
           FIELD_AS(m_ArenaConditionText, m_ConditionText),
           FIELDS(m_RemainTimeTextLinker, m_TabButtonGroup), FIELD_AS(m_Objects, m_SubPages),
           FIELDS(m_ArenaRewardPopupPrefab), SET(m_Objects, 3),
           KIND(m_Objects, ArenaSubPageMain, ArenaSubPageRanking, ArenaSubPageReward),
           HANDLERS(OnClickShopButton),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::ARENA_TITLE),
           LABEL(OnClickShopButton, LOBBY_MAIN_STORE),
           TABS(m_TabButtonGroup, ARENA_TITLE, COMMON_RANKING, COMMON_REWARD))

SeasonInfo& ArenaPanel::Season() const { return *Store().arenaSeasonInfo; }

void ArenaPanel::OnCreated() {
  Super::OnCreated();
  // The pages reload with false, which spares the ranking request when no reward has come.
  for (const auto& page : m_SubPages)
    page->SetOnUpdatePanel(Bound(this, [this] { ShowPanel(false); }));
}
void ArenaPanel::Show(const Args&) {
  Store().currentContentType = CONTENT_TYPE::ARENA;
  ShowPanel(true);
  CompleteShowAnimation();
}

void ArenaPanel::ShowPanel(bool isInit) {
  MyInfoInit();
  TimeTextInit();
  // Battles that began in the season may end after it.
  if (Season().IsRewardTime())
    TarnHandler::doTakeArenaReward()
        ->SetSuccessAction(Bound(this, [this, isInit] { OnRewarded(isInit); }))
        ->SetFailureAction({this, &ArenaPanel::OnRequestFailed});
  else
    RequestArenaRanking();
}
void ArenaPanel::OnRewarded(bool isInit) {
  if (Store().GetRewardDataCount() > 0)
    GlobalPopupManager::Inst()
        ->ShowPopup(m_ArenaRewardPopupPrefab)
        ->SetHidePopupAction({this, &ArenaPanel::RequestArenaRanking});
  else if (isInit)
    RequestArenaRanking();
  else
    UpdateUI();
}
// Outside the time when a ranking is shown there is nothing to ask for, so the panel is drawn at
// once.
void ArenaPanel::RequestArenaRanking() {
  if (Season().IsShowRanking())
    RequestRanking(TarnHandler::doArenaRanking());
  else
    UpdateUI();
}

}  // namespace Tarn
