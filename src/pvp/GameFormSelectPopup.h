#pragma once
#include "ui/PopupUI.h"

namespace Tarn {

class GameFormSettingPageHandler;

// Picks another saved formation for a battle.
//   {GameFormBattleType, int32_t current index, Action<int32_t> on pick}
class GameFormSelectPopup : public PopupUI {
  SCENE_CLASS(GameFormSelectPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void OnClickListItem(int32_t index);

 private:
  Ref<GameFormSettingPageHandler> m_Handler;
  Action<int32_t> m_OnClickItemAction;
};

}  // namespace Tarn
