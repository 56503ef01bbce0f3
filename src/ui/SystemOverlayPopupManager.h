#pragma once
#include "data/types/AccountTypes.h"
#include "ui/NamedPopupManager.h"
#include "ui/TickerInfoPopup.h"

namespace Tarn {

// The layer for what reports itself while the player does something else: notices, achievements,
// the automatic exploration.
class SystemOverlayPopupManager : public NamedPopupManager<SystemOverlayPopupManager> {
  SCENE_CLASS(SystemOverlayPopupManager, NamedPopupManager<SystemOverlayPopupManager>)
 public:
  Ref<TickerInfoPopup> ShowTickerPopup(int64_t idNotice, std::string desc, float disappearTime);

  void OnCreated() override;

 private:
  void OnUpdateUserData(UserDataFlag updateUserDataflag);

  Template<TickerInfoPopup> m_TickerInfoPopupPrefab;
};

}  // namespace Tarn
