#pragma once
#include <memory>

#include "engine/Camera.h"
#include "engine/Template.h"
#include "framework/Names.h"

namespace Engine {
class Animator;
}

namespace Tarn {

// Films one character for views of the interface, which show its picture (CharacterDetailViewItem).
// There is one for the whole game, switched off until a view asks.
class RenderTextureCamera : public Component {
  SCENE_CLASS(RenderTextureCamera, Component)
 public:
  static constexpr int kSceneOrder = -500;
  static Ref<RenderTextureCamera> instance();

  Ref<Texture> PlayCamera();
  void StopCamera();

  // Calls back with the model, or with none when it can't be had or another one was asked for
  // meanwhile. Nothing happens for the character that is shown already.
  void ShowCharacter(int32_t idCharData, bool isShowDialog,
                     Action<Ref<SceneObject>> completeShowCharacterDelegate);
  void ReleaseCharacterAsset();
  void PlayCharacterWinAnimation() { PlayCharacterAnimation("WIN"); }
  void PlayCharacterAnimation(const std::string& animationName);
  int32_t idCharData() const { return m_IDCharData; }  // 0: none

  void OnCreated() override;

 private:
  void GetCharacterAsset(int32_t idSequence, int32_t idCharData, bool isShowDialog,
                         const Ref<SceneObject>& prefab);
  void SetCharacterTransform(int32_t idCharData, bool isShowDialog,
                             SceneObject& characterTransform);

  // Where models of a kind stand, and how they are turned.
  Ref<SceneObject> m_DefaultRootTransform, m_TarnRootTransform, m_TowerRootTransform,
      m_NPCRootTransform;
  Vector3 m_DefaultStartRotate{0, 180, 0}, m_TarnStartRotate{0, 180, 0},
      m_TowerStartRotate{0, 180, 0}, m_NPCStartRotate{0, 180, 0};
  Ref<Camera> m_Camera;
  std::shared_ptr<RenderTexture> m_RenderTexture;
  Action<Ref<SceneObject>> m_CompleteShowCharacterDelegate;
  int32_t m_IDSequence = 0;  // of the last request
  int32_t m_IDCharData = 0;
  Ref<SceneObject> m_CharacterObject;
  Ref<Animator> m_CharacterAnimator;
};

}  // namespace Tarn
