/*
 * Draws one row of the shop from its goods record and passes taps on to the owner's delegate.
 * UpdateUI resets the row and then runs its steps in a fixed order: the price comes first, a claim
 * button may replace it, and locks and limits may still change the gray. The row calls UpdateUI
 * again when a countdown ends, when a routine sees a count change, or when it is enabled. The
 * steps read m_GoodsData, so SetData has to come before them.
 */
#include "shop/PurchaseListItem.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/GameTime.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/UnlockContents.h"
#include "data/items/GoodsRules.h"
#include "data/items/ItemLookup.h"
#include "data/types/Constant.h"
#include "data/world/QuestLookup.h"
#include "engine/SceneData.h"
#include "framework/StringFormat.h"
#include "records/AccountRecords.h"
#include "records/TarnUserData.h"
#include "shell/InappManager.h"
#include "shop/GoodsPurchase.h"
#include "ui/QXExtensions.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostButtonLinker.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// The parts of the price come last, as they stand on the right.
SCENE_DATA(PurchaseListItem,
           FIELDS(m_RawImageFace, m_TextName, m_ImageTag, m_TextRewardCount, m_TextBonusTag,
                  m_TextDesc, m_ObjLock, m_TextLock, m_SaleEndBox, m_ObjDailySale, m_ObjLimitSale,
                  m_TextLimitBuyCount, m_TimeLeftText, m_PurchaseButton, m_FreeButton, m_ImageNoti,
                  m_IconNotiSpriteSet, m_BackgroundButton, m_GrayScaleGroup,
                  m_GrayScaleGroupFreeBtn),
           IN(m_ImageTag, m_TextTag), IN(m_SaleEndBox, m_SaleEndTime),
           IN(m_ObjDailySale, m_TextDailyRemainCount, m_DailyTimeLeftText),
           IN(m_ObjLimitSale, m_TextBuyCount), IN(m_PurchaseButton, m_TextButton, m_CostLinkerCost),
           IN(m_FreeButton, m_TextFreeBtn), ON(m_BackgroundButton, self),
           ON(m_GrayScaleGroup, self), ON(m_GrayScaleGroupFreeBtn, m_FreeButton),
           HEADING(m_TextBuyCount, "In stock"), SET(m_SaleEndTime.m_Gauge, nullptr),
           SET(m_DailyTimeLeftText.m_Gauge, nullptr), SET(m_TimeLeftText.m_Gauge, nullptr),
           BIND(m_BackgroundButton, OnClickBtnPurchase))

using namespace DatatableExtensions;
using ZU::Util::StringFormat;

// For texts that Reset switches off; setting the value alone would leave them hidden.
static void Show(const Ref<QXText>& text, const std::string& value) {
  text->SetText(value);
  text->object()->SetActive(true);
}

// ----- use -----

void PurchaseListItem::SetData(OnClick action, int32_t idGoods) {
  _onClickDelegate = std::move(action);
  m_GoodsData = Datatable::dtGoods[idGoods];
  UpdateUI();
}

// Out of view it doesn't see that time passes.
void PurchaseListItem::OnEnabled() {
  // A row can be enabled before it has been given goods, and UpdateUI would then read an empty
  // record.
  if (m_GoodsData) UpdateUI();
}

// A price that isn't shown says nothing of hot times.
void PurchaseListItem::OnClickBtnPurchase() {
  // ActiveInScene also covers the case where ShowFreeButton has switched off the button that holds
  // the cost while the cost itself is still on. Free goods, claims and prices in real money thus
  // go straight to the delegate; a cost on view has to pass IsCheckBuffEvent first.
  if (!m_CostLinkerCost->object()->ActiveInScene() || m_CostLinkerCost->IsCheckBuffEvent())
    _onClickDelegate(this, m_GoodsData->ID);
}
void PurchaseListItem::CheckFreeTreasureBox() {
  Store().CheckFreeTreasureBox({this, &PurchaseListItem::UpdateUI});
}
void PurchaseListItem::PlayItemAcquireEffect() { Store().ShowRewardMsg(); }

