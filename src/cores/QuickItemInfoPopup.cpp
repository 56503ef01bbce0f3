/*
 * Shows an item's chain of materials as rows that can be crafted, with details of the selected row
 * and, when opened for a hero, a button to equip. SetData builds the chain and the rows, and each
 * row works out for itself whether it can be crafted, bought or neither. A row asks the popup for
 * permission before it crafts and reports the end afterwards, which keeps two such crafts from
 * running at once. A finished craft passes through the quest update before the popup and its rows
 * are refreshed. Whether a hero is set decides which buttons and texts appear.
 */
#include "cores/QuickItemInfoPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "cores/ItemInfoPopup.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "data/items/ItemLookup.h"
#include "data/types/SpecialItemID.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnHeroData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"
#include "shell/SoundManager.h"
#include "shop/RewardItemSlotItem.h"
#include "stats/CombatPoint.h"
#include "ui/QXExtensions.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ItemInfoRecipeListItem,
           FIELDS(m_ItemSlot, m_ItemNameText, m_CraftCostLinker, m_CraftDisableObject,
                  m_BuyRecipeItemObject, m_ArrowImage, m_ArrowAnimator, m_SelectObject,
                  m_MakeButtonGrayScaleGroup),
           ON(m_ArrowAnimator, m_ArrowImage), ON(m_MakeButtonGrayScaleGroup, m_CraftCostLinker),
           OFF(m_SelectObject), BIND(m_CraftCostLinker, OnClickBtn_DoCraft),
           BIND(m_CraftDisableObject, OnClickBtn_Disable),
           BIND(m_BuyRecipeItemObject, OnClickBtn_BuyItembyCash), HANDLERS(OnClickBtn_SelectItem),
           LABEL(m_CraftCostLinker, COMMON_CRAFT), LABEL(m_BuyRecipeItemObject, COMMON_BUY),
           LABEL(m_CraftDisableObject, COMMON_CRAFT), PAYS(m_CraftCostLinker))
SCENE_DATA(QuickItemInfoPopup,
           FIELDS(m_ScrollRect, m_TargetSlotItem, m_ItemNameText, m_ItemEquipLevelText,
                  m_CombatPointText, m_ItemDescText, m_MaterialSlotItems, m_NotMaterialObject,
                  m_OkButton, m_EquipButton, m_EquipButtonGrayScaleGroup,
                  m_ItemInfoRecepiItemPrefab),
           SET(m_MaterialSlotItems, 2), ON(m_EquipButtonGrayScaleGroup, m_EquipButton),
           BIND(m_OkButton, OnClickBtn_Close), BIND(m_EquipButton, OnClickBtn_Equip),
           LABEL(m_OkButton, COMMON_CLOSE), LABEL(m_EquipButton, COMMON_EQUIP))

using Datatable::GetUIText;
using Item = ItemInfoRecipeListItem::Item;

// ----- ItemInfoRecipeListItem -----

using Step = ItemInfoRecipeListItem::Step;

Step ItemInfoRecipeListItem::SetRecipeItem(Item itemBase, int32_t index, int32_t count) {
  m_MyItemBase = itemBase;
  m_Index = index;
  m_Count = count;
  // Reads the item, index and count stored above, so it has to come after them.
  UpdateUI();
  return this;
}
Step ItemInfoRecipeListItem::SetOnStartCraft(Func<bool> onStartCraft) {
  m_OnStartCraft = std::move(onStartCraft);
  return this;
}
Step ItemInfoRecipeListItem::SetOnEndCraft(Action<bool> onEndCraft) {
  m_OnEndCraft = std::move(onEndCraft);
  return this;
}
Step ItemInfoRecipeListItem::SetSelectItemInfo(Action<Item> onSelectItem) {
  m_OnSelectItem = std::move(onSelectItem);
  return this;
}
void ItemInfoRecipeListItem::SetSelect(bool isSelect) {
  if (m_MyItemBase) m_SelectObject->SetActive(isSelect);
}

