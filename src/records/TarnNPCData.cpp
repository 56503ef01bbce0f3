/*
 * Registers the fields that server merges fill in NPC records.
 */
#include "records/TarnNPCData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnNPCSlotData, state, idHero)
ZU_FIELDS(TarnNPCData, idNPC, like, slot)

}  // namespace Tarn
