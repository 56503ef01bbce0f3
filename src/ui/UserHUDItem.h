#pragma once
#include <string>

#include "engine/Component.h"
#include "framework/Names.h"
#include "ui/PlayerDataCallbackLinker.h"
#include "ui/QXButton.h"

namespace Tarn {

// Shows the player's PvP grade; a rank below 1 is none.
struct PvpGradeBadge {
  virtual void SetData(int32_t grade, int32_t rank) = 0;

 protected:
  ~PvpGradeBadge() = default;
};

// The player card of the top bar.
class UserHUDItem : public Component {
  SCENE_CLASS(UserHUDItem, Component)
 public:
  void UpdatePvpLogNoti();
  void DisableNickNameButton();
  void OnClickNickNameButton();
  void OnClickBtnMyGrade();
  void ShowGuestAlertPopup();

  void OnEnabled() override;
  void OnDisabled() override;
  void OnFirstFrame() override;

 private:
  // A PvpGradeBadge; scenes name its class: "m_MyPvpGradeItem": "PvpGradeItem".
  Ref<Component> m_MyPvpGradeItem;
  // Templates of screens that are made above this one.
  std::string m_NickNamePopupPrefab = "NickNamePopup", m_GuestAlertPopupPrefab = "ConnectSNSPopup";
  Ref<SceneObject> m_ObjectPvpNoti;  // revenge can be taken
  Ref<QXButton> m_NickNameButton;
  Ref<PlayerDataCallbackLinker> m_Name, m_Level;
};

}  // namespace Tarn
