/*
 * Runs the screen of one search area from Show to Hide. Show stores the area and starts
 * InitialPopupRoutine, which lays the cards through SetExplorationCards. Once they are drawn,
 * AfterCardDraw hands over to RunReveals, which plays quest, target and fever popups for one
 * reveal at a time. m_IsPlayingShowCards stays true from the start of the dealing until the reveal
 * of the new board is over, and other code can ask for it through LobbyHooks. Most helpers read
 * m_SearchId, so Show has to come first.
 */
#include "explore/ExplorationMainPanel.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/types/RewardTypeName.h"
#include "data/types/SoundTypes.h"
#include "data/types/SpecialItemID.h"
#include "data/types/StageTypes.h"
#include "data/world/AreaLookup.h"
#include "data/world/AreaTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "explore/AutoExplorationManager.h"
#include "explore/ChainTouchManager.h"
#include "explore/ExplorationButtonItem.h"
#include "explore/ExplorationFindExtraItem.h"
#include "explore/ExtraBossWidgets.h"
#include "explore/FeverWidgets.h"
#include "explore/SearchBuffMainItem.h"
#include "quests/ExplorationTargetInfoItem.h"
#include "quests/QuickQuestInfoHandler.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnRewardData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnUserData.h"
#include "shell/SoundManager.h"
#include "shell/WorldMap.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The fever boost popup isn't among these, because its text holds a count that is known only when
// it is shown.
static void TellWhatIsFound(SceneFields& s) {
  using enum UITextEnum;
  SET(m_FindMainQuestTargetPopupPrefab.m_TextEnum, LOBBY_MAIN_FINDED_MAINQUEST_TARGET);
  SET(m_FindExtraBossPopupPrefab.m_TextEnum, LOBBY_MAIN_FINDED_EXTRA_BOSS_EFFECT);
  SET(m_DungeonFloorMovePopupPrefab.m_TextEnum, LOBBY_MAIN_DUNGEON_MOVE_FLOOR);
}
SCENE_DATA(ExplorationMainPanel,
           FIELDS(m_ExplorationCards, m_ExplorationTargetInfo, m_QuickQuestInfo,
                  m_UpperLeftLayoutGroup, m_SearchBuffMainItem, m_FeverReadyEffect, m_FeverOnEffect,
                  m_DescText, m_ExplorationButton, m_AutoExplorationButtonObject,
                  m_AutoExplorationButtonGrayScale, m_FeverEffectObject,
                  m_ExplorationFeverButtonPrefab, m_ExplorationDungeonButtonPrefab,
                  m_FindMainQuestTargetPopupPrefab, m_FindExtraBossPopupPrefab,
                  m_DungeonFloorMovePopupPrefab, m_FeverStartPopupPrefab, m_FeverBoostPopupPrefab),
           IN(m_UpperLeftLayoutGroup, m_ExplorationFeverGauge, m_FindExtraItem, m_ExtraBossInfo),
           WITH(m_UpperLeftLayoutGroup, ColumnLayout),
           ON(m_AutoExplorationButtonGrayScale, m_AutoExplorationButtonObject),
           BIND(m_AutoExplorationButtonObject, OnClickAutoExplorationButton),
           WITH(m_FeverEffectObject, ParticleSystem), OFF(m_FeverEffectObject),
           HUD(NickName, Energy, DungeonToken, Gold, Crystal, Ether, Ethereum, ChatButton,
               WorldMapButton, FoldGroupButton, HotTimeButton, EquipmentButton, AchievementButton,
               HeroButton, CoreButton, DailyQuest, AssignButton, ShopButton),
           LABEL(m_ExplorationCards, "Found here. Each card can be played once:"),
           LABEL(m_AutoExplorationButtonObject, COMMON_AUTO),
           EXPLAINED_AS(m_AutoExplorationButtonObject,
                        "Searches by itself, as often as you say, and plays what it finds."),
           TellWhatIsFound(s), EXPLAINED(m_ExplorationFeverGauge, FeverGauge),
           EXPLAINED(m_FindExtraItem, FindExtraExploration))

