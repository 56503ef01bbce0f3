#pragma once
#include <memory>
#include <vector>

#include "engine/Assets.h"

namespace Engine {

// What an object is drawn with, while it is enabled.
class Renderer : public Component {
  SCENE_CLASS(Renderer, Component)
 public:
  // Copies that nobody else has: changes show on this object alone.
  const std::vector<Ref<Material>>& materials();
  // Anything that is shared with others; none clears it.
  void SetMaterial(const Ref<Material>& material);

 private:
  std::vector<Ref<Material>> m_Materials;  // shared, as scene data names them
  std::vector<Ref<Material>> materials_;
  std::vector<std::unique_ptr<Material>> copies_;
  bool isSet_ = false;
};

}  // namespace Engine
