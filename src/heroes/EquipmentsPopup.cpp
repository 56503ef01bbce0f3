#include "heroes/EquipmentsPopup.h"

#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(EquipmentsPopup, FIELDS(equipmentsTable), HANDLERS(OnCloseButtonClick),
           SET(m_IsUseDefaultBackground, false), LABEL(OnCloseButtonClick, COMMON_CLOSE))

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
  equipmentsTable->RoleFlag = hero->GetRoleFlag();
  equipmentsTable->EquipmentSlot = equipmentSlot;
  equipmentsTable->UpdateUI();
  if (const auto first = equipmentsTable->GetFirstEquipmentCell())
    first->SetMarker(Constant::FirstEquipmentMarker);
}

}  // namespace Tarn
