/*
 * Holds the rows and the detail view from which a recipe is chosen in the workshop. A recipe row
 * works out whether its materials suffice and reports a click with itself as the argument. The
 * panel passes that row on to the detail view, together with a callback for the material the
 * player adds. That callback takes an item id, not a row.
 */
#pragma once
#include <vector>

#include "data/Table.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class RewardItemSlotItem;

namespace Datatable {
struct Transmute;
}  // namespace Datatable

// A recipe with its materials.
class WorkRoomRecipeListItem : public QXScrollRectItem {
  SCENE_CLASS(WorkRoomRecipeListItem, QXScrollRectItem)
 public:
  // Set by SetData. The panel reads the recipe's id, target item and choice group from here, so a
  // row must be filled before it is used.
  Row<Datatable::Transmute> transmuteData;
  // Worked out in SetData, so a change in the player's stock shows after the next fill.
  bool isEnableMaterial = false;  // the player has all of them

  void SetData(Row<Datatable::Transmute> transmute,
               Action<Ref<WorkRoomRecipeListItem>> onClickRecipe);
  // Marks this row only; the panel must unmark the former one.
  void SetSelectActive(bool isActive) { m_SelectImage->object()->SetActive(isActive); }
  // Calls what SetData was given, so the row has to be filled first.
  void OnClickRecipe() { m_OnClickRecipe(this); }
  void OnLongDownItem();
  void OnLongUpItem();

 private:
  Ref<QXImage> m_BGImage;
  Ref<QXRawImage> m_TargetItemIconRawImage;
  Ref<QXImage> m_TargetItemFrameImage;
  Ref<QXText> m_TargetItemNameText, m_TargetItemDescText, m_RemainTimeText;
  // Three, by the scene data, and filled from the front.
  std::vector<Ref<RewardItemSlotItem>> m_MaterialItems;
  // Active only if the recipe asks for a material of the player's choice.
  Ref<SceneObject> m_ChoiceItemIconObject;
  Ref<QXRawImage> m_ChoiceItemIconRawImage;
  // Frames go by the recipe's tier, backgrounds by whether the materials suffice.
  Shared<SpriteSet> m_FrameSpriteSet, m_BGSpriteSet;
  Ref<QXImage> m_SelectImage;
  Action<Ref<WorkRoomRecipeListItem>> m_OnClickRecipe;
};

// A material that the player may add to a recipe.
class WorkRoomSelectListItem : public Component {
  SCENE_CLASS(WorkRoomSelectListItem, Component)
 public:
  int32_t id = 0;  // the item

  void SetData(int32_t idItem, Action<Ref<WorkRoomSelectListItem>> onClickItem);
  void SetSelectObject(bool isActivity) { m_SelectObject->SetActive(isActivity); }
  void OnClickItem();

 private:
  Ref<RewardItemSlotItem> m_RewardItem;
  Ref<SceneObject> m_SelectObject;
  Action<Ref<WorkRoomSelectListItem>> m_OnClickItem;
  bool m_IsEnableCount = false;
};

// The chosen recipe, and what may be added to it.
class WorkRoomSelectItem : public Component {
  SCENE_CLASS(WorkRoomSelectItem, Component)
 public:
  void SetData(const Ref<WorkRoomRecipeListItem>& recipeItem, Action<int32_t> onClickItem);
  void OnClickItem(Ref<WorkRoomSelectListItem> row);
  // The panel calls this at the start of each refill, before it selects the recipe again.
  void Hide() { object()->SetActive(false); }
  void Clear();

 private:
  void SetNormalMaterialItem(size_t index, int32_t idMaterial, int32_t requirCount);

  Ref<SceneObject> m_ItemParentRectTransform;
  Template<WorkRoomSelectListItem> m_WorkRoomChoiceItemPrefab;
  std::vector<Ref<RewardItemSlotItem>> m_NormalMaterialItems;
  Ref<SceneObject> m_BottomObject;
  Ref<QXText> m_TransmuteNameText, m_TransmuteDescText, m_ChoiceItemNameText, m_ChoiceDescText;
  Ref<QXImage> m_BGImage;
  Shared<SpriteSet> m_BGSpriteSet;
  std::vector<Ref<WorkRoomSelectListItem>> m_SelectItems;
  Action<int32_t> m_OnClickItem;
  Ref<WorkRoomSelectListItem> m_SelectItem;
};

}  // namespace Tarn
