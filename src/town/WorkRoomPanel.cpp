/*
 * Runs the workshop: the player picks a recipe, adds a material where one is asked for and starts
 * it on a free bench, then collects the result, finishes early for cash or unlocks another bench.
 * ShowPanel is the hub. It fills recipes and benches from the account's data, and successful
 * requests lead back to it, directly or through ShowRewards. The flags set there and in
 * UpdateStartButton decide whether a start is allowed. The recipe stays selected by its id across
 * a refill, while the added material is forgotten. A price is fixed when its popup opens and
 * checked against the player's cash on confirmation.
 */
#include "town/WorkRoomPanel.h"

#include <algorithm>
#include <map>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/items/CraftTables.h"
#include "data/items/ItemLookup.h"
#include "data/types/PurchaseTypes.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/TarnBaseData.h"
#include "server/QXRequest.h"
#include "server/TownRequests.h"
#include "shop/RewardResultListPopup.h"
#include "town/WorkRoomSelectItem.h"
#include "town/WorkRoomSlotItem.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/Offer.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The start button is its gray group: label and click are bound to that one object, so
// UpdateStartButton only has to switch the group.
SCENE_DATA(WorkRoomPanel,
           FIELDS(m_ScrollRect, m_WorkRoomRecipeItemPrefab, m_SlotParentRectTransform,
                  m_SlotHorizontalLayoutGroup, m_SlotItemPrefab, m_InstantlyCompleteButton,
                  m_InstantlyCostLinker, m_CompleteAllButton, m_WorkRoomChoiceItem,
                  m_StartButtonGrayScaleGroup, m_RewardResultListPopupPrefab),
           ON(m_SlotHorizontalLayoutGroup, m_SlotParentRectTransform),
           ON(m_InstantlyCostLinker, m_InstantlyCompleteButton),
           SET(m_SlotParentRectTransform.rect, "top 200"),
           SET(m_SlotHorizontalLayoutGroup.spacing, 20),
           SET(m_InstantlyCompleteButton.rect, "topleft 140x60"),
           LABEL(m_StartButtonGrayScaleGroup, WORK_ROOM_TRANSMUT_START),
           LABEL(m_CompleteAllButton, WORK_ROOM_ALL_COMPLETE), EXPECTED(m_CompleteAllButton),
           BIND(m_StartButtonGrayScaleGroup, OnClickStartButton),
           BIND(m_InstantlyCompleteButton, OnClickInstantlyComplete),
           BIND(m_CompleteAllButton, OnClickCompleteAllWorkRoomSlotItem),
           HUD(BackButton, BaseResource, Crystal),
           SET(self.HudController.m_IDBuilding, BUILDING::WORKSHOP),
           LABEL(m_InstantlyCompleteButton, COMMON_COMPLETE_INSTANTLY),
           PAYS(m_StartButtonGrayScaleGroup))

using Datatable::GetUIText;

// ----- filling -----

void WorkRoomPanel::Show(const Args&) {
  ShowPanel();
  CompleteShowAnimation();
}
// The order matters. The finishing button is hidden first because ShowSlots brings it back only
// for a bench at work, and m_IsFullSlot is settled before UpdateStartButton reads it. With no
// bench records at all the slots count as full.
void WorkRoomPanel::ShowPanel() {
  m_InstantlyCostLinker->object()->SetActive(false);
  m_WorkRoomChoiceItem->Hide();
  m_IDSelectMaterialItem = 0;
  // Locked benches have no record.
  m_IsFullSlot = std::ranges::none_of(Store().baseData->workRoom,
                                      [](auto& slot) { return slot.second->idTransmute == 0; });
  // Finds the selected recipe's new row, which the choice below depends on.
  ShowRecipes();
  ShowSlots();
  if (m_SelectRecipeItem)
    OnClickRecipe(m_SelectRecipeItem);
  else
    UpdateStartButton();
  m_CompleteAllButton->object()->SetActive(Store().CheckCompleteWorkRoom());
}

void WorkRoomPanel::ShowRecipes() {
  std::vector<int32_t> ids;
  for (const auto& [id, row] : Datatable::dtTransmute) ids.push_back(id);
  std::ranges::sort(ids);
  // Read before Clear and put back after the rows are in, so that a refill does not move the list
  // under the player.
  const Vector2 position = m_ScrollRect->content()->anchoredPosition();
  m_ScrollRect->Clear();
  // The old row may come back for another recipe, so the selection is dropped and found again by
  // id. If the id is not in the table, it stays empty.
  m_SelectRecipeItem = {};
  m_ScrollRect->AddRange(static_cast<int32_t>(ids.size()), [&](int32_t i) {
    const int32_t id = ids[static_cast<size_t>(i)];
    const auto row = m_ScrollRect->GetReuseItem(m_WorkRoomRecipeItemPrefab);
    row->SetData(Datatable::dtTransmute[id], {this, &WorkRoomPanel::OnClickRecipe});
    if (id == m_IDSelectTransmuteData) m_SelectRecipeItem = row;
    return row;
  });
  m_ScrollRect->SetContentPosition(position);
}

