/*
 * Lists the fields of the stage and area star records.
 */
#include "records/TarnStageLogData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnStageClearData, count, stageStar)
ZU_FIELDS(TarnStageLogData, count, stage)

}  // namespace Tarn
