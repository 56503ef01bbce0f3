/*
 * Runs the lobby's main menu: the buttons on the HUD, the folder of further entries, their badges
 * and the seasons behind them. OnFirstFrame connects the HUD once. OnEnabled subscribes to
 * changes, reads the present state and starts the season routines, and OnDisabled ends the
 * subscriptions. Badges are computed from the shared Store(), so an answer from the server changes
 * the data first and the update methods then read it. Buttons check whether their content is open,
 * and show a panel or popup or say what is missing. The small items at the end show the time left
 * in a season and the latest chat line.
 */
#include "shell/MainUI.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "account/EnergyController.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/GuildLookup.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "data/types/Constant.h"
#include "data/types/DeckTypes.h"
#include "data/types/GuildTypes.h"
#include "data/world/AreaLookup.h"
#include "engine/Input.h"
#include "engine/SceneData.h"
#include "records/GuildBattleData.h"
#include "records/PvpLog.h"
#include "records/PvpSeasonInfo.h"
#include "records/RaceBattleSeason.h"
#include "records/SeasonInfo.h"
#include "records/TarnClientData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/CompetitionRequests.h"
#include "server/QuestRequests.h"
#include "server/ServerTime.h"
#include "server/ShopRequests.h"
#include "server/TarnHandler.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/LobbySceneHandler.h"
#include "social/ChatManager.h"
#include "ui/BackButtonManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Tutorials can point at the menu's entries, too.
static void MarkEntries(SceneFields& s) {
  using enum HudType;
  // Each entry gets its own marker number, the base for HUD buttons plus the number of its type,
  // so a tutorial finds it like a button of the HUD.
  for (const auto& [entry, type] : std::initializer_list<std::pair<std::string, HudType>>{
           {"OnClickBtnPostList", MailBoxButton},
           {"OnClickBtnGameSetting", GameSettingButton},
           {"OnClickBtnNotice", NoticeButton},
           {"OnClickBtnInventory", InventoryButton},
           {"OnClickBtnPvpUI", PVPButton},
           {"OnRaceBattleButtonClick", RaceBattleButton},
           {"OnClickBtnDuel", DuelButton},
           {"OnClickBtnWorldBoss", WorldBossButton},
           {"OnClickBtnGameFormSetting", GameFormSettingButton}})
    s.Set((entry + ".m_Markers").c_str(), List{Constant::Marker_HudButton + ToInt(type)});
}
// The entries are named after the methods they call and lie under m_ObjectFolderButtons, so one
// SetActive shows or hides the whole folder. It starts switched off, and losing the selection
// calls OnFolderDeselect.
SCENE_DATA(
    MainUI,
    FIELDS(m_NoticeMainPopupPrefab, m_PostListPopupPrefab, m_GameSettingPrefab,
           m_GameUICommunityPrefab, m_HotTimePopupPrefab, m_WorldBossBetaSeasonItemObjects,
           m_FolderNotiObjs, m_ObjectNoti, m_ObjectChatNoti, m_ObjectFolderButtons),
    IN(m_ObjectFolderButtons, m_GameFormSettingGrayScaleGroup, OnClickBtnPostList,
       OnClickBtnGuildAttack, OnClickBtnGameSetting, OnClickBtnNotice, OnClickBtnInventory,
       OnClickBtnPvpUI, OnRaceBattleButtonClick, OnClickBtnDuel, OnClickBtnWorldBoss,
       OnClickBtnArena, OnClickBtnGameFormSetting),
    IN(OnClickBtnPostList, m_ObjectPostNoti), IN(OnClickBtnPvpUI, m_ObjectPvpNoti),
    IN(OnRaceBattleButtonClick, raceBattleButtonBadge),
    IN(OnClickBtnWorldBoss, m_WorldBossBetaSeasonItemObjects, m_ObjectWorldBossNotis),
    SET(m_WorldBossBetaSeasonItemObjects, 1), LABEL(m_WorldBossBetaSeasonItemObjects, COMMON_BETA),
    SET(m_ObjectWorldBossNotis, 1), OFF(m_ObjectFolderButtons),
    TRIGGER(m_ObjectFolderButtons, Deselect, OnFolderDeselect),
    WITH(OnClickBtnGuildAttack, MainUIGuildBattleItem),
    WITH(OnClickBtnWorldBoss, MainUIWorldBossItem), LABEL(OnClickBtnArena, ARENA_TITLE),
    LABEL(OnClickBtnDuel, DUEL_TITLE), LABEL(OnClickBtnGameFormSetting, GAMEFORMSETTING_TITLE),
    LABEL(OnClickBtnGameSetting, SETTING_TITLE), LABEL(OnClickBtnGuildAttack, GUILD_ENEMY_TITLE),
    LABEL(OnClickBtnInventory, INVENTORY_TITLE), LABEL(OnClickBtnNotice, LOBBY_MAIN_NOTICE),
    LABEL(OnClickBtnPostList, POST_TITLE), LABEL(OnClickBtnPvpUI, PVP_TITLE),
    LABEL(OnClickBtnWorldBoss, WORLD_BOSS_TITLE), LABEL(OnRaceBattleButtonClick, RaceBattle),
    EXPLAINED_AS(OnClickBtnPostList, "Gifts and what you have won wait here until you take them."),
    EXPLAINED_AS(OnClickBtnGuildAttack, "The guilds that yours fights this season."),
    EXPLAINED_AS(OnClickBtnGameSetting, "Sound, notices, language, your account, and how to play."),
    EXPLAINED_AS(OnClickBtnNotice, "What is new in the game."),
    EXPLAINED_AS(OnClickBtnInventory, "All that you own, to use, sell or make things of."),
    EXPLAINED_AS(OnClickBtnPvpUI,
                 "Your fights with other players' heroes: ranking, rewards, defence."),
    EXPLAINED_AS(
        OnRaceBattleButtonClick,
        "What you have won with points of race battles. Those wait on the cards of the areas."),
    EXPLAINED_AS(OnClickBtnDuel, "Your heroes fight those of another player by themselves."),
    EXPLAINED_AS(OnClickBtnWorldBoss,
                 "Everybody fights this boss. Rewards go by the damage you do."),
    EXPLAINED_AS(OnClickBtnArena, "Fight other players here, with your best heroes."),
    EXPLAINED_AS(OnClickBtnGameFormSetting,
                 "Who fights together: put your teams together here, for later."),
    MarkEntries(s))
