/*
 * Builds the meshes of graphics and keeps the settings that they are drawn from. Graphic::mesh has
 * BuildMesh fill a new mesh and passes it through the active effects on the same object, so no
 * result is kept here. Setters that change the look of the mesh call SetVerticesDirty, which does
 * nothing in Graphic itself and is there for subclasses. Image fades share one list, which a
 * function in the Move step works through by real time.
 */
#include "engine/Graphic.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/Caption.h"
#include "engine/Frame.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/Time.h"

namespace Engine {

SCENE_DATA(Graphic, FIELD_AS(color, color_), FIELD_AS(material, material_), FIELD_AS(touch, touch_))
SCENE_DATA(MeshEffect)
SCENE_DATA(Image, FIELD_AS(sprite, sprite_), FIELD_AS(overrideSprite, override_),
           FIELD_AS(type, type_), FIELD_AS(fillAmount, fillAmount_),
           FIELD_AS(fillMethod, fillMethod_), FIELD_AS(fillOrigin, fillOrigin_),
           FIELD_AS(clockwise, clockwise_), FIELDS(alphaThreshold))
SCENE_DATA(RawImage, FIELD_AS(texture, texture_), FIELD_AS(part, part_))
SCENE_DATA(CanvasGroup, FIELD_AS(alpha, alpha_))

void ReadValue(Rect& r, const Value& v) {
  std::vector<float> n;
  ReadValue(n, v);
  if (n.size() != 4) throw ValueError("a rectangle has x, y, width and height");
  r = {n[0], n[1], n[2], n[3]};
}

// ----- Mesh -----

void Mesh::AddQuad(const Vertex (&corners)[4]) {
  auto first = static_cast<uint32_t>(vertices.size());
  vertices.insert(vertices.end(), std::begin(corners), std::end(corners));
  // Two triangles that share a diagonal, counted from the first new vertex: a second quad gets 4 5
  // 6 and 6 7 4.
  for (uint32_t i : {0u, 1u, 2u, 2u, 3u, 0u}) indices.push_back(first + i);
}
std::vector<Vertex> Mesh::Triangles() const {
  std::vector<Vertex> r;
  r.reserve(indices.size());
  for (uint32_t i : indices) r.push_back(vertices.at(i));
  return r;
}
void Mesh::SetTriangles(std::vector<Vertex> v) {
  vertices = std::move(v);
  // Vertices beyond the last full triangle get no index: 8 vertices give 6 indices.
  indices.resize(vertices.size() / 3 * 3);
  for (uint32_t i = 0; i < indices.size(); ++i) indices[i] = i;
}
// Rounds rather than cuts off: 0.25 gives 63.75 and so 64. Clamping first keeps values outside 0
// to 1 from wrapping around in a byte.
glm::u8vec4 ToBytes(Color c) { return glm::round(glm::clamp(c, 0.f, 1.f) * 255.f); }

// ----- Graphic -----

void Graphic::SetColor(Color c) {
  if (color_ == c) return;
  color_ = c;
  SetVerticesDirty();
}
void Graphic::SetMaterial(const Ref<Material>& m) { material_ = m; }

Mesh Graphic::mesh() {
  Mesh m;
  BuildMesh(m);
  // Each effect gets the mesh as the one before it left it.
  for (auto& e : object()->GetAll<MeshEffect>())
    if (e->ActiveAndEnabled()) e->ModifyMesh(m);
  return m;
}
void Graphic::BuildMesh(Mesh& m) {
  Rect r = object()->rect();
  auto c = ToBytes(color_);
  m.AddQuad({{{r.x, r.top(), 0}, c, {0, 1}},
             {{r.right(), r.top(), 0}, c, {1, 1}},
             {{r.right(), r.y, 0}, c, {1, 0}},
             {{r.x, r.y, 0}, c, {0, 0}}});
}
Ref<Graphic> MeshEffect::graphic() const { return object()->Get<Graphic>(); }

// ----- Image -----

void Image::SetSprite(const Ref<Sprite>& s) {
  sprite_ = s, SetVerticesDirty();
  SetCaption(*this, "");
}
void Image::SetOverrideSprite(const Ref<Sprite>& s) { override_ = s, SetVerticesDirty(); }
void Image::SetType(ImageType t) { type_ = t, SetVerticesDirty(); }
void Image::SetFillAmount(float f) {
  // Asking for f > 0 first turns NaN into 0 as well.
  fillAmount_ = f > 0 ? std::min(f, 1.f) : 0;
  SetVerticesDirty();
}
void Image::SetFillMethod(FillMethod m) { fillMethod_ = m, SetVerticesDirty(); }
void Image::SetFillOrigin(int32_t o) { fillOrigin_ = o, SetVerticesDirty(); }
void Image::SetClockwise(bool c) { clockwise_ = c, SetVerticesDirty(); }

void Image::SizeToSprite() {
  const Ref<Sprite>& s = override_ ? override_ : sprite_;
  object()->SetWidth(s ? s->rect.width : 0);
  object()->SetHeight(s ? s->rect.height : 0);
}

namespace {

struct Fade {
  Ref<Image> image;
  float from, to;
  double start, seconds;
};
std::vector<Fade> fades;

void RunFades() {
  std::erase_if(fades, [](const Fade& f) {
    if (!f.image) return true;
    double t = (Time::RealNow() - f.start) / f.seconds;
    // From 1 to 0 in 2 seconds, the alpha is 0.75 after half a second. From t = 1 on, the end
    // value is set exactly, however late the frame comes, and the fade is dropped.
    f.image->SetRendererAlpha(t >= 1 ? f.to : f.from + (f.to - f.from) * static_cast<float>(t));
    return t >= 1;
  });
}
// Runs after the Move functions with a lower order.
const OnFrameStep fadeStep(FrameStep::Move, 100, RunFades);
const OnResetWorld reset([] { fades.clear(); });

}  // namespace

void Image::FadeAlpha(float alpha, double seconds) {
  // Leaves at most one fade for an image. The new one starts from the alpha reached so far, so
  // nothing jumps.
  std::erase_if(fades, [this](const Fade& f) { return f.image == this; });
  // RunFades divides by the seconds, so a fade without a duration never enters the list.
  if (seconds > 0)
    fades.push_back({this, rendererAlpha(), alpha, Time::RealNow(), seconds});
  else
    SetRendererAlpha(alpha);
}

void RawImage::SetTexture(const Ref<Texture>& t) { texture_ = t, SetVerticesDirty(); }
void RawImage::SetPart(Rect r) { part_ = r, SetVerticesDirty(); }

}  // namespace Engine
