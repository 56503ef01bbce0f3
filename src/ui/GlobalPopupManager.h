#pragma once
#include "ui/NamedPopupManager.h"

namespace Tarn {

// The general layer for popups of the game's features.
class GlobalPopupManager : public NamedPopupManager<GlobalPopupManager> {
  SCENE_CLASS(GlobalPopupManager, NamedPopupManager<GlobalPopupManager>)
};

}  // namespace Tarn
