#pragma once
#include <vector>

#include "engine/SceneObject.h"
#include "ui/QXImage.h"

namespace Tarn {

// A panel of stats that slides open and shut. While it moves the screen takes no touches; while it
// is open the back key closes it.
class StatPopupInfo : public Component {
  SCENE_CLASS(StatPopupInfo, Component)
 public:
  static constexpr double MoveDuration = 0.3;  // seconds

  bool isOpen() const { return m_StatPopupInfoYIndex == 1; }
  // onClose: what a press on its button does. onMoved runs at the end of the move.
  void Toggle(Action<> onClose, Action<> onMoved = {});
  void Restore();  // shut, at once

  void OnCreated() override;

 private:
  void SetHeight(float height) { object()->SetHeight(height); }
  void OnMoved(const Action<>& onClose, const Action<>& onMoved);

  Ref<QXImage> m_StatPopupInfoImage;
  Ref<SceneObject> m_StatBtnTransform;  // the arrow
  // Shut and open.
  std::vector<float> m_StatPopupInfoPosYs{0, 300};
  std::vector<Color> m_StatPopupInfoColors{Color(0, 0, 0, 0), Color(0, 0, 0, 0.8f)};
  int32_t m_StatPopupInfoYIndex = 0;
  float m_StatPopupInfoSizeY = 0;  // when shut
  bool m_IsBlocking = false;
};

}  // namespace Tarn
