/*
 * Shows the saved formations for a battle, reports the index of the chosen one through the
 * caller's action and then hides.
 */
#include "pvp/GameFormSelectPopup.h"

#include "engine/SceneData.h"
#include "pvp/GameFormSettingPageHandler.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GameFormSelectPopup, FIELDS(m_Handler), HANDLERS(OnClickDefaultHideAction),
           LABEL(self, GAMEFORMEDIT_SELECT_GAMEFORM), LABEL(OnClickDefaultHideAction, COMMON_CLOSE))

void GameFormSelectPopup::Show(const Args& values) {
  Super::Show(values);
  // With fewer values the list and the action stay as they were, but the show animation is still
  // completed.
  if (values.size() >= 3) {
    m_OnClickItemAction = values[2].As<Action<int32_t>>();
    m_Handler->SetData(values[0].As<GameFormBattleType>(), values[1].As<int32_t>(),
                       {this, &GameFormSelectPopup::OnClickListItem});
  }
  CompleteShowAnimation();
}
void GameFormSelectPopup::OnClickListItem(int32_t index) {
  m_OnClickItemAction(index);
  HideNoArgument();
}

}  // namespace Tarn
