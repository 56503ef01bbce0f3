#pragma once
#include <vector>

#include "engine/SceneObject.h"
#include "framework/Names.h"
#include "ui/QXImage.h"

namespace Tarn {

// The stars of an evolution grade. A large one stands for five small ones, from grade 6 on.
class EvoStarItem : public Component {
  SCENE_CLASS(EvoStarItem, Component)
 public:
  void SetEvo(int32_t evo);
  void SetEmpty();

 private:
  std::vector<Ref<QXImage>> m_SmallStarImages, m_LargeStarImages;
  Ref<SceneObject> m_SmallStarGroup;  // moves aside for the large ones
  Vector2 m_SmallStarOffset{0};
};

}  // namespace Tarn
