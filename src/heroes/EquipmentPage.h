#pragma once
#include <string>

#include "data/character/EquipmentTables.h"
#include "data/items/ItemTables.h"
#include "data/types/CharacterTypes.h"
#include "framework/Record.h"
#include "ui/QXButton.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

struct TarnHeroData;

// Describes a piece of equipment, and sells it.
class EquipmentPage : public Component {
  SCENE_CLASS(EquipmentPage, Component)
 public:
  Event<int32_t /*idItem*/> OnEquipmentSellListener;  // the popup for it has closed
  Row<Datatable::ItemBase> ItemData;

  void SetEquipmentData(Row<Datatable::ItemBase> itemData);
  void UpdateUI();
  // Whether the hero's level is high enough to wear it.
  void SetEquipmentLevelColor(const Rec<TarnHeroData>& hero);
  void DeactivateCountText() { countText->object()->SetActive(false); }
  void SetSellButton(bool active) { sellButton->object()->SetActive(active); }

  static std::string GetSlotName(Row<Datatable::Equipment> equipment);
  static std::string GetSlotName(EquipmentSlots slot, RoleFlags role);
  static std::string GetStatString(int32_t statType, int32_t statId, int32_t statValue);

  void OnSellButonClick();

 private:
  void OnItemSalePopupHide();

  Ref<QXText> combatScoreText, countText, equipableText, firstStatText, secondStatText,
      thirdStatText, nameText, slotText, roleText;
  Ref<QXRawImage> equipmentImage;
  Ref<QXImage> frameImage;
  Ref<QXButton> sellButton;
  std::string itemSalePopupPrefab{"SellItemPopup"};
};

}  // namespace Tarn
