/*
 * Runs the lobby: it listens to the world map and the panels, stacks the panels the player comes
 * back to, and then deals with notices and unfinished purchases. A touch on the map either opens a
 * panel or starts a search, and a finished search leads to the exploration panel. As panels are
 * shown, the map changes its area and background to match. LobbyMainPanel shows one difficulty at
 * a time on that map and offers the floors of a dungeon. The map may be absent, so each use tests
 * for it.
 */
#include "shell/LobbySceneHandler.h"

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/types/PopupAlias.h"
#include "data/types/PvpTypes.h"
#include "data/world/AreaLookup.h"
#include "data/world/AreaTables.h"
#include "data/world/DungeonLookup.h"
#include "engine/SceneData.h"
#include "framework/Logger.h"
#include "records/DeviceSaveManager.h"
#include "records/TarnAreaData.h"
#include "records/TarnEPData.h"
#include "records/TarnUserData.h"
#include "server/TarnHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/GameManager.h"
#include "shell/MainUI.h"
#include "shell/Purchases.h"
#include "shell/RellPlatformHandler.h"
#include "shell/SoundManager.h"
#include "shell/WorldMap.h"
#include "social/ChatManager.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

using Area = Row<Datatable::Search_Area>;

// ----- LobbySceneHandler -----

SCENE_DATA(LobbySceneHandler)

void LobbySceneHandler::OnFirstFrame() { StartRoutine(Begin()); }

void LobbySceneHandler::OnDestroyed() { LobbyHooks::HideAutoExploration(); }

// The saved area wins if it still has its cards, otherwise the current search is taken: with 12
// saved but without cards and 15 current, the result is 15. Empty when there is neither, or when
// the area is a daily dungeon.
Area LobbySceneHandler::GetLastWorldSearchArea() {
  const int32_t saved = DeviceSaveManager::Inst()->LoadWorldSearchID();
  const int32_t id = saved != 0 && Store().IsExistEps(saved) ? saved : Store().GetCurrentIDSearch();
  const Area area = id == 0 ? Area() : Datatable::dtSearch_Area[id];
  return area && area->DailyDungeonType == 0 ? area : Area();  // those have a screen of their own
}

// Falls back from the device's record to the user's. With neither, the result is empty; an id that
// isn't a daily dungeon throws, which the caller has to expect.
Area LobbySceneHandler::GetLastDailyDungeonSearchArea() {
  int32_t id = DeviceSaveManager::Inst()->LoadDailyDungeonSearchId();
  if (id == 0) id = Store().user->idDungeonSearchLast;
  if (id == 0) return {};
  auto area = Datatable::dtSearch_Area[id];
  if (!area || area->DailyDungeonType == 0) throw std::runtime_error("Area가 유효하지 않습니다.");
  return area;
}

Routine LobbySceneHandler::Begin() {
  if (auto map = WorldMap::Inst()) {
    map->clickEnterAreaItemAction.Add(this, &LobbySceneHandler::OnClickWorldMapEnterAreaItem);
    map->clickEnterAreaItemInfoAction.Add(this,
                                          &LobbySceneHandler::OnClickWorldMapEnterAreaItemInfo);
  }
  auto panels = PanelManager::inst();
  // Added before the first panel is pushed, so the map follows that one too.
  panels->willShowPanelAction.Add(this, &LobbySceneHandler::OnWillShowPanel);

  auto app = BaseOperatorUnit::instance();
  // Whoever arrives from the PreGame scene is taken to come from a battle; without an operator
  // unit there was none.
  const bool isFromBattle = app && app->prevSceneType() == PlaySceneType::PreGame;
  auto battle = InStageInfoType::Default;
  if (isFromBattle) {
    battle = static_cast<InStageInfoType>(DeviceSaveManager::Inst()->LoadInStageInfoData().Type);
    // Quest updates pause while the battle's panels are stacked, and are switched on again after
    // ShowBattlePanels.
    if (battle != InStageInfoType::Default) LobbyHooks::SetIsUpdateQuest(false);
  }
  if (auto area = GetLastWorldSearchArea()) {
    // OnWillShowPanel sets the area and the background but not the ocean, so its difficulty is set
    // here.
    if (auto map = WorldMap::Inst()) map->UpdateOcean(Datatable::GetAreaDifficulty(area->ID));
    panels->PushPanel(PanelType::ExplorationMain, false, {area->ID});
  }
  // Also when the exploration panel isn't there.
  if (!panels->currentPanelData()) panels->PushPanel(PanelType::LobbyMain);
  if (isFromBattle) {
    // These go on top of the exploration or the lobby, so going back from them leads there.
    ShowBattlePanels(battle);
    LobbyHooks::SetIsUpdateQuest(true);
  }
  if (!PanelManager::IsShowCurrentPanel(PanelType::ExplorationMain))
    SoundManager::PlayBGM(SoundBGM::ExplorationNormal, true, false);

  LobbyHooks::CheckTrigger(EVENT_TRIGGER::INITIAL);
  LobbyHooks::CheckAllTrigger();
  if (!ChatManager::Inst()->InitNotice) GameManager::Inst()->StartCheckNotice();

  // The wait for the cards holds up the rest of this routine as well, including the purchases at
  // its end.
  if (!TarnHandler::m_SawNotice && !RellPlatformHandler::NoticeList.empty()) {
    while (LobbyHooks::isDealingCards()) co_await NextFrame();
    // An automatic search would close it.
    if (!LobbyHooks::isTutorialPlaying() &&
        !PopupManager::GetPopupByAll(PopupAlias::AutoExploration))
      if (auto ui = FindInScene<MainUI>()) ui->ShowNoticePopup();
  }

  // Stands outside the branch above, so it runs with or without a notice.
  Purchases::Resume();
}

