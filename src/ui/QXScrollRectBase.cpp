/*
 * Passes a drag on to the scroll view only while QXGraphicManager agrees; where there is no
 * manager to ask, dragging is allowed.
 */
#include "ui/QXScrollRectBase.h"

#include "engine/SceneData.h"
#include "ui/QXGraphicManager.h"

namespace Tarn {

SCENE_DATA(QXScrollRectBase)

static bool MayDrag() {
  auto manager = QXGraphicManager::inst();
  return !manager || manager->OnWillDragScrollRect();
}
void QXScrollRectBase::OnBeginDrag(TouchEvent& e) {
  if (MayDrag()) Super::OnBeginDrag(e);
}
void QXScrollRectBase::OnDrag(TouchEvent& e) {
  if (MayDrag()) Super::OnDrag(e);
}

}  // namespace Tarn
