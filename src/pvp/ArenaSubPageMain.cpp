/*
 * Shows the arena team, today's earnings and the start button, and leads from that button to a
 * match. The slots are built once; each time the page is enabled, the team and the daily counts
 * are read again and a routine starts that judges the button on every frame. A click checks the
 * season, the team and its heroes and sends the request, whose success starts the wait for the
 * socket. A join, an error, a lost connection or the timeout ends that wait, each through
 * ShowLoading(false).
 */
#include "pvp/ArenaSubPageMain.h"

#include "account/AccountDataStore.h"
#include "data/GameRules.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "engine/SceneData.h"
#include "framework/Fields.h"
#include "framework/Json.h"
#include "pvp/Formation.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "records/SeasonInfo.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "server/ArenaSocket.h"
#include "server/BattleRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shop/GlobalSystemRewardMsgHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InputBlocker.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ArenaSubPageMain,
           FIELDS(m_GameFormEditCharSlotParent, m_GameFormEditCharSlotPrefab,
                  m_DailyArenaCurrencyText, m_DailyGoldText, m_DailyRemainTimeText,
                  m_StartButtonGrayScaleGroup, m_ArenaMatchingPopup),
           BIND(m_StartButtonGrayScaleGroup, OnClickStartButton),
           LABEL(m_StartButtonGrayScaleGroup, BATTLE_TOWER_ATTACK_GAMEFORMEDIT),
           HEADING(m_GameFormEditCharSlotParent, GAMEFORMEDIT_NORMAL_TITLE),
           HEADING(m_DailyArenaCurrencyText, ITEM_TYPE_ARENA_CURRENCY),
           HEADING(m_DailyGoldText, "Gold today"))

static int32_t EliteCount() { return Datatable::settingData->MaxEliteHeroNum; }
static int32_t SupportCount() { return Datatable::settingData->MaxArenaSupportHeroNum; }

void ArenaSubPageMain::OnCreated() {
  const Action<int32_t> onClick{this, &ArenaSubPageMain::SelectFormMemberSlot};
  GameFormEditCharListItem::Add(m_Slots, m_GameFormEditCharSlotPrefab, m_GameFormEditCharSlotParent,
                                GetElitePlaceCount(), true, 0, onClick);
  // The support slots are numbered from EliteCount(), however many elite places were added above.
  // With 3 places and an EliteCount() of 5 the numbers would be 0, 1, 2, 5, 6 and so on.
  GameFormEditCharListItem::Add(m_Slots, m_GameFormEditCharSlotPrefab, m_GameFormEditCharSlotParent,
                                SupportCount(), false, EliteCount(), onClick);
  // When the countdown ends, the reset time has passed, so SetDailyReward shows 0 and counts down
  // to the next day.
  m_DailyRemainTimeText->timeEndAction = {this, &ArenaSubPageMain::SetDailyReward};
  m_DailyRemainTimeText->SetTextFormat(
      Datatable::GetUIText(UITextEnum::LOBBY_MAIN_EXTRA_BOSS_GRADE_RESET_TIME_FORMAT));
}
void ArenaSubPageMain::OnEnabled() {
  SetArenaFormation();
  SetDailyReward();
  StartRoutine(CheckTime());
}

// ----- the heroes -----

void ArenaSubPageMain::SelectFormMemberSlot(int32_t) {
  // The clicked index is not used, as the whole team is opened. The five values must keep the
  // order and types in which DeckSettingPanel::Show reads them.
  PanelManager::inst()->PushPanel(
      PanelType::DeckSetting, false,
      {GameFormBattleType::Arena, GameFormType::Arena, m_GameFormIndex, m_GameFormData, false});
}

void ArenaSubPageMain::SetArenaFormation() {
  const auto team = Formation::LoadTeam(GameFormBattleType::Arena);
  m_GameFormData = team.data;
  m_GameFormIndex = team.index;
  m_IsValidForm = Formation::HasElite(*team.data);
  // The condition accepts heroes that are not on a gather dispatch. The hero that comes back is
  // the one that keeps the team from starting; null means that all can go.
  m_UnusableHero = GameFormEditCharListItem::ShowTeam(
      m_Slots, team.heroes, [](auto&, const auto& hero) { return !hero->isGatherDispatch(); });
  UpdateStartButton();
}

void ArenaSubPageMain::UpdateStartButton() {
  // These are the conditions OnClickStartButton checks: the group is active as soon as one of them
  // fails.
  m_StartButtonGrayScaleGroup->SetActive(!Store().arenaSeasonInfo->IsOnSeason() ||
                                         !IsUsableHeroes() || !m_IsValidForm);
}
// The season can begin or end while the page stays open and nothing else here reacts to that, so
// the button is judged anew on every frame.
Routine ArenaSubPageMain::CheckTime() {
  for (;;) {
    UpdateStartButton();
    co_await NextFrame();
  }
}

