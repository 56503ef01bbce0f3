#include "heroes/EquipmentPopup.h"

#include "engine/SceneData.h"
#include "records/TarnHeroData.h"

namespace Tarn {

SCENE_DATA(EquipmentPopup, FIELDS(equipmentPage), HANDLERS(OnCloseButtonClick))
SCENE_DATA(EquipmentEquipPopup, FIELDS(equipButton), BIND(equipButton, OnEquipButtonClick))
SCENE_DATA(EquipmentUnequipPopup, FIELDS(unequipButton), BIND(unequipButton, OnUnequipButtonClick))

void EquipmentPopup::Show(const Args& values) {
  Super::Show(values);
  CompleteShowAnimation();
}
void EquipmentPopup::Hide(const Args& values) {
  Super::Hide(values);
  CompleteHideAnimation();
}

void EquipmentEquipPopup::SetHero(const Rec<TarnHeroData>& hero) {
  Hero = hero;
  equipButton->SetEnable(hero->level >= EquipmentData()->Level);
  EquipmentPage()->SetEquipmentLevelColor(hero);
}

}  // namespace Tarn
