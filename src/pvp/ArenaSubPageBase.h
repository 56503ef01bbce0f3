#pragma once
#include "engine/Component.h"
#include "framework/Names.h"

namespace Tarn {

// A page of the arena's panel. It fills itself whenever it is shown.
class ArenaSubPageBase : public Component {
  SCENE_CLASS(ArenaSubPageBase, Component)
 public:
  void SetOnUpdatePanel(Action<> action) { m_UpdatePanel = std::move(action); }

 protected:
  Action<> m_UpdatePanel;
};

}  // namespace Tarn
