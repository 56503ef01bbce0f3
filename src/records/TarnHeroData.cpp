#include "records/TarnHeroData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnHeroData, idHero, exp, rank, level, evo, limitBreak, soul, index, brokenTime,
          idCostume, assign, equipments, item, skill, inscription, core)

}  // namespace Tarn
