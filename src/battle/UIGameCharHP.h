#pragma once
#include "engine/Graphic.h"
#include "framework/Names.h"

namespace Tarn {

class CharacterBase;
class QXGauge;

// The hit points over a unit that was hit. They fade when nothing hits it any more, which is told
// to BattleDisplay.
class UIGameCharHP : public Component {
  SCENE_CLASS(UIGameCharHP, Component)
 public:
  void SetMaxAlpha(float alpha) { maxAlpha = alpha; }
  void ShowHP(CharacterBase& character);

 private:
  Routine Disappear();

  Ref<CanvasGroup> canvasGroup;
  Ref<QXGauge> hpGauge;
  Ref<CharacterBase> m_Character;
  float maxAlpha = 1;
};

}  // namespace Tarn
