/*
 * Shows a package with its goals, sells it, and hands out the rewards of goals that were reached.
 * UpdateUI rebuilds the whole popup from m_IdGoods and the tables; it runs on Show, on a buff
 * event change and after a delivered purchase. A row draws the state of its own goal and sends
 * taps back to the popup, which claims from the server and then redraws that one row.
 * m_PurchaseGoalDic ties goal ids to the rows on view and is emptied together with the scroll
 * rect.
 */
#include "shop/PurchaseGoalRewardPopup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/DeviceRoutines.h"
#include "data/Texts.h"
#include "data/items/GoodsRules.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "server/QXRequest.h"
#include "server/ShopRequests.h"
#include "shell/GameManager.h"
#include "shop/GoodsPurchase.h"
#include "shop/RewardItemSlotItem.h"
#include "shop/RewardResultListPopup.h"
#include "ui/GlobalPopupManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PurchaseGoalListItem,
           FIELDS(m_TextDesc, m_RewardsParentTr, m_ButtonGrayScaleGroup, m_RewardItemPrefab),
           SET(self.rect, "topleft 300x100"), WITH(m_RewardsParentTr, RowLayout),
           HANDLERS(OnClickBtnReceive), IN(OnClickBtnReceive, m_TextButton),
           ON(m_ButtonGrayScaleGroup, OnClickBtnReceive))
SCENE_DATA(PurchaseGoalRewardPopup,
           FIELDS(m_TextTitle, m_TextDesc, m_ScrollRect, m_PurchaseButton, m_TermsObject,
                  m_PurchaseGoalListItemPrefeb),
           IN(m_PurchaseButton, m_TextPrice), BIND(m_PurchaseButton, OnClickBtnPurchaseGoods),
           BIND(m_TermsObject, OnClickBtnTerms), HANDLERS(OnClickBtnClose),
           LABEL(m_TermsObject, PURCHASE_COOLING_OFF), LABEL(OnClickBtnClose, COMMON_CLOSE),
           LABEL(m_PurchaseButton, COMMON_BUY))

// ----- a goal -----

void PurchaseGoalListItem::SetData(int32_t idPurchaseGoal, Action<int32_t> receiveAction) {
  // An unknown id leaves the row with its previous goal and action, because nothing is assigned
  // before this check.
  if (!Datatable::dtGoodsGoal.contains(idPurchaseGoal)) return;
  m_idPurchaseGoal = idPurchaseGoal;
  m_ReceiveAction = std::move(receiveAction);
  UpdateUI();
}

void PurchaseGoalListItem::UpdateUI() {
  // UpdateUI also runs on a row that is already filled, after a claim. Without this the same
  // rewards would be added a second time.
  Clear();
  const auto goal = Datatable::dtGoodsGoal[m_idPurchaseGoal];
  m_TextDesc->SetText(goal->ConditionText());
  // AddItemSlot skips an item id of 0 or less, so a goal with the items 5, 0 and 9 gets two slots.
  AddItemSlot(goal->ItemID_0, goal->ItemVal_0);
  AddItemSlot(goal->ItemID_1, goal->ItemVal_1);
  AddItemSlot(goal->ItemID_2, goal->ItemVal_2);
  const auto state = Datatable::GetGoalState(m_idPurchaseGoal);
  m_TextButton->SetText(Datatable::GetUIText(state == PurchaseGoalState::Complete
                                                 ? UITextEnum::PURCHASE_RECEIVE_COMPLETE
                                                 : UITextEnum::PURCHASE_RECEIVE_REWARD));
  // Gray marks the states in which a tap claims nothing.
  m_ButtonGrayScaleGroup->SetActive(state != PurchaseGoalState::ReadyToGet);
}

void PurchaseGoalListItem::AddItemSlot(int32_t idItem, int32_t itemVal) {
  if (idItem <= 0) return;
  auto slot = GameObjectPool::Pop(m_RewardItemPrefab, m_RewardsParentTr);
  slot->SetItem(idItem, itemVal);
  m_RewardItemList.push_back(slot);
}
void PurchaseGoalListItem::Clear() {
  for (auto& slot : m_RewardItemList) GameObjectPool::Push(slot->object());
  // The pool owns the slots again, so they are forgotten here and the next Clear doesn't push them
  // twice.
  m_RewardItemList.clear();
}

// ----- the package -----

void PurchaseGoalRewardPopup::Show(const Args& values) {
  Super::Show(values);
  // Both values are needed. With fewer, nothing is read or drawn, but the show animation is still
  // completed.
  if (values.size() > 1) {
    m_IdGoods = values[0].As<int32_t>();
    m_HideAction = values[1].As<Action<>>();
    UpdateUI();
    m_ScrollRect->ScrollToFirst();
  }
  CompleteShowAnimation();
}
void PurchaseGoalRewardPopup::Hide(const Args& values) {
  Clear();
  // The action is moved out of the member before it is called, so it runs once for each Show and
  // can't overwrite one that is stored meanwhile.
  std::exchange(m_HideAction, {})();
  CompleteHideAnimation();
}
void PurchaseGoalRewardPopup::OnEnabled() {
  Store().updateBuffEventDelegate.Add(this, &PurchaseGoalRewardPopup::UpdateUI);
}
void PurchaseGoalRewardPopup::OnDisabled() {
  // The store may be gone by the time the popup is disabled, so the instance is tested first.
  if (const auto store = AccountDataStore::instance())
    store->updateBuffEventDelegate.Remove(this, &PurchaseGoalRewardPopup::UpdateUI);
}
void PurchaseGoalRewardPopup::Clear() {
  // The rows give back their reward slots first, while the map still knows them; then the scroll
  // rect takes back the rows.
  for (auto& [id, row] : m_PurchaseGoalDic) row->Clear();
  m_PurchaseGoalDic.clear();
  m_ScrollRect->Clear();
}

