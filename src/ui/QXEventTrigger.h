#pragma once
#include "engine/EventTrigger.h"
#include "framework/Names.h"

namespace Tarn {

// Adds a long press, half a second, and can hand what it doesn't handle to what it lies on: a drag
// that begins on a row still moves the list. Scene data binds to "LongDown" and "LongUp":
//   TRIGGER(m_Row, LongDown, OnShowDetail)
// Stands before the button of its object, so that a long press is no click.
class QXEventTrigger : public EventTrigger {
  SCENE_CLASS(QXEventTrigger, EventTrigger)
 public:
  void OnPointerDown(TouchEvent& e) override;
  void OnPointerUp(TouchEvent& e) override;
  void OnPointerExit(TouchEvent& e) override;
  void OnPointerClick(TouchEvent& e) override;
  void OnPossibleDrag(TouchEvent& e) override;

  void InvokePointerLongDown();
  bool InvokeOnPointerLongDown() { return RaiseBound("LongDown") > 0; }

 private:
  Ref<SceneObject> Execute(TouchKind kind, TouchEvent& e);

  bool m_isInherit = true;
  bool m_isDown = false, m_isUsed = false;
};

}  // namespace Tarn
