/*
 * Names the states of quest slots, objective cards, target marks, input blocking and tutorial
 * speech, each with a fixed number.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

enum class BlockState : int32_t {
  NonBlock = 0,
  BlockWithInputBlock = 1,
  BlockWithoutInputBlock = 2
};

enum class UITutorialEventCharacterItemSpeechPosition : int32_t {
  Upper = 0,
  Middle = 1,
  Lower = 2
};

enum class UITutorialEventCharacterItemStandType : int32_t {
  None = 0,
  Center = 1,
  Left = 2,
  Right = 3
};

enum class QuestObjectivePrefabType : int32_t { Stage = 0, Item = 1, ETC = 2, None = 3 };

// Disable looks locked like Lock, but in grey, and a touch on it gives no message.
enum class QuestSlotType : int32_t { Lock = 0, Empty = 1, Exist = 2, Disable = 3 };

enum class TargetProgressStatus : int32_t { Clear = 0, NotClear = 1, CurrStage = 2 };

}  // namespace Tarn
