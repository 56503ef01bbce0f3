/*
 * Declares the sale tab and the row it shows for a chosen core. The row wraps a list cell and a
 * price, and turns clicks on the cell into clicks on itself. The page holds the chosen ids and
 * their rows side by side, and takes a core back when its row is clicked.
 */
#pragma once
#include <map>

#include "cores/UICoreSubPage.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"
#include "ui/UICostLinker.h"

namespace Tarn {

class CoreBatchPopup;

// A core that is about to be sold, with its price.
class CoreSaleListItem : public QXScrollRectItem {
  SCENE_CLASS(CoreSaleListItem, QXScrollRectItem)
 public:
  using SaleRow = Ref<CoreSaleListItem>;
  int32_t idCore = 0;

  SaleRow SetData(const Rec<TarnCoreData>& data);
  SaleRow SetOnClickItem(Action<SaleRow> onClick);
  SaleRow SetOnLongClickItem(Action<SaleRow> onLongClick);

 private:
  // Both actions have to be set before the row can be clicked, as they are called without a test.
  void OnClickCoreItem(Ref<CoreListItem>) { m_OnClickItem(this); }
  void OnLongClickCoreItem(Ref<CoreListItem>) { m_OnLongClickItem(this); }

  Template<CoreListItem> m_CoreListItemPrefab;
  Ref<SceneObject> m_CoreListItemParentTransform;
  Ref<UICostLinker> m_CostLinker;
  Ref<CoreListItem> m_CoreListItem;
  Action<SaleRow> m_OnClickItem, m_OnLongClickItem;
};

// The core page's tab for sale.
class UICoreSaleSubPage : public UICoreSubPage {
  SCENE_CLASS(UICoreSaleSubPage, UICoreSubPage)
 public:
  void Close() override;
  void SetSubPageType(int32_t type) override;
  void OnClickCoreItem(const Ref<CoreList>& list, const Ref<CoreListItem>& item) override;

  void OnClickSaleButton();
  void OnClickSaleBatch();

 protected:
  // A core can't be locked from the popup while it is chosen for sale.
  bool IsEnableLockButton(int32_t idCore) const override { return !IsChosen(idCore); }
  void GiveUpCore(int32_t idCore) override;
  void OnClickMoveCoreButton(bool isNext) override;

 private:
  bool m_IsSelectSaleCores() const { return !m_IDSaleCores->empty(); }
  bool m_IsMaxCount() const;
  bool IsChosen(int32_t idCore) const { return m_SaleCoreDic.contains(idCore); }
  void Choose(int32_t idCore);
  void Clear();
  void UpdateUI();

  // The id is passed by value, so it stays valid while GiveUpCore removes the row it came from.
  void OnClickSaleCoreItem(CoreSaleListItem::SaleRow row) { GiveUpCore(row->idCore); }
  void OnLongClickSaleCoreItem(CoreSaleListItem::SaleRow row);
  void OnConfirmBatch(const std::vector<int32_t>& idCores);
  void DoSale();
  void OnSold();

  Ref<SceneObject> m_EmptyObject;
  Ref<UICostLinker> m_CostLinker;
  Ref<QXText> m_CountText;
  Ref<QXScrollRect> m_ScrollRect;
  Ref<QXGrayScaleGroup> m_SellGrayScaleGroup, m_BatchGrayScaleGroup;
  Ref<SceneObject> m_TransformGold;
  Template<CoreSaleListItem> m_CoreSaleListItemPrefab;
  Template<CoreBatchPopup> m_CoreBatchPopupPrefab;

  // The pointer is const but the vector is not: its holders see changes to the ids without being
  // given a new one.
  const CoreIds m_IDSaleCores = std::make_shared<std::vector<int32_t>>();
  std::map<int32_t, CoreSaleListItem::SaleRow> m_SaleCoreDic;
  // The sum from the last UpdateUI, read again for the confirmation text and the reward.
  int32_t m_SalePrice = 0;
};

}  // namespace Tarn
