// What a battle has brought, and the way back.
#include <algorithm>
#include <memory>
#include <optional>

#include "account/AccountDataStore.h"
#include "battle/CharacterBase.h"
#include "battle/GameHandler.h"
#include "battle/Projectile.h"
#include "battle/SkillEffect.h"
#include "battle/scene/GameResultArguments.h"
#include "battle/scene/GameStatData.h"
#include "battle/scene/PreGameHandler.h"
#include "data/GameRules.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/character/GrowthLookup.h"
#include "data/types/Tag.h"
#include "data/world/StageTables.h"
#include "engine/Time.h"
#include "explore/AutoExplorationManager.h"
#include "framework/GameObjectPool.h"
#include "records/TarnClientData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnRewardData.h"
#include "server/ArenaSocket.h"
#include "server/BattleRequests.h"
#include "server/QXRequest.h"
#include "shell/BaseOperatorUnit.h"
#include "ui/InputBlocker.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

using enum EP_CATEGORY;

// ----- the course -----

Routine PreGameHandler::BattleResultProcess(double showGameResultTime) {
  // The counts must be in the store before RunQuestClientDataUpdate starts, and the routine goes
  // on only once its callback has run.
  CountQuests();
  // The flag lives on the heap because the callback holds its own pointer to it: should ClearGame
  // stop this routine first, the callback still writes to valid memory.
  auto isSent = std::make_shared<bool>(false);
  Store().RunQuestClientDataUpdate(Bound(this, [isSent] { *isSent = true; }));
  while (!*isSent) co_await NextFrame();
  if (m_IsArenaRealBattle) {
    co_await WaitForArenaResultResponse();
  } else {
    co_await SendResult();
  }
  CheckReward();
  // Input is blocked only after SendResult has ended, since its retry popup needs clicks.
  // showGameResultTime is a moment on the clock of Time::Now(), not a length, so time spent on the
  // server counts towards the delay: with 105 given and the clock at 103, two seconds are left.
  InputBlocker::SetBlock(this);
  co_await WaitSeconds(showGameResultTime - Time::Now());
  InputBlocker::ResetBlock(this);
  ShowGameResult();
}

// What is counted depends on the kind of battle and partly on a win. Arena battles count nothing
// here, and a duel counts only as a battle fought, under PVP_ARENADUEL_BATTLE instead of its own
// category.
void PreGameHandler::CountQuests() {
  using enum DAILY_QUEST_OBJECTIVE;
  if (isArenaBattle()) return;
  if (isDuelBattle()) return UpdateDailyQuestAction(COUNT_USER_BATTLE, ToInt(PVP_ARENADUEL_BATTLE));
  if (m_GameResult == GameResult::Win) {
    if (isStageBattle()) UpdateQuestAction(QUEST_OBJECTIVE::CLEAR_STAGE, epData->value);
    if (isRaidBattle()) UpdateQuestAction(QUEST_OBJECTIVE::PVP_BASE_BATTLE, 0);
    if (isHeroBattle()) UpdateQuestAction(QUEST_OBJECTIVE::PVP_HERO_BATTLE, 0);
    if (epCategory() == STAGE_EXTRABOSS) UpdateQuestAction(QUEST_OBJECTIVE::CLEAR_EXTRABOSS, 0);
    // A won stage counts either as a boss, with target 0, or as a monster, with the stage's Grade
    // as the target, but not as both.
    if (isStageBattle() && m_IsBossBattle)
      UpdateDailyQuestAction(COUNT_BOSS_KILL, 0);
    else if (isStageBattle())
      UpdateDailyQuestAction(COUNT_MONSTER_KILL, stageData->Grade);
  }
  // From here on the result does not matter: a lost battle counts as fought too.
  UpdateDailyQuestAction(COUNT_USER_BATTLE, epData->category);
  if (isRaceBattle()) UpdateDailyQuestAction(COUNT_RACE_BATTLE, 0);
  // Hero battles leave with their counts made, but without touching the stored fatalSkillPoint or
  // raising the update flag.
  if (isHeroBattle()) return;
  Store().clientData->fatalSkillPoint = myFatalSkillPoint;
  Store().SetIsUpdateQuests(true);
}
void PreGameHandler::UpdateQuestAction(QUEST_OBJECTIVE objectiveType, int32_t objectiveTarget) {
  Store().UpdateSubQuestAction(objectiveType, objectiveTarget, 1);
}
// Mind the order: here the 1 goes before the target, in UpdateSubQuestAction after it. Both are
// integers, so a swap is easy to miss.
void PreGameHandler::UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE objectiveType,
                                            int32_t objectiveTarget) {
  Store().UpdateDailyQuestAction(objectiveType, 1, objectiveTarget);
}

