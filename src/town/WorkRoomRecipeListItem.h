/*
 * A row in a scrolling list of recipes. SetData gives it a recipe and a callback, and a click
 * hands the row itself to that callback. ShowLooks writes the recipe's looks into views that the
 * caller passes in, so WorkRoomSelectItem can draw the same recipe with its own images and texts.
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
  Row<Datatable::Transmute> transmuteData;
  bool isEnableMaterial = false;  // the player has all of them

  void SetData(Row<Datatable::Transmute> transmute,
               Action<Ref<WorkRoomRecipeListItem>> onClickRecipe);
  // Its ground, name and description, also where it is shown in detail.
  void ShowLooks(const Ref<QXImage>& background, const Shared<SpriteSet>& backgrounds,
                 const Ref<QXText>& name, const Ref<QXText>& desc) const;
  // Touches this row alone: whoever moves the selection also has to switch the former row off.
  void SetSelectActive(bool isActive) { m_SelectImage->object()->SetActive(isActive); }
  // The receiver gets the row, so it can read transmuteData and call ShowLooks.
  void OnClickRecipe() { m_OnClickRecipe(this); }
  void OnLongDownItem();
  void OnLongUpItem();

 private:
  Ref<QXImage> m_BGImage;
  Ref<QXRawImage> m_TargetItemIconRawImage;
  Ref<QXImage> m_TargetItemFrameImage;
  Ref<QXText> m_TargetItemNameText, m_TargetItemDescText, m_RemainTimeText;
  std::vector<Ref<RewardItemSlotItem>> m_MaterialItems;
  Ref<SceneObject> m_ChoiceItemIconObject;
  Ref<QXRawImage> m_ChoiceItemIconRawImage;
  Shared<SpriteSet> m_FrameSpriteSet, m_BGSpriteSet;
  Ref<QXImage> m_SelectImage;
  Action<Ref<WorkRoomRecipeListItem>> m_OnClickRecipe;
};

}  // namespace Tarn
