/*
 * Runs the search for an arena opponent, from the waiting screen to the loading of the battle.
 * Socket messages and the time limit don't act at once: they put a task on m_TaskList, and OnFrame
 * runs the first one. The task is either FoundUser, for a player, or AskForBot, whose answer goes
 * to SetBot. Both store the opponent in the arena record and meet in MovePreGame, which updates
 * the quests, and PlayEnd then plays the animation and loads the level. Cancelling or losing the
 * connection hides the popup on the way.
 */
#include "pvp/ArenaMatchingPopup.h"

#include "account/AccountDataStore.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/base_guild_pvp/ArenaTables.h"
#include "engine/Log.h"
#include "engine/SceneData.h"
#include "framework/Fields.h"
#include "framework/Json.h"
#include "pvp/Formation.h"
#include "records/AccountRecords.h"
#include "records/TarnArenaData.h"
#include "records/TarnClientData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "server/ArenaSocket.h"
#include "server/BattleRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shell/BaseOperatorUnit.h"
#include "shell/SoundManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ArenaMatchingPopup,
           FIELDS(m_AnimationItem, m_ProgressObject, m_CompleteObject, m_MyName, m_MyLevel,
                  m_MyElites, m_MySupports, m_NormalObject, m_BotObject, m_EnemyElites,
                  m_EnemySupports),
           IN(m_ProgressObject, m_MatchingTimeText, OnClickCancelMatching),
           IN(m_NormalObject, m_EnemyName, m_EnemyLevel), IN(m_BotObject, m_BotName),
           SET(m_MyElites, 5), SET(m_EnemyElites, 5), SET(m_MySupports, 5), SET(m_EnemySupports, 5),
           SET(m_AnimationItem.m_Animator.clips, {{"Popup_ArenaMaching", 2}}),
           LABEL(OnClickCancelMatching, COMMON_CANCEL),
           LABEL(m_CompleteObject, ARENA_COMPLETE_MATCHING),
           HEADING(m_MatchingTimeText, ARENA_NOW_MATCHING), HEADING(m_MyLevel, COMMON_LV),
           HEADING(m_EnemyLevel, COMMON_LV))

static size_t EliteCount() { return static_cast<size_t>(Datatable::settingData->MaxEliteHeroNum); }
static size_t SupportCount() {
  return static_cast<size_t>(Datatable::settingData->MaxArenaSupportHeroNum);
}

// Takes the handlers off before adding them, so calling it twice with true still leaves one of
// each.
void ArenaMatchingPopup::Listen(bool isOn) {
  TarnHandler::onReceiveSocketMessageDelegate.Remove(this, &ArenaMatchingPopup::OnMatchingArena);
  TarnHandler::onDisconnectedSocketDelegate.Remove(this, &ArenaMatchingPopup::OnDisconnectedSocket);
  if (!isOn) return;
  TarnHandler::onReceiveSocketMessageDelegate.Add(this, &ArenaMatchingPopup::OnMatchingArena);
  TarnHandler::onDisconnectedSocketDelegate.Add(this, &ArenaMatchingPopup::OnDisconnectedSocket);
}
void ArenaMatchingPopup::Show(const Args& values) {
  Listen(true);
  Super::Show(values);
  ShowPopup();
  CompleteShowAnimation();
}
void ArenaMatchingPopup::Hide(const Args& values) {
  Listen(false);
  m_ShowMatchingTime.Stop();
  // A task left here would act for a popup that is gone.
  m_TaskList.clear();
  CompleteHideAnimation();
}
Ref<ArenaMatchingPopup> ArenaMatchingPopup::SetOnDisconnectMatchingSuccess(Action<> action) {
  m_OnDisconnectMatchingSuccess = std::move(action);
  return this;
}

void ArenaMatchingPopup::OnClickCancelMatching() {
  // Hiding comes first because Hide takes the handlers off; otherwise closing the socket would be
  // reported to the player as a lost connection.
  HideNoArgument();
  TarnHandler::CloseArenaSocket();
}
// The back button cancels only while no player has been found. The answer is false in either case,
// as cancelling does the hiding itself.
bool ArenaMatchingPopup::WillHidePopupByBackButtonManager() {
  if (!m_IsMatchingComplete) OnClickCancelMatching();
  return false;
}

void ArenaMatchingPopup::ShowPopup() {
  m_MatchingStartTime = TarnHandler::serverTime();
  SetTimeText(0);
  m_ShowMatchingTime.Stop();
  m_ShowMatchingTime = StartRoutine(ShowMatchingTime());
  // Both flags are cleared before UpdateObjects, which would otherwise show the opponent of the
  // last search.
  m_IsMatchingComplete = false;
  Store().arena->isBot = false;
  m_TaskList.clear();
  SetMyDeck();
  ClearEnemyDeck();
  m_AnimationItem->object()->SetActive(true);
  UpdateObjects();
}