// Pushes the panels in the order in which the player would have opened them. Default adds none,
// which leaves what Begin has pushed.
void LobbySceneHandler::ShowBattlePanels(InStageInfoType type) {
  auto panels = PanelManager::inst();
  switch (type) {
    case InStageInfoType::HeroRevenge:
      panels->PushPanel(PanelType::PvpInfo, false, {PvpMainTabType::PvpDefenseLog});
      break;
    case InStageInfoType::Arena:
      panels->PushPanel(PanelType::Arena);
      break;
    case InStageInfoType::Duel:
      panels->PushPanel(PanelType::Duel);
      break;
    case InStageInfoType::DailyDungeon: {
      panels->PushPanel(PanelType::DailyDungeonHome);
      Area area;
      // The lookup throws for an area that is no daily dungeon. The area is then still empty and
      // the player stays on the daily dungeons' first panel.
      Guard("daily dungeon", [&] { area = GetLastDailyDungeonSearchArea(); });
      if (!area) break;
      panels->PushPanel(PanelType::DailyDungeonAreas, false,
                        {static_cast<DailyDungeonTypes>(area->DailyDungeonType)});
      panels->PushPanel(PanelType::DailyDungeonExploration, false, {area->ID});
      break;
    }
    default:
      break;
  }
}

// ----- the world map -----

void LobbySceneHandler::OnClickWorldMapEnterAreaItem(AreaEnterItemType type, int32_t idDungeon,
                                                     int32_t idSearch) {
  auto panels = PanelManager::inst();
  if (type == AreaEnterItemType::Duel) return panels->PushPanel(PanelType::Duel);
  if (type == AreaEnterItemType::Arena) return panels->PushPanel(PanelType::Arena);
  // Cards on the table mean that the area was entered before and can be opened again without a new
  // search.
  const bool hasCards = Store().IsExistEps(idSearch);
  // A dungeon with cards left that isn't cleared passes this line and is opened like any other
  // area below.
  if (type == AreaEnterItemType::Dungeon && (!hasCards || Store().IsClearDungeon(idSearch)))
    return ClickEnterDungeonItem(idDungeon);
  if (!hasCards) return ClickEnterAreaItem(idSearch);
  // The current search is reached by taking the top panel away; another area gets a panel of its
  // own.
  if (Store().IsCurrentIDSearch(idSearch))
    panels->PopPanel();
  else
    panels->PushPanel(PanelType::ExplorationMain, true, {idSearch});
}
void LobbySceneHandler::OnClickWorldMapEnterAreaItemInfo(int32_t idSearch) {
  PanelManager::inst()->PushPanel(PanelType::ExplorationMonsterInfo, false, {idSearch});
}

