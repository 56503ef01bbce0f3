/*
 * Lets the player choose how many pieces of one item to sell and works out the gold they bring.
 * The four step buttons all go through ChangeCount with a signed step of 1 or 10, and the price
 * follows from the resulting m_SellCount.
 */
#pragma once
#include "data/items/ItemTables.h"
#include "framework/SafeMath.h"
#include "ui/PopupUI.h"
#include "ui/QXImage.h"
#include "ui/QXSlider.h"
#include "ui/QXText.h"
#include "ui/SpriteSet.h"
#include "ui/UICostLinker.h"

namespace Tarn {

// Sells some or all pieces of an item.
//   {int32_t idItem}
class SellItemPopup : public PopupUI {
  SCENE_CLASS(SellItemPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void InitUI(int32_t idItem);

  void OnClickBtnAddCount() { ChangeCount(1); }
  void OnClickBtnAddXCount() { ChangeCount(10); }
  void OnClickBtnSubtrackCount() { ChangeCount(-1); }
  void OnClickBtnSubtrackXCount() { ChangeCount(-10); }
  void OnClickBtnMax();
  void OnSlideChanged(float value);
  void OnClickBtnSellitem();
  void OnClickBtnHide() { HideNoArgument(); }

 private:
  int32_t Owned() const;
  // Multiplying as double keeps a large count from overflowing int32_t before Truncate makes the
  // product whole: 3 pieces at 250 gold give 750. The item row is read without a test, so it has
  // to be set first.
  int32_t Price() const {
    return ZU::Util::Truncate(static_cast<double>(m_SellCount) * m_ItemBase->SaleGold);
  }
  void ChangeCount(int32_t by);
  void UpdateUI();
  void UpdateSellPrice();
  void UpdateSlideBar();
  void OnSold();

  Ref<QXText> m_TextItemName, m_TextItemCount, m_TextSellCount;
  Ref<UICostLinker> m_CostLinkerSellPrice;
  Ref<QXRawImage> m_ItemImage;
  Ref<QXImage> m_ItemFrame;
  Shared<SpriteSet> m_IconFrameSpriteSet;
  Ref<QXSlider> m_Slider;
  Ref<QXImage> m_ImageSellBtn;
  Ref<SceneObject> m_GoldTransform;

  Row<Datatable::ItemBase> m_ItemBase;
  int32_t m_PossessCount = 0, m_SellCount = 0;
};

}  // namespace Tarn
