/*
 * Declares the requests for exploring areas and dungeons, for the outcome of their cards, for the
 * work heroes are assigned to and for dungeon tokens. Each function passes its command on for
 * sending and returns the request, which the caller can wait for.
 */
#pragma once
#include <cstdint>
#include <vector>

#include "framework/Record.h"

namespace Tarn {
class QXRequest;
}

// An area's search, and a card of it, are named by idSearch and epNum.
namespace Tarn::TarnHandler {

Rec<QXRequest> doOpenArea(int32_t idSearch);
Rec<QXRequest> doSearchArea(int32_t idSearch);
Rec<QXRequest> doSearchDungeon(int32_t idSearch, bool isReset);
Rec<QXRequest> doClearDungeonTarget(int32_t idSearch, int32_t idFloor);

// A card that needs neither a battle nor a hero; with a hero, a gathering begins.
Rec<QXRequest> doSuccEp(int32_t idSearch, int32_t epNum);
// Goes out as the same command as doSuccEp, with the hero added.
Rec<QXRequest> doSuccGatherEp(int32_t idSearch, int32_t epNum, int32_t idHero);
// Reports several cards of one search in a single request.
Rec<QXRequest> doSuccEps(int32_t idSearch, const std::vector<int32_t>& epNumList, bool isExplore);
Rec<QXRequest> doSuccTreasures(int32_t idSearch, const std::vector<int32_t>& epNumList,
                               bool isExplore);
Rec<QXRequest> doFailEp(int32_t idSearch, int32_t epNum);
Rec<QXRequest> doRequestBaseRaid(int32_t idSearch, int32_t epNum);
Rec<QXRequest> doBuyEpMerchant(int32_t idSearch, int32_t epNum, int32_t idMerchantItem,
                               int32_t count);

Rec<QXRequest> doCraftAssign(int32_t idSearch, int32_t epNum, int32_t craftType, int32_t idHero,
                             int32_t craftCount, int32_t idItem);
// Like doCraftAssign, but for a slot instead of an item and a count.
Rec<QXRequest> doInscriptionAssign(int32_t idSearch, int32_t epNum, int32_t craftType,
                                   int32_t idHero, int32_t slotIndex);
// Takes several heroes at once, while the next two take one each.
Rec<QXRequest> doCompleteAssign(const std::vector<int32_t>& heroList);
Rec<QXRequest> doInstantlyCompleteAssign(int32_t idHero);
Rec<QXRequest> doCancelAssign(int32_t idHero);

Rec<QXRequest> doPurchaseDungeonToken();
Rec<QXRequest> doDailyDungeonTokenPurchase();
Rec<QXRequest> doExtraBossCountReset();
Rec<QXRequest> doSearchBuffCancel(int32_t buffType);

}  // namespace Tarn::TarnHandler
