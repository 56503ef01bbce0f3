/*
 * Turns each call into a command name with named parameters and hands both to Send, which gives
 * back the request. Values go out as the caller gave them, with no check here. Two pairs of
 * functions share a command, succEp and craftAssign, and differ in the parameters they send.
 */
#include "server/ExplorationRequests.h"

#include "server/Send.h"

namespace Tarn::TarnHandler {

Rec<QXRequest> doOpenArea(int32_t idSearch) { return Send("openArea", {{"idSearch", idSearch}}); }
Rec<QXRequest> doSearchArea(int32_t idSearch) {
  return Send("searchArea", {{"idSearch", idSearch}});
}
Rec<QXRequest> doSearchDungeon(int32_t idSearch, bool isReset) {
  return Send("searchDungeon", {{"idSearch", idSearch}, {"reset", isReset}});
}
Rec<QXRequest> doClearDungeonTarget(int32_t idSearch, int32_t idFloor) {
  return Send("clearDungeonTarget", {{"idSearch", idSearch}, {"idFloor", idFloor}});
}

Rec<QXRequest> doSuccEp(int32_t idSearch, int32_t epNum) {
  return Send("succEp", {{"idSearch", idSearch}, {"epNum", epNum}});
}
// The same command as doSuccEp. The added idHero is all that sets a gathering apart, so it must
// stay out of the other one.
Rec<QXRequest> doSuccGatherEp(int32_t idSearch, int32_t epNum, int32_t idHero) {
  return Send("succEp", {{"idSearch", idSearch}, {"epNum", epNum}, {"idHero", idHero}});
}
// isExplore goes out as the number 1 or 0, unlike the reset of doSearchDungeon, which stays a
// bool.
Rec<QXRequest> doSuccEps(int32_t idSearch, const std::vector<int32_t>& epNumList, bool isExplore) {
  return Send(
      "succEps",
      {{"idSearch", idSearch}, {"epNumList", ListOf(epNumList)}, {"explore", isExplore ? 1 : 0}});
}
Rec<QXRequest> doSuccTreasures(int32_t idSearch, const std::vector<int32_t>& epNumList,
                               bool isExplore) {
  return Send(
      "succTreasures",
      {{"idSearch", idSearch}, {"epNumList", ListOf(epNumList)}, {"explore", isExplore ? 1 : 0}});
}
Rec<QXRequest> doFailEp(int32_t idSearch, int32_t epNum) {
  return Send("failEp", {{"idSearch", idSearch}, {"epNum", epNum}});
}
Rec<QXRequest> doRequestBaseRaid(int32_t idSearch, int32_t epNum) {
  return Send("requestBaseRaid", {{"idSearch", idSearch}, {"epNum", epNum}});
}
// The parameters have other names on the wire: idMerchantItem travels as slotNum and count as
// itemNum.
Rec<QXRequest> doBuyEpMerchant(int32_t idSearch, int32_t epNum, int32_t idMerchantItem,
                               int32_t count) {
  return Send(
      "buyEpMerchant",
      {{"idSearch", idSearch}, {"epNum", epNum}, {"slotNum", idMerchantItem}, {"itemNum", count}});
}

// slotNum is fixed at 0 here, as the caller has no slot to give.
Rec<QXRequest> doCraftAssign(int32_t idSearch, int32_t epNum, int32_t craftType, int32_t idHero,
                             int32_t craftCount, int32_t idItem) {
  return Send("craftAssign", {{"idSearch", idSearch},
                              {"epNum", epNum},
                              {"craftType", craftType},
                              {"idHero", idHero},
                              {"craftCount", craftCount},
                              {"idItem", idItem},
                              {"slotNum", 0}});
}
// Shares craftAssign with doCraftAssign, but sends a real slot and leaves out craftCount and
// idItem.
Rec<QXRequest> doInscriptionAssign(int32_t idSearch, int32_t epNum, int32_t craftType,
                                   int32_t idHero, int32_t slotIndex) {
  return Send("craftAssign", {{"idSearch", idSearch},
                              {"epNum", epNum},
                              {"craftType", craftType},
                              {"idHero", idHero},
                              {"slotNum", slotIndex}});
}
Rec<QXRequest> doCompleteAssign(const std::vector<int32_t>& heroList) {
  return Send("completeAssign", {{"heroList", ListOf(heroList)}});
}
Rec<QXRequest> doInstantlyCompleteAssign(int32_t idHero) {
  return Send("instantlyCompleteAssign", {{"idHero", idHero}});
}
Rec<QXRequest> doCancelAssign(int32_t idHero) { return Send("cancelAssign", {{"idHero", idHero}}); }

Rec<QXRequest> doPurchaseDungeonToken() { return Send("purchaseDungeonToken"); }
Rec<QXRequest> doDailyDungeonTokenPurchase() { return Send("dailyDungeonTokenPurchase"); }
// Unlike the other requests here it turns isClearReward off, so rewards still waiting in the
// account store survive it.
Rec<QXRequest> doExtraBossCountReset() {
  return Send("extraBossCountReset", {}, {.isClearReward = false});
}
Rec<QXRequest> doSearchBuffCancel(int32_t buffType) {
  return Send("cancelBuff", {{"buffType", buffType}});
}

}  // namespace Tarn::TarnHandler
