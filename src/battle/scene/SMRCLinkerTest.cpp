#include "battle/scene/SMRCLinker.h"

#include "engine/SceneTest.h"

namespace Tarn {
namespace {

// A body of two parts with a bone each, and the skeleton that they are bound to.
TEST_F(SceneTest, PartsOfABodyBecomeOne) {
  const auto body = SceneObject::Make("Body"), skeleton = SceneObject::Make("Skeleton", body);
  SceneObject::Make("Arm", skeleton);
  SkinnedMesh mesh;
  mesh.vertices.resize(3), mesh.uv = {{0, 0}, {0.5f, 1.5f}, {-0.5f, 0}};
  mesh.triangles = {0, 1, 2};
  mesh.boneWeights = {{{0}, {1}}, {{0}, {1}}, {{0}, {1}}};
  Texture skin;
  skin.width = 64, skin.height = 32;
  Material material;
  material.texture = &skin;
  for (const char* bone : {"Arm", "Wing"}) {
    auto part = SceneObject::Make("Part", body)->Add<SkinnedMeshRenderer>();
    part->mesh = &mesh;
    part->bones = {SceneObject::Make(bone)};
    part->SetMaterial(&material);
  }
  auto linker = body->Add<SMRCLinker>();
  Step(0);
  EXPECT_EQ(body->GetAllInChildren<SkinnedMeshRenderer>().size(), 2u);  // it has no skeleton

  Texture light;
  linker->m_CubeMap = &light;
  linker->Tr_RootBone = skeleton;
  linker->Patch();
  const auto all = body->GetAllInChildren<SkinnedMeshRenderer>();
  ASSERT_EQ(all.size(), 1u);
  EXPECT_EQ(all[0]->materials()[0].As<ToonMaterial>()->toonShade, linker->m_CubeMap);
  const SkinnedMesh& merged = *all[0]->mesh;
  EXPECT_EQ(merged.triangles, std::vector<int32_t>({0, 1, 2, 3, 4, 5}));
  EXPECT_EQ(merged.boneWeights[4].bones[0], 1);
  EXPECT_TRUE(all[0]->bones[0]);
  EXPECT_FALSE(all[0]->bones[1]);  // the skeleton has no wing
  // Each part has its place in the texture; what lay outside is folded into it.
  EXPECT_EQ(merged.uv[0], merged.uv[2]);
  EXPECT_NE(merged.uv[0], merged.uv[3]);
  EXPECT_FLOAT_EQ((merged.uv[1].y - merged.uv[0].y) * 2,
                  32.f / static_cast<float>(all[0]->materials()[0]->texture->height));
  DestroyNow(body);
}

}  // namespace
}  // namespace Tarn
