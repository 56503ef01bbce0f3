/*
 * Declares the component for one equipment slot, which shows an item for a hero and reports
 * clicks. SetHero takes the item from the hero's record, while Equip and Unequip change only what
 * the component shows. A click sends the component itself, so a listener can read its Hero,
 * EquipmentData and slot.
 */
#pragma once
#include "data/items/ItemTables.h"
#include "data/types/CharacterTypes.h"
#include "framework/Record.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnHeroData;

// One of a hero's equipment slots.
class EquipItemLinker : public Component, public Explained {
  SCENE_CLASS(EquipItemLinker, Component)
 public:
  Event<Ref<EquipItemLinker>> OnEquipmentSlotClickListener;
  Row<Datatable::ItemBase> EquipmentData;  // none: the slot is empty
  Rec<TarnHeroData> Hero;

  EquipmentSlots EquipmentSlot() const { return equipmentSlot; }
  int32_t SlotIndex() const { return ToInt(equipmentSlot); }
  Vector2 effectPos() const { return object()->rect().center(); }

  void SetHero(const Rec<TarnHeroData>& hero);
  void Refresh();
  void SetNotificationBadge(bool active) { notificationBadgeImage->object()->SetActive(active); }
  void Equip(Row<Datatable::ItemBase> equipmentData);
  // An empty row stands for no item; Hero's record is left as it is.
  void Unequip() { Equip({}); }
  void OnEquipmentSlotClick() { OnEquipmentSlotClickListener(this); }
  std::string Explanation() const override;

 private:
  Ref<QXImage> backgroundImage;
  EquipmentSlots equipmentSlot = EquipmentSlots::MainHand;
  Ref<QXImage> notificationBadgeImage;
  Ref<QXRawImage> m_ItemIconImage;
  Ref<QXImage> m_ItemFrameImage;
  Ref<QXText> m_SlotNameText;  // of an empty slot
  Ref<QXText> m_UnlockLevelText;
};

}  // namespace Tarn
