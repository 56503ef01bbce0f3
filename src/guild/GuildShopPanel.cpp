/*
 * Lists the goods of the guild shop and takes a purchase from the list to its reward. The panel
 * makes an item for each table row that fits the season and the guild's level, and a touch on an
 * item that passes its checks leads back to the panel, which opens the buy popup. The popup sends
 * the request, shows the rewards and then hides, whereupon the panel's items are redrawn. Items
 * and popup read the stock through Remaining, so nothing is counted down here. When the season
 * ends, the panel asks for the guild again and builds a new list.
 */
#include "guild/GuildShopPanel.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/Texts.h"
#include "data/items/ItemTables.h"
#include "data/types/PurchaseTypes.h"
#include "engine/SceneData.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "guild/GuildBuildingTitle.h"
#include "records/GuildData.h"
#include "records/TarnRewardData.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "server/ServerTime.h"
#include "ui/GlobalPopupManager.h"
#include "ui/Offer.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(GuildShopListItem, FIELDS(m_ItemSlot, m_NameText, m_CountText, m_Cost, m_SoldOutObject),
           HANDLERS(OnClickItem), UNDER(OnClickItem, *), LABEL(m_SoldOutObject, PURCHASE_SOLD_OUT),
           HEADING(m_Cost, COMMON_SALE_COST))
SCENE_DATA(GuildShopBuyItemPopup,
           FIELDS(m_ItemSlot, m_NameText, m_RemainText, m_BuyCost, m_BuyAllCost,
                  m_RewardResultPopupPrefab, m_RewardResultListPopupPrefab),
           BIND(m_BuyCost, OnClickBtnBuy), BIND(m_BuyAllCost, OnClickBtnBuyAll),
           HANDLERS(OnClickBtnClose), LABEL(m_BuyAllCost, COMMON_BUY_ALL),
           LABEL(m_BuyCost, COMMON_BUY), LABEL(OnClickBtnClose, COMMON_CLOSE),
           HEADING(m_RemainText, "Left"), PAYS(m_BuyCost), PAYS(m_BuyAllCost))
SCENE_DATA(GuildShopPanel,
           FIELDS(m_SeasonTime, m_ScrollRect, m_GuildShopListItemPrefab,
                  m_GuildShopBuyItemPopupPrefab),
           HUD(BackButton, GuildPoint, GuildCoin))

static int32_t Remaining(int32_t idGuildShop) {
  return DatatableExtensions::GetGuildShopItemCount(Datatable::dtGuildShop[idGuildShop]);
}
static std::string NameOf(int32_t idItem) {
  // An item that the tables lack gets an empty name, so the rest of its goods can still be drawn.
  const auto item = Datatable::dtItemBase[idItem];
  return item ? item->Name() : "";
}

// ----- goods -----

void GuildShopListItem::SetData(int32_t idGuildShop, Action<int32_t> clickItemAction) {
  m_IdGuildShop = idGuildShop;
  m_ClickItemAction = std::move(clickItemAction);
  UpdateUI();
}
void GuildShopListItem::UpdateUI() {
  // The row is used without a check, so the key must be one of dtGuildShop.
  const auto row = Datatable::dtGuildShop[m_IdGuildShop];
  const int32_t remaining = Remaining(m_IdGuildShop);
  m_NameText->SetText(NameOf(row->ItemID));
  m_ItemSlot->SetItem(row->ItemID, 0);
  // This is the price of one piece, whatever number is left.
  m_Cost->SetEnoughCostType(row->CostItemID, row->CostItemVal);
  m_CountText->SetText(remaining > 0 ? "x " + std::to_string(remaining) : "");
  m_SoldOutObject->SetActive(remaining < 1);
}
void GuildShopListItem::OnClickItem() {
  const auto row = Datatable::dtGuildShop[m_IdGuildShop];
  // Stock comes before price, so the price of sold-out goods isn't looked at. The popup opens only
  // when both checks pass.
  if (Remaining(m_IdGuildShop) < 1)
    Say(UITextEnum::COMMON_CANNOT_USE);
  else if (Store().CheckEnoughCostType(row->CostItemID, row->CostItemVal, true))
    m_ClickItemAction(m_IdGuildShop);
}

// ----- a purchase -----

void GuildShopBuyItemPopup::Show(const Args& values) {
  Super::Show(values);
  // With a missing or null argument the popup isn't filled, but it still finishes opening.
  if (values.size() >= 2 && !values[0].isNull() && !values[1].isNull()) {
    m_IdGuildShop = values[0].As<int32_t>();
    m_UpdateAction = values[1].As<Action<>>();
    UpdateUI();
  }
  CompleteShowAnimation();
}
void GuildShopBuyItemPopup::Hide(const Args& values) {
  // Runs at every close, so the items are redrawn even when nothing was bought.
  m_UpdateAction();
  CompleteHideAnimation();
}

