#pragma once
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

struct TarnCoreData;

// The base of rows that show a random stat of a core: for whom or where it works, and grey when it
// doesn't work for the hero that wears the core.
class CoreStatRow : public Component {
  SCENE_CLASS(CoreStatRow, Component)
 public:
  void SetStatConditionUI();  // none
  void SetStatConditionUI(int32_t index, const TarnCoreData& coreData);

 protected:
  Ref<QXText> m_NameText, m_ConditionText;
  Ref<QXImage> m_ConditionIcon;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Shared<SpriteSet> m_RoleIconSpriteSet, m_RaceIconSpriteSet, m_ContentIconSpriteSet;

 private:
  void ShowCondition(const Ref<Sprite>& icon, const std::string& text);
};

}  // namespace Tarn
