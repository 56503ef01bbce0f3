#pragma once
#include "engine/Tween.h"
#include "ui/QXText.h"

namespace Tarn {

// A text that rises over a hero who has gained a level, and fades.
class UILevelUpText : public Component {
  SCENE_CLASS(UILevelUpText, Component)
 public:
  void Show();

  void OnCreated() override;
  void OnDisabled() override;

 private:
  void Disappear();

  Ref<QXText> uiText;
  Tween moveUpTweener;
};

}  // namespace Tarn