// What is in it.
std::string PurchaseListItem::Explanation() const {
  std::string text = m_GoodsData->Name();
  for (auto& part : GetGoodsContents(m_GoodsData)) {
    // A part names other goods or an item. If GoodsRefID has no row in the table, name and
    // description both come from ItemID. An amount of 1500 is written as 1,500 in front of the
    // name.
    const auto goods = Datatable::dtGoods[part->GoodsRefID];
    text += StringFormat("\n{0:N0} {1}", part->ItemVal,
                         goods ? goods->Name() : Datatable::GetItemName(part->ItemID));
    if (part->IsFirstBonus == 1) text += Datatable::GetUIText(UITextEnum::PURCHASE_FIRST_BONUS);
    // Daily packages also say of each part whether it comes at once or day by day.
    if (m_GoodsData->Type == PURCHASE_TYPE::DAILY)
      text += " " + Datatable::GetUIText(part->ProvideType == PURCHASE_PROVIDE_TYPE::DAILY
                                             ? UITextEnum::PURCHASE_GOODS_DAILY_TYPE
                                             : UITextEnum::PURCHASE_GOODS_INSTANT_TYPE);
    const std::string about = goods ? goods->DescText() : Datatable::GetItemDesc(part->ItemID);
    if (!about.empty()) text += ": " + about;
  }
  return text;
}

// ----- drawing: later steps may change what earlier ones showed -----

void PurchaseListItem::UpdateUI() {
  const bool isFit = IsGoodsFitMainQuest(m_GoodsData);
  // Rows are reused and redrawn, and several steps only switch things on, so what the last drawing
  // showed has to go first.
  Reset();
  m_BackgroundButton->SetMarker(Constant::Marker_GoodsBox_Item + m_GoodsData->ID);
  m_TextName->SetText(m_GoodsData->Name());
  m_RawImageFace->AsyncLoadTexture(m_GoodsData->ImageRes);
  // Goods that can't be bought now keep their color while they still pay out, as there is
  // something left to take.
  SetGray(!IsGoodsBuyable(m_GoodsData) && !IsGoodsPayingOut(m_GoodsData));
  UpdateSale();
  UpdateRewardCount();
  m_TextBonusTag->SetText(IsFirstBonusGone(m_GoodsData) ? "" : m_GoodsData->BonusTag());
  UpdateTag();
  UpdatePrice();
  // Has to follow UpdatePrice, since it swaps the price for a claim button on packages that were
  // bought.
  UpdateClaimButton();
  if (!isFit) {
    m_ObjLock->SetActive(true);
    m_TextLock->SetText(StringFormat(
        m_GoodsData->UnlockText(),
        Datatable::GetMainQuestLeaderMonsterName(m_GoodsData->MainQuestID).value_or("")));
  }
  UpdateLimits();
  // Has to follow UpdateLimits, which may fill the lock text for the free treasure. Reset has
  // emptied the description, so a row with a lock text shows that alone.
  if (m_TextLock->text().empty()) m_TextDesc->SetText(m_GoodsData->DescText());
  UpdateNoti();
}

void PurchaseListItem::Reset() {
  // A routine from the last drawing would go on comparing with a count that is no longer on view.
  StopRoutine("RedrawAfter");
  for (auto& part : {m_ObjDailySale, m_ObjLimitSale, m_FreeButton, m_ObjLock})
    part->SetActive(false);
  for (auto& time : {m_TimeLeftText, m_DailyTimeLeftText}) time->object()->SetActive(false);
  for (auto& text : {m_TextBuyCount, m_TextLimitBuyCount}) text->object()->SetActive(false);
  for (auto& text : {m_TextLock, m_TextDesc, m_TextDailyRemainCount}) text->SetText("");
  // ShowFreeButton hides this button, so each drawing has to start by showing it again.
  m_PurchaseButton->SetActive(true);
  m_TextFreeBtn->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_FREE));
}

void PurchaseListItem::SetGray(bool isGray) {
  // Both groups change together here. UpdateClaimButton may gray the free button alone afterwards.
  m_GrayScaleGroup->SetActive(isGray);
  m_GrayScaleGroupFreeBtn->SetActive(isGray);
}

