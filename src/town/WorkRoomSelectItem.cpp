/*
 * Shows a chosen recipe with its fixed materials and, where the recipe has a group of choices, a
 * row for each item that may be added. SetData fills the panel from the recipe's list row and
 * takes the choice rows from a pool. A click goes from the row to the panel, which moves the mark,
 * shows the item's texts and passes the item's ID to its own callback.
 */
#include "town/WorkRoomSelectItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/CostsOf.h"
#include "data/Texts.h"
#include "data/items/CraftLookup.h"
#include "data/items/ItemLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "shop/RewardItemSlotItem.h"

namespace Tarn {

SCENE_DATA(WorkRoomSelectListItem, FIELDS(m_RewardItem, m_SelectObject), OFF(m_SelectObject),
           BIND(self, OnClickItem), SET(self.rect, "topleft 120x120"))
SCENE_DATA(WorkRoomSelectItem,
           FIELDS(m_BGImage, m_TransmuteNameText, m_TransmuteDescText, m_NormalMaterialItems,
                  m_BottomObject, m_WorkRoomChoiceItemPrefab, m_BGSpriteSet),
           IN(m_BottomObject, m_ChoiceItemNameText, m_ChoiceDescText, m_ItemParentRectTransform),
           SET(m_NormalMaterialItems, 3), WITH(m_ItemParentRectTransform, RowLayout))

using Datatable::GetUIText;

// ----- WorkRoomSelectListItem -----

void WorkRoomSelectListItem::SetData(int32_t idItem,
                                     Action<Ref<WorkRoomSelectListItem>> onClickItem) {
  id = idItem;
  m_OnClickItem = std::move(onClickItem);
  const int32_t count = AccountDataStore::instance()->GetItemCount(idItem);
  // Read once: the row doesn't follow later changes of the stock until SetData runs again.
  m_IsEnableCount = count > 0;
  m_RewardItem->SetItemForGrayMask(idItem, count);
  // Rows come from a pool and may still carry the mark of their last use.
  SetSelectObject(false);
}
void WorkRoomSelectListItem::OnClickItem() {
  // A row without stock can still be clicked, but that only reports the lack and leaves the
  // panel's selection as it was.
  if (!m_IsEnableCount) return Say(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL);
  m_OnClickItem(this);
}

// ----- WorkRoomSelectItem -----

void WorkRoomSelectItem::SetData(const Ref<WorkRoomRecipeListItem>& recipeItem,
                                 Action<int32_t> onClickItem) {
  const auto& recipe = *recipeItem->transmuteData;
  m_OnClickItem = std::move(onClickItem);
  recipeItem->ShowLooks(m_BGImage, m_BGSpriteSet, m_TransmuteNameText, m_TransmuteDescText);
  const auto materials = Datatable::CostsOf(recipe);
  // Entries without an item are passed on too, as that hides a slot which the recipe before may
  // have used.
  for (size_t i = 0; i < materials.size(); ++i)
    SetNormalMaterialItem(i, materials[i].idItem, materials[i].count);

  // Without this the rows of the recipe before would stay among the new ones.
  Clear();
  const auto& groups = *Datatable::dtCraftItemGroupByGroupID;
  const auto choices = groups.find(recipe.ChoiceCostItemGroupID);
  m_BottomObject->SetActive(choices != groups.end());
  // Comes before the early return, because a recipe without choices is shown as well and Hide may
  // have switched the panel off.
  object()->SetActive(true);
  if (choices == groups.end()) return;
  m_ChoiceItemNameText->SetText(GetUIText(UITextEnum::WORK_ROOM_SELECT_MATERIAL_ITEM_CAUTION));
  m_ChoiceDescText->SetText("");
  for (const int32_t idItem : choices->second) {
    auto row = GameObjectPool::Pop(m_WorkRoomChoiceItemPrefab, m_ItemParentRectTransform);
    row->SetData(idItem, {this, &WorkRoomSelectItem::OnClickItem});
    m_SelectItems.push_back(row);
  }
}
void WorkRoomSelectItem::SetNormalMaterialItem(size_t index, int32_t idMaterial,
                                               int32_t requirCount) {
  // Throws when a recipe has more costs than the scene has slots.
  const auto& slot = m_NormalMaterialItems.at(index);
  slot->object()->SetActive(idMaterial >= 1);
  if (idMaterial >= 1) slot->SetItemRequiredCount(idMaterial, requirCount);
}
void WorkRoomSelectItem::Clear() {
  for (const auto& row : m_SelectItems) GameObjectPool::Push(row->object());
  m_SelectItems.clear();
  // The marked row is back in the pool now. The callback isn't told, so an owner that keeps the ID
  // has to drop it itself.
  m_SelectItem = {};
}
// A click on the marked row switches its mark off and on and reports the same ID again; it doesn't
// take the choice back.
void WorkRoomSelectItem::OnClickItem(Ref<WorkRoomSelectListItem> row) {
  if (m_SelectItem) m_SelectItem->SetSelectObject(false);
  m_SelectItem = row;
  row->SetSelectObject(true);
  m_ChoiceItemNameText->SetText(Datatable::GetItemName(row->id));
  m_ChoiceDescText->SetText(Datatable::GetItemDesc(row->id));
  m_OnClickItem(row->id);
}

}  // namespace Tarn