void PurchaseGoalRewardPopup::UpdateUI() {
  Clear();
  const auto goods = Datatable::dtGoods[m_IdGoods];
  m_TextTitle->SetText(goods->Name());
  m_TextDesc->SetText(goods->DescPopupText());
  m_TextPrice->SetText(GoodsPurchase::PriceText(goods));
  // Remembered together with the price on view. A tap passes it to CheckPrice and to the purchase,
  // so both work from what the player was shown.
  m_IsBuffFlag = GoodsPurchase::IsBuffFlag(goods);
  m_PurchaseButton->SetTag(goods->InappID < 1 ? "Pays" : "");  // real money is asked about
  std::vector<int32_t> goals;
  for (auto& [id, row] : Datatable::dtGoodsGoal)
    if (row->GoodsID == m_IdGoods) goals.push_back(row->ID);
  // The goals are listed by rising id, whatever order the table gives them in.
  std::ranges::sort(goals);
  for (int32_t id : goals) {
    auto row = m_ScrollRect->GetReuseItem(m_PurchaseGoalListItemPrefeb);
    if (!row) break;
    row->SetData(id, {this, &PurchaseGoalRewardPopup::OnClickBtnReceiveGoal});
    m_PurchaseGoalDic[id] = row;
  }
  // An entry in the goods log counts as bought: the buy button goes, while the goals stay to be
  // claimed.
  m_PurchaseButton->SetActive(!Store().goodsLogs.contains(m_IdGoods));
  m_TermsObject->SetActive(goods->InappID > 0 && GoodsPurchase::IsOnPurchaseTerms());
}

void PurchaseGoalRewardPopup::OnClickBtnReceiveGoal(int32_t idGoodsGoal) {
  const auto say = [](UITextEnum text) { AccountHooks::ShowMessage(Datatable::GetUIText(text)); };
  // The state is asked for anew, as it may have changed since the row was drawn. Only ReadyToGet
  // reaches the server, and the reward is shown once the request succeeds.
  switch (Datatable::GetGoalState(idGoodsGoal)) {
    case PurchaseGoalState::NotOpen:
      return say(UITextEnum::PURCHASE_MUST_BUY);
    case PurchaseGoalState::Open:
      return say(UITextEnum::PURCHASE_NEED_TO_GOAL);
    case PurchaseGoalState::Complete:
      return say(UITextEnum::PURCHASE_ALREADY_RECEIVE);
    case PurchaseGoalState::ReadyToGet:
      TarnHandler::doClaimGoal(idGoodsGoal)->SetSuccessAction(Bound(this, [this, idGoodsGoal] {
        ShowReward(idGoodsGoal);
      }));
  }
}

void PurchaseGoalRewardPopup::ShowReward(int32_t idGoodsGoal) {
  // The row is looked up when this runs and not held from now, since UpdateUI or Hide may have
  // emptied the map in the meantime. Then there is nothing to redraw.
  const Action<> refresh(this, [this, idGoodsGoal] {
    if (const auto row = m_PurchaseGoalDic.find(idGoodsGoal); row != m_PurchaseGoalDic.end())
      row->second->UpdateUI();
  });
  // The order matters: goods that go by mail get a notice even if there is reward data, and the
  // result list opens only if it has something to show. In both cases the popup is handed the
  // redraw.
  if (const auto goods = Datatable::dtGoods[m_IdGoods]; goods->ByMailUnit != 0)
    SystemPopupManager::Inst()
        ->ShowOneButtonPopup(Datatable::GetUIText(UITextEnum::PURCHASE_SEND_POSTBOX, goods->Name()))
        ->SetClickButtonAction(refresh);
  else if (Store().GetRewardDataCount() > 0)
    GlobalPopupManager::Inst()
        ->ShowPopup(TemplateOf<RewardResultListPopup>(),
                    {RewardResultPopupType::Purchase, m_IdGoods})
        ->SetShowPopupAction(refresh);
  else
    refresh();  // a cap has kept all of it, but it is claimed
}

void PurchaseGoalRewardPopup::OnClickBtnPurchaseGoods() {
  const auto goods = Datatable::dtGoods[m_IdGoods];
  // The checks run from left to right, and the first that fails ends the tap without a purchase.
  if (!GoodsPurchase::CheckPrice(goods, m_IsBuffFlag) || !GoodsPurchase::CheckBuyable(goods) ||
      !GoodsPurchase::IsEnough(goods->CostItemID, DatatableExtensions::CostValue(goods)))
    return;
  GameManager::Inst()->Purchase(
      m_IdGoods, m_IsBuffFlag, -1, Bound(this, [this, goods](bool isDelivered) {
        // UpdateUI draws everything anew here, because a purchase changes the buy button as well
        // as the states of the goals.
        if (isDelivered)
          GoodsPurchase::SayDelivered(goods, {this, &PurchaseGoalRewardPopup::UpdateUI});
      }));
}
void PurchaseGoalRewardPopup::OnClickBtnTerms() { Util::OpenTermsURL(); }

}  // namespace Tarn