// ----- the server -----

// Until the server takes it or the player gives up: not every battle can be fought again.
Routine PreGameHandler::SendResult() {
  do {
    // Cleared on each turn, so that a retry which succeeds wipes out the refusal before it and
    // m_IsResultRefused describes the last attempt alone.
    m_IsSendAgain = m_IsResultRefused = false;
    const auto request = DoBattleResult();
    if (!request) co_return;
    // The optional tells no failure from a failure with an empty text: an error of "" still sets
    // it and leads to the popup.
    const auto refusal = std::make_shared<std::optional<std::string>>();
    request->SetFailureAction(Free([refusal](const std::string& error) { *refusal = error; }));
    co_await request->WaitForResponse();
    m_IsResultRefused = request->state() == QXRequest::State::Failure;
    if (*refusal) co_await AskToSendAgain(**refusal);
  } while (m_IsSendAgain);
}
// The text is taken by value, so the coroutine owns it while suspended. m_IsSendAgain carries the
// answer: SendResult has cleared it and the OK button sets it, so a popup hidden in another way
// ends the loop.
Routine PreGameHandler::AskToSendAgain(std::string error) {
  const auto popups = SystemPopupManager::Inst();
  while (!popups->GetShowPopups().empty()) co_await NextFrame();  // that the town is raided
  const DialogText alert = UITextEnum::BATTLE_RESULT_RETRY_ALERT;
  co_await popups
      ->ShowTwoButtonPopup(error.empty() ? alert : Datatable::GetServerErrorText(error),
                           UITextEnum::BATTLE_RESULT_RETRY)
      ->SetHarmless()
      ->SetClickOKButtonAction(Bound(this, [this] { m_IsSendAgain = true; }))
      ->WaitForHide();
}

// The automatic exploration counts its battles, and ends when one is refused.
static Rec<QXRequest> Report(const Rec<QXRequest>& request, bool isWin) {
  // IsPlaying is asked when the answer comes, not when the request is made, as the exploration may
  // have ended meanwhile. The request must not be null, for the actions are set on it directly.
  return request
      ->SetSuccessAction(Free([isWin] {
        if (AutoExplorationManager::IsPlaying())
          AutoExplorationManager::Inst()->AddBattleCount(isWin);
      }))
      ->SetFailureAction([](const std::string&) {
        if (AutoExplorationManager::IsPlaying())
          AutoExplorationManager::Inst()->StopPlay(AutoExplorationStopReason::ServerError, 0);
      });
}

