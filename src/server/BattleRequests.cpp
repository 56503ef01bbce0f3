/*
 * Builds the requests that start a fight and those that report its end. The arena matching and
 * many of the results go through SendWithDeck, which adds the player's deck while the server may
 * lack its last change. Those calls share unsaved and changes: a change gets a number under its
 * deck type, and the success action that SendWithDeck attaches drops the entry if the request was
 * late enough to carry it. The revenge fights from a defense log also update that log, after the
 * server's success.
 */
#include "server/BattleRequests.h"

#include <map>

#include "account/AccountDataStore.h"
#include "engine/MainThread.h"
#include "records/PvpLog.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {
namespace {

// Decks that the server may not have yet, by their type: the number of their last change.
std::map<DECK_TYPE, int32_t> unsaved;
// Not set back on a world reset, which clears only the map. If it restarted at 0, a request from
// before the reset, sent at 5, could on its success erase a new change numbered 1.
int32_t changes = 0;
const OnResetWorld reset([] { unsaved.clear(); });

// The deck goes along until a request with it succeeds.
Rec<QXRequest> SendWithDeck(const char* cmd, Map param, DECK_TYPE type,
                            const std::vector<int32_t>& deck, int32_t deckCount) {
  const auto store = AccountDataStore::instance();
  // An unchanged deck gets no new number, but an entry left by a failed request still makes it go
  // along below.
  if (store->ChangeSaveDeck(type, deck, deckCount)) unsaved[type] = ++changes;
  // The deck is read back from the store, not from the argument, and filed under its type's number
  // as text. With nothing unsaved the key still goes out, with an empty Value.
  param["saveDeck"] =
      unsaved.contains(type)
          ? Value(Map{{std::to_string(ToInt(type)), ListOf(store->saveDecks[ToInt(type)])}})
          : Value();
  // The counter is copied at sending, so changes made later have higher numbers and survive this
  // success. The entry may already be gone, through another success or a world reset, hence the
  // check for end().
  return Send(cmd, param)->SetSuccessAction(Free([type, sent = changes] {
    if (const auto deck = unsaved.find(type); deck != unsaved.end() && deck->second <= sent)
      unsaved.erase(deck);
  }));
}

// An id of 0 is an empty slot: 5, 0, 9 becomes 5, 9. The order stays but the slot positions are
// lost, so this doesn't suit a deck that is to be saved.
Value WithoutEmptySlots(const std::vector<int32_t>& deck) {
  List heroes;
  for (int32_t id : deck)
    if (id) heroes.push_back(id);
  return heroes;
}

}  // namespace

Rec<QXRequest> doStartBattle(int32_t idSearch, int32_t epNum) {
  return Send("startBattle", {{"idSearch", idSearch}, {"epNum", epNum}});
}
Rec<QXRequest> doStartPvpHero(int32_t idSearch, int32_t epNum) {
  return Send("startPvpHero", {{"idSearch", idSearch}, {"epNum", epNum}});
}
Rec<QXRequest> doStartRevengePvpHero(int64_t uidLog) {
  // The log is marked only on success, so a refused start leaves it as it was. It is looked up by
  // its uid at that moment, since it may no longer be in the store when the answer comes.
  return Send("startRevengePvpHero", {{"uidLog", uidLog}})->SetSuccessAction(Free([uidLog] {
    if (auto log = AccountDataStore::instance()->GetPvpDefenseLog(uidLog)) log->StartRevenge();
  }));
}
Rec<QXRequest> doStartWorldBoss(int32_t idSearch, int32_t epNum) {
  return Send("startWorldBoss", {{"idSearch", idSearch}, {"epNum", epNum}});
}
Rec<QXRequest> doStartGuildBattle(const std::string& targetGid, int32_t idSlot,
                                  const std::vector<int32_t>& heroList) {
  // The player's own guild isn't a parameter but is read when the request is built.
  return Send("startGuildBattle", {{"gid", GetGuildID()},
                                   {"targetGid", targetGid},
                                   {"idSlot", idSlot},
                                   {"heroList", WithoutEmptySlots(heroList)}});
}
Rec<QXRequest> doSubdueStart(int32_t idSearch, int32_t epNum) {
  return Send("subdueStart", {{"idSearch", idSearch}, {"epNum", epNum}});
}
Rec<QXRequest> doStartRevengeRaid(int64_t uidBaseRaid) {
  return Send("startRevengeRaid", {{"uidBaseRaid", uidBaseRaid}});
}
Rec<QXRequest> doDuelRequest(bool isCash, const std::vector<int32_t>& idHeros) {
  return Send("duelRequest", {{"isCash", isCash ? 1 : 0}, {"idHeros", ListOf(idHeros)}});
}
// The same heroes serve twice: as idHeros for the match and as the deck that the store compares
// and may send along.
Rec<QXRequest> doMatchingArena(const std::vector<int32_t>& idHeros, DECK_TYPE deckType,
                               int32_t deckCount) {
  return SendWithDeck("arenaMatchEnter", {{"idHeros", ListOf(idHeros)}}, deckType, idHeros,
                      deckCount);
}
Rec<QXRequest> doRequestArenaBot() { return Send("requestArenaBot"); }