// Benches are made once, in ascending id, and only updated afterwards. That keeps a bench's index
// equal to its place in the row, which the finishing button's position is worked out from.
void WorkRoomPanel::ShowSlots() {
  if (m_SlotItemList.empty()) {
    std::vector<int32_t> ids;
    for (const auto& [id, row] : Datatable::dtTransSlot) ids.push_back(id);
    std::ranges::sort(ids);
    for (const int32_t id : ids)
      Util::MakeListItem(m_SlotItemPrefab, m_SlotParentRectTransform, m_SlotItemList)
          ->SetData(id, {this, &WorkRoomPanel::ShowPanel}, {this, &WorkRoomPanel::OnClickSlot});
  } else {
    for (const auto& item : m_SlotItemList) item->UpdateUI();
  }
  // Comes after the benches are updated, as it goes by their state.
  for (size_t i = 0; i < m_SlotItemList.size(); ++i) SetInstantlyUpdateCB(m_SlotItemList[i], i);
}

// The button to finish at once stands at the bench that works.
void WorkRoomPanel::SetInstantlyUpdateCB(const Ref<WorkRoomSlotItem>& item, size_t index) {
  // A bench that no longer works must lose its callback, or it could go on changing the price
  // shown for another.
  if (item->state != WorkRoomSlotState::Making) return item->SetOnUpdateInstantlyCost({});
  const float width = item->object()->size().x;
  const auto& layout = *m_SlotHorizontalLayoutGroup;
  // The middle of the bench at this index. With a width of 100, a left padding of 10 and a spacing
  // of 20, index 2 gives 50 + 10 + 2 * 120 = 300.
  QXExtensions::SetAnchoredPositionX(
      *m_InstantlyCompleteButton->object(),
      width / 2 + layout.padding.left + static_cast<float>(index) * (width + layout.spacing));
  m_InstantlyCostLinker->object()->SetActive(true);
  item->SetOnUpdateInstantlyCost({this, &WorkRoomPanel::OnUpdateInstantlyCost});
  // Sets the price at once, without waiting for the bench's first callback.
  OnUpdateInstantlyCost(item->GetInstantlyCompleteCost());
}
void WorkRoomPanel::OnUpdateInstantlyCost(int32_t cost) {
  m_InstantlyCompleteCost = cost;
  m_InstantlyCostLinker->SetCostTypeAndValue(PlayerDataFieldType::Cash, cost);
}

// ----- starting -----

void WorkRoomPanel::OnClickRecipe(Ref<WorkRoomRecipeListItem> row) {
  // The old row is unmarked before the new one is marked. After a refill both are the same row,
  // and the other order would leave it unmarked.
  if (m_SelectRecipeItem) m_SelectRecipeItem->SetSelectActive(false);
  m_SelectRecipeItem = row;
  row->SetSelectActive(true);
  m_IDSelectTransmuteData = row->transmuteData->ID;
  // A material belongs to the recipe it was chosen for, so a click on a recipe, even the same one,
  // forgets it.
  m_IDSelectMaterialItem = 0;
  m_WorkRoomChoiceItem->SetData(row, {this, &WorkRoomPanel::OnClickSelectItem});
  UpdateStartButton();
}
void WorkRoomPanel::OnClickSelectItem(int32_t idItem) {
  m_IDSelectMaterialItem = idItem;
  UpdateStartButton();
}
// Works out the two flags for the selected recipe and grays the button unless both hold and a
// bench is free. Without a recipe both are false. A recipe with choice group 0 asks for no added
// material and counts as chosen.
void WorkRoomPanel::UpdateStartButton() {
  const auto& row = m_SelectRecipeItem;
  m_IsEnableMaterial = row && row->isEnableMaterial;
  m_IsSelectSelctMaterialItem =
      row && (row->transmuteData->ChoiceCostItemGroupID == 0 || m_IDSelectMaterialItem != 0);
  m_StartButtonGrayScaleGroup->SetActive(!m_IsEnableMaterial || m_IsFullSlot ||
                                         !m_IsSelectSelctMaterialItem);
  if (row)
    SetOffer(*m_StartButtonGrayScaleGroup,
             ZU::Util::StringFormat(Translate("Make {0}"),
                                    Datatable::GetItemName(row->transmuteData->TargetItemID)));
}
// Tests the same three flags that gray the button and names the first obstacle: full benches, then
// materials, then the missing choice. Without a selected recipe it stops at the materials, so no
// request goes out.
void WorkRoomPanel::OnClickStartButton() {
  if (m_IsFullSlot) return Say(UITextEnum::COMMON_FULL_SLOT);
  if (!m_IsEnableMaterial) return Say(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL);
  if (!m_IsSelectSelctMaterialItem) return Say(UITextEnum::WORK_ROOM_SELECT_MATERIAL_ITEM_MSG);
  TarnHandler::doCreateWorkRoomSlotItem(m_IDSelectTransmuteData, m_IDSelectMaterialItem)
      ->SetSuccessAction({this, &WorkRoomPanel::ShowPanel});
}

// ----- finishing -----

