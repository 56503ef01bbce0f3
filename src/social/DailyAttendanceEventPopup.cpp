/*
 * Fills the calendar with pooled slots, one for each entry of dtNewbieAttend, and gives each a
 * state by comparing its day with the player's claim. Show builds the slots before it reports the
 * reward, and Hide hands them back to the pool. ShowPopup clears as well, so showing twice without
 * hiding leaves no double slots.
 */
#include "social/DailyAttendanceEventPopup.h"

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/items/ItemLookup.h"
#include "data/world/QuestTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "records/AccountRecords.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(DailyAttendanceEventSlotItem,
           FIELDS(m_AnimationItem, m_TextDay, m_ObjectToday, m_ItemSlot, m_TextCount,
                  m_ObjectComplete),
           ON(m_AnimationItem, self), LABEL(m_ObjectToday, "Today"),
           SET(self.rect, "topleft 150x200"), SET(m_AnimationItem.m_PlayOnAwake, false),
           SET(m_AnimationItem.m_Animator.clips, {{"Idle", 0}, {"Complete", 0}, {"StartOpen", 1}}))
SCENE_DATA(DailyAttendanceEventPopup,
           FIELDS(m_SlotItemPrefab, m_TextTitle, m_TimeTextLinker, m_ItemSlotParent),
           WITH(m_ItemSlotParent, GridLayout),
           SET(m_ItemSlotParent.GridLayout.cellSize, {150, 200}), HANDLERS(OnClickBtnClose),
           LABEL(m_TextTitle, EIGHT_DAYS_ATTENDANCE_REWARD), LABEL(OnClickBtnClose, COMMON_CLOSE),
           SET(m_IsPauseEventAction, true))

void DailyAttendanceEventSlotItem::SetData(int32_t attendIndex, DailyAttendanceItemState state) {
  // Days are counted from 0 in the table and from 1 on the screen, so index 1 reads as day 2.
  m_TextDay->SetText(Datatable::GetUIText(UITextEnum::COMMON_DAY, attendIndex + 1));
  const auto gift = Datatable::dtNewbieAttend[attendIndex];
  // The slot is given 0 as its amount, since the amount has its own text below.
  m_ItemSlot->SetItem(gift->ItemID, 0);
  // System resources are marked with a plus and other items with an x, such as "+ 500" and "x 3".
  m_TextCount->SetText((Datatable::IsSystemResource(gift->ItemID) ? "+ " : "x ") +
                       Util::ConvertToPriceMark(gift->ItemVal));
  m_ObjectToday->SetActive(state == DailyAttendanceItemState::DailyAttendanceStateOpen);
  // Today's slot carries the mark as well, because its gift has already been received. What sets
  // it apart is the "Today" label and the StartOpen animation.
  m_ObjectComplete->SetActive(state != DailyAttendanceItemState::DailyAttendanceStateNormal);
  // A coming day starts no animation here.
  if (state == DailyAttendanceItemState::DailyAttendanceStateComplete)
    m_AnimationItem->Play(AnimatorName("Complete"));
  else if (state == DailyAttendanceItemState::DailyAttendanceStateOpen)
    m_AnimationItem->Play(AnimatorName("StartOpen"));
}

void DailyAttendanceEventPopup::Show(const Args& values) {
  Super::Show(values);
  ShowPopup();
  Store().ShowRewardMsg();  // today's gift
  CompleteShowAnimation();
}
void DailyAttendanceEventPopup::Hide(const Args& values) {
  Clear();
  CompleteHideAnimation();
}

void DailyAttendanceEventPopup::ShowPopup() {
  using enum DailyAttendanceItemState;
  const auto& attendance = *AccountDataStore::instance()->attendCheck;
  // A negative claim counts as the first day. With claim 1, day 0 is complete, day 1 is open and
  // day 2 is normal.
  const int32_t today = std::max(attendance.claim, 0);
  Clear();
  for (const auto& [day, gift] : Datatable::dtNewbieAttend) {
    auto slot = GameObjectPool::Pop(m_SlotItemPrefab, m_ItemSlotParent);
    slot->SetData(day, day < today    ? DailyAttendanceStateComplete
                       : day == today ? DailyAttendanceStateOpen
                                      : DailyAttendanceStateNormal);
    m_DailyAttendaceItemList.push_back(slot);
  }
  m_TimeTextLinker->SetTextFormat(Datatable::GetUIText(UITextEnum::COMMON_FORMAT_TIME_LEFT_0));
  // The format has to be there for the countdown to endTime to be put into.
  m_TimeTextLinker->SetServerEndTime(attendance.endTime);
}

void DailyAttendanceEventPopup::Clear() {
  // After the push a slot may be handed out again, so the list must drop its references too.
  for (auto& slot : m_DailyAttendaceItemList) GameObjectPool::Push(slot->object());
  m_DailyAttendaceItemList.clear();
}

}  // namespace Tarn
