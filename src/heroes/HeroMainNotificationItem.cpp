/*
 * Shows a badge on the main screen's hero button and opens the hero panel on a click. The account
 * store decides which badge is due; it is asked on the first frame and after each user update.
 */
#include "heroes/HeroMainNotificationItem.h"

#include "account/AccountDataStore.h"
#include "engine/SceneData.h"
#include "server/TarnHandler.h"
#include "ui/PanelManager.h"
#include "ui/QXButton.h"

namespace Tarn {

SCENE_DATA(HeroMainNotificationItem, FIELDS(m_NotiImage, m_IconNotiSpriteSet), OFF(m_NotiImage),
           WITH(self, QXButton), BIND(self, OnClickHeroButton))

void HeroMainNotificationItem::OnFirstFrame() {
  TarnHandler::updateUserDelegate.Add(this, &HeroMainNotificationItem::UpdateControls);
  // The delegate reports only later changes, so the first state is fetched here.
  UpdateControls({});
}

void HeroMainNotificationItem::UpdateControls(UserDataFlag) {
  const HeroMainNotiType type = AccountDataStore::instance()->CheckHeroMainNotification();
  m_NotiImage->object()->SetActive(type != HeroMainNotiType::None);
  // Any type other than None and Main gets the equipment sprite.
  if (type != HeroMainNotiType::None)
    m_NotiImage->SetSprite(m_IconNotiSpriteSet->GetSprite(type == HeroMainNotiType::Main
                                                              ? SpriteType::IconNoti_MainEvo
                                                              : SpriteType::IconNoti_MainEquip));
}

void HeroMainNotificationItem::OnClickHeroButton() {
  PanelManager::inst()->PushPanel(PanelType::DetailHero);
}

}  // namespace Tarn
