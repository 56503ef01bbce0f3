#pragma once
#include "ui/QXGrayScaleGroup.h"

namespace Tarn {

// The lobby's way to the guild's base; grey without a guild.
class GuildButtonItem : public Component {
  SCENE_CLASS(GuildButtonItem, Component)
 public:
  void OnClickBtn();

  void OnEnabled() override;

 private:
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
};

}  // namespace Tarn
