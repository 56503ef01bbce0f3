// The events of start and login.
#include "framework/Json.h"
#include "records/DeviceSaveManager.h"
#include "server/Events.h"
#include "server/Login.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn::TarnHandler {
namespace {

// A key that is missing leaves the earlier value as it was, so a partial list doesn't erase
// addresses or the time zone.
void evtServerList(const Map& dic) {
  if (auto v = dic.find("resServerUrl"); v != dic.end()) resourceURL = ZU::Util::TextOf(v->second);
  // Null where there is no chat.
  if (auto v = dic.find("chatServerUrl"); v != dic.end())
    chatServerURL = ZU::Util::TextOf(v->second);
  if (auto v = dic.find("offset"); v != dic.end()) {
    int32_t hours;
    ZU::Util::CastScalar(hours, v->second);
    // Whole hours become milliseconds: 9 gives 32400000.
    SetTimeOffset(hours * 3600000);
  }
}

void evtSeed(const std::string& id) { resourceID = id; }

void TakeUidUser(const Map& dic) {
  if (auto v = dic.find("uidUser"); v != dic.end())
    ZU::Util::CastScalar(privateData.uidUser, v->second);
}
void evtSignup(const Map& dic) {
  // Has to come first, because SetUID below reads the id from privateData.
  TakeUidUser(dic);
  SaveAccountConfig();
  DeviceSaveManager::Inst()->SetUID(privateData.uidUser, true);
}
// Unlike a signup, this doesn't save the account's configuration, and it passes false to SetUID.
void evtLogin(const Map& dic) {
  TakeUidUser(dic);
  DeviceSaveManager::Inst()->SetUID(privateData.uidUser, false);
}

void evtCheckUserData(const Map& dic) {}
void evtSimpleUserInfo(const Map& dic) { SimpleUserData.UpdateValues(dic, true); }
void evtTime(int64_t svrTime) { SyncServerTime(svrTime); }

}  // namespace

// Init calls this on a fresh handler before the client takes it over. The names are the keys under
// which events are found, so they must match the server's exactly.
void AddStartEvents(ZU::MessageHandler& handler) {
  handler.Add("evtServerList", evtServerList);
  handler.Add("evtSeed", evtSeed);
  handler.Add("evtSignup", evtSignup);
  handler.Add("evtLogin", evtLogin);
  handler.Add("evtCheckUserData", evtCheckUserData);
  handler.Add("evtSimpleUserInfo", evtSimpleUserInfo);
  handler.Add("evtTime", evtTime);
}

}  // namespace Tarn::TarnHandler
