/*
 * Runs the shop panel: it draws tabs and goods, and takes a tapped good through confirmation,
 * purchase or claim to its reward. The static Show pushes the panel if it isn't up; the instance's
 * Show waits for the store, and Begin rebuilds the tabs and touches one, which sets
 * m_CurrentCategory and calls UpdateUI. That member is -1 while the panel is away, which isShow
 * relies on. m_CurrentSubCategory keeps one choice per category, and m_Goods the goods on view, so
 * that a change in the goods log can redraw one row instead of the page.
 */
#include "shop/PurchasePanel.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "account/AccountHooks.h"
#include "data/DeviceRoutines.h"
#include "data/Texts.h"
#include "data/items/GoodsRules.h"
#include "data/items/ShopLookup.h"
#include "data/types/Constant.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "framework/GameObjectPool.h"
#include "pvp/PurchaseRaceBoxPageHandler.h"
#include "server/QXRequest.h"
#include "server/ShopRequests.h"
#include "shell/GameManager.h"
#include "shell/PlatformManager.h"
#include "shell/WorldMap.h"
#include "shop/FreeRefillGoldItem.h"
#include "shop/GoodsPurchase.h"
#include "shop/PurchaseGoalRewardPopup.h"
#include "shop/PurchaseTabs.h"
#include "shop/RewardResultListPopup.h"
#include "shop/RewardResultPopup.h"
#include "ui/GlobalOverlayPopupManager.h"
#include "ui/GlobalPopupManager.h"
#include "ui/HudManager.h"
#include "ui/PanelManager.h"
#include "ui/SystemPopupManager.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(PurchasePanel,
           FIELDS(m_TabButtonGroup, m_SubTabScroll, m_SubTabButtonGroup, m_ScrollRect,
                  m_PurchaseRaceBoxPageHandler, m_GotchaPercentageBtn, m_TabItemPref,
                  m_SubTabItemPrefab, m_PurchaseItemPref, m_FreeRefillGoldItemPrefab),
           ON(m_SubTabButtonGroup, m_SubTabScroll), KIND(m_SubTabScroll.m_LayoutGroup, RowLayout),
           BIND(m_GotchaPercentageBtn, OnClickBtnGotchaPercentage), HANDLERS(OnClickTermsButton),
           SET(m_TabButtonGroup.rect, "top 60"), SET(m_SubTabScroll.rect, "top 60"),
           HUD(BackButton, Ether, Crystal, Energy, Gold, Ethereum, ArenaCurrency),
           SET(self.HudController.m_TitleTextEnum, UITextEnum::PURCHASE_GOTCHA_TITLE),
           LABEL(OnClickTermsButton, PURCHASE_COOLING_OFF),
           LABEL(m_GotchaPercentageBtn, PURCHASE_GOTCHA_PERCENTAGE))

static Ref<PurchasePanel>& m_Inst() {
  // Built on first use and set in OnCreated. The static methods reach the panel through it.
  static Ref<PurchasePanel> i;
  return i;
}

// ----- coming and going -----

bool PurchasePanel::isShow() { return m_Inst() && m_Inst()->m_CurrentCategory != -1; }

void PurchasePanel::Show(PURCHASE_LINK type) {
  int32_t idCategory = 0, idSubCategory = 0;
  Datatable::GetPurchaseLink(type, idCategory, idSubCategory);
  Show(idCategory, idSubCategory);
}

void PurchasePanel::Show(int32_t idCategory, int32_t idSubCategory) {
  if (!isShow()) {
    PanelManager::inst()->PushPanel(PanelType::Purchase, false, {idCategory, idSubCategory});
    return;
  }
  auto& panel = *m_Inst();
  const int32_t index = panel.TabOf(idCategory);
  // Without a sub-category a touch on the tab is enough, and the remembered choice stays. With
  // one, the tab is only marked and the fields are set here, because a touch on the open category
  // would return in ShowPopupRoutine without drawing the new sub-category.
  if (idSubCategory < 1) return panel.m_TabButtonGroup->OnTouchTabButton(index);
  panel.m_TabButtonGroup->UpdateSelectTabButtonUI(index);
  panel.m_CurrentCategory = idCategory;
  panel.m_CurrentSubCategory[idCategory] = idSubCategory;
  panel.UpdateUI();
}

