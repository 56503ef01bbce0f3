/*
 * Registers a field table without entries, as NetElement has no data of its own.
 */
#include "records/NetElement.h"

#include "framework/Fields.h"

namespace ZU {

ZU_FIELDS(NetElement)

}  // namespace ZU
