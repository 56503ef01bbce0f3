#pragma once
#include "ui/NamedPopupManager.h"
#include "ui/SystemPopup.h"

namespace Tarn {

// The base of the layers that show system dialogs.
class SystemBasePopupManager : public PopupManager {
  SCENE_CLASS(SystemBasePopupManager, PopupManager)
 public:
  Ref<SystemOneButtonPopup> ShowOneButtonPopup(
      const DialogText& text, const DialogText& buttonText = UITextEnum::COMMON_OK);

 private:
  Template<SystemOneButtonPopup> m_OneButtonPopupPrefab;
};

// Above all others: terms of service, failed requests and logins, lost connections.
class SuperOverlayPopupManager
    : public NamedPopupManager<SuperOverlayPopupManager, SystemBasePopupManager> {
  SCENE_CLASS(SuperOverlayPopupManager,
              NamedPopupManager<SuperOverlayPopupManager, SystemBasePopupManager>)
};

}  // namespace Tarn
