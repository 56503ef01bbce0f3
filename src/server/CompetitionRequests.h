/*
 * Declares functions that each return a request record, which the caller can wait on or give an
 * action to run on success. QXRequest is just named here, so code that uses the result needs its
 * definition as well. EveryRequestTest reads this header as text and expects a case in its table
 * for each name declared here.
 */
#pragma once
#include <cstdint>
#include <vector>

#include "framework/Record.h"

namespace Tarn {
class QXRequest;
}

// Hero PvP, arena, duel, world boss and the chests of the race battle. The battles themselves are
// in server/BattleRequests.h.
namespace Tarn::TarnHandler {

// Leaves rewards waiting in the account store alone, as do the three other season infos,
// doRequestPvpHeroLog and doArenaSeasonReward.
Rec<QXRequest> doPvpHeroSeasonInfo();
Rec<QXRequest> doRequestPvpWeeklyReward();
Rec<QXRequest> doRequestPvpHeroRanking();
Rec<QXRequest> doRequestPvpHeroLog();
Rec<QXRequest> doRequestRevengePvpHero(int64_t uidLog);
Rec<QXRequest> doSetPvpDeck(const std::vector<int32_t>& deckList);
Rec<QXRequest> doPvpHeroDeckInfo(int64_t uidUser);

Rec<QXRequest> doArenaSeasonInfo();
Rec<QXRequest> doArenaSeasonReward();
Rec<QXRequest> doArenaRanking();
Rec<QXRequest> doArenaDeckInfo(int64_t uidUser);
Rec<QXRequest> doTakeArenaReward();

Rec<QXRequest> doDuelSeasonInfo();
Rec<QXRequest> doDuelSeasonReward();
Rec<QXRequest> doDuelRanking();
Rec<QXRequest> doDuelDeckInfo(int64_t uidUser);
Rec<QXRequest> doDuelDailyReward();
Rec<QXRequest> doDuelTakeReward();

Rec<QXRequest> doWorldBossSeasonInfo();
Rec<QXRequest> doWorldBossSeasonReward();
Rec<QXRequest> doWorldBossRanking(bool isOldSeason);
Rec<QXRequest> doWorldBossDeckInfo(int64_t uidUser);
Rec<QXRequest> doTakeWorldBossChest(int32_t idWorldBossChest);

Rec<QXRequest> doStartRaceBattleChest(int32_t idSlot);
Rec<QXRequest> doTakeRaceBattleChest(int32_t idSlot);
Rec<QXRequest> doInstantlyRaceBattleChest(int32_t idSlot);
Rec<QXRequest> doRemoveRaceBattleChest(int32_t idSlot);
Rec<QXRequest> doRaceBattleGetSeasonReward(int32_t race, int32_t level);

}  // namespace Tarn::TarnHandler
