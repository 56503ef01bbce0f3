/*
 * Shows one bench of the work room and follows its work to the end. UpdateUI reads the slot's
 * record from the account, derives the state from it and picks the view to show. While something
 * is being made, CheckTime counts down each second and then asks the server for the new list.
 * Successful requests end in m_OnUpdatePanelData; this class doesn't refresh itself there, so the
 * owner has to call UpdateUI.
 */
#include "town/WorkRoomSlotItem.h"

#include "account/AccountDataStore.h"
#include "data/CostsOf.h"
#include "data/GameLabels.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/CraftTables.h"
#include "data/items/ItemLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "records/TarnBaseData.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"
#include "server/TownRequests.h"
#include "town/FinishNow.h"
#include "ui/QXImage.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(WorkRoomSlotItem,
           FIELDS(m_EmptyObject, m_LockObject, m_MakeObject, m_ClearObject, m_FrameSpriteSet),
           IN(m_EmptyObject, m_IndexText), IN(m_LockObject, m_UnlockLevelText),
           IN(m_MakeObject, m_MakeIconRawImage, m_FrameImage, m_CountText, m_ProgressObject,
              m_CompleteObject, m_WaitObject, m_CancelButton),
           IN(m_ProgressObject, m_RemainTimeTextLinker), IN(m_ClearObject, m_GetCountAnimation),
           IN(m_GetCountAnimation, m_GetCountText), OFF(m_ClearObject),
           LABEL(m_CompleteObject, COMMON_COMPLETE), LABEL(m_WaitObject, "Waits for its turn"),
           BIND(self, OnClickThisItem), BIND(m_CancelButton, OnClickCancelButton),
           SET(self.rect, "topleft 160x200"), LABEL(m_CancelButton, COMMON_CANCEL),
           WITH(m_LockObject, QXImage), SET(m_LockObject.QXImage.sprite, "IconState_Lock"),
           HEADING(m_UnlockLevelText, "needs Hall"), HEADING(m_IndexText, "Free bench"))

using Datatable::GetUIText;
using TarnHandler::serverTime;

void WorkRoomSlotItem::SetData(int32_t idSlot, Action<> onUpdatePanelData,
                               Action<Ref<WorkRoomSlotItem>> onClickSlot) {
  workRoomSlotDTData = Datatable::dtTransSlot[idSlot];
  m_OnUpdatePanelData = std::move(onUpdatePanelData);
  m_OnClickSlot = std::move(onClickSlot);
  UpdateUI();
}

// A bench without a known recipe, such as a free or locked one, gives the general text.
std::string WorkRoomSlotItem::Explanation() const {
  return transmuteData ? Datatable::GetItemNameAndDesc(transmuteData->TargetItemID)
                       : GetUIText(UITextEnum::WORK_ROOM_SLOT_TOOL_TIP_DESC);
}

void WorkRoomSlotItem::UpdateUI() {
  using enum WorkRoomSlotState;
  const int32_t id = workRoomSlotDTData->ID;
  workRoomSlotData = Store().baseData->workRoom.Get(id);
  // Reset first, as a locked slot has no record to look a recipe up by and would keep the former
  // one.
  transmuteData = {};
  if (workRoomSlotData) transmuteData = Datatable::dtTransmute[workRoomSlotData->idTransmute];
  // No record means that the slot is still locked.
  state = workRoomSlotData ? To<WorkRoomSlotState>(workRoomSlotData->status) : Lock;
  const bool isBusy = state == Waiting || state == Making || state == Complete;
  m_EmptyObject->SetActive(state == Empty);
  m_MakeObject->SetActive(isBusy);
  m_LockObject->SetActive(state == Lock);
  m_ClearObject->SetActive(false);
  m_IndexText->SetText(std::to_string(id));
  m_UnlockLevelText->SetText(
      GetUIText(UITextEnum::COMMON_LEVEL_NOSIZE, workRoomSlotDTData->EnableHallLevel));
  // The bench's own button works only when work is done or the slot is locked; a free or working
  // bench ignores it.
  object()->Get<QXButton>()->SetEnabled(state == Complete || state == Lock);
  // UpdateUI may run many times during the same work. Without this, ShowWork would start a second
  // countdown beside the first, and a countdown would outlive a change of state.
  StopRoutine("CheckTime");
  if (isBusy) ShowWork();
}
void WorkRoomSlotItem::ShowWork() {
  using enum WorkRoomSlotState;
  // Work on a recipe that the tables don't know goes on unseen.
  m_MakeIconRawImage->AsyncLoadTexture(transmuteData ? transmuteData->Icon : "");
  SetCaption(*m_MakeIconRawImage, transmuteData ? transmuteData->Name() : "");
  // Frames are numbered upwards from IconFrame_0 by tier: tier 2 gives IconFrame_0 + 2, and an
  // unknown recipe counts as tier 0.
  m_FrameImage->SetSprite(m_FrameSpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::IconFrame_0) + (transmuteData ? transmuteData->Tier : 0))));
  m_CountText->SetText(transmuteData ? Util::ConvertToPriceMark(transmuteData->TargetItemVal) : "");
  m_CancelButton->object()->SetActive(state != Complete);
  m_CompleteObject->SetActive(state == Complete);
  m_WaitObject->SetActive(state == Waiting);
  // The state comes from the record's status and not from the clock, so work whose time is over
  // stays Making until a new record says otherwise.
  m_ProgressObject->SetActive(state == Making);
  if (state == Making) StartRoutine(CheckTime());
}