// None when there is nothing to tell.
Rec<QXRequest> PreGameHandler::DoBattleResult() {
  using namespace TarnHandler;
  const auto& ep = *epData;
  const int32_t deckCount = ep.maximumHeroCount();
  // hpPercent is used as a fraction: a boss left with 0.25 of its life gives a loss of 0.75.
  // Without a boss both values are 0.
  const float bossLoss = bossObj ? 1 - bossObj->hpPercent() : 0;
  const int64_t bossDamage = bossObj ? bossObj->totalDamage() : 0;
  const int32_t serverResult = GetServerResult(m_GameResult);
  switch (ep.Category()) {
    case PVP_BASE_BATTLE:
      if (!isRaidTimeOver)
        return Report(doResultBaseRaid(ep.idSearch, ep.epNum, bossLoss, DECK_TYPE::BASE_RAID,
                                       gameFormationIds, deckCount),
                      m_GameResult == GameResult::Win);
      // A raid that ran out of time sends no request, so the callback of Report cannot count it;
      // the lost battle is added right here instead.
      if (AutoExplorationManager::IsPlaying())
        AutoExplorationManager::Inst()->AddBattleCount(false);
      return {};
    case PVP_BASE_REVENGE:
      if (isRaidTimeOver) return {};
      return doResultRevengeRaid(bossLoss, DECK_TYPE::BASE_RAID, gameFormationIds, deckCount);
    case PVP_HERO_BATTLE:
    case PVP_HERO_REVENGE:
      return DoPvpHeroResult();
    case RACE_BATTLE:
      // Counted as won whatever m_GameResult says; the server gets racePoint rather than a result.
      return Report(doResultRaceBattle(ep.idSearch, ep.epNum, racePoint), true);
    case PVP_ARENA_BATTLE:
      return doResultArenaBot(serverResult);
    case STAGE_WORLDBOSS:
      return doResultWorldBoss(ep.idSearch, ep.epNum, bossDamage, gameFormationIds, damageLogs,
                               DECK_TYPE::WORLDBOSS, gameFormationIds, deckCount);
    case GUILD_BATTLE:
      return doResultGuildBattle(ep.gid, ep.value, bossDamage, DECK_TYPE::GUILD_BATTLE,
                                 gameFormationIds, deckCount);
    case PVP_DUEL_BATTLE:
      return doDuelResult(serverResult, damageLog, damagePureLog, DECK_TYPE::DUEL, gameFormationIds,
                          deckCount);
    case STAGE_SUBDUE:
      return doSubdueResult(ep.idSearch, ep.epNum, bossObj->CurHP, bossObj->MaxHP);
    default:
      return DoStageResult();
  }
}

Rec<QXRequest> PreGameHandler::DoStageResult() {
  const auto& ep = *epData;
  // BATTLE_10 needs both conditions: a boss battle whose maximumSupportHeroCount() is 0 still goes
  // out as BATTLE_5.
  const auto deckType = m_IsBossBattle && ep.maximumSupportHeroCount() > 0 ? DECK_TYPE::BATTLE_10
                                                                           : DECK_TYPE::BATTLE_5;
  const int32_t deckCount = ep.maximumHeroCount();
  const bool isWin = m_GameResult == GameResult::Win;
  // Stars and the deck list go with a win alone. Any result but Win takes the failure request, not
  // just Lose.
  return Report(isWin ? TarnHandler::doSuccBattleEp(ep.idSearch, ep.epNum, stageStar,
                                                    Util::GetDeckList(gameFormationIds), deckType,
                                                    gameFormationIds, deckCount)
                      : TarnHandler::doFailBattleEp(ep.idSearch, ep.epNum, deckType,
                                                    gameFormationIds, deckCount),
                isWin);
}

