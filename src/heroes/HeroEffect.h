#pragma once
#include "ui/QXEffectItem.h"

namespace Tarn {

// The short effect that plays over a hero, skill or core that has become better.
class HeroEffect : public QXAnimationItem {
  SCENE_CLASS(HeroEffect, QXAnimationItem)
};

}  // namespace Tarn
