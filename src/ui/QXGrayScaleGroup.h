#pragma once
#include <vector>

#include "ui/QXButton.h"

namespace Tarn {

// Turns a part of a screen grey and back.
class QXGrayScaleGroup : public Component {
  SCENE_CLASS(QXGrayScaleGroup, Component)
 public:
  bool active() const { return m_IsActive; }
  void SetActive(bool isActive);
  void UpdateActive();

  void OnCreated() override;

 private:
  bool m_IsActive = false;
  bool m_IncludeChildren = true;
  std::vector<Ref<Graphic>> m_GrayScaleList;
  std::vector<Ref<QXButton>> m_ButtonList;
};

}  // namespace Tarn
