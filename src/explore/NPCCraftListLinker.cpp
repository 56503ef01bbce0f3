/*
 * Offers the crafts of an NPC: buttons for the craft types, a list of recipes or extractions, and
 * a row that moves to its place once it is chosen. Init gathers the known IDs, fills one row for
 * each and leaves the list hidden until Show. A touched row first checks friendship and material,
 * then OnTouchItem removes it and passes its ID and position on. ShowInfoAnimation takes such an
 * ID and position and shows a row of the same kind moving from there. Callbacks for extraction
 * info must be set before the rows are made, because they are handed over at that point.
 */
#include "explore/NPCCraftListLinker.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameTime.h"
#include "data/Texts.h"
#include "data/items/CraftLookup.h"
#include "data/items/ItemLookup.h"
#include "data/types/Constant.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "records/TarnEPData.h"
#include "records/TarnUserData.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/QXExtensions.h"
#include "ui/UICostButtonLinker.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The six material slots of a mix row match the six cost pairs that its SetData collects.
SCENE_DATA(NPCCraftButton, FIELDS(m_ThisButton, m_GrayScaleGroup, m_CraftIconSpriteSet),
           IN(m_ThisButton, m_TitleText), ON(m_GrayScaleGroup, self),
           BIND(m_ThisButton, OnClickThisButton))
SCENE_DATA(NPCCraftListItem,
           FIELDS(m_BGImage, m_TargetItemSlot, m_NameText, m_RemainTimeText, m_CostLinker,
                  m_LikeCostLinker, m_BGSpriteSet),
           SET(self.rect, "topleft 600x160"), BIND(self, OnClickThis),
           HEADING(m_RemainTimeText, NPC_CRAFT_TIME),
           HEADING(m_LikeCostLinker.m_Text_Cost, "Friendship"))
SCENE_DATA(NPCCraftMixListItem, FIELDS(m_DescText, m_MaterialItemSlots),
           SET(m_MaterialItemSlots, 6))
SCENE_DATA(NPCCraftExtractListItem, FIELDS(m_CountText), HANDLERS(OnClickExtractInfo),
           LABEL(OnClickExtractInfo, BASE_NAVIGATION_BUTTON_TYPE_INFO))
SCENE_DATA(NPCCraftExtractInfoPopupListItem, FIELDS(m_Item), SET(self.rect, "topleft 120x120"))
SCENE_DATA(NPCCraftListLinker,
           FIELDS(m_CraftScrollRect, m_MixListItemPrefab, m_ExtractListItemPrefab))
SCENE_DATA(NPCCraftInfoAnimationLinker,
           FIELDS(m_MixListItemPrefab, m_ExtractListItemPrefab, m_AnimationObject))

using Datatable::GetUIText;

// ----- NPCCraftButton -----

Ref<NPCCraftButton> NPCCraftButton::SetData(int32_t craftType, int32_t index) {
  // Type 0 stands for no craft: the button is hidden and keeps its former index and type.
  object()->SetActive(craftType != 0);
  if (craftType == 0) return this;
  m_Index = index;
  m_Type = To<CRAFT_TYPE>(craftType);
  // Icon and title are found by adding the type's number to a start value, so type 2 takes the
  // sprite two places after NPC_CraftIcon_Default. Sprites and texts must therefore stay in the
  // order of CRAFT_TYPE, and a new type needs an entry in both.
  m_ThisButton->image()->SetSprite(m_CraftIconSpriteSet->GetSprite(
      To<SpriteType>(ToInt(SpriteType::NPC_CraftIcon_Default) + craftType)));
  m_TitleText->SetText(GetUIText(ToInt(UITextEnum::CRAFT_TYPE_START) + craftType));
  return this;
}
// Types without a case here get an empty text, so a new craft type needs its own sentence.
std::string NPCCraftButton::Explanation() const {
  switch (m_Type) {
    case CRAFT_TYPE::BREWING:
      return Translate("Makes elixirs, which make searches better for a while.");
    case CRAFT_TYPE::SPELL_SCRIBING:
      return Translate("Makes scrolls of your material.");
    case CRAFT_TYPE::ALCHEMY_MIX:
      return Translate("Materials become a better one.");
    case CRAFT_TYPE::ALCHEMY_EXTRACT:
      return Translate("What you can spare becomes material.");
    case CRAFT_TYPE::INSCRIPTION:
      return Translate("Makes a hero stronger, for good.");
    default:
      return {};
  }
}
Ref<NPCCraftButton> NPCCraftButton::SetGrayScaleGroup(bool isGray) {
  m_GrayScaleGroup->SetActive(isGray);
  return this;
}
Ref<NPCCraftButton> NPCCraftButton::SetOnClick(Action<int32_t> onClick) {
  m_OnClick = std::move(onClick);
  return this;
}

// ----- recipes -----

