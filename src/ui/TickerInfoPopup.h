#pragma once
#include "engine/Text.h"
#include "ui/PopupUI.h"

namespace Tarn {

// A notice along the top of the screen that goes away by itself.
class TickerInfoPopup : public PopupUI {
  SCENE_CLASS(TickerInfoPopup, PopupUI)
 public:
  int64_t IDNotice() const { return m_idNotice; }
  void Show(const Args& values) override;  // the notice's id, its text and its seconds
  void InitUI(int64_t idNotice, std::string desc, float disappearTime);

 private:
  Routine Disappear(float disappearTime);

  Ref<Text> m_TextDesc;
  int64_t m_idNotice = 0;
};

}  // namespace Tarn
