/*
 * Declares the row that a shop list fills through SetData, which stores the goods record and the
 * owner's delegate and then draws. UpdateUI runs the private steps over the same set of widgets,
 * so their order matters. A tap leaves through the delegate with the row and the goods id; the row
 * itself buys nothing.
 */
#pragma once
#include <functional>

#include "data/items/ShopTables.h"
#include "data/types/AppTypes.h"
#include "data/types/PurchaseTypes.h"
#include "data/types/UITextEnum.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/QXButton.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRectItem.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"

namespace Tarn {

class TimeTextLinker;
class UICostButtonLinker;

// A good in a list of the shop: what it is, what it costs, and whether it can be had now. It draws
// itself anew when one of its times is over.
class PurchaseListItem : public QXScrollRectItem, public Explained {
  SCENE_CLASS(PurchaseListItem, QXScrollRectItem)
 public:
  using OnClick = Action<Ref<PurchaseListItem>, int32_t /*idGoods*/>;

  void SetData(OnClick action, int32_t idGoods);
  void UpdateUI();
  // Reads the record, so SetData must have run.
  int32_t idGoods() const { return m_GoodsData->ID; }
  std::string Explanation() const override;

  void OnClickBtnPurchase();
  void CheckFreeTreasureBox();
  void PlayItemAcquireEffect();

  void OnEnabled() override;

 private:
  void Reset();
  void SetGray(bool isGray);
  void UpdateSale();
  void UpdateRewardCount();
  void UpdateTag();
  void UpdatePrice();
  void ShowFreeButton();
  void UpdateClaimButton();
  void UpdateLimits();
  // isSame is called long after the caller has returned, so it has to hold its values by copy.
  Routine RedrawAfter(std::function<bool()> isSame);
  void UpdateFreeTreasure();
  void UpdateBuyCount();
  void UpdateNoti();
  void CountDown(const Ref<TimeTextLinker>& to, int64_t endTime, UITextEnum format);

  Ref<UICostButtonLinker> m_CostLinkerCost;
  Ref<QXText> m_TextRewardCount, m_TextName, m_TextDesc, m_TextBonusTag, m_TextTag, m_TextLock,
      m_TextButton, m_TextFreeBtn, m_TextBuyCount, m_TextLimitBuyCount, m_TextDailyRemainCount;
  Ref<QXRawImage> m_RawImageFace;
  Ref<QXImage> m_ImageTag, m_ImageNoti;
  Shared<SpriteSet> m_IconNotiSpriteSet;
  Ref<SceneObject> m_FreeButton, m_PurchaseButton, m_ObjLock, m_SaleEndBox, m_ObjDailySale,
      m_ObjLimitSale;
  Ref<QXButton> m_BackgroundButton;  // the whole row
  // Separate clocks, since a row can show the end of a sale and the next daily claim at the same
  // time.
  Ref<TimeTextLinker> m_TimeLeftText, m_SaleEndTime, m_DailyTimeLeftText;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup, m_GrayScaleGroupFreeBtn;

  // Empty until SetData. OnEnabled tests it, while the drawing steps rely on it.
  Row<Datatable::Goods> m_GoodsData;
  OnClick _onClickDelegate;
};

}  // namespace Tarn
