/*
 * Lists the goods of an NPC's card and sells them by the piece or all at once. MerchantPopup fills
 * its slots from the stored card and passes a tapped slot to the callback it was given, whose
 * owner can then open MerchantBuyItemPopup with the card, the slot and the NPC. The buying popup
 * works on the slot's own goods record. Once the server has accepted a purchase, it redraws from
 * that record, marks the slot when nothing is left, and tells its delegate last.
 */
#include "explore/MerchantPopup.h"

#include "data/items/ItemLookup.h"
#include "engine/SceneData.h"
#include "explore/NPCLike.h"
#include "framework/StringFormat.h"
#include "records/TarnAreaData.h"
#include "server/ExplorationRequests.h"
#include "server/QXRequest.h"
#include "shop/RewardItemSlotItem.h"
#include "ui/Offer.h"
#include "ui/UICostButtonLinker.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(MerchantSlotItem,
           FIELDS(m_ItemSlot, m_NameText, m_CountText, m_SoldOutImage, m_GrayScaleGroup),
           ON(m_GrayScaleGroup, self), HANDLERS(OnClickBtn_Touch),
           IN(OnClickBtn_Touch, m_CostButtonLinker), WITH(OnClickBtn_Touch, MaxResourceObserver),
           LABEL(m_SoldOutImage, PURCHASE_SOLD_OUT))
SCENE_DATA(MerchantPopup, FIELDS(m_ScrollRect, m_MerchantSlotItemPrefab),
           HANDLERS(OnPressBtn_Close), LABEL(self, NPC_PANEL_NAME),
           LABEL(OnPressBtn_Close, COMMON_CLOSE))
SCENE_DATA(MerchantBuyItemPopup,
           FIELDS(m_ItemSlot, m_NameText, m_RemainCountTitleText, m_RemainCountText, m_BuyButton,
                  m_AllBuyButton, m_ButtonDeltaX),
           IN(m_BuyButton, m_BuyCost), IN(m_AllBuyButton, m_AllBuyCost),
           SET(m_BuyButton.rect, "center 280x80"), SET(m_AllBuyButton.rect, "center 280x80"),
           BIND(m_BuyButton, OnClickBuyButton), BIND(m_AllBuyButton, OnClickAllBuyButton),
           HANDLERS(OnClickCloseButton), LABEL(m_AllBuyButton, COMMON_BUY_ALL),
           LABEL(m_BuyButton, COMMON_BUY), LABEL(m_RemainCountTitleText, COMMON_SALE_COUNT),
           LABEL(OnClickCloseButton, COMMON_CLOSE), PAYS(m_BuyButton), PAYS(m_AllBuyButton))

static std::string CountText(int32_t count) { return ZU::Util::StringFormat("x {0:N0}", count); }

// ----- MerchantSlotItem -----

void MerchantSlotItem::OnEnabled() {
  // For a slot already marked as sold out, CompletedSales only redraws, so enabling it again
  // doesn't replay the stamp.
  if (m_IsSoldOut) CompletedSales();
}
// The area and card numbers aren't used here; everything shown comes from the record and the item
// table.
Ref<MerchantSlotItem> MerchantSlotItem::SetItem(int32_t, int32_t, Rec<TarnMerchantItemData> item) {
  merchantItemData = item;
  // Kept apart from the record, so that CompletedSales can tell goods that sold out while on view
  // from those that already were.
  m_IsSoldOut = item->soldout;
  const auto row = Datatable::dtItemBase[item->idItem];
  m_NameText->SetText(Datatable::GetItemName(item->idItem));
  m_ItemSlot->SetItem(item->idItem, 0);
  // An item without a table row gets a price of 0 gold and a disabled button, so a tap on it does
  // nothing.
  m_CostButtonLinker->SetEnableAndEnoughCostType(
      row ? DatatableExtensions::GetCostPlayerDataFieldType(row) : PlayerDataFieldType::Gold,
      static_cast<bool>(row), row ? DatatableExtensions::GetUseCostValue(row) : 0);
  UpdateUI();
  return this;
}
Ref<MerchantSlotItem> MerchantSlotItem::SetOnClick(Action<Ref<MerchantSlotItem>> onClick) {
  m_OnClickCB = std::move(onClick);
  return this;
}
void MerchantSlotItem::UpdateUI() {
  m_NameText->SetColor(m_IsSoldOut ? m_Col_SalesFontColor : m_Col_FontColor);
  // A count of 4 reads "x 4"; at 0 the text is empty.
  m_CountText->SetText(merchantItemData->num >= 1 ? CountText(merchantItemData->num) : "");
  m_SoldOutImage->object()->SetActive(m_IsSoldOut);
  m_GrayScaleGroup->SetActive(m_IsSoldOut);
  m_ItemSlot->SetGrayScale(merchantItemData->soldout);
}

