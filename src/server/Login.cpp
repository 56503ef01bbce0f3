/*
 * Keeps the login data in memory and in step with its file. Changes are made to privateData and
 * then written, and isUnsaved remembers a failed write until KeepAccountConfig or a later save
 * succeeds.
 */
#include "server/Login.h"

#include "data/GameTime.h"
#include "data/types/EnumNames.h"
#include "engine/MainThread.h"
#include "net/SaveFiles.h"
#include "platform/Device.h"
#include "server/TarnHandler.h"

namespace Tarn {

ZU_FIELDS(SimpleUserInfo, level, actionTime)

namespace TarnHandler {
namespace {

constexpr const char* cfgFile = "private.json";
bool isUnsaved = false;
const OnResetWorld reset([] {
  SimpleUserData.Clear();
  isUnsaved = false;
});

}  // namespace

// While a write is outstanding, memory is newer than the file, so reading is skipped; it would
// bring back the old login.
bool LoadAccountConfig() { return isUnsaved || Util::LoadJsonFile(cfgFile, privateData); }
bool IsGuestStored() {
  PrivateData stored;
  // Reads into a local record, so asking leaves the login in use untouched.
  if (!isUnsaved && !Util::LoadJsonFile(cfgFile, stored)) return false;
  return (isUnsaved ? privateData : stored).ExistGuestLogin();
}
void SaveAccountConfig() { isUnsaved = !Util::SaveJsonFile(cfgFile, privateData); }
bool KeepAccountConfig() {
  if (isUnsaved) SaveAccountConfig();
  return !isUnsaved;
}
bool LoadAccount() {
  return LoadAccountConfig() && privateData.uidUser != 0 && !privateData.passcode.empty();
}

void ClearPrivateData() {
  privateData.Clear();
  SaveAccountConfig();
}
void MakeLoginType(RellLoginType loginType) {
  privateData.rellLoginType = EnumName(loginType);
  SaveAccountConfig();
  m_IsGuest = loginType == RellLoginType::guest;
}
void ClearLoginInfo() {
  ClearPrivateData();
  m_IsGuest = false;
}
void CreateHiddenLoginToken() {
  // With 0 here LoadAccount stays false until an account id has been stored.
  privateData.uidUser = 0;
  privateData.passcode = Platform::Device::UniqueId() + "-" + Util::GetLocalTimeString();
  SaveAccountConfig();
}
int64_t GetCSCode() { return privateData.GetCSCode(); }

}  // namespace TarnHandler
}  // namespace Tarn
