/*
 * Shows a one-button dialog by passing the message and the button's text, in this order, as
 * arguments to ShowPopup with the layer's prefab.
 */
#include "ui/SystemBasePopupManager.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(SystemBasePopupManager, FIELDS(m_OneButtonPopupPrefab))
SCENE_DATA(SuperOverlayPopupManager, SET(m_Depth, 10))

Ref<SystemOneButtonPopup> SystemBasePopupManager::ShowOneButtonPopup(const DialogText& text,
                                                                     const DialogText& buttonText) {
  return ShowPopup(m_OneButtonPopupPrefab, {text.text, buttonText.text});
}

}  // namespace Tarn
