#pragma once
#include "engine/SkinnedMesh.h"
#include "framework/Names.h"

namespace Tarn {

// Toon shading has a second texture.
struct ToonMaterial : Material {
  Ref<Texture> toonShade;
};

// Makes one skinned mesh with one material of all that a character's body consists of: fewer things
// to draw in a battle of many.
class SMRCLinker : public Component {
  SCENE_CLASS(SMRCLinker, Component)
 public:
  Ref<Texture> m_CubeMap;        // what toon shading reads its light from
  Ref<SceneObject> Tr_RootBone;  // of the skeleton; without one the parts stay
  int32_t iMaxAtlasSize = 2048;

  void Patch();

  void OnFirstFrame() override;
  void OnDestroyed() override;

 private:
  Ref<SkinnedMeshRenderer> m_NewRenderer;
};

}  // namespace Tarn
