/*
 * Turns calls about guilds into named commands with a parameter map and returns the request, so
 * that the caller can attach what follows the answer. Commands go out through SendOwn, which adds
 * the id of the guild held in AccountDataStore, or through Send, where a gid, if the command has
 * one, comes from the caller. The silent refresh alone takes SilentRequest. The own id is read
 * while the request is being built, so the account's guild data has to be in place before a
 * command that uses SendOwn.
 */
#include "server/GuildRequests.h"

#include "account/AccountDataStore.h"
#include "records/DeviceSaveManager.h"
#include "records/GuildData.h"
#include "server/Events.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {
namespace {

// To the own guild, with further parameters.
Rec<QXRequest> SendOwn(const char* cmd, const Map& more = {}) {
  // Accepting request "r1" in guild "g7" sends {gid: g7, reqId: r1}. The gid goes in first, so a
  // "gid" in `more` would replace the own one.
  Map param{{"gid", GetGuildID()}};
  for (const auto& [key, value] : more) param[key] = value;
  return Send(cmd, param);
}

}  // namespace

// Reads the id anew at each call and keeps no copy, so a change of guild shows in the next
// request. It goes through guildData without a null test: the record must exist.
std::string GetGuildID() { return AccountDataStore::instance()->guildData->_id; }

Rec<QXRequest> doGetGuildData() { return Send("getGuildData"); }
// The same command as doGetGuildData, but packed into a header string for SilentRequest instead of
// going through Send.
Rec<QXRequest> doSilentGetGuildData() {
  return SilentRequest(GetUserHeaderString("req", "getGuildData"));
}
Rec<QXRequest> doGetGuildInfo(const std::string& gid) {
  return Send("getGuildInfo", {{"gid", gid}});
}
Rec<QXRequest> doSuggestGuild() {
  return Send("suggestGuild", {{"lang", DeviceSaveManager::Inst()->GetLanguage()}});
}
Rec<QXRequest> doSearchGuild(const std::string& name) {
  return Send("searchGuild", {{"name", name}});
}
Rec<QXRequest> doCreateGuild(const std::string& guildName) {
  return Send("createGuild",
              {{"name", guildName}, {"lang", DeviceSaveManager::Inst()->GetLanguage()}});
}
Rec<QXRequest> doSignUpGuild(const std::string& gid, const std::string& msg) {
  return Send("reqSignUpGuild", {{"gid", gid}, {"msg", msg}});
}
Rec<QXRequest> doSecedeGuild(const std::string& gid) {
  // ForgetGuild is tied to success, so a refused request doesn't trigger it and the local guild
  // data stays as it was.
  return Send("secedeGuild", {{"gid", gid}})->SetSuccessAction(&ForgetGuild);
}
Rec<QXRequest> doGetReqUser(const std::string& idReq) {
  // The request id alone identifies the applicant here; no gid is sent, unlike with the accepting
  // and denying commands below.
  return Send("getReqUser", {{"reqId", idReq}}, {.isClearReward = false});
}
Rec<QXRequest> doAcceptMember(const std::string& idReq) {
  return SendOwn("acceptMember", {{"reqId", idReq}});
}
Rec<QXRequest> doDenyMemberReq(const std::string& idReq) {
  return SendOwn("denyMemberReq", {{"reqId", idReq}});
}
Rec<QXRequest> doChangeAuthority(const std::string& gid, int64_t targetUid,
                                 int32_t targetAuthority) {
  return Send("changeAuthority",
              {{"gid", gid}, {"targetUid", targetUid}, {"targetAuthority", targetAuthority}});
}
Rec<QXRequest> doExileMember(const std::string& gid, int64_t targetUid) {
  return Send("exileMember", {{"gid", gid}, {"targetUid", targetUid}});
}
Rec<QXRequest> doChangeGuildSetting(const std::string& gid, const std::string& intro,
                                    const std::string& rule, int32_t joinLevel,
                                    int32_t joinMethod) {
  // All four settings go out together, so a caller who changes one must pass the present values of
  // the other three as well.
  return Send("changeGuildSetting", {{"gid", gid},
                                     {"introduction", intro},
                                     {"rule", rule},
                                     {"joinLevel", joinLevel},
                                     {"joinMethod", joinMethod}});
}
Rec<QXRequest> doDonateGuild(int32_t idItem, int64_t donationNum, int32_t isCash) {
  return SendOwn("donateStockForGuild",
                 {{"idItem", idItem}, {"donationNum", donationNum}, {"isCash", isCash}});
}
Rec<QXRequest> doBuyItemGuildShop(int32_t shopKey, int32_t count) {
  return SendOwn("buyItemInGuildShop", {{"shopKey", shopKey}, {"count", count}});
}
Rec<QXRequest> doUpgradeGuildBuilding(int32_t idBuilding) {
  return SendOwn("upgradeGuildBuilding", {{"idBuilding", idBuilding}});
}
Rec<QXRequest> doUpgradeGBResearchSkill(int32_t idSkill) {
  return SendOwn("upgradeGBResearchSkill", {{"idSkill", idSkill}});
}

