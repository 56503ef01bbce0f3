// Heroes whom the player places on the field: around a boss, and supports of the arena.
#include <algorithm>

#include "account/AccountHooks.h"
#include "battle/CameraController.h"
#include "battle/CharacterBase.h"
#include "battle/scene/PreGameHandler.h"
#include "battle/scene/PreGameUIHandler.h"
#include "data/Texts.h"
#include "engine/Input.h"
#include "engine/Navigation.h"
#include "engine/Rotation.h"
#include "heroes/GameCharListItem.h"
#include "ui/QXExtensions.h"

namespace Tarn {

// ----- a card is selected, then a place touched -----

void PreGameUIHandler::OnClickSelect(int32_t slot) {
  // The old index is kept because ResetSelectSlot sets it to -1. Touching the selected card again
  // therefore only deselects it: with 2 selected and slot 2 touched, last is 2 and the method
  // returns after the reset.
  const int32_t last = selectedSlotIndex;
  const auto card = GetEliteSlot(slot);
  ResetSelectSlot();
  if (!IsPlaying() || !card || slot == last) return;
  card->SetSelected(true);
  for (const auto& each : GetEliteSlots()) each->SetSelectAnimation(false);
  selectedSlotIndex = slot;
  ShowPlacementArea(true);
}

void PreGameUIHandler::ResetSelectSlot() {
  // The index is cleared in the same step that reads it, so a second call finds no card and
  // changes nothing.
  const auto card = GetEliteSlot(std::exchange(selectedSlotIndex, -1));
  if (!card) return;
  card->SetSelected(false);
  for (const auto& each : GetEliteSlots()) each->SetSelectAnimation(true);
  ShowPlacementArea(false);
}

void PreGameUIHandler::ShowPlacementArea(bool isShow) {
  if (handler->isArenaBattle()) return arenaTouchObject->SetActive(isShow);
  // The area is moved before it becomes visible, so it doesn't appear at an earlier place first.
  if (isShow) UpdateTrisectionsObject();
  trisectionsObject->SetActive(isShow);
  trisectionTextObject->SetActive(isShow);
}

void PreGameUIHandler::UpdateTrisectionsObject() {
  if (!bossCharacter) return;
  trisectionsObject->SetPosition(bossCharacter->position());
  Vector3 angles = trisectionsObject->angles();
  // Only the turn about y is taken, and from the boss's initial rotation, so the sectors keep
  // their direction when the boss turns in battle. The other angles stay as they were.
  angles.y = ToAngles(bossCharacter->initialRot).y;
  trisectionsObject->SetAngles(angles);
}

void PreGameUIHandler::Click3DTouchObject() {
  const auto card = GetEliteSlot(selectedSlotIndex);
  if (!card) return;
  Vector3 position;
  // A refused place leaves the card selected, and the player can touch another one.
  if (!FindDeployPosition(position)) return Say(UITextEnum::BATTLE_PLAY_CANNOT_DEPLOY);
  // ResetSelectSlot overwrites selectedSlotIndex with -1, so the slot is copied first for the
  // handler.
  const int32_t slot = selectedSlotIndex;
  ResetSelectSlot();
  handler->PlayGameMyEliteCharacter(slot, position);
  card->SetSelectable(false, false);
  CheckFatalMode(*card);
}

// The ground under the finger, but not beyond what stands between it and the boss.
bool PreGameUIHandler::FindDeployPosition(Vector3& position) const {
  if (!cameraController->GetGroundPosition(Input::Current().position, true, false, position))
    return false;
  // Without a boss the handler's character stands in as the anchor. With neither, the touched
  // ground is accepted as it is.
  const Unit anchor = bossCharacter ? bossCharacter : handler->GetCharacter(false, 0);
  if (!anchor) return true;
  Vector3 end;
  // A free line must also have a way to walk. A blocked one moves the hero back to where the line
  // ended: with an obstacle 4 units from the anchor and a touch at 9, the hero is placed at about
  // 4.
  if (Navigation::IsFree(anchor->position(), position, &end))
    return Navigation::HasWay(anchor->position(), position);
  position = end;
  return true;
}

void PreGameUIHandler::OnClickAutoInputBtn() {
  if (!IsPlaying()) return;
  // This comes before the cards are locked, so that the placement area is hidden and the cards'
  // animations are restored.
  ResetSelectSlot();
  for (const auto& card : GetEliteSlots()) {
    card->SetSelectable(false, false);
    CheckFatalMode(*card);
  }
  handler->PlayGameMyEliteCharactersByAutoInput();
}

void PreGameUIHandler::OnClickSelectArenaSupport(Ref<CharListItem> item) {
  // The handler wants the position in the list, so the third support gives 2. An item that isn't
  // in the list is ignored.
  const auto found = std::ranges::find(arenaSupportSlots, item);
  if (IsPlaying() && found != arenaSupportSlots.end())
    handler->PlayGameMyArenaSupportCharacter(
        static_cast<int32_t>(found - arenaSupportSlots.begin()));
}

// ----- where the supports come in -----

void PreGameUIHandler::ShowSupportIndicator(Vector3 worldPos) {
  supportIndicatorInitialPos = worldPos;
  // Only one routine may move the mark; a repeated call replaces the old one.
  StopRoutine("UpdateSupportIndicator");
  StartRoutine(UpdateSupportIndicator());
}

// Its tip stays at that place of the field until the player takes it.
Routine PreGameUIHandler::UpdateSupportIndicator() {
  const auto& mark = supportIndicatorRectTransform;
  mark->SetActive(true);
  // Hiding the mark ends the loop, so HideSupportIndicator doesn't stop the routine itself.
  while (mark->ActiveInScene()) {
    const auto camera = worldSpaceCanvas->worldCamera(), uiCamera = GetUICamera();
    if (!camera || !uiCamera) co_return;
    QXExtensions::SetPositionXY(*mark, Vector2(QXExtensions::WorldToWorldPoint(
                                           *camera, *uiCamera, supportIndicatorInitialPos)));
    // The mark's origin lies supportIndicatorOffset behind its tip, so it is moved back by that
    // much after being set on the place.
    mark->Move(Vector3(-supportIndicatorOffset, 0));
    co_await NextFrame();
  }
}

void PreGameUIHandler::OnBeginDragSupportIndicator() {
  // Otherwise the routine would put the mark back on its initial place every frame.
  StopRoutine("UpdateSupportIndicator");
  UpdateTrisectionsObject();
  trisectionsObject->SetActive(true);
}

void PreGameUIHandler::OnDragSupportIndicator() {
  const Vector2 finger = Input::Current().position;
  const float scale = object()->GetInParents<Canvas>()->scaleFactor();
  // The offset is in canvas units and the finger in pixels: an offset of 50 at scale 2 reaches 100
  // pixels, turned the way the mark points.
  const Vector3 tip =
      supportIndicatorRectTransform->rotation() * Vector3(supportIndicatorOffset * scale, 0);
  // The tip is tested, not the finger. While it is outside the area, the mark waits at its last
  // accepted place.
  if (ContainsScreenPoint(*trisectionTouchRectTransform, finger + Vector2(tip),
                          worldSpaceCanvas->worldCamera()))
    supportIndicatorRectTransform->SetAnchoredPosition(
        Vector2(GetUICamera()->ScreenToWorld(Vector3(finger, 0))));
}

void PreGameUIHandler::OnEndDragSupportIndicator() {
  // The sectors are shared with card placement, so they stay visible while a card is selected.
  if (selectedSlotIndex < 0) trisectionsObject->SetActive(false);
  supportIndicatorAnimator->SetTrigger("IsDragEnd");
}

void PreGameUIHandler::HideSupportIndicator() {
  supportIndicatorRectTransform->SetActive(false);
  if (selectedSlotIndex < 0) trisectionsObject->SetActive(false);
}

std::optional<Vector3> PreGameUIHandler::GetSupportIndicatorPosition() const {
  const auto uiCamera = GetUICamera();
  if (!supportIndicatorRectTransform->active() || !uiCamera) return {};
  // The way back from mark to field: the tip goes through viewport coordinates, because the mark
  // is seen by the UI camera and the ground by the battle's camera.
  const Vector3 tip = supportIndicatorRectTransform->ToWorld(Vector3(supportIndicatorOffset, 0));
  Vector3 position;
  if (!cameraController->GetGroundPosition(Vector2(uiCamera->WorldToViewport(tip)), false, false,
                                           position))
    return {};
  return position;
}

}  // namespace Tarn