SCENE_DATA(MainUIGuildBattleItem, FIELDS(m_TimeTextLinker, m_GrayScaleGroup),
           ON(m_GrayScaleGroup, self), SET(m_TimeTextLinker.m_Gauge, nullptr))
SCENE_DATA(MainUIWorldBossItem, FIELDS(m_TimeTextLinker), SET(m_TimeTextLinker.m_Gauge, nullptr))
SCENE_DATA(ExternalMessageItem, FIELDS(m_TalkBoxObj, m_AnimationItem),
           IN(m_TalkBoxObj, m_TextMessge), SET(m_AnimationItem.m_Animator.clips, {{"Talk", 3}}))

// ----- coming and going -----

static void OnTouch(HudType type, Action<> action) {
  // An element without a button gets one. The action is added to those already there, so
  // connecting the same element twice would run it twice per touch.
  const auto element = HudManager::inst()->GetHudObject(type);
  const auto button = element->GetInChildren<QXButton>(true);
  (button ? button : element->Add<QXButton>())->clicked.Add(std::move(action));
}
// The three handlers are static, so a touch on a counter needs no MainUI object.
void MainUI::ConnectCounters() {
  OnTouch(HudType::Energy, &MainUI::OnClickBtnEnergy);
  OnTouch(HudType::Gold, &MainUI::OnClickBtnGold);
  OnTouch(HudType::Crystal, &MainUI::OnClickBtnCash);
}

