/*
 * Fills a scroll list with the player's equipment, filtered by slot and role, and keeps track of
 * the selected piece. UpdateUI builds EquipmentIds, and the scroll rect gets OnEquipmentCellInit
 * as its callback, which finds a row's item there by index. Cells are reused for different items,
 * so the selection is held as SelectedEquipmentData and cells are found by item id. SelectCell
 * changes the selection and tells the listeners.
 */
#include "heroes/EquipmentsTable.h"

#include <algorithm>
#include <stdexcept>

#include "account/AccountDataStore.h"
#include "data/character/EquipmentTables.h"
#include "data/types/ItemTypes.h"
#include "engine/SceneData.h"
#include "ui/QXButton.h"

namespace Tarn {

SCENE_DATA(EquipmentsTable, FIELDS(equipmentsScrollRect, equipmentCellPrefab),
           SET(equipmentsScrollRect.rect, "left 800x1860"))

std::vector<int32_t> EquipmentsTable::GetEquipmentIds() const {
  std::vector<int32_t> ids;
  for (const auto& [id, count] : AccountDataStore::instance()->items) {
    const auto item = Datatable::dtItemBase[id];
    const auto equipment = Datatable::dtEquipment[id];
    if (!item || !equipment || item->Type != ITEM_TYPE::EQUIPMENT) continue;
    // None means no filter. A role matches when it shares a bit with the item's flags, so an item
    // for several roles appears under each of them.
    if (EquipmentSlot != EquipmentSlots::None && EquipmentSlot != equipment->EquipmentSlot)
      continue;
    if (RoleFlag != RoleFlags::None && (RoleFlag & To<RoleFlags>(equipment->RoleFlag)) == 0)
      continue;
    ids.push_back(id);
  }
  // Highest tier first. The sort is stable, so equal tiers keep the order of the account's items:
  // ids 11, 12, 13 with tiers 2, 5, 2 become 12, 11, 13.
  std::ranges::stable_sort(ids, std::greater(),
                           [](int32_t id) { return Datatable::dtEquipment[id]->Tier; });
  return ids;
}

void EquipmentsTable::UpdateUI() {
  // Has to be set before InitList, whose callback reads it.
  EquipmentIds = GetEquipmentIds();
  equipmentsScrollRect->InitList(static_cast<int32_t>(EquipmentIds.size()),
                                 {this, &EquipmentsTable::OnEquipmentCellInit},
                                 equipmentCellPrefab);
  equipmentsScrollRect->ScrollToFirst();
}

Ref<QXScrollRectItem> EquipmentsTable::OnEquipmentCellInit(int32_t index,
                                                           Ref<QXScrollRectItem> row) {
  const int32_t id = EquipmentIds.at(static_cast<size_t>(index));
  auto cell = row.As<InventoryListItem>();
  // An active cell that already shows this item is kept as it is, with its count, marker and tag.
  if (cell && cell->object()->active() && cell->idItemInitData == id) return cell;
  if (!cell) cell = equipmentsScrollRect->GetReuseItem(equipmentCellPrefab);
  if (!cell) return {};
  cell->idItemInitData = id;
  cell->SetData(id, AccountDataStore::instance()->GetItemCount(id));
  const auto button = cell->IconImage()->object()->Get<QXButton>();
  // A reused cell may still carry the marks of its former item.
  button->RemoveAllMarkers();
  button->object()->SetTag("");
  cell->SetOnClickItem({this, &EquipmentsTable::OnEquipmentCellClick});
  cell->SetSelected(SelectedEquipmentData && SelectedEquipmentData->ID == id);
  return cell;
}

// ----- selection -----

Ref<InventoryListItem> EquipmentsTable::CellAt(int32_t index) const {
  // An item without an active row gives none, and so does an index past the end. The index must
  // not be negative: SelectCellByIndex refuses that, and GetEquipmentCell cannot produce it.
  for (const auto& row : equipmentsScrollRect->activeItemList) {
    const auto cell = row.As<InventoryListItem>();
    if (cell && index < static_cast<int32_t>(EquipmentIds.size()) &&
        cell->idItemInitData == EquipmentIds[static_cast<size_t>(index)])
      return cell;
  }
  return {};
}
Ref<InventoryListItem> EquipmentsTable::GetEquipmentCell(int32_t equipmentId) const {
  const auto found = std::ranges::find(EquipmentIds, equipmentId);
  return found == EquipmentIds.end() ? nullptr
                                     : CellAt(static_cast<int32_t>(found - EquipmentIds.begin()));
}

void EquipmentsTable::SelectCell(const Ref<InventoryListItem>& cell) {
  // The old cell has to be found before SelectedEquipmentData changes. If it has no active row
  // there is nothing to unmark, as OnEquipmentCellInit sets the mark anew from
  // SelectedEquipmentData. Without a new cell the selection is cleared and the listeners get an
  // empty row.
  if (SelectedEquipmentData)
    if (const auto old = GetEquipmentCell(SelectedEquipmentData->ID)) old->SetSelected(false);
  SelectedEquipmentData = cell ? cell->ItemBase() : Row<Datatable::ItemBase>();
  if (cell) cell->SetSelected(true);
  OnEquipmentSelectListeners(SelectedEquipmentData);
}
void EquipmentsTable::SelectCellByIndex(int32_t index) {
  if (index < 0) throw std::out_of_range("Index가 유효하지 않습니다.");
  SelectCell(CellAt(index));
}
void EquipmentsTable::SelectCellByEquipmentId(int32_t equipmentId) {
  // Without a cell for the id the old selection stays and no listener is called, unlike in
  // SelectCellByIndex.
  if (const auto cell = GetEquipmentCell(equipmentId)) SelectCell(cell);
}

void EquipmentsTable::OnEquipmentSell(int32_t equipmentId) {
  const int32_t count = AccountDataStore::instance()->GetItemCount(equipmentId);
  // Going from 3 to 2 only rewrites the number, which keeps the scroll position and the selection.
  // At 0 the list is rebuilt and its first item selected, or nothing if the list is empty.
  if (count > 0) {
    if (const auto cell = GetEquipmentCell(equipmentId)) cell->SetData(equipmentId, count);
    return;
  }
  UpdateUI();
  SelectCellByIndex(0);
}

}  // namespace Tarn
