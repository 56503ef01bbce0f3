#pragma once
#include <vector>

#include "battle/AggroActionData.h"
#include "battle/BattleFieldTypes.h"
#include "battle/UnitHold.h"
#include "engine/Particles.h"
#include "framework/Names.h"

namespace Engine {
class Animator;
}

namespace Tarn {

class CharacterBase;

// An effect of a skill, buff or move. It follows a unit's bones, stretches to another unit, carries
// a skill to its objective, and goes back to the pool when its time is over.
// CharacterBase::PlayEffect makes one.
class SkillEffect : public Component {
  SCENE_CLASS(SkillEffect, Component)
 public:
  // The owner is the unit that it belongs to, if any; the reference the one whose bones it follows.
  void Initialize(const Ref<CharacterBase>& owner, const Ref<CharacterBase>& reference, float speed,
                  float scale, const Ref<SceneObject>& posBone, const Ref<SceneObject>& rotBone);
  void SetSpeed(float speed);
  void SetScale(float scale);
  // After its delay the skill applies to the objective.
  void SetInvokeInfo(const AggroActionData& action, const Ref<CharacterBase>& objective);
  // When its time is over. The effect serves others from then on.
  void SetCallback(Action<SkillEffect&> callback);
  void SetConnectToPos(const Ref<SceneObject>& target);
  void StopEffect();  // at once, without any notice
  void ChangeSymbolMaterial(const Ref<Material>& material);
  void SetLayer(int32_t layer);
  void ResetLayer();

  BoneType posBoneType() const { return _posBoneType; }
  BoneType rotBoneType() const { return _rotBoneType; }
  bool isConnectingTarget() const { return _isConnectingTarget; }

  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  void StretchTo(Vector3 point);

  // ----- of the template -----
  float lifeTime = 0;     // 0: until it is stopped
  float invokeDelay = 0;  // seconds
  BoneType _posBoneType{}, _rotBoneType{};
  bool isFollowingPosBone = false, isFollowingRotBone = false;
  bool _isConnectingTarget = false;  // a beam
  std::vector<Ref<ParticleRenderer>> connectRenderers;

  Ref<CharacterBase> m_Owner;
  Ref<SceneObject> m_PosBone, m_RotBone, m_ConnectTo;
  Ref<Animator> m_Animator;
  std::vector<Ref<ParticleSystem>> m_ParticleSystems;
  float m_Speed = 1;
  double m_ElapsedTime = 0;
  AggroActionData m_AggroActionData;
  UnitHold m_Caster, m_DestCharacter;  // while the skill is still to be applied
  Action<SkillEffect&> m_Callback;
};

}  // namespace Tarn