Routine WorkRoomSlotItem::CheckTime() {
  const auto slot = workRoomSlotData;
  for (; !slot->isComplete(); co_await WaitRealSeconds(1)) {
    // There is still time left, so the first request after the end may go out at once.
    m_IsAsked = false;
    // The price that comes back goes to the owner each second, while the text linker is handed
    // over for the remaining time.
    m_OnUpdateInstantlyCost(ShowFinishNow({slot->endTime, transmuteData ? transmuteData->Time : 0,
                                           Datatable::settingData->InstantCompleteCostOnWorkroom},
                                          m_RemainTimeTextLinker, {}));
  }
  // The server's clock may be a little behind.
  if (std::exchange(m_IsAsked, true)) co_await WaitRealSeconds(1);
  // The first request finds m_IsAsked false and goes out without a pause. If the bench is then
  // updated and still Making, the routine starts anew, skips the loop, finds the flag true and
  // waits a second. Without the flag, requests would follow each other as fast as the answers
  // come.
  TarnHandler::doUpdateWorkRoomSlotList()
      ->SetSuccessAction({this, &WorkRoomSlotItem::OnUpdatePanelUI})
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        if (!error.empty())  // else the town is raided, and the player leaves it
          TarnHandler::DefaultRequestFailure(error, {this, &WorkRoomSlotItem::AskAgain});
      }));
}
// Work that is done would stay on its bench otherwise.
void WorkRoomSlotItem::AskAgain() {
  // By now the bench may be hidden or in another state, and then nothing is left to ask. Otherwise
  // the new routine finds the time over and m_IsAsked set, so it asks again after a second.
  if (object()->ActiveInScene() && state == WorkRoomSlotState::Making) StartRoutine(CheckTime());
}

// Needs a record, so it must not be called for a locked slot.
int32_t WorkRoomSlotItem::GetInstantlyCompleteCost() const {
  return Util::GetCompleteCost(serverTime(), workRoomSlotData->endTime,
                               Datatable::settingData->InstantCompleteCostOnWorkroom);
}

void WorkRoomSlotItem::OnClickCancelButton() {
  // Checked at the click and again at OK, since the work may end while the popup is open. The
  // clock is asked besides the state, which can still be Making when the time is over. The state
  // comes first, so the record is read only where there is one.
  const auto isAtWork = [this] {
    return (state == WorkRoomSlotState::Waiting || state == WorkRoomSlotState::Making) &&
           !workRoomSlotData->isComplete();
  };
  if (!isAtWork()) return;
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::WORK_ROOM_CANCEL_POPUP_MSG)
      ->SetClickOKButtonAction(Bound(this, [this, isAtWork] {
        if (!isAtWork() || !IsEnableReceiveMaterials()) return;
        TarnHandler::doCancelWorkRoomSlotItem(workRoomSlotDTData->ID)
            ->SetSuccessAction({this, &WorkRoomSlotItem::OnUpdatePanelUI});
      }));
}
// A part of them comes back.
bool WorkRoomSlotItem::IsEnableReceiveMaterials() const {
  // Without a known recipe these are three empty costs, so only the added item is checked.
  const auto materials =
      transmuteData ? Datatable::CostsOf(*transmuteData) : std::array<Datatable::Cost, 3>();
  for (const auto& [idItem, count] : materials) {
    // Fractions are dropped: at a rate of 0.5, a cost of 5 gives 2.5 and counts as 2.
    const int32_t back = ZU::Util::Truncate(Datatable::settingData->TransmuteCancelReturnRate *
                                            static_cast<float>(count));
    // ID 0 marks an unused entry. A single material without room stops the whole cancellation.
    if (idItem != 0 && !Store().IsEnableReceiveItemMaxValue(idItem, 0, back, false, true))
      return false;
  }
  const int32_t choice = workRoomSlotData->choiceIdItem;
  // The added item is checked as one whole piece, without the return rate.
  return choice == 0 || Store().IsEnableReceiveItemMaxValue(choice, 0, 1, false, false);
}

// Needs transmuteData, so it has to run before an update that frees the bench. Such an update also
// hides m_ClearObject, and with it the animation. endCB runs once the animation is complete and
// hidden.
void WorkRoomSlotItem::ShowClearAnimation(Action<> endCB) {
  m_GetCountText->SetText("+ " + Util::ConvertToPriceMark(transmuteData->TargetItemVal));
  m_ClearObject->SetActive(true);
  m_GetCountAnimation->SetOnlyCompleteAction(Bound(this, [this, endCB] {
    m_ClearObject->SetActive(false);
    endCB();
  }));
}

}  // namespace Tarn
