/*
 * Lists the fields of the automatic exploration settings for the field framework.
 */
#include "records/AutoExplorationSettingData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(AutoExplorationSettingData, searchCount, stopItemType, stopCardType, playMonsterStageType,
          playBattleType, playGatherType, isAlarm)

}  // namespace Tarn
