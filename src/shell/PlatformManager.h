#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/types/AppTypes.h"
#include "engine/Assets.h"
#include "framework/Singleton.h"
#include "platform/AccountSignIn.h"
#include "shell/ShellTypes.h"

namespace Platform {
struct LocalNotification;
}

namespace Tarn {

// The game's door to the phone: the player's account on it, the push token, what it shows while the
// game is away, and the connection to the store.
class PlatformManager : public Singleton<PlatformManager> {
  SCENE_CLASS(PlatformManager, Singleton<PlatformManager>)
 public:
  static Ref<PlatformManager> Inst() { return Instance(); }
  static constexpr const char* pluginClass = "com.morvell.plugin.Common";
  static constexpr const char* ConnectCountry = "none";
  static std::string GetPlatform() { return "android"; }
  // The player's country by the phone's settings; empty when it can't be told.
  std::string GetCountryCode() const;

  // ----- accounts of other kinds that can be tied to the player's, and those that are -----
  const std::vector<SNSConnectType> Provider{SNSConnectType::GOOGLE, SNSConnectType::TUVO};
  std::vector<SNSConnectType> ConnectedProvider() const;  // by the login data
  bool IsConnected(SNSConnectType providerType) const;

  // ----- the account on the phone -----
  // Without asking the player, if that is possible.
  void MobileLogin(Action<bool> resultCB);
  // The player chooses the account.
  void Authenticate_AccountLink(Action<bool> resultCB);
  void SignOut(Action<> complete);
  bool isSignedIn() const { return m_Account.has_value(); }
  bool IsServiceable() const;
  // These need a signed-in account.
  const std::string& GetEmail() const { return m_Account.value().email; }
  const std::string& GetServerAuthCode() const { return m_Account.value().serverAuthCode; }
  const std::string& GetID() const { return m_Account.value().id; }
  std::string ProfileUrl() const { return m_Account ? m_Account->photoUrl : ""; }
  Ref<Texture> ProfileTexture;  // none: the player has no picture
  bool IsGuestAccount() const;  // the game's own login, without any other account

  const std::string& GetPushToken() const { return m_PushToken; }  // empty until there is one
  void LoadToken(Action<const std::string&> tokenCB = {});

  // ----- notifications of the phone, while the game is in the background -----
  void RegisterLocalPushs();
  void RegisterLocalPush(SETTING_PUSH idPush);
  void RegisterPublicLocalPushs();  // dated ones, for everybody
  void RegisterDormantUserPush();   // for players who stay away
  void UnRegisterDormantUserPush();
  void RegisterLocalPushCustom(int32_t noticeId, const std::string& title, const std::string& desc,
                               float seconds);
  void UnRegisterLocalPush(int32_t idPush);
  void UnRegisterLocalPushALL();

  // ----- the store -----
  void ConnectMarket(Action<bool> resultAction);  // input is blocked until it has answered
  bool IsIAPInit() const;
  std::string GetInappDisplayPrice(int32_t idGoods) const;
  void BlockByCairn(bool val);

  void OnFirstFrame() override;
  void OnPause(bool paused) override;

 private:
  void Authenticate(Action<bool> resultCB);

  std::optional<Platform::DeviceAccount> m_Account;
  std::string m_PushToken;
};

}  // namespace Tarn