void MainUI::OnFirstFrame() {
  ConnectCounters();
  const auto hud = HudManager::inst();
  // The badges move under the HUD's own buttons, so that they appear, move and hide together with
  // them.
  m_ObjectNoti->SetParent(hud->GetHudObject(HudType::FoldGroupButton));
  m_ObjectChatNoti->SetParent(hud->GetHudObject(HudType::ChatButton));
  OnTouch(HudType::ChatButton, {this, &MainUI::OnClickBtnChat});
  OnTouch(HudType::FoldGroupButton, {this, &MainUI::OnClickBtnFolder});
  OnTouch(HudType::HotTimeButton, {this, &MainUI::OnClickBtnHotTime});
  OnTouch(HudType::EquipmentButton, {this, &MainUI::OnEquipmentButtonClick});
  HideFolderBtns();
  // The subscriptions report only later changes, so the badges are filled once by hand from what
  // is already known.
  UpdateUserData(UserDataFlag::User | UserDataFlag::Area);
  UpdatePvpLogNoti();
}

void MainUI::OnEnabled() {
  // Each subscription here has its removal in OnDisabled. Without that, coming back would add it
  // again and a single change would be handled twice.
  TarnHandler::updateUserDelegate.Add(this, &MainUI::UpdateUserData);
  ChatManager::Inst()->guildNotiAction.Add(this, &MainUI::OnReceiveGuildNoti);
  Store().pvpLog->updateDelegate.Add(this, &MainUI::UpdatePvpLogNoti);
  CheckPvpDataRequest();
  m_ObjectChatNoti->SetActive(ChatManager::Inst()->IsOnGuildChatNotice());
  for (auto& o : m_WorldBossBetaSeasonItemObjects) o->SetActive(Datatable::isWorldBossBetaSeason());
  // PvP is brought up to date once per visit. Arena and duel get a routine that also follows the
  // change to their next season.
  StartRoutine(Store().pvpSeasonInfo->UpdateLobby({}));
  StartRoutine(KeepSeason(Store().arenaSeasonInfo));
  StartRoutine(KeepSeason(Store().duelSeasonInfo));
  CheckWorldBossInfo();
  UpdateRaceBattleButtonBadge();
  StartRoutine(Store().raceBattleSeason->RequestUpdateRaceBattleSeason(
      {this, &MainUI::UpdateRaceBattleButtonBadge}));
}
void MainUI::OnDisabled() {
  TarnHandler::updateUserDelegate.Remove(this, &MainUI::UpdateUserData);
  ChatManager::Inst()->guildNotiAction.Remove(this, &MainUI::OnReceiveGuildNoti);
  Store().pvpLog->updateDelegate.Remove(this, &MainUI::UpdatePvpLogNoti);
}

// ----- badges -----

