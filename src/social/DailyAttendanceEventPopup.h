/*
 * Declares the attendance calendar and the slot for one of its days. The popup takes slots from a
 * pool by a template, tells each its day and state through SetData, and remembers them until they
 * go back.
 */
#pragma once
#include <vector>

#include "engine/Template.h"
#include "social/SocialTypes.h"
#include "ui/PopupUI.h"
#include "ui/QXEffectItem.h"
#include "ui/QXText.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

class RewardItemSlotItem;

// A day of the calendar with its gift.
class DailyAttendanceEventSlotItem : public Component {
  SCENE_CLASS(DailyAttendanceEventSlotItem, Component)
 public:
  // The index counts from 0 and must be a day of dtNewbieAttend, whose entry is read without a
  // check.
  void SetData(int32_t attendIndex, DailyAttendanceItemState state);

 private:
  Ref<QXAnimationItem> m_AnimationItem;
  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXText> m_TextCount, m_TextDay;
  Ref<SceneObject> m_ObjectToday, m_ObjectComplete;
};

// The calendar of new players' gifts. Today's has been received already.
class DailyAttendanceEventPopup : public PopupUI {
  SCENE_CLASS(DailyAttendanceEventPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void ShowPopup();
  void Clear();

  Template<DailyAttendanceEventSlotItem> m_SlotItemPrefab;
  Ref<SceneObject> m_ItemSlotParent;
  Ref<QXText> m_TextTitle;
  Ref<TimeTextLinker> m_TimeTextLinker;
  // The slots now on show, in the order of the days; Clear empties it.
  std::vector<Ref<DailyAttendanceEventSlotItem>> m_DailyAttendaceItemList;
};

}  // namespace Tarn
