// When a battle ends, and how.
#include <algorithm>

#include "battle/CameraController.h"
#include "battle/CharacterBase.h"
#include "battle/GameHandler.h"
#include "battle/scene/ArenaBattleHandler.h"
#include "battle/scene/GameStatData.h"
#include "battle/scene/PreGameHandler.h"
#include "data/SettingData.h"
#include "data/types/PopupAlias.h"
#include "data/types/Tag.h"
#include "engine/Time.h"
#include "framework/GameObjectPool.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/WorldBossRecords.h"
#include "server/ServerTime.h"
#include "ui/SystemPopupManager.h"

namespace Tarn {

using enum EP_CATEGORY;
using enum GameCharacterType;

// ----- deaths -----

void PreGameHandler::CheckGameState(CharacterBase& dead) {
  if (m_GameState == GameState::Play) {
    if (isArenaBattle()) CheckArenaDeath(dead);
    // Kills and points are counted before CheckSurvivors, which may end the battle with this very
    // death.
    if (isRaceBattle()) CheckRaceDeath(dead);
    // Both players of a match decide when the server has passed the death on.
    if (!m_IsArenaRealBattle) CheckSurvivors(dead);
  }
  // The death of a summon can end a battle above, but it sets off no skills of others.
  if (dead.charType == CHARACTER_TYPE::SUMMON) return;
  // Goes over a copy of the list, so a skill that summons or removes somebody can't disturb the
  // loop.
  const auto tell = [this](GameCharacterType side, SKILL_CONDITION event) {
    for (const auto& unit : Characters(GetCharacterList(side)))
      if (unit) unit->UpdateConditionSkill(event);
  };
  tell(dead.colleagueType, SKILL_CONDITION::ALLY_DEAD);
  tell(dead.enemyType, SKILL_CONDITION::ENEMY_DEAD);
}

// Ends the battle when a side has nobody left who fights or is on the way back. The enemies are
// checked first, so if both sides are gone it is a win. The state is checked here as well, since
// this can be called without CheckGameState.
void PreGameHandler::CheckSurvivors(const CharacterBase& dead) {
  if (m_GameState != GameState::Play) return;
  const float delay = dead.GetDieAnimationClipLength();
  // Somebody on the way back fights on.
  const auto isReturning = [this](bool isMine) {
    // The sign of an index tells the side: own ones start at 0, enemies are below. An index of -2
    // therefore keeps only the enemies' side alive.
    return std::ranges::any_of(resurrectCharacterIndices,
                               [=](int32_t index) { return (index >= 0) == isMine; });
  };
  if (!IsFighting(EnemyCharacter) && !isReturning(false)) {
    // Stars belong to stage battles; -1 stands for none.
    stageStar = isStageBattle() ? 3 : -1;
    CheckEndGame(GameResult::Win, delay, false);
  } else if (!IsFighting(MyCharacter) && !isReturning(true)) {
    CheckEndGame(GameResult::Lose, delay, false);
  }
}

// Towers alone defend nothing.
bool PreGameHandler::IsFighting(GameCharacterType side) const {
  // Own towers count, enemy ones don't. Heroes who haven't entered yet are not dead and count as
  // well, so a side with waiting supports isn't beaten.
  return std::ranges::any_of(GetCharacterList(side), [&](const auto& unit) {
    return unit && !unit->isDead &&
           (side == MyCharacter || unit->charType != CHARACTER_TYPE::TOWER);
  });
}

// A dead hero leaves his place to a support. The own side gets a hint, and a popup once all its
// elites are dead and a support is left. A bot sends its support by itself after the death
// animation.
void PreGameHandler::CheckArenaDeath(const CharacterBase& dead) {
  const float delay = dead.GetDieAnimationClipLength();
  if (dead.IsMyHero()) {
    Display().ShowArenaSupportNoti(true);
    if (gameHandler->IsAllDeadEliteSlots() && gameHandler->GetCharacterIndexByArenaSupport(0) >= 0)
      Display().ShowArenaBattleEndPopup(delay);
  } else if (!m_IsArenaRealBattle && dead.IsEnemyHero()) {
    Invoke(&PreGameHandler::PlayGameEnemyArenaSupportCharacter, static_cast<double>(delay));
  }
}

// Adds up what a race battle is judged by: kills per idSubData and points. Deaths of other types
// change nothing.
void PreGameHandler::CheckRaceDeath(const CharacterBase& dead) {
  if (dead.charType != CHARACTER_TYPE::RACE_HERO) return;
  ++killDatas[dead.idSubData];
  racePoint += dead.GetRacePoint();
  Display().SetRacePoint(racePoint);
}

// ----- the end -----

void PreGameHandler::EndGameTimeOver() {
  // Losing is the default when time runs out. Raids pass None because DecideResult looks at the
  // boss's health, a bot battle goes by living heroes, and a duel is drawn.
  auto result = GameResult::Lose;
  if (isRaidBattle()) result = GameResult::None;
  if (isArenaBattle() && !m_IsArenaRealBattle) result = CheckArenaFinish();
  if (isDuelBattle()) result = GameResult::Draw;
  CheckEndGame(result, 0, true);
}

// Against another player the server has the last word, and what it has sent before still happens.
void PreGameHandler::CheckEndGame(GameResult result, float delay, bool isTimeOver) {
  // Battles without a second player end here at once. In a match, the result and delay that were
  // passed are dropped, and only the finish time is set.
  if (!m_IsArenaRealBattle) return EndGame(result, delay);
  // The first finish time stands; a later death or timeout doesn't move it.
  if (m_ServerFinishTime > 0) return;
  // EndWait keeps the loop in PlayGameForArenaBattle updating the handler until the end.
  m_GameState = GameState::EndWait;
  m_ServerFinishTime = isTimeOver ? m_ServerEndTime : arenaBattleHandler->GetResultTime();
}

void PreGameHandler::EndGame(GameResult result, float delay) {
  // A battle ends only once: after the first call the state is End, and further ones return here.
  if (m_GameState != GameState::Start && m_GameState != GameState::Play &&
      m_GameState != GameState::EndWait)
    return;
  // The pause popup would otherwise stay open over the result.
  if (m_IsPause)
    if (auto popup = PopupManager::GetPopupByAll(PopupAlias::GamePause))
      popup->HidePopupByBackButtonManager();
  m_GameResult = DecideResult(result);
  // Set before the units are stopped, so that CheckGameState no longer lets a death decide
  // anything.
  m_GameState = GameState::End;
  StopGame();

  // Totals become rates per second of battle: 9000 damage in 60 seconds gives 150. A battle that
  // ended at time 0 gets 0 instead of a division by it.
  const double seconds = static_cast<double>(m_GameTime);
  for (auto* side : {&enemyStatDatas, &myStatDatas})
    for (const auto& stat : *side) {
      const auto rate = [&](GameStatType total) {
        return seconds > 0
                   ? static_cast<int64_t>(static_cast<double>(stat->GetStat(total)) / seconds)
                   : 0;
      };
      stat->gameStats[ToInt(GameStatType::DPS)] = rate(GameStatType::Damage);
      stat->gameStats[ToInt(GameStatType::HPS)] = rate(GameStatType::Heal);
    }
  Invoke(&PreGameHandler::ShowGameResultByCharacter, static_cast<double>(delay));
  // A match with a finish time has already waited for it. Others get two seconds more: with a
  // delay of 1.5, the result is due after 3.5.
  const bool isDecidedLater = isArenaBattle() && m_ServerFinishTime > 0;
  StartRoutine(
      BattleResultProcess(Time::Now() + static_cast<double>(delay) + (isDecidedLater ? 0 : 2)));
}

// Turns the result the caller proposes into the one that counts. Some categories ignore the
// proposal and go by their own measure.
GameResult PreGameHandler::DecideResult(GameResult result) {
  using enum GameResult;
  switch (epCategory()) {
    case PVP_BASE_BATTLE:
    case PVP_BASE_REVENGE:
      // A raidStartTime of 0 means that no server limit applies. Once the limit has passed, the
      // raid is lost whatever the damage.
      isRaidTimeOver = epData->baseRaid->raidStartTime != 0 &&
                       TarnHandler::serverTime() >= epData->baseRaid->raidServerEndTime();
      // The boss must have lost at least the share RaidWinHP: a value of 0.3 wins at 70 percent
      // health or less.
      return !isRaidTimeOver && bossObj &&
                     bossObj->hpPercent() <= 1 - Datatable::settingData->RaidWinHP
                 ? Win
                 : Lose;
    case RACE_BATTLE:
    // Neither of these two is won or lost here, so even a beaten side yields None.
    case GUILD_BATTLE:
      return None;
    case PVP_ARENA_BATTLE:
      Display().HideArenaBattleStartPopup();
      Display().HideArenaBattleEndPopup();
      return result;
    case STAGE_WORLDBOSS:
      // Only the damage counts, no matter who is left standing.
      return bossObj && bossObj->totalDamage() >= worldBossData->minDamage() ? Win : Lose;
    case PVP_DUEL_BATTLE:
      return result == None ? Draw : result;
    default:
      return result == None ? Lose : result;
  }
}

// Compares the living heroes of both sides; summons and towers don't count, supports still waiting
// do. Two against one is a win, one against one a draw.
GameResult PreGameHandler::CheckArenaFinish() const {
  const auto count = [this](GameCharacterType side) {
    return std::ranges::count_if(GetCharacterList(side), [](const auto& unit) {
      return unit && !unit->isDead && unit->charType == CHARACTER_TYPE::HERO;
    });
  };
  const auto mine = count(MyCharacter), enemies = count(EnemyCharacter);
  return mine > enemies ? GameResult::Win : mine < enemies ? GameResult::Lose : GameResult::Draw;
}

void PreGameHandler::StopGame() {
  // Ends a pause first, so that nothing stays paused after the battle.
  PauseGame(false);
  // Works on copies, and skips the empty entries that CheckRemoveCharacter leaves behind.
  for (auto* side : {&enemyCharacterObjs, &myCharacterObjs})
    for (const auto& unit : Characters(*side))
      if (unit) unit->StopGame();
  if (gameHandler) gameHandler->StopGame();
  Display().ResetSelectSlot();
  Display().HideAggro();
  if (cameraController) cameraController->StopGame();
}

// ----- the way back, and the last one -----

void PreGameHandler::ResurrectCharacter(CharacterBase& dead, int64_t hp, float lifeTime) {
  StartRoutine(CheckResurrectCharacter(&dead, hp, lifeTime));
}
Routine PreGameHandler::CheckResurrectCharacter(Ref<CharacterBase> unit, int64_t hp,
                                                float lifeTime) {
  const int32_t index = unit->characterIndexSelf;
  if (std::ranges::count(resurrectCharacterIndices, index) > 0) co_return;  // by two at a time
  // Listed before the first wait, so CheckSurvivors counts him as returning throughout.
  resurrectCharacterIndices.push_back(index);
  const Ref<SceneObject> object = unit->object();
  if (object->active()) unit->StopDisappear();
  co_await NextFrame();
  if (!unit->isCanResurrect()) {  // another one has taken his place
    std::erase(resurrectCharacterIndices, index);
    co_return;
  }
  // Switching the object off and on again starts it afresh, even if it was still active.
  object->SetActive(false);
  object->SetActive(true);
  unit->ReadyResurrect();
  co_await WaitSeconds(1);
  // Taken off the list whatever the state is; only a battle that still runs gives him his health
  // back.
  std::erase(resurrectCharacterIndices, index);
  if (m_GameState == GameState::Play) unit->Resurrect(hp, lifeTime);
}

void PreGameHandler::RemoveCharacter(CharacterBase& dead) {
  // Units without an owner keep their entry in the list and are merely hidden, so they can return.
  // Summons are given up for good.
  dead.object()->SetActive(false);
  if (dead.owner) StartRoutine(CheckRemoveCharacter(&dead));  // others may come back
}
// Once nobody refers to the summon, its object can serve as another.
Routine PreGameHandler::CheckRemoveCharacter(Ref<CharacterBase> unit) {
  while (unit->refCount() > 0) co_await NextFrame();
  auto& list = unit->gameCharType == MyCharacter ? myCharacterObjs : enemyCharacterObjs;
  // The entry is emptied, not erased, so the others keep their positions in the list.
  std::ranges::replace(list, unit, Ref<CharacterBase>());
  if (unit->gameCharType == MyCharacter) Display().RemoveCharacter(*unit);
  // The tag goes before the object enters the pool, so a search by tag doesn't find it there.
  unit->object()->SetTag(Tag::Untagged);
  GameObjectPool::Push(unit->object());
}

}  // namespace Tarn