static const bool isHookSet = [] {
  // Set while static objects are initialised; the bool exists only to run this. The panel is
  // looked up at each call, so the answer is false while another panel is shown.
  LobbyHooks::isDealingCards = [] {
    const auto panel = ExplorationMainPanel::Current();
    return panel && panel->isPlayingShowExplorationCardAnimation();
  };
  return true;
}();

// Can be null, even while a panel is open, so callers have to test it.
Ref<ExplorationMainPanel> ExplorationMainPanel::Current() {
  const auto panels = PanelManager::inst();
  const auto data = panels ? panels->currentPanelData() : nullptr;
  return data ? data->panel.As<ExplorationMainPanel>() : nullptr;
}

Row<Datatable::Search_Area> ExplorationMainPanel::SearchArea() const {
  return Datatable::dtSearch_Area[m_SearchId];
}
// Type 0 marks an ordinary area. The row is used without a test, so m_SearchId must be in the
// table.
bool ExplorationMainPanel::isDailyDungeon() const { return SearchArea()->DailyDungeonType != 0; }

// ----- its life -----

void ExplorationMainPanel::OnCreated() {
  Super::OnCreated();
  m_ExplorationCards->clickExplorationCardDelegate.Add(
      this, &ExplorationMainPanel::OnClickExplorationCard);
  m_ExplorationButton->clickButtonDelegate.Add(
      this, &ExplorationMainPanel::OnClickWorldExplorationButton);
  // These three stay bound for the panel's whole life, also while it is disabled, and are removed
  // in OnDestroyed. The buff event below is bound only while the panel is enabled.
  Store().subQuestLogs.updateDelegate.Add(this, &ExplorationMainPanel::UpdateSubQuestLog);
  Store().searchBuff.updateDelegate.Add(this, &ExplorationMainPanel::UpdateSearchBuff);
  Store().subQuests.updateDelegate.Add(this, &ExplorationMainPanel::UpdateSubQuest);
}
void ExplorationMainPanel::OnDestroyed() {
  const auto store = AccountDataStore::instance();
  // The store may be gone before the panel, and then there is nothing to unbind from.
  if (!store) return;
  store->subQuestLogs.updateDelegate.Remove(this, &ExplorationMainPanel::UpdateSubQuestLog);
  store->searchBuff.updateDelegate.Remove(this, &ExplorationMainPanel::UpdateSearchBuff);
  store->subQuests.updateDelegate.Remove(this, &ExplorationMainPanel::UpdateSubQuest);
}
void ExplorationMainPanel::OnEnabled() {
  Store().updateBuffEventDelegate.Add(this, &ExplorationMainPanel::SetExplorationButton);
  if (auto chain = ChainTouchManager::inst())
    chain->SetOnUpdateSubQuest({this, &ExplorationMainPanel::UpdateExplorationUI});
}
void ExplorationMainPanel::OnDisabled() {
  Store().updateBuffEventDelegate.Remove(this, &ExplorationMainPanel::SetExplorationButton);
  AutoExplorationManager::OnLeaveExplorationScreen();
}

