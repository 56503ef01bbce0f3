#include "server/CompetitionRequests.h"

#include "account/AccountDataStore.h"
#include "records/PvpSeasonInfo.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {

Rec<QXRequest> doPvpHeroSeasonInfo() { return Send("pvpHeroSeasonInfo"); }
Rec<QXRequest> doRequestPvpWeeklyReward() { return Send("pvpHeroSeasonReward"); }
Rec<QXRequest> doRequestPvpHeroRanking() {
  const bool isRefresh = AccountDataStore::instance()->pvpSeasonInfo->lastWeekRankRefresh;
  return Send("pvpHeroRanking", {{"reqBeforeSeason", isRefresh ? 1 : 0}});
}
Rec<QXRequest> doRequestPvpHeroLog() {
  return Send("requestPvpHeroLog", {}, {.isClearReward = false});
}
Rec<QXRequest> doRequestRevengePvpHero(int64_t uidLog) {
  return Send("requestRevengePvpHero", {{"uidLog", uidLog}});
}
Rec<QXRequest> doSetPvpDeck(const std::vector<int32_t>& deckList) {
  return Send("setPvpDeck", {{"pvpDeckList", ListOf(deckList)}});
}
Rec<QXRequest> doPvpHeroDeckInfo(int64_t uidUser) {
  return Send("pvpHeroDeckInfo", {{"uidUser", uidUser}});
}

Rec<QXRequest> doArenaSeasonInfo() { return Send("arenaSeasonInfo"); }
Rec<QXRequest> doArenaSeasonReward() { return Send("arenaSeasonReward"); }
Rec<QXRequest> doArenaRanking() { return Send("arenaRanking"); }
Rec<QXRequest> doArenaDeckInfo(int64_t uidUser) {
  return Send("arenaDeckInfo", {{"uidUser", uidUser}});
}
Rec<QXRequest> doTakeArenaReward() { return Send("takeArenaReward"); }

Rec<QXRequest> doDuelSeasonInfo() { return Send("duelSeasonInfo"); }
Rec<QXRequest> doDuelSeasonReward() { return Send("duelSeasonReward"); }
Rec<QXRequest> doDuelRanking() { return Send("duelRanking"); }
Rec<QXRequest> doDuelDeckInfo(int64_t uidUser) {
  return Send("duelDeckInfo", {{"uidUser", uidUser}});
}
Rec<QXRequest> doDuelDailyReward() { return Send("duelDailyReward"); }
Rec<QXRequest> doDuelTakeReward() { return Send("duelTakeReward"); }

Rec<QXRequest> doWorldBossSeasonInfo() {
  return Send("worldBossSeasonInfo", {}, {.isClearReward = false});
}
Rec<QXRequest> doWorldBossSeasonReward() { return Send("worldBossSeasonReward"); }
Rec<QXRequest> doWorldBossRanking(bool isOldSeason) {
  return Send("worldBossRanking", {{"reqBeforeSeason", isOldSeason ? 1 : 0}});
}
Rec<QXRequest> doWorldBossDeckInfo(int64_t uidUser) {
  return Send("worldBossDeckInfo", {{"uidUser", uidUser}});
}
Rec<QXRequest> doTakeWorldBossChest(int32_t idWorldBossChest) {
  return Send("takeWorldBossChest", {{"idWorldBossChest", idWorldBossChest}});
}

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
Rec<QXRequest> doRaceBattleGetSeasonReward(int32_t race, int32_t level) {
  return Send("raceBattleGetSeasonReward", {{"race", race}, {"level", level}});
}

}  // namespace Tarn::TarnHandler
