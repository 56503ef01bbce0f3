#pragma once
#include "ui/PopupUI.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// Covers the wait for an arena battle, and counts down to its start. Against another player the
// count ends when the server starts the battle; against a stored team the battle starts when the
// count has ended. Opened with whether it is a stored team, and the battle's speed.
class ArenaBattleStartPopup : public PopupUI {
  SCENE_CLASS(ArenaBattleStartPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void SetStartTime(int64_t serverStartTime);
  void ShowLoopObject() { ShowObject(true); }
  void ShowOnceObject() { ShowObject(false); }

 private:
  Routine WaitForStart(double seconds);
  void ShowObject(bool isLoop);
  void ChangeUpdateModeNormal(float speed);

  Ref<Animator> m_LoopAnimator;
  Ref<QXAnimationItem> m_OnceAnimationItem;
  float m_OncePlayTime = 2;  // the length of its clip
};

}  // namespace Tarn
