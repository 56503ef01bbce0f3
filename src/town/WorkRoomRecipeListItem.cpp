/*
 * Fills a recipe's row in the workshop list and shows the target item's tooltip while the row is
 * held down. SetData goes through the materials first, as their result decides the background and
 * is later read by the panel for its start button. A material of the player's choice is only
 * pictured and captioned here; the panel checks that one by itself.
 */
#include "town/WorkRoomRecipeListItem.h"

#include "data/CostsOf.h"
#include "data/GameTime.h"
#include "data/items/CraftLookup.h"
#include "data/items/CraftTables.h"
#include "data/items/ItemLookup.h"
#include "engine/Caption.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXExtensions.h"
#include "ui/TooltipManager.h"

namespace Tarn {

SCENE_DATA(WorkRoomRecipeListItem,
           FIELDS(m_BGImage, m_SelectImage, m_TargetItemIconRawImage, m_TargetItemFrameImage,
                  m_TargetItemNameText, m_TargetItemDescText, m_RemainTimeText, m_MaterialItems,
                  m_ChoiceItemIconObject, m_FrameSpriteSet, m_BGSpriteSet),
           IN(m_ChoiceItemIconObject, m_ChoiceItemIconRawImage), SET(m_MaterialItems, 3),
           BIND(self, OnClickRecipe), TRIGGER(self, LongDown, OnLongDownItem),
           TRIGGER(self, LongUp, OnLongUpItem), SET(self.rect, "topleft 900x140"))

void WorkRoomRecipeListItem::SetData(Row<Datatable::Transmute> transmute,
                                     Action<Ref<WorkRoomRecipeListItem>> onClickRecipe) {
  // Read at once, so the row must not be empty.
  const auto& recipe = *transmute;
  transmuteData = transmute;
  m_OnClickRecipe = std::move(onClickRecipe);
  m_TargetItemIconRawImage->AsyncLoadTexture(recipe.Icon);
  // Frames start at 100: tier 3 takes sprite 103.
  m_TargetItemFrameImage->SetSprite(m_FrameSpriteSet->GetSprite(To<SpriteType>(100 + recipe.Tier)));
  m_RemainTimeText->SetText(Util::GetFormattedTime(recipe.Time, 35));
  // Starts as true, so a recipe without materials can always be made as far as this flag goes.
  isEnableMaterial = true;
  const auto materials = Datatable::CostsOf(recipe);
  // The &= still calls the right side after a false, so each material gets its picture and count
  // even when an earlier one is short. More materials than places would make at() throw.
  for (size_t i = 0; i < materials.size(); ++i)
    isEnableMaterial &=
        m_MaterialItems.at(i)->SetItemRequiredCount(materials[i].idItem, materials[i].count);
  // Needs transmuteData and the finished isEnableMaterial, both set above.
  ShowLooks(m_BGImage, m_BGSpriteSet, m_TargetItemNameText, m_TargetItemDescText);
  const bool isChoice = recipe.ChoiceCostItemGroupID != 0;
  m_ChoiceItemIconObject->SetActive(isChoice);
  if (isChoice) {
    m_ChoiceItemIconRawImage->AsyncLoadTexture(recipe.ChoiceCostIcon);
    std::string names;  // it takes one of them
    const auto& groups = *Datatable::dtCraftItemGroupByGroupID;
    // The names are joined as "A / B". For a group that is not in the table the caption stays
    // empty.
    if (const auto group = groups.find(recipe.ChoiceCostItemGroupID); group != groups.end())
      for (const int32_t id : group->second)
        names += (names.empty() ? "" : " / ") + Datatable::GetItemName(id);
    SetCaption(*m_ChoiceItemIconRawImage, names);
  }
  // The row may have shown the selected recipe before, so the mark is taken off; the panel puts it
  // back where it belongs.
  SetSelectActive(false);
}
void WorkRoomRecipeListItem::ShowLooks(const Ref<QXImage>& background,
                                       const Shared<SpriteSet>& backgrounds,
                                       const Ref<QXText>& name, const Ref<QXText>& desc) const {
  background->SetSprite(backgrounds->GetSprite(
      isEnableMaterial ? SpriteType::NPC_CraftBackGround_0 : SpriteType::NPC_CraftBackGround_1));
  name->SetText(transmuteData->Name());
  // Tiers count from 1 and these colours from 0, so tier 1 takes colour 0.
  QXExtensions::SetGameColor(name, To<ColorType>(transmuteData->Tier - 1));
  // The tooltip is a pattern, into which the amount made is put.
  desc->SetText(ZU::Util::StringFormat(transmuteData->Tooltip(), transmuteData->TargetItemVal));
}
void WorkRoomRecipeListItem::OnLongDownItem() {
  TooltipManager::Inst()->ShowTooltip(TooltipType::Item, m_TargetItemFrameImage->object(),
                                      transmuteData->TargetItemID);
}
void WorkRoomRecipeListItem::OnLongUpItem() {
  TooltipManager::Inst()->HideTooltip(TooltipType::Item);
}

}  // namespace Tarn
