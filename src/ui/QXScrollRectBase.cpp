#include "ui/QXScrollRectBase.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(QXScrollRectBase)

void QXScrollRectBase::OnBeginDrag(TouchEvent& e) { Super::OnBeginDrag(e); }
void QXScrollRectBase::OnDrag(TouchEvent& e) { Super::OnDrag(e); }

}  // namespace Tarn
