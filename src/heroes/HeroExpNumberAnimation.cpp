/*
 * Runs a hero's experience number, bar and level together: the number's own animation calls back
 * with its rate, and each update works out the bar from that and notices when a level has been
 * passed.
 */
#include "heroes/HeroExpNumberAnimation.h"

#include <cmath>

#include "battle/scene/UILevelUpText.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"

namespace Tarn {

SCENE_DATA(HeroExpNumberAnimation, FIELDS(levelUpTextPrefab, expCostLinker, expGauge))

void HeroExpNumberAnimation::ChangeNumberAnimation(Growth growth) {
  m_Growth = std::move(growth);
  m_Growth.setLevelAction(m_Growth.lv);
  expCostLinker->SetChangeNumberAnimationUpdateRateCB({this, &HeroExpNumberAnimation::UpdateUI});
  // Must come before the start, so that the first update compares with this growth, not the last
  // one.
  oldValue = m_Growth.fromRate;
  expCostLinker->ChangeNumberAnimation(m_Growth.from, m_Growth.to, m_Growth.duration,
                                       m_Growth.stringFormat);
}

void HeroExpNumberAnimation::StopAnimation() {
  expCostLinker->StopChangeNumberAnimation();
  UpdateUI(1);
}

void HeroExpNumberAnimation::UpdateUI(float rate) {
  const float value = m_Growth.fromRate + (m_Growth.toRate - m_Growth.fromRate) * rate;
  // With rates from 0.5 to 2.25, the end gives 2 levels and a bar at 0.25.
  const float levels = std::floor(value);
  expGauge->SetImmediateValue(rate >= 1 && m_Growth.isLvMax ? 1 : value - levels);
  // Levels passed within one update give a single text, with the highest of them.
  if (levels > std::floor(oldValue)) LevelUp(m_Growth.lv + static_cast<int32_t>(levels));
  oldValue = value;
}

void HeroExpNumberAnimation::LevelUp(int32_t lv) {
  GameObjectPool::Pop(levelUpTextPrefab, m_Growth.levelUpTextParent)->Show();
  m_Growth.setLevelAction(lv);
}

}  // namespace Tarn