void PurchasePanel::OnCreated() {
  Super::OnCreated();
  m_Inst() = this;
}
void PurchasePanel::OnEnabled() {
  Store().updateBuffEventDelegate.Add(this, &PurchasePanel::UpdateUI);
  Store().goodsLogs.updateDelegate.Add(this, &PurchasePanel::OnGoodsLog);
}
void PurchasePanel::OnDisabled() {
  const auto store = AccountDataStore::instance();
  // The store may be gone before the panel is, and then there is nothing to leave.
  if (!store) return;
  store->updateBuffEventDelegate.Remove(this, &PurchasePanel::UpdateUI);
  store->goodsLogs.updateDelegate.Remove(this, &PurchasePanel::OnGoodsLog);
}

void PurchasePanel::Show(const Args& values) {
  if (values.empty()) {  // a tutorial only names the panel
    int32_t idCategory = 0, idSubCategory = 0;
    Datatable::GetPurchaseLink(PURCHASE_LINK::HIT, idCategory, idSubCategory);
    // This calls the same method again, now with two ids, so the branch isn't taken twice.
    return Show(Args{idCategory, idSubCategory});
  }
  // The values are copied, as the market may answer after the caller's arguments are gone.
  const Action<> begin(this, [this, values] { Begin(values); });
  const auto platform = PlatformManager::Inst();
  // Each path leads to Begin: at once if the store is ready, after the restore if it connects, and
  // directly if it doesn't, so the shop opens even without a market.
  if (platform->IsIAPInit()) return begin();
  platform->ConnectMarket(Bound(this, [begin](bool isConnected) {
    // What was paid for arrives first.
    if (isConnected)
      GameManager::Inst()->RestoreInappPurchase(begin);
    else
      begin();
  }));
}

void PurchasePanel::Begin(Args values) {
  Guard("shop", [&] {
    Init();
    const int32_t idCategory = values.at(0).As<int32_t>();
    // Has to follow Init, which resets the choices. A missing value, one of another type or one
    // below 1 leaves the category on the sub-category that Init chose.
    if (values.size() > 1)
      if (const auto* sub = values[1].If<int32_t>(); sub && *sub >= 1)
        m_CurrentSubCategory[idCategory] = *sub;
    // Init has set the current category to -1, so this touch counts as a change and draws the
    // page. A category without a tab gives index -1, which TouchTabButtonCB ignores.
    m_TabButtonGroup->OnTouchTabButton(TabOf(idCategory));
    RefreshMarketData();
  });
  CompleteShowAnimation();
}

void PurchasePanel::Hide(const Args& values) {
  // From here on isShow is false, and OnGoodsLog does nothing.
  m_CurrentCategory = -1;
  // The member is emptied before the tabs go back to the pool, so a second Hide can't return them
  // again.
  for (auto& tab : std::exchange(m_TabItems, {})) GameObjectPool::Push(tab->object());
  CompleteHideAnimation();
}

