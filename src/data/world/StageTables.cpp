/*
 * Defines the four stage tables that the header only declares as extern.
 */
#include "data/world/StageTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<StageAdvice> dtStageAdvice;
Table<StageData> dtStageData;
Table<StageEnemiesInfo> dtStageEnemiesInfo;
Table<StageReward> dtStageReward;

}  // namespace Tarn::Datatable