void WorkRoomPanel::OnClickInstantlyComplete() {
  // Copied, so the price asked on confirmation is the one the popup showed, even if the bench has
  // since reported a lower one.
  const int32_t cost = m_InstantlyCompleteCost;
  const auto bench = std::ranges::find(m_SlotItemList, WorkRoomSlotState::Making,
                                       [](const auto& item) { return item->state; });
  // The work may have ended since the button was shown.
  if (bench == m_SlotItemList.end()) return;
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(UITextEnum::COMMON_COMPLETE_INSTANTLY_ALERT, SpecialItemID::Cash,
                               cost)
      ->SetClickOKButtonAction(Bound(this, [this, cost, work = (*bench)->workRoomSlotData] {
        // The server finishes what is at work when it hears of this. Done by then, that would be
        // the next, at another price.
        constexpr int64_t kOnTheWay = 1000;
        // The time left is read on confirmation, not when the popup opened. The same record is
        // asked, so work that ended meanwhile is not paid for.
        if (work->remainTime() > kOnTheWay &&
            Store().CheckEnoughCostType(SpecialItemID::Cash, cost, true))
          TarnHandler::doInstantlyCompleteWorkRoomSlotItem()->SetSuccessAction(
              {this, &WorkRoomPanel::ShowPanel});
      }));
}

void WorkRoomPanel::OnClickCompleteAllWorkRoomSlotItem() {
  // What this request would already bring, so that the limit is tested against the sum. If two
  // benches hold 5 of one item, the first is tested with 0 before it and the second with 5.
  std::map<int32_t, int32_t> received;  // by item
  std::vector<int32_t> ids;
  for (const auto& item : m_SlotItemList) {
    if (!item->workRoomSlotData || !item->workRoomSlotData->isComplete()) continue;
    if (const auto recipe = item->transmuteData) {
      int32_t& count = received[recipe->TargetItemID];
      // A bench whose items would not fit is left out and adds nothing to the count; the others
      // are still collected.
      if (!Store().IsEnableReceiveItemMaxValue(recipe->TargetItemID, count, recipe->TargetItemVal,
                                               false, false))
        continue;
      count += recipe->TargetItemVal;
    }
    // Reached without a recipe too: a complete bench whose recipe is not found is sent without the
    // limit test.
    ids.push_back(item->workRoomSlotDTData->ID);
  }
  if (!ids.empty())
    TarnHandler::doCompleteAllWorkRoomSlotItem(ids)->SetSuccessAction(
        {this, &WorkRoomPanel::ShowRewards});
}
void WorkRoomPanel::ShowRewards() {
  // With nothing to show, the panel is filled at once; otherwise the popup is given that task.
  if (Store().GetRewardDataCount() == 0) return ShowPanel();
  GlobalPopupManager::Inst()
      ->ShowPopup(m_RewardResultListPopupPrefab, {RewardResultPopupType::WorkRoom})
      ->SetShowPopupAction({this, &WorkRoomPanel::ShowPanel});
}

// Benches in other states, such as one at work, ignore the click.
void WorkRoomPanel::OnClickSlot(Ref<WorkRoomSlotItem> slotItem) {
  if (slotItem->state == WorkRoomSlotState::Complete)
    CompleteSlot(slotItem);
  else if (slotItem->state == WorkRoomSlotState::Lock)
    UnlockSlot(slotItem);
}
// Tests the limit for this bench alone, hence the 0 for what is already counted.
void WorkRoomPanel::CompleteSlot(const Ref<WorkRoomSlotItem>& slotItem) {
  const auto recipe = slotItem->transmuteData;
  if (!recipe || Store().IsEnableReceiveItemMaxValue(recipe->TargetItemID, 0, recipe->TargetItemVal,
                                                     false, true))
    TarnHandler::doCompleteWorkRoomSlotItem(slotItem->workRoomSlotDTData->ID)
        ->SetSuccessAction({this, &WorkRoomPanel::ShowRewards});
}
// Benches open in the order of their ids. As locked ones have no record, two records mean that
// only bench 3 can be bought, and a click on 4 gets the message. This needs ids that run from 1
// without gaps.
void WorkRoomPanel::UnlockSlot(const Ref<WorkRoomSlotItem>& slotItem) {
  const int32_t id = slotItem->workRoomSlotDTData->ID;
  if (id != static_cast<int32_t>(Store().baseData->workRoom.size()) + 1)
    return Say(UITextEnum::WORK_ROOM_SLOT_NOT_EXTEND_MSG);
  const int32_t cost = slotItem->workRoomSlotDTData->EnableCash;
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(GetUIText(UITextEnum::WORK_ROOM_SLOT_EXTEND_CONFIRM_POPUP_MSG, cost),
                               SpecialItemID::Cash, cost)
      ->SetClickOKButtonAction(Bound(this, [this, id, cost] {
        // Tested on confirmation, since the cash may have changed while the popup was open.
        if (Store().CheckEnoughCostType(PlayerDataFieldType::Cash, cost, true))
          TarnHandler::doUnlockWorkRoomSlotByCash(id)->SetSuccessAction(
              {this, &WorkRoomPanel::ShowPanel});
      }));
}

}  // namespace Tarn