void PurchasePanel::Init() {
  m_CurrentCategory = -1;
  // Nothing is left of the last visit, even when no category opens now.
  m_ScrollRect->Clear();
  m_SubTabScroll->object()->SetActive(false);
  m_PurchaseRaceBoxPageHandler->object()->SetActive(false);
  m_GotchaPercentageBtn->SetActive(false);
  m_SubCategoryData.clear();
  for (auto& [id, row] : Datatable::dtPurchaseSubCategory)
    m_SubCategoryData[row->CategoryID].push_back(row->ID);
  // A category is in the map only because an id was pushed for it, so there is a first element.
  // This also replaces the choices of the last visit.
  for (auto& [idCategory, subs] : m_SubCategoryData) m_CurrentSubCategory[idCategory] = subs[0];

  std::vector<Row<Datatable::PurchaseCategory>> categories;
  for (auto& [id, row] : Datatable::dtPurchaseCategory)
    if (row->IsVisible == 1) categories.push_back(row);
  // Stable, so categories with the same Order stay as the table gave them.
  std::ranges::stable_sort(categories, [](auto& a, auto& b) { return a->Order < b->Order; });
  for (auto& row : categories) {
    auto tab = GameObjectPool::Pop(m_TabItemPref, m_TabButtonGroup->object());
    // The list and the button group are filled in the same order, since a tab's index in the group
    // is used as its index in m_TabItems.
    m_TabItems.push_back(tab);
    m_TabButtonGroup->AddPurchaseTabItem(tab, row);
  }
  m_TabButtonGroup->Init({this, &PurchasePanel::TouchTabButtonCB});
  m_SubTabButtonGroup->Init({this, &PurchasePanel::TouchSubTabButtonCB});
}

// ----- tabs -----

int32_t PurchasePanel::TabOf(int32_t idCategory) const {
  const auto tab = std::ranges::find_if(
      m_TabItems, [&](auto& item) { return item->IdPurchaseCategory() == idCategory; });
  // -1 means that the category has no tab, for example because it isn't visible.
  return tab == m_TabItems.end() ? -1 : static_cast<int32_t>(tab - m_TabItems.begin());
}
int32_t PurchasePanel::CurrentSubCategory() const {
  const auto sub = m_CurrentSubCategory.find(m_CurrentCategory);
  // 0 stands for a category without sub-categories.
  return sub == m_CurrentSubCategory.end() ? 0 : sub->second;
}
bool PurchasePanel::IsShowLink(PURCHASE_LINK type) const {
  return Datatable::IsPurchaseLink(type, m_CurrentCategory, CurrentSubCategory());
}

void PurchasePanel::TouchTabButtonCB(int32_t index) {
  if (index >= 0 && index < static_cast<int32_t>(m_TabItems.size()))
    ShowPopupRoutine(m_TabItems[index]->IdPurchaseCategory());
}
void PurchasePanel::ShowPopupRoutine(int32_t idCategory) {
  // A touch on the open tab changes nothing, so the list isn't rebuilt.
  if (idCategory == m_CurrentCategory) return;
  m_CurrentCategory = idCategory;
  UpdateUI();
}
void PurchasePanel::TouchSubTabButtonCB(int32_t index) {
  const auto sub = m_CurrentSubCategory.find(m_CurrentCategory);
  if (sub == m_CurrentSubCategory.end()) return;
  // Written into the map itself, so the choice is still there when the player comes back to this
  // category during the visit.
  sub->second = m_SubTabItems.at(index)->IdPurchaseSubCategory();
  UpdateUI();
}

void PurchasePanel::UpdateNoti() {
  m_TabButtonGroup->UpdateTapNoti();
  m_SubTabButtonGroup->UpdateTapNoti();
}

// ----- the goods -----

std::vector<int32_t> PurchasePanel::GoodsOfPage() const {
  // The race box has a page of its own, so no goods are listed for it.
  if (IsShowLink(PURCHASE_LINK::BATTLE)) return {};
  const auto subs = m_SubCategoryData.find(m_CurrentCategory);
  // Sub-tabs appear from two sub-categories up. With one or none there is no choice to filter by,
  // and -1 is passed in place of an id.
  const bool hasSubs = subs != m_SubCategoryData.end() && subs->second.size() > 1;
  std::vector<int32_t> ids;
  for (auto& goods :
       IsShowLink(PURCHASE_LINK::HIT)
           ? Datatable::GetHitItemVisibleList()
           : Datatable::GetVisibleGoodsList(m_CurrentCategory, hasSubs ? CurrentSubCategory() : -1))
    ids.push_back(goods->ID);
  return ids;
}

