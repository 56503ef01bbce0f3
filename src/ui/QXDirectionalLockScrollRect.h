#pragma once
#include "ui/QXScrollRect.h"
#include "ui/UITypes.h"

namespace Tarn {

// A list that scrolls both ways, but each drag moves it along one axis: that of its first movement.
class QXDirectionalLockScrollRect : public QXScrollRect {
  SCENE_CLASS(QXDirectionalLockScrollRect, QXScrollRect)
 public:
  void OnBeginDrag(TouchEvent& e) override;
  void OnDrag(TouchEvent& e) override;

  bool m_UseDirectionalLock = true;  // counts from the next drag on

 private:
  static Vector2 GetDirectionPosition(Vector2 position, Vector2 pressPosition,
                                      DirectionalState state);
  DirectionalState m_DirectionalState = DirectionalState::None;
};

}  // namespace Tarn
