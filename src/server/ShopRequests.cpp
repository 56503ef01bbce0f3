/*
 * Turns calls for free rewards, purchases and mail into commands for the server. They go through
 * Send with its default of dropping the rewards left to show, except for the silent mail check,
 * which builds its own packet and leaves them. The functions return the request at once, whether
 * it was sent or queued.
 */
#include "server/ShopRequests.h"

#include "data/SettingData.h"
#include "data/types/Constant.h"
#include "platform/Device.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {

Rec<QXRequest> doClaimAttendCheck() { return Send("claimAttendCheckReward"); }
Rec<QXRequest> doTakeFreeTreasureChest() { return Send("takeFreeTreasureChest"); }
Rec<QXRequest> doTakeMasterLevelUpTreasureChest() { return Send("takeMasterLevelUpTreasureChest"); }
Rec<QXRequest> doReceiveRefillGold() { return Send("receiveRefillGold"); }
Rec<QXRequest> doCheckSalesGold() { return Send("checkSalesGold"); }
Rec<QXRequest> doClaimGoal(int32_t idGoodsGoal) {
  return Send("claimGoal", {{"idGoodsGoal", idGoodsGoal}});
}
Rec<QXRequest> doClaimDaily(int32_t idGoods) { return Send("claimDaily", {{"idGoods", idGoods}}); }

Rec<QXRequest> doPurchase(int32_t idGoods, bool isBuffFlag, int32_t idHero,
                          const std::optional<std::string>& purchaseBypassInfo) {
  // The hero's id is passed on for the one good named in the settings; for other goods the server
  // gets 0, whatever the caller gave. The settings must be loaded by then.
  const bool isForHero = idGoods == Datatable::settingData->SurplusSoulGoodsID;
  // Keys without a value are still sent, as null, so the packet has the same set of keys for each
  // purchase.
  return Send("purchase",
              {{"idGoods", idGoods},
               {"buffFlag", isBuffFlag ? 1 : 0},
               {"idHero", isForHero ? idHero : 0},
               {"purchaseBypassInfo", purchaseBypassInfo ? Value(*purchaseBypassInfo) : Value()},
               {"platform", "A"},
               {"osVersion", Platform::Device::OSVersion()},
               {"version", Platform::Device::AppVersion()},
               {"mac_address", nullptr},
               {"nationality", "none"},
               {"currency", nullptr},
               {"productPrice", 0},
               {"productName", nullptr},
               {"vid", nullptr}},
              {.timeout = Constant::PurchaseRequestTimeout});
}

Rec<QXRequest> doRequestPostList() { return Send("requestPostList"); }
Rec<QXRequest> doReceivePost(const std::vector<std::string>& idPosts) {
  return Send("receivePost", {{"receivePostList", ListOf(idPosts)}});
}
// The same command as doReceivePost; the additional key alone tells the server what was chosen.
Rec<QXRequest> doReceiveSelectCore(int32_t idCore, const std::vector<std::string>& idPosts) {
  return Send("receivePost", {{"receivePostList", ListOf(idPosts)}, {"idCore", idCore}});
}
Rec<QXRequest> doReceiveSelectHero(int32_t idHero, const std::vector<std::string>& idPosts) {
  return Send("receivePost", {{"receivePostList", ListOf(idPosts)}, {"idHero", idHero}});
}
Rec<QXRequest> doReceiveSelectItem(int32_t idItem, const std::vector<std::string>& idPosts) {
  return Send("receivePost", {{"receivePostList", ListOf(idPosts)}, {"idItem", idItem}});
}
Rec<QXRequest> doSilentCheckPost() {
  // No parameters, so the header is already the whole packet. A silent request gets no retry hook,
  // so it never brings up the question to resend, but it still queues behind others.
  return SilentRequest(GetUserHeaderString("req", "checkPost"));
}

}  // namespace Tarn::TarnHandler