void PurchasePanel::UpdateUI() {
  const auto category = Datatable::dtPurchaseCategory[m_CurrentCategory];
  // Emptied before the category is tested, so an unknown one, such as -1 while the panel is away,
  // doesn't keep the goods of the last page.
  m_ScrollRect->Clear();
  m_Goods.clear();
  if (!category) return;
  auto& subs = m_SubCategoryData[m_CurrentCategory];
  // These values of the category apply unless sub-tabs are shown; then the chosen sub-category's
  // own values replace them.
  int32_t lootBoxNotice = category->LootBoxNotice, width = category->Width;
  m_SubTabScroll->object()->SetActive(subs.size() > 1);
  if (subs.size() > 1) {
    // MakeSubTabs draws the tabs in this order and looks for the index of the current one in it,
    // so sorting comes first.
    std::ranges::sort(subs);
    MakeSubTabs();
    if (const auto row = Datatable::dtPurchaseSubCategory[CurrentSubCategory()]) {
      lootBoxNotice = row->LootBoxNotice;
      width = row->Width;
    }
  }

  const bool isRaceBox = IsShowLink(PURCHASE_LINK::BATTLE);
  m_ScrollRect->object()->SetActive(!isRaceBox);
  m_PurchaseRaceBoxPageHandler->object()->SetActive(isRaceBox);
  // Added before the goods, so that the free refill stands on top.
  if (IsShowLink(PURCHASE_LINK::GOLD)) AddFreeRefill(static_cast<float>(width));
  if (isRaceBox) m_PurchaseRaceBoxPageHandler->Open({this, &PurchasePanel::UpdateNoti});
  // Kept so that OnGoodsLog can compare the page on view with a fresh list.
  m_Goods = GoodsOfPage();
  for (int32_t idGoods : m_Goods) AddGoods(idGoods, static_cast<float>(width));
  m_GotchaPercentageBtn->SetActive(lootBoxNotice == 1);
}

void PurchasePanel::MakeSubTabs() {
  const auto& subs = m_SubCategoryData[m_CurrentCategory];
  // The three are emptied together, because an index from the button group is used in
  // m_SubTabItems as well.
  m_SubTabScroll->Clear();
  m_SubTabItems.clear();
  m_SubTabButtonGroup->Clear();
  for (int32_t id : subs) {
    auto tab = m_SubTabScroll->GetReuseItem(m_SubTabItemPrefab);
    if (!tab) return;
    tab->SetDataEx(id);
    m_SubTabButtonGroup->AddTabItem(tab);
    m_SubTabItems.push_back(tab);
  }
  // If the remembered id isn't among the sub-categories, -1 is passed and not the index of a tab.
  const auto current = std::ranges::find(subs, m_CurrentSubCategory[m_CurrentCategory]);
  m_SubTabButtonGroup->UpdateSelectTabButtonUI(
      current == subs.end() ? -1 : static_cast<int32_t>(current - subs.begin()));
}

void PurchasePanel::AddGoods(int32_t idGoods, float width) {
  auto row = m_ScrollRect->GetReuseItem(m_PurchaseItemPref);
  if (!row) return;
  // A width of 0 or less leaves the row as wide as it is. UpdateSize comes last, when width and
  // content are both set.
  if (width > 0) row->SetWidth(width);
  row->SetData({this, &PurchasePanel::OnClickGoods}, idGoods);
  row->UpdateSize();
}

void PurchasePanel::AddFreeRefill(float width) {
  auto row = m_ScrollRect->GetReuseItem(m_FreeRefillGoldItemPrefab);
  if (!row) return;
  if (width > 0) row->SetWidth(width);
  row->Init({this, &PurchasePanel::OnClickFreeRefillGoldItem});
  row->SetMarker(Constant::Marker_Purchase_Free_Gold_Refill);
  row->UpdateSize();
}

