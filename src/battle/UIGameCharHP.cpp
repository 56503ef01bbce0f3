/*
 * Each call shows the gauge at maxAlpha and starts the countdown afresh; when it has faded,
 * BattleDisplay is told to hide it.
 */
#include "battle/UIGameCharHP.h"

#include "battle/BattleServices.h"
#include "battle/CharacterBase.h"
#include "engine/SceneData.h"
#include "engine/Time.h"
#include "ui/QXGauge.h"

namespace Tarn {

SCENE_DATA(UIGameCharHP, FIELDS(canvasGroup, hpGauge, maxAlpha), ON(canvasGroup, self))

void UIGameCharHP::ShowHP(CharacterBase& character) {
  m_Character = &character;
  canvasGroup->SetAlpha(maxAlpha);
  hpGauge->SetFillAmount(character.hpPercent());
  StopRoutine("Disappear");
  StartRoutine(Disappear());
}

Routine UIGameCharHP::Disappear() {
  constexpr double kShowTime = 2, kFadeTime = 0.2;
  co_await WaitSeconds(kShowTime);
  // The fade follows the time passed: after 0.05 of the 0.2 seconds the alpha stands at three
  // quarters of maxAlpha.
  for (double time = 0; time < kFadeTime; time += Time::Delta()) {
    canvasGroup->SetAlpha(maxAlpha * static_cast<float>(1 - time / kFadeTime));
    co_await NextFrame();
  }
  if (m_Character) BattleDisplay::Inst().HideHPGauge(*m_Character);
}

}  // namespace Tarn
