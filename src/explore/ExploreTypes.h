/*
 * Names the numbers used for the automatic exploration, the entrance to an area and the NPC
 * screens. The values are written out because masks are saved with them: a changed number would
 * give an old mask another meaning.
 */
#pragma once
#include "data/types/Enum.h"

namespace Tarn {

// The AutoExploration... types below number the bits of the saved filter masks.
enum class AutoExplorationFilterType : int32_t {
  StopItem = 0,
  StopCard = 1,
  PlayMonsterStage = 2,
  PlayBattle = 3,
  PlayBattleReward = 4,
  PlayGather = 5
};

enum class AutoExplorationPlayBattleType : int32_t {
  Target = 0,
  Boss = 1,
  NotPerfectClear = 2,
  SubQuest = 3,
  Pvp = 4
};

enum class AutoExplorationPlayGatherType : int32_t { Herb = 0, Vein = 1 };

// The bit is one less than the grade: Grade3 is bit 2, which is 4 in the mask.
enum class AutoExplorationPlayMonsterStageType : int32_t {
  Grade1 = 0,
  Grade2 = 1,
  Grade3 = 2,
  Grade4 = 3
};

// Pvp is bit 3 here but bit 4 in AutoExplorationPlayBattleType, so the two masks can't be
// exchanged. None is no bit and must not be used for a shift.
enum class AutoExplorationStopCardType : int32_t {
  None = -1,
  Target = 0,
  WorldBoss = 1,
  NotPerfectClear = 2,
  Pvp = 3
};

enum class AutoExplorationStopItemType : int32_t { Ether = 0, Item = 1 };

enum class AutoExplorationSettingPopupTabType : int32_t { Stop = 0, Play = 1 };

enum class ExplorationEnterAreaItemState : int32_t { None = 0, Normal = 1, Lock = 2, Disable = 3 };

enum class NPCCharacterSideType : int32_t { Left = 0, Right = 1, Center = 2 };

// Another order than NPCCharacterSideType.
enum class NPCSpeechType : int32_t { Left = 0, Center = 1, Right = 2 };

enum class NPCUIState : int32_t { Home = 0, ShowCraftList = 1, SelectList = 2 };

enum class NPCSlotState : int32_t { Lock = 0, Empty = 1, Assign = 2 };

}  // namespace Tarn
