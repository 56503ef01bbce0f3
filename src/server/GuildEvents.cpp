/*
 * Writes what the server tells about guilds and guild battles into the account's data store.
 * AddGuildEvents ties the handlers to event names, and each handler then updates its own part of
 * the store. When the guild itself changes or is lost, two fields of the player data are refreshed
 * after it. Join requests are also passed on to a client hook.
 */
#include "account/AccountDataStore.h"
#include "account/PlayerDataField.h"
#include "records/GuildBattleData.h"
#include "records/GuildBattleLogData.h"
#include "records/GuildData.h"
#include "server/ClientHooks.h"
#include "server/Events.h"

namespace Tarn::TarnHandler {
namespace {

Ref<AccountDataStore> store() { return AccountDataStore::instance(); }

// Suggestions, or what replaces them: the results of a search.
void evtSuggestGuild(const Map& dic) { store()->suggestGuildInfoData.UpdateValues(dic, true); }

// Without an entry for the player in the guild data the event is dropped.
void evtGuildMyMemberInfo(const Map& dic) {
  if (auto me = store()->guildData->GetGuildMyMemberData()) me->UpdateValues(dic, true);
}
void evtGuildMember(const Map& dic) { store()->guildData->member.UpdateValues(dic, true); }
// Call it after the guild data has changed, so that the fields are read from the new state.
void RefreshGuildFields() {
  PlayerDataStore::PlayerData.Refresh(PlayerDataFieldType::GuildMembership);
  PlayerDataStore::PlayerData.Refresh(PlayerDataFieldType::GuildHallLv);
}
// Null without a guild.
void evtGuildInfo(const Value& dic) {
  if (dic.isNull()) return ForgetGuild();
  // Merges, as isClear is false: what the event doesn't mention stays.
  store()->guildData->UpdateValues(dic, false);
  RefreshGuildFields();
}
// Either part may be missing, and the event then leaves that part as it was.
void evtReviewGuild(const Map& dic) {
  const auto guild = store()->reviewGuildData;
  if (auto info = dic.find("guildInfo"); info != dic.end()) guild->UpdateValues(info->second, true);
  if (auto member = dic.find("guildMember"); member != dic.end())
    guild->member.UpdateValues(member->second, true);
}
// Replaces the list, then shows each request in it that has an _id. One that is still open is
// shown again when the event comes again.
void evtGuildReqUser(const Map& dic) {
  store()->guildData->reqUser.UpdateValues(dic, true);
  for (const auto& [uid, request] : store()->guildData->reqUser)
    if (!request->_id.empty()) ClientHooks::ShowGuildJoinRequest(*request);
}

void evtGuildBattleData(const Map& dic) {
  store()->guildBattleData->ClearData();
  store()->guildBattleData->UpdateValues(dic, true);
}
void evtGuildBattleTargetList(const Map& dic) {
  store()->guildBattleTargetDic.UpdateValues(dic, true);
}
void evtGuildBattleTargetInfo(const Map& dic) {
  store()->targetGuildBattleData->ClearData();
  store()->targetGuildBattleData->UpdateValues(dic, true);
}
// true files the list under attacks; the defense log below passes false to the same method.
void evtGuildBattleAttackLog(const List& list) { store()->UpdateGuildBattleLogList(list, true); }
void evtGuildBattleDefenseLog(const List& list) { store()->UpdateGuildBattleLogList(list, false); }
void evtGuildBattleFullyLog(const List& list) { UpdateList(list, store()->guildBattleFullyLogs); }
void evtGuildBattleRanking(const Map& dic) {
  store()->guildBattleRankingData->UpdateValues(dic, true);
}
void evtGuildBattleUserRanking(const Map& dic) {
  store()->guildBattleMyRankingData->UpdateValues(dic, true);
}

}  // namespace

// The fields are refreshed last, when the guild is already empty.
void ForgetGuild() {
  store()->guildData->ClearData();
  // An empty map with isClear on drops what the battle data held.
  store()->guildBattleData->UpdateValues(Map(), true);
  RefreshGuildFields();
}

void AddGuildEvents(ZU::MessageHandler& handler) {
  handler.Add("evtSuggestGuild", evtSuggestGuild);
  handler.Add("evtSearchGuild", evtSuggestGuild);
  handler.Add("evtGuildMyMemberInfo", evtGuildMyMemberInfo);
  handler.Add("evtGuildMember", evtGuildMember);
  // Takes a Value where the others take a Map or a List, so that null can reach it.
  handler.Add("evtGuildInfo", evtGuildInfo);
  handler.Add("evtReviewGuild", evtReviewGuild);
  handler.Add("evtGuildReqUser", evtGuildReqUser);
  handler.Add("evtGuildBattleData", evtGuildBattleData);
  handler.Add("evtGuildBattleTargetList", evtGuildBattleTargetList);
  handler.Add("evtGuildBattleTargetInfo", evtGuildBattleTargetInfo);
  handler.Add("evtGuildBattleAttackLog", evtGuildBattleAttackLog);
  handler.Add("evtGuildBattleDefenseLog", evtGuildBattleDefenseLog);
  handler.Add("evtGuildBattleFullyLog", evtGuildBattleFullyLog);
  handler.Add("evtGuildBattleRanking", evtGuildBattleRanking);
  handler.Add("evtGuildBattleUserRanking", evtGuildBattleUserRanking);
}

}  // namespace Tarn::TarnHandler
