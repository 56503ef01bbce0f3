/*
 * Lists the account providers in rows and passes a tap on one to AccountLinks. The flag given to
 * Show decides between the reminder for guests and the plain list, and with it what a tap does.
 * Rows are taken when the popup opens and given back when it hides.
 */
#include "shell/ConnectSNSPopup.h"

#include "engine/Layout.h"
#include "engine/SceneData.h"
#include "shell/AccountLinks.h"
#include "ui/UITextSetter.h"

namespace Tarn {

SCENE_DATA(ConnectSNSPopup,
           FIELDS(m_ConnectItemPrefab, m_SelectAccountObject, m_GuestAlertObject,
                  m_ConnectItemsParent),
           IN(m_SelectAccountObject, OnClickBtnGuestSelction),
           IN(m_GuestAlertObject, OnClickBtnHide), WITH(m_ConnectItemsParent, ColumnLayout),
           LABEL(OnClickBtnHide, COMMON_OK),
           LABEL(OnClickBtnGuestSelction, POPUP_GUEST_ALERT_MESSAGE_BUTTON),
           LABEL(m_SelectAccountObject, POPUP_CONNECT_SNS_SELECT_ACCOUNT),
           LABEL(m_GuestAlertObject, POPUP_GUEST_ALERT_SIMPLE_MESSAGE_DESC),
           EXPECTED(OnClickBtnGuestSelction))

void ConnectSNSPopup::Show(const Args& values) {
  Super::Show(values);
  // Has to be set before InitUI, which already chooses by it what is visible. Without an argument
  // the plain list is shown.
  m_GuestAlert = !values.empty() && values[0].As<bool>();
  InitUI();
  CompleteShowAnimation();
}

void ConnectSNSPopup::InitUI() {
  // If the popup is shown twice without hiding, the old rows must go back first, since the list is
  // overwritten next.
  Clear();
  m_ConnectList = SNSConnectItem::MakeRows(m_ConnectItemPrefab, m_ConnectItemsParent,
                                           {this, &ConnectSNSPopup::ConnectSNS});
  UpdateUI();
}

// Also runs after an account was linked, so that the rows show the new state.
void ConnectSNSPopup::UpdateUI() {
  for (const auto& row : m_ConnectList) row->UpdateUI();
  m_SelectAccountObject->SetActive(!m_GuestAlert);
  m_GuestAlertObject->SetActive(m_GuestAlert);
}

void ConnectSNSPopup::ConnectSNS(SNSConnectType providerType) {
  // On the title screen nobody is logged in whose account could be linked.
  if (m_GuestAlert)
    AccountLinks::ConnectSNS(providerType, {this, &ConnectSNSPopup::UpdateUI});
  else
    AccountLinks::ShowIfConnected(providerType);
}

void ConnectSNSPopup::Hide(const Args& values) {
  Clear();
  CompleteHideAnimation();
}

// Runs before the first rows are made as well, so the list may be empty.
void ConnectSNSPopup::Clear() { SNSConnectItem::ReturnRows(m_ConnectList); }

}  // namespace Tarn
