/*
 * Builds the requests around an account: the server list, the logins, reading or resetting the
 * user's data, and small changes such as nickname and coupon. Each function hands its command and
 * fields to Send and returns the request for the caller to follow. Both logins call
 * CreateSeqToken() before they send.
 */
#include "server/AccountRequests.h"

#include "framework/Config.h"
#include "framework/Global.h"
#include "platform/Device.h"
#include "server/Login.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {

Rec<QXRequest> doServerList() { return Send("serverList", {}, {.isGuide = true}); }

Rec<QXRequest> doLogin() {
  CreateSeqToken();
  return Send("login",
              {{"idPlayer", privateData.uidRell},
               {"idApp", Platform::Device::AppIdentifier()},
               {"did", "temp data"},
               {"playerToken", TextOrNull(privateData.RellToken)},
               {"market", "GO"},
               {"deviceName", Platform::Device::Model()},
               {"gameCode", ZU::Global::cfg().GetString("gameCode")}},
              {.isGuide = true});
}
Rec<QXRequest> doHiddenLogin() {
  CreateSeqToken();
  return Send("hiddenLogin");
}

Rec<QXRequest> doGetServerTime() {
  // The one request here that turns isClearReward off; the others leave it at its default.
  return Send("getServerTime", {}, {.isClearReward = false, .isGuide = true});
}
Rec<QXRequest> doResetAccount() { return Send("initUserData"); }
Rec<QXRequest> doGetUser() {
  return Send("getUser", {{"platform", "A"},
                          {"isGuest", privateData.ExistGuestLogin() ? 1 : 0},
                          {"local", "KR"},
                          {"version", Platform::Device::AppVersion()}});
}
Rec<QXRequest> doCheckUserData(int64_t idPlayer) {
  return Send("checkUserData", {{"idPlayer", idPlayer}}, {.isGuide = true});
}
Rec<QXRequest> doChangeNickname(const std::string& nickname) {
  return Send("userNickname", {{"nickname", nickname}});
}
Rec<QXRequest> doClaimCouponReward(const std::string& coupon) {
  return Send("claimCouponReward", {{"coupon", coupon}});
}
Rec<QXRequest> doGetSimpleUserInfo(int64_t uid) {
  // Emptied before the request leaves, so that after a failure, or while the answer is awaited,
  // nobody takes the previous user's data for this one's.
  SimpleUserData.Clear();
  return Send("getSimpleUserInfo", {{"idPlayer", uid}}, {.isGuide = true});
}

}  // namespace Tarn::TarnHandler
