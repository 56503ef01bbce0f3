#pragma once
#include "framework/Record.h"
#include "heroes/EquipmentsTable.h"
#include "ui/PopupUI.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnHeroData;

// What the player has for one of a hero's slots: {Rec<TarnHeroData>, EquipmentSlots}.
class EquipmentsPopup : public PopupUI {
  SCENE_CLASS(EquipmentsPopup, PopupUI)
 public:
  Action<Row<Datatable::ItemBase>> OnEquipmentSelectListener;  // none: nothing is selected any more
  EquipmentSlots EquipmentSlot = EquipmentSlots::None;
  Rec<TarnHeroData> Hero;

  Ref<Tarn::EquipmentsTable> EquipmentsTable() const { return equipmentsTable; }
  void SetHeroAndEquipmentSlot(const Rec<TarnHeroData>& hero, EquipmentSlots equipmentSlot);

  void Show(const Args& values) override;
  void OnCloseButtonClick() { HideNoArgument(); }
  void OnCreated() override;

 private:
  void OnEquipmentCellClick(Row<Datatable::ItemBase> data) { OnEquipmentSelectListener(data); }

  Ref<QXText> m_TitleText, m_EmptyText;
  Ref<Tarn::EquipmentsTable> equipmentsTable;
};

}  // namespace Tarn
