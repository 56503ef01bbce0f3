#pragma once
#include <string>

#include "engine/SceneObject.h"
#include "framework/Names.h"

namespace Tarn {

// Everything between the touch on the title screen and the lobby: the login at both servers, the
// account, and what has to be settled at every login. Asks how to log in when nothing is stored.
class LoginManager : public Component {
  SCENE_CLASS(LoginManager, Component)
 public:
  static constexpr int kSceneOrder = -100;
  static Ref<LoginManager> Inst();

  static inline bool isLogined = false;          // from its end until the next login or restart
  static inline bool isLoginProcessing = false;  // until it has succeeded or failed

  // Runs one of the actions, once the player has read what went wrong. tokenVerifyFail: try again
  // at once.
  static void Login(Action<> loginSuccess, Action<> loginFail, Action<> tokenVerifyFail);

  void LoginSelectPopupEnable(bool enable);
  void GoogleBtnEnable(bool enable);
  void AppleBtnEnable(bool enable);
  void OnClickGuest();
  void OnClickTuvo();
  void OnClickGoogle();

  void OnCreated() override;

 private:
  using LoginFlow = void (*)(Action<const std::string&> blockUserCB, Action<> loginSuccess,
                             Action<const std::string&> loginFail);
  void Begin(LoginFlow flow);  // asks before a guest's account would be lost
  void Run(LoginFlow flow);
  void LoginSubProcess();
  void TakeMasterLevelUpTreasureChest();
  void UpdateSeasons();
  void LoginSuccess();
  void LoginFail(const std::string& error);
  void ShowMaintenance();

  Ref<SceneObject> m_LoginSelectPopup, m_Googlebtn, m_Applebtn;
  Action<> m_Success, m_Fail, m_TokenVerifyFail;
};

}  // namespace Tarn
