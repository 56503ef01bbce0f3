/*
 * Interface and state of the shop panel. Other code enters through the static Show overloads, by
 * link or by category and sub category ID. The panel keeps the current category, a sub category
 * for each category, and the IDs of the goods in the list. Tabs, sub tabs, goods rows and the free
 * refill entry each have a template here. Two button groups number the tabs, so the methods deal
 * in both IDs and tab indexes.
 */
#pragma once
#include <map>
#include <vector>

#include "data/types/PurchaseTypes.h"
#include "engine/Template.h"
#include "framework/Record.h"
#include "shop/PurchaseListItem.h"
#include "ui/Panel.h"
#include "ui/QXScrollRect.h"

namespace Tarn {

class FreeRefillGoldItem;
class PurchaseRaceBoxPageHandler;
struct TarnGoodsLog;
class PurchaseSubTabButtonGroup;
class PurchaseSubTabItem;
class PurchaseTabButtonGroup;
class PurchaseTabItem;

// The shop: categories, their sub categories, and the goods of one of them.
//
//   PurchasePanel::Show(PURCHASE_LINK::GOLD);
class PurchasePanel : public Panel {
  SCENE_CLASS(PurchasePanel, Panel)
 public:
  static bool isShow();
  // Opens the shop there, or leads there when it is open.
  static void Show(PURCHASE_LINK type);
  static void Show(int32_t idCategory, int32_t idSubCategory);

  // Being const, it can't read m_CurrentSubCategory with operator[], which would add an entry for
  // a category that has none.
  int32_t CurrentSubCategory() const;  // 0: the category has none
  bool IsShowLink(PURCHASE_LINK type) const;
  void UpdateUI();
  void OnClickGoods(Ref<PurchaseListItem> row, int32_t idGoods);
  void PurchaseGotcha(int32_t idGoods);
  void RefreshMarketData();
  void OnClickFreeRefillGoldItem(Ref<FreeRefillGoldItem> item);
  void OnClickBtnGotchaPercentage();
  void OnClickTermsButton();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Show(const Args& values) override;
  void Hide(const Args& values) override;

 private:
  void Begin(Args values);
  void Init();
  int32_t TabOf(int32_t idCategory) const;  // -1: none
  // The groups number their tabs from 0 in the order they are added, so index is a position, not a
  // category ID. TabOf leads from an ID back to a position.
  void TouchTabButtonCB(int32_t index);
  void TouchSubTabButtonCB(int32_t index);
  void ShowPopupRoutine(int32_t idCategory);
  void MakeSubTabs();
  std::vector<int32_t> GoodsOfPage() const;
  void AddGoods(int32_t idGoods, float width);
  void AddFreeRefill(float width);
  void ShowNextOffer();
  void OnClickDaily(Row<Datatable::Goods> goods);
  void PurchaseDaily(Row<Datatable::Goods> goods);
  void ShowDailyReward(Row<Datatable::Goods> goods);
  void OnClickFreeTreasure(int32_t idGoods);
  void UpdateNoti();
  void Refresh(int32_t idGoods);  // what was bought or claimed
  void OnGoodsLog(int32_t idGoods, Rec<TarnGoodsLog> log);

  Template<PurchaseTabItem> m_TabItemPref;
  Template<PurchaseSubTabItem> m_SubTabItemPrefab;
  Template<PurchaseListItem> m_PurchaseItemPref;
  Template<FreeRefillGoldItem> m_FreeRefillGoldItemPrefab;
  Ref<PurchaseTabButtonGroup> m_TabButtonGroup;
  Ref<PurchaseSubTabButtonGroup> m_SubTabButtonGroup;
  Ref<QXScrollRect> m_ScrollRect, m_SubTabScroll;
  Ref<PurchaseRaceBoxPageHandler> m_PurchaseRaceBoxPageHandler;  // in place of the list
  Ref<SceneObject> m_GotchaPercentageBtn;

  int32_t m_CurrentCategory = -1;
  std::vector<int32_t> m_Goods;                     // that the list shows
  // Has its own entry for each category, so a choice made in one doesn't overwrite the choice in
  // another.
  std::map<int32_t, int32_t> m_CurrentSubCategory;  // by category
  std::map<int32_t, std::vector<int32_t>> m_SubCategoryData;
  // The panel's own references, separate from those in the button groups. The groups drop theirs
  // in OnDisabled, which leaves these as they are.
  std::vector<Ref<PurchaseTabItem>> m_TabItems;
  std::vector<Ref<PurchaseSubTabItem>> m_SubTabItems;
};

}  // namespace Tarn
