/*
 * Shows one item's picture, count, slot, roles, combat points and stats, and opens the popup that
 * sells it. SetEquipmentData stores the row, and UpdateUI redraws from it and from the count that
 * AccountDataStore holds at that moment. The level colour depends on a hero, so
 * SetEquipmentLevelColor sets it apart from UpdateUI. When the sale popup closes, the page redraws
 * if some are left and then tells its listeners.
 */
#include "heroes/EquipmentPage.h"

#include <bit>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "stats/CombatPoint.h"
#include "ui/GlobalPopupManager.h"
#include "ui/LookupBehaviours.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(EquipmentPage,
           FIELDS(frameImage, equipmentImage, nameText, slotText, countText, combatScoreText,
                  roleText, equipableText, firstStatText, secondStatText, thirdStatText, sellButton,
                  itemSalePopupPrefab),
           WITH(frameImage, QualitySpriteBehaviour), WITH(nameText, QualityColorBehaviour),
           WITH(equipableText, BooleanColorBehaviour), BIND(sellButton, OnSellButonClick),
           LABEL(sellButton, COMMON_SALE), HEADING(countText, COMMON_ALREADY_HAVE))

void EquipmentPage::SetEquipmentData(Row<Datatable::ItemBase> itemData) {
  ItemData = itemData;
  UpdateUI();
}

static std::string GetRoleNames(int32_t roleFlags) {
  std::string names;
  // Takes one set bit per turn: countr_zero gives the position of the lowest, which is added to
  // ROLE_START, and left & (left - 1) clears it. Flags of 20 (binary 10100) give positions 2 and
  // 4, joined by a comma; 0 gives an empty string. The cast is needed because countr_zero takes
  // only unsigned types.
  for (auto left = static_cast<uint32_t>(roleFlags); left != 0; left &= left - 1)
    names += (names.empty() ? "" : ", ") +
             Datatable::GetUIText(ToInt(UITextEnum::ROLE_START) + std::countr_zero(left));
  return names;
}

// What is worn can be taken off even if the tables don't know it; then nothing describes it.
void EquipmentPage::UpdateUI() {
  // Stands in for a missing row, so that the fields below can be read without a check for each.
  static const Datatable::ItemBase unknown;
  const Datatable::ItemBase& item = ItemData ? *ItemData : unknown;
  const int32_t id = item.ID;
  const auto quality = To<Qualities>(item.Quality);
  equipmentImage->AsyncLoadTexture(item.Icon);
  countText->SetText(Util::ConvertToPriceMark(AccountDataStore::instance()->GetItemCount(id)));
  frameImage->SetSprite(frameImage->object()->Get<QualitySpriteBehaviour>()->GetSprite(quality));
  nameText->SetText(ItemData ? item.Name() : "");
  nameText->SetColor(nameText->object()->Get<QualityColorBehaviour>()->GetColor(quality));
  const auto equipment = Datatable::dtEquipment[id];
  slotText->SetText(GetSlotName(equipment));
  roleText->SetText(equipment ? GetRoleNames(equipment->RoleFlag) : "");
  combatScoreText->SetText(Datatable::GetCombatPointString(Util::GetItemCombatPoint(id)));
  equipableText->SetText(Datatable::GetUIText(UITextEnum::ITEM_EQUIPLEVEL, item.Level));

  // A stat type of 0 marks an unused place: its text is hidden, and comes back when a later item
  // uses it.
  const auto show = [](const Ref<QXText>& text, int32_t type, int32_t id, int32_t value) {
    text->object()->SetActive(type != 0);
    if (type != 0) text->SetText(GetStatString(type, id, value));
  };
  show(firstStatText, item.Stat_0_Type, item.Stat_0_ID, item.Stat_0_Val);
  show(secondStatText, item.Stat_1_Type, item.Stat_1_ID, item.Stat_1_Val);
  show(thirdStatText, item.Stat_2_Type, item.Stat_2_ID, item.Stat_2_Val);
}

void EquipmentPage::SetEquipmentLevelColor(const Rec<TarnHeroData>& hero) {
  // Reaching the level exactly is enough: for an item of Level 30, a hero of level 30 passes and
  // one of 29 does not. No item counts as passed.
  equipableText->SetColor(equipableText->object()->Get<BooleanColorBehaviour>()->GetColor(
      !ItemData || hero->level >= ItemData->Level));
}

std::string EquipmentPage::GetSlotName(Row<Datatable::Equipment> equipment) {
  return equipment ? GetSlotName(To<EquipmentSlots>(equipment->EquipmentSlot),
                                 To<RoleFlags>(equipment->RoleFlag))
                   : "";
}
std::string EquipmentPage::GetSlotName(EquipmentSlots slot, RoleFlags role) {
  // Only this slot's name depends on the role. The others have their text at 200800 plus the
  // slot's number, so a number of 3 gives 200803.
  if (slot != EquipmentSlots::HandsAndFeet) return Datatable::GetUIText(200800 + ToInt(slot));
  const bool isHands = role == RoleFlags::Caster || role == RoleFlags::Healer;
  return Datatable::GetUIText(isHands ? UITextEnum::HandsSlot : UITextEnum::FeetSlot);
}

std::string EquipmentPage::GetStatString(int32_t statType, int32_t statId, int32_t statValue) {
  return Datatable::GetStatString(statType, statId, statValue, "{0} +{1}");
}

// ----- selling -----

void EquipmentPage::OnSellButonClick() {
  if (const auto popup =
          GlobalPopupManager::Inst()->ShowPopupByName(itemSalePopupPrefab, {ItemData->ID}))
    popup->SetHidePopupAction({this, &EquipmentPage::OnItemSalePopupHide});
}
void EquipmentPage::OnItemSalePopupHide() {
  // The id is copied because a listener may give the page another item. Listeners hear of each
  // close, with or without a sale. At a count of 0 the page is not redrawn, and what it shows next
  // is left to them.
  const int32_t id = ItemData->ID;
  if (AccountDataStore::instance()->GetItemCount(id) > 0) UpdateUI();
  OnEquipmentSellListener(id);
}

}  // namespace Tarn
