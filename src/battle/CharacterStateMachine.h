#pragma once
#include "battle/BattleFieldTypes.h"
#include "engine/Animator.h"
#include "framework/Names.h"

namespace Tarn {

class CharacterBase;

// Tells a unit which state its animator has entered.
class CharacterStateMachine : public StateBehaviour {
 public:
  void SetCharacter(const Ref<CharacterBase>& character) { character_ = character; }
  void OnStateEnter(Animator& animator, AnimatorName state) override;
  static AnimState GetAnimState(AnimatorName state);

 private:
  Ref<CharacterBase> character_;
};

// The parameters of the animators of units.
namespace AnimParam {

inline constexpr AnimatorName IsMoving = "IsMoving", IsDead = "IsDead",
                              IsInputSkill = "IsInputSkill", IsKnockback = "IsKnockback",
                              IsStun = "IsStun";
inline constexpr AnimatorName SkillIndex = "SkillIndex", SkillAniIndex = "SkillAniIndex";
inline constexpr AnimatorName RunAnimSpeed = "RunAnimSpeed";
inline constexpr AnimatorName Stop = "Stop", Damage = "Damage", Win = "Win",
                              NoTransition = "NoTransition";
// Of the display.
inline constexpr AnimatorName IsDragEnd = "IsDragEnd", IsTrigger = "IsTrigger";

}  // namespace AnimParam

}  // namespace Tarn
