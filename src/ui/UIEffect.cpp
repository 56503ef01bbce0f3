/*
 * Lets a clip's event call OnEnd, which deactivates the effect's object.
 */
#include "ui/UIEffect.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(UIEffect, CALLS(OnEnd))

void UIEffect::OnEnd() { object()->SetActive(false); }

}  // namespace Tarn
