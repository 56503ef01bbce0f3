/*
 * Runs the panel as a chain of server requests: the season, the season reward, the rankings, then
 * the display. A step that isn't due goes straight to the next, and a failed request also leads
 * on, so the panel still opens. The season item's countdowns come back through
 * OnChangeSeasonState, which starts the chain again. isAlreadyUpdate holds off further reports
 * until a successful answer or the season item clears it.
 */
#include "pvp/WorldBossPanel.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "pvp/PvpPageTypes.h"
#include "pvp/WorldBossSubPageMain.h"
#include "pvp/WorldBossSubPageRanking.h"
#include "pvp/WorldBossSubPageReward.h"
#include "records/WorldBossRecords.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "shop/PurchasePanel.h"
#include "ui/HudManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Pages and tabs must stay in the same order, since OnClickTabButton uses one index for both.
SCENE_DATA(WorldBossPanel, FIELDS(m_SeasonInfoItem, m_TabButtonGroup, m_SubPages, m_EmptyObject),
           SET(m_SubPages, 3),
           KIND(m_SubPages, WorldBossSubPageMain, WorldBossSubPageRanking, WorldBossSubPageReward),
           HANDLERS(OnClickShopButton), HUD(BackButton, Gold, Crystal, Ether),
           LABEL(OnClickShopButton, LOBBY_MAIN_STORE),
           TABS(m_TabButtonGroup, WORLD_BOSS_TITLE, COMMON_RANKING, COMMON_REWARD))

static const WorldBossSeasonInfo& Season() {
  return *AccountDataStore::instance()->worldBossSeasonInfo;
}

void WorldBossPanel::Show(const Args&) {
  std::string title = Datatable::GetUIText(UITextEnum::WORLD_BOSS_TITLE);
  if (Datatable::isWorldBossBetaSeason())
    title += "(" + Datatable::GetUIText(UITextEnum::COMMON_BETA) + ")";
  if (const auto hud = HudManager::inst()) hud->SetTitle(title);
  // The empty state stands while the answers are awaited; CompleteShowAnimation comes only at the
  // end of the chain, in ShowPanel.
  SetEmptyObject();
  UpdateSeasonInfo();
}
void WorldBossPanel::Hide(const Args&) { CompleteHideAnimation(); }

void WorldBossPanel::SetEmptyObject() {
  m_SeasonInfoItem->SetEmpty();
  m_EmptyObject->SetActive(true);
  for (const auto& page : m_SubPages) page->object()->SetActive(false);
}

// ----- the season: its dates, the reward of the last one, the rankings -----

void WorldBossPanel::Then(const Rec<QXRequest>& request, void (WorldBossPanel::*next)()) {
  request
      ->SetSuccessAction(Bound(this,
                               [this, next] {
                                 // The server may still tell of the old season.
                                 const bool isSeason = next == &WorldBossPanel::TakeReward;
                                 // If the season answer still has the next season due, the flag
                                 // stays set, so that a countdown can't start the same request
                                 // over.
                                 if (!isSeason || !Season().isStartNextSeason())
                                   isAlreadyUpdate = false;
                                 (this->*next)();
                               }))
      ->SetFailureAction(Bound(this, [this, next](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error);
        (this->*next)();
        // Set after the step has run: AskRanking clears it, and ShowPanel would otherwise ask
        // again at once if the ranking tab is open. Only a failed ranking request, whose next step
        // is ShowPanel, makes it true.
        m_IsRankingMissing = next == &WorldBossPanel::ShowPanel;
      }));
}
void WorldBossPanel::UpdateSeasonInfo() {
  if (Season().isStartNextSeason())
    Then(TarnHandler::doWorldBossSeasonInfo(), &WorldBossPanel::TakeReward);
  else
    TakeReward();
}
void WorldBossPanel::TakeReward() {
  if (Season().isEnableSeasonReward())
    Then(TarnHandler::doWorldBossSeasonReward(), &WorldBossPanel::AskRanking);
  else
    AskRanking();
}
void WorldBossPanel::AskRanking() {
  m_IsRankingMissing = false;
  if (Season().isOverBoardPostDate())
    ShowPanel();
  else
    Then(TarnHandler::doWorldBossRanking(false), &WorldBossPanel::ShowPanel);
}
void WorldBossPanel::OnChangeSeasonState() {
  // The exchange sets the flag and tests its old value in one go: of two countdowns ending
  // together, the first asks and the second does nothing.
  if (!std::exchange(isAlreadyUpdate, true)) UpdateSeasonInfo();
}

void WorldBossPanel::ShowPanel() {
  ShowSeason();
  CompleteShowAnimation();
}
void WorldBossPanel::ShowSeason() {
  const auto season = Datatable::dtWorldBossSeason[Season().idSeason];
  // An unknown id leaves the items as they were, but ShowPanel still completes the show animation.
  if (!season) return LogWarning("invalid season id : " + std::to_string(Season().idSeason));
  m_WorldBoss = Datatable::dtWorldBoss[season->WorldBossID];
  if (!m_WorldBoss) return LogWarning("invalid worldboss id" + std::to_string(season->WorldBossID));

  // Negative while no tab has been chosen. The first showing then opens tab 0, and a later one
  // refills the tab in use.
  const int32_t tab = m_TabButtonGroup->SelectedIndex();
  if (tab < 0) m_TabButtonGroup->Init({this, &WorldBossPanel::OnClickTabButton});
  // Must be set before a tab is opened below, because OnClickTabButton returns at once while it is
  // false.
  m_IsEnableTouchSeason = !Season().isOverBoardPostDate();
  m_EmptyObject->SetActive(!m_IsEnableTouchSeason);
  if (!m_IsEnableTouchSeason)
    for (const auto& page : m_SubPages) page->object()->SetActive(false);
  else if (tab < 0)
    m_TabButtonGroup->OnTouchTabButton(0);
  else
    OnClickTabButton(tab);
  // Has to come before SetData, which may call this action straight away.
  m_SeasonInfoItem->SetChangeUpdateFlag({this, &WorldBossPanel::OnChangeAlreadyUpdateFlag});
  m_SeasonInfoItem->SetData(m_WorldBoss, {this, &WorldBossPanel::OnChangeSeasonState});
}

void WorldBossPanel::OnClickTabButton(int32_t index) {
  if (!m_IsEnableTouchSeason) return;
  for (size_t i = 0; i < m_SubPages.size(); ++i)
    m_SubPages[i]->object()->SetActive(static_cast<int32_t>(i) == index);
  m_SubPages.at(static_cast<size_t>(index))
      ->SetData(m_WorldBoss, {this, &WorldBossPanel::OnChangeSeasonState});
  // Opening the tab tries a refused ranking request again. AskRanking clears the flag first, so
  // the refill through ShowPanel doesn't loop.
  if (index == ToInt(WorldBossSubPageType::Ranking) && m_IsRankingMissing) AskRanking();
}
void WorldBossPanel::OnClickShopButton() { PurchasePanel::Show(PURCHASE_LINK::HONOR); }

}  // namespace Tarn
