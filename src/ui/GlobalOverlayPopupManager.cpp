/*
 * Opens the purchase and reward popups by name, passing on the values they need, and returns what
 * ShowPopupByName gives.
 */
#include "ui/GlobalOverlayPopupManager.h"

#include "engine/SceneData.h"
#include "records/DeviceRecords.h"
#include "records/DeviceSaveManager.h"
#include "server/ServerTime.h"

namespace Tarn {

SCENE_DATA(GlobalOverlayPopupManager, SET(m_Depth, 40))

Ref<PopupUI> GlobalOverlayPopupManager::ShowPurchaseGoldPopup() {
  return ShowPopupByName("PurchaseGoldPopup");
}
Ref<PopupUI> GlobalOverlayPopupManager::ShowPurchaseCashPopup() {
  return ShowPopupByName("PurchaseCashPopup");
}

Ref<PopupUI> GlobalOverlayPopupManager::ShowPurchaseCrmPopup(int32_t idCrmPopup) {
  auto& settings = *DeviceSaveManager::Inst()->gameSettingData;
  // While offers are silenced, the caller gets an empty reference until the server's time reaches
  // savedMidNightTime. The first call at or after that moment clears both settings and opens the
  // popup, so later calls skip the clock.
  if (settings.isShopCrmOff) {
    if (TarnHandler::serverTime() < settings.savedMidNightTime) return {};
    settings.isShopCrmOff = false;
    settings.savedMidNightTime = 0;
  }
  return ShowPopupByName("PurchaseCrmPopup", {idCrmPopup});
}

Ref<PopupUI> GlobalOverlayPopupManager::ShowRewardResultPopup(int32_t idGoods) {
  return ShowPopupByName("RewardResultListPopup", {RewardResultPopupType::Purchase, idGoods});
}
Ref<PopupUI> GlobalOverlayPopupManager::ShowRewardResultPopup(RewardResultPopupType type) {
  return ShowPopupByName("RewardResultListPopup", {type});
}

}  // namespace Tarn
