/*
 * Turns calls for hero PvP, arena, duel, world boss and race battle chests into named commands
 * with their parameters, and returns the request for the caller to follow. Season info and season
 * rewards of the first four, and the PvP log, go through SendUnasked, while the others use Send
 * with its defaults. Nothing here reads an answer.
 */
#include "server/CompetitionRequests.h"

#include "account/AccountDataStore.h"
#include "records/PvpSeasonInfo.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {

// The lobby asks by itself, also while it still has to show what a battle has brought.
static Rec<QXRequest> SendUnasked(const char* cmd) {
  // With the default option, such a query could clear a reward that is still waiting to be shown.
  return Send(cmd, {}, {.isClearReward = false});
}

Rec<QXRequest> doPvpHeroSeasonInfo() { return SendUnasked("pvpHeroSeasonInfo"); }
Rec<QXRequest> doRequestPvpWeeklyReward() { return SendUnasked("pvpHeroSeasonReward"); }
Rec<QXRequest> doRequestPvpHeroRanking() {
  // Last week's rows are asked for only while this flag is set. evtPvpHeroRanking clears it when
  // the ranking arrives.
  const bool isRefresh = AccountDataStore::instance()->pvpSeasonInfo->lastWeekRankRefresh;
  return Send("pvpHeroRanking", {{"reqBeforeSeason", isRefresh ? 1 : 0}});
}
Rec<QXRequest> doRequestPvpHeroLog() { return SendUnasked("requestPvpHeroLog"); }
// evtRevengePvpHero looks the log up by its uid among the stored defences, so the log has to be
// there when the answer comes.
Rec<QXRequest> doRequestRevengePvpHero(int64_t uidLog) {
  return Send("requestRevengePvpHero", {{"uidLog", uidLog}});
}
Rec<QXRequest> doSetPvpDeck(const std::vector<int32_t>& deckList) {
  return Send("setPvpDeck", {{"pvpDeckList", ListOf(deckList)}});
}
// The deck requests for PvP, arena, duel and world boss differ only in their command.
Rec<QXRequest> doPvpHeroDeckInfo(int64_t uidUser) {
  return Send("pvpHeroDeckInfo", {{"uidUser", uidUser}});
}

Rec<QXRequest> doArenaSeasonInfo() { return SendUnasked("arenaSeasonInfo"); }
Rec<QXRequest> doArenaSeasonReward() { return SendUnasked("arenaSeasonReward"); }
Rec<QXRequest> doArenaRanking() { return Send("arenaRanking"); }
Rec<QXRequest> doArenaDeckInfo(int64_t uidUser) {
  return Send("arenaDeckInfo", {{"uidUser", uidUser}});
}
Rec<QXRequest> doTakeArenaReward() { return Send("takeArenaReward"); }

Rec<QXRequest> doDuelSeasonInfo() { return SendUnasked("duelSeasonInfo"); }
Rec<QXRequest> doDuelSeasonReward() { return SendUnasked("duelSeasonReward"); }
Rec<QXRequest> doDuelRanking() { return Send("duelRanking"); }
Rec<QXRequest> doDuelDeckInfo(int64_t uidUser) {
  return Send("duelDeckInfo", {{"uidUser", uidUser}});
}
Rec<QXRequest> doDuelDailyReward() { return Send("duelDailyReward"); }
Rec<QXRequest> doDuelTakeReward() { return Send("duelTakeReward"); }

Rec<QXRequest> doWorldBossSeasonInfo() { return SendUnasked("worldBossSeasonInfo"); }
Rec<QXRequest> doWorldBossSeasonReward() { return SendUnasked("worldBossSeasonReward"); }
// Here the caller chooses the season, whereas the PvP ranking takes the same parameter from a
// stored flag.
Rec<QXRequest> doWorldBossRanking(bool isOldSeason) {
  return Send("worldBossRanking", {{"reqBeforeSeason", isOldSeason ? 1 : 0}});
}
Rec<QXRequest> doWorldBossDeckInfo(int64_t uidUser) {
  return Send("worldBossDeckInfo", {{"uidUser", uidUser}});
}
Rec<QXRequest> doTakeWorldBossChest(int32_t idWorldBossChest) {
  return Send("takeWorldBossChest", {{"idWorldBossChest", idWorldBossChest}});
}

// The four chest commands name the chest by its slot alone, and its state isn't looked at before
// sending.
Rec<QXRequest> doStartRaceBattleChest(int32_t idSlot) {
  return Send("startRaceBattleChest", {{"idSlot", idSlot}});
}
Rec<QXRequest> doTakeRaceBattleChest(int32_t idSlot) {
  return Send("takeRaceBattleChest", {{"idSlot", idSlot}});
}
Rec<QXRequest> doInstantlyRaceBattleChest(int32_t idSlot) {
  return Send("instantlyRaceBattleChest", {{"idSlot", idSlot}});
}
Rec<QXRequest> doRemoveRaceBattleChest(int32_t idSlot) {
  return Send("removeRaceBattleChest", {{"idSlot", idSlot}});
}
// Unlike the other season rewards this one is sent with the default options, and it names the race
// and level to collect.
Rec<QXRequest> doRaceBattleGetSeasonReward(int32_t race, int32_t level) {
  return Send("raceBattleGetSeasonReward", {{"race", race}, {"level", level}});
}

}  // namespace Tarn::TarnHandler
