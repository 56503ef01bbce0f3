#pragma once
#include "ui/PopupUI.h"
#include "ui/QXEffectItem.h"
#include "ui/QXText.h"

namespace Tarn {

// Announces the boss at the start of its battle, then goes. Opened with the season's id.
class WorldBossStartPopup : public PopupUI {
  SCENE_CLASS(WorldBossStartPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void HidePopup() { CompleteHideAnimation(); }

 private:
  Ref<QXAnimationItem> m_AnimationItem;
  Ref<QXText> m_WorldBossNameText;
};

}  // namespace Tarn
