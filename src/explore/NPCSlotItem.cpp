/*
 * Shows the places that an NPC has for heroes and handles the clicks on them. On Show a place
 * works out one state from the account's NPC record, and that state picks the objects to turn on
 * and the Init method to run. For an assigned place the hero's record supplies the job, and a
 * routine renews the remaining time and the cash price until the job is done. The click handlers
 * rely on the hero record, price and unlock value that drawing left in the members. Cancelling or
 * completing sends a request, and its success ends in m_OnChangeAssign, through which the owner
 * learns of the change.
 */
#include "explore/NPCSlotItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/character/CharacterLookup.h"
#include "data/items/CraftTables.h"
#include "data/types/PurchaseTypes.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "explore/GatherCompleteHandler.h"
#include "framework/SafeMath.h"
#include "records/TarnHeroData.h"
#include "records/TarnNPCData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "shop/RewardItemSlotItem.h"
#include "shop/RewardResultListPopup.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(NPCAssignHeroInfoLinker, FIELDS(m_EmptyFrameObject, m_LockObject, m_AssignObject),
           IN(m_EmptyFrameObject, m_EmptyNormalFrameImage, m_EmptyInscriptionFrameImage),
           IN(m_LockObject, m_UnlockCostLinker, OnClickSlot),
           IN(m_AssignObject, m_HeroItem, m_TargetItem, m_CompleteObject, m_NotCompleteObject),
           IN(m_CompleteObject, OnClickComplete),
           IN(m_NotCompleteObject, m_RemainTimeText, OnClickInatantlyComplete, OnClickCancel),
           IN(OnClickInatantlyComplete, m_InstantlyCompleteCostLinker),
           SET(self.rect, "topleft 300x240"), LABEL(OnClickSlot, COMMON_LOCK),
           LABEL(OnClickComplete, COMMON_COMPLETE), LABEL(OnClickCancel, COMMON_CANCEL),
           LABEL(OnClickInatantlyComplete, COMMON_COMPLETE_INSTANTLY),
           HEADING(m_UnlockCostLinker.m_Text_Cost, "Friendship"))
SCENE_DATA(NPCSlotItem, FIELDS(m_NPCAssignHeroInfoLinker), SET(m_NPCAssignHeroInfoLinker, 3))

// ----- what it shows -----

Ref<NPCAssignHeroInfoLinker> NPCAssignHeroInfoLinker::SetOnChangeAssign(Action<> onChange) {
  m_OnChangeAssign = std::move(onChange);
  return this;
}

// An unknown NPC is only logged: the place keeps its former state and look.
Ref<NPCAssignHeroInfoLinker> NPCAssignHeroInfoLinker::Show(int32_t idNPC, int32_t slotIndex) {
  const auto npc = Store().npc.Get(idNPC);
  if (!npc) {
    LogWarning("idNPC is not contain key : " + std::to_string(idNPC));
    return this;
  }
  const auto slot = npc->slot.Get(slotIndex);
  // No record for the index means locked, and a hero in the record outweighs the stored state. A
  // record with idHero 7 gives Assign whatever its state says; with idHero 0 the stored state
  // decides.
  m_State = !slot               ? NPCSlotState::Lock
            : slot->idHero != 0 ? NPCSlotState::Assign
                                : To<NPCSlotState>(slot->state);
  // A locked place keeps its empty frame on, with the lock object shown as well.
  m_EmptyFrameObject->SetActive(m_State != NPCSlotState::Assign);
  m_LockObject->SetActive(m_State == NPCSlotState::Lock);
  m_AssignObject->SetActive(m_State == NPCSlotState::Assign);
  if (m_State == NPCSlotState::Assign)
    InitAssignUI(slot->idHero);
  else if (m_State == NPCSlotState::Lock)
    InitLockUI(idNPC, slotIndex);
  else
    InitEmptyFrame(idNPC);
  return this;
}
void NPCAssignHeroInfoLinker::InitLockUI(int32_t idNPC, int32_t slotIndex) {
  // Kept in a member because OnClickSlot names the same value in its message.
  m_UnlockLike = Datatable::GetNPCAddSlotLikeValue(idNPC, slotIndex);
  m_UnlockCostLinker->SetText(m_UnlockLike, false);
  InitEmptyFrame(idNPC);
}
// Reads m_State, so Show has to set that first. A locked place comes through here too and gets an
// empty caption. Both images are given the caption, so the hidden one keeps no old text.
void NPCAssignHeroInfoLinker::InitEmptyFrame(int32_t idNPC) {
  const bool isInscription = Datatable::IsInscriptionNPC(idNPC);
  m_EmptyInscriptionFrameImage->object()->SetActive(isInscription);
  m_EmptyNormalFrameImage->object()->SetActive(!isInscription);
  for (const auto& frame : {m_EmptyInscriptionFrameImage, m_EmptyNormalFrameImage})
    SetCaption(*frame, m_State == NPCSlotState::Empty ? Translate("Free place") : "");
}
void NPCAssignHeroInfoLinker::InitAssignUI(int32_t idHero) {
  m_HeroData = Store().GetHeroData(idHero);
  if (!m_HeroData || !m_HeroData->isGatherDispatch()) return;
  m_HeroItem->SetHero(idHero);
  if (ShowTarget()) InitCompeleteUI();
}
// Returns false when the craft table has no row for the job, and InitAssignUI then leaves the
// complete and remaining time parts alone. The category decides which table idAssign belongs to,
// so the same number can mean different things.
bool NPCAssignHeroInfoLinker::ShowTarget() {
  const auto& job = m_HeroData->assign;
  switch (To<CRAFT_TYPE>(job.category)) {
    case CRAFT_TYPE::BREWING:
    case CRAFT_TYPE::SPELL_SCRIBING:
    case CRAFT_TYPE::ALCHEMY_MIX:
      if (!Datatable::dtCraftMix[job.idAssign]) return false;
      break;
    case CRAFT_TYPE::ALCHEMY_EXTRACT:
      if (!Datatable::dtCraftExtract[job.idAssign]) return false;
      break;
    // An inscription is drawn by its own setter, with no table check and no count.
    case CRAFT_TYPE::INSCRIPTION:
      m_TargetItem->SetInscription(job.idAssign);
      return true;
    // Other categories leave the target as it is but still count as shown, so their countdown
    // runs.
    default:
      return true;
  }
  m_TargetItem->SetItem(job.idAssign, job.count);
  return true;
}