bool ItemInfoRecipeListItem::IsRoomForOne(bool isShowMsg) const {
  return Store().IsEnableReceiveItemMaxValue(m_MyItemBase->ID, 0, 1, false, isShowMsg);
}
void ItemInfoRecipeListItem::InitCraftMaterialData() {
  const auto& item = *m_MyItemBase;
  m_CraftMaterialItemDatas.clear();
  // Room for one more piece is required on both paths below: the longer check can turn this value
  // to false but never back to true.
  m_IsPossibleCraft = IsRoomForOne(false);
  // When the direct material, the sub material and the gold are all at hand, the step list stays
  // empty. DoCraft and UpdateUI take an empty list to mean a single craft of this item.
  if (m_IsPossibleCraft && Store().GetItemCount(item.MaterialID) >= item.MaterialNum &&
      Store().GetItemCount(item.MaterialSubID) >= item.MaterialSubNum &&
      Store().CheckEnoughCostType(PlayerDataFieldType::Gold, item.GoldForCraft, false))
    return;
  m_CraftMaterialItemDatas = DatatableExtensions::GetCraftMaterialData(m_MyItemBase);
  const auto& steps = m_CraftMaterialItemDatas;
  // Otherwise the item may still be reachable through several steps. The last step must be enabled
  // and every step needs its sub material; the test for an empty list has to precede back().
  m_IsPossibleCraft =
      m_IsPossibleCraft && !steps.empty() && steps.back().IsEnable &&
      std::ranges::all_of(steps, [](const auto& step) { return step.IsEnableSubMaterial; });
}

void ItemInfoRecipeListItem::UpdateUI() {
  const auto& item = *m_MyItemBase;
  m_ItemSlot->SetItemForGrayMask(item.ID, Store().GetItemCount(item.ID));
  InitCraftMaterialData();
  SetTierName(m_ItemNameText, item);
  // For a single craft the price is the item's own gold; with a step list it is the CraftGold of
  // the final step.
  m_CraftCostLinker->SetEnableAndEnoughCostType(SpecialItemID::Gold, m_IsPossibleCraft,
                                                m_CraftMaterialItemDatas.empty()
                                                    ? item.GoldForCraft
                                                    : m_CraftMaterialItemDatas.back().CraftGold);
  // Of the craft, buy and disabled controls at most one is on. In a chain of three, only index 2
  // can offer to buy, and only if it is equipment that can't be crafted; indexes 0 and 1 then show
  // the disabled control if they can't be crafted either. A craftable row whose MaterialID is 0
  // shows none of them.
  const bool isLast = m_Index == m_Count - 1;
  const bool isForSale =
      !m_IsPossibleCraft && isLast && To<ITEM_TYPE>(item.Type) == ITEM_TYPE::EQUIPMENT;
  m_CraftCostLinker->object()->SetActive(m_IsPossibleCraft && item.MaterialID != 0);
  if (m_BuyRecipeItemObject) m_BuyRecipeItemObject->SetActive(isForSale);
  m_CraftDisableObject->SetActive(!m_IsPossibleCraft && !isForSale);
  m_MakeButtonGrayScaleGroup->SetActive(!m_IsPossibleCraft);
  m_ArrowImage->object()->SetActive(false);  // its motion begins anew
  m_ArrowImage->object()->SetActive(!isLast);
}

void ItemInfoRecipeListItem::OnClickBtn_Disable() {
  Say(UITextEnum::HERO_EQUIP_NOT_ENOUGH_MATERIAL_ITEM_MSG);
}

void ItemInfoRecipeListItem::OnClickBtn_DoCraft() {
  // Room is checked again at the click, this time with a message, and comes before the cost, so a
  // full inventory is reported before a lack of gold.
  if (!IsRoomForOne(true) || !m_CraftCostLinker->IsEnable()) return;
  if (!m_CraftCostLinker->IsEnoughCost()) return m_CraftCostLinker->DefaultNotEnoughAction();
  DoCraft();
}
void ItemInfoRecipeListItem::DoCraft() {
  // The popup refuses while another craft is running, and then no request is sent.
  if (!m_OnStartCraft()) return;
  // The callback needs its own copy of the steps, because InitCraftMaterialData clears and refills
  // the member whenever the row is updated while the request is under way.
  const auto steps = m_CraftMaterialItemDatas;
  (steps.empty() ? TarnHandler::doCraftItem(GetItemID(), 1, 0) : TarnHandler::doCraftItem(steps, 0))
      ->SetSuccessAction(Bound(this, [this, steps] { DoCraftResult(steps); }))
      ->SetFailureAction(Bound(this, [this](const std::string& error) {
        // The end must be reported on failure too; otherwise the popup would stay marked as
        // running and refuse further crafts.
        m_OnEndCraft(false);
        TarnHandler::DefaultRequestFailure(error);
      }));
}

