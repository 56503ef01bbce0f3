#pragma once
#include "data/types/CoreTypes.h"
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// Stands on a text: the name of a core rank, in its colour.
class CoreListItemRankTextSetterItem : public Component {
  SCENE_CLASS(CoreListItemRankTextSetterItem, Component)
 public:
  void OnEnabled() override;

 private:
  Routine ShowRank();

  CORE_RANK m_CoreRank = CORE_RANK::C;
  bool isInit = false;
};

}  // namespace Tarn
