/*
 * Draws one side of an equipment swap: a hero's cell and name with six item slots, or an empty
 * place that can show a role. SetData shows a hero with their own equipment, ShowHero one hero
 * with the rank and equipment of another. Both fill the item slots from m_HeroData through
 * UpdateEquipData, so that member names the owner of the equipment, not necessarily the hero in
 * the cell.
 */
#include "heroes/HeroEquipSwapSlotItem.h"

#include "account/AccountDataStore.h"
#include "data/character/EquipmentTables.h"
#include "engine/SceneData.h"
#include "records/TarnHeroData.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ItemSlotListItem, FIELDS(m_TouchImage, m_ItemSlot, m_AddObject), OFF(m_AddObject))
SCENE_DATA(HeroEquipSwapSlotItem,
           FIELDS(m_SelectObject, m_ActiveObject, m_EmptyObject, m_CancelObject,
                  m_IconRoleSpriteSet),
           IN(m_ActiveObject, m_HeroListPrefabGenerator, m_HeroNameText,
              m_StatEquipSwapListPrefabGenerator),
           IN(m_EmptyObject, OnClickBtnSlot), IN(OnClickBtnSlot, m_RoleImage),
           SET(m_StatEquipSwapListPrefabGenerator, 6),
           KIND(m_HeroListPrefabGenerator.m_Prefab, Tarn::HeroListItem),
           KIND(m_StatEquipSwapListPrefabGenerator.m_Prefab, ItemSlotListItem),
           SET(m_HeroListPrefabGenerator.m_IsMakeOnAwake, false),
           SET(m_StatEquipSwapListPrefabGenerator.m_IsMakeOnAwake, false),
           LABEL(OnClickBtnSlot, POPUP_SELECT_SUMMON_HERO), OFF(m_SelectObject))

void ItemSlotListItem::SetEquipItemData(int32_t idItemBase, ItemSlotState slotState) {
  m_TouchImage->SetTouch(false);
  m_AddObject->SetActive(false);
  m_ItemSlot->object()->SetActive(idItemBase != 0);
  if (idItemBase == 0) return;
  const bool isWorn = slotState == ItemSlotState::Equipped;
  // A worn item is in full colour with a count of 0; one not worn is grey and carries the number
  // in the bag.
  m_ItemSlot
      ->SetItem(idItemBase, isWorn ? 0 : AccountDataStore::instance()->GetItemCount(idItemBase),
                Translate("{0:N0} in your bag"))
      ->SetGrayScale(!isWorn);
}

void HeroEquipSwapSlotItem::SetFilled(bool isFilled) {
  m_ActiveObject->SetActive(isFilled);
  m_EmptyObject->SetActive(!isFilled);
  m_CancelObject->SetActive(!isFilled);
}

// The hero's cell covers most of the slot and stands for it.
Ref<HeroListItem> HeroEquipSwapSlotItem::MakeCell() {
  m_HeroListItem = m_HeroListPrefabGenerator->Get<Tarn::HeroListItem>();
  // The generator may hand back the cell of an earlier call; removing first keeps one touch from
  // being answered twice.
  m_HeroListItem->onSelectAction.Remove(this, &HeroEquipSwapSlotItem::OnTouchHero);
  m_HeroListItem->onSelectAction.Add(this, &HeroEquipSwapSlotItem::OnTouchHero);
  return m_HeroListItem;
}

Ref<HeroEquipSwapSlotItem> HeroEquipSwapSlotItem::SetData(const Rec<TarnHeroData>& hero) {
  m_HeroData = hero;
  SetFilled(true);
  MakeCell()->SetHeroData(hero, true);
  UpdateData();
  return this;
}
// Needs a filled slot, as SetEmpty lets go of the cell.
void HeroEquipSwapSlotItem::UpdateData() {
  m_HeroListItem->UpdateData();
  m_HeroNameText->SetText(m_HeroData->name());
  UpdateEquipData();
}

Ref<HeroEquipSwapSlotItem> HeroEquipSwapSlotItem::SetEmpty(int32_t role) {
  SetSelected(false);
  SetFilled(false);
  m_HeroNameText->SetText("");
  m_HeroListItem = {};
  // Role 0 takes sprite 300 here and role 2 sprite 302; a negative role leaves the image as it
  // was.
  if (role >= 0) m_RoleImage->SetSprite(m_IconRoleSpriteSet->GetSprite(To<SpriteType>(300 + role)));
  return this;
}

Ref<HeroEquipSwapSlotItem> HeroEquipSwapSlotItem::ShowHero(const Rec<TarnHeroData>& hero,
                                                           const Rec<TarnHeroData>& equipment) {
  m_HeroData = equipment;
  SetFilled(true);
  MakeCell()->SetHeroData(hero, true);
  // Has to follow SetHeroData, which fills the cell from the hero's own record.
  m_HeroListItem->SetRank(equipment->rank);
  m_HeroNameText->SetText(hero->name());
  UpdateEquipData();
  return this;
}

void HeroEquipSwapSlotItem::UpdateEquipData() {
  const auto tree = m_HeroData->curEquipTree();
  std::array<int32_t, 6> items{};
  // Without a tree the ids stay 0, and such slots are drawn empty unless something is worn there.
  if (tree)
    items = {tree->Item_0, tree->Item_1, tree->Item_2, tree->Item_3, tree->Item_4, tree->Item_5};
  for (size_t i = 0; i < m_StatEquipSwapListPrefabGenerator.size() && i < items.size(); ++i) {
    const auto slot = static_cast<int32_t>(i);
    // What is worn goes before what the tree names: with 105 in the tree and 210 worn, the slot
    // shows 210, and its state is asked for 210 as well.
    if (const int32_t worn = m_HeroData->GetEquipItemID(slot); worn > 0) items[i] = worn;
    m_StatEquipSwapListPrefabGenerator[i]->Get<ItemSlotListItem>()->SetEquipItemData(
        items[i], m_HeroData->GetItemSlotState(slot, items[i]));
  }
}

}  // namespace Tarn
