/*
 * Translates the animator state a unit has just entered into an AnimState and hands it to that
 * unit. OnStateEnter gets the call from the animator, and GetAnimState looks the state up by its
 * hash in a table shared by all units.
 */
#include "battle/CharacterStateMachine.h"

#include <unordered_map>

#include "battle/CharacterBase.h"

namespace Tarn {

AnimState CharacterStateMachine::GetAnimState(AnimatorName state) {
  using enum AnimState;
  // Built once, on the first call, and only read afterwards. The keys are hashes because the
  // lookup has nothing but state.hash to go by. Several names may share a value: both NORMALSKILL1
  // and TOUCHSKILL give Skill.
  static const std::unordered_map<int32_t, AnimState> states = [] {
    std::unordered_map<int32_t, AnimState> all;
    for (auto [name, value] :
         std::initializer_list<std::pair<const char*, AnimState>>{{"IDLE", Idle},
                                                                  {"RUN", Run},
                                                                  {"DIE", Dead},
                                                                  {"DAMAGE", Damage},
                                                                  {"KNOCKBACK", Knockback},
                                                                  {"STUN", Stun},
                                                                  {"WIN", Win},
                                                                  {"NORMALSKILL1", Skill},
                                                                  {"NORMALSKILL2", Skill},
                                                                  {"FATALSKILL", Skill},
                                                                  {"TOUCHSKILL", Skill},
                                                                  {"SKILL1", Skill},
                                                                  {"SKILL2", Skill},
                                                                  {"SKILL3", Skill},
                                                                  {"SKILL4", Skill}})
      all[AnimatorHash(name)] = value;
    return all;
  }();
  // A state that isn't in the table gives None rather than an error.
  auto found = states.find(state.hash);
  return found == states.end() ? None : found->second;
}

void CharacterStateMachine::OnStateEnter(Animator&, AnimatorName state) {
  // Without a character the event is dropped; a None is still passed on.
  if (character_) character_->OnStateEnterAnimState(GetAnimState(state));
}

}  // namespace Tarn
