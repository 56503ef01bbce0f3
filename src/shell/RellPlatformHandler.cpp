/*
 * Talks to the platform's server through one HTTP client about logins, linked accounts, notices,
 * maintenance and the records of purchases. A request is packed as a command with its param and
 * goes out through Send. The answer works in two steps: its events run first, through the evt
 * functions, which write into state, privateData or the shared lists; then the result callback
 * gets an error text, empty for success, and reads what the events left. setURL has to come before
 * the first request, as it creates the client and ties the event names to their functions.
 */
#include "shell/RellPlatformHandler.h"

#include <memory>
#include <utility>

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/types/EnumNames.h"
#include "data/types/PopupAlias.h"
#include "data/types/ServerError.h"
#include "engine/MainThread.h"
#include "framework/Config.h"
#include "framework/Fields.h"
#include "framework/Global.h"
#include "net/HTTPClient.h"
#include "platform/Device.h"
#include "records/AccountRecords.h"
#include "server/ClientHooks.h"
#include "server/Login.h"
#include "server/TarnHandler.h"
#include "shell/InappManager.h"
#include "shell/PlatformManager.h"
#include "ui/InputBlocker.h"
#include "ui/SystemBasePopupManager.h"

namespace Tarn::RellPlatformHandler {

namespace Util = ZU::Util;
using TarnHandler::privateData;

ZU_FIELDS(NoticeData, order, title, body, url)
ZU_FIELDS(RellPurchase, type, idProduct, bypassInfo, idTransaction)

namespace {

constexpr const char* kBlockOwner = "RellPlatformHandler";

// Holds one slot for a kind of answer. The functions that read a slot clear it before they send,
// so that what an earlier answer left isn't taken for a new one.
struct State {
  std::shared_ptr<ZU::HTTPClient> httpClient;
  // Kept after the login, so an evtBlock in a later answer reaches it too; the next login replaces
  // it.
  BlockUserCB m_BlockUserCB;
  // What the answer that is being read has brought.
  bool hasLogin = false;
  Rec<RellPurchase> purchase;
  std::string tuvo_url, tuvo_state;
  LinkAccountInfo LinkedID;
  QueryIDData QueryData;
};
State state;
const OnResetWorld reset([] {
  state = {};
  Maintenance.reset();
  NoticeList.clear();
  RellPurchaseList.clear();
});

std::string Config(const char* key) { return ZU::Global::cfg().GetString(key); }
// A null error becomes the empty text that the callbacks take for success.
std::string ErrorText(const Value& err) { return err.isNull() ? "" : Util::TextOf(err); }

void Send(const char* cmd, Map param, ResultCB resultCB) {
  // Before setURL there is no client; the callback then runs inside this call, before Send
  // returns.
  if (!state.httpClient) return resultCB(ServerError::NETWORK_ERROR);
  param["gameCode"] = Config("gameCode");
  const Map request{{"type", "req"}, {"cmd", cmd}, {"param", std::move(param)}};
  state.httpClient->ZUERequest(Util::JsonEncode(request),
                               [resultCB](const Value& err) { resultCB(ErrorText(err)); });
}

// ----- events; members that are needed raise an error when they are missing -----

std::string Needed(const Map& dic, const char* key) {
  const Value& value = dic.at(key);
  if (value.isNull()) throw ValueError(std::string(key) + " is null");
  return Util::TextOf(value);
}
std::string TextIn(const Map& dic, const char* key) {
  const auto found = dic.find(key);
  return found == dic.end() || found->second.isNull() ? "" : Util::TextOf(found->second);
}

// The login data also says which other accounts are tied to the player's.
void SetAccount(PrivateData data) {
  // Has to come before the assignment below, while privateData still names the old account.
  if (data.uidRell != privateData.uidRell) RellPurchaseList.clear();  // somebody else's
  privateData = std::move(data);
  TarnHandler::SaveAccountConfig();
}

// All of the answer is read before the old login data goes.
void evtRellLogin(const Map& dic) {
  PrivateData data;
  Util::CastScalar(data.uidRell, dic.at("uidRell"));
  data.rellLoginType = Needed(dic, "type");
  data.passcode = Needed(dic, "passCode");
  data.RellToken = Needed(dic, "token");
  // Other login types leave both tokens empty in the new data, so those of an earlier tuvo login
  // don't outlive it.
  if (data.rellLoginType == "tuvo") {
    data.access_token = Needed(dic, "access_token");
    data.refresh_token = Needed(dic, "refresh_token");
  }
  // What isn't mentioned is as before.
  const bool isSame = data.uidRell == privateData.uidRell;
  // With the same uidRell, a missing idGoogle keeps the old one, while an idGoogle of null clears
  // it. With another uidRell a missing one becomes empty, so links don't pass to a different
  // account.
  const auto linked = [&](const char* key, const std::string& old) {
    return isSame && !dic.contains(key) ? old : TextIn(dic, key);
  };
  data.idTuvo = linked("idTuvo", privateData.idTuvo);
  data.idGoogle = linked("idGoogle", privateData.idGoogle);
  data.idApple = linked("idApple", privateData.idApple);
  SetAccount(std::move(data));
  // Comes last: if a needed member is missing above, this stays false, and Login doesn't report
  // success for an answer that couldn't be read.
  state.hasLogin = true;
}

void evtAuthorizationUri(const Map& dic) {
  state.tuvo_url = Needed(dic, "uri");
  state.tuvo_state = Needed(dic, "state");
}
void evtQueryId(const Map& dic) {
  state.QueryData = {TextIn(dic, "access_token"), TextIn(dic, "refresh_token"),
                     TextIn(dic, "idTuvo")};
}
void evtGetLink(const Map& dic) {
  if (auto id = dic.find("uidRell"); id != dic.end() && !id->second.isNull())
    Util::CastScalar(state.LinkedID.LinkID, id->second);
  if (auto block = dic.find("block"); block != dic.end() && !block->second.isNull())
    Util::CastScalar(state.LinkedID.Blocked, block->second);
}
void evtAlarm(const Map& dic) { AccountDataStore::instance()->rell->UpdateValues(dic, false); }
void evtBlock(const Map& dic) { state.m_BlockUserCB(Needed(dic, "body")); }

void evtMaintenance(const Map& dic) {
  // Set before the body is read, so that maintenance counts even when the body is no map.
  Maintenance.emplace();
  if (Value body = Util::JsonDecode(TextIn(dic, "body")); body.isMap())
    Maintenance->body = std::move(body.AsMap());
}

// Each notice is a text of its own: languages and what the notice says in them.
void evtNoticeList(const Map& dic) {
  NoticeList.clear();
  int32_t index = 0;
  for (const Value& text : dic.at("list").AsList()) {
    Guard("evtNoticeList", [&] {
      const Value languages = Util::JsonDecode(text.AsText());
      for (const auto& [language, fields] : languages.AsMap()) {
        auto notice = Rec<NoticeData>::New();
        Util::GetFields(*notice, fields);
        notice->index = index;
        NoticeList[language].push_back(notice);
      }
    });
    // Stands outside Guard, so a text that can't be read still uses up its number: of three texts
    // with a broken second one, the others get 0 and 2.
    ++index;
  }
}

// Takes out one entry and returns at once, as erase makes the iterator invalid. An unknown
// bypassInfo changes nothing, which matters when evtIapFinish names a record that DoIapFinish has
// already removed.
void RemovePurchase(const std::string& bypassInfo) {
  for (auto it = RellPurchaseList.begin(); it != RellPurchaseList.end(); ++it)
    if ((*it)->bypassInfo == bypassInfo) return void(RellPurchaseList.erase(it));
}

void evtIapPurchase(const Map& dic) {
  auto purchase = Rec<RellPurchase>::New();
  Util::GetFields(*purchase, dic);
  // The list keeps the record until it is finished, for a later try; state.purchase hands it to
  // the callback of the request under way.
  RellPurchaseList.push_back(purchase);
  state.purchase = purchase;
}
void evtIapFinish(const Map& dic) { RemovePurchase(Needed(dic, "bypassInfo")); }
void evtIapList(const Map& dic) {
  // Replaces the whole list. The cast is done before the assignment, so an answer that can't be
  // read leaves the old list.
  RellPurchaseList = Util::CastValue<std::vector<Rec<RellPurchase>>>(dic.at("list"));
}

// ----- logging in -----

Value StoredID() { return privateData.uidRell > 0 ? Value(privateData.uidRell) : Value(); }

void Login(RellLoginType type, const Map& given, BlockUserCB blockUserCB, ResultCB resultCB) {
  // Both are set before Send, since the events of the answer use them before the callback runs.
  state.m_BlockUserCB = std::move(blockUserCB);
  state.hasLogin = false;
  Map param{{"type", EnumName(type)},
            {"uidRell", nullptr},
            {"version", GetGameVersion()},
            {"passCode", nullptr},
            {"token", nullptr},
            {"email", nullptr},
            {"local", PlatformManager::Inst()->GetCountryCode()},
            {"platform", PlatformManager::GetPlatform()},
            {"state", nullptr},
            {"access_token", nullptr},
            {"idTuvo", nullptr},
            {"code", nullptr}};
  // The map above holds null for members that a login type doesn't use, and given overwrites its
  // own. A guest login replaces uidRell and passCode and leaves token null.
  for (const auto& [name, value] : given) param[name] = value;
  Send("rellLogin", std::move(param), Free([resultCB](const std::string& error) {
         // Without a login that could be read there is nothing to go on with.
         const bool isUnread = error.empty() && !state.hasLogin && !Maintenance;
         resultCB(isUnread ? ServerError::NETWORK_ERROR : error);
       }));
}

// ----- purchases -----

void SetBlock() {
  // Goes in pairs with ReleaseBlock, under the same owner name; a way out that skips the release
  // leaves the input blocked.
  ClientHooks::Connecting(true, true);
  InputBlocker::SetBlock(kBlockOwner);
}
void ReleaseBlock() {
  ClientHooks::Connecting(false, false);
  InputBlocker::ResetBlock(kBlockOwner);
}

// The popup holds retryCB and with it the callbacks of the purchase. If it goes away unpressed,
// they go too, and that ends a wait in WhileHeld.
void DisplayRetryPopup(const std::string& error, Action<> retryCB) {
  SuperOverlayPopupManager::Inst()
      ->ShowOneButtonPopup(Util::StringFormat(
          "error : {0} \n{1}", error, Datatable::GetUIText(UITextEnum::COMMON_NETWORK_FAIL)))
      ->SetClickButtonAction(std::move(retryCB))
      ->SetAlias(PopupAlias::SuperOverlayNetworkPopup);
}

}  // namespace

void setURL(const std::string& url) {
  ZU::MessageHandler handler;
  handler.Add("evtRellLogin", evtRellLogin);
  handler.Add("evtAuthorizationUri", evtAuthorizationUri);
  handler.Add("evtQueryId", evtQueryId);
  handler.Add("evtGetLink", evtGetLink);
  handler.Add("evtAlarm", evtAlarm);
  handler.Add("evtBlock", evtBlock);
  handler.Add("evtMaintenance", evtMaintenance);
  handler.Add("evtNoticeList", evtNoticeList);
  handler.Add("evtIapPurchase", evtIapPurchase);
  handler.Add("evtIapFinish", evtIapFinish);
  handler.Add("evtIapList", evtIapList);
  state.httpClient = std::make_shared<ZU::HTTPClient>(std::move(handler), url);
  state.httpClient->SetUseCustomTimeout(true);
}

std::string GetGameVersion() { return "a" + Platform::Device::AppVersion(); }

void doRellLogin_guest(BlockUserCB blockUserCB, ResultCB resultCB) {
  // Data of another login type is wiped first, so its uidRell and passcode aren't sent as a
  // guest's. A stored guest sends its own again.
  if (privateData.rellLoginType != EnumName(RellLoginType::guest)) privateData.Clear();
  Login(RellLoginType::guest, {{"uidRell", StoredID()}, {"passCode", privateData.passcode}},
        std::move(blockUserCB), std::move(resultCB));
}
void doRellLogin_google(BlockUserCB blockUserCB, ResultCB resultCB) {
  const auto platform = PlatformManager::Inst();
  // The token here is the phone's push token, not a credential. uidRell and passCode stay null, so
  // the account is named by email and code.
  Login(RellLoginType::google,
        {{"token", Map{{"type", "fcm"}, {"value", platform->GetPushToken()}}},
         {"email", platform->GetEmail()},
         {"code", platform->GetServerAuthCode()}},
        std::move(blockUserCB), std::move(resultCB));
}
void doRellLogin_tuvo(BlockUserCB blockUserCB, ResultCB resultCB) {
  Login(RellLoginType::tuvo,
        {{"uidRell", StoredID()},
         {"passCode", privateData.passcode},
         {"access_token", privateData.access_token},
         {"idTuvo", privateData.idTuvo}},
        std::move(blockUserCB), std::move(resultCB));
}
void doRellLogin_tuvo_state_code(const std::string& state, const std::string& code,
                                 BlockUserCB blockUserCB, ResultCB resultCB) {
  // The parameter hides the file's own state in this function.
  Login(RellLoginType::tuvo,
        {{"uidRell", StoredID()},
         {"passCode", privateData.passcode},
         {"state", state},
         {"code", code}},
        std::move(blockUserCB), std::move(resultCB));
}

void doRellLogin_tuvo_authorizationUri(
    Action<const std::string&, const std::string&, const std::string&> resultCB) {
  state.tuvo_state = state.tuvo_url = "";
  Send("authorizationUri", {{"type", "tuvo"}}, Free([resultCB](const std::string& error) {
         resultCB(error, state.tuvo_url, state.tuvo_state);
       }));
}
void doCheckVersion(ResultCB resultCB) {
  Send("checkVersion", {{"version", GetGameVersion()}}, std::move(resultCB));
}
void doRellSetAlarm(int32_t alarm, int32_t alarmNight, ResultCB resultCB) {
  Send("setAlarm", {{"uidRell", privateData.uidRell}, {"alarm", alarm}, {"alarmNight", alarmNight}},
       std::move(resultCB));
}

// ----- accounts of other kinds -----

void doGetLink(RellLoginType loginType, const std::string& platformPlayerID,
               Action<const std::string&, const LinkAccountInfo&> resultCB) {
  state.LinkedID = {};
  Map param{{"type", EnumName(loginType)},
            {"idGoogle", nullptr},
            {"idApple", nullptr},
            {"idTuvo", nullptr}};
  // The id goes under the member of its own type and the others stay null.
  if (loginType == RellLoginType::google) param["idGoogle"] = platformPlayerID;
  if (loginType == RellLoginType::apple) param["idApple"] = platformPlayerID;
  if (loginType == RellLoginType::tuvo) param["idTuvo"] = platformPlayerID;
  Send("getLink", std::move(param),
       Free([resultCB](const std::string& error) { resultCB(error, state.LinkedID); }));
}
void doQueryID(const std::string& pageState, const std::string& code,
               Action<const std::string&, const QueryIDData&> resultCB) {
  state.QueryData = {};
  Send("queryId", {{"type", "tuvo"}, {"state", pageState}, {"code", code}},
       Free([resultCB](const std::string& error) { resultCB(error, state.QueryData); }));
}
void doSetLink_Google(const std::string& authCode, const std::string& email, ResultCB resultCB) {
  Send("setLink",
       {{"type", "google"},
        {"uidRell", privateData.uidRell},
        {"passCode", privateData.passcode},
        {"email", email},
        {"access_token", nullptr},
        {"idTuvo", nullptr},
        {"code", authCode}},
       std::move(resultCB));
}
void doSetLink_Tuvo(const std::string& access_token, const std::string& idTuvo, ResultCB resultCB) {
  Send("setLink",
       {{"type", "tuvo"},
        {"uidRell", privateData.uidRell},
        {"passCode", privateData.passcode},
        {"email", nullptr},
        {"access_token", access_token},
        {"idTuvo", idTuvo},
        {"code", nullptr}},
       std::move(resultCB));
}

// ----- purchases -----

bool IsRellIapError(const std::string& errorMsg) {
  // These two errors end the purchase. Others, such as a lost connection, lead to the retry popup
  // in RellIapPurchase.
  return errorMsg == kInvalidReceipt || errorMsg == kServerError;
}

void doIapList(ResultCB cb) { Send("iapList", {{"uidRell", privateData.uidRell}}, std::move(cb)); }

void DoIapPurchase(const std::string& productID, Action<Rec<RellPurchase>> SucCB, ResultCB FailCB) {
  SetBlock();
  InappManager::Instance()->Purchase(
      productID, Free([=](const std::optional<Platform::StorePurchase>& purchase) {
        // Lifted before the outcome is looked at, so the block ends after a failure too;
        // RellIapPurchase sets its own for the second request.
        ReleaseBlock();
        if (!purchase)
          return FailCB(Util::StringFormat("DoIapPurchase() : {0} failed ", productID));
        RellIapPurchase(*purchase, SucCB, FailCB);
      }));
}

void RellIapPurchase(const Platform::StorePurchase& purchase, Action<Rec<RellPurchase>> sucessCB,
                     ResultCB errorCB) {
  SetBlock();
  state.purchase = nullptr;
  Send("iapPurchase",
       {{"type", EnumName(BlilingType::google)},
        {"uidRell", privateData.uidRell},
        {"info", Map{{"currency", InappManager::Instance()->GetInappCurrency(purchase.productId)},
                     {"price", 0.0},
                     {"title", nullptr},
                     {"country", PlatformManager::ConnectCountry}}},
        {"receipt", purchase.json},
        {"signature", purchase.signature},
        {"billingCode", Config("billingCode")}},
       Free([=](std::string error) {
         ReleaseBlock();
         const auto record = std::exchange(state.purchase, nullptr);
         if (error.empty() && record) {
           InappManager::Instance()->PurchaseComplete(purchase);
           return sucessCB(record);
         }
         // Nothing would prove the purchase if it were consumed now.
         if (error.empty()) error = kServerError;
         // Neither callback runs while the popup is up. Its button sends the same purchase through
         // this function again, until a record or one of the two final errors comes.
         if (!IsRellIapError(error))
           return DisplayRetryPopup(error,
                                    Free([=] { RellIapPurchase(purchase, sucessCB, errorCB); }));
         SuperOverlayPopupManager::Inst()->ShowOneButtonPopup(error);
         errorCB(error);
       }));
}

// Pass a copy of the record, not an element of RellPurchaseList: the first line erases that
// element and the second still reads the record.
void DoIapFinish(const Rec<RellPurchase>& purchase) {
  // Removed before the server is asked, so the next Purchase of this product doesn't take the
  // record for undelivered, even if the request fails. Should the platform list it again at the
  // next start, the game server's ALREADY_PROCESSED_RECEIPT leads back here.
  RemovePurchase(purchase->bypassInfo);
  Send("iapFinish", {{"uidRell", privateData.uidRell}, {"bypassInfo", purchase->bypassInfo}}, {});
}

}  // namespace Tarn::RellPlatformHandler
