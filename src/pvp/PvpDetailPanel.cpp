/*
 * Runs the tabs of hero PvP and the editing of the defence. ShowPanel asks for the ranking, then
 * UpdateUI touches the current tab, and OnSelectTab shows and fills its page. Heroes are chosen in
 * m_SelectedHeroList, apart from the account's stored deck, and SaveDefenseDeck sends them on a
 * tab change, on the back key or before the season is renewed. When the countdown ends, the season
 * is asked for again and everything starts over at ShowPanel.
 */
#include "pvp/PvpDetailPanel.h"

#include <algorithm>
#include <map>

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/PvpLog.h"
#include "records/PvpSeasonInfo.h"
#include "records/TarnUserData.h"
#include "server/CompetitionRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "ui/HudManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The indices 3 and 4 count the entries of TABS from zero: the defence log carries the revenge
// badge and the defence deck is the one that can be locked. A new tab order has to be followed
// here and in PvpMainTabType.
SCENE_DATA(PvpDetailPanel,
           FIELDS(m_TabButtonGroup, m_TextRankCloseTime, m_RankingListHandler,
                  m_MyRankingInfoHandler, m_PvpRewardHandler, m_PvpHistoryHandler, m_PvpDeckHandler,
                  m_HeroListParent, m_HeroListPrefab, m_pvpGrayGroup, m_pvpCanvasGroup,
                  m_pvpButtons),
           IN(m_TabButtonGroup.m_TabItems[3], m_RevengeNoti),
           // The defence needs an open area.
           SET(m_pvpGrayGroup, 1), SET(m_pvpCanvasGroup, 1), SET(m_pvpButtons, 1),
           ON(m_pvpGrayGroup[0], m_TabButtonGroup.m_TabItems[4]),
           ON(m_pvpCanvasGroup[0], m_TabButtonGroup.m_TabItems[4]),
           ON(m_pvpButtons[0], m_TabButtonGroup.m_TabItems[4]),
           HUD(BackButton, Gold, Crystal, Ether),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::PVP_TITLE),
           TABS(m_TabButtonGroup, PVP_TAB_RANKING, COMMON_REWARD, PVP_TAB_ATTACK_LOG,
                PVP_TAB_DEFENSE_LOG, PVP_TAB_DEFENSE_DECK))

static bool IsOpen() { return Store().IsExistArea(Datatable::settingData->PvpDefenseEnableArea); }

void PvpDetailPanel::Show(const Args& values) {
  Store().currentContentType = CONTENT_TYPE::PVP;
  m_IsUpdateTry = false;
  Util::MakeItem(m_HeroListPrefab, m_HeroListParent, m_HeroList)->object()->SetAsLastSibling();
  // Hide removes both handlers again; otherwise a second showing would handle each touch twice,
  // and a hero would be added and taken out at once.
  m_HeroList->onClickHeroListItem.Add(this, &PvpDetailPanel::OnSelectItem);
  m_PvpDeckHandler->onClickSlot.Add(this, &PvpDetailPanel::OnClickPvpSlot);
  if (!values.empty() && !values[0].isNull()) m_CurrentTab = values[0].As<PvpMainTabType>();
  ShowPanel();
  CompleteShowAnimation();
}

void PvpDetailPanel::Hide(const Args&) {
  Store().currentContentType = CONTENT_TYPE::NONE;
  Store().pvpLog->updateDelegate();
  m_HeroList->onClickHeroListItem.Remove(this, &PvpDetailPanel::OnSelectItem);
  m_PvpDeckHandler->onClickSlot.Remove(this, &PvpDetailPanel::OnClickPvpSlot);
  m_HeroList->Close();
  // The hero list was closed, so the next visit to the defence has to open it again.
  m_isOpenedPvpDeck = false;
  CompleteHideAnimation();
}

bool PvpDetailPanel::OnCallByBackButtonManager() {
  Super::OnCallByBackButtonManager();
  // Hide doesn't send the deck, so leaving by the back key does it here.
  SaveDefenseDeck();
  return false;
}

void PvpDetailPanel::ShowPanel() {
  m_IsRankingMissing = false;
  // Without this the selection could still be empty, and the back key would send that as a changed
  // deck.
  LoadDeck();  // the back key may come before the answer
  // During the checking time the ranking isn't requested, and the tabs appear at once.
  if (Store().pvpSeasonInfo->IsOnPvpCheckingTime()) return UpdateUI();
  ShowPages({});
  m_TextRankCloseTime->object()->SetActive(false);
  TarnHandler::doRequestPvpHeroRanking()
      ->SetSuccessAction({this, &PvpDetailPanel::UpdateUI})
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        TarnHandler::DefaultRequestFailure(error);
        UpdateUI();
        // Set only after UpdateUI, which touches the current tab. If that is the ranking and the
        // flag were already true, OnSelectTab would call ShowPanel again, and a lasting failure
        // would repeat the request without end.
        m_IsRankingMissing = true;
      }));
}

