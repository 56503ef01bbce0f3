/*
 * Holds the popups about one piece of equipment and the test for whether an item is an upgrade.
 * The popups wrap an EquipmentPage, which stores the item; the equip popup adds what depends on
 * the hero: whether the button works, the level colour and the upgrade tag.
 */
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

bool IsBetterFor(const Rec<TarnHeroData>& hero, const Row<Datatable::ItemBase>& item) {
  // The item needs a row in dtEquipment, which gives its tier and slot. Equal tiers do not count:
  // against a worn tier 3, a tier 4 passes and another tier 3 fails.
  const auto row = Datatable::dtEquipment[item->ID];
  return !hero->isLocked && hero->level >= item->Level &&
         row->Tier > AccountDataStore::instance()->GetEquipedItemTier(
                         hero, To<EquipmentSlots>(row->EquipmentSlot));
}

void EquipmentPopup::Show(const Args& values) {
  Super::Show(values);
  CompleteShowAnimation();
}
void EquipmentEquipPopup::SetHero(const Rec<TarnHeroData>& hero) {
  Hero = hero;
  // The level comes from the page's item, which is why the equipment has to be given first. The
  // button asks for the level alone, so a weaker item can still be put on; only the tag below asks
  // for an upgrade.
  equipButton->SetEnable(hero->level >= EquipmentData()->Level);
  EquipmentPage()->SetEquipmentLevelColor(hero);
  equipButton->object()->SetTag(IsBetterFor(hero, EquipmentData()) ? "Expected" : "");
}

}  // namespace Tarn
