#pragma once
#include "data/types/AccountTypes.h"
#include "ui/QXButton.h"
#include "ui/QXText.h"

namespace Tarn {

// Leads to the heroes who are out on jobs. Its badge counts the jobs that are finished.
class AssignButtonLinker : public Component {
  SCENE_CLASS(AssignButtonLinker, Component)
 public:
  void OnClickAssignButton();
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine CheckAssignInfo();
  int64_t CheckRemainTime();  // when the next job ends
  void SetButtonState(bool isEnable);
  void SetNotiIcon(int32_t completeCount);
  void UpdateUserData(UserDataFlag updateFlag);

  Ref<QXButton> m_AssignInfoButton;
  Ref<QXText> m_ButtonNameText;
  Ref<SceneObject> m_NotiIconObject;
  Ref<QXText> m_NotiCountText;
  Ref<CanvasGroup> m_CanvasGroup;
  int32_t m_DispathCount = 0, m_CompleteCount = 0;
};

}  // namespace Tarn
