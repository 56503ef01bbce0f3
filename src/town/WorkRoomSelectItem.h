/*
 * Declares a panel and its rows, which work as a pair. Each row reports its clicks to the panel,
 * and the panel keeps at most one row marked and hands on only the item's ID.
 */
#pragma once
#include "town/WorkRoomRecipeListItem.h"

namespace Tarn {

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
  // Whether the player had at least one when SetData ran; without it OnClickItem refuses.
  bool m_IsEnableCount = false;
};

// The chosen recipe, and what may be added to it.
class WorkRoomSelectItem : public Component {
  SCENE_CLASS(WorkRoomSelectItem, Component)
 public:
  void SetData(const Ref<WorkRoomRecipeListItem>& recipeItem, Action<int32_t> onClickItem);
  void OnClickItem(Ref<WorkRoomSelectListItem> row);
  // The rows and the choice stay until the next Clear or SetData.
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
  // Borrowed from GameObjectPool; Clear gives them back.
  std::vector<Ref<WorkRoomSelectListItem>> m_SelectItems;
  Action<int32_t> m_OnClickItem;
  // The marked one of m_SelectItems, empty until the first click after SetData or Clear.
  Ref<WorkRoomSelectListItem> m_SelectItem;
};

}  // namespace Tarn
