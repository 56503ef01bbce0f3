/*
 * Turns an inscription's ids and numbers into display texts and an icon name through the
 * inscription table.
 */
#include "records/TarnHeroInscriptionData.h"

#include "data/character/EquipmentLookup.h"
#include "data/character/EquipmentTables.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnHeroInscriptionData, idInscription, level, enchant, mileage, option)

std::optional<std::string> TarnHeroInscriptionData::mainStatString() const {
  auto row = Datatable::dtInscriptionData[idInscription];
  if (!row) return std::nullopt;
  return DatatableExtensions::GetMainStatString(row, level, enchant);
}

std::string TarnHeroInscriptionData::subStatString() const {
  std::string text;
  // Sub stats whose id has no row are left out without a trace. The inscription's own enchant
  // applies to each of them, not a separate one.
  for (const auto& [id, value] : option)
    if (auto row = Datatable::dtInscriptionData[id])
      text += DatatableExtensions::GetSubStatString(row, value, enchant);
  return text;
}

std::string TarnHeroInscriptionData::iconName() const {
  auto row = Datatable::dtInscriptionData[idInscription];
  return row ? row->ImageRes : "";
}

}  // namespace Tarn
