#pragma once
#include "engine/Text.h"
#include "framework/Names.h"

namespace Tarn {

class QXImage;

// A buff on a hero's card, with the number of its casts.
class BuffIconItem : public Component {
  SCENE_CLASS(BuffIconItem, Component)
 public:
  void Show(const Ref<Sprite>& iconSprite, int32_t number, int32_t index);
  void SetNumber(int32_t number);  // none for a single one
  void Hide() { object()->SetActive(false); }

 private:
  Ref<QXImage> m_IconImage;
  Ref<Text> m_NumberText;
};

}  // namespace Tarn
