#include "ui/GlobalOverlayPopupManager.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(GlobalOverlayPopupManager, SET(m_Depth, 40))

Ref<PopupUI> GlobalOverlayPopupManager::ShowPurchaseGoldPopup() {
  return ShowPopupByName("PurchaseGoldPopup");
}
Ref<PopupUI> GlobalOverlayPopupManager::ShowPurchaseCashPopup() {
  return ShowPopupByName("PurchaseCashPopup");
}
Ref<PopupUI> GlobalOverlayPopupManager::ShowRewardResultPopup(int32_t idGoods) {
  return ShowPopupByName("RewardResultListPopup", {RewardResultPopupType::Purchase, idGoods});
}
Ref<PopupUI> GlobalOverlayPopupManager::ShowRewardResultPopup(RewardResultPopupType type) {
  return ShowPopupByName("RewardResultListPopup", {type});
}

}  // namespace Tarn
