#pragma once
#include <functional>

#include "data/items/ShopTables.h"
#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXScrollRect.h"
#include "ui/QXText.h"

namespace Tarn {

class UICostButtonLinker;

// One line of what a good contains.
class GotchaBoxDetailListItem : public QXScrollRectItem {
  SCENE_CLASS(GotchaBoxDetailListItem, QXScrollRectItem)
 public:
  void SetItem(bool isDailyItem, int32_t idGoodsDesc, bool isFirstBonus);
  void SetGoodsItem(int32_t idGoods, int32_t count, bool isMainItem, bool isDailyItem,
                    int32_t provideType);
  void SetCount(int32_t idItem, int32_t count, bool isMainItem, bool isDailyItem, int32_t isPaid,
                int32_t provideType);

 private:
  void SetName(std::string text, bool isDailyItem, int32_t provideType);

  Ref<QXText> m_GoodNameText;
  Ref<SceneObject> m_MainItemObject;
};

// Fills a line for each part of a good, the main ones first. A bonus for the first purchase counts
// only as long as there was none.
void ListContents(Row<Datatable::Goods> goods,
                  const std::function<Ref<GotchaBoxDetailListItem>()>& makeLine);

// Shows what a good contains and costs before it is bought: {Row<Datatable::Goods>, Action<> buy}.
// The caller hides it when the purchase is through.
class GotchaBoxDetailPopup : public PopupUI {
  SCENE_CLASS(GotchaBoxDetailPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnEnabled() override;
  void OnDisabled() override;

  void UpdateData();
  void SetExtraSoulGoods();  // also costs souls of a hero
  void OnClickBtn_BuyGotchaBox();
  void OnClickBtn_Close() { HideNoArgument(); }
  void OnClickTermsButton();

 private:
  void UpdatePrice(bool isBuyable);

  Ref<QXText> m_TitleText;
  Ref<QXScrollRect> m_ScrollRect;
  Template<GotchaBoxDetailListItem> m_RewardSlotItemPrefab;
  Ref<QXRawImage> m_GoodsImage, m_CostumeGoodsImage;
  Ref<UICostButtonLinker> m_Btn_Cost;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Ref<SceneObject> m_TermsObject, m_ExtraSoulCostObj;
  Ref<QXText> m_ExtraSoulCostText, m_TextInappPrice, m_TextNotice;

  Row<Datatable::Goods> m_GoodsData;
  int32_t m_iCostIDItem = 0, m_iCostVal = 0;
  bool m_IsBuffFlag = false;  // the price is that of a hot time
  Action<> m_OnClickPurchaseAction;
};

}  // namespace Tarn