void ArenaMatchingPopup::SetTimeText(int64_t matchingTime) {
  m_MatchingTimeText->SetText(std::to_string(matchingTime));
}
Routine ArenaMatchingPopup::ShowMatchingTime() {
  for (;;) {
    co_await WaitRealSeconds(1);
    // Server time is in milliseconds: a start at 10000 and a present of 13500 show 3.
    const int64_t seconds = (TarnHandler::serverTime() - m_MatchingStartTime) / 1000;
    SetTimeText(seconds);
    // The limit itself still counts as waiting: with a limit of 10 the bot is asked for at 11. The
    // call is queued because AskForBot stops this very routine.
    if (seconds > Datatable::settingData->ArenaMatchingLimitTime && !m_IsMatchingComplete)
      m_TaskList.push_back({this, &ArenaMatchingPopup::AskForBot});
  }
}

// ----- the opponent -----

void ArenaMatchingPopup::OnMatchingArena(const std::string& cmd, const Map& dic) {
  // The user's data is copied into the task, which runs in a later frame than this call.
  if (cmd == ArenaCmd::arenaUserInfo)
    m_TaskList.push_back(Bound(this, [this, info = dic.at("userInfo")] { FoundUser(info); }));
  else if (cmd == ArenaCmd::error)
    OnClickCancelMatching();
}
// Runs the oldest task and drops the others, so two outcomes of one frame can't both happen: if
// AskForBot was queued before FoundUser, the bot wins. The task is copied out first, because
// clearing the list destroys the original.
void ArenaMatchingPopup::OnFrame() {
  if (m_TaskList.empty()) return;
  const Action<> task = m_TaskList.front();
  m_TaskList.clear();
  task();
}

void ArenaMatchingPopup::FoundUser(const Value& userInfo) {
  // Set before MovePreGame, whose UpdateObjects reads it; it also changes which text a lost
  // connection gets.
  m_IsMatchingComplete = true;
  m_ShowMatchingTime.Stop();
  auto& arena = *Store().arena;
  arena.isBot = false;
  ZU::Util::CastScalar(arena.uidUser, userInfo.AsMap().at("uidUser"));
  arena.epData->pvp->Replace(userInfo);
  MovePreGame();
}

void ArenaMatchingPopup::AskForBot() {
  m_ShowMatchingTime.Stop();
  // The handlers go before the socket, so this deliberate closing raises no message. No player can
  // be found from here on.
  Listen(false);
  TarnHandler::CloseArenaSocket();
  auto& bot = Store().user->arenaBot;
  // SetBot reads the key from this record, so it has to exist before the answer arrives.
  if (!bot) bot = Rec<ArenaBot>::New();
  TarnHandler::doRequestArenaBot()
      ->SetSuccessAction({this, &ArenaMatchingPopup::SetBot})
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        HideNoArgument();
        TarnHandler::DefaultRequestFailure(error);
      }));
}
void ArenaMatchingPopup::SetBot() {
  if (!isShow() || isHiding()) return;  // left meanwhile
  const auto row = Datatable::dtDummyArena[Store().user->arenaBot->dummyKey];
  if (!row) {
    LogWarning("there is no such arena bot");
    HideNoArgument();
    SystemPopupManager::Inst()->ShowOneButtonPopup(UITextEnum::ARENA_MATCHING_FAIL);
    return;
  }
  auto& arena = *Store().arena;
  arena.isBot = true;
  if (!arena.epData->pvp) arena.epData->pvp = Rec<TarnEPPVPData>::New();
  // The table holds the bot as JSON in the form a player's data has, so the same Replace reads
  // both.
  arena.epData->pvp->Replace(ZU::Util::JsonDecode(row->Data));
  MovePreGame();
}

