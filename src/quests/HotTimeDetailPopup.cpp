/*
 * Shows one bonus in full with its countdown, taking the data from the list item it is given, and
 * runs the caller's close action when it hides.
 */
#include "quests/HotTimeDetailPopup.h"

#include "data/character/BuffTables.h"
#include "engine/SceneData.h"
#include "quests/HotTimePopup.h"
#include "records/HotTimeBuff.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(HotTimeDetailPopup,
           FIELDS(m_TextTitle, m_TextDesc, m_ImageClock, m_TimeTextLinker, m_TextTime),
           ON(m_TextTime, m_TimeTextLinker.m_Text_Time), SET(m_TimeTextLinker.m_Gauge, nullptr),
           HANDLERS(OnClickDefaultHideAction), LABEL(self, POPUP_HOT_TIME_TITLE),
           LABEL(OnClickDefaultHideAction, COMMON_CLOSE))

void HotTimeDetailPopup::Show(const Args& values) {
  Super::Show(values);
  // Without both values the popup still opens, but its texts and countdown aren't filled.
  if (values.size() > 1 && !values[0].isNull() && !values[1].isNull()) {
    const auto item = values[0].As<Ref<Item_HotTimeList>>();
    m_CloseAction = values[1].As<Action<>>();
    m_TextTitle->SetText(item->Description());
    const auto row = Datatable::dtBuffEvent[item->GetHotTimeBuffData().buff_key];
    m_TextDesc->SetText(row ? row->DetailDesc() : "");
    // Set before ShowTime starts the countdown. For a reserved bonus that countdown ends when the
    // bonus begins, so the popup hides then as well.
    m_TimeTextLinker->timeEndAction = Bound(this, [this] { HideNoArgument(); });
    Item_HotTimeList::ShowTime(*item->GetHotTimeBuff(), m_TimeTextLinker, m_TextTime, m_ImageClock);
  }
  CompleteShowAnimation();
}

void HotTimeDetailPopup::Hide(const Args& values) {
  m_TimeTextLinker->timeEndAction = {};
  // The member is emptied before the call, so the action can't run a second time for the same
  // showing.
  std::exchange(m_CloseAction, {})();
  CompleteHideAnimation();
}

}  // namespace Tarn
