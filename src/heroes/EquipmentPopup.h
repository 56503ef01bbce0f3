#pragma once
#include "heroes/EquipmentPage.h"
#include "ui/PopupUI.h"

namespace Tarn {

// Who only goes on puts on what is better than what the hero wears.
bool IsBetterFor(const Rec<TarnHeroData>& hero, const Row<Datatable::ItemBase>& item);

// The base of popups about one piece of equipment, which the caller gives after opening one.
class EquipmentPopup : public PopupUI {
  SCENE_CLASS(EquipmentPopup, PopupUI)
 public:
  Row<Datatable::ItemBase> EquipmentData() const { return equipmentPage->ItemData; }
  Ref<Tarn::EquipmentPage> EquipmentPage() const { return equipmentPage; }
  void SetEquipmentData(Row<Datatable::ItemBase> data) { equipmentPage->SetEquipmentData(data); }

  void Show(const Args& values) override;
  void OnCloseButtonClick() { HideNoArgument(); }

 private:
  Ref<Tarn::EquipmentPage> equipmentPage;
};

// Puts it on a hero who is good enough for it: first the equipment, then the hero.
class EquipmentEquipPopup : public EquipmentPopup {
  SCENE_CLASS(EquipmentEquipPopup, EquipmentPopup)
 public:
  Event<Ref<EquipmentEquipPopup>> OnEquipListener;
  Rec<TarnHeroData> Hero;

  void SetHero(const Rec<TarnHeroData>& hero);
  void OnEquipButtonClick() { OnEquipListener(this); }

 private:
  Ref<QXButton> equipButton;
};

// Takes it off.
class EquipmentUnequipPopup : public EquipmentPopup {
  SCENE_CLASS(EquipmentUnequipPopup, EquipmentPopup)
 public:
  Event<Ref<EquipmentUnequipPopup>> OnUnequipListener;

  void OnUnequipButtonClick() { OnUnequipListener(this); }
  void OnFirstFrame() override { EquipmentPage()->DeactivateCountText(); }

 private:
  Ref<QXButton> unequipButton;
};

}  // namespace Tarn