void LobbySceneHandler::MoveExplorationMain(int32_t idSearch, bool isLevelUp,
                                            bool isFeverReadyStart, bool isChangeFloor) {
  // The second value is the one OnWillShowPanel reads and hands to EnterArea. A push with just the
  // id, as in Begin, counts as false there.
  PanelManager::inst()->PushPanel(PanelType::ExplorationMain, true,
                                  {idSearch, true, isLevelUp, isFeverReadyStart, isChangeFloor});
}

static void Search(int32_t idSearch, bool isReset) {
  // The callback keeps nothing but the id, so it doesn't depend on the panel that started the
  // search. The floors are hidden before the exploration panel comes up.
  Store().DoSearchArea(idSearch, isReset, Free([idSearch](bool level, bool fever, bool floor) {
                         LobbyHooks::HideDungeonFloors();
                         LobbySceneHandler::MoveExplorationMain(idSearch, level, fever, floor);
                       }));
}

void LobbySceneHandler::ClickEnterAreaItem(int32_t idSearch) {
  // The cost is checked before the search is asked for; without enough, nothing is started.
  if (Store().CheckEnoughCostType(Datatable::GetAreaCostItemID(idSearch),
                                  Datatable::GetAreaCost(idSearch), true))
    Search(idSearch, false);
}

// There are three cases: no floor begun, so one is chosen; a floor with cards, which is opened as
// it is; and a floor without cards, where the player continues or starts over.
void LobbySceneHandler::ClickEnterDungeonItem(int32_t idDungeon) {
  // The token is checked when a floor is really entered, so looking through the list needs none.
  auto enter = [](int32_t idSearch, bool isReset) {
    if (Store().IsEnoughDungeonToken(1, true)) Search(idSearch, isReset);
  };
  auto area = Store().GetCurrentDungeonArea(idDungeon);
  if (!area)
    return LobbyHooks::ShowDungeonFloors(idDungeon, Free([=](int32_t id) { enter(id, false); }),
                                         {});
  const int32_t idSearch = area->idSearch;
  // No search is started here, so going back to a floor with cards needs no token.
  if (!area->eps.empty()) return MoveExplorationMain(idSearch, false, false, false);
  SystemPopupManager::Inst()
      ->ShowCheckSystemPopup(
          Datatable::GetUIText(UITextEnum::LOBBY_MAIN_DUNGEON_CONTINUE, area->nowFloor),
          UITextEnum::COMMON_DUNGEON_RESET)
      ->SetHarmless()
      ->SetOnClickOKButton(Free([=](bool isReset) {
        // With the box ticked, a floor is chosen and searched with a reset. Without it, the search
        // goes on at the area found above.
        if (isReset)
          LobbyHooks::ShowDungeonFloors(idDungeon, Free([=](int32_t id) { enter(id, true); }), {});
        else
          enter(idSearch, false);
      }));
}

// Called before a panel is shown. Panel types that aren't listed leave the map as it is.
void LobbySceneHandler::OnWillShowPanel(Rec<PanelData> panelData) {
  auto map = WorldMap::Inst();
  if (!map) return;
  const Args& values = panelData->panelValues;
  switch (panelData->type) {
    case PanelType::LobbyMain:
      map->ExitArea(false);
      map->SetStatic(false);
      map->SetBlur(WorldMapHandlerBlurType::None);
      break;
    case PanelType::ExplorationMain:
    case PanelType::ExplorationMonsterInfo: {
      // A panel without values gives the id 0, and if there is no such area the map stays
      // unchanged.
      const int32_t idSearch = values.empty() ? 0 : values[0].As<int32_t>();
      auto area = Datatable::dtSearch_Area[idSearch];
      // Daily dungeons have no place in this step: the map keeps the background their own panels
      // have set.
      if (!area || area->DailyDungeonType != 0) break;
      map->EnterArea(idSearch, values.size() > 1 && values[1].As<bool>(), true);
      map->SetWorldBackground(idSearch);
      break;
    }
    case PanelType::GameFormEdit: {
      // The type of the first value is tested before it is read, as this panel can be opened with
      // other values.
      if (values.size() < 2 || !values[0].Is<Rec<TarnEPData>>()) break;
      // The form editor takes the background of the contest it was opened for. Other categories
      // keep the one already there.
      switch (static_cast<EP_CATEGORY>(values[0].As<Rec<TarnEPData>>()->category)) {
        case EP_CATEGORY::PVP_HERO_BATTLE:
          map->SetWorldBackground(PanelType::PvpInfo);
          break;
        case EP_CATEGORY::STAGE_WORLDBOSS:
          map->SetWorldBackground(PanelType::WorldBoss);
          break;
        case EP_CATEGORY::RACE_BATTLE:
          map->SetWorldBackground(PanelType::RaceBattleRewards);
          break;
        default:
          break;
      }
      break;
    }
    case PanelType::Achievement:
      map->SetWorldBackground(PanelType::PvpInfo);
      break;
    case PanelType::PvpInfo:
    case PanelType::WorldBoss:
    case PanelType::DailyDungeonHome:
    case PanelType::DailyDungeonAreas:
    case PanelType::RaceBattleRewards:
      map->SetWorldBackground(panelData->type);
      break;
    default:
      break;
  }
}

