/*
 * Fills the shop's category and sub category tabs and refreshes their badges. A tab stores its IDs
 * in SetDataEx, and UpdateNoti looks up the badge for those stored IDs anew at each call. The
 * groups append tabs, give each its index and touch handler, and pass a badge refresh on to all of
 * them.
 */
#include "shop/PurchaseTabs.h"

#include "data/items/ShopLookup.h"
#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "shop/GoodsPurchase.h"

namespace Tarn {

SCENE_DATA(PurchaseTabItem, FIELDS(m_IconRawImage, m_ImageNoti, m_IconNotiSpriteSet),
           SET(m_NormalObject, nullptr))
SCENE_DATA(PurchaseSubTabItem, FIELDS(m_ImageNoti, m_IconNotiSpriteSet),
           SET(m_NormalObject, nullptr))
SCENE_DATA(PurchaseTabButtonGroup, SET(m_TabItems, 0), WITH(self, RowLayout))
SCENE_DATA(PurchaseSubTabButtonGroup, SET(m_TabItems, 0))

void PurchaseTabItem::SetDataEx(int32_t id, const std::string& icon, const std::string& title) {
  idPurchaseCategory = id;
  m_TitleText->SetText(title);
  m_IconRawImage->AsyncLoadTexture(icon);
  // Reads idPurchaseCategory, so it has to follow the assignment above; run earlier, it would show
  // the badge of the ID the tab held before.
  UpdateNoti();
}
void PurchaseTabItem::UpdateNoti() {
  GoodsPurchase::ShowNoti(m_ImageNoti, m_IconNotiSpriteSet,
                          Datatable::GetPurchaseCategoryNoti(idPurchaseCategory));
}

void PurchaseSubTabItem::SetDataEx(int32_t idSubCategory) {
  // The ID needs a row in the table, as the row is read straight away. It also supplies the
  // category ID, which the badge lookup takes together with the sub category.
  const auto row = Datatable::dtPurchaseSubCategory[idSubCategory];
  m_IdPurchaseCategory = row->CategoryID;
  m_IdPurchaseSubCategory = idSubCategory;
  m_TitleText->SetText(row->Name());
  UpdateNoti();
}
void PurchaseSubTabItem::UpdateNoti() {
  GoodsPurchase::ShowNoti(
      m_ImageNoti, m_IconNotiSpriteSet,
      Datatable::GetPurchaseSubCategoryNoti(m_IdPurchaseCategory, m_IdPurchaseSubCategory));
}

void PurchaseTabButtonGroup::AddPurchaseTabItem(const Ref<PurchaseTabItem>& item,
                                                Row<Datatable::PurchaseCategory> row) {
  m_TabItems.push_back(item);
  item->SetDataEx(row->ID, row->Icon, row->Name());
  // The tab is already in the list, so buttonCount() - 1 is its own index: the third tab added
  // gets 2.
  item->SetData({this, &PurchaseTabButtonGroup::OnTouchTabButton}, buttonCount() - 1,
                m_NormalColorType, m_SelectColorType, m_DisableColorType);
}
void PurchaseTabButtonGroup::UpdateTapNoti() {
  // The list holds tabs by their base type, hence the cast; a tab of another type is passed over.
  for (auto& tab : m_TabItems)
    if (auto item = tab.As<PurchaseTabItem>()) item->UpdateNoti();
}

void PurchaseSubTabButtonGroup::AddTabItem(const Ref<PurchaseSubTabItem>& item) {
  m_TabItems.push_back(item);
  // Sets only the handler, index and colors. The caller has to run SetDataEx on the item itself,
  // whereas AddPurchaseTabItem does that for category tabs.
  item->SetData({this, &PurchaseSubTabButtonGroup::OnTouchTabButton}, buttonCount() - 1,
                m_NormalColorType, m_SelectColorType, m_DisableColorType);
}
void PurchaseSubTabButtonGroup::UpdateTapNoti() {
  for (auto& tab : m_TabItems)
    if (auto item = tab.As<PurchaseSubTabItem>()) item->UpdateNoti();
}
// The tabs were made anew, so each gets its look.
void PurchaseSubTabButtonGroup::UpdateSelectTabButtonUI(int32_t index) {
  // Every tab is set, not just the old and new selection. With three tabs, index 1 gives Normal,
  // Select, Normal; an index outside the list, such as -1, leaves them all Normal.
  m_SelectIndex = index;
  for (int32_t i = 0; i < buttonCount(); ++i)
    SetIndexTabState(i, i == index ? TabButtonState::Select : TabButtonState::Normal);
}

}  // namespace Tarn
