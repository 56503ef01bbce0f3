/*
 * Lists what the player owns for one hero and slot, which arrive as the two arguments of Show. It
 * hands them to an EquipmentsTable as filters, then sets the title, marks the first cell and tags
 * the best upgrade. The table's selections are passed on to OnEquipmentSelectListener.
 */
#include "heroes/EquipmentsPopup.h"

#include <algorithm>

#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "heroes/EquipmentPopup.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(EquipmentsPopup, FIELDS(m_TitleText, equipmentsTable, m_EmptyText),
           HANDLERS(OnCloseButtonClick), SET(m_IsUseDefaultBackground, false),
           LABEL(m_EmptyText, COMMON_NOT_HAVE_USE_ITEM), LABEL(OnCloseButtonClick, COMMON_CLOSE))

void EquipmentsPopup::OnCreated() {
  Super::OnCreated();
  equipmentsTable->OnEquipmentSelectListeners.Add(this, &EquipmentsPopup::OnEquipmentCellClick);
}

void EquipmentsPopup::Show(const Args& values) {
  Super::Show(values);
  CompleteShowAnimation();
  SetHeroAndEquipmentSlot(values.at(0).As<Rec<TarnHeroData>>(), values.at(1).As<EquipmentSlots>());
}
void EquipmentsPopup::SetHeroAndEquipmentSlot(const Rec<TarnHeroData>& hero,
                                              EquipmentSlots equipmentSlot) {
  Hero = hero;
  EquipmentSlot = equipmentSlot;
  // Both filters have to be in place before UpdateUI. The marker and the tag come after it, since
  // setting up a cell clears them.
  equipmentsTable->RoleFlag = hero->GetRoleFlag();
  equipmentsTable->EquipmentSlot = equipmentSlot;
  equipmentsTable->UpdateUI();
  m_TitleText->SetText(EquipmentPage::GetSlotName(equipmentSlot, hero->GetRoleFlag()));
  const auto first = equipmentsTable->GetFirstEquipmentCell();
  if (first) first->SetMarker(Constant::FirstEquipmentMarker);
  m_EmptyText->object()->SetActive(!first);
  const auto& ids = equipmentsTable->EquipmentIds;
  // The ids run from the highest tier down, so the first match is the best item that the hero can
  // wear. If the worn tier is 2, a tier 5 above the hero's level is passed over for a tier 4
  // within it.
  const auto better = std::ranges::find_if(
      ids, [&](int32_t id) { return IsBetterFor(hero, Datatable::dtItemBase[id]); });
  if (better == ids.end()) return;
  // Only a cell that is laid out now can carry the tag.
  if (const auto cell = equipmentsTable->GetEquipmentCell(*better))
    cell->IconImage()->object()->SetTag("Expected");
}

}  // namespace Tarn