void MainUI::UpdateUserData(UserDataFlag updateFlag) {
  // The flags are bits and can come together. With User | Area, the post and world boss badges and
  // the team entry are updated, while the race battle badge is left alone.
  auto has = [&](UserDataFlag f) { return (updateFlag & f) != UserDataFlag{}; };
  if (has(UserDataFlag::User)) {
    m_ObjectPostNoti->SetActive(Store().user->postCount > 0);
    for (auto& o : m_ObjectWorldBossNotis) o->SetActive(Store().user->WorldBossNotiCheck());
    UpdateMenuButtonBadge();
  }
  if (has(UserDataFlag::Area)) UpdateGameFormSettingGrayScale();
  if (has(UserDataFlag::RaceBattleSeason)) UpdateRaceBattleButtonBadge();
}
void MainUI::UpdatePvpLogNoti() {
  m_ObjectPvpNoti->SetActive(Store().pvpLog->CheckRevengeNoti());
  UpdateMenuButtonBadge();
}
void MainUI::UpdateRaceBattleButtonBadge() {
  raceBattleButtonBadge->SetActive(Store().raceBattleSeason->IsRewardEnable());
  UpdateMenuButtonBadge();
}
void MainUI::UpdateMenuButtonBadge() {
  // Post counts wherever its entry is. The other types count only if they are listed in
  // m_FolderNotiObjs and active on the HUD, so the folder doesn't point at something the player
  // can't find in it. With no post, no active race battle or world boss entry, and a revenge
  // waiting at an active PvP entry, the result is true.
  m_ObjectNoti->SetActive(
      Store().user->postCount > 0 ||
      std::any_of(m_FolderNotiObjs.begin(), m_FolderNotiObjs.end(), [](HudType type) {
        // This can be reached from a data update while there is no HUD, hence the check before the
        // type is looked up.
        if (!HudManager::inst() || !HudManager::inst()->IsActiveHudObject(type)) return false;
        switch (type) {
          case HudType::RaceBattleButton:
            return Store().raceBattleSeason->IsRewardEnable();
          case HudType::WorldBossButton:
            return Store().user->WorldBossNotiCheck();
          case HudType::PVPButton:
            return Store().pvpLog->CheckRevengeNoti();
          default:
            return false;
        }
      }));
}
void MainUI::UpdateGameFormSettingGrayScale() {
  // Grey means that the area which opens the team slots isn't there yet. OnClickBtnGameFormSetting
  // tests the same area, so look and answer agree.
  m_GameFormSettingGrayScaleGroup->SetActive(
      !Store().IsExistArea(Datatable::settingData->DeckSlotEnableArea));
}

// ----- the folder -----

void MainUI::OnClickBtnFolder() {
  if (m_ObjectFolderButtons->active()) return HideFolderBtns();
  m_ObjectFolderButtons->SetActive(true);
  // The folder must be selected to receive the Deselect that closes it on a touch elsewhere. The
  // back button is lent to it for as long as it is open.
  Input::Select(m_ObjectFolderButtons);
  if (auto back = BackButtonManager::Inst()) back->SetBackButtonCB({this, &MainUI::HideFolderBtns});
}
// May be called when the folder is closed already. It also gives the back button free, which would
// otherwise go on closing a hidden folder.
void MainUI::HideFolderBtns() {
  m_ObjectFolderButtons->SetActive(false);
  if (auto back = BackButtonManager::Inst()) back->SetBackButtonCB({});
}

void MainUI::OnFolderDeselect() {
  // The menu's own button closes it itself.
  const auto menu = HudManager::inst()->GetHudObject(HudType::FoldGroupButton);
  // No hit means a touch on empty space, which closes the folder. If a touch on the menu's button
  // closed it here as well, OnClickBtnFolder would find it hidden and open it again.
  if (const auto& hit = Input::Current().hit; !hit || !hit->IsChildOf(menu.get())) HideFolderBtns();
}

// ----- buttons -----

void MainUI::Open(PanelType panel) {
  HideFolderBtns();
  PanelManager::inst()->PushPanel(panel);
}
// Gives null when there is no popup manager, so a caller that goes on with the popup depends on
// one being there.
Ref<PopupUI> MainUI::ShowPopup(const std::string& name, const Args& values) {
  const auto popups = GlobalPopupManager::Inst();
  return popups ? popups->ShowPopupByName(name, values) : nullptr;
}

