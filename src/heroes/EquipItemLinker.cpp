/*
 * Draws one equipment slot from two sources: the hero's record, which gives the slot's state and
 * the role, and EquipmentData, the item shown in it. SetHero stores the hero, looks up the worn
 * item and passes it to Equip, which stores it and calls Refresh. Refresh reads Hero in every
 * case, so a hero has to be set before Equip, Unequip or Refresh is called.
 */
#include "heroes/EquipItemLinker.h"

#include "data/GameLabels.h"
#include "data/items/ItemLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "heroes/EquipmentPage.h"
#include "records/TarnHeroData.h"
#include "ui/LookupBehaviours.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(EquipItemLinker,
           FIELDS(equipmentSlot, backgroundImage, m_ItemIconImage, m_ItemFrameImage, m_SlotNameText,
                  m_UnlockLevelText, notificationBadgeImage),
           WITH(backgroundImage, RoleSpriteBehaviour),
           WITH(m_ItemFrameImage, QualitySpriteBehaviour), HANDLERS(OnEquipmentSlotClick),
           UNDER(OnEquipmentSlotClick, *), OFF(notificationBadgeImage),
           HEADING(m_UnlockLevelText, "Next:"), SET(self.rect, "topleft 120x120"))

void EquipItemLinker::SetHero(const Rec<TarnHeroData>& hero) {
  Hero = hero;
  // An id of 0 means that nothing is worn; it becomes an empty row instead of a table lookup.
  const int32_t id = hero->GetEquipItemID(SlotIndex());
  Equip(id != 0 ? Datatable::dtItemBase[id] : Row<Datatable::ItemBase>());
}
void EquipItemLinker::Equip(Row<Datatable::ItemBase> equipmentData) {
  EquipmentData = equipmentData;
  Refresh();
}

void EquipItemLinker::Refresh() {
  m_ItemIconImage->object()->SetActive(static_cast<bool>(EquipmentData));
  if (EquipmentData) {
    m_ItemIconImage->AsyncLoadTexture(EquipmentData->Icon);
    SetCaption(*m_ItemIconImage, EquipmentData->Name());
  } else {
    backgroundImage->SetSprite(
        backgroundImage->object()->Get<RoleSpriteBehaviour>()->GetSprite(Hero->Role()));
  }

  m_SlotNameText->SetText(
      EquipmentData ? "" : EquipmentPage::GetSlotName(equipmentSlot, Hero->GetRoleFlag()));

  const ItemSlotState state = Hero->GetItemSlotState(SlotIndex());
  // The record and the shown item can differ, since Equip changes only the latter. The quality
  // frame needs both: Equipped without an item still gets the None frame.
  const bool isWorn = state == ItemSlotState::Equipped && EquipmentData;
  m_ItemFrameImage->SetSprite(m_ItemFrameImage->object()->Get<QualitySpriteBehaviour>()->GetSprite(
      isWorn ? To<Qualities>(EquipmentData->Quality) : Qualities::None));
  // Any state but LowLevel clears the text, so that an old level does not stay. For LowLevel it
  // shows the Level of the item that the hero's equip tree names for this slot.
  if (state != ItemSlotState::LowLevel) return m_UnlockLevelText->SetText("");
  const auto required = Datatable::dtItemBase[Hero->GetEquipTreeItem(SlotIndex())];
  Util::SetCommonLevel(*m_UnlockLevelText, required->Level, 35);
}

std::string EquipItemLinker::Explanation() const {
  return EquipmentData ? Datatable::GetItemNameAndDesc(EquipmentData->ID)
                       : Translate("The hero wears nothing here yet.");
}

}  // namespace Tarn
