#pragma once
#include <array>

#include "engine/Renderer.h"
#include "engine/Rotation.h"

namespace Engine {

// The weight of each vertex is shared by up to four bones.
struct BoneWeight {
  std::array<int32_t, 4> bones{};
  std::array<float, 4> weights{};
};

// A surface that follows bones. One texture place, normal and weight for each vertex; each bone has
// its bind pose.
class SkinnedMesh : public Asset {
 public:
  std::vector<Vector3> vertices, normals;
  std::vector<Vector4> tangents;
  std::vector<Vector2> uv;
  std::vector<BoneWeight> boneWeights;
  std::vector<int32_t> triangles;  // three vertices each
  std::vector<Matrix> bindPoses;
};

class SkinnedMeshRenderer : public Renderer {
  SCENE_CLASS(SkinnedMeshRenderer, Renderer)
 public:
  Ref<SkinnedMesh> mesh;
  std::vector<Ref<SceneObject>> bones;
};

// Puts textures side by side into one, made smaller when they would be larger than that. `places`
// are theirs in shares of the whole. Nobody owns the new texture.
Ref<Texture> PackTextures(const std::vector<Ref<Texture>>& textures, int32_t maxSize,
                          std::vector<Rect>& places);

}  // namespace Engine
