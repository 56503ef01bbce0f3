#pragma once
#include <cstdint>

#include "ui/QXText.h"

namespace Tarn {

// How many chests of race battles wait, and whether one can be taken. Leads to them.
class GameFormEditRaceBoxItem : public Component {
  SCENE_CLASS(GameFormEditRaceBoxItem, Component)
 public:
  void SetData();
  void OnClickBtn();
  void OnCreated() override;

 private:
  Routine WaitTimeEnd();
  void OnTimeEnd();

  Ref<SceneObject> m_EmptyObject, m_NormalObject, m_CompleteObject;
  Ref<QXText> m_BoxCountText;
  int64_t m_ClosestEndTime = INT64_MAX;
  Color m_OriginalCounTextColor{1};
};

}  // namespace Tarn