void ExplorationMainPanel::Show(const Args& values) {
  // The flags count only when all five values are there; with a shorter list, such as the two
  // values Hide saves, each is false. In order from index 1 they mean animation, level-up and
  // fever start; index 4 only ends the show animation early.
  const auto flag = [&](size_t i) { return values.size() > 4 && values[i].As<bool>(); };
  m_SearchId = values.at(0).As<int32_t>();
  Store().idSearchCurrent = m_SearchId;
  m_OldSearchBuff = Store().searchBuff.Get(ToInt(SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE));
  if (isDailyDungeon())
    DeviceSaveManager::Inst()->SaveDailyDungeonSearchId(m_SearchId);
  else
    DeviceSaveManager::Inst()->SaveWorldSearchID(m_SearchId);
  // The level-up popup is awaited before InitialPopupRoutine completes the show animation, so it
  // must be completed here for the player to be able to close the popup.
  if (flag(2) || flag(4)) CompleteShowAnimation();
  if (auto hud = HudManager::inst()) {
    const int32_t type = SearchArea()->DailyDungeonType;
    hud->GetHudObject(HudType::Ether)->SetActive(type == DailyDungeonTypes::Ether);
    hud->GetHudObject(HudType::Ethereum)->SetActive(type == DailyDungeonTypes::Ethereum);
    hud->GetHudObject(HudType::Gold)->SetActive(type == DailyDungeonTypes::Gold);
    if (!isDailyDungeon()) {  // those show tokens of their own
      const bool isToken = SearchArea()->SearchCostItemID == SpecialItemID::DungeonToken;
      hud->GetHudObject(HudType::Energy)->SetActive(!isToken);
      hud->GetHudObject(HudType::DungeonToken)->SetActive(isToken);
    }
    hud->SetTitle(Datatable::GetAreaName(m_SearchId));
  }
  // The daily dungeons have neither a target of their own nor quests.
  m_ExplorationTargetInfo->object()->SetActive(!isDailyDungeon());
  m_QuickQuestInfo->object()->SetActive(!isDailyDungeon());
  m_SearchBuffMainItem->ShowSearchBuff(
      {SEARCH_BUFF_TYPE::SB_ELIXIR_TYPE, SEARCH_BUFF_TYPE::SB_SCROLL_TYPE}, true);
  UpdateAutoExplorationButton();
  StartRoutine(InitialPopupRoutine(true, flag(1), flag(2), flag(3)));
  AutoExplorationManager::OnShowExplorationScreen();
}

void ExplorationMainPanel::Hide(const Args& values) {
  m_ExplorationCards->Hide();
  // Nothing of this goes on behind another panel.
  KillTweens(this);
  m_FeverEffectObject->SetActive(false);
  // Drops the waiting reveal, so RunReveals ends after the one it is playing.
  m_NextReveal.reset();
  // With the cards hidden, the callback that leads to clearing this flag may not come.
  m_IsPlayingShowCards = false;
  SavePanelData({m_SearchId, false});
  CompleteHideAnimation();
}

// ----- filling the board -----

Routine ExplorationMainPanel::InitialPopupRoutine(bool isInit, bool isAnimation, bool isLevelUp,
                                                  bool isFeverReadyStart) {
  // Set before the level-up popup and not just when the cards move, so the hook already reports
  // dealing while that popup is open.
  m_IsPlayingShowCards = true;
  if (isLevelUp) {
    // Started as a routine of its own and polled, so that an error in the popup doesn't keep the
    // cards from being laid.
    const auto levelUp = StartRoutine(ShowLevelUpPopup());
    while (levelUp) co_await NextFrame();
  }
  const bool isLaid = Guard("exploration", [&] {
    if (isInit) return InitExplorationCards(isAnimation, isFeverReadyStart);
    m_ExplorationCards->ShowFeverStarAnimation();
    // After a search the board is always animated; isAnimation counts only for the first filling.
    SetExplorationCards(true, true, isFeverReadyStart);
  });
  // When laying the cards failed, no reveal may follow to clear the flag.
  if (!isLaid) m_IsPlayingShowCards = false;
  if (isInit) CompleteShowAnimation();  // or the screen would stay blocked
}

void ExplorationMainPanel::InitExplorationCards(bool isAnimation, bool isFeverReadyStart) {
  CheckInitExplorationEvent();
  SetExplorationCards(isAnimation, false, isFeverReadyStart);
  SetQuickQuestInfo();
}

void ExplorationMainPanel::SetExplorationCards(bool isAnimation, bool isAfterExploration,
                                               bool isFeverReadyStart) {
  CheckExplorationEvent();
  const Reveal reveal{isAnimation, isFeverReadyStart, isAfterExploration, true};
  // The callback comes when the cards are drawn. If the panel has been disabled by then, no reveal
  // is started, and the flag that RunReveals would have cleared is cleared at once.
  m_ExplorationCards->Show(m_SearchId, isAnimation, Bound(this, [this, reveal] {
                             if (ActiveAndEnabled())
                               AfterCardDraw(reveal);
                             else
                               m_IsPlayingShowCards = false;
                           }));
  m_FindExtraItem->SetData(m_SearchId);
  m_ExtraBossInfo->UpdateUI();
  SetDesc();
  UpdateFeverState();
  UpdateAutoExplorationButton();
  // With a fever just earned by the search, the fever button waits: AfterCardDrawRoutine updates
  // it at its end, after the popup has told the player.
  if (isAfterExploration && Store().GetRewardByType(RewardTypeName::FeverReady)) return;
  RebuildUpperLeftLayout();
  UpdateFeverButtonData();
}

