#pragma once
#include "data/types/StatTypes.h"
#include "ui/QXText.h"

namespace Tarn {

class StatCalculator;

// Stands on a text that shows one stat, beside its name. Pages look for all of them on themselves.
class HeroStatusInfoLinker : public Component {
  SCENE_CLASS(HeroStatusInfoLinker, Component)
 public:
  void SetData(const StatCalculator& statCalculator);
  void OnCreated() override;

 private:
  STAT_TYPE m_StatType{};
  int32_t m_Stat = 0;  // a stat of that type
  Ref<QXText> m_NameText;
  Ref<QXText> m_Text;
};

}  // namespace Tarn
