#pragma once
#include <vector>

#include "data/items/ShopTables.h"
#include "engine/Template.h"
#include "ui/PopupUI.h"
#include "ui/QXGrayScaleGroup.h"
#include "ui/QXImage.h"
#include "ui/QXText.h"

namespace Tarn {

class GotchaBoxDetailListItem;
class UICostButtonLinker;

// One of the goods of an offer: what it is, what it contains, and the button that buys it.
class PurchaseCrmListItem : public Component {
  SCENE_CLASS(PurchaseCrmListItem, Component)
 public:
  void SetData(int32_t idGoods, Action<int32_t> action);
  void Clear();
  void OnClickBtnPurchase();
  bool IsEnough() const;

 private:
  Ref<QXText> m_TextName, m_TextDesc, m_TextPrice;
  Ref<SceneObject> m_ContentsParent;
  Template<GotchaBoxDetailListItem> m_ContentsItemPrefab;
  std::vector<Ref<GotchaBoxDetailListItem>> m_Contents;
  Ref<QXGrayScaleGroup> m_GrayScaleGroup;
  Ref<UICostButtonLinker> m_CostLinker;
  Action<int32_t> m_PurchaseAction;
  int32_t m_idGoods = 0;
};

// A special offer, which the player can silence until midnight: {int32_t idCrmDetail}.
class PurchaseCrmPopup : public PopupUI {
  SCENE_CLASS(PurchaseCrmPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

  void SetData(int32_t idCrmDetail);
  void PurchaseAction(int32_t idGoods);
  void OnClickBtnClose() { HideNoArgument(); }
  void OnClickBtnGotchaPercentage();
  void OnClickBtnTerms();
  void OnClickBtnNeverSeeAgain();

 private:
  void Clear();
  void MakeButtons(Row<Datatable::CRMPopupDetail> row);

  Ref<QXRawImage> m_RawImageBanner;
  Ref<SceneObject> m_BtnParent;
  Template<PurchaseCrmListItem> CrmItemPrefab;
  Ref<SceneObject> m_TermsObject, m_GotchaPercentageBtn;
  std::vector<Ref<PurchaseCrmListItem>> m_CrmItemList;
};

}  // namespace Tarn