void ItemInfoRecipeListItem::OnClickBtn_BuyItembyCash() {
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(GetUIText(UITextEnum::PURCHASE_ITEM_PARAM, m_MyItemBase->Name()),
                               SpecialItemID::Cash, m_MyItemBase->InstantPurchase)
      ->SetClickOKButtonAction({this, &ItemInfoRecipeListItem::DoBuy});
}
void ItemInfoRecipeListItem::DoBuy() {
  if (Store().CheckEnoughCostType(PlayerDataFieldType::Cash, m_MyItemBase->InstantPurchase, true))
    TarnHandler::doCraftItem(GetItemID(), 1, 1)->SetSuccessAction(Bound(this, [this] {
      // An empty list makes DoCraftResult count the purchase as one piece of this row's item.
      DoCraftResult({});
    }));
}

void ItemInfoRecipeListItem::DoCraftResult(const std::vector<CraftMaterialItemData>& crafted) {
  constexpr auto kObjective = QUEST_OBJECTIVE::PROMOTE_ITEM;
  // Intermediate products count towards the quest as well: steps making 2 of one item and 1 of the
  // next send two updates, with 2 and 1. For a single craft the line after the loop sends one
  // update instead.
  for (const auto& step : crafted)
    Store().UpdateSubQuestAction(kObjective, step.ItemID, step.ItemCount);
  if (crafted.empty()) Store().UpdateSubQuestAction(kObjective, GetItemID(), 1);
  // The message and the refresh wait in ShowCrafted, which is handed over as the callback of this
  // update.
  Store().RunQuestClientDataUpdate({this, &ItemInfoRecipeListItem::ShowCrafted});
}
void ItemInfoRecipeListItem::ShowCrafted() {
  SoundManager::PlayEffect(SoundEffect::HeroMakeItem);
  Store().CheckQuest();
  AccountHooks::ShowMessage(ZU::Util::StringFormat("{0} x{1}", m_MyItemBase->Name(), 1));
  AccountHooks::CheckTrigger(EVENT_TRIGGER::OWN_ITEM);
  // Comes last because it leads back to the popup, which releases its running mark and redraws
  // itself and the rows.
  m_OnEndCraft(true);
}

// ----- QuickItemInfoPopup -----

using Popup = QuickItemInfoPopup::Popup;

void QuickItemInfoPopup::Show(const Args& values) {
  Super::Show(values);
  m_IsRunning = false;
  CompleteShowAnimation();
}
Popup QuickItemInfoPopup::SetData(int32_t idItem) {
  // Must be cleared before Fill, which reads it through UpdateUI: a hero left from an earlier use
  // would bring back the equip button.
  m_HeroData = nullptr;
  Fill(idItem);
  return this;
}
Popup QuickItemInfoPopup::SetData(const Rec<TarnHeroData>& heroData, int32_t slot) {
  // The hero and the slot are both set before Fill, since UpdateHeroMode asks the hero for the
  // state of that slot.
  m_HeroData = heroData;
  m_SlotIndex = slot;
  Fill(heroData->GetEquipTreeItem(slot));
  return this;
}
Popup QuickItemInfoPopup::SetOnEquip(Action<> onEquip) {
  m_OnEquip = std::move(onEquip);
  return this;
}
void QuickItemInfoPopup::Fill(int32_t idItem) {
  m_ItemBase = m_SelectedItemBase = Datatable::dtItemBase[idItem];
  SetupRecipeList();
  UpdateUI();
}

// From the plain material up to the item.
void QuickItemInfoPopup::SetupRecipeList() {
  m_ScrollRect->Clear();
  m_ListItems.clear();
  std::vector<Item> chain;
  // Follows MaterialID downwards and inserts at the front. If item 30 is made from 20 and 20 from
  // 10, the chain grows from {30} to {20, 30} to {10, 20, 30}, so the requested item has the last
  // index. The walk ends at a MaterialID of 0 or an id without a row.
  for (Item item = m_ItemBase; item; item = Datatable::dtItemBase[item->MaterialID]) {
    if (std::ranges::find(chain, item) != chain.end()) break;  // a table that goes round
    chain.insert(chain.begin(), item);
    if (item->MaterialID == 0) break;
  }
  const auto count = static_cast<int32_t>(chain.size());
  for (int32_t i = 0; i < count; ++i)
    m_ListItems.push_back(m_ScrollRect->GetReuseItem(m_ItemInfoRecepiItemPrefab)
                              ->SetRecipeItem(chain[static_cast<size_t>(i)], i, count)
                              ->SetOnStartCraft({this, &QuickItemInfoPopup::OnStartCraft})
                              ->SetOnEndCraft({this, &QuickItemInfoPopup::OnEndCraft})
                              ->SetSelectItemInfo({this, &QuickItemInfoPopup::OnSelectItem}));
  UpdateSelectItem();
  // The requested item is the last row, so the list opens at that end.
  m_ScrollRect->ScrollToLast();
}
void QuickItemInfoPopup::UpdateSelectItem() {
  for (const auto& row : m_ListItems) row->SetSelect(row->GetItemID() == m_SelectedItemBase->ID);
}
void QuickItemInfoPopup::OnSelectItem(Item item) {
  m_SelectedItemBase = item;
  UpdateUI();
}