// The party and the deck are separate: the party is sent without its empty slots, while the deck
// only goes to SendWithDeck with all its slots.
Rec<QXRequest> doSuccBattleEp(int32_t idSearch, int32_t epNum, int32_t stageStar,
                              const std::vector<int32_t>& party, DECK_TYPE deckType,
                              const std::vector<int32_t>& deck, int32_t deckCount) {
  return SendWithDeck("succEp",
                      {{"idSearch", idSearch},
                       {"epNum", epNum},
                       {"stageStar", stageStar},
                       {"party", WithoutEmptySlots(party)}},
                      deckType, deck, deckCount);
}
// A lost fight carries the deck too, so a change made before it needn't wait for a win.
Rec<QXRequest> doFailBattleEp(int32_t idSearch, int32_t epNum, DECK_TYPE deckType,
                              const std::vector<int32_t>& deck, int32_t deckCount) {
  return SendWithDeck("failEp", {{"idSearch", idSearch}, {"epNum", epNum}}, deckType, deck,
                      deckCount);
}

// Two forms share this name and command. This one reports a measured hpPercent and offers the
// deck; the other knows just win or loss.
Rec<QXRequest> doResultBaseRaid(int32_t idSearch, int32_t epNum, float hpPercent,
                                DECK_TYPE deckType, const std::vector<int32_t>& deck,
                                int32_t deckCount) {
  return SendWithDeck(
      "resultBaseRaid",
      {{"idSearch", idSearch}, {"epNum", epNum}, {"hpPercent", ZU::LogValue(hpPercent)}}, deckType,
      deck, deckCount);
}
// A win counts as 1 and a loss as 0 in hpPercent. The null for saveDeck is explicit, and a deck
// still in unsaved stays there for a later request.
Rec<QXRequest> doResultBaseRaid(int32_t idSearch, int32_t epNum, bool isWin) {
  return Send("resultBaseRaid", {{"idSearch", idSearch},
                                 {"epNum", epNum},
                                 {"hpPercent", isWin ? 1 : 0},
                                 {"saveDeck", nullptr}});
}
Rec<QXRequest> doResultRevengeRaid(float hpPercent, DECK_TYPE deckType,
                                   const std::vector<int32_t>& deck, int32_t deckCount) {
  return SendWithDeck("resultRevengeRaid", {{"hpPercent", ZU::LogValue(hpPercent)}}, deckType, deck,
                      deckCount);
}
// Like the short form of doResultBaseRaid: 1 or 0 for the outcome, no deck, and unsaved left
// untouched.
Rec<QXRequest> doResultRevengeRaid(bool isWin) {
  return Send("resultRevengeRaid", {{"hpPercent", isWin ? 1 : 0}, {"saveDeck", nullptr}});
}

