#pragma once
#include <vector>

#include "cores/CoreListFilterButtonItem.h"
#include "cores/CorePageTypes.h"
#include "records/CoreFilterFlag.h"
#include "ui/PopupUI.h"

namespace Tarn {

// What the core list shows: rows of ticks, which count once they are confirmed.
//   {CoreFilterFlag, CoreListSortType}
class CoreFilterPopup : public PopupUI {
  SCENE_CLASS(CoreFilterPopup, PopupUI)
 public:
  CoreFilterFlag filterFlag;  // as it was confirmed last

  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void ShowPopup(const CoreFilterFlag& flag, CoreListSortType sortType);
  Ref<CoreFilterPopup> SetOnConfirmButton(Action<Ref<CoreFilterPopup>> onClick);

  void OnClickFilterItem(Ref<CoreListFilterButtonItem> item);
  void OnClickResetButton();
  void OnClickConfirmButton();
  void OnClickHideButton() { HideNoArgument(); }

 private:
  void UpdateUI();

  Ref<SceneObject> m_EvoRow, m_RankRow;
  std::vector<Ref<CoreListFilterButtonItem>> m_RaceFilterButtons, m_RoleFilterButtons,
      m_EvoFilterButtons, m_RankFilterButtons, m_LockFilterButtons;
  CoreFilterFlag m_TempFilterFlag;
  Action<Ref<CoreFilterPopup>> m_OnClickConfirmButton;
};

}  // namespace Tarn