static int32_t CostOf(int32_t idGuildShop, int32_t count) {
  // Multiplied as doubles, because the product of two 32-bit integers could overflow before it is
  // converted. A price of 250 for 10 pieces gives 2500.
  return ZU::Util::Truncate(static_cast<double>(Datatable::dtGuildShop[idGuildShop]->CostItemVal) *
                            count);
}
void GuildShopBuyItemPopup::UpdateUI() {
  const auto row = Datatable::dtGuildShop[m_IdGuildShop];
  // Only Show leads here, so this number stays as drawn while the popup is open, and
  // OnClickBtnBuyAll sends exactly that.
  m_Remaining = Remaining(m_IdGuildShop);
  m_NameText->SetText(NameOf(row->ItemID));
  m_RemainText->SetText("x " + std::to_string(m_Remaining));
  m_ItemSlot->SetItem(row->ItemID, 0);
  m_BuyCost->SetEnoughCostType(row->CostItemID, row->CostItemVal);
  m_BuyAllCost->SetEnoughCostType(row->CostItemID, CostOf(m_IdGuildShop, m_Remaining));
  // With one piece left, both buttons would buy the same, so the second needs at least two.
  m_BuyAllCost->object()->SetActive(m_Remaining > 1);
  SetOffer(*m_BuyAllCost, ZU::Util::StringFormat(Translate("Buy {0:N0}"), m_Remaining));
}

void GuildShopBuyItemPopup::Buy(int32_t count) {
  const auto row = Datatable::dtGuildShop[m_IdGuildShop];
  // The list item has checked the price of a single piece only. At a price of 100, a player with
  // 250 gets this far but can't buy 3 for 300.
  if (!Store().CheckEnoughCostType(row->CostItemID, CostOf(m_IdGuildShop, count), true)) return;
  TarnHandler::doBuyItemGuildShop(m_IdGuildShop, count)
      ->SetSuccessAction({this, &GuildShopBuyItemPopup::ShowGetRewardAction});
}
void GuildShopBuyItemPopup::ShowGetRewardAction() {
  const auto rewards = Store().GetIntegratedRewardDataList();
  // Without rewards there is no further popup whose closing could close this one, so it hides at
  // once.
  if (rewards.empty()) return HideNoArgument();
  const bool isCharacter =
      std::ranges::any_of(rewards, [](const auto& r) { return r->isCharacterOrSoul(); });
  const auto popups = GlobalPopupManager::Inst();
  // A single character or soul among the rewards is enough to choose the first popup, which isn't
  // given the list.
  const auto popup = isCharacter
                         ? popups->ShowPopupByName(m_RewardResultPopupPrefab,
                                                   {RewardResultPopupType::GuildShop, 0})
                         : popups->ShowPopupByName(m_RewardResultListPopupPrefab,
                                                   {RewardResultPopupType::GuildShop, rewards});
  // The buy popup stays beneath until the rewards are dismissed, and its own Hide then redraws the
  // shop.
  popup->SetHidePopupAction(Bound(this, [this] { HideNoArgument(); }));
}

// ----- the shop -----

void GuildShopPanel::Show(const Args&) {
  ShowGuildBuildingTitle(GUILD_BUILDING::GUILD_SHOP);
  CompleteShowAnimation();
  m_SeasonTime->SetTextFormat(Datatable::GetUIText(UITextEnum::GUILD_SHOP_REFRESH_DESC));
  UpdateUI();
}
void GuildShopPanel::Hide(const Args&) {
  CompleteHideAnimation();
  m_ScrollRect->Clear();
}

void GuildShopPanel::UpdateUI() {
  // Both are emptied before the check for membership, so a player without a member record sees an
  // empty shop and no leftovers.
  m_ScrollRect->Clear();
  m_ShopItemList.clear();
  const auto me = Store().guildData->GetGuildMyMemberData();
  if (!me) return;
  for (const auto& [id, row] : Datatable::dtGuildShop) {
    // Goods with season -1 are sold in every season. If the member's shopSeason is 4, rows with -1
    // and 4 stay and one with 3 is left out.
    if (row->Season != -1 && row->Season != me->shopSeason) continue;
    if (row->GuildLv > Store().guildData->level) continue;
    auto item = m_ScrollRect->GetReuseItem(m_GuildShopListItemPrefab);
    item->SetData(id, {this, &GuildShopPanel::OpenGuildShopBuyPopup});
    m_ShopItemList.push_back(item);
  }
  // What a server still tells of the old season isn't asked for again.
  const bool isRunning = TarnHandler::serverTime() < me->shopReset;
  // AskForGoods leads back to this method. If an answer still carried an end that has passed, a
  // timer with an action could ask again and again.
  m_SeasonTime->timeEndAction = isRunning ? Action<>{this, &GuildShopPanel::AskForGoods} : nullptr;
  m_SeasonTime->SetServerEndTime(me->shopReset);
}
void GuildShopPanel::AskForGoods() {
  // Only a success redraws the shop; after a failure the present goods stay on show.
  TarnHandler::doGetGuildData()->SetSuccessAction({this, &GuildShopPanel::UpdateUI});
}
void GuildShopPanel::OpenGuildShopBuyPopup(int32_t idGuildShop) {
  GlobalPopupManager::Inst()->ShowPopup(
      m_GuildShopBuyItemPopupPrefab,
      {idGuildShop, Action<>{this, &GuildShopPanel::UpdateShopItemList}});
}
void GuildShopPanel::UpdateShopItemList() {
  // Hide clears the scroll rect but not this list, so an entry may refer to an item that is gone.
  for (const auto& item : m_ShopItemList)
    if (item) item->UpdateUI();
}

}  // namespace Tarn
