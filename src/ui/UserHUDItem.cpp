/*
 * Runs the player's card: name, level, PvP grade and a mark for a possible revenge. While enabled
 * it listens to the PvP log and switches the mark on or off; on the first frame it fills the badge
 * and settles whether the name can still be chosen. Clicks open the nickname popup or the PvP
 * panel.
 */
#include "ui/UserHUDItem.h"

#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "engine/SceneData.h"
#include "records/PvpLog.h"
#include "records/TarnUserData.h"
#include "server/TarnHandler.h"
#include "ui/GlobalPopupManager.h"
#include "ui/InfoTooltipComponentItem.h"
#include "ui/PanelManager.h"
#include "ui/QXEffectItem.h"
#include "ui/UITextSetter.h"

namespace Tarn {

// Name and level use the same kind of linker and differ in the data field they show. Their
// maximum, remaining time and gauge are set to null, as the card shows the plain value.
SCENE_DATA(UserHUDItem,
           FIELDS(m_MyPvpGradeItem, m_NickNamePopupPrefab, m_GuestAlertPopupPrefab,
                  m_NickNameButton, m_Level),
           IN(m_NickNameButton, m_Name),
           SET(m_Name.m_DataFieldType, PlayerDataFieldType::PlayerName),
           SET(m_Level.m_DataFieldType, PlayerDataFieldType::PlayerLv),
           SET(m_Name.m_MaxText, nullptr), SET(m_Name.m_RemainTimeText, nullptr),
           SET(m_Name.m_Gauge, nullptr), SET(m_Level.m_MaxText, nullptr),
           SET(m_Level.m_RemainTimeText, nullptr), SET(m_Level.m_Gauge, nullptr),
           SET(m_MyPvpGradeItem, nullptr), BIND(m_NickNameButton, OnClickNickNameButton),
           HANDLERS(OnClickBtnMyGrade), IN(OnClickBtnMyGrade, m_ObjectPvpNoti),
           WITH(self, QXAnimationItem),
           SET(self.QXAnimationItem.m_Animator.clips,
               {{"WithoutBackButton", 0.3}, {"WithBackButton", 0.3}}),
           LABEL(OnClickBtnMyGrade, PVP_TITLE), EXPLAINED(m_Level, BaseExp),
           HEADING(m_Level.m_Text, COMMON_LV),
           EXPLAINED_AS(OnClickBtnMyGrade,
                        "Your fights with other players' heroes: ranking, rewards, defence."))

void UserHUDItem::OnEnabled() {
  auto store = AccountDataStore::instance();
  if (!store) return;
  // Paired with the Remove in OnDisabled, so a disabled card is not called. The direct call
  // afterwards shows the present state, since the delegate only reports later updates.
  store->pvpLog->updateDelegate.Add(this, &UserHUDItem::UpdatePvpLogNoti);
  UpdatePvpLogNoti();
}
void UserHUDItem::OnDisabled() {
  if (auto store = AccountDataStore::instance())
    store->pvpLog->updateDelegate.Remove(this, &UserHUDItem::UpdatePvpLogNoti);
}
void UserHUDItem::UpdatePvpLogNoti() {
  m_ObjectPvpNoti->SetActive(AccountDataStore::instance()->pvpLog->CheckRevengeNoti());
}

void UserHUDItem::OnFirstFrame() {
  auto store = AccountDataStore::instance();
  // Does nothing if the component is no PvpGradeBadge or the store is missing. The rank of -1 lies
  // below 1 and so stands for none.
  if (auto badge = m_MyPvpGradeItem.As<PvpGradeBadge>(); badge && store)
    badge->SetData(store->user->pvpHeroGrade(), -1);
  if (PlayerDataStore::PlayerData.IsNicknameInited()) DisableNickNameButton();
}

void UserHUDItem::DisableNickNameButton() { m_NickNameButton->SetEnabled(false); }

void UserHUDItem::OnClickNickNameButton() {
  // Checked again at the click, because the name may have been set since the first frame.
  if (PlayerDataStore::PlayerData.IsNicknameInited()) return;
  // Handed to the popup as its argument. It locks the button and, if a guest login exists, follows
  // up with the guest alert.
  Action<> done = Bound(this, [this] {
    DisableNickNameButton();
    if (TarnHandler::privateData.ExistGuestLogin()) ShowGuestAlertPopup();
  });
  GlobalPopupManager::Inst()->ShowPopupByName(m_NickNamePopupPrefab, {done});
}
void UserHUDItem::ShowGuestAlertPopup() {
  GlobalPopupManager::Inst()->ShowPopupByName(m_GuestAlertPopupPrefab, {true});
}
void UserHUDItem::OnClickBtnMyGrade() { PanelManager::inst()->PushPanel(PanelType::PvpInfo); }

}  // namespace Tarn
