#pragma once
#include "shell/SNSConnectItem.h"
#include "ui/PopupUI.h"

namespace Tarn {

// Which accounts are tied to the player's. Opened with `true` it reminds a guest that without one
// he loses everything with his phone.
class ConnectSNSPopup : public PopupUI {
  SCENE_CLASS(ConnectSNSPopup, PopupUI)
 public:
  void Show(const Args& values) override;
  void Hide(const Args& values) override;
  void UpdateUI();
  void OnClickBtnGuestSelction() { HideNoArgument(); }
  void OnClickBtnHide() { HideNoArgument(); }

 private:
  void InitUI();
  void Clear();
  void ConnectSNS(SNSConnectType providerType);

  Template<SNSConnectItem> m_ConnectItemPrefab;
  Ref<SceneObject> m_ConnectItemsParent;
  Ref<SceneObject> m_SelectAccountObject, m_GuestAlertObject;
  std::vector<Ref<SNSConnectItem>> m_ConnectList;
  bool m_GuestAlert = false;
};

}  // namespace Tarn
