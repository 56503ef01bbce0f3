#include "records/TarnAreaData.h"

#include "framework/Fields.h"
#include "records/TarnEPBaseRaidData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"

namespace Tarn {

ZU_FIELDS(TarnDungeonTargetData, id, clear, reward)
ZU_FIELDS(TarnExtraBoss, point, clear)
ZU_FIELDS(TarnAreaData, count, exboss, eps, nowFloor, nextFloor, clear, target)

TarnAreaData::TarnAreaData() { eps.newDelegate.Add(this, &TarnAreaData::OnNewEPS); }

void TarnAreaData::OnNewEPS(int32_t, Rec<TarnEPData> epData) { epData->idSearch = idSearch; }

}  // namespace Tarn
