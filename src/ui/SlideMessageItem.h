#pragma once
#include <string>

#include "ui/QXEffectItem.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

// A message that slides in, on a ground as large as its text, and goes by itself.
class SlideMessageItem : public Component {
  SCENE_CLASS(SlideMessageItem, Component)
 public:
  void SetDescText(const std::string& desc);
  void Play();

  void OnCreated() override;

 private:
  Ref<QXAnimationItem> m_AnimationItem;
  Ref<QXText> m_Text;
  Ref<QXImage> m_ImageBG;
  Vector2 m_OrgBgSize{0};  // the room around the text
};

}  // namespace Tarn