void MainUI::OnClickBtnEnergy() { EnergyController().Purchase(); }
void MainUI::OnClickBtnGold() { AccountHooks::OpenPurchase(PURCHASE_LINK::GOLD); }
void MainUI::OnClickBtnCash() { AccountHooks::OpenPurchase(PURCHASE_LINK::CASH); }
void MainUI::OnClickBtnChat() {
  // The badge isn't put out here: the popup receives an action for that as its argument.
  ShowPopup(m_GameUICommunityPrefab,
            {Action<>(this, [this] { m_ObjectChatNoti->SetActive(false); })});
}
void MainUI::OnClickBtnPostList() {
  HideFolderBtns();
  // The popup is opened by the answer and not by the touch, so it starts with the list just
  // received.
  TarnHandler::doRequestPostList()->SetSuccessAction(
      Bound(this, [this] { ShowPopup(m_PostListPopupPrefab)->SetPlayersOwn(); }));
}
void MainUI::OnClickBtnGameSetting() {
  HideFolderBtns();
  ShowPopup(m_GameSettingPrefab);
}
void MainUI::OnClickBtnNotice() {
  HideFolderBtns();
  ShowNoticePopup();
}
void MainUI::ShowNoticePopup() {
  ShowPopup(m_NoticeMainPopupPrefab);
  TarnHandler::m_SawNotice = true;
}
void MainUI::OnEquipmentButtonClick() { PanelManager::inst()->PushPanel(PanelType::Equipment); }
void MainUI::OnClickBtnHotTime() { ShowPopup(m_HotTimePopupPrefab); }

// The map shows how it opens, but one may come here first.
static bool IsArenaOpen() {
  return Store().clientData->isOpenArena || Store().IsPossibleUnlockArena();
}
static void SayWhenDuelsBegin() {
  std::string text = Datatable::GetUIText(UITextEnum::ARENA_NOT_SEASON);
  // Both times are in milliseconds. A wait of 90500 becomes 90 seconds. If the next start is
  // unknown or already past, the result isn't positive and the text has no time in it.
  const int64_t wait = Store().duelSeasonInfo->startDateNext - TarnHandler::serverTime();
  if (wait > 0)
    text += "\n" + Datatable::GetUIText(UITextEnum::ARENA_NEXT_TIME) + ": " +
            Util::GetFormattedTime(static_cast<int32_t>(wait / 1000), 20);
  AccountHooks::ShowMessage(text);
}
// Both share a place on the map: the season decides which one it is. Results are shown for longer.
void MainUI::OnClickBtnDuel() {
  if (!IsArenaOpen()) return OnClickBtnArena();  // says what to do first
  const auto& season = *Store().duelSeasonInfo;
  // Between the season and the next one the panel still opens while results are posted. Outside
  // both periods the player is told when duels begin.
  if (!season.IsOnSeason() && !season.IsBoardPostTime(false)) return SayWhenDuelsBegin();
  Open(PanelType::Duel);
}
void MainUI::OnClickBtnArena() {
  if (IsArenaOpen()) return Open(PanelType::Arena);
  AccountHooks::ShowMessage(
      Datatable::GetUIText(UITextEnum::LOBBY_MAIN_AREA_DISABLE_MODE,
                           Datatable::GetAreaName(Datatable::settingData->ArenaSearchIDForUnlock)));
}
void MainUI::OnClickBtnGameFormSetting() {
  const int32_t area = Datatable::settingData->DeckSlotEnableArea;
  if (Store().IsExistArea(area)) return Open(PanelType::GameFormSetting);
  AccountHooks::ShowMessage(
      Datatable::GetUIText(UITextEnum::PVP_OPEN_CONDITION, Datatable::GetAreaName(area)));
}

void MainUI::OnClickBtnGuildAttack() {
  HideFolderBtns();
  constexpr auto kTower = GUILD_BUILDING::BATTLE_TOWER;
  auto say = [](const std::string& text) { AccountHooks::ShowMessage(text); };
  // The checks go from the general to the particular: a guild, then the tower, then its placement.
  // Each returns with its own message, so the player hears the first thing that is missing.
  if (!Store().IsOnGuildMembership())
    return say(Datatable::GetUIText(UITextEnum::GUILD_NON_SIGNUP_MESSAGE));
  if (!Datatable::IsUnlockGuildBuilding(kTower)) {
    // The row may be missing from the table, and the message then names level 0.
    auto row = Datatable::dtGuildBuilding[kTower];
    const std::string level =
        Datatable::GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, row ? row->EnableHallLv : 0);
    return say(Datatable::GetUIText(UITextEnum::GUILD_BATTLE_LEVEL_LIMIT_MESSGE, level));
  }
  if (Store().guildBattleData->placement != 1)
    return say(Datatable::GetUIText(UITextEnum::BATTLE_TOWER_ORGANIZE_MSG));
  auto app = BaseOperatorUnit::instance();
  // Inside the guild's base the panel can open at once. Elsewhere the scene has to be loaded
  // first, and the wish is kept in isGuildBattleJoin, set before the loading starts so that it is
  // there when the base comes up.
  if (app->sceneType() == PlaySceneType::GuildBase) {
    PanelManager::inst()->PushPanel(PanelType::GuildBattle, false,
                                    {GuildBattleTabType::BattleJoin});
  } else {
    Store().isGuildBattleJoin = true;
    app->LoadLevel_Async(PlaySceneType::GuildBase, false);
  }
}

