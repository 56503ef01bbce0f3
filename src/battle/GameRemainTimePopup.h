#pragma once
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

// The time that is left for a battle, while the player thinks about leaving it.
class GameRemainTimePopup : public PopupUI {
  SCENE_CLASS(GameRemainTimePopup, PopupUI)
 public:
  void Show(const Args& values) override;  // the server's time of the end

 private:
  void ShowPopup(int64_t serverEndTime);

  Ref<QXText> m_RemainTimeText;
  RoutineHandle m_Countdown;
};

}  // namespace Tarn