Rec<QXRequest> PreGameHandler::DoPvpHeroResult() {
  Store().LastPvpDataRequest = 0;  // the log that the lobby knows lacks this battle
  const auto& ep = *epData;
  const bool isWin = m_GameResult == GameResult::Win;
  const int32_t deckCount = ep.maximumHeroCount();
  // A revenge names the log entry that it answers. It sends no list of the fallen and does not
  // pass through Report.
  if (ep.Category() == PVP_HERO_REVENGE)
    return TarnHandler::doResultRevengePvpHero(ep.pvp->uidPvpHeroLog, isWin, damageLog,
                                               damagePureLog, Util::GetDeckList(gameFormationIds),
                                               DECK_TYPE::PVP, gameFormationIds, deckCount);
  std::map<int32_t, int32_t> heroDic, enemyDic;  // whether it has fallen
  for (const auto& unit : myGameFormCharObjs)
    if (unit) heroDic[unit->idData] = unit->isDead;
  // Summoned enemies join enemyCharacterObjs without an entry in enemyStatDatas, so the shorter
  // length keeps them out: with four heroes and two summons the loop ends after four.
  for (size_t i = 0; i < std::min(enemyStatDatas.size(), enemyCharacterObjs.size()); ++i)
    if (const auto& unit = enemyCharacterObjs[i]) enemyDic[unit->idData] = unit->isDead;
  return Report(
      TarnHandler::doResultPvpHero(ep.idSearch, ep.epNum, isWin, damageLog, damagePureLog, heroDic,
                                   enemyDic, DECK_TYPE::PVP, gameFormationIds, deckCount),
      isWin);
}

void PreGameHandler::CheckReward() {
  // Called after the exchange with the server, so the store is read as that left it. Rewards are
  // taken after every kind of battle, the next level and exp of heroes only after a stage that was
  // not lost.
  rewards = Store().GetRewardDataList();
  if (m_GameResult == GameResult::Lose || !isStageBattle()) return;
  for (const auto& stat : myStatDatas) {
    const auto unit = GetMyCharacter(stat->characterIndex);
    const auto hero = unit ? Store().GetHeroData(unit->idData) : nullptr;
    if (hero)
      stat->SetNextData(hero->level, hero->exp,
                        Datatable::GetCharExpRate(CHARACTER_TYPE::HERO, hero->exp, hero->level));
  }
}

// ----- the result -----

void PreGameHandler::ShowGameResultByCharacter() {
  // Each side has a comparison of its own: with a result that is neither Win nor Lose, both are
  // told that they have not won.
  const auto pose = [](const Characters& side, bool isWin) {
    for (const auto& unit : side)
      if (unit) unit->WinGame(isWin);
  };
  pose(enemyCharacterObjs, m_GameResult == GameResult::Lose);
  pose(myCharacterObjs, m_GameResult == GameResult::Win);
}

void PreGameHandler::ShowGameResult() {
  m_GameState = GameState::Result;
  gameHandler->UpdateTimeScale();
  // These designated initializers must keep the order in which GameResultArguments declares its
  // fields; C++20 allows no other.
  auto args =
      Rec<GameResultArguments>::New(GameResultArguments{.epData = epData,
                                                        .result = m_GameResult,
                                                        .isRefused = m_IsResultRefused,
                                                        .isRaidTimeOver = isRaidTimeOver,
                                                        .stageStar = stageStar,
                                                        .racePoint = racePoint,
                                                        .oldGrade = oldGrade,
                                                        .rewards = rewards,
                                                        .heroDatas = gameHandler->heroDatas(),
                                                        .myStatDatas = myStatDatas,
                                                        .enemyStatDatas = enemyStatDatas,
                                                        .killDatas = killDatas});
  args->isOpponentGone = m_IsArenaRealBattle && TarnHandler::isArenaResultByDisconnected;
  if (bossObj) {
    args->bossName = bossObj->GetName();
    if (bossObj->charData) args->bossFaceImageName = bossObj->charData->FaceImage;
    args->bossHPPercent = bossObj->hpPercent();
    args->bossTotalDamage = bossObj->totalDamage();
    args->bossTotalDamagePercent = bossObj->GetTotalDamagePercent();
    // A record needs a result that was not refused and strictly more damage than before: against a
    // best of 5000, 5000 is no record and 5001 is.
    args->isWorldBossNewRecord =
        isWorldBossBattle() && !m_IsResultRefused && bossObj->totalDamage() > worldBossBestDamage;
  }
  BattleDisplay::Inst().ShowGameResult(args);
}

// ----- the way back -----