// ----- LobbyMainPanel -----

void LobbyMainPanel::DifficultyButton::DescribeScene(SceneFields& s) {
  FIELDS(m_ButtonObject, m_NotiObject, m_SelectObject);
  UNDER(m_ButtonObject, *);
}
// The map has a place for the daily dungeons; the button is for displays that show a part of it.
SCENE_DATA(LobbyMainPanel, FIELDS(m_DifficultyButtons, m_ShortcutParent),
           IN(m_ShortcutParent, dailyDungeonButton), OFF(m_ShortcutParent),
           BIND(m_DifficultyButtons[0].m_ButtonObject, OnClickNormalMode),
           BIND(m_DifficultyButtons[1].m_ButtonObject, OnClickHardMode),
           BIND(dailyDungeonButton, OnDailyDungeonShortcutClick),
           HUD(NickName, Energy, Gold, Crystal, Ether, ChatButton, FoldGroupButton, HotTimeButton,
               EquipmentButton, AchievementButton, HeroButton, CoreButton, DailyQuest, WebEvent,
               WebEventSpecial, ShopButton, GuildButton),
           LABEL(dailyDungeonButton, DailyDungeon),
           LABEL(m_DifficultyButtons[0].m_ButtonObject, LOBBY_MAIN_NORMAL),
           LABEL(m_DifficultyButtons[1].m_ButtonObject, LOBBY_MAIN_HARD),
           EXPLAINED_AS(m_DifficultyButtons[0].m_ButtonObject, "Where everybody begins."),
           EXPLAINED_AS(m_DifficultyButtons[1].m_ButtonObject,
                        "The same areas: stronger enemies, better finds."))

void LobbyMainPanel::OnEnabled() {
  // Listens just while the panel is enabled. OnDisabled has to name the same method, or the panel
  // would go on being called.
  Store().updateBuffEventDelegate.Add(this, &LobbyMainPanel::UpdateData);
}
void LobbyMainPanel::OnDisabled() {
  Store().updateBuffEventDelegate.Remove(this, &LobbyMainPanel::UpdateData);
}
void LobbyMainPanel::UpdateData() {
  if (auto map = WorldMap::Inst()) map->UpdateAreaData(m_Difficulty);
}

// The values are the difficulty, the dungeon reset and the move to the arena, and each may be left
// out. Since 0 is a real difficulty, -1 stands for none given: without values, a current search in
// difficulty 1 gives 1, and no search gives 0.
void LobbyMainPanel::Show(const Args& values) {
  const int32_t difficulty = values.empty() ? -1 : values[0].As<int32_t>();
  const bool isDungeonReset = values.size() > 1 && values[1].As<bool>();
  const bool isMoveArena = values.size() > 2 && values[2].As<bool>();
  CompleteShowAnimation();

  const int32_t current = Store().GetCurrentIDSearch();
  m_Difficulty = difficulty >= 0 ? difficulty
                 : current != 0  ? Datatable::GetAreaDifficulty(current)
                                 : 0;
  UpdateDifficultyButtons();
  if (auto map = WorldMap::Inst()) {
    map->UpdateAreaData(m_Difficulty);
    // AfterUnlock runs as the callback of this check, so the floors don't come up before it is
    // done. It is bound to the panel, whose members it uses.
    map->CheckUnLockArea(m_Difficulty,
                         Bound(this, [=, this] { AfterUnlock(isDungeonReset, isMoveArena); }));
    map->SetEnterAreaItemActive(true);
  }
  // Whether the first Ether area is there decides for the button as a whole.
  dailyDungeonButton->SetActive(Store().IsExistArea(
      Datatable::GetDailyDungeonStartSearchID(ToInt(DailyDungeonTypes::Ether))));
}

