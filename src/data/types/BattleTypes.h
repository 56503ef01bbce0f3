/*
 * Names the sides, states, results and display kinds of a battle as plain numbers. The two damage
 * font enumerations order their kinds differently, so a value of one must not be cast to the
 * other.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class GameCharacterType : int32_t { None = 0, MyCharacter = 1, EnemyCharacter = 2 };

enum class NextActionType : int32_t { None = 0, Turn = 1, Skill = 2 };

enum class AutoBattleType : int32_t { Off = 0, Touch = 1, All = 2 };

// The client's result; requests carry another numbering.
enum class GameResult : int32_t { None = 0, Win = 1, Lose = 2, Draw = 3 };

enum class GameState : int32_t {
  None = 0,
  GameLoad = 1,
  GameFormEdit = 2,
  Start = 3,
  PlayBefore = 4,
  Play = 5,
  EndWait = 6,
  End = 7,
  Result = 8,
  Clear = 9
};

enum class BuffTextColorType : int32_t { Buff = 0, Debuff = 1 };

// The enemy's number is mine plus one: MyHeal is 2 and EnemyHeal is 3.
enum class DamageFontColorType : int32_t {
  MyDamage = 0,
  EnemyDamage = 1,
  MyHeal = 2,
  EnemyHeal = 3,
  MyCritical = 4,
  EnemyCritical = 5
};

enum class DamageFontType : int32_t { Damage = 0, Heal = 1, CriticalDamage = 2, CriticalHeal = 3 };

}  // namespace Tarn
