#include "records/TarnArenaData.h"

#include "framework/Fields.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"

namespace Tarn {

ZU_FIELDS(TarnArenaData)
ZU_FIELDS(TarnArenaHostInfoData, host, port, seqRoom)
ZU_FIELDS(TarnDuelData)

TarnArenaData::TarnArenaData() : epData(Rec<TarnEPData>::New(EP_CATEGORY::PVP_ARENA_BATTLE)) {
  epData->pvp = Rec<TarnEPPVPData>::New();
}

TarnDuelData::TarnDuelData() : epData(Rec<TarnEPData>::New(EP_CATEGORY::PVP_DUEL_BATTLE)) {
  epData->pvp = Rec<TarnEPPVPData>::New();
}

}  // namespace Tarn