void NPCAssignHeroInfoLinker::InitCompeleteUI() {
  const bool isComplete = m_HeroData->isGatherComplete();
  m_CompleteObject->SetActive(isComplete);
  m_NotCompleteObject->SetActive(!isComplete);
  // This method runs again on every redraw of an assigned place. Without the stop, a second
  // countdown would run beside the first.
  StopRoutine("SetRemainTime");
  if (!isComplete) StartRoutine(SetRemainTime());
}
Routine NPCAssignHeroInfoLinker::SetRemainTime() {
  for (;;) {
    const int64_t remain = m_HeroData->remainGatherTime();
    if (remain <= 0) break;
    // The scaling comes before the cut: a remainder of 61500 becomes 61.5 and is shown as 61.
    m_RemainTimeText->SetTime(ZU::Util::Truncate(static_cast<float>(remain) * 0.001f));
    // The price is worked out anew on each pass from the server time and the job's end, so a click
    // uses a value about a second old at most.
    m_InstantlyCompleteCost =
        Util::GetCompleteCost(TarnHandler::serverTime(), m_HeroData->gatherEndTime(),
                              m_HeroData->assign.instantCostFactor());
    m_InstantlyCompleteCostLinker->SetCostTypeAndValue(PlayerDataFieldType::Cash,
                                                       m_InstantlyCompleteCost);
    co_await WaitRealSeconds(1);
  }
  // The time is up, so the record is asked again which of the two parts to show.
  InitCompeleteUI();
}

// ----- what the player does with it -----

void NPCAssignHeroInfoLinker::OnClickSlot() {
  if (m_State == NPCSlotState::Lock)
    AccountHooks::ShowMessage(
        Datatable::GetUIText(UITextEnum::NPC_SLOT_UNLOCK_LIKE_MSG, m_UnlockLike));
}
void NPCAssignHeroInfoLinker::OnClickCancel() {
  SystemPopupManager::Inst()
      ->ShowTwoButtonPopup(UITextEnum::COMMON_STOP_ALERT)
      ->SetClickOKButtonAction(Bound(this, [this] {
        // The job can finish while the question is open; a finished job is left for
        // OnClickComplete to collect.
        if (m_HeroData->isGatherComplete()) return;  // meanwhile
        TarnHandler::doCancelAssign(m_HeroData->idHero)->SetSuccessAction(m_OnChangeAssign);
      }));
}
void NPCAssignHeroInfoLinker::OnClickComplete() { DoComplete(false); }
void NPCAssignHeroInfoLinker::OnClickInatantlyComplete() {
  if (!Store().CheckEnoughCostType(PlayerDataFieldType::Cash, m_InstantlyCompleteCost, true))
    return;
  // The popup keeps the price of the moment of the click, while the countdown goes on lowering or
  // renewing the member behind it. DoComplete sends only the hero, not this price.
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::COMMON_COMPLETE_INSTANTLY_ALERT,
                               PlayerDataFieldType::Cash, m_InstantlyCompleteCost)
      ->SetClickOKButtonAction(Bound(this, [this] { DoComplete(true); }));
}
// Both ways of completing share this path. The quest data is checked before the request goes out,
// and the success action holds a copy of that same handler, because the local one is gone by the
// time the answer comes. UpdateQuestData then receives EndComplete as its follow-up.
void NPCAssignHeroInfoLinker::DoComplete(bool isInstantly) {
  const int32_t idHero = m_HeroData->idHero;
  GatherCompleteHandler job;
  job.CheckQuestData({idHero});
  auto request = isInstantly ? TarnHandler::doInstantlyCompleteAssign(idHero)
                             : TarnHandler::doCompleteAssign({idHero});
  request->SetSuccessAction(Bound(
      this, [this, job] { job.UpdateQuestData({this, &NPCAssignHeroInfoLinker::EndComplete}); }));
}
// Only completing comes here; a cancelled job calls m_OnChangeAssign directly, with no reward
// popup and no trigger.
void NPCAssignHeroInfoLinker::EndComplete() {
  PanelManager::inst()->ShowPopup(TemplateOf<RewardResultListPopup>(),
                                  {RewardResultPopupType::Gather});
  m_OnChangeAssign();
  AccountHooks::CheckTrigger(EVENT_TRIGGER::GATHER_FINISH);
}

// ----- NPCSlotItem -----

void NPCSlotItem::Show(int32_t idNPC, Action<> onChangeAssign) {
  object()->SetActive(true);
  // The position in the vector is the slot index. With three places and records for slots 0 and 1,
  // the last place finds no record and shows as locked.
  for (size_t i = 0; i < m_NPCAssignHeroInfoLinker.size(); ++i)
    m_NPCAssignHeroInfoLinker[i]
        ->Show(idNPC, static_cast<int32_t>(i))
        ->SetOnChangeAssign(onChangeAssign);
}

}  // namespace Tarn