void LobbyMainPanel::UpdateDifficultyButtons() {
  // Both buttons come and go together: without the hard mode there is nothing to choose.
  const bool isShown = Store().IsShowHardMode();
  for (int32_t i = 0; i < 2; ++i) {
    auto& button = m_DifficultyButtons.at(static_cast<size_t>(i));
    button.m_ButtonObject->SetActive(isShown);
    button.m_SelectObject->SetActive(i == m_Difficulty);
    // Just the difficulty that isn't shown can carry a mark. With 0 chosen, that is button 1, if
    // one of its areas could be unlocked.
    button.m_NotiObject->SetActive(i != m_Difficulty &&
                                   Datatable::IsExistPossibleUnlockSearchArea(i));
  }
}

void LobbyMainPanel::ChangeDifficulty(int32_t difficulty) {
  // Touching the chosen button again does nothing, so the unlock check isn't repeated.
  if (m_Difficulty == difficulty) return;
  m_Difficulty = difficulty;
  if (auto map = WorldMap::Inst()) {
    map->UpdateAreaData(m_Difficulty);
    // The callback is empty, so a change of difficulty doesn't bring up the floors as Show can.
    map->CheckUnLockArea(m_Difficulty, {});
    map->SetEnterAreaItemActive(true);
  }
  for (int32_t i = 0; i < 2; ++i) {
    auto& button = m_DifficultyButtons.at(static_cast<size_t>(i));
    button.m_SelectObject->SetActive(i == m_Difficulty);
    // Both marks go out here and are worked out again at the next Show.
    button.m_NotiObject->SetActive(false);
  }
}

// A reset goes first and needs none of the later conditions. When its list is closed, this panel
// is taken away too.
void LobbyMainPanel::AfterUnlock(bool isDungeonReset, bool isMoveArena) {
  if (isDungeonReset)
    return ShowFloors(Bound(this, [this] {
      if (!panelManager()->isHidingPanel()) panelManager()->PopPanel();  // he may go elsewhere
    }));
  // The floors offer themselves just on the way forward, inside a dungeon and not on the way to
  // the arena. The floor must also be a boss floor whose target is cleared.
  if (direction() != Direction::Forward || isMoveArena || !Store().IsCurrentDungeonSearch()) return;
  auto area = Store().GetAreaData(Store().GetCurrentIDSearch());
  if (area && area->isBossFloor() && area->isClearTarget()) ShowFloors({});
}

// The list belongs to the dungeon of the current search. The action runs when the list is hidden;
// an empty one leaves the panel where it is.
void LobbyMainPanel::ShowFloors(Action<> hidden) {
  LobbyHooks::ShowDungeonFloors(Datatable::GetIDDungeon(Store().GetCurrentIDSearch()),
                                {this, &LobbyMainPanel::EnterFloor}, std::move(hidden));
}
void LobbyMainPanel::EnterFloor(int32_t idSearch) {
  // The token is checked before the question, so a player without one isn't asked about a reset
  // that couldn't start.
  if (!Store().IsEnoughDungeonToken(1, true)) return;
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::LOBBY_MAIN_DUNGEON_RESET_ALERT)
      ->SetClickOKButtonAction(Free([idSearch] { Search(idSearch, true); }));
}

void LobbyMainPanel::OnDailyDungeonShortcutClick() {
  panelManager()->PushPanel(PanelType::DailyDungeonHome);
}

void LobbyMainPanel::Hide(const Args&) {
  auto map = WorldMap::Inst();
  const int32_t current = Store().GetCurrentIDSearch();
  // The player may have looked at the other difficulty. If the search is in 0 and the panel shows
  // 1, the ocean goes back to 0 before the panel beneath appears.
  if (direction() == Direction::Backward && current != 0) {
    const int32_t difficulty = Datatable::GetAreaDifficulty(current);
    if (map && difficulty != m_Difficulty) map->UpdateOcean(difficulty);
  }
  // Saved in the form that Show reads: the difficulty comes first, and the two missing values
  // count as false.
  if (direction() == Direction::Forward) SavePanelData({m_Difficulty});
  // Show and ChangeDifficulty switch these on, so they are switched off whichever way the panel is
  // left.
  if (map) map->SetEnterAreaItemActive(false);
  CompleteHideAnimation();
}

}  // namespace Tarn
