#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "data/types/DeckTypes.h"
#include "framework/Record.h"

namespace Tarn {
class QXRequest;
}

// Decks are hero ids by slot, 0 for an empty one; deckCount is the number of slots that the card
// has. A result takes its deck along when it differs from the one that was sent last for its type.
namespace Tarn::TarnHandler {

// ----- starts -----
Rec<QXRequest> doStartBattle(int32_t idSearch, int32_t epNum);
Rec<QXRequest> doStartPvpHero(int32_t idSearch, int32_t epNum);
Rec<QXRequest> doStartRevengePvpHero(int64_t uidLog);
Rec<QXRequest> doStartWorldBoss(int32_t idSearch, int32_t epNum);
Rec<QXRequest> doStartGuildBattle(const std::string& targetGid, int32_t idSlot,
                                  const std::vector<int32_t>& heroList);
Rec<QXRequest> doSubdueStart(int32_t idSearch, int32_t epNum);
Rec<QXRequest> doStartRevengeRaid(int64_t uidBaseRaid);
Rec<QXRequest> doDuelRequest(bool isCash, const std::vector<int32_t>& idHeros);
Rec<QXRequest> doMatchingArena(const std::vector<int32_t>& idHeros, DECK_TYPE deckType,
                               int32_t deckCount);
Rec<QXRequest> doRequestArenaBot();

// ----- results -----
Rec<QXRequest> doSuccBattleEp(int32_t idSearch, int32_t epNum, int32_t stageStar,
                              const std::vector<int32_t>& party, DECK_TYPE deckType,
                              const std::vector<int32_t>& deck, int32_t deckCount);
Rec<QXRequest> doFailBattleEp(int32_t idSearch, int32_t epNum, DECK_TYPE deckType,
                              const std::vector<int32_t>& deck, int32_t deckCount);
// hpPercent, from 0 to 1, is what was taken of the target's health. The short forms are for raids
// without a battle.
Rec<QXRequest> doResultBaseRaid(int32_t idSearch, int32_t epNum, float hpPercent,
                                DECK_TYPE deckType, const std::vector<int32_t>& deck,
                                int32_t deckCount);
Rec<QXRequest> doResultBaseRaid(int32_t idSearch, int32_t epNum, bool isWin);
Rec<QXRequest> doResultRevengeRaid(float hpPercent, DECK_TYPE deckType,
                                   const std::vector<int32_t>& deck, int32_t deckCount);
Rec<QXRequest> doResultRevengeRaid(bool isWin);
// The logs are the damage of each hero.
Rec<QXRequest> doResultWorldBoss(int32_t idSearch, int32_t epNum, int64_t damage,
                                 const std::vector<int32_t>& idHeros,
                                 const std::vector<int64_t>& damageLogs, DECK_TYPE deckType,
                                 const std::vector<int32_t>& deck, int32_t deckCount);
Rec<QXRequest> doResultGuildBattle(const std::string& targetGid, int32_t idSlot, int64_t damage,
                                   DECK_TYPE deckType, const std::vector<int32_t>& deck,
                                   int32_t deckCount);
Rec<QXRequest> doSubdueResult(int32_t idSearch, int32_t epNum, int64_t hp, int64_t maxHp);
// The heroes and enemies with 1 when they died, else 0.
Rec<QXRequest> doResultPvpHero(int32_t idSearch, int32_t epNum, bool isWin, int64_t damage,
                               int64_t damagePure, const std::map<int32_t, int32_t>& heroDic,
                               const std::map<int32_t, int32_t>& enemyDic, DECK_TYPE deckType,
                               const std::vector<int32_t>& deck, int32_t deckCount);
Rec<QXRequest> doResultRevengePvpHero(int64_t uidLog, bool isWin, int64_t damage,
                                      int64_t damagePure,
                                      const std::vector<int32_t>& userPvpHeroList,
                                      DECK_TYPE deckType, const std::vector<int32_t>& deck,
                                      int32_t deckCount);
Rec<QXRequest> doResultRaceBattle(int32_t idSearch, int32_t epNum, int32_t point);
// 2 for a win, 1 for a draw, 0 for a loss.
Rec<QXRequest> doDuelResult(int32_t result, int64_t damage, int64_t damagePure, DECK_TYPE deckType,
                            const std::vector<int32_t>& deck, int32_t deckCount);
Rec<QXRequest> doResultArenaBot(int32_t result);

}  // namespace Tarn::TarnHandler