void PurchasePanel::Refresh(int32_t idGoods) {
  GoodsPurchase::Redraw(m_ScrollRect, idGoods);
  UpdateNoti();
}
// Offers in front of the panel sell its goods, too, and old purchases may be restored at any time.
void PurchasePanel::OnGoodsLog(int32_t idGoods, Rec<TarnGoodsLog> /*log*/) {
  if (!isShow()) return;
  // If the same goods still belong on the page in the same order, one row is redrawn. If 11, 12,
  // 13 has become 11, 13, because 12 is no longer visible, the page is built anew.
  if (m_Goods == GoodsOfPage()) return Refresh(idGoods);
  UpdateUI();
  UpdateNoti();
}

// ----- the store -----

void PurchasePanel::RefreshMarketData() {
  // A tutorial is interrupted neither by a restore nor by an offer.
  if (LobbyHooks::isTutorialPlaying()) return;
  GameManager::Inst()->RestoreInappPurchase({this, &PurchasePanel::ShowNextOffer});
}
void PurchasePanel::ShowNextOffer() {
  const int32_t idNext = Datatable::GetNextCrmPopupID(Store().CurrentCrmID);
  if (!PlatformManager::Inst()->IsIAPInit() || Datatable::GetNextCrmPopupID(idNext) <= 0) return;
  GlobalOverlayPopupManager::Inst()->ShowPurchaseCrmPopup(idNext);
  // The next call goes on from this offer and not from the one before it.
  Store().CurrentCrmID = idNext;
}

// ----- buying -----

void PurchasePanel::OnClickGoods(Ref<PurchaseListItem> /*row*/, int32_t idGoods) {
  const auto goods = Datatable::dtGoods[idGoods];
  if (Datatable::IsInvalidGoodsInfo(idGoods)) {
    SystemPopupManager::Inst()->ShowTitleOneButtonPopup(
        UITextEnum::PURCHASE_INVALID_MARKET_INFO,
        UITextEnum::PURCHASE_ERROR_MARKET_DISCONNECTED_AOS);
    return;
  }
  const bool isFree = DatatableExtensions::CostValue(goods) == 0 && goods->InappID == 0;
  const bool isBought =
      DatatableExtensions::IsGoodsPayingOut(goods) || Datatable::IsCompleteGoodsGoal(idGoods);
  // Only free goods that weren't bought yet are tested here. A package that was bought has to get
  // through even if it can't be bought again, since a tap on it claims or opens its goals.
  if (isFree && !isBought && !GoodsPurchase::CheckBuyable(goods)) return;
  switch (To<PURCHASE_TYPE>(goods->Type)) {
    case PURCHASE_TYPE::CASH:
    case PURCHASE_TYPE::GOLD:
    case PURCHASE_TYPE::GOTCHA:
      // There is no price to agree to, so the confirmation is left out.
      if (isFree) return PurchaseGotcha(idGoods);
      return GoodsPurchase::Confirm(goods,
                                    Bound(this, [this, idGoods] { PurchaseGotcha(idGoods); }));
    case PURCHASE_TYPE::DAILY:
      return OnClickDaily(goods);
    case PURCHASE_TYPE::GOAL:
      // The second value is the popup's hide action: the row is redrawn when the popup closes,
      // after whatever was bought or claimed in it.
      GlobalPopupManager::Inst()->ShowPopup(
          TemplateOf<PurchaseGoalRewardPopup>(),
          {idGoods, Action<>(this, [this, idGoods] { Refresh(idGoods); })});
      return;
    case PURCHASE_TYPE::FREE_TREASURE:
      return OnClickFreeTreasure(idGoods);
    case PURCHASE_TYPE::OFFERWALL:
    case PURCHASE_TYPE::COSTUME:
    case PURCHASE_TYPE::ENDINDEX:
      break;
  }
}

void PurchasePanel::PurchaseGotcha(int32_t idGoods) {
  GoodsPurchase::Buy(
      m_ScrollRect, idGoods,
      {.onMailNotice = [] { AccountHooks::CheckTrigger(EVENT_TRIGGER::BUY_COUNT_GOTCHA); },
       .onRevealing = {},
       .onRevealed = Bound(this, [this] { m_TabButtonGroup->UpdateTapNoti(); })});
}

