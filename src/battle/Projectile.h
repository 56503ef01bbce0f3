#pragma once
#include "battle/AggroActionData.h"
#include "data/types/SkillTypes.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

class CharacterBase;

// Flies from a launch point to where its target stood at the launch, and hits the first unit of the
// target's side on its way.
class Projectile : public Component {
  SCENE_CLASS(Projectile, Component)
 public:
  void Initialize(const AggroActionData& action, const Ref<CharacterBase>& target, PROJECTILE type);

  void OnFrame() override;

 private:
  void SetTargetCharacter(const Ref<CharacterBase>& target);
  void ResetTargetCharacter();
  void UpdatePos();
  bool CheckCollide(Vector3 from, Vector3 to);
  void Collide(const Ref<CharacterBase>& target);
  void ReturnGameObject();
  Routine CheckLife();

  AggroActionData aggroActionData;
  PROJECTILE m_Type{};
  Ref<CharacterBase> targetCharacter;
  std::string targetTag;
  Ref<SceneObject> m_AimPoint;
  Vector3 startPos{0}, oldPos{0}, velocity{0};
  double elapsedTime = 0, timeFactor = 0;
};

}  // namespace Tarn
