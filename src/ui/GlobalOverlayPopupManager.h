#pragma once
#include "data/types/PurchaseTypes.h"
#include "ui/NamedPopupManager.h"

namespace Tarn {

// The layer for what can be bought anywhere, and for what came of it.
class GlobalOverlayPopupManager : public NamedPopupManager<GlobalOverlayPopupManager> {
  SCENE_CLASS(GlobalOverlayPopupManager, NamedPopupManager<GlobalOverlayPopupManager>)
 public:
  Ref<PopupUI> ShowPurchaseGoldPopup();
  Ref<PopupUI> ShowPurchaseCashPopup();
  // None while the player has silenced such offers.
  Ref<PopupUI> ShowPurchaseCrmPopup(int32_t idCrmPopup);
  Ref<PopupUI> ShowRewardResultPopup(int32_t idGoods);
  Ref<PopupUI> ShowRewardResultPopup(RewardResultPopupType type);
};

}  // namespace Tarn
