/*
 * Turns touches into bound events and adds a long press, timed from Down. Once LongDown has run,
 * m_isUsed stays set until the next Down, so that Up also raises LongUp and the click that follows
 * is swallowed. Clicks and possible drags that nothing bound here takes are offered to the parents
 * if m_isInherit is on.
 */
#include "ui/QXEventTrigger.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(QXEventTrigger, FIELDS(m_isInherit))
static const bool isDefault = [] {
  DefaultWidgets().trigger = &QXEventTrigger::StaticClass();
  return true;
}();

void QXEventTrigger::OnPointerDown(TouchEvent& e) {
  m_isDown = true;
  m_isUsed = false;
  Run(TouchKind::Down, e);
  Invoke(&QXEventTrigger::InvokePointerLongDown, 0.5);
}
void QXEventTrigger::OnPointerUp(TouchEvent& e) {
  m_isDown = false;
  CancelInvoke(&QXEventTrigger::InvokePointerLongDown);
  if (m_isUsed) RaiseBound("LongUp");
  Run(TouchKind::Up, e);
}
void QXEventTrigger::OnPointerExit(TouchEvent& e) {
  Run(TouchKind::Exit, e);
  if (m_isDown) CancelInvoke(&QXEventTrigger::InvokePointerLongDown);
}
void QXEventTrigger::OnPointerClick(TouchEvent& e) {
  if (m_isUsed)
    e.used = true;
  else
    Execute(TouchKind::Click, e);
}
void QXEventTrigger::OnPossibleDrag(TouchEvent& e) {
  e.dragTarget = Execute(TouchKind::PossibleDrag, e);
}

void QXEventTrigger::InvokePointerLongDown() {
  // With nothing bound m_isUsed stays false, and the click still counts.
  if (BoundCount("LongDown") == 0) return;
  m_isUsed = true;
  RaiseBound("LongDown");
}

// Tells which object took the event.
Ref<SceneObject> QXEventTrigger::Execute(TouchKind kind, TouchEvent& e) {
  if (Run(kind, e) || !m_isInherit) return object();
  if (auto taken = Input::SendUp(kind, object()->parent(), e)) return taken;
  // Another enabled component on this object that handles the event keeps it, so no object is
  // named and the long press below is left out.
  for (auto* c : object()->components()) {
    if (c == this || !c->enabled()) continue;
    if (kind == TouchKind::Click ? dynamic_cast<ClickHandler*>(c) != nullptr
                                 : dynamic_cast<PossibleDragHandler*>(c) != nullptr)
      return {};
  }
  if (kind == TouchKind::Click) InvokeOnPointerLongDown();  // a touch does what a long press does
  return object();
}

}  // namespace Tarn
