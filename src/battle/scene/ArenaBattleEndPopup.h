#pragma once
#include "ui/PopupUI.h"
#include "ui/QXEffectItem.h"

namespace Tarn {

// Warns that none of the player's elite heroes is left. When the warning has run, it says so: then
// a support hero comes in by itself.
class ArenaBattleEndPopup : public PopupUI {
  SCENE_CLASS(ArenaBattleEndPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  Ref<ArenaBattleEndPopup> SetOnCompleteAction(Action<> onCompleteAction);
  void SetDelay(float delay);  // seconds of the battle until the warning

 private:
  Routine WaitForDelay(float delay);
  void ShowObject(bool value);
  void OnCompleteAnimationItem(Ref<QXEffectItem> item);

  Ref<QXAnimationItem> m_AnimationItem;
  Action<> m_OnCompleteAction;
};

}  // namespace Tarn