void PreGameHandler::ClearGame(bool restartBattle) {
  // Routines and invokes end before any object goes back, so none of them can wake up and touch a
  // unit that the pool already holds.
  m_GameState = GameState::Clear;
  StopAllRoutines();
  CancelAllInvokes();
  const auto give = [](const Ref<SceneObject>& object) {
    object->SetTag(Tag::Untagged);
    GameObjectPool::Push(object);
  };
  for (const auto& effect : FindAllInScene<SkillEffect>()) GameObjectPool::Push(effect->object());
  for (const auto& projectile : FindAllInScene<Projectile>())
    GameObjectPool::Push(projectile->object());
  // std::exchange empties the member before the first unit is given back, so code that runs
  // meanwhile finds no half-returned list.
  for (const auto& unit : std::exchange(enemyCharacterObjs, {}))
    if (unit) give(unit->object());
  for (const auto& unit : std::exchange(myCharacterObjs, {})) {
    if (!unit) continue;
    // CreateMyCharacter popped the ally mark from the pool on its own, and so it goes back on its
    // own. Left under the shadow it would turn up again with the next user of this unit's object.
    auto shadow = unit->object()->Child("Master/Node_Shadow");
    if (auto mark = shadow ? shadow->Child(NameOf(allyMarkPrefab)) : nullptr)
      GameObjectPool::Push(mark);
    give(unit->object());
  }
  myGameFormCharObjs.clear();
  // Must come after StopAllRoutines, which would otherwise end the new battle's routine as well.
  if (restartBattle)
    StartRoutine(DoStartGame());
  else
    ReturnPrevScene();
}

void PreGameHandler::ReturnPrevScene() {
  if (auto app = BaseOperatorUnit::instance()) app->LoadLevel_Async(app->prevSceneType(), false);
}

// ----- statistics -----

Rec<GameStatData> PreGameHandler::GetGameStatData(int32_t characterIndex) const {
  // Enemies carry the complement of their place: -1 is place 0, -3 is place 2. A number past the
  // end of the list gives null.
  const auto& side = characterIndex >= 0 ? myStatDatas : enemyStatDatas;
  const auto index = static_cast<size_t>(characterIndex >= 0 ? characterIndex : ~characterIndex);
  return index < side.size() ? side[index] : nullptr;
}

void PreGameHandler::UpdateGameStat(int32_t characterIndex, GameStatType type, int64_t addValue) {
  if (addValue < 1 || m_IsArenaRealBattle) return;
  const auto index = static_cast<size_t>(ToInt(type));
  if (auto stat = GetGameStatData(characterIndex); stat && index < stat->gameStats.size())
    stat->gameStats[index] += addValue;
}

// The type given is the first of four neighbouring GameStatType values, and the skill picks one of
// them, so the enum must keep them together. Skill 1 adds 1 to NormalSkillCount but 3 to any other
// type. Skills 3 to 9 share one column, at 3 for the counts and 2 for the rest; beyond that range
// nothing is counted.
void PreGameHandler::UpdateGameStat(int32_t characterIndex, GameStatType type, int32_t skillIndex,
                                    int64_t addValue) {
  constexpr int32_t kSkillMax = 10;
  if (skillIndex < 0 || skillIndex >= kSkillMax) return;
  // Normal, fatal and touch skills, and all others. The counts have an order of their own.
  constexpr int32_t kCountOffsets[] = {0, 1, 2, 3}, kOffsets[] = {0, 3, 1, 2};
  const auto& offsets = type == GameStatType::NormalSkillCount ? kCountOffsets : kOffsets;
  UpdateGameStat(characterIndex,
                 static_cast<GameStatType>(ToInt(type) + offsets[std::min(skillIndex, 3)]),
                 addValue);
}

std::pair<PreGameHandler::GameStatDatas, PreGameHandler::GameStatDatas>
PreGameHandler::GetAllGameStatDatas() const {
  // The lists are copied but their entries are shared, so later calls of UpdateGameStat show in
  // them.
  return {myStatDatas, enemyStatDatas};
}

}  // namespace Tarn
