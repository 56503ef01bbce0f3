/*
 * Lets the player pick a stat of a core and pay for having the server change it. The core's change
 * record steers everything: idx is -1 before the first change and afterwards names the one stat
 * that can be changed, and cnt selects the price. ShowPopup derives the whole display from that
 * record and runs again after each success. m_ChangeStatIndex holds the choice until then, and
 * m_IsFirst makes the first change after each opening go through a confirmation.
 */
#include "cores/CoreStatChangePopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/GameRules.h"
#include "data/Texts.h"
#include "data/items/CoreTables.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/SceneObjects.h"
#include "framework/StringFormat.h"
#include "records/TarnCoreData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The effect starts switched off and plays on waking, so switching its object on is what starts
// it.
SCENE_DATA(CoreStatChangeListItem, FIELDS(m_SelectObject, m_EffectItem, m_ThisButton),
           ON(m_ThisButton, self), BIND(m_ThisButton, OnClickThisButton),
           SET(m_EffectItem.m_PlayOnAwake, true),
           SET(m_EffectItem.m_EffectPrefab, {"QXAnimationItem"}), OFF(m_SelectObject, m_EffectItem),
           SET(self.rect, "topleft 600x80"))
SCENE_DATA(CoreStatChangePopup,
           FIELDS(m_DescText, m_CoreStatChangeListItemParentTransform, m_RewardItemSlotItem,
                  m_HaveCostItemText, m_CostButtonLinker, m_CoreStatChangeListItemPrefab),
           WITH(m_CoreStatChangeListItemParentTransform, ColumnLayout),
           BIND(m_CostButtonLinker, OnClickChangeButton), HANDLERS(OnClickClose),
           LABEL(m_CostButtonLinker, CORE_STAT_CHANGE), LABEL(OnClickClose, COMMON_CLOSE),
           LABEL(self, CORE_STAT_CHANGE_POPUP_TITLE))

using Datatable::GetUIText;

// ----- CoreStatChangeListItem -----

using StatRow = CoreStatChangeListItem::StatRow;

StatRow CoreStatChangeListItem::SetData(const TarnCoreData& coreData, int32_t index) {
  // Handed to the click action later, so it must be the stat's position in the core.
  m_Index = index;
  m_NameText->SetText(ZU::Util::StringFormat(
      "{0} <color=cyan>+{1}</color>", coreData.GetStatNameStr(index), coreData.GetStatStr(index)));
  SetStatConditionUI(index, coreData);
  return this;
}
StatRow CoreStatChangeListItem::SetGrayScale(bool isBlock) {
  m_GrayScaleGroup->SetActive(isBlock);
  return this;
}
StatRow CoreStatChangeListItem::SetSelect(bool isSelect) {
  m_SelectObject->SetActive(isSelect);
  return this;
}
StatRow CoreStatChangeListItem::SetEnableButton(bool isEnable) {
  m_ThisButton->SetEnable(isEnable);
  return this;
}
StatRow CoreStatChangeListItem::SetOnClickItem(Action<int32_t> onClick) {
  m_OnClickItem = std::move(onClick);
  return this;
}
StatRow CoreStatChangeListItem::ShowEffect(bool isShow) {
  const Ref<SceneObject> effect = m_EffectItem->object();
  // Off first in both cases: a running effect is stopped, and with isShow it starts from the
  // beginning when it is switched on again. At its end it switches itself off.
  effect->SetActive(false);
  if (!isShow) return this;
  m_EffectItem->SetOnCompleteAction(nullptr);
  m_EffectItem->SetOnCompleteAction(Bound(this, [effect] { effect->SetActive(false); }));
  effect->SetActive(true);
  return this;
}

// ----- CoreStatChangePopup -----

void CoreStatChangePopup::Show(const Args& values) {
  Super::Show(values);
  // Drops the listener of an earlier opening, so SetOnChangeStat has to be called after Show.
  m_OnChangeStat = {};
  m_IsFirst = true;
  ShowPopup(values.at(0).As<Rec<TarnCoreData>>());
  CompleteShowAnimation();
}
void CoreStatChangePopup::Hide(const Args& values) {
  // The rows are kept for the next opening but hidden, because ShowStats switches on just the rows
  // it needs. After a core with four stats, one with three would otherwise still show the fourth
  // row.
  for (const auto& row : m_CoreStatChangeListItems)
    row->ShowEffect(false)->object()->SetActive(false);
  CompleteHideAnimation();
}
Ref<CoreStatChangePopup> CoreStatChangePopup::SetOnChangeStat(Action<> onChangeStat) {
  m_OnChangeStat = std::move(onChangeStat);
  return this;
}

