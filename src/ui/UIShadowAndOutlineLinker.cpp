/*
 * Gives a graphic a shadow and an outline by adding shifted, recoloured copies of its triangles to
 * the mesh. The setters store a value and mark the graphic's vertices as dirty, so that the mesh
 * is built again. ModifyMesh then puts the shadow first, the outline next and the graphic itself
 * last, with Append making each copy.
 */
#include "ui/UIShadowAndOutlineLinker.h"

#include <algorithm>

#include "engine/SceneData.h"

namespace Tarn {

void QXMeshEffectData::DescribeScene(SceneFields& s) {
  FIELDS(m_isUse, m_color, m_distance, m_isUseGraphicAlpha);
}

Vector2 QXMeshEffectData::CheckDistance(Vector2 distance) {
  constexpr float kMax = 600;
  return {std::clamp(distance.x, -kMax, kMax), std::clamp(distance.y, -kMax, kMax)};
}

glm::u8vec4 QXMeshEffectData::Tinted(glm::u8vec4 color, glm::u8vec4 vertex,
                                     bool isUseGraphicAlpha) {
  // Scales the effect's alpha by the vertex's, so it fades with the graphic: 128 and 128 give 64.
  // The product is computed as int and can't overflow a byte before the division.
  if (isUseGraphicAlpha) color.a = static_cast<uint8_t>(color.a * vertex.a / 255);
  return color;
}

SCENE_DATA(UIShadowAndOutlineLinker,
           FIELDS(m_bIsUseShadow, m_Col_ShadowEffectColor, m_vec2ShadowEffectDistance,
                  m_bIsUseOutline, m_Col_EffectColor, m_vec2EffectDistance, m_bIsUseGraphicAlpha))

void UIShadowAndOutlineLinker::MarkGraphic() {
  if (auto g = graphic()) g->SetVerticesDirty();
}
void UIShadowAndOutlineLinker::SetShadowEffectColor(Color c) {
  m_Col_ShadowEffectColor = c;
  MarkGraphic();
}
void UIShadowAndOutlineLinker::SetShadowEffectDistance(Vector2 distance) {
  m_vec2ShadowEffectDistance = QXMeshEffectData::CheckDistance(distance);
  MarkGraphic();
}
void UIShadowAndOutlineLinker::SetOutlineEffectColor(Color c) {
  m_Col_EffectColor = c;
  MarkGraphic();
}
void UIShadowAndOutlineLinker::SetOutlineEffectDistance(Vector2 distance) {
  m_vec2EffectDistance = QXMeshEffectData::CheckDistance(distance);
  MarkGraphic();
}
void UIShadowAndOutlineLinker::SetUseGraphicAlpha(bool on) {
  m_bIsUseGraphicAlpha = on;
  MarkGraphic();
}

void UIShadowAndOutlineLinker::Append(std::vector<Vertex>& all, const std::vector<Vertex>& own,
                                      Color color, float x, float y) const {
  const glm::u8vec4 bytes = ToBytes(color);
  // Each vertex is taken by value, because own is needed unchanged for the next copy.
  for (Vertex v : own) {
    v.position += Vector3(x, y, 0);
    v.color = QXMeshEffectData::Tinted(bytes, v.color, m_bIsUseGraphicAlpha);
    all.push_back(v);
  }
}

void UIShadowAndOutlineLinker::ModifyMesh(Mesh& m) {
  const std::vector<Vertex> own = m.Triangles();
  std::vector<Vertex> all;
  // Room for the largest case: three shadow copies, eight outline copies and the graphic itself.
  all.reserve(own.size() * 12);
  const auto [ox, oy] = std::pair(m_vec2EffectDistance.x, m_vec2EffectDistance.y);
  if (m_bIsUseShadow) {
    const auto [x, y] = std::pair(m_vec2ShadowEffectDistance.x, m_vec2ShadowEffectDistance.y);
    Append(all, own, m_Col_ShadowEffectColor, x, y);
    if (m_bIsUseOutline) {  // as wide as the graphic with its outline
      Append(all, own, m_Col_ShadowEffectColor, x + ox, y);
      Append(all, own, m_Col_ShadowEffectColor, x - ox, y);
    }
  }
  if (m_bIsUseOutline) {
    // Four corners and four sides; with the corners alone, a large distance would leave gaps
    // between the copies.
    const Vector2 around[] = {{ox, oy}, {ox, -oy}, {-ox, oy}, {-ox, -oy},
                              {ox, 0},  {-ox, 0},  {0, oy},   {0, -oy}};
    for (Vector2 d : around) Append(all, own, m_Col_EffectColor, d.x, d.y);
  }
  // Last, so that the graphic is drawn over its copies.
  all.insert(all.end(), own.begin(), own.end());
  m.SetTriangles(std::move(all));
}

}  // namespace Tarn
