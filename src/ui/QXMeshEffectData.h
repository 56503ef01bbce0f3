#pragma once
#include "engine/Graphic.h"
#include "framework/Names.h"

namespace Engine {
struct SceneFields;
}

namespace Tarn {

// The settings of a shadow or an outline.
struct QXMeshEffectData {
  using Self = QXMeshEffectData;
  void DescribeScene(SceneFields& s);

  bool m_isUse = false;
  Color m_color{0, 0, 0, 1};
  Vector2 m_distance{2, -2};  // right and up
  bool m_isUseGraphicAlpha = true;

  // A distance within the allowed range, 600 on each axis.
  static Vector2 CheckDistance(Vector2 distance);
  // The colour of a copy of a vertex.
  static glm::u8vec4 Tinted(glm::u8vec4 color, glm::u8vec4 vertex, bool isUseGraphicAlpha);
};

}  // namespace Tarn