// Also called by OnChanged with m_CoreData itself, to draw the same core again.
void CoreStatChangePopup::ShowPopup(const Rec<TarnCoreData>& coreData) {
  m_CoreData = coreData;
  const auto& change = coreData->change;
  m_DescText->SetText(GetUIText(change.idx == -1 ? UITextEnum::CORE_STAT_CHANGE_DESC_BEFORE
                                                 : UITextEnum::CORE_STAT_CHANGE_DESC_AFTER));
  // The last price holds for all further changes.
  const int32_t number =
      std::min(change.cnt + 1, static_cast<int32_t>(Datatable::dtCoreStatChange.size()));
  // The rows count from 1 for the first change. With five rows, cnt 0 reads row 1, cnt 4 reads row
  // 5 and cnt 9 still reads row 5.
  const auto price = Datatable::dtCoreStatChange[number];
  // Without a price row the cost, the stats and the button stay as they were.
  if (!price) return LogWarning("invalid change count : " + std::to_string(number));
  m_IDCostItem = price->CostItemID;
  m_CostItemValue = price->CostItemVal;
  m_RewardItemSlotItem->SetItem(m_IDCostItem, 0);
  // The top bar shows how much of a currency there is.
  const bool isItem =
      Util::ConvertIDItemToPlayerDataFieldType(m_IDCostItem) == PlayerDataFieldType::None;
  m_HaveCostItemText->SetText(
      isItem ? GetUIText(UITextEnum::ITEM_POSSESS, Store().GetItemCount(m_IDCostItem)) : "");
  // Must come before the next two calls, which take the selection and the button's state from it.
  // Before the first change it is -1, so nothing is selected.
  m_ChangeStatIndex = change.idx;
  ShowStats();
  UpdateChangeButton();
}

void CoreStatChangePopup::ShowStats() {
  const auto& rows = m_CoreStatChangeListItems;
  const int32_t count = m_CoreData->statCount(), fixed = m_CoreData->change.idx;
  // Existing rows are used again and missing ones are made at the end of the list, so a row's
  // place equals its stat index. OnChanged and OnClickStatItem count on that.
  for (int32_t i = 0; i < count; ++i) {
    const auto row = static_cast<size_t>(i) < rows.size()
                         ? rows[static_cast<size_t>(i)]
                         : Util::MakeListItem(m_CoreStatChangeListItemPrefab,
                                              m_CoreStatChangeListItemParentTransform,
                                              m_CoreStatChangeListItems);
    row->object()->SetActive(true);
    // With fixed at 2, row 2 is selected and the others are gray. With -1 no row is gray and all
    // can be picked.
    row->SetData(*m_CoreData, i)
        ->SetSelect(i == m_ChangeStatIndex)
        ->SetGrayScale(fixed != -1 && i != m_ChangeStatIndex)
        ->SetOnClickItem({this, &CoreStatChangePopup::OnClickStatItem});
  }
}
void CoreStatChangePopup::UpdateChangeButton() {
  m_CostButtonLinker->SetEnableAndEnoughCostType(m_IDCostItem, m_ChangeStatIndex != -1,
                                                 m_CostItemValue);
  m_CostButtonLinker->object()->SetTag(m_IsFirst ? "" : "Pays");  // the first time it is asked
}

void CoreStatChangePopup::OnClickStatItem(int32_t statIndex) {
  const int32_t fixed = m_CoreData->change.idx;
  // The fixed stat is already selected, so a click on it needs no answer. Before the first change
  // fixed is -1, which no row has as its index.
  if (statIndex == fixed) return;
  if (fixed != -1) return Say(UITextEnum::CORE_STAT_CHANGE_INDEX_SELECT_DISABLE_MSG);
  m_ChangeStatIndex = statIndex;
  for (size_t i = 0; i < m_CoreStatChangeListItems.size(); ++i)
    m_CoreStatChangeListItems[i]->SetSelect(static_cast<int32_t>(i) == statIndex);
  UpdateChangeButton();
}

// ----- changing -----

void CoreStatChangePopup::OnClickChangeButton() {
  // A missing choice is reported before a missing cost, and the player is asked to confirm only
  // when both are in order.
  if (m_ChangeStatIndex == -1) return Say(UITextEnum::CORE_STAT_CHANGE_SELECT_STAT_MSG);
  if (!m_CostButtonLinker->IsEnoughCost()) return m_CostButtonLinker->DefaultNotEnoughAction();
  if (!m_IsFirst) return ChangeStat();
  // Opening the question does not clear m_IsFirst; a successful change does. After a cancelled
  // question the next click asks again.
  SystemPopupManager::Inst()
      ->ShowTwoButtonCostPopup(m_CoreData->change.cnt == 0
                                   ? UITextEnum::CORE_STAT_CHANGE_FIRST_WARNING_BEFORE_MSG
                                   : UITextEnum::CORE_STAT_CHANGE_FIRST_WARNING_AFTER_MSG,
                               m_IDCostItem, m_CostItemValue)
      ->SetClickOKButtonAction({this, &CoreStatChangePopup::ChangeStat});
}
void CoreStatChangePopup::ChangeStat() {
  // The cost is checked once more because the confirmation may have stood open for a while since
  // the first check.
  if (Store().CheckEnoughCostType(m_IDCostItem, m_CostItemValue, true))
    TarnHandler::doCoreStatChangeParam(m_CoreData->idCore, m_ChangeStatIndex)
        ->SetSuccessAction({this, &CoreStatChangePopup::OnChanged});
}
void CoreStatChangePopup::OnChanged() {
  // Comes before ShowPopup, which sets m_ChangeStatIndex anew from the core.
  m_CoreStatChangeListItems.at(static_cast<size_t>(m_ChangeStatIndex))->ShowEffect(true);
  // Must be cleared before ShowPopup, since UpdateChangeButton sets the button's tag by it.
  m_IsFirst = false;
  // Passes the same record as before, so the new stat appears because the account's record itself
  // has been updated.
  ShowPopup(m_CoreData);
  m_OnChangeStat();
}

}  // namespace Tarn