void ArenaMatchingPopup::MovePreGame() {
  // Nothing leads back from here, so the battle begins whatever can be shown of the opponent.
  Guard("the arena's opponent", [this] { UpdateObjects(); });
  auto& store = Store();
  if (!store.clientData->arenaPlayedOnce) {
    store.clientData->arenaPlayedOnce = true;
    store.SetIsUpdateQuests(true);
  }
  store.UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_USER_BATTLE, 1,
                               ToInt(EP_CATEGORY::PVP_ARENA_BATTLE));
  // The animation waits for the quest update, hence the check in PlayEnd that the popup is still
  // there.
  store.RunQuestClientDataUpdate({this, &ArenaMatchingPopup::PlayEnd});
}
void ArenaMatchingPopup::PlayEnd() {
  if (!isShow() || isHiding()) return;  // left meanwhile
  m_TaskList.clear();
  m_AnimationItem->Play("Popup_ArenaMaching")
      ->SetOnCompleteAction(Bound(this, [this](Ref<QXEffectItem>) {
        HideNoArgument();
        SoundManager::StopBGM();
        BaseOperatorUnit::instance()->LoadLevel_Async(PlaySceneType::PreGame, true);
      }));
}

// ----- what is shown -----

void ArenaMatchingPopup::UpdateObjects() {
  m_ProgressObject->SetActive(!m_IsMatchingComplete);
  m_CompleteObject->SetActive(m_IsMatchingComplete);
  // A bot doesn't set m_IsMatchingComplete, so isBot has to be asked as well.
  if (m_IsMatchingComplete || Store().arena->isBot) SetEnemyDeck();
}

void ArenaMatchingPopup::SetMyDeck() {
  m_MyName->SetText(Store().user->nickname);
  m_MyLevel->SetText(std::to_string(Store().user->level));
  const auto team = Formation::LoadHeroes(GameFormBattleType::Arena);
  // Places beyond the end of the team get an empty record and are drawn as empty.
  const auto at = [](const auto& heroes, size_t i) {
    return i < heroes.size() ? heroes[i] : Rec<TarnHeroData>();
  };
  for (size_t i = 0; i < m_MyElites.size(); ++i) m_MyElites[i]->SetData(at(team.elite, i));
  for (size_t i = 0; i < m_MySupports.size(); ++i) {
    m_MySupports[i]->SetData(at(team.supports, i));
    // Has to follow SetData, which switches the support's place on again.
    if (i >= SupportCount()) m_MySupports[i]->object()->SetActive(false);
  }
}

void ArenaMatchingPopup::ClearEnemyDeck() {
  m_BotObject->SetActive(false);
  m_NormalObject->SetActive(false);
  for (const auto& view : m_EnemyElites) view->SetData({});
  for (size_t i = 0; i < m_EnemySupports.size(); ++i) {
    m_EnemySupports[i]->SetData({});
    if (i >= SupportCount()) m_EnemySupports[i]->object()->SetActive(false);
  }
}
void ArenaMatchingPopup::SetEnemyDeck() {
  const auto& arena = *Store().arena;
  const auto& enemy = *arena.epData->pvp;
  // The loop below touches only places that have a hero, so the others must be emptied first.
  ClearEnemyDeck();
  m_BotObject->SetActive(arena.isBot);
  m_NormalObject->SetActive(!arena.isBot);
  m_BotName->SetText(enemy.nickname);
  m_EnemyName->SetText(enemy.nickname);
  m_EnemyLevel->SetText(std::to_string(enemy.level));
  for (const auto& [id, hero] : enemy.hero) {
    // Elites and supports share one numbering: with five elites, index 5 is support 0. For a
    // smaller index the unsigned difference wraps to a huge number and fails the support check, so
    // an elite without a view ends in the warning, as does a negative index.
    const size_t index = static_cast<size_t>(hero->index), support = index - EliteCount();
    if (index < EliteCount() && index < m_EnemyElites.size())
      m_EnemyElites[index]->SetData(hero);
    else if (support < SupportCount() && support < m_EnemySupports.size())
      m_EnemySupports[support]->SetData(hero);
    else
      LogWarning("an opponent's hero has no place: " + std::to_string(hero->index));
  }
}

void ArenaMatchingPopup::OnDisconnectedSocket(bool isCalledByCloseSocket) {
  // Once a player is found, a result already received means that the opponent left, and an empty
  // one that the server did. Before that, the argument alone decides between the server's message
  // and a network failure.
  const bool isByServer =
      m_IsMatchingComplete ? TarnHandler::recvArenaResult.empty() : isCalledByCloseSocket;
  const UITextEnum text = isByServer             ? UITextEnum::COMMON_DISCONNECTED_SERVER
                          : m_IsMatchingComplete ? UITextEnum::BATTLE_ARENA_DISCONNECTED_ENEMY
                                                 : UITextEnum::COMMON_NETWORK_FAIL;
  SystemPopupManager::Inst()->ShowOneButtonPopup(text)->SetHidePopupAction(
      {this, &ArenaMatchingPopup::OnDisconnectedMatching});
  m_AnimationItem->Stop();
  HideNoArgument();
}

}  // namespace Tarn
