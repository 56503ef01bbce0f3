#pragma once
#include <vector>

#include "cores/InventoryListItem.h"
#include "data/types/CharacterTypes.h"
#include "ui/QXDynamicScrollRect.h"

namespace Tarn {

// The equipment that the player has, for a slot and for roles, the best first.
class EquipmentsTable : public Component {
  SCENE_CLASS(EquipmentsTable, Component)
 public:
  Event<Row<Datatable::ItemBase>> OnEquipmentSelectListeners;  // none: nothing is selected

  EquipmentSlots EquipmentSlot = EquipmentSlots::None;  // every slot
  RoleFlags RoleFlag = RoleFlags::None;                 // every role
  Row<Datatable::ItemBase> SelectedEquipmentData;
  std::vector<int32_t> EquipmentIds;

  std::vector<int32_t> GetEquipmentIds() const;
  void UpdateUI();

  void SelectCell(const Ref<InventoryListItem>& cell);
  void UnselectCell() { SelectCell(nullptr); }
  void SelectCellByIndex(int32_t index);
  void SelectCellByEquipmentId(int32_t equipmentId);
  // Only rows in view exist.
  Ref<InventoryListItem> GetEquipmentCell(int32_t equipmentId) const;
  Ref<InventoryListItem> GetFirstEquipmentCell() const { return CellAt(0); }
  void OnEquipmentSell(int32_t equipmentId);

 private:
  Ref<InventoryListItem> CellAt(int32_t index) const;
  Ref<QXScrollRectItem> OnEquipmentCellInit(int32_t index, Ref<QXScrollRectItem> row);
  void OnEquipmentCellClick(Ref<InventoryListItem> cell) {
    if (cell) SelectCell(cell);
  }

  Template<InventoryListItem> equipmentCellPrefab;
  Ref<QXDynamicScrollRect> equipmentsScrollRect;
};

}  // namespace Tarn
