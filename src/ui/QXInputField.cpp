/*
 * After the base class's frame, takes the keyboard's text on Done and empties the field on
 * statuses other than Visible; also registers itself as the default input.
 */
#include "ui/QXInputField.h"

#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(QXInputField)
static const bool isDefault = [] {
  DefaultWidgets().input = &QXInputField::StaticClass();
  return true;
}();

void QXInputField::OnFrame() {
  Super::OnFrame();
  if (!keyboard()) return;
  using Status = TouchKeyboard::Status;
  if (keyboard()->status == Status::Done)
    SetText(keyboard()->text);
  else if (keyboard()->status != Status::Visible)
    SetText("");
}

}  // namespace Tarn
