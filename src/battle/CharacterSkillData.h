#pragma once
#include <cstdint>
#include <string>

#include "battle/BattleFieldTypes.h"
#include "data/types/SkillTypes.h"

namespace Engine {
class Value;
}

namespace Tarn {

// A skill that fires by itself after so many events.
struct ConditionSkillData {
  int32_t skillIndex = 0;
  float lastTime = 0;  // of the battle
  int32_t count = 0;   // events since then
  bool isExecuting = false;
};

// The warning of a skill, from its start to its first hit.
struct DangerSkillData {
  bool isStarted = false;
  float animLength = 0, elapsedTime = 0;
};

// What still runs of the player's last touch or fatal skill.
struct FocusTouchSkillData {
  FocusTouchSkillFlag flag{};
  bool isFatalSkill = false;
};

// What a model shows where its skills hit; part of its template:
//   "targetEffectInfos": [[skill type, effect subject, effect, sound], ...]
struct TargetEffectInfo {
  SKILL_TYPE skillType{};
  int32_t effectSubjectNum = 0;
  std::string effectPrefabName, soundEffectName;
};
void ReadValue(TargetEffectInfo& info, const Engine::Value& v);

// The effect that carries a skill to its objective: "objectiveEffectInfos": [[skill type, effect]]
struct ObjectiveEffectInfo {
  SKILL_TYPE skillType{};
  std::string effectPrefabName;
};
void ReadValue(ObjectiveEffectInfo& info, const Engine::Value& v);

}  // namespace Tarn
