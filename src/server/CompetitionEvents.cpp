// Hero PvP, arena, duel and world boss.
#include "account/AccountDataStore.h"
#include "framework/Json.h"
#include "records/DeckInfo.h"
#include "records/PvpLog.h"
#include "records/PvpSeasonInfo.h"
#include "records/RankingRecords.h"
#include "records/TarnArenaData.h"
#include "records/TarnCoreData.h"
#include "records/TarnEPData.h"
#include "records/TarnEPPVPData.h"
#include "records/TarnHeroData.h"
#include "records/TarnUserData.h"
#include "records/WorldBossRecords.h"
#include "server/Events.h"
#include "server/TarnHandler.h"

namespace Tarn::TarnHandler {
namespace {

Ref<AccountDataStore> store() { return AccountDataStore::instance(); }

// In the server's order; equal points have places of their own.
template <class T>
void UpdateRanking(const List& list, std::vector<Rec<T>>& rows) {
  UpdateList(list, rows);
  // Places count from 1 by position alone: points of 50, 50 and 30 give 1, 2 and 3.
  int32_t place = 0;
  for (auto& row : rows) row->ranking = ++place;
}

// ----- hero PvP -----

void evtPvpHeroPoint(int64_t point) { store()->user->SetPvpHeroPoint(static_cast<int32_t>(point)); }
void evtPvpHeroSeasonInfo(const Map& dic) { store()->pvpSeasonInfo->UpdateValues(dic, true); }
// Both lists are emptied first, so that entries of an earlier answer don't stay beside the new
// ones. InitData comes last because it needs the filled log.
void evtPvpHeroLog(const Map& dic) {
  const auto log = store()->pvpLog;
  log->battleLog.items().clear();
  log->defenseLog.items().clear();
  log->UpdateValues(dic, false);
  log->InitData();
}

// Unlike UpdateRanking, this leaves the places to PvpHeroRanking::Rank. The week is marked on each
// row afterwards, as the same record type serves both lists.
void UpdatePvpRanking(const List& list, std::vector<Rec<PvpHeroRanking>>& rows, bool isLastWeek) {
  UpdateList(list, rows);
  PvpHeroRanking::Rank(rows);
  for (auto& row : rows) row->lastWeek = isLastWeek;
}
void evtPvpHeroRanking(const List& list) {
  UpdatePvpRanking(list, store()->pvpHeroRanking, false);
  // doRequestPvpHeroRanking sends this flag as reqBeforeSeason. Once a ranking has arrived, later
  // requests send 0 until the flag is set again.
  store()->pvpSeasonInfo->lastWeekRankRefresh = false;
}
// Takes a plain Value because null may come in place of a list. Null and an empty list both leave
// last week's rows as they are.
void evtBeforePvpHeroRanking(const Value& list) {
  if (!list.isNull() && !list.AsList().empty())
    UpdatePvpRanking(list.AsList(), store()->pvpHeroRankingLastWeek, true);
}
void evtPvpHeroUserRanking(int64_t rank) {
  store()->user->pvpHeroRanking = static_cast<int32_t>(rank);
}

// The opponent of a revenge for a lost defence.
void evtRevengePvpHero(const Map& dic) {
  // An answer without the opponent, without the log's uid, or for a log that isn't among the
  // stored defences changes nothing.
  auto pvp = dic.find("pvp");
  if (pvp == dic.end()) return;
  const Map& opponent = pvp->second.AsMap();
  auto uid = opponent.find("uidPvpHeroLog");
  if (uid == opponent.end()) return;
  const auto log = store()->GetPvpDefenseLog(uid->second.AsInt());
  if (!log) return;
  // There is no opponent record before the first answer for this log. On a later one, the empty
  // map clears the old values, so that none of them outlasts the update below.
  if (const auto& before = log->epData->pvp)
    before->UpdateValues(Map(), true);  // he may have changed it
  log->epData->UpdateValues(dic, false);
  // Relies on the update above having filled in the opponent, which the check for "pvp" at the top
  // provides for. The uid is then set by hand from the value that found the log.
  log->epData->pvp->uidPvpHeroLog = uid->second.AsInt();
  // Comes last, when the opponent and the uid are both in place.
  log->UpdateEpData();
}

// ----- arena and duel -----

// Both seasons come with answers that their records read themselves.
void evtSeasonInfo(const Map&) {}
void evtArenaRanking(const List& list) { UpdateRanking(list, store()->arenaRanking); }
// The player's own place in hero PvP and arena is a bare number on the user; for duel and world
// boss it is a record of its own.
void evtArenaUserRanking(int64_t rank) { store()->user->arenaRanking = static_cast<int32_t>(rank); }
void evtDuelRanking(const List& list) { UpdateRanking(list, store()->duelRanking); }
void evtDuelUserRanking(const Map& dic) { store()->duelUserRanking->UpdateValues(dic, true); }
// The duel record is filled from an id alone here, and from a whole map in evtDuelUser.
void evtDuelDummy(const Map& dic) {
  int32_t id;
  ZU::Util::CastScalar(id, dic.at("idDummy"));
  store()->duel->UpdateDummyData(id);
}
void evtDuelUser(const Map& dic) { store()->duel->UpdateUserData(dic); }

// ----- world boss -----

void evtWorldBossSeasonInfo(const Map& dic) {
  store()->worldBossSeasonInfo->UpdateValues(dic, true);
}
void evtUserWorldBossTotalRanking(const Map& dic) {
  store()->worldBossUserTotalRanking->UpdateValues(dic, true);
}
// What the messages call Max is kept under Best in the store, apart from the totals.
void evtUserWorldBossMaxRanking(const Map& dic) {
  store()->worldBossUserBestRanking->UpdateValues(dic, true);
}
void evtWorldBossTotalRanking(const List& list) {
  UpdateRanking(list, store()->worldBossTotalRanking);
}
void evtWorldBossMaxRanking(const List& list) {
  UpdateRanking(list, store()->worldBossBestRanking);
}

// ----- other players' decks -----

template <TargetUserDeckType type>
void evtDeckInfo(const Map& dic) {
  // A new record for each answer, handed to the delegate and not put into the store, so it
  // replaces no earlier deck.
  auto deck = Rec<DeckInfo>::New();
  deck->UpdateValues(dic, true);
  // The type comes from the message's name by way of the template argument, and is set after the
  // update so that the values read can't override it.
  deck->deckType = type;
  // The heroes are keyed by id, and each gets its key written into it: the one under 7 gets idHero
  // 7.
  for (const auto& [id, hero] : deck->hero) hero->idHero = id;
  deckInfoDelegate(deck);
}

}  // namespace

// Binds the message names to their functions, whose parameter says what form of value they take: a
// map, a list, a number or any value. The names are plain strings, so a misspelt one still
// compiles.
void AddCompetitionEvents(ZU::MessageHandler& handler) {
  handler.Add("evtPvpHeroPoint", evtPvpHeroPoint);
  handler.Add("evtPvpHeroSeasonInfo", evtPvpHeroSeasonInfo);
  handler.Add("evtPvpHeroLog", evtPvpHeroLog);
  handler.Add("evtPvpHeroRanking", evtPvpHeroRanking);
  handler.Add("evtBeforePvpHeroRanking", evtBeforePvpHeroRanking);
  handler.Add("evtPvpHeroUserRanking", evtPvpHeroUserRanking);
  handler.Add("evtRevengePvpHero", evtRevengePvpHero);
  // Both season messages share the handler that does nothing.
  handler.Add("evtArenaSeasonInfo", evtSeasonInfo);
  handler.Add("evtDuelSeasonInfo", evtSeasonInfo);
  handler.Add("evtArenaRanking", evtArenaRanking);
  handler.Add("evtArenaUserRanking", evtArenaUserRanking);
  handler.Add("evtDuelRanking", evtDuelRanking);
  handler.Add("evtDuelUserRanking", evtDuelUserRanking);
  handler.Add("evtDuelDummy", evtDuelDummy);
  handler.Add("evtDuelUser", evtDuelUser);
  handler.Add("evtWorldBossSeasonInfo", evtWorldBossSeasonInfo);
  handler.Add("evtUserWorldBossTotalRanking", evtUserWorldBossTotalRanking);
  handler.Add("evtUserWorldBossMaxRanking", evtUserWorldBossMaxRanking);
  handler.Add("evtWorldBossTotalRanking", evtWorldBossTotalRanking);
  handler.Add("evtWorldBossMaxRanking", evtWorldBossMaxRanking);
  // One template serves the four deck messages; the argument is all that tells them apart.
  handler.Add("evtPvpHeroDeckInfo", evtDeckInfo<TargetUserDeckType::Pvp>);
  handler.Add("evtArenaDeckInfo", evtDeckInfo<TargetUserDeckType::Arena>);
  handler.Add("evtWorldBossDeckInfo", evtDeckInfo<TargetUserDeckType::WorldBoss>);
  handler.Add("evtDuelDeckInfo", evtDeckInfo<TargetUserDeckType::Duel>);
}

}  // namespace Tarn::TarnHandler