// ----- when the cards lie there -----

void ExplorationMainPanel::AfterCardDraw(Reveal reveal) {
  // One reveal plays and at most one waits. A new board replaces the waiting one, while a reveal
  // of the same board is taken only if the place is free. So with board A waiting, a mere refresh
  // is dropped, but board B takes A's place.
  if (!m_Reveals)
    m_Reveals = StartRoutine(RunReveals(reveal));
  else if (!m_NextReveal || reveal.isNewBoard)
    m_NextReveal = reveal;
}

Routine ExplorationMainPanel::RunReveals(Reveal reveal) {
  co_await EndOfFrame();  // after some battles the lobby shows another panel at once
  while (true) {
    // Not as a part of this one: an error in it must not keep the next.
    const auto running = StartRoutine(AfterCardDrawRoutine(reveal));
    while (running) co_await NextFrame();
    // Only a new board's reveal ends the dealing; one that isn't for a new board leaves the flag
    // alone.
    if (reveal.isNewBoard) m_IsPlayingShowCards = false;
    if (!m_NextReveal) break;
    // The place is emptied before the next round, so another reveal can be queued while this one
    // plays.
    reveal = *std::exchange(m_NextReveal, {});
  }
}

Routine ExplorationMainPanel::AfterCardDrawRoutine(Reveal reveal) {
  const auto popups = GlobalPopupManager::Inst();
  // Comes first because completing a quest can bring the next one, and the target cards are asked
  // about only afterwards.
  co_await MainQuestRoutine();
  if (reveal.isAnimation) {
    // Both kinds of target share one popup, so it shows once even if both lie there. The extra
    // boss has its own and comes after it.
    if (m_ExplorationCards->HasMainQuestCard() || m_ExplorationCards->HasDungeonTargetCard()) {
      SoundManager::PlayEffect(SoundEffect::FindTarget);
      co_await popups->ShowPopup(m_FindMainQuestTargetPopupPrefab)->WaitForHide();
    }
    if (m_ExplorationCards->HasExtraBossTargetCard()) {
      SoundManager::PlayEffect(SoundEffect::FindTarget);
      co_await popups->ShowPopup(m_FindExtraBossPopupPrefab)->WaitForHide();
    }
  }
  // Fever is announced either for a reward in the store or because Show was told so. The reward is
  // looked up after the quest popups, as they may take a while.
  const auto reward = Store().GetRewardByType(RewardTypeName::FeverReady);
  const bool isFeverReady = reward || reveal.isFeverReadyStart;
  if (isFeverReady && reveal.isAnimation && m_ExplorationCards->IsExFever())
    co_await m_ExplorationCards->ShowExFeverStartEffect();
  m_ExplorationCards->ShowExFeverLoopEffect();
  if (isFeverReady) {
    SoundManager::PlayEffect(SoundEffect::FindTarget);
    if (Store().GetFeverState(m_SearchId) == FeverState::Active) {
      const auto& fever = Store().user->fever;
      // With a count of 12 and a saveCount of 10 the text says 2, or 3 right after a search.
      const int32_t count = fever.count - fever.saveCount + (reveal.isAfterExploration ? 1 : 0);
      const Args text{Datatable::GetUIText(UITextEnum::LOBBY_MAIN_FEVER_COUNT_PLUS, count)};
      co_await popups->ShowPopup(m_FeverBoostPopupPrefab, text)->WaitForHide();
    }
    // Taken out once it has been announced, or the next reveal would announce it again. A start
    // that came by the flag alone has no reward to remove.
    if (reward) Store().RemoveReward(reward);
  }
  // The marks on the cards wait until all popups are closed.
  ShowCardTargetAnimation(reveal.isAnimation);
  UpdateFeverButtonData();
}

}  // namespace Tarn
