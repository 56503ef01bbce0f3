#pragma once
#include <string>
#include <vector>

#include "engine/Assets.h"
#include "engine/Component.h"
#include "engine/Value.h"

namespace Engine {

void ReadValue(Rect& r, const Value& v);  // x, y, width, height

struct Vertex {
  Vector3 position{0};
  glm::u8vec4 color{255};
  Vector2 uv{0};
};
// The shape of a graphic.
class Mesh {
 public:
  std::vector<Vertex> vertices;
  std::vector<uint32_t> indices;  // three a triangle

  void Clear() { vertices.clear(), indices.clear(); }
  void AddQuad(const Vertex (&corners)[4]);  // in order around the quad
  std::vector<Vertex> Triangles() const;     // three vertices for each triangle
  void SetTriangles(std::vector<Vertex> v);
};
glm::u8vec4 ToBytes(Color c);

// Everything that is seen on a canvas. On its own it is a plain area.
class Graphic : public Component {
  SCENE_CLASS(Graphic, Component)
 public:
  Color color() const { return color_; }
  void SetColor(Color c);
  const Ref<Material>& material() const { return material_; }  // none: the normal look
  void SetMaterial(const Ref<Material>& m);
  // Catches touches, whatever its colour; they don't reach what lies behind.
  bool touch() const { return touch_; }
  void SetTouch(bool on) { touch_ = on; }

  // Of its renderer: multiplied with its own colour.
  Color tint() const { return tint_; }
  void SetTint(Color c) { tint_ = c; }
  float rendererAlpha() const { return tint_.a; }
  void SetRendererAlpha(float a) { tint_.a = a; }

  // The name of the picture that it was told to show, for the text display; mostly none.
  virtual std::string picture() const { return {}; }

  // What is drawn has changed.
  virtual void SetVerticesDirty() {}
  // Built whenever it is asked for, effects included.
  Mesh mesh();

 protected:
  virtual void BuildMesh(Mesh& m);

 private:
  Color color_{1}, tint_{1};
  Ref<Material> material_;
  bool touch_ = false;
};

// Rewrites the mesh of the graphic on the same object, while active.
class MeshEffect : public Component {
  SCENE_CLASS(MeshEffect, Component)
 public:
  virtual void ModifyMesh(Mesh& m) = 0;
  Ref<Graphic> graphic() const;
};

enum class ImageType : int32_t { Simple = 0, Sliced = 1, Filled = 2 };
enum class FillMethod : int32_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

class Image : public Graphic {
  SCENE_CLASS(Image, Graphic)
 public:
  const Ref<Sprite>& sprite() const { return sprite_; }
  void SetSprite(const Ref<Sprite>& s);
  // Shown in place of the sprite while there is one.
  const Ref<Sprite>& overrideSprite() const { return override_; }
  void SetOverrideSprite(const Ref<Sprite>& s);
  // The sprite's size in pixels; 0 by 0 without a sprite.
  void SizeToSprite();

  ImageType type() const { return type_; }
  void SetType(ImageType t);
  float fillAmount() const { return fillAmount_; }  // 0 to 1
  void SetFillAmount(float f);
  FillMethod fillMethod() const { return fillMethod_; }
  void SetFillMethod(FillMethod m);
  // Horizontal: 0 left, 1 right. Vertical: 0 bottom, 1 top. Full circle: 0 bottom, 1 right, 2 top,
  // 3 left.
  int32_t fillOrigin() const { return fillOrigin_; }
  void SetFillOrigin(int32_t o);
  bool clockwise() const { return clockwise_; }
  void SetClockwise(bool c);

  // Takes the renderer's alpha there, in real time; a second call takes over from the first.
  void FadeAlpha(float alpha, double seconds);

  float alphaThreshold = 0;  // touches pass through what is more transparent than this

 private:
  Ref<Sprite> sprite_, override_;
  ImageType type_ = ImageType::Simple;
  FillMethod fillMethod_ = FillMethod::Radial360;
  float fillAmount_ = 1;
  int32_t fillOrigin_ = 0;
  bool clockwise_ = true;
};

class RawImage : public Graphic {
  SCENE_CLASS(RawImage, Graphic)
 public:
  const Ref<Texture>& texture() const { return texture_; }
  void SetTexture(const Ref<Texture>& t);
  // The part of the texture that is shown, from 0 to 1.
  Rect part() const { return part_; }
  void SetPart(Rect r);
  std::string picture() const override { return picture_; }
  void SetPicture(std::string name) { picture_ = std::move(name); }

 private:
  Ref<Texture> texture_;
  Rect part_{0, 0, 1, 1};
  std::string picture_;
};

// Fades a whole object with all below it.
class CanvasGroup : public Component {
  SCENE_CLASS(CanvasGroup, Component)
 public:
  float alpha() const { return alpha_; }
  void SetAlpha(float a) { alpha_ = a; }

 private:
  float alpha_ = 1;
};

}  // namespace Engine
