/*
 * Joins role tabs, a table of owned equipment and a page that describes the chosen piece. A tab
 * sets the table's role filter, the table rebuilds and selects its first cell, and that selection
 * reaches the page through OnEquipmentCellSelect. A sale goes the other way: the page reports the
 * id, and the table updates its count or its list.
 */
#include "heroes/EquipmentPanel.h"

#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "ui/HudManager.h"
#include "ui/LookupBehaviours.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(EquipmentPanel, FIELDS(roleFlagTab, equipmentsTable, equipmentPage),
           ROLE_TABS(roleFlagTab), WITH(roleFlagTab.m_TabItems, RoleFlagBehaviour),
           SET(roleFlagTab.m_TabItems[1].RoleFlagBehaviour.roleFlag, RoleFlags::Tank),
           SET(roleFlagTab.m_TabItems[2].RoleFlagBehaviour.roleFlag, RoleFlags::Melee),
           SET(roleFlagTab.m_TabItems[3].RoleFlagBehaviour.roleFlag, RoleFlags::Ranged),
           SET(roleFlagTab.m_TabItems[4].RoleFlagBehaviour.roleFlag, RoleFlags::Caster),
           SET(roleFlagTab.m_TabItems[5].RoleFlagBehaviour.roleFlag, RoleFlags::Healer),
           KIND(equipmentsTable.equipmentsScrollRect.m_LayoutGroup, GridLayout),
           SET(equipmentsTable.equipmentsScrollRect.m_LayoutGroup.cellSize, {150, 150}),
           SET(equipmentsTable.equipmentsScrollRect.rect, "left 800x900"),
           LABEL(equipmentsTable, "Heroes put these on in their own pages: choose Heroes."),
           HUD(BackButton, HeroButton, Gold, Crystal, Ether),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::LOBBY_MAIN_EQUIPMENTS))

void EquipmentPanel::OnCreated() {
  Super::OnCreated();
  // Added on creation and not in Show, which would add the listeners again each time the panel
  // opens.
  equipmentsTable->OnEquipmentSelectListeners.Add(this, &EquipmentPanel::OnEquipmentCellSelect);
  equipmentPage->OnEquipmentSellListener.Add(this, &EquipmentPanel::OnEquipmentSell);
}

void EquipmentPanel::Show(const Args&) {
  roleFlagTab->Init({this, &EquipmentPanel::OnTabSelect})->UpdateSelectTabButtonUI(0);
  OnTabSelect(0);
  CompleteShowAnimation();
}

void EquipmentPanel::OnTabSelect(int32_t selectIndex) {
  // The order matters: UpdateUI filters by RoleFlag, and SelectCellByIndex finds only cells that
  // UpdateUI has laid out.
  equipmentsTable->RoleFlag =
      roleFlagTab->GetTabButton(selectIndex)->object()->Get<RoleFlagBehaviour>()->RoleFlag();
  equipmentsTable->UpdateUI();
  equipmentsTable->SelectCellByIndex(0);
}

void EquipmentPanel::OnEquipmentCellSelect(Row<Datatable::ItemBase> equipmentData) {
  // An empty row comes when the table has no cell to select, as for a role without equipment. The
  // page is then hidden and keeps its old item.
  equipmentPage->object()->SetActive(static_cast<bool>(equipmentData));
  if (equipmentData) equipmentPage->SetEquipmentData(equipmentData);
}

}  // namespace Tarn