void MerchantSlotItem::OnClickBtn_Touch() {
  // A tap has to pass two checks: a disabled button ignores it, and too little money leads to the
  // button's own response. Only then does the callback run.
  if (!m_CostButtonLinker->IsEnable()) return;
  if (!m_CostButtonLinker->IsEnoughCost()) return m_CostButtonLinker->DefaultNotEnoughAction();
  m_OnClickCB(this);
}
std::optional<CheckedItem> MerchantSlotItem::OnNeedCheckItem() {
  // Sold out goods give the player nothing, so there is nothing to check.
  if (merchantItemData->soldout) return {};
  return CheckedItem{merchantItemData->idItem, merchantItemData->num};
}

void MerchantSlotItem::CompletedSales() {
  // The flag is set before the animation starts, so a second call, even during the animation, ends
  // here and can't start another stamp.
  if (m_IsSoldOut) return UpdateUI();
  m_IsSoldOut = true;
  ShowCompleteAnimation();
}
void MerchantSlotItem::ShowCompleteAnimation() {
  m_SoldOutImage->object()->SetActive(true);
  auto show = [this](float share) {
    // The stamp shrinks onto the slot while it fades in: halfway, at share 0.5, the scale is 1.25
    // and the alpha 0.5.
    const float scale = 1.5f - 0.5f * share;
    m_SoldOutImage->object()->SetLocalScale({scale, scale, share == 0 ? scale : 0});
    Color color = m_SoldOutImage->color();
    color.a = share;
    m_SoldOutImage->SetColor(color);
  };
  // Sets the large, transparent start at once, so the look of the first frame doesn't depend on
  // when the tween first calls show.
  show(0);
  // The name colour and the grey follow only when the stamp is down, through UpdateUI.
  TweenValue(this, 0.f, 1.f, 0.4, show).OnComplete({this, &MerchantSlotItem::UpdateUI});
}

// ----- MerchantPopup -----

void MerchantPopup::Show(const Args& values) {
  Super::Show(values);
  SetData(values.at(0).As<Rec<TarnEPData>>());
  CompleteShowAnimation();
}
void MerchantPopup::SetData(Rec<TarnEPData> epData) {
  m_EpData = epData;
  SetStore(*epData);
}

// Looks the goods up in the account's data by area and card number. The result points into the
// stored card and isn't a copy, so use it at once. It is null when the area or the card isn't
// there.
const MerchantPopup::Goods* MerchantPopup::GetMerchantStoreList(int32_t idSearch, int32_t epNum) {
  const auto area = Store().GetAreaData(idSearch);
  if (!area) return nullptr;
  for (const auto& [key, card] : area->eps)
    if (card->epNum == epNum) return &card->merchant;
  return nullptr;
}
void MerchantPopup::SetStore(const TarnEPData& epData) {
  const Goods* goods = GetMerchantStoreList(epData.idSearch, epData.epNum);
  // Leaves before Clear, so a failed lookup keeps the list as it was.
  if (!goods) return;
  m_ScrollRect->Clear();
  // Each slot calls OnClickItemSlot, which reads m_OnPressSlot at the tap. The owner can therefore
  // set its callback after the popup has been opened and filled.
  for (int32_t i = 0; i < static_cast<int32_t>(goods->size()); ++i)
    m_ScrollRect->GetReuseItem(m_MerchantSlotItemPrefab)
        ->SetItem(epData.idSearch, epData.epNum, goods->at(i))
        ->SetOnClick({this, &MerchantPopup::OnClickItemSlot});
}

bool MerchantPopup::IsSoldOut() const {
  // Asks the slots and not the records, and one slot still on sale settles it. An empty list
  // counts as sold out.
  for (int32_t i = 0; i < m_ScrollRect->count(); ++i)
    if (!m_ScrollRect->Item(i).As<MerchantSlotItem>()->IsSoldOut()) return false;
  return true;
}
Ref<MerchantPopup> MerchantPopup::SetOnClickItemSlot(Action<Ref<MerchantSlotItem>> onClick) {
  m_OnPressSlot = std::move(onClick);
  return this;
}

// ----- MerchantBuyItemPopup -----