// The counts in the user's record belong to the day that ends at arenaDailyNextResetTime. From
// then on they are out of date, so 0 takes their place: 300 of 900 reads "300 / 900" before the
// reset and "0 / 900" after it.
void ArenaSubPageMain::SetDailyReward() {
  const auto& user = *Store().user;
  const bool isToday = TarnHandler::serverTime() < user.arenaDailyNextResetTime;
  m_DailyRemainTimeText->SetServerEndTime(isToday ? user.arenaDailyNextResetTime
                                                  : Util::GetNextDayServerTime());
  const auto grade = Store().arenaSeasonInfo->GetMyGradeData();
  const auto show = [&](const Ref<QXText>& text, int32_t count, int32_t most) {
    text->SetText(ZU::Util::StringFormat("{0:N0} / {1:N0}", isToday ? count : 0, most));
  };
  // Without grade data both limits are shown as 0.
  show(m_DailyArenaCurrencyText, user.arenaDailyCurrencyCount, grade ? grade->DailyMaxCurrency : 0);
  show(m_DailyGoldText, user.arenaDailyGoldCount, grade ? grade->DailyMaxGold : 0);
}

// ----- the way into a battle -----

void ArenaSubPageMain::OnClickStartButton() {
  const auto say = [](UITextEnum text) {
    GlobalSystemRewardMsgHandler::instance()->ShowMessage(text);
  };
  if (!Store().arenaSeasonInfo->IsOnSeason()) return say(UITextEnum::ARENA_NOT_SEASON);
  if (!m_IsValidForm) return say(UITextEnum::ARENA_SELECT_ELITE_HERO_MSG);
  if (!IsUsableHeroes()) return Formation::TellUnusable(m_UnusableHero);
  Save();
  // Until the answer, only the connection of a match that was cancelled could end.
  TarnHandler::doMatchingArena(m_GameFormData->idHeroes, DECK_TYPE::ARENA,
                               EliteCount() + SupportCount())
      ->SetSuccessAction(Bound(this, [this] { ShowLoading(true); }));
}
// The answer has opened the arena's connection, but the room stays silent.
void ArenaSubPageMain::LeaveRoom() {
  // Reports first and closes afterwards: the report takes the disconnect handler away through
  // ShowLoading(false), so that closing cannot bring up a second message.
  OnDisconnectedSocket(false);
  TarnHandler::CloseArenaSocket();
}
void ArenaSubPageMain::Save() {
  InStageInfoData info;
  info.Type = ToInt(InStageInfoType::Arena);
  DeviceSaveManager::Inst()->SaveInStageData(ZU::Util::JsonEncode2(info));
}

// Undoes all that a wait has set up, then sets it up again if isShow is true. Calling it twice
// with true therefore leaves one handler in each delegate and one timeout, and an ending needs no
// more than a call with false.
void ArenaSubPageMain::ShowLoading(bool isShow) {
  auto& message = TarnHandler::onReceiveSocketMessageDelegate;
  auto& disconnected = TarnHandler::onDisconnectedSocketDelegate;
  message.Remove(this, &ArenaSubPageMain::OnMatchingArena);
  disconnected.Remove(this, &ArenaSubPageMain::OnDisconnectedSocket);
  InputBlocker::ResetBlock(this);
  CancelInvoke(&ArenaSubPageMain::LeaveRoom);
  if (!isShow) return;
  message.Add(this, &ArenaSubPageMain::OnMatchingArena);
  disconnected.Add(this, &ArenaSubPageMain::OnDisconnectedSocket);
  InputBlocker::SetBlock(this);
  constexpr double kPatience = 10;
  Invoke(&ArenaSubPageMain::LeaveRoom, kPatience);  // also while the page is drawn anew
}

// Other commands leave the wait and its timeout running.
void ArenaSubPageMain::OnMatchingArena(const std::string& cmd, const Map&) {
  if (cmd == ArenaCmd::arenaJoined) {
    GlobalPopupManager::Inst()
        ->ShowPopup(m_ArenaMatchingPopup)
        ->SetOnDisconnectMatchingSuccess(m_UpdatePanel);
    ShowLoading(false);
  } else if (cmd == ArenaCmd::error) {
    ShowLoading(false);
    // Comes after ShowLoading(false), which has removed the disconnect handler; the other way
    // round, this closing could be reported as a lost connection.
    TarnHandler::CloseArenaSocket();
  }
}
// The flag only picks the text. LeaveRoom passes false, so a silent room is told as a network
// failure.
void ArenaSubPageMain::OnDisconnectedSocket(bool isCalledByCloseSocket) {
  SystemPopupManager::Inst()->ShowOneButtonPopup(isCalledByCloseSocket
                                                     ? UITextEnum::COMMON_DISCONNECTED_SERVER
                                                     : UITextEnum::COMMON_NETWORK_FAIL);
  ShowLoading(false);
}

}  // namespace Tarn