void NPCCraftListItem::ShowRecipe(int32_t id, int32_t idItem, int32_t seconds) {
  // The part that recipes and extractions have in common; the derived rows add cost, count or
  // materials and finish with ShowEnabled.
  m_Id = id;
  m_TargetItemSlot->SetItem(idItem, 1);
  m_NameText->SetText(Datatable::GetItemName(idItem));
  // Tiers start at 1 and colours at 0, so an item of tier 3 takes the colour with value 2.
  QXExtensions::SetGameColor(m_NameText, To<ColorType>(Datatable::GetItemTier(idItem) - 1));
  m_RemainTimeText->SetText(Util::GetFormattedTime(seconds, Constant::FormattedTimeSize));
}
void NPCCraftListItem::ShowEnabled(bool isEnable, int32_t like, int32_t unlockLike) {
  // The two conditions are kept apart so that a click can tell which one fails, though the
  // background shows only whether both hold. Friendship that just reaches the required value is
  // enough: 50 of 50 counts.
  m_IsEnable = isEnable;
  m_IsEnableLike = like >= unlockLike;
  m_BGImage->SetSprite(m_BGSpriteSet->GetSprite(isEnable && m_IsEnableLike
                                                    ? SpriteType::NPC_CraftBackGround_0
                                                    : SpriteType::NPC_CraftBackGround_1));
  m_LikeCostLinker->SetText(unlockLike, false);
  m_LikeCostLinker->SetTextColorType(m_IsEnableLike ? ColorType::Normal : ColorType::Warning);
}
// Friendship is checked first, so a row that fails both conditions reports only that one. The
// callback runs only when both hold.
void NPCCraftListItem::OnClickThis() {
  if (!m_IsEnableLike)
    Say(UITextEnum::NPC_DISABLE_LIKE);
  else if (!m_IsEnable)
    Say(UITextEnum::COMMON_NOT_ENOUGH_MATERIAL);
  else
    m_TouchCB(this);
}

void NPCCraftMixListItem::SetData(int32_t id, int32_t like) {
  // An unknown ID leaves the row as it was, so a reused row would keep its former content.
  const auto mix = Datatable::dtCraftMix[id];
  if (!mix) return;
  ShowRecipe(id, mix->TargetItemID, mix->Time);
  // The item may have no base row; the description is then emptied instead of showing the one from
  // an earlier recipe.
  const auto item = Datatable::dtItemBase[mix->TargetItemID];
  m_DescText->SetText(item ? DatatableExtensions::TooltipDesc(item) : "");
  m_CostLinker->SetEnoughCostType(PlayerDataFieldType::Gold, mix->Price);
  // Gathers the numbered columns into pairs so that one loop can fill the slots; the loop ends at
  // the shorter of the two lists.
  const std::pair<int32_t, int32_t> materials[] = {
      {mix->CostItemID_0, mix->CostItemVal_0}, {mix->CostItemID_1, mix->CostItemVal_1},
      {mix->CostItemID_2, mix->CostItemVal_2}, {mix->CostItemID_3, mix->CostItemVal_3},
      {mix->CostItemID_4, mix->CostItemVal_4}, {mix->CostItemID_5, mix->CostItemVal_5}};
  // Gold counts as well as material: with 90 gold and a price of 100 the row is disabled even if
  // every material is there. The &= below still fills the slots that follow a lacking one.
  bool isEnable = Store().user->tGold() >= mix->Price;
  for (size_t i = 0; i < m_MaterialItemSlots.size() && i < std::size(materials); ++i)
    isEnable &= m_MaterialItemSlots[i]->SetItemHaveCount(materials[i].first, materials[i].second);
  ShowEnabled(isEnable, like, mix->UnlockLike);
}

void NPCCraftExtractListItem::SetData(int32_t id, int32_t like) {
  const auto extract = Datatable::dtCraftExtract[id];
  if (!extract) return;
  // An extraction uses up the source item, so this one count takes the place of a material list,
  // and a single piece is enough to enable the row.
  const int32_t count = Store().GetItemCount(extract->SourceItemID);
  ShowRecipe(id, extract->SourceItemID, extract->Time);
  m_CostLinker->SetCostTypeAndValue(PlayerDataFieldType::Gold, extract->Price);
  m_CountText->SetText(GetUIText(UITextEnum::ITEM_POSSESS, count));
  ShowEnabled(count > 0, like, extract->UnlockLike);
}

void NPCCraftExtractInfoPopupListItem::SetData(int32_t idItem) { m_Item->SetItem(idItem, 0); }

// ----- NPCCraftListLinker -----

