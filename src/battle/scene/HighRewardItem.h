#pragma once
#include "data/types/UITextEnum.h"
#include "framework/Record.h"
#include "ui/QXEffectGenerator.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

struct TarnRewardData;

// A currency that a battle has brought; the special ones have a title and an effect.
class HighRewardItem : public Component {
  SCENE_CLASS(HighRewardItem, Component)
 public:
  void SetData(UITextEnum textEnum, const TarnRewardData& data);

 private:
  Ref<QXText> m_TitleText;
  Ref<QXImage> m_IconImage;
  Ref<QXText> m_CountText;
  Ref<QXEffectGenerator> m_EffectGenerator;
  Shared<SpriteSet> m_IconSpriteSet;
};

}  // namespace Tarn
