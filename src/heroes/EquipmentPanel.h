#pragma once
#include "heroes/EquipmentPage.h"
#include "heroes/EquipmentsTable.h"
#include "ui/Panel.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// All equipment that the player has, by role.
class EquipmentPanel : public Panel {
  SCENE_CLASS(EquipmentPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args&) override { CompleteHideAnimation(); }
  void OnCreated() override;

 private:
  void OnTabSelect(int32_t selectIndex);
  void OnEquipmentCellSelect(Row<Datatable::ItemBase> equipmentData);
  void OnEquipmentSell(int32_t equipmentId) { equipmentsTable->OnEquipmentSell(equipmentId); }

  Ref<EquipmentsTable> equipmentsTable;
  Ref<EquipmentPage> equipmentPage;
  Ref<TabButtonGroup> roleFlagTab;  // each tab has a RoleFlagBehaviour
};

}  // namespace Tarn
