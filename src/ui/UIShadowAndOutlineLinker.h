/*
 * Declares a mesh effect that keeps one color and one offset each for a shadow and an outline, all
 * of them readable and settable from outside. The two switches that turn the shadow and the
 * outline on have getters but no setters here. Append takes the graphic's own vertices apart from
 * the list being built, so one source can serve for several copies.
 */
#pragma once
#include "ui/QXMeshEffectData.h"

namespace Tarn {

// Gives any graphic a shadow and an outline: copies of its own shape, drawn behind it.
class UIShadowAndOutlineLinker : public MeshEffect {
  SCENE_CLASS(UIShadowAndOutlineLinker, MeshEffect)
 public:
  bool isUseShadow() const { return m_bIsUseShadow; }
  bool isUseOutline() const { return m_bIsUseOutline; }
  Color shadowEffectColor() const { return m_Col_ShadowEffectColor; }
  void SetShadowEffectColor(Color c);
  Vector2 shadowEffectDistance() const { return m_vec2ShadowEffectDistance; }
  void SetShadowEffectDistance(Vector2 distance);
  Color outlineEffectColor() const { return m_Col_EffectColor; }
  void SetOutlineEffectColor(Color c);
  Vector2 outlineEffectDistance() const { return m_vec2EffectDistance; }
  void SetOutlineEffectDistance(Vector2 distance);
  bool useGraphicAlpha() const { return m_bIsUseGraphicAlpha; }
  void SetUseGraphicAlpha(bool on);

  void ModifyMesh(Mesh& m) override;

 private:
  void MarkGraphic();
  void Append(std::vector<Vertex>& all, const std::vector<Vertex>& own, Color color, float x,
              float y) const;

  // Off here while the outline is on, so an instance with untouched fields asks for an outline
  // alone.
  bool m_bIsUseShadow = false;
  Color m_Col_ShadowEffectColor{0, 0, 0, 1};
  Vector2 m_vec2ShadowEffectDistance{2, -2};
  bool m_bIsUseOutline = true;
  Color m_Col_EffectColor{0, 0, 0, 1};
  Vector2 m_vec2EffectDistance{2, -2};
  bool m_bIsUseGraphicAlpha = true;
};

}  // namespace Tarn
