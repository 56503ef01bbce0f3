// Heroes who aren't on the field from the start: around a boss, and supports of the arena.
#include <algorithm>
#include <glm/geometric.hpp>
#include <limits>

#include "battle/CameraController.h"
#include "battle/CharacterBase.h"
#include "battle/GameHandler.h"
#include "battle/scene/ArenaBattleHandler.h"
#include "battle/scene/PreGameHandler.h"
#include "data/character/BattleLookup.h"
#include "data/character/BattleTables.h"
#include "data/character/CharacterTables.h"
#include "data/types/Constant.h"
#include "framework/Global.h"

namespace Tarn {

// True for a hero who has yet to enter. The check for death matters, as RemoveCharacter makes the
// dead inactive, too.
static bool IsWaiting(const Ref<CharacterBase>& unit) {
  return unit && !unit->object()->active() && !unit->isDead;
}

// ----- places around the boss -----

int32_t PreGameHandler::GetClosestReservedPosIndex(bool attackRangeType, Vector3 startPos) {
  const auto row = Datatable::dtReservedPos[idReservedPos];
  // Without a boss there is nothing to stand around, and an idReservedPos without a row offers no
  // places.
  if (!bossObj || !row) return -1;
  const auto& places = attackRangeType ? DatatableExtensions::RangePositionsXYZ(row)
                                       : DatatableExtensions::MeleePositionsXYZ(row);
  // Melee and ranged heroes have lists and marks of their own, so neither takes a place from the
  // other.
  auto& isUsed = attackRangeType ? isUsedRangesPos : isUsedMeleesPos;
  constexpr Vector3 kGround(1, 0, 1);
  int32_t closest = -1;
  float least = std::numeric_limits<float>::max();
  for (size_t i = 0; i < std::min(places.size(), isUsed.size()); ++i) {
    if (isUsed[i]) continue;
    // The boss's initial rotation counts, so the places don't swing round when he turns. Heights
    // are dropped from the offset and from the way.
    const Vector3 place = bossObj->position() + bossObj->initialRot * (places[i] * kGround);
    const Vector3 way = (place - startPos) * kGround;
    // The square is enough to compare: a way of 3 by 4 gives 25. On a tie the lower index stays.
    const float distance = glm::dot(way, way);
    if (distance < least) least = distance, closest = static_cast<int32_t>(i);
  }
  // The call reserves and doesn't just look: asking twice yields two different places.
  if (closest >= 0) isUsed[static_cast<size_t>(closest)] = true;
  return closest;
}

// When all places are taken, the unit is given -1.
void PreGameHandler::ReservePos(const Ref<CharacterBase>& unit, Vector3 startPos) {
  unit->InitializeReservedPos(
      GetClosestReservedPosIndex(unit->charData->Attack_RangeType, startPos));
}

// ----- bosses -----

// The first one wakes the enemies.
void PreGameHandler::Deploy(const Ref<CharacterBase>& unit, Vector3 startPos) {
  if (!isPlayStarted) PlayGame();
  // The place is sought from startPos, as the unit hasn't been moved yet. It is moved before it
  // becomes active, so it doesn't show up at its old position.
  ReservePos(unit, startPos);
  unit->object()->SetPosition(startPos);
  unit->object()->SetActive(true);
  unit->PlayGame();
}

// Brings in one hero where the player has put him. One who is already on the field is left alone,
// so a repeated input doesn't move him.
void PreGameHandler::PlayGameMyEliteCharacter(int32_t slotIndex, Vector3 startPos) {
  const auto unit = GetMyCharacter(slotIndex);
  if (m_GameState != GameState::Play || !unit || unit->object()->active()) return;
  Deploy(unit, startPos);
  CheckPlayGameMyCharacter();
}

void PreGameHandler::PlayGameMyEliteCharactersByAutoInput() {
  if (m_GameState != GameState::Play || !isDeployBattle()) return;
  for (int32_t i = 0; i < m_MyEliteCount; ++i)
    if (const auto unit = GetMyCharacter(i); IsWaiting(unit)) Deploy(unit, unit->position());
  CheckPlayGameMyCharacter();
}

// Runs after each deployment and does nothing while an elite still waits. With three elites, the
// third one brings the supports a second later. Elites who have died meanwhile don't hold it up.
void PreGameHandler::CheckPlayGameMyCharacter() {
  for (int32_t i = 0; i < m_MyEliteCount; ++i)
    if (IsWaiting(GetMyCharacter(i))) return;
  Display().HideAutoInputButton();
  Invoke(&PreGameHandler::PlayGameMySupportCharacters, 1);
}

void PreGameHandler::PlayGameMySupportCharacters() {
  // The battle may have ended during the second of delay.
  if (m_GameState != GameState::Play) return;
  // The camera is released in a later task, which tests the reference before it uses the scene.
  const Ref<PreGameHandler> self = this;
  const auto enableCamera = [self] {
    if (self) self->StartEnableCameraControl();
  };
  // Equal counts mean that there are no supports to wait for.
  if (m_MyEliteCount == m_MyCharacterCount) return ZU::Global::PushLateTask(enableCamera);
  // The player's indicator says where supports enter; without one it is the first place behind the
  // elites. It has to be read before it is hidden.
  const Vector3 entry = Display().GetSupportIndicatorPosition().value_or(
      GetStageHelperPos(true, Constant::FormEliteMax));
  Display().HideSupportIndicator();
  for (int32_t i = m_MyEliteCount; i < m_MyCharacterCount; ++i)
    if (const auto unit = GetMyCharacter(i); IsWaiting(unit)) Deploy(unit, entry);
  ZU::Global::PushTimeout(1000, enableCamera);
}

// ----- the arena -----

void PreGameHandler::PlayGameMyArenaSupportCharacter(int32_t slotIndex) {
  const auto unit = GetMyCharacter(gameHandler->GetCharacterIndexByArenaSupport(slotIndex));
  if (!unit || unit->object()->active()) return;
  // A support needs an elite place that is empty or whose hero is dead. The block is asked for
  // last, so it isn't set when there is no such place; StartArenaPlacement lifts it again.
  const int32_t uiSlotIndex = gameHandler->GetEmptyOrDeadEliteSlotIndex();
  if (uiSlotIndex < 0 || !gameHandler->SetPlacementBlock()) return;
  const Vector3 pos = GetStageHelperPos(true, unit->GetCharacterListIndex());
  // From his own place towards the opponent's first one.
  const Vector3 dir = GetStageHelperPos(false, 0) - pos;
  if (m_IsArenaRealBattle) {  // it comes in when both players know
    arenaBattleHandler->SendPlacement(*unit, uiSlotIndex, pos, dir);
  } else {
    StartArenaPlacement(unit, uiSlotIndex, pos, dir);
  }
  Display().HideArenaBattleEndPopup();
}

void PreGameHandler::PlayGameMyArenaRandomSupportCharacter() {
  PlayGameMyArenaSupportCharacter(gameHandler->GetByArenaRandomSupportSlotIndex());
}

// Plays the opponent's part in a battle against a bot. CheckArenaDeath calls it after a delay, so
// state, unit and free place are checked here again.
void PreGameHandler::PlayGameEnemyArenaSupportCharacter() {
  const auto unit = gameHandler->GetEnemyCharacterByArenaSupport(0);
  if (m_GameState != GameState::Play || !unit || unit->object()->active()) return;
  const int32_t uiSlotIndex = gameHandler->GetEnemyEmptyOrDeadEliteSlotIndex();
  if (uiSlotIndex < 0) return;
  const Vector3 pos = GetStageHelperPos(false, unit->GetCharacterListIndex());
  StartArenaPlacement(unit, uiSlotIndex, pos, GetStageHelperPos(true, 0) - pos);
}

// The last step of a placement for both sides, called at once against a bot.
void PreGameHandler::StartArenaPlacement(const Ref<CharacterBase>& unit, int32_t uiSlotIndex,
                                         Vector3 pos, Vector3 dir) {
  const bool isMine = unit->gameCharType == GameCharacterType::MyCharacter;
  // This comes before the checks, so that a placement which fails doesn't block the next one.
  if (isMine) gameHandler->ResetPlacementBlock();
  // The hero who had the place may be back before everybody knows of the newcomer.
  if (IsWaiting(unit) && gameHandler->IsFreePlace(isMine, uiSlotIndex)) {
    auto object = unit->object();
    object->SetPosition(pos);
    // A zero vector has no direction to face.
    if (dir != Vector3(0)) object->SetForward(dir);
    object->SetActive(true);
    unit->PlayGameForArenaBattle();
    // Enemy indexes follow the own ones here: with 5 own characters, the enemy at list index 3 is
    // passed as 8.
    if (isMine)
      gameHandler->StartMyArenaPlacement(uiSlotIndex, unit->characterIndexSelf);
    else
      gameHandler->StartEnemyArenaPlacement(
          uiSlotIndex, m_MyCharacterCount + unit->GetCharacterListIndex(), !m_IsArenaRealBattle);
  }
  // Asked again whether or not the hero came in, so the hint matches the places that are left.
  if (isMine) Display().ShowArenaSupportNoti(gameHandler->GetEmptyOrDeadEliteSlotIndex() >= 0);
}

// ----- the camera -----

void PreGameHandler::PlayCameraControl() {
  if (cameraController)
    cameraController->PlayGame(m_IsBossBattle, isWorldBossBattle(), m_MyEliteCount);
}
void PreGameHandler::StartEnableCameraControl() {
  if (cameraController) cameraController->SetEnableControl(true);
}

}  // namespace Tarn
