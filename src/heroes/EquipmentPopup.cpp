#include "heroes/EquipmentPopup.h"

#include "account/AccountDataStore.h"
#include "data/character/EquipmentTables.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// They stand beside the hero's slots, which stay in reach. Equipment is sold elsewhere.
SCENE_DATA(EquipmentPopup, FIELDS(equipmentPage), OFF(equipmentPage.sellButton),
           HANDLERS(OnCloseButtonClick), SET(m_IsUseDefaultBackground, false),
           LABEL(OnCloseButtonClick, COMMON_CLOSE))
SCENE_DATA(EquipmentEquipPopup, FIELDS(equipButton), BIND(equipButton, OnEquipButtonClick),
           LABEL(equipButton, COMMON_EQUIP),
           SET(equipButton.m_Markers, {Constant::Marker_Equipment_EquipButton}))
SCENE_DATA(EquipmentUnequipPopup, FIELDS(unequipButton), BIND(unequipButton, OnUnequipButtonClick),
           LABEL(unequipButton, Remove))

void EquipmentPopup::Show(const Args& values) {
  Super::Show(values);
  CompleteShowAnimation();
}
void EquipmentEquipPopup::SetHero(const Rec<TarnHeroData>& hero) {
  Hero = hero;
  equipButton->SetEnable(hero->level >= EquipmentData()->Level);
  EquipmentPage()->SetEquipmentLevelColor(hero);
  // Who only goes on puts on what is better.
  const auto row = Datatable::dtEquipment[EquipmentData()->ID];
  const int32_t worn = AccountDataStore::instance()->GetEquipedItemTier(
      hero, To<EquipmentSlots>(row->EquipmentSlot));
  equipButton->object()->SetTag(row->Tier > worn ? "Expected" : "");
}

}  // namespace Tarn
