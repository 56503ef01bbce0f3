#pragma once
#include "engine/InputField.h"
#include "framework/Names.h"

namespace Tarn {

// Takes what was typed when the device's keyboard closes; cancelled, it is empty.
class QXInputField : public InputField {
  SCENE_CLASS(QXInputField, InputField)
 public:
  void OnFrame() override;
};

}  // namespace Tarn
