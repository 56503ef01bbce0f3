/*
 * Lists the two fields of a craft order for the field framework.
 */
#include "records/CraftItemData.h"

#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(CraftItemData, idItem, count)

}  // namespace Tarn