// The idHeros are sent as given and don't touch the store; only the deck argument can change what
// is saved.
Rec<QXRequest> doResultWorldBoss(int32_t idSearch, int32_t epNum, int64_t damage,
                                 const std::vector<int32_t>& idHeros,
                                 const std::vector<int64_t>& damageLogs, DECK_TYPE deckType,
                                 const std::vector<int32_t>& deck, int32_t deckCount) {
  return SendWithDeck("resultWorldBoss",
                      {{"idSearch", idSearch},
                       {"epNum", epNum},
                       {"damage", damage},
                       {"idHeros", ListOf(idHeros)},
                       {"damageLog", ListOf(damageLogs)}},
                      deckType, deck, deckCount);
}
Rec<QXRequest> doResultGuildBattle(const std::string& targetGid, int32_t idSlot, int64_t damage,
                                   DECK_TYPE deckType, const std::vector<int32_t>& deck,
                                   int32_t deckCount) {
  // As at the start of the fight, the own guild is read at the time of the call, so a change of
  // guild in between would show here.
  return SendWithDeck(
      "resultGuildBattle",
      {{"gid", GetGuildID()}, {"targetGid", targetGid}, {"idSlot", idSlot}, {"damage", damage}},
      deckType, deck, deckCount);
}
// Sends both hit point numbers whole and leaves any ratio to the receiver. No deck goes along, so
// a pending change waits for another request.
Rec<QXRequest> doSubdueResult(int32_t idSearch, int32_t epNum, int64_t hp, int64_t maxHp) {
  return Send("subdueResult",
              {{"idSearch", idSearch}, {"epNum", epNum}, {"hp", hp}, {"maxHp", maxHp}});
}

// Heroes of both sides go as maps from number to number, where the revenge result below sends a
// plain list of the user's heroes alone. The two shapes aren't interchangeable.
Rec<QXRequest> doResultPvpHero(int32_t idSearch, int32_t epNum, bool isWin, int64_t damage,
                               int64_t damagePure, const std::map<int32_t, int32_t>& heroDic,
                               const std::map<int32_t, int32_t>& enemyDic, DECK_TYPE deckType,
                               const std::vector<int32_t>& deck, int32_t deckCount) {
  return SendWithDeck("resultPvpHero",
                      {{"idSearch", idSearch},
                       {"epNum", epNum},
                       {"battleResult", isWin ? 1 : 0},
                       {"damage", damage},
                       {"damagePure", damagePure},
                       {"userPvpHeroList", MapOf(heroDic)},
                       {"enemyPvpHeroList", MapOf(enemyDic)}},
                      deckType, deck, deckCount);
}
Rec<QXRequest> doResultRevengePvpHero(int64_t uidLog, bool isWin, int64_t damage,
                                      int64_t damagePure,
                                      const std::vector<int32_t>& userPvpHeroList,
                                      DECK_TYPE deckType, const std::vector<int32_t>& deck,
                                      int32_t deckCount) {
  return SendWithDeck("resultRevengePvpHero",
                      {{"uidLog", uidLog},
                       {"battleResult", isWin ? 1 : 0},
                       {"damage", damage},
                       {"damagePure", damagePure},
                       {"userPvpHeroList", ListOf(userPvpHeroList)}},
                      deckType, deck, deckCount)
      ->SetSuccessAction(Free([uidLog, isWin] {
        if (auto log = AccountDataStore::instance()->GetPvpDefenseLog(uidLog))
          log->ResultRevenge(isWin);
      }));
}

// Reports points in place of a win or a loss and takes no deck.
Rec<QXRequest> doResultRaceBattle(int32_t idSearch, int32_t epNum, int32_t point) {
  return Send("resultRaceBattle", {{"idSearch", idSearch}, {"epNum", epNum}, {"point", point}});
}
// The result goes out as the caller's number, not reduced to 1 or 0 as isWin is in the PvP
// results, so a caller must pass the server's own code.
Rec<QXRequest> doDuelResult(int32_t result, int64_t damage, int64_t damagePure, DECK_TYPE deckType,
                            const std::vector<int32_t>& deck, int32_t deckCount) {
  return SendWithDeck("duelResult",
                      {{"result", result}, {"damage", damage}, {"damagePure", damagePure}},
                      deckType, deck, deckCount);
}
// Takes no deck, as doMatchingArena has already offered it when the match was sought.
Rec<QXRequest> doResultArenaBot(int32_t result) {
  return Send("resultArenaBot", {{"result", result}});
}

}  // namespace Tarn::TarnHandler
