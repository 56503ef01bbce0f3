#include "ui/SystemOverlayPopupManager.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(SystemOverlayPopupManager, FIELDS(m_TickerInfoPopupPrefab), SET(m_Depth, 30))

Ref<TickerInfoPopup> SystemOverlayPopupManager::ShowTickerPopup(int64_t idNotice, std::string desc,
                                                                float disappearTime) {
  return ShowPopup(m_TickerInfoPopupPrefab, {idNotice, std::move(desc), disappearTime});
}

}  // namespace Tarn
