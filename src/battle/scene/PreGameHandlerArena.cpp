// Battles against another player who plays at the same time.
#include "account/AccountHooks.h"
#include "battle/CharacterBase.h"
#include "battle/scene/ArenaBattleHandler.h"
#include "battle/scene/PreGameHandler.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "engine/Time.h"
#include "framework/Json.h"
#include "framework/SafeMath.h"
#include "records/TarnEPData.h"
#include "server/ArenaSocket.h"
#include "server/ServerTime.h"
#include "ui/SystemBasePopupManager.h"

namespace Tarn {

using ZU::Util::Truncate;

// Takes the three commands that matter to a running match and ignores them in other battles. A
// start fills in the server's times, battle info goes on to arenaBattleHandler, and a result only
// triggers the end; WaitForArenaResultResponse settles who has won.
void PreGameHandler::OnReceiveArenaSocketMessage(const std::string& cmd, const Map& dic) {
  if (!m_IsArenaRealBattle) return;
  if (cmd == ArenaCmd::arenaStart) {
    // A key that is missing leaves its time as it was. A start time that stays 0 keeps
    // PlayGameForArenaBattle waiting.
    const auto read = [&](const char* name, int64_t& time) {
      if (const auto value = dic.find(name); value != dic.end())
        ZU::Util::CastScalar(time, value->second);
    };
    read("startTime", m_ServerStartTime);
    read("finishTime", m_ServerEndTime);
    Display().SetArenaBattleStartTime(m_ServerStartTime);
  } else if (cmd == ArenaCmd::arenaBattleInfo) {
    arenaBattleHandler->SetReceiveArenaBattleInfo(dic);
  } else if (cmd == ArenaCmd::arenaResult) {
    // None is enough here: DecideResult passes it through for the arena. EndGame ignores the call
    // while the stage loads, so PlayGameForArenaBattle looks at the result again.
    EndGame(GameResult::None, 0);
  }
}

// While the stage loads there is no way back yet: the match finds out when it begins.
void PreGameHandler::OnDisconnectedSocket(bool isCalledByCloseSocket) {
  // The exchange comes last, so a notice that is skipped for one of the other reasons doesn't use
  // up the flag. After the first one that counts, further notices do nothing.
  if (!m_IsArenaRealBattle || m_GameState == GameState::GameLoad ||
      !TarnHandler::recvArenaResult.empty() || std::exchange(isReceivedDisconnectedSocket, true))
    return;
  // This goes past EndGame on purpose of the state alone: no result is worked out or sent, and the
  // popup's button leads straight back.
  StopGame();
  m_GameState = GameState::End;
  SuperOverlayPopupManager::Inst()
      ->ShowOneButtonPopup(isCalledByCloseSocket ? UITextEnum::COMMON_DISCONNECTED_SERVER
                                                 : UITextEnum::COMMON_NETWORK_FAIL)
      ->SetClickButtonAction({this, &PreGameHandler::ReturnPrevScene});
}

// Only makes the elites of both sides visible; they don't fight before PlayArenaGame. Supports
// stay inactive until they are placed.
void PreGameHandler::PlaceHeroes() {
  for (int32_t i = 0; i < enemyEliteCount; ++i) GetCharacter(false, i)->object()->SetActive(true);
  for (int32_t i = 0; i < m_MyEliteCount; ++i) GetCharacter(true, i)->object()->SetActive(true);
  PlayCameraControl();
}

void PreGameHandler::PlayArenaGame() {
  PlayGame();
  // Fewer elites than the card allows means a place is free for a support from the start.
  if (m_MyEliteCount < epData->maximumEliteHeroCount()) Display().ShowArenaSupportNoti(true);
  Display().HideArenaBattleStartPopup();
}

// The start popup tells when it is through.
Routine PreGameHandler::PlayGameForArenaBotBattle() {
  PlaceHeroes();
  Display().ShowArenaBattleStartOnce();
  while (m_GameState == GameState::Start) co_await NextFrame();
  // SetPlayGame moves the state to PlayBefore. Any other state means that the battle ended during
  // the popup, so it must not start any more.
  if (m_GameState != GameState::PlayBefore) co_return;
  // An end above 0 makes the battle run by its own clock instead of the server's time.
  m_GameEndTime = static_cast<float>(Datatable::settingData->ArenaBattleTime);
  PlayArenaGame();
}

// A server that says nothing more is given up, which the player reads.
static void LosePatience(double& end) {
  constexpr double kPatience = 60;
  // An end of 0 means that no deadline runs yet. First called at 100, this only sets 160; at 160
  // it closes the socket and sets 220, so it doesn't close it again on each frame.
  if (end > 0 && Time::RealNow() >= end) TarnHandler::CloseArenaSocket();
  if (Time::RealNow() >= end) end = Time::RealNow() + kPatience;
}

Routine PreGameHandler::PlayGameForArenaBattle() {
  // Either may have come while the stage was loading.
  if (!TarnHandler::recvArenaResult.empty()) {
    EndGame(GameResult::None, 0);
    co_return;
  }
  if (!TarnHandler::IsConnectedArenaSocket()) {
    OnDisconnectedSocket(TarnHandler::IsCalledByCloseArenaSocket());
    co_return;
  }
  // The handler is set up before the server hears that this side is ready, since battle info that
  // arrives goes to it.
  arenaBattleHandler->Init();
  TarnHandler::doArenaReady();
  PlaceHeroes();
  double patience = 0;
  // Both players begin at the same server time. Patience counts only while that time is unknown;
  // afterwards the clock ends the wait.
  while (m_ServerStartTime <= 0 || TarnHandler::serverTime() < m_ServerStartTime) {
    if (m_ServerStartTime <= 0) LosePatience(patience);
    co_await NextFrame();
    if (m_GameState > GameState::PlayBefore) co_return;  // the opponent has left
  }
  PlayArenaGame();
  // EndWait still needs updates, because events due before the finish time have yet to happen.
  while (m_GameState == GameState::Play || m_GameState == GameState::EndWait) {
    arenaBattleHandler->UpdateData();
    co_await NextFrame();
  }
  arenaBattleHandler->UpdateData();
}

// The server has the last word.
Routine PreGameHandler::WaitForArenaResultResponse() {
  const std::string& result = TarnHandler::recvArenaResult;
  if (result.empty()) {
    // Without a word from the server, this side reports its own count of living heroes first.
    m_GameResult = CheckArenaFinish();
    TarnHandler::doArenaFinish(m_GameResult == GameResult::Win    ? ArenaResult::Win
                               : m_GameResult == GameResult::Draw ? ArenaResult::Draw
                                                                  : ArenaResult::Lose);
  }
  // The result is a reference to recvArenaResult, so the loop sees the text as soon as it is
  // filled in.
  for (double patience = 0; result.empty(); co_await NextFrame()) LosePatience(patience);
  if (result == ArenaResult::Win) m_GameResult = GameResult::Win;
  if (result == ArenaResult::Lose) m_GameResult = GameResult::Lose;
  if (result == ArenaResult::Draw) m_GameResult = GameResult::Draw;
  if (TarnHandler::isArenaResultByDisconnected) Say(UITextEnum::BATTLE_ARENA_DISCONNECTED_ENEMY);
}

// The way back in a match between two players. It puts the return and the later death on the
// handler's timeline by server time, where the other overload waits by the local clock.
void PreGameHandler::ResurrectCharacter(CharacterBase& dead, float lifeTime,
                                        const ArenaBattleSplit& split) {
  arenaBattleHandler->RemoveDieCharacter(dead);
  const int32_t index = dead.characterIndexSelf;
  // While the index is listed, CheckSurvivors doesn't take the side for beaten.
  resurrectCharacterIndices.push_back(index);
  const Ref<CharacterBase> unit = &dead;
  if (dead.object()->active()) {
    dead.StopDisappear();
    dead.object()->SetActive(false);
  }
  dead.object()->SetActive(true);
  dead.ReadyResurrect();
  if (dead.gameCharType == GameCharacterType::MyCharacter) Display().HideArenaBattleEndPopup();

  // In milliseconds: a resultTime of 50000 and a lifeTime of 5 bring the hero back at 51000 and
  // let him die at 56000.
  const int64_t time = split.resultTime + ServerMillis(1), end = time + ServerMillis(lifeTime);
  const auto hp = Truncate<int64_t>(split.skillSplit->value);
  arenaBattleHandler->AddBattleData(
      time, unit,
      Bound(this,
            [this, unit, index, hp, end] {
              // The index goes first, even when the match is over, so that it can't stay listed.
              std::erase(resurrectCharacterIndices, index);
              if (m_GameState != GameState::Play && m_GameState != GameState::EndWait) return;
              // The life time is passed as 0 because the entry added next ends it at the server's
              // time.
              unit->Resurrect(hp, 0);
              arenaBattleHandler->AddBattleData(
                  end, unit, Bound(this, [this, unit] { arenaBattleHandler->ArenaDie(*unit); }),
                  true);
            }),
      false);
}

}  // namespace Tarn