// When the time is over UpdateUI runs, so a row whose sale or wait has ended corrects itself.
// Reset hides two of the clocks, which is why the object is switched on here.
void PurchaseListItem::CountDown(const Ref<TimeTextLinker>& to, int64_t endTime,
                                 UITextEnum format) {
  to->SetTextFormat(Datatable::GetUIText(format));
  to->timeEndAction = {this, &PurchaseListItem::UpdateUI};
  to->SetServerEndTime(endTime);
  to->object()->SetActive(true);
}

void PurchaseListItem::UpdateSale() {
  const bool isSale = GetTimeLimitType(m_GoodsData) == TimeLimitSaleType::TimeLimitOnSale;
  if (isSale)
    CountDown(m_SaleEndTime, GetSaleEndDate(m_GoodsData), UITextEnum::COMMON_FORMAT_TIME_LEFT_0);
  // Reset doesn't touch this box, so it is set in both cases.
  m_SaleEndBox->SetActive(isSale);
}

void PurchaseListItem::UpdateRewardCount() {
  m_TextRewardCount->SetText("");
  const auto contents = GetGoodsContents(m_GoodsData);
  // The first part with an item id above 0 decides which item is counted.
  const auto first = std::ranges::find_if(contents, [](auto& part) { return part->ItemID > 0; });
  if (m_GoodsData->AmountDisplay != 1 || first == contents.end()) return;
  const int32_t idItem = (*first)->ItemID;
  int64_t sum = 0;
  // Other items are left out, and IsFirstBonus plays no part. Contents of 100 of item 7, 5 of item
  // 9 and 20 of item 7 give 120 of item 7.
  for (auto& part : contents)
    if (part->ItemID == idItem) sum += part->ItemVal;
  m_TextRewardCount->SetText(StringFormat("{0:N0} {1}", sum, Datatable::GetItemName(idItem)));
}

void PurchaseListItem::UpdateTag() {
  const auto show = [this](UITextEnum text, ColorType color) {
    m_TextTag->SetText(Datatable::GetUIText(text));
    QXExtensions::SetGameColor(m_ImageTag, color);
  };
  // Switched on in advance, and off again below if no case has returned: ENDINDEX or a value
  // outside the cases ends up without a tag.
  m_ImageTag->object()->SetActive(true);
  switch (To<PURCHASE_TAG>(m_GoodsData->TagType)) {
    case PURCHASE_TAG::NEW:
      return show(UITextEnum::PURCHASE_TAG_NEW, ColorType::Base);
    case PURCHASE_TAG::HOT:
      return show(UITextEnum::PURCHASE_TAG_HOT, ColorType::BaseExp);
    case PURCHASE_TAG::EVENT:
      return show(UITextEnum::PURCHASE_TAG_EVENT, ColorType::Rate);
    case PURCHASE_TAG::ENDINDEX:
      break;
  }
  m_TextTag->SetText("");
  m_ImageTag->object()->SetActive(false);
}

void PurchaseListItem::UpdatePrice() {
  // Hidden first, so the early returns leave a text in its place. It is shown again only for a
  // cost above or below 0 that isn't real money.
  m_CostLinkerCost->object()->SetActive(false);
  // The order decides what is said: goods that are sold out and whose sale is over as well read as
  // sold out.
  if (IsGoodsSoldOut(m_GoodsData))
    return m_TextButton->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_SOLD_OUT));
  if (GetTimeLimitType(m_GoodsData) == TimeLimitSaleType::TimeLimitOnClose)  // since it was listed
    return m_TextButton->SetText(Datatable::GetUIText(UITextEnum::PURCHASE_SALE_EXPIRED));
  // A row in this table means a price in real money, and CostValue isn't asked. Without valid
  // market data a message stands in place of the price, on a gray row.
  if (Datatable::dtInapp[m_GoodsData->InappID]) {
    const bool isInvalid = Datatable::IsInvalidGoodsInfo(m_GoodsData->ID);
    if (isInvalid) SetGray(true);
    return m_TextButton->SetText(
        isInvalid ? Datatable::GetUIText(UITextEnum::PURCHASE_INVALID_MARKET_INFO)
                  : InappManager::Instance()->GetInappDisplayPrice(m_GoodsData->ID));
  }
  m_TextButton->SetText("");
  const int32_t cost = CostValue(m_GoodsData);
  // Prices in real money have returned by now, so a cost of 0 means that the goods are free.
  if (cost == 0) return ShowFreeButton();
  m_CostLinkerCost->object()->SetActive(true);
  m_CostLinkerCost->SetEnableAndEnoughCostType(m_GoodsData->CostItemID,
                                               IsGoodsFitMainQuest(m_GoodsData), cost,
                                               To<BUFF_EVENT>(m_GoodsData->BuffEventID));
}

