#pragma once
#include "engine/Component.h"
#include "ui/QXText.h"

namespace Tarn {

// The area's chance of extra cards.
class ExplorationFindExtraItem : public Component {
  SCENE_CLASS(ExplorationFindExtraItem, Component)
 public:
  void SetData(int32_t idSearch);

 private:
  void SetTextColor(int32_t power);

  Ref<QXText> m_ExtraExplorationRateText;
};

}  // namespace Tarn