// ----- seasons -----

void MainUI::CheckPvpDataRequest() {
  // The setting is in seconds and the server's time in milliseconds: 300 becomes 300000. It is
  // widened before the multiplication, which could overflow in 32 bits.
  const int64_t since =
      Store().LastPvpDataRequest + int64_t{Datatable::settingData->PvpInfoRequestTime} * 1000;
  if (TarnHandler::serverTime() <= since) return;
  // The time is noted only on success, so after a failed request the next visit asks again without
  // waiting.
  TarnHandler::doRequestPvpHeroLog()->SetSuccessAction(
      [] { Store().LastPvpDataRequest = TarnHandler::serverTime(); });
}

// The next one may begin while the player stays. The table knows when.
Routine MainUI::KeepSeason(Rec<SeasonInfo> season) {
  // season is taken by value, because the routine goes on long after the call and must hold the
  // record itself.
  co_await season->UpdateLobby({});
  // After each update the record names the season after that, and the loop waits for it in turn.
  // It ends when idSeasonNext is 0. The delay puts the request a little after the start and not
  // right on it. The map may not be there, hence the test before its update.
  while (season->idSeasonNext != 0) {
    co_await TarnHandler::WaitForServerTime(season->startDateNext + kSeasonDelay);
    co_await season->UpdateLobby({});
    if (const auto map = FindInScene<LobbyMainPanel>()) map->UpdateData();  // which of them is on
  }
}

// What an answer leaves as it was isn't asked for again before the next visit.
void MainUI::CheckWorldBossInfo() {
  // A waiting CheckTime is stopped first, so repeated calls don't leave several of them behind.
  // Then one of three ways is taken: ask for the season that is due, ask for the reward, or wait
  // for the next date.
  StopRoutine("CheckTime");
  const auto season = Store().worldBossSeasonInfo;
  if (season->isStartNextSeason())
    TarnHandler::doWorldBossSeasonInfo()->SetSuccessAction(Bound(this, [this, season] {
      // The answer has moved the season on, so the decision is made anew from the new data. If it
      // hasn't, calling this again would send the same request at once, and then over and over.
      if (!season->isStartNextSeason()) return CheckWorldBossInfo();
      // No other season is known: the last one's reward waits all the same.
      if (season->idSeason == 0 || season->startDateNext > 0) return;
      // This request has no success action, unlike the one below, so the chain ends here until the
      // next visit.
      if (season->isEnableSeasonReward())
        TarnHandler::doWorldBossSeasonReward();
      else
        StartRoutine(CheckTime());
    }));
  else if (season->isEnableSeasonReward())
    TarnHandler::doWorldBossSeasonReward()->SetSuccessAction(Bound(this, [this, season] {
      // Goes on only when the reward is no longer open. If it still is, another check would ask
      // for it again straight away.
      if (!season->isEnableSeasonReward()) CheckWorldBossInfo();
    }));
  else
    StartRoutine(CheckTime());
}

