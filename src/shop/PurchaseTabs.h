/*
 * Declares the two levels of shop tabs and the groups that hold them. A tab item remembers the ID
 * it stands for and draws its badge from it, while its group gives it a position and a touch
 * handler. The groups take their tabs one at a time through the add methods and let go of them
 * when disabled.
 */
#pragma once
#include "data/items/ShopTables.h"
#include "ui/QXImage.h"
#include "ui/TabButtonGroup.h"

namespace Tarn {

// The tab of a category, with a badge for what can be had there.
class PurchaseTabItem : public TabItem {
  SCENE_CLASS(PurchaseTabItem, TabItem)
 public:
  int32_t IdPurchaseCategory() const { return idPurchaseCategory; }
  void SetDataEx(int32_t idPurchaseCategory, const std::string& icon, const std::string& title);
  // Needs SetDataEx first: until then the ID is 0, and the badge would be looked up for category
  // 0.
  void UpdateNoti();

 private:
  Ref<QXRawImage> m_IconRawImage;
  Ref<QXImage> m_ImageNoti;
  Shared<SpriteSet> m_IconNotiSpriteSet;
  int32_t idPurchaseCategory = 0;
};

class PurchaseSubTabItem : public TabItem {
  SCENE_CLASS(PurchaseSubTabItem, TabItem)
 public:
  int32_t IdPurchaseSubCategory() const { return m_IdPurchaseSubCategory; }
  void SetDataEx(int32_t idSubCategory);
  void UpdateNoti();

 private:
  Ref<QXImage> m_ImageNoti;
  Shared<SpriteSet> m_IconNotiSpriteSet;
  int32_t m_IdPurchaseCategory = 0, m_IdPurchaseSubCategory = 0;
};

// Their tabs are made by the shop, and only while it is open.
class PurchaseTabButtonGroup : public TabButtonGroup {
  SCENE_CLASS(PurchaseTabButtonGroup, TabButtonGroup)
 public:
  void AddPurchaseTabItem(const Ref<PurchaseTabItem>& item, Row<Datatable::PurchaseCategory> row);
  void UpdateTapNoti();

  // Overridden with nothing to do, as the tabs are added only later.
  void OnCreated() override {}
  void OnDisabled() override { m_TabItems.clear(); }
};

class PurchaseSubTabButtonGroup : public TabButtonGroup {
  SCENE_CLASS(PurchaseSubTabButtonGroup, TabButtonGroup)
 public:
  void AddTabItem(const Ref<PurchaseSubTabItem>& item);
  // Call before adding another set of sub tabs. Otherwise the new ones are numbered on from the
  // old: after three old tabs, the first new one would get index 3 instead of 0.
  void Clear() { m_TabItems.clear(); }
  void UpdateTapNoti();
  void UpdateSelectTabButtonUI(int32_t index) override;

  void OnCreated() override {}
  void OnDisabled() override { Clear(); }
};

}  // namespace Tarn
