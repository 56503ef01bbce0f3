/*
 * Follows idItem to its item row and that row's Val0 to the buff row, then copies the buff's stat
 * into the record.
 */
#include "records/TarnSearchBuff.h"

#include "data/items/ItemTables.h"
#include "data/world/AreaTables.h"
#include "framework/Fields.h"

namespace Tarn {

ZU_FIELDS(TarnSearchBuff, idItem, itemLevel, type, count, value)

Row<Datatable::ItemBase> TarnSearchBuff::itemBase() const { return Datatable::dtItemBase[idItem]; }

Row<Datatable::SearchBuff> TarnSearchBuff::searchBuff() const {
  auto item = itemBase();
  return item ? Datatable::dtSearchBuff[item->Val0] : nullptr;
}

// A missing row sets both to 0, so nothing of an earlier item remains.
void TarnSearchBuff::InitStatData() {
  auto row = searchBuff();
  statType = row ? row->StatIDType : 0;
  stat = row ? row->StatID : 0;
}

}  // namespace Tarn
