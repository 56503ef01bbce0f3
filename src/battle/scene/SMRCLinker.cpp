/*
 * Joins the skinned parts under an object into one mesh, with their textures packed into one
 * atlas. Patch gathers vertices, bones and textures part by part, destroys the old renderers, then
 * moves the texture coordinates into each part's place in the atlas. It runs on the first frame if
 * a root bone is set, and can be called directly once one is.
 */
#include "battle/scene/SMRCLinker.h"

#include <algorithm>
#include <cmath>

#include "data/types/Constant.h"
#include "engine/SceneData.h"

namespace Tarn {

SCENE_DATA(SMRCLinker, FIELDS(m_CubeMap, Tr_RootBone, iMaxAtlasSize), SET(Tr_RootBone, nullptr))

void SMRCLinker::OnFirstFrame() {
  if (Tr_RootBone) Patch();
}

// What it has made goes with it.
void SMRCLinker::OnDestroyed() {
  // Without a finished Patch there is nothing to delete. The mesh, the atlas and the material were
  // allocated for this renderer alone.
  if (!m_NewRenderer) return;
  const auto materials = m_NewRenderer->materials();
  delete m_NewRenderer->mesh.get();
  for (const auto& material : materials) {
    delete material->texture.get();
    delete material.get();
  }
}

template <class T>
static void Append(std::vector<T>& all, const std::vector<T>& more) {
  all.insert(all.end(), more.begin(), more.end());
}

// Tiled textures are folded into one tile.
static float Fold(float from, float size, float at) {
  // With from 0.5 and size 0.5, a coordinate of 1.5 becomes 0.75; negative ones are clamped to the
  // tile's start.
  return from + size * std::clamp(std::fmod(at, 1.f), 0.f, 1.f);
}

void SMRCLinker::Patch() {
  const auto parts = object()->GetAllInChildren<SkinnedMeshRenderer>();
  if (parts.empty()) return;
  auto* mesh = new SkinnedMesh;
  mesh->SetName(object()->name());
  std::vector<Ref<SceneObject>> bones;
  std::vector<Ref<Texture>> textures;
  std::vector<size_t> firstUV;
  for (const auto& part : parts) {
    const auto firstVertex = static_cast<int32_t>(mesh->vertices.size());
    const auto firstBone = static_cast<int32_t>(bones.size());
    firstUV.push_back(mesh->uv.size());
    if (part->mesh) {
      const SkinnedMesh& m = *part->mesh;
      Append(mesh->vertices, m.vertices), Append(mesh->normals, m.normals);
      Append(mesh->tangents, m.tangents), Append(mesh->uv, m.uv);
      Append(mesh->bindPoses, m.bindPoses);
      // Indexes count from the part's own start: after a part of 3 vertices, 0 1 2 becomes 3 4 5.
      // Bone indexes are shifted likewise.
      for (const int32_t vertex : m.triangles) mesh->triangles.push_back(vertex + firstVertex);
      for (BoneWeight weight : m.boneWeights) {
        for (int32_t& bone : weight.bones) bone += firstBone;
        mesh->boneWeights.push_back(weight);
      }
    }
    for (const auto& bone : part->bones)
      bones.push_back(bone ? Tr_RootBone->Find(bone->name()) : nullptr);
    const auto& materials = part->materials();
    // A part without materials still adds a null, so that textures and places keep the order of
    // parts.
    textures.push_back(materials.empty() ? nullptr : materials[0]->texture);
    DestroyNow(Ref<Component>(part));
  }

  std::vector<Rect> places;
  auto* material = new ToonMaterial;
  material->shader = Constant::CharacterShaderName;
  material->colors = {{"_Color", Color(1)}, {"_AdditiveColor", Color(0, 0, 0, 1)}};
  material->texture = PackTextures(textures, iMaxAtlasSize, places);
  material->toonShade = m_CubeMap;
  // The closing entry lets the last part find its end: two parts of 3 give 0, 3, 6.
  firstUV.push_back(mesh->uv.size());
  for (size_t part = 0; part < parts.size(); ++part)
    for (size_t i = firstUV[part]; i < firstUV[part + 1]; ++i) {
      Vector2& uv = mesh->uv[i];
      const Rect& place = places[part];
      uv = {Fold(place.x, place.width, uv.x), Fold(place.y, place.height, uv.y)};
    }
  m_NewRenderer = object()->Add<SkinnedMeshRenderer>();
  m_NewRenderer->mesh = mesh;
  m_NewRenderer->bones = std::move(bones);
  m_NewRenderer->SetMaterial(material);
}

}  // namespace Tarn
