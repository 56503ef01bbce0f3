/*
 * Holds a drag to one axis by passing the base class a copy of the touch in which the coordinate
 * across the chosen axis stays at the point of the press.
 */
#include "ui/QXDirectionalLockScrollRect.h"

#include <cmath>

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(QXDirectionalLockScrollRect, FIELDS(m_UseDirectionalLock))

Vector2 QXDirectionalLockScrollRect::GetDirectionPosition(Vector2 position, Vector2 pressPosition,
                                                          DirectionalState state) {
  // For a press at (100, 200) and a touch now at (140, 230), DirectionX gives (140, 200) and
  // DirectionY gives (100, 230); None lets both through.
  return {state == DirectionalState::DirectionY ? pressPosition.x : position.x,
          state == DirectionalState::DirectionX ? pressPosition.y : position.y};
}

// The record of the touch belongs to others, too: the list gets one of its own.
void QXDirectionalLockScrollRect::OnBeginDrag(TouchEvent& e) {
  // A tie goes to DirectionX. The choice holds until the next drag begins.
  m_DirectionalState = !m_UseDirectionalLock                        ? DirectionalState::None
                       : std::abs(e.delta.x) >= std::abs(e.delta.y) ? DirectionalState::DirectionX
                                                                    : DirectionalState::DirectionY;
  TouchEvent locked = e;
  locked.position = GetDirectionPosition(e.position, e.pressPosition, m_DirectionalState);
  Super::OnBeginDrag(locked);
}
void QXDirectionalLockScrollRect::OnDrag(TouchEvent& e) {
  TouchEvent locked = e;
  locked.position = GetDirectionPosition(e.position, e.pressPosition, m_DirectionalState);
  Super::OnDrag(locked);
}

}  // namespace Tarn