void PvpDetailPanel::UpdateUI() {
  LoadDeck();
  m_TabButtonGroup->Init({this, &PvpDetailPanel::OnSelectTab})
      ->OnTouchTabButton(ToInt(m_CurrentTab));
  m_RevengeNoti->SetActive(Store().pvpLog->CheckRevengeNoti());
  UpdateLock();
  UpdateCloseTime();
}

void PvpDetailPanel::UpdateLock() {
  for (const auto& group : m_pvpGrayGroup) group->SetActive(!IsOpen());
  for (const auto& group : m_pvpCanvasGroup) group->SetAlpha(IsOpen() ? 1 : 0.5f);
  if (IsOpen()) return;
  for (const auto& button : m_pvpButtons) {
    // UpdateUI can run several times in one showing, so the old check is cleared before it is
    // added again.
    button->isCheckRunEnableFunc.Clear();
    button->isCheckRunEnableFunc.Add({this, &PvpDetailPanel::OnCheckButtonRunEnable});
  }
}
bool PvpDetailPanel::OnCheckButtonRunEnable() {
  // Asked anew at each touch, because the area may have been opened since the lock was drawn.
  if (IsOpen()) return true;
  GlobalSystemRewardMsgHandler::instance()->ShowMessage(
      UITextEnum::PVP_OPEN_CONDITION,
      Datatable::GetAreaName(Datatable::settingData->PvpDefenseEnableArea));
  return false;
}

// ----- the season -----

void PvpDetailPanel::UpdateCloseTime() {
  const auto& season = Store().pvpSeasonInfo;
  m_TextRankCloseTime->timeEndAction = {this, &PvpDetailPanel::OnEndTime};
  m_TextRankCloseTime->object()->SetActive(season->IsOnPvpSeason());
  if (season->IsEndSeason()) return OnEndTime();  // before the page was opened
  if (!season->IsOnPvpSeason()) return;
  // The same text serves two countdowns: to the end of the season, or to the end of the checking
  // time once that has begun.
  const bool isChecking = season->IsOnPvpCheckingTime();
  m_TextRankCloseTime->SetTextFormat(Datatable::GetUIText(
      isChecking ? UITextEnum::PVP_CHECK_TIME_LEFT : UITextEnum::COMMON_FORMAT_TIME_LEFT_1));
  m_TextRankCloseTime->SetServerEndTime(isChecking ? season->GetSeasonCheckingEndTime()
                                                   : season->endDate);
}

void PvpDetailPanel::OnEndTime() {
  // The exchange returns the former value, so only the first call starts a renewal. Further calls
  // do nothing until the flag is cleared by the renewal or by Show.
  if (!std::exchange(m_IsUpdateTry, true)) StartRoutine(RenewSeason());
}
Routine PvpDetailPanel::RenewSeason() {
  // An edited deck is sent and answered before the new season is asked for. Other tabs need no
  // such wait, since leaving the defence has already sent it.
  if (m_CurrentTab == PvpMainTabType::PvpDefenseDeck)
    if (const auto saving = SaveDefenseDeck()) co_await saving->WaitForResponse();
  StartRoutine(Store().pvpSeasonInfo->UpdateLobby(Bound(this, [this](bool) {
    // Without another season it isn't asked for again.
    m_IsUpdateTry = !Store().pvpSeasonInfo->IsOnPvpSeason();
    ShowPanel();
  })));
}

// ----- pages -----

void PvpDetailPanel::ShowPages(std::optional<PvpMainTabType> tab) {
  using enum PvpMainTabType;
  // An empty optional equals none of the tabs, so ShowPages({}) hides every page while the ranking
  // is on its way.
  m_RankingListHandler->object()->SetActive(tab == PvpRanking);
  m_MyRankingInfoHandler->object()->SetActive(tab == PvpRanking);
  m_PvpRewardHandler->object()->SetActive(tab == PvpReward);
  m_PvpHistoryHandler->object()->SetActive(tab == PvpAttackLog || tab == PvpDefenseLog);
  m_PvpDeckHandler->object()->SetActive(tab == PvpDefenseDeck);
  m_HeroList->object()->SetActive(tab == PvpDefenseDeck);
}