void QuickItemInfoPopup::UpdateUI() {
  const auto& item = *m_SelectedItemBase;
  m_TargetSlotItem->SetItem(item.ID, Store().GetItemCount(item.ID));
  UpdateSelectItem();
  SetTierName(m_ItemNameText, item);
  UpdateMaterials();
  m_ItemDescText->SetText(DatatableExtensions::StatDesc(m_SelectedItemBase));
  // Both texts start out empty and are written again by UpdateHeroMode, so without a hero they
  // stay blank.
  m_ItemEquipLevelText->SetText("");
  m_CombatPointText->SetText("");
  m_OkButton->SetActive(!m_HeroData);
  m_EquipButton->SetActive(static_cast<bool>(m_HeroData));
  if (m_HeroData) UpdateHeroMode();
}
void QuickItemInfoPopup::UpdateMaterials() {
  const auto& item = *m_SelectedItemBase;
  bool hasMaterial = false;
  const auto show = [&](const Ref<RewardItemSlotItem>& slot, int32_t id, int32_t count) {
    // A slot needs both an id and a positive count. One visible slot is enough to hide the notice
    // that there are no materials.
    const bool isShown = id != 0 && count > 0;
    slot->object()->SetActive(isShown);
    if (isShown) slot->SetItemHaveCount(id, count);
    hasMaterial |= isShown;
  };
  show(m_MaterialSlotItems.at(0), item.MaterialID, item.MaterialNum);
  show(m_MaterialSlotItems.at(1), item.MaterialSubID, item.MaterialSubNum);
  m_NotMaterialObject->SetActive(!hasMaterial);
}
void QuickItemInfoPopup::UpdateHeroMode() {
  const auto& item = *m_SelectedItemBase;
  m_ItemEquipLevelText->SetText(GetUIText(UITextEnum::ITEM_EQUIPLEVEL, item.Level));
  // A hero at exactly the item's level may wear it: at level 20 an item of level 20 gets the
  // enabled colour and one of level 21 the disabled one.
  m_ItemEquipLevelText->SetColorType(m_HeroData->level < item.Level ? ColorType::ItemEquipDisable
                                                                    : ColorType::ItemEquipEnable);
  m_CombatPointText->SetText(
      Datatable::GetCombatPointString(Util::GetItemCombatPoint(item.ID), false));
  // This asks about the hero's slot and not about the selected row, so choosing another row
  // changes the level and combat texts but not this state.
  m_EquipButtonGrayScaleGroup->SetActive(m_HeroData->GetItemSlotState(m_SlotIndex) !=
                                         ItemSlotState::CanEquip);
}

// ----- crafting and putting on -----

bool QuickItemInfoPopup::OnStartCraft() { return !std::exchange(m_IsRunning, true); }
// Releases the mark that OnStartCraft sets. There std::exchange stores true and returns the old
// value, so the first request finds false and is allowed, and a second one is refused until this
// method has run.
void QuickItemInfoPopup::OnEndCraft(bool isCrafted) {
  m_IsRunning = false;
  if (!isCrafted) return;
  UpdateUI();
  // Every row is refreshed, not just the crafted one, because the craft used up materials and gold
  // that the other rows depend on too.
  for (const auto& row : m_ListItems) row->Refresh();
}

void QuickItemInfoPopup::OnClickBtn_Equip() {
  if (!m_HeroData) return;
  switch (m_HeroData->GetItemSlotState(m_SlotIndex)) {
    case ItemSlotState::LowLevel:
      return Say(UITextEnum::HERO_EQUIP_NOT_ENOUGH_LEVEL);
    case ItemSlotState::CanEquip:
      // The action is moved out of the member before it runs, so one call of SetOnEquip leads to
      // at most one run.
      std::exchange(m_OnEquip, {})();
      return HideNoArgument();
    case ItemSlotState::CanProduce:
      return Say(UITextEnum::HERO_EQUIP_AFTER_CRAFT_ITEM);
    case ItemSlotState::NoItem:
      return Say(UITextEnum::HERO_EQUIP_NO_HAVE_ITEM);
    case ItemSlotState::Equipped:
      return Say(UITextEnum::HERO_EQUIP_ALREADY_EQUIP);
    case ItemSlotState::NoHero:
      return Say(UITextEnum::COMMON_NOT_HAVE_HERO);
  }
}

}  // namespace Tarn
