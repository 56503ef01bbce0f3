/*
 * Hands out an object's materials, copying the shared ones when they are first asked for.
 */
#include "engine/Renderer.h"

#include "engine/SceneData.h"

namespace Engine {

SCENE_DATA(Renderer, FIELDS(m_Materials))

const std::vector<Ref<Material>>& Renderer::materials() {
  if (!isSet_) {
    isSet_ = true;
    for (auto& shared : m_Materials) {
      if (!shared) continue;
      auto& own = copies_.emplace_back(std::make_unique<Material>());
      shared->CopyTo(*own);
      materials_.push_back(own.get());
    }
  }
  return materials_;
}

void Renderer::SetMaterial(const Ref<Material>& material) {
  // Set for none as well, or materials() would bring the shared ones back.
  isSet_ = true;
  materials_.clear();
  copies_.clear();
  if (material) materials_.push_back(material);
}

}  // namespace Engine
