#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/types/AppTypes.h"
#include "engine/Delegate.h"
#include "engine/OrderedMap.h"
#include "net/MaintenanceData.h"
#include "platform/StoreBilling.h"
#include "records/NetElement.h"

// The platform's server: it logs the player in, ties accounts of other kinds to the player's, says
// whether this version may still play, checks what was paid for, and sends notices.
//
// There is no second try here: without a connection the result is "NETWORK_ERROR" at once.
namespace Tarn::RellPlatformHandler {

using ResultCB = Action<const std::string& /*error*/>;      // empty for success
using BlockUserCB = Action<const std::string& /*notice*/>;  // the account is blocked

void setURL(const std::string& url);
std::string GetGameVersion();  // as this server wants it

// ----- logging in; fills the login data -----
void doRellLogin_guest(BlockUserCB blockUserCB, ResultCB resultCB);
void doRellLogin_google(BlockUserCB blockUserCB, ResultCB resultCB);  // signed in on the phone
void doRellLogin_tuvo(BlockUserCB blockUserCB, ResultCB resultCB);    // with the stored token
void doRellLogin_tuvo_state_code(const std::string& state, const std::string& code,
                                 BlockUserCB blockUserCB, ResultCB resultCB);

// The page of the web login.
void doRellLogin_tuvo_authorizationUri(
    Action<const std::string& /*error*/, const std::string& /*tuvo_url*/,
           const std::string& /*tuvo_state*/>
        resultCB);

void doCheckVersion(ResultCB resultCB);
void doRellSetAlarm(int32_t alarm, int32_t alarmNight, ResultCB resultCB);

// ----- accounts of other kinds -----
struct LinkAccountInfo {
  int64_t LinkID = 0;  // the account that it is tied to
  bool Blocked = false;

  bool isExist() const { return LinkID > 0; }
};
void doGetLink(RellLoginType loginType, const std::string& platformPlayerID,
               Action<const std::string& /*error*/, const LinkAccountInfo& /*LinkedID*/> resultCB);

struct QueryIDData {  // who logged in on the web page
  std::string access_token, refresh_token, idTuvo;
};
void doQueryID(const std::string& state, const std::string& code,
               Action<const std::string& /*error*/, const QueryIDData& /*QueryData*/> resultCB);

void doSetLink_Google(const std::string& authCode, const std::string& email, ResultCB resultCB);
void doSetLink_Tuvo(const std::string& access_token, const std::string& idTuvo, ResultCB resultCB);

// ----- notices -----
inline std::optional<ZU::MaintenanceData> Maintenance;  // for the rest of the run

struct NoticeData : ZU::NetElement {
  ZU_RECORD(NoticeData)
  int32_t order = 0;
  std::string title, body, url;
  int32_t index = 0;  // in the server's list
};
// By language code; those for all others under "default".
inline Engine::OrderedMap<std::string, std::vector<Rec<NoticeData>>> NoticeList;

// ----- what was paid for; Purchases has the whole way -----
struct RellPurchase {
  ZU_RECORD(RellPurchase)
  std::string type, idProduct;
  std::string bypassInfo;  // by which the game server knows it
  std::string idTransaction;
};
// Checked by this server and not finished. It keeps them between runs: doIapList asks for them.
inline std::vector<Rec<RellPurchase>> RellPurchaseList;
void doIapList(ResultCB cb);

// Buys at the store and has it checked.
void DoIapPurchase(const std::string& productID, Action<Rec<RellPurchase>> SucCB, ResultCB FailCB);
// Has a store purchase checked, and consumes it once this server has it on record. Without a
// connection the player is asked to try again, for as long as it takes.
void RellIapPurchase(const Platform::StorePurchase& purchase, Action<Rec<RellPurchase>> sucessCB,
                     ResultCB errorCB);
// The goods are delivered.
void DoIapFinish(const Rec<RellPurchase>& purchase);

// Errors that another try doesn't help.
inline constexpr const char* kInvalidReceipt = "Error: Invalid Receipt";
inline constexpr const char* kServerError = "Error: Server Error";
bool IsRellIapError(const std::string& errorMsg);

}  // namespace Tarn::RellPlatformHandler
