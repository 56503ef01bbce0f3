#pragma once
#include <string>

#include "engine/Template.h"
#include "ui/QXGauge.h"
#include "ui/UICostLinker.h"

namespace Tarn {

class UILevelUpText;

// A hero's experience that grows: a number, a bar, and a text that rises with every level.
class HeroExpNumberAnimation : public Component {
  SCENE_CLASS(HeroExpNumberAnimation, Component)
 public:
  struct Growth {
    bool isLvMax = false;  // it ends with a full bar
    int32_t lv = 0;        // at first
    int32_t from = 0, to = 0;
    float fromRate = 0, toRate = 0;  // of the bar; each level that is gained counts 1
    float duration = 0;
    std::string stringFormat = "{0}";
    Ref<SceneObject> levelUpTextParent = {};
    Action<int32_t> setLevelAction = {};  // also told the first one
  };
  void ChangeNumberAnimation(Growth growth);
  void StopAnimation();  // shows the end

 private:
  void UpdateUI(float rate);
  void LevelUp(int32_t lv);

  Template<UILevelUpText> levelUpTextPrefab;
  Ref<UICostLinker> expCostLinker;
  Ref<QXGauge> expGauge;
  Growth m_Growth;
  float oldValue = 0;
};

}  // namespace Tarn