// Waits for one date and ends. Up to the end of the season's calculation that is the date to wait
// for; later it is the start of the next season, if one is known. With neither, the routine simply
// finishes.
Routine MainUI::CheckTime() {
  auto season = Store().worldBossSeasonInfo;
  if (TarnHandler::serverTime() <= season->seasonCalcEndDate()) {
    co_await TarnHandler::WaitForServerTime(season->seasonCalcEndDate() + kSeasonDelay);
    // This stops the routine it is called from, by its name, so nothing that matters may follow
    // the call.
    CheckWorldBossInfo();
  } else if (season->startDateNext > 0) {
    co_await TarnHandler::WaitForServerTime(season->startDateNext + kSeasonDelay);
    TarnHandler::doWorldBossSeasonInfo()->SetSuccessAction(Bound(this, [this] {
      // The same condition as after the first request: only an answer that has changed the season
      // leads to another round.
      if (!Store().worldBossSeasonInfo->isStartNextSeason()) CheckWorldBossInfo();
    }));
  }
}

// ----- MainUIGuildBattleItem, MainUIWorldBossItem -----

void MainUIGuildBattleItem::UpdateUI() {
  // The time is shown only during a season and to members of a guild. The grey look also needs a
  // placement of 0, so a player without a guild sees neither.
  const bool isOn = Datatable::GetCurrentGBSeason() > 0 && Store().IsOnGuildMembership();
  m_TimeTextLinker->object()->SetActive(isOn);
  m_GrayScaleGroup->SetActive(isOn && Store().guildBattleData->placement == 0);
  if (!isOn) return;
  // When the time runs out this method runs again and reads the season anew, which hides the time
  // if no season follows.
  m_TimeTextLinker->timeEndAction = {this, &MainUIGuildBattleItem::UpdateUI};
  m_TimeTextLinker->SetServerEndTime(Datatable::GetCurrentGBSeasonEndTime());
}

void MainUIWorldBossItem::UpdateUI() {
  const auto& season = *Store().worldBossSeasonInfo;
  // The object is switched either way before the return, so a time left from an earlier season
  // doesn't stay visible. The end of the time leads back here, as with the guild battle.
  m_TimeTextLinker->object()->SetActive(season.isOnSeason());
  if (!season.isOnSeason()) return;
  m_TimeTextLinker->timeEndAction = {this, &MainUIWorldBossItem::UpdateUI};
  m_TimeTextLinker->SetServerEndTime(season.endDate);
}

// ----- ExternalMessageItem -----

void ExternalMessageItem::OnEnabled() {
  ChatManager::Inst()->responseMsgAction.Add(this, &ExternalMessageItem::OnResponseMessage);
  // The box starts empty and hidden, and the animator rests until a line arrives. This also clears
  // what was left if the item was disabled in the middle of a line.
  m_AnimationItem->animator()->SetEnabled(false);
  m_TextMessge->SetText("");
  m_TalkBoxObj->SetActive(false);
}
void ExternalMessageItem::OnDisabled() {
  ChatManager::Inst()->responseMsgAction.Remove(this, &ExternalMessageItem::OnResponseMessage);
}
void ExternalMessageItem::OnResponseMessage(Rec<ChatData> line) {
  // Other kinds of chat events come through the same action and aren't shown here.
  if (line->chatFunc != CHAT_FUNC::MESSAGE) return;
  const auto& data = *line->receiveData;
  // A line to all is shown as it is. In other chats the sender comes first: "hi" from Ann becomes
  // "Ann : hi".
  m_TextMessge->SetText(line->chatType == CHAT_TYPE::ALL ? data.msg
                                                         : data.GetNickname() + " : " + data.msg);
  m_TalkBoxObj->SetActive(true);
  // Enabled before Play, because the animator was switched off and wouldn't move. When the
  // animation is over, it is switched off again and the box disappears.
  m_AnimationItem->animator()->SetEnabled(true);
  m_AnimationItem->Play()->SetOnCompleteAction(Bound(this, [this](Ref<QXEffectItem>) {
    m_AnimationItem->animator()->SetEnabled(false);
    m_TalkBoxObj->SetActive(false);
  }));
}

}  // namespace Tarn
