/*
 * Colours the graphic on its own object on the first frame; without a palette or a graphic it
 * changes nothing.
 */
#include "battle/UIGameColorSetter.h"

#include "engine/Graphic.h"
#include "engine/SceneData.h"
#include "framework/GlobalDataStore.h"

namespace Tarn {

SCENE_DATA(UIGameColorSetter, FIELDS(colorType))

void UIGameColorSetter::OnFirstFrame() {
  auto palette = GlobalDataStore::Inst();
  auto graphic = object()->Get<Graphic>();
  if (palette && graphic) graphic->SetColor(palette->GetGameColor(colorType));
}

}  // namespace Tarn
