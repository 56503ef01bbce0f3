#include "records/TarnHeroInscriptionData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnHeroInscriptionData, idInscription, level, enchant, mileage, option)

}  // namespace Tarn