void PurchasePanel::OnClickDaily(Row<Datatable::Goods> goods) {
  // The state at the time of the tap decides whether it buys, claims or only gives a message, so
  // one row serves the package from purchase to end.
  switch (Datatable::GetDailyGoodsCondition(goods->ID)) {
    case DailyGoodsState::NotPurchased:
      return GoodsPurchase::Confirm(goods, Bound(this, [this, goods] { PurchaseDaily(goods); }));
    case DailyGoodsState::AvailableReward:
      TarnHandler::doClaimDaily(goods->ID)->SetSuccessAction(
          Bound(this, [this, goods] { ShowDailyReward(goods); }));
      return;
    case DailyGoodsState::DailyCoolTimeLimit:
      return Say(UITextEnum::PURCHASE_ALREADY_RECEIVE_DAILY_REWARD);
    case DailyGoodsState::ExpiredReward:
      return Say(UITextEnum::PURCHASE_EXPIRED_REWARD);
  }
}

void PurchasePanel::PurchaseDaily(Row<Datatable::Goods> goods) {
  GameManager::Inst()->Purchase(goods->ID, GoodsPurchase::IsBuffFlag(goods), -1,
                                Bound(this, [this, goods](bool isDelivered) {
                                  // Without a delivery nothing is closed or redrawn here.
                                  if (!isDelivered) return;
                                  GoodsPurchase::SayDelivered(goods, Bound(this, [this, goods] {
                                                                GoodsPurchase::HideConfirmation();
                                                                Refresh(goods->ID);
                                                              }));
                                }));
}

void PurchasePanel::ShowDailyReward(Row<Datatable::Goods> goods) {
  // Whichever popup announces the reward is handed this redraw.
  const Action<> refresh(this, [this, goods] { Refresh(goods->ID); });
  if (goods->ByMailUnit != 0)
    SystemPopupManager::Inst()
        ->ShowOneButtonPopup(Datatable::GetUIText(UITextEnum::PURCHASE_SEND_POSTBOX, goods->Name()))
        ->SetClickButtonAction(refresh);
  else
    GlobalPopupManager::Inst()
        ->ShowPopup(TemplateOf<RewardResultListPopup>(),
                    {RewardResultPopupType::Purchase, goods->ID})
        ->SetShowPopupAction(refresh);
}

void PurchasePanel::OnClickFreeTreasure(int32_t idGoods) {
  // The row passes its taps on without looking at the count, so an empty stock is caught here
  // before the server is asked.
  if (Store().GetFreeTreasureBoxCount() < 1) return Say(UITextEnum::COMMON_CANNOT_USE);
  TarnHandler::doTakeFreeTreasureChest()->SetSuccessAction(Bound(this, [this, idGoods] {
    GlobalPopupManager::Inst()
        ->ShowPopup(TemplateOf<RewardResultPopup>(), {RewardResultPopupType::GotchaBox, idGoods})
        ->SetShowPopupAction(Bound(this, [this, idGoods] { Refresh(idGoods); }));
  }));
}

void PurchasePanel::OnClickFreeRefillGoldItem(Ref<FreeRefillGoldItem> item) {
  // A claim draws the whole page anew and not just the refill's row.
  item->Claim({this, &PurchasePanel::UpdateUI});
}
void PurchasePanel::OnClickBtnGotchaPercentage() { Util::OpenLootBoxURL(); }
void PurchasePanel::OnClickTermsButton() { Util::OpenTermsURL(); }

// The lambda runs while this constant is initialized and fills the hooks, so code that uses them
// needn't know the panel. The hooks look up the managers only when they are called, so those
// needn't exist yet.
static const bool areHooksSet = [] {
  Datatable::IsIAPInit = [] { return PlatformManager::Inst()->IsIAPInit(); };
  AccountHooks::OpenPurchase = [](PURCHASE_LINK link) { PurchasePanel::Show(link); };
  return true;
}();

}  // namespace Tarn
