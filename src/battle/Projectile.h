#pragma once
#include <string>

#include "battle/AggroActionData.h"
#include "battle/UnitHold.h"
#include "data/types/BattleTypes.h"
#include "data/types/SkillTypes.h"
#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// Flies from a launch point to where its target stood at the launch, and hits the first unit of the
// target's side on its way.
class Projectile : public Component {
  SCENE_CLASS(Projectile, Component)
 public:
  void Initialize(const AggroActionData& action, const Ref<CharacterBase>& target, PROJECTILE type);

  void OnFrame() override;
  void OnDisabled() override;

 private:
  void SetTargetCharacter(const Ref<CharacterBase>& target);
  void UpdatePos();
  bool CheckCollide(Vector3 from, Vector3 to);
  void Collide(const Ref<CharacterBase>& target);

  AggroActionData aggroActionData;
  PROJECTILE m_Type{};
  UnitHold m_Shooter, m_Target;
  std::string m_TargetTag;  // of all on its side who have begun to play
  Ref<SceneObject> m_AimPoint;
  Vector3 startPos{0}, oldPos{0}, velocity{0};
  double elapsedTime = 0, timeFactor = 0;
};

}  // namespace Tarn
