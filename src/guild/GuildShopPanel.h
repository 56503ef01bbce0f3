/*
 * Declares the guild shop as a panel with its list items and a popup for buying. Only the key of
 * the goods travels between them, with an action for the way back, and each looks up the table row
 * when it needs it.
 */
#pragma once
#include <vector>

#include "shop/RewardItemSlotItem.h"
#include "ui/Panel.h"
#include "ui/PopupUI.h"
#include "ui/QXScrollRect.h"
#include "ui/TimeTextLinker.h"
#include "ui/UICostButtonLinker.h"

namespace Tarn {

class GuildShopListItem : public QXScrollRectItem {
  SCENE_CLASS(GuildShopListItem, QXScrollRectItem)
 public:
  void SetData(int32_t idGuildShop, Action<int32_t> clickItemAction);
  // Reads the stock again for the key given to SetData, so it can be called after a purchase
  // without setting the data anew.
  void UpdateUI();
  void OnClickItem();

 private:
  Ref<QXText> m_NameText, m_CountText;
  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<UICostButtonLinker> m_Cost;
  Ref<SceneObject> m_SoldOutObject;
  int32_t m_IdGuildShop = 0;
  Action<int32_t> m_ClickItemAction;
};

// Buys one piece or all that are left. Opened with the key of the goods and an action for the end.
class GuildShopBuyItemPopup : public PopupUI {
  SCENE_CLASS(GuildShopBuyItemPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void OnClickBtnBuy() { Buy(1); }
  void OnClickBtnBuyAll() { Buy(m_Remaining); }
  void OnClickBtnClose() { HideNoArgument(); }

 private:
  void UpdateUI();
  void Buy(int32_t count);
  void ShowGetRewardAction();

  Ref<RewardItemSlotItem> m_ItemSlot;
  Ref<QXText> m_NameText, m_RemainText;
  Ref<UICostButtonLinker> m_BuyCost, m_BuyAllCost;
  // These two are opened by name, unlike the templates that the panel holds.
  std::string m_RewardResultPopupPrefab = "RewardResultPopup";
  std::string m_RewardResultListPopupPrefab = "RewardResultListPopup";
  int32_t m_IdGuildShop = 0;
  int32_t m_Remaining = 0;  // as shown; there may be new goods since
  Action<> m_UpdateAction;
};

// Goods for members, a few a season.
class GuildShopPanel : public Panel {
  SCENE_CLASS(GuildShopPanel, Panel)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  // Builds the list anew, as a change of season needs. UpdateShopItemList redraws only the items
  // already there, which is enough after a purchase.
  void UpdateUI();
  void OpenGuildShopBuyPopup(int32_t idGuildShop);
  void UpdateShopItemList();

 private:
  void AskForGoods();

  Ref<QXScrollRect> m_ScrollRect;
  Template<GuildShopListItem> m_GuildShopListItemPrefab;
  Template<GuildShopBuyItemPopup> m_GuildShopBuyItemPopupPrefab;
  Ref<TimeTextLinker> m_SeasonTime;
  // The items made by the last UpdateUI, in the order of the table, kept so that they can be
  // redrawn.
  std::vector<Ref<GuildShopListItem>> m_ShopItemList;
};

}  // namespace Tarn
