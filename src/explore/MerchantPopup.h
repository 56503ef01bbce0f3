/*
 * Declares a slot for one of a merchant's goods, the popup that lists the slots and the popup that
 * buys from one of them. The list doesn't open the buying popup itself; it gives the tapped slot
 * to its owner's callback. The owner passes that slot on, and gets it back through the delegate
 * after a purchase.
 */
#pragma once
#include "data/types/AccountTypes.h"
#include "records/TarnEPData.h"
#include "ui/MaxResourceObserver.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class RewardItemSlotItem;
class UICostButtonLinker;

// One of a merchant's goods.
class MerchantSlotItem : public QXScrollRectItem, public INeedCheckItem {
  SCENE_CLASS(MerchantSlotItem, QXScrollRectItem)
 public:
  // Set by SetItem, which has to run before UpdateUI or OnNeedCheckItem, since both read from it.
  // The buying popup takes its record from here.
  Rec<TarnMerchantItemData> merchantItemData;

  // Tells the slot's own flag, which SetItem takes from the record and CompletedSales sets later.
  bool IsSoldOut() const { return m_IsSoldOut; }
  Ref<MerchantSlotItem> SetItem(int32_t idArea, int32_t epNum, Rec<TarnMerchantItemData> item);
  Ref<MerchantSlotItem> SetOnClick(Action<Ref<MerchantSlotItem>> onClick);
  void UpdateUI();
  void CompletedSales();  // stamps it, once
  void OnClickBtn_Touch();
  // Names the item and how many are left.
  std::optional<CheckedItem> OnNeedCheckItem() override;

  void OnEnabled() override;

 private:
  void ShowCompleteAnimation();

  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXText> m_NameText, m_CountText;
  Ref<UICostButtonLinker> m_CostButtonLinker;
  Ref<QXImage> m_SoldOutImage;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  // Sold out names turn grey: 0.6039216 is 154 of 255.
  Color m_Col_FontColor{1}, m_Col_SalesFontColor{0.6039216f, 0.6039216f, 0.6039216f, 1};
  bool m_IsSoldOut = false;
  Action<Ref<MerchantSlotItem>> m_OnClickCB;
};

// What the NPC of a card sells.
class MerchantPopup : public PopupUI {
  SCENE_CLASS(MerchantPopup, PopupUI)
 public:
  void Show(const Args& values) override;  // the card
  void SetData(Rec<TarnEPData> epData);
  bool IsSoldOut() const;  // all of it
  Ref<MerchantPopup> SetOnClickItemSlot(Action<Ref<MerchantSlotItem>> onClick);
  void OnPressBtn_Close() { HideNoArgument(); }

 private:
  using Goods = TarnDictionary<int32_t, Rec<TarnMerchantItemData>>;
  void SetStore(const TarnEPData& epData);
  static const Goods* GetMerchantStoreList(int32_t idSearch, int32_t epNum);
  void OnClickItemSlot(Ref<MerchantSlotItem> slot) { m_OnPressSlot(slot); }

  Ref<QXScrollRect> m_ScrollRect;
  Template<MerchantSlotItem> m_MerchantSlotItemPrefab;
  Rec<TarnEPData> m_EpData;
  Action<Ref<MerchantSlotItem>> m_OnPressSlot;
};

// Buys one piece, or all that are left.
class MerchantBuyItemPopup : public PopupUI {
  SCENE_CLASS(MerchantBuyItemPopup, PopupUI)
 public:
  void Show(const Args& values) override;  // the card, the MerchantSlotItem, the NPC
  Ref<MerchantBuyItemPopup> SetBuyDelegate(Action<Ref<MerchantSlotItem>> onBuy);
  void OnClickBuyButton() { DoBuy(1); }
  // Reads the stock at the tap, so after one of five has been bought it asks for four.
  void OnClickAllBuyButton() { DoBuy(m_MerchantItemData->num); }
  void OnClickCloseButton() { HideNoArgument(); }

 private:
  bool ShowPopup(Rec<TarnEPData> epData, const Ref<MerchantSlotItem>& slot, int32_t idNpc);
  void UpdateUI();
  void DoBuy(int32_t count);
  void OnBuyingEnd();

  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXText> m_NameText, m_RemainCountTitleText, m_RemainCountText;
  Ref<QXButton> m_BuyButton, m_AllBuyButton;
  Ref<UICostButtonLinker> m_BuyCost, m_AllBuyCost;
  // The buttons are 280 wide, so centres at -160 and 160 leave a gap of 40 between them.
  float m_ButtonDeltaX = 160;  // from the middle, when there are two
  // Kept until after the purchase, to be stamped and handed to the delegate.
  Ref<MerchantSlotItem> m_MerchantSlotItem;
  Rec<TarnMerchantItemData> m_MerchantItemData;
  Rec<TarnEPData> m_EpData;
  int32_t m_IDNPC = 0;
  PlayerDataFieldType m_ItemCostDataFieldType = PlayerDataFieldType::None;
  // The price of one piece, set each time the popup is shown for a known item.
  int32_t m_ItemCostValue = 0;
  Action<Ref<MerchantSlotItem>> m_BuyDelegate;
};

}  // namespace Tarn