void PurchaseListItem::ShowFreeButton() {
  m_FreeButton->SetActive(true);
  m_PurchaseButton->SetActive(false);
}

// Packages that were bought pay out in parts.
void PurchaseListItem::UpdateClaimButton() {
  const auto show = [this](UITextEnum text, bool isGray) {
    ShowFreeButton();
    m_TextFreeBtn->SetText(Datatable::GetUIText(text));
    // This only adds gray. The free button may be gray already from SetGray, and false must not
    // undo that.
    if (isGray) m_GrayScaleGroupFreeBtn->SetActive(true);
  };
  const int32_t id = m_GoodsData->ID;
  if (m_GoodsData->Type == PURCHASE_TYPE::GOAL) {
    // Until the package is bought, what UpdatePrice has drawn stays.
    if (!Store().goodsLogs.contains(id)) return;
    const bool isComplete = Datatable::IsCompleteGoodsGoal(id);
    show(isComplete ? UITextEnum::PURCHASE_RECEIVE_COMPLETE : UITextEnum::PURCHASE_RECEIVE_REWARD,
         isComplete);
  } else if (m_GoodsData->Type == PURCHASE_TYPE::DAILY) {
    // NotPurchased keeps the price. The other states put the claim button in its place, gray in
    // the two where nothing can be taken now.
    switch (Datatable::GetDailyGoodsCondition(id)) {
      case DailyGoodsState::NotPurchased:
        return;
      case DailyGoodsState::AvailableReward:
        return show(UITextEnum::PURCHASE_RECEIVE_REWARD, false);
      case DailyGoodsState::DailyCoolTimeLimit:
        return show(UITextEnum::PURCHASE_ALREADY_RECEIVE_REWARD, true);
      case DailyGoodsState::ExpiredReward:
        return show(UITextEnum::PURCHASE_EXPIRED_REWARD_REWARD, true);
    }
  }
}

void PurchaseListItem::UpdateLimits() {
  const int32_t id = m_GoodsData->ID;
  switch (To<PURCHASE_TYPE>(m_GoodsData->Type)) {
    case PURCHASE_TYPE::DAILY:
      m_ObjDailySale->SetActive(true);
      // A time of 0 or less gives no countdown. The count of days left picks the wording: a reset
      // format while there are some, a plain time left when there are none.
      if (const int64_t next = Datatable::GetDailyGoodsNextGetTime(id); next > 0)
        CountDown(m_DailyTimeLeftText, next,
                  Datatable::GetDailyGoodsRemainCount(id) > 0
                      ? UITextEnum::LOBBY_MAIN_EXTRA_BOSS_GRADE_RESET_TIME_FORMAT
                      : UITextEnum::COMMON_FORMAT_TIME_LEFT_0);
      if (const int32_t days = Datatable::GetDailyGoodsRemainCount(id); days > 0) {
        m_TextDailyRemainCount->SetText(
            Datatable::GetUIText(UITextEnum::PURCHASE_REMAIN_DAY_COUNT, days));
        // The lambda holds a copy of the number just drawn. With 5 days on view the routine waits
        // while the answer is 5 and redraws when it is 4.
        StartRoutine(RedrawAfter([=] { return Datatable::GetDailyGoodsRemainCount(id) == days; }));
      }
      return;
    case PURCHASE_TYPE::GOAL:
      return;
    case PURCHASE_TYPE::FREE_TREASURE:
      return UpdateFreeTreasure();
    default:
      // A maximum of 0 or less means no limit to show. Goods locked behind a quest don't show
      // theirs.
      if (IsGoodsFitMainQuest(m_GoodsData) && m_GoodsData->MaxBuyCount > 0) UpdateBuyCount();
  }
}

// Asks once a second and redraws when isSame says no. It serves a single drawing: UpdateUI starts
// a new routine if there is still a count to watch.
Routine PurchaseListItem::RedrawAfter(std::function<bool()> isSame) {
  while (isSame()) co_await WaitRealSeconds(1);
  co_await NextFrame();  // this starts anew
  UpdateUI();
}

