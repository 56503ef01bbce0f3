/*
 * Opens the shop from its button and keeps the badge on it up to date. CheckNoti runs when the
 * button is enabled and on each new main quest log, for which it listens from OnCreated to
 * OnDestroyed.
 */
#include "shop/ShopButtonItem.h"

#include "account/AccountDataStore.h"
#include "data/items/ShopLookup.h"
#include "engine/SceneData.h"
#include "shop/PurchasePanel.h"
#include "ui/QXButton.h"

namespace Tarn {

SCENE_DATA(ShopButtonItem, FIELDS(m_NotiObject, m_IconNotiSpriteSet),
           IN(m_NotiObject, m_NotiImages), SET(m_NotiImages, 1), OFF(m_NotiObject),
           WITH(self, QXButton), BIND(self, OnClickShopButton))

void ShopButtonItem::OnCreated() {
  AccountDataStore::instance()->mainQuestLogs.newDelegate.Add(this,
                                                              &ShopButtonItem::OnNewMainQuestLog);
}
void ShopButtonItem::OnDestroyed() {
  // The store may already be gone when the button is destroyed.
  if (const auto store = AccountDataStore::instance())
    store->mainQuestLogs.newDelegate.Remove(this, &ShopButtonItem::OnNewMainQuestLog);
}

void ShopButtonItem::CheckNoti() {
  const auto noti = Datatable::GetGoodsBoxNotification();
  // Any kind but Purple gets the red sprite; with None the old sprite stays, as the badge is
  // hidden.
  if (noti != NotiType::None)
    SetNotiImage(m_IconNotiSpriteSet->GetSprite(
        noti == NotiType::Purple ? SpriteType::IconNoti_Purple : SpriteType::IconNoti_Red));
  m_NotiObject->SetActive(noti != NotiType::None);
}
void ShopButtonItem::SetNotiImage(const Ref<Sprite>& sprite) {
  for (auto& image : m_NotiImages) image->SetSprite(sprite);
}

void ShopButtonItem::OnClickShopButton() { PurchasePanel::Show(PURCHASE_LINK::HIT); }

}  // namespace Tarn
