#pragma once
#include <string>

#include "engine/Curve.h"
#include "engine/Graphic.h"
#include "framework/Names.h"
#include "ui/QXText.h"

namespace Tarn {

// A line of text that rises and fades. It comes from the object pool and goes back there by itself.
class SystemRewardMessageLinker : public Component {
  SCENE_CLASS(SystemRewardMessageLinker, Component)
 public:
  // The speed is the seconds that it rises for.
  void SetMessage(const std::string& str, float speed, Vector3 pos = Vector3(0));
  void DoShow(float delay);  // fully visible for so long

  void OnCreated() override;

 private:
  Routine IE_DoShow_(float delay);
  Routine Fade(Curve alpha, double seconds);

  Ref<CanvasGroup> m_CG_Root;
  Ref<Image> m_Img_Back;
  Ref<QXText> m_Text;
  float m_fSpeed = 0;
  Curve m_Anim_FadeIn, m_Anim_FadeOut;
  Vector2 m_ImgOffsetSize{0};  // the room around the text
};

}  // namespace Tarn