void PvpDetailPanel::OnSelectTab(int32_t tabIdx) {
  using enum PvpMainTabType;
  // m_CurrentTab is still the tab being left. This also runs when UpdateUI touches the defence
  // again; a freshly loaded deck then equals the stored one and nothing is sent.
  if (m_CurrentTab == PvpDefenseDeck) SaveDefenseDeck();
  m_CurrentTab = static_cast<PvpMainTabType>(tabIdx);
  ShowPages(m_CurrentTab);
  switch (m_CurrentTab) {
    case PvpRanking:
      // Touching the ranking tab after a failure tries again. ShowPanel clears the flag first, so
      // the way back here through UpdateUI fills the page.
      if (m_IsRankingMissing) return ShowPanel();
      m_RankingListHandler->InitData();
      m_MyRankingInfoHandler->SetData();
      break;
    case PvpReward:
      m_PvpRewardHandler->Init();
      break;
    case PvpAttackLog:
      m_PvpHistoryHandler->InitUI(true);
      break;
    case PvpDefenseLog:
      m_RevengeNoti->SetActive(false);
      m_PvpHistoryHandler->InitUI(false);
      break;
    case PvpDefenseDeck:
      // The hero list is opened once for each showing, on the first visit to this tab.
      if (!std::exchange(m_isOpenedPvpDeck, true)) m_HeroList->OpenPvpHeroList(HeroSelectMode::PVP);
      OnClickUseDeck(0);
      break;
  }
}

// ----- the defence -----

constexpr size_t kMost = 5;

// The index isn't used. Both ways of editing end here, so that the hero list and the slots show
// the same selection.
void PvpDetailPanel::OnClickUseDeck(int32_t) {
  m_HeroList->UpdateUI(m_SelectedHeroList);
  // With four heroes chosen this passes true, with five false.
  m_HeroList->ExpectHero(m_SelectedHeroList.size() < kMost);
  m_PvpDeckHandler->UpdateUI(m_SelectedHeroList);
}

bool PvpDetailPanel::RefusesToRemoveTheLast() const {
  if (m_SelectedHeroList.size() != 1) return false;
  SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::PVP_AT_LEAST_ONE_SLOT_LEFT);
  return true;
}

void PvpDetailPanel::OnSelectItem(Ref<HeroListItem> item) {
  if (!object()->ActiveInScene()) return;
  // A touch toggles the hero: with 11 and 12 chosen, touching 11 leaves 12. A sixth hero is
  // ignored.
  const auto found = std::ranges::find(m_SelectedHeroList, item->GetID());
  if (found != m_SelectedHeroList.end()) {
    if (RefusesToRemoveTheLast()) return;
    m_SelectedHeroList.erase(found);
  } else if (m_SelectedHeroList.size() < kMost) {
    m_SelectedHeroList.push_back(item->GetID());
  }
  OnClickUseDeck(0);
}
void PvpDetailPanel::OnClickPvpSlot(int32_t slotIdx) {
  // Slots past the chosen heroes are empty: with three heroes, a touch on slot 3 or 4 does
  // nothing. Removing one moves the later heroes up by a slot.
  if (slotIdx < 0 || slotIdx >= static_cast<int32_t>(m_SelectedHeroList.size())) return;
  if (RefusesToRemoveTheLast()) return;
  m_SelectedHeroList.erase(m_SelectedHeroList.begin() + slotIdx);
  OnClickUseDeck(0);
}

std::vector<int32_t> PvpDetailPanel::StoredDeck() {
  // The map sorts by slot number, which the comparison in SaveDefenseDeck relies on. Gaps close
  // up: heroes in slots 0 and 2 become elements 0 and 1.
  std::map<int32_t, int32_t> bySlot;
  for (const auto& [slot, idHero] : Store().user->pvpDeck) bySlot[slot] = idHero;
  std::vector<int32_t> deck;
  for (const auto& [slot, idHero] : bySlot) deck.push_back(idHero);
  return deck;
}
// A choice that was refused stays: it is sent again the next time.
void PvpDetailPanel::LoadDeck() {
  if (!m_IsDeckUnsaved) m_SelectedHeroList = StoredDeck();
}
Rec<QXRequest> PvpDetailPanel::SaveDefenseDeck() {
  // Order counts, so the same heroes in other slots are a change. The flag stays set until the
  // server accepts, which keeps LoadDeck from overwriting a refused choice.
  m_IsDeckUnsaved = StoredDeck() != m_SelectedHeroList;
  if (!m_IsDeckUnsaved) return {};
  return TarnHandler::doSetPvpDeck(m_SelectedHeroList)->SetSuccessAction(Bound(this, [this] {
    m_IsDeckUnsaved = false;
  }));
}

}  // namespace Tarn