void PurchaseListItem::UpdateFreeTreasure() {
  // While the content is locked, neither the stock nor the timer is drawn, and the lock text keeps
  // UpdateUI from writing the description.
  if (!Datatable::IsUnlockContents(UNLOCK_CONTENTS::FREE_TREASURE)) {
    SetGray(true);
    m_ObjLock->SetActive(true);
    m_TextLock->SetText(
        Datatable::GetUnlockContentsLevelString(UNLOCK_CONTENTS::FREE_TREASURE).value_or(""));
    return;
  }
  const int32_t count = Store().GetFreeTreasureBoxCount();
  m_ObjLimitSale->SetActive(true);
  Show(m_TextBuyCount,
       StringFormat("{0} / {1}", count, Datatable::settingData->FreeTreasureMaxStock));
  if (const int64_t next = Store().user->freeTreasureEndTime(); next > 0) {
    m_TimeLeftText->SetTextFormat(
        Datatable::GetUIText(UITextEnum::LOBBY_MAIN_EXTRA_BOSS_GRADE_RESET_TIME_FORMAT));
    // This is why CountDown isn't used here: the end of this time has to go through the store's
    // check, which gets UpdateUI as its callback, and not straight to a redraw.
    m_TimeLeftText->timeEndAction = {this, &PurchaseListItem::CheckFreeTreasureBox};
    m_TimeLeftText->SetServerEndTime(next);
    m_TimeLeftText->object()->SetActive(true);
  }
  // Sets the gray either way, and so overrides what UpdateUI chose earlier from IsGoodsBuyable.
  SetGray(count < 1);
}

void PurchaseListItem::UpdateBuyCount() {
  // A count below 0 is drawn as 0, so -1 of 5 reads "0 / 5".
  const int32_t max = m_GoodsData->MaxBuyCount,
                remaining = std::max(GetGoodsRemainBuyCount(m_GoodsData), 0);
  m_ObjLimitSale->SetActive(true);
  Show(m_TextBuyCount, StringFormat("{0} / {1}", remaining, max));
  // Counts that come back with time are watched until they rise. With 2 of 5 on view the routine
  // waits while the count is 2 or less and redraws at 3; with 5 of 5 there is nothing to wait for.
  if (IsCoolTimeGoods(m_GoodsData) && remaining < max)
    StartRoutine(RedrawAfter(
        [=, goods = m_GoodsData] { return GetGoodsRemainBuyCount(goods) <= remaining; }));
  // One note goes with the stock. Being sold out is tested before the monthly case, so monthly
  // goods with nothing left show the countdown and not their monthly limit.
  if (!IsCoolTimeGoods(m_GoodsData))
    Show(m_TextLimitBuyCount,
         Datatable::GetUIText(UITextEnum::PURCHASE_REMAIN_BUYCOUNT, remaining));
  else if (IsGoodsSoldOut(m_GoodsData))
    CountDown(m_TimeLeftText, Store().goodsLogs.Get(m_GoodsData->ID)->time,
              UITextEnum::LOBBY_MAIN_EXTRA_BOSS_GRADE_RESET_TIME_FORMAT);
  else if (m_GoodsData->BuyCountInitType == BUY_COUNT_INIT_TYPE::MONTHLY)
    Show(m_TextLimitBuyCount,
         Datatable::GetUIText(UITextEnum::PURCHASE_COOLTIME_LIMIT_MONTHLY, max));
  else
    Show(m_TextLimitBuyCount,
         Datatable::GetUIText(UITextEnum::PURCHASE_COOLTIME_LIMIT,
                              Util::GetFormattedTimeSingle(m_GoodsData->MaxBuyCoolTime,
                                                           m_TextLimitBuyCount->fontSize()),
                              max));
}

void PurchaseListItem::UpdateNoti() {
  const NotiType noti = GetGoodsNoti(m_GoodsData);
  GoodsPurchase::ShowNoti(m_ImageNoti, m_IconNotiSpriteSet, noti);
  object()->SetTag(noti == NotiType::None ? "" : "Expected");  // it waits to be taken
}

}  // namespace Tarn
