/*
 * Declares the workshop panel, whose clicks either change the selection or send a request that
 * ends in a refill. ShowPanel may run at any time, so state that must outlive it is kept as ids,
 * not as rows.
 */
#pragma once
#include <vector>

#include "engine/Layout.h"
#include "ui/Panel.h"
#include "ui/QXButton.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/UICostLinker.h"

namespace Tarn {

class RewardResultListPopup;
class WorkRoomRecipeListItem;
class WorkRoomSelectItem;
class WorkRoomSlotItem;

// The workshop: recipes, and the benches on which they are worked.
class WorkRoomPanel : public Panel {
  SCENE_CLASS(WorkRoomPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override { CompleteHideAnimation(); }
  void ShowPanel();  // fills everything anew
  void OnClickRecipe(Ref<WorkRoomRecipeListItem> row);
  void OnClickSelectItem(int32_t idItem);
  void OnClickSlot(Ref<WorkRoomSlotItem> slotItem);
  void OnClickStartButton();
  void OnClickInstantlyComplete();
  void OnClickCompleteAllWorkRoomSlotItem();
  void OnUpdateInstantlyCost(int32_t cost);

 private:
  void ShowRecipes();
  void ShowSlots();
  // Needs the bench's current state and its place in m_SlotItemList.
  void SetInstantlyUpdateCB(const Ref<WorkRoomSlotItem>& item, size_t index);
  void UpdateStartButton();
  void CompleteSlot(const Ref<WorkRoomSlotItem>& slotItem);
  void UnlockSlot(const Ref<WorkRoomSlotItem>& slotItem);
  void ShowRewards();

  Ref<QXScrollRect> m_ScrollRect;
  Template<WorkRoomRecipeListItem> m_WorkRoomRecipeItemPrefab;
  Ref<SceneObject> m_SlotParentRectTransform;
  Ref<RowLayout> m_SlotHorizontalLayoutGroup;
  Template<WorkRoomSlotItem> m_SlotItemPrefab;
  Ref<WorkRoomSelectItem> m_WorkRoomChoiceItem;
  Ref<QXGrayScaleGroup> m_StartButtonGrayScaleGroup;
  Ref<QXButton> m_CompleteAllButton, m_InstantlyCompleteButton;
  Ref<UICostLinker> m_InstantlyCostLinker;
  Template<RewardResultListPopup> m_RewardResultListPopupPrefab;

  // Empty if nothing is selected. It is set anew at each refill, from the id below.
  Ref<WorkRoomRecipeListItem> m_SelectRecipeItem;
  int32_t m_IDSelectTransmuteData = 0;  // stays selected while the list is filled anew
  // 0 while none is chosen; each refill and each click on a recipe sets it back.
  int32_t m_IDSelectMaterialItem = 0;
  // The last price reported by the bench at work.
  int32_t m_InstantlyCompleteCost = 0;  // cash
  // The first two follow the selected recipe in UpdateStartButton, the third the bench records in
  // ShowPanel. A start needs true, true, false.
  bool m_IsEnableMaterial = false, m_IsSelectSelctMaterialItem = false, m_IsFullSlot = false;
  std::vector<Ref<WorkRoomSlotItem>> m_SlotItemList;  // by ascending id
};

}  // namespace Tarn
