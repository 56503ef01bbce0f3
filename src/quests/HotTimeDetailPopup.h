#pragma once
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/TimeTextLinker.h"

namespace Tarn {

// More about a bonus of a timed event. Hides when its time is over.
//   {Ref<Item_HotTimeList>, Action<> onClose}
class HotTimeDetailPopup : public PopupUI {
  SCENE_CLASS(HotTimeDetailPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  Ref<QXText> m_TextTitle, m_TextTime, m_TextDesc;
  Ref<TimeTextLinker> m_TimeTextLinker;
  Ref<QXImage> m_ImageClock;

  Action<> m_CloseAction;
};

}  // namespace Tarn