void MerchantBuyItemPopup::Show(const Args& values) {
  Super::Show(values);
  const bool isThere =
      ShowPopup(values.at(0).As<Rec<TarnEPData>>(), values.at(1).As<Ref<MerchantSlotItem>>(),
                values.at(2).As<int32_t>());
  CompleteShowAnimation();
  // An item missing from the table closes the popup again, but only after the showing has been
  // completed.
  if (!isThere) HideNoArgument();
}
Ref<MerchantBuyItemPopup> MerchantBuyItemPopup::SetBuyDelegate(
    Action<Ref<MerchantSlotItem>> onBuy) {
  m_BuyDelegate = std::move(onBuy);
  return this;
}

// Takes the price of one piece from the item table; later costs are multiples of it. Returns false
// for an unknown item, before the price and the texts are touched.
bool MerchantBuyItemPopup::ShowPopup(Rec<TarnEPData> epData, const Ref<MerchantSlotItem>& slot,
                                     int32_t idNpc) {
  m_MerchantSlotItem = slot;
  m_EpData = epData;
  m_MerchantItemData = slot->merchantItemData;
  m_IDNPC = idNpc;
  const auto item = Datatable::dtItemBase[m_MerchantItemData->idItem];
  if (!item) {
    LogWarning("invalid m_MerchantItemData");
    return false;
  }
  m_ItemCostDataFieldType = DatatableExtensions::GetCostPlayerDataFieldType(item);
  m_ItemCostValue = DatatableExtensions::GetUseCostValue(item);
  // This price stays the same while the popup is open; the one for all pieces changes with the
  // stock, so UpdateUI sets it.
  m_BuyCost->SetEnoughCostType(m_ItemCostDataFieldType, m_ItemCostValue);
  m_ItemSlot->SetItem(item->ID, 0);
  m_NameText->SetText(item->Name());
  UpdateUI();
  return true;
}

void MerchantBuyItemPopup::UpdateUI() {
  const int32_t num = m_MerchantItemData->num;
  const auto buy = m_BuyButton->object(), all = m_AllBuyButton->object();
  m_RemainCountText->SetText(CountText(num));
  // The last piece is gone: the popup closes and the slot gets its stamp. The buttons are left
  // alone, since there is nothing more to offer.
  if (num < 1) {
    HideNoArgument();
    m_MerchantSlotItem->CompletedSales();
    return;
  }
  // Stops a slide that an earlier call may have started, which would work against the position set
  // below.
  KillTweens(buy);
  all->SetActive(num > 1);
  SetOffer(*m_AllBuyButton, ZU::Util::StringFormat(Translate("Buy {0:N0}"), num));
  // With one piece left, both buttons would buy the same, so the second is hidden and the first
  // slides to the middle.
  if (num == 1) {
    LocalMoveTo(buy, Goal::X(0), 0.1);
  } else {
    // Four pieces left at 200 each make 800.
    m_AllBuyCost->SetEnoughCostType(m_ItemCostDataFieldType, m_ItemCostValue * num);
    buy->SetLocalPosition({-m_ButtonDeltaX, 0, 0});
    all->SetLocalPosition({m_ButtonDeltaX, 0, 0});
  }
}

void MerchantBuyItemPopup::DoBuy(int32_t count) {
  const int32_t cost = m_ItemCostValue * count;
  if (!Store().CheckEnoughCostType(m_ItemCostDataFieldType, cost, true)) return;
  // Read before the request, so that the success action can report only what this purchase added:
  // 30 before and 34 after gives 4.
  const int64_t like = NPCLike::Of(m_IDNPC);
  TarnHandler::doBuyEpMerchant(m_EpData->idSearch, m_EpData->epNum,
                               m_MerchantItemData->idMerchantItem, count)
      ->SetSuccessAction(Bound(this, [=, this] {
        NPCLike::Report(NPCLike::Of(m_IDNPC) - like);
        Store().UpdateDailyQuestAction(DAILY_QUEST_OBJECTIVE::COUNT_GOLD_NPC_SHOP, cost, 0);
        // The quest check and the redraw wait until this update is done, so the delegate hears of
        // the purchase after both.
        Store().RunQuestClientDataUpdate(Bound(this, [this] {
          Store().CheckQuest();
          OnBuyingEnd();
        }));
      }));
}
void MerchantBuyItemPopup::OnBuyingEnd() {
  // Comes before the delegate, so that an owner who then asks the list's IsSoldOut already finds
  // this slot marked.
  UpdateUI();
  m_BuyDelegate(m_MerchantSlotItem);
}

}  // namespace Tarn