Rec<QXRequest> doSetTarnInSlot(int32_t idSlot, int32_t idTarn,
                               const std::vector<int32_t>& towerList) {
  return SendOwn("setTarnInSlot",
                 {{"idSlot", idSlot}, {"idTarn", idTarn}, {"towerList", ListOf(towerList)}});
}
// The command is removeTarnInSlot, and the slot is all it needs: the Tarn in it isn't named.
Rec<QXRequest> doRemoveTarnInSlotSkill(int32_t idSlot) {
  return SendOwn("removeTarnInSlot", {{"idSlot", idSlot}});
}
Rec<QXRequest> doModifyTarnOrderInSlot(const OrderedMap<int32_t, int64_t>& changeOrder) {
  return SendOwn("modifyTarnOrderInSlot", {{"changeOrder", MapOf(changeOrder)}});
}
Rec<QXRequest> doCompleteOrganizeGuildBattle() { return SendOwn("completeOrganizeGuildBattle"); }
Rec<QXRequest> doReOrganizeGuildBattle() { return SendOwn("reOrganizeGuildBattle"); }
Rec<QXRequest> doGetTargetGuildList() { return SendOwn("getTargetGuildList"); }
// Two guilds take part: gid is the player's own, added by SendOwn, and targetGid the one asked
// about.
Rec<QXRequest> doGetTargetGuildDetailInfo(const std::string& targetGid) {
  return SendOwn("getTargetGuildDetailInfo", {{"targetGid", targetGid}});
}
Rec<QXRequest> doShareTargetGuild(const std::string& targetGid, int32_t idSearch, int32_t epNum) {
  return SendOwn("shareTargetGuild",
                 {{"targetGid", targetGid}, {"idSearch", idSearch}, {"epNum", epNum}});
}
Rec<QXRequest> doDeleteShareTargetGuild(const std::string& targetGid) {
  return SendOwn("deleteShareTargetGuild", {{"targetGid", targetGid}});
}
Rec<QXRequest> doGetGuildBattleLog() { return SendOwn("getGuildBattleLog"); }
Rec<QXRequest> doGetGuildBattleFullyLog() { return SendOwn("getGuildBattleFullyLog"); }
Rec<QXRequest> doGetGuildBattleDefenseLog(const std::string& targetGid) {
  // Here the other guild goes under "gid" itself, not "targetGid", hence Send: the player's own id
  // has no place in this command.
  return Send("getGuildBattleDefenseLog", {{"gid", targetGid}});
}
Rec<QXRequest> doGuildBattleRanking() { return Send("guildBattleRanking"); }
// Neither this nor the ranking sends a guild id, so both can be built without reading the
// account's guild data.
Rec<QXRequest> doRecoveryGBBroken(int32_t idHero) {
  return Send("recoveryGBBroken", {{"idHero", idHero}});
}

}  // namespace Tarn::TarnHandler
