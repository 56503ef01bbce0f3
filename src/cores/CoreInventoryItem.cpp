/*
 * Shows how full the core inventory is and sells more room for cash. The item redraws its count
 * when the inventory reports a new or changed core, and opens the popup while the inventory can
 * still grow. In the popup each button that moves the target goes through SetTarget, which renews
 * gain, offer and cost together. When the popup hides, InitUI runs again, so the count and the
 * grey state follow a purchase.
 */
#include "cores/CoreInventoryItem.h"

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/items/CoreLookup.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/TarnCore.h"
#include "records/TarnCoreData.h"
#include "server/HeroRequests.h"
#include "server/QXRequest.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/Offer.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(CoreInventoryExtendPopup, FIELDS(m_ExtendInventoryText, m_CostButtonLinker),
           BIND(m_CostButtonLinker, OnClickExtendButton),
           HANDLERS(OnClickMinusButton, OnClickPlusButton, OnClickMaxButton, OnClickCloseButton),
           LABEL(OnClickMaxButton, COMMON_MAX), LABEL(OnClickCloseButton, COMMON_CLOSE),
           LABEL(self, CORE_INVENTORY_EXTEND_POPUP_TITLE), LABEL(OnClickMinusButton, "-"),
           LABEL(OnClickPlusButton, "+"), HEADING(m_ExtendInventoryText, CORE_LIST_PAGE_TITLE),
           LABEL(m_CostButtonLinker, CORE_INVENTORY_EXTEND_POPUP_EXTEND_BUTTON),
           PAYS(m_CostButtonLinker))
SCENE_DATA(CoreInventoryItem,
           FIELDS(m_CountText, m_UpButton, m_GrayScaleGroup, m_CoreInventoryExtendPopupPrefab),
           IN(m_UpButton, m_InventoryExtendNotiObject), ON(m_GrayScaleGroup, m_UpButton),
           BIND(m_UpButton, OnClickInventoryUpButton), SET(self.rect, "top 60"),
           LABEL(m_UpButton, CORE_INVENTORY_EXTEND_POPUP_EXTEND_BUTTON),
           HEADING(m_CountText, CORE_LIST_PAGE_TITLE),
           EXPLAINED_AS(m_UpButton, "Makes room for more cores."))

// ----- CoreInventoryExtendPopup -----

void CoreInventoryExtendPopup::Show(const Args& values) {
  Super::Show(values);
  // The level at opening is the base for the gain, the cost and the number of levels to buy, so it
  // has to be set before SetTarget.
  m_CurrentInventoryLevel = Store().core->level;
  SetTarget(m_CurrentInventoryLevel + 1);
  CompleteShowAnimation();
}
// Shows the room gained, not the total: if the table has 100 places at the current level and 120
// at the target, the text is 20.
void CoreInventoryExtendPopup::SetTarget(int32_t level) {
  m_TargetInventoryLevel = level;
  m_ExtendInventoryText->SetText(
      std::to_string(Datatable::GetCoreInvenMaxCount(level) -
                     Datatable::GetCoreInvenMaxCount(m_CurrentInventoryLevel)));
  // The offer reads the gain back from the text, which must be written by now.
  SetOffer(*m_CostButtonLinker, ZU::Util::StringFormat(Translate("Make room for {0} more cores"),
                                                       m_ExtendInventoryText->text()));
  m_ExtendCost = CalcExtendCost();
  m_CostButtonLinker->SetEnoughCostType(PlayerDataFieldType::Cash, m_ExtendCost);
}
int32_t CoreInventoryExtendPopup::CalcExtendCost() const {
  int32_t cost = 0;
  // The current level is paid for already, so going from 3 to 5 adds up the prices of levels 4 and
  // 5.
  for (int32_t level = m_CurrentInventoryLevel + 1; level <= m_TargetInventoryLevel; ++level)
    cost += Datatable::GetCoreInvenExtendCostItemValue(level);
  return cost;
}
void CoreInventoryExtendPopup::OnClickMinusButton() {
  // At least one level stays on offer: at level 3 a target of 5 drops to 4, and 4 stays.
  if (m_TargetInventoryLevel - 1 > m_CurrentInventoryLevel) SetTarget(m_TargetInventoryLevel - 1);
}
void CoreInventoryExtendPopup::OnClickPlusButton() {
  // The target stops where the table has no row for the next level.
  if (Datatable::dtCoreInven.contains(m_TargetInventoryLevel + 1))
    SetTarget(m_TargetInventoryLevel + 1);
}
// Cash plays no part in choosing the target; OnClickExtendButton checks it.
void CoreInventoryExtendPopup::OnClickMaxButton() {
  SetTarget(Datatable::settingData->CoreMaxInvenLevel);
}

void CoreInventoryExtendPopup::OnClickExtendButton() {
  // The request takes the number of levels to add, not the level to reach: from 3 to 5 it sends 2.
  if (Store().CheckEnoughCostType(PlayerDataFieldType::Cash, m_ExtendCost, true))
    TarnHandler::doCoreInventoryUP(m_TargetInventoryLevel - m_CurrentInventoryLevel)
        ->SetSuccessAction({this, &CoreInventoryExtendPopup::OnExtended});
}
void CoreInventoryExtendPopup::OnExtended() {
  Say(UITextEnum::CORE_INVENTORY_EXTEND_MSG);
  // Hiding also triggers the InitUI that CoreInventoryItem hooked up when it opened this popup.
  HideNoArgument();
}

// ----- CoreInventoryItem -----

void CoreInventoryItem::OnCreated() {
  auto& inventory = Store().core->inventory;
  // Both delegates are needed for the count: one reports changed cores, the other new ones.
  // OnDestroyed has to remove the same pair.
  inventory.updateDelegate.Add(this, &CoreInventoryItem::OnUpdate);
  inventory.newDelegate.Add(this, &CoreInventoryItem::OnUpdate);
  InitUI();
}
void CoreInventoryItem::OnDestroyed() {
  // Checked before Store() is used, as the store may already be gone.
  if (!AccountDataStore::instance()) return;
  auto& inventory = Store().core->inventory;
  inventory.updateDelegate.Remove(this, &CoreInventoryItem::OnUpdate);
  inventory.newDelegate.Remove(this, &CoreInventoryItem::OnUpdate);
}
void CoreInventoryItem::InitUI() {
  m_IsEnableInventoryExtend = Store().core->isEnableInventoryUp();
  // OnUpdate ignores its arguments and reads the count from the store, so empty ones will do.
  OnUpdate(0, nullptr);
  if (m_InventoryExtendNotiObject)
    m_InventoryExtendNotiObject->SetActive(m_IsEnableInventoryExtend);
  m_GrayScaleGroup->SetActive(!m_IsEnableInventoryExtend);
}
void CoreInventoryItem::OnUpdate(int32_t /*key*/, Rec<TarnCoreData> /*data*/) {
  if (m_CountText) m_CountText->SetText(Store().core->countString());
}
void CoreInventoryItem::OnClickInventoryUpButton() {
  // A grey button can still be touched; it then says that the highest level is reached.
  if (!m_IsEnableInventoryExtend) return Say(UITextEnum::CORE_INVENTORY_LEVEL_MAX_MSG);
  GlobalPopupManager::Inst()
      ->ShowPopup(m_CoreInventoryExtendPopupPrefab)
      ->SetHidePopupAction({this, &CoreInventoryItem::InitUI});
}

}  // namespace Tarn