Ref<NPCCraftListLinker> NPCCraftListLinker::Show() {
  object()->SetActive(true);
  return this;
}
Ref<NPCCraftListLinker> NPCCraftListLinker::SetOnClickCraftItem(OnClickItem onClick) {
  m_OnClickItem = std::move(onClick);
  return this;
}
Ref<NPCCraftListLinker> NPCCraftListLinker::SetOnClickExtractInfo(
    NPCCraftListItem::ExtractInfo onClick) {
  // Init passes this on to the rows, so it has to be set before Init. m_OnClickItem is read only
  // when a row is touched.
  m_OnClickExtractInfo = std::move(onClick);
  return this;
}

Ref<NPCCraftListLinker> NPCCraftListLinker::Init(CRAFT_TYPE type, int32_t like,
                                                 const Rec<TarnEPData>& epData) {
  Show();  // a list takes rows only while it is shown
  m_CraftScrollRect->Clear();
  FindCraftIds(type, epData);
  for (const int32_t id : m_CraftIds) {
    // Held as the common base, so that the steps after the choice of prefab are the same for both
    // kinds of row.
    Ref<NPCCraftListItem> item;
    if (type == CRAFT_TYPE::ALCHEMY_EXTRACT)
      item = m_CraftScrollRect->GetReuseItem(m_ExtractListItemPrefab);
    else
      item = m_CraftScrollRect->GetReuseItem(m_MixListItemPrefab);
    item->SetData(id, like);
    item->SetTouchCB({this, &NPCCraftListLinker::OnTouchItem});
    item->SetTouchExtractInfoCB(m_OnClickExtractInfo);
  }
  m_CraftScrollRect->ScrollToFirst();
  // Filling needed the list to be shown, but showing it to the player is left to the caller, who
  // chains Show when it is time.
  Hide();
  return this;
}
void NPCCraftListLinker::FindCraftIds(CRAFT_TYPE type, const Rec<TarnEPData>& epData) {
  // Without this a second Init would add its rows to those of the type before.
  m_CraftIds.clear();
  // Generic because the two tables have different row types that share these three columns.
  auto isKnown = [&](const auto& row) {
    return Store().IsEnableNPCCraftType(epData, row->UnlockLv, row->SearchIDMin_Normal,
                                        row->SearchIDMin_Hard);
  };
  // Extractions have a table of their own, while the mix table holds several craft types and has
  // to be filtered by Type as well.
  if (type == CRAFT_TYPE::ALCHEMY_EXTRACT) {
    for (const auto& [key, row] : Datatable::dtCraftExtract)
      if (isKnown(row)) m_CraftIds.push_back(row->SourceItemID);
  } else {
    for (const auto& [key, row] : Datatable::dtCraftMix)
      if (row->Type == type && isKnown(row)) m_CraftIds.push_back(row->TargetItemID);
  }
  // Gives the rows a fixed order by ascending ID, whatever order the tables are walked in.
  std::sort(m_CraftIds.begin(), m_CraftIds.end());
}
void NPCCraftListLinker::OnTouchItem(Ref<NPCCraftListItem> item) {
  // ID and position are read before Remove, because afterwards the row no longer has its place in
  // the list.
  const int32_t id = item->id();
  const Vector3 from = item->object()->position();
  m_CraftScrollRect->Remove(item, ItemAnimationType::VerticalCrush);
  m_OnClickItem(id, from);
}

// ----- NPCCraftInfoAnimationLinker -----

Tween NPCCraftInfoAnimationLinker::ShowInfoAnimation(CRAFT_TYPE type, int32_t id, int32_t like,
                                                     Vector3 from) {
  // The two kinds of row are kept in separate members; item is the one to show and other the one
  // that may still be visible from an earlier call.
  Ref<NPCCraftListItem> item, other;
  switch (type) {
    case CRAFT_TYPE::BREWING:
    case CRAFT_TYPE::SPELL_SCRIBING:
    case CRAFT_TYPE::ALCHEMY_MIX:
      item = Util::MakeItem(m_MixListItemPrefab, m_AnimationObject, m_AnimationMixItem);
      other = m_AnimationExtractItem;
      break;
    case CRAFT_TYPE::ALCHEMY_EXTRACT:
      item = Util::MakeItem(m_ExtractListItemPrefab, m_AnimationObject, m_AnimationExtractItem);
      other = m_AnimationMixItem;
      break;
    default:
      // Inscriptions and other types have no row to move, so the result is an empty tween and
      // nothing on screen changes.
      return {};
  }
  object()->SetActive(true);
  // The other kind may not have been made yet, hence the check. If it was, it must go, since both
  // rows sit in the same holder.
  if (other) other->object()->SetActive(false);
  item->object()->SetActive(true);
  item->SetData(id, like);
  item->SetTouchExtractInfoCB(m_OnClickExtractInfo);
  // The holder, not the row, is moved. It is put where the touched row was before the tween
  // begins, so the movement seems to carry on from the list.
  m_AnimationObject->SetPosition(from);
  return AnchoredMoveTo(m_AnimationObject, m_MoveTargetPosition, 0.6);
}

}  // namespace Tarn
