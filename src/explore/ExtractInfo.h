#pragma once
#include "engine/Args.h"
#include "ui/PanelManager.h"

namespace Tarn {

// What may come out of an extraction: the recipe, and perhaps how often it is done.
inline void ShowExtractInfo(const Args& values) {
  Template<PopupUI> popup;
  popup.source = FindTemplate("ExtractItemInfoPopup").source;
  if (popup) PanelManager::inst()->ShowPopup(popup, values);
}

}  // namespace Tarn
