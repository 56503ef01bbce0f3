#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "framework/Record.h"

namespace Tarn {
class QXRequest;
}

// Free rewards, the shop and the mail.
namespace Tarn::TarnHandler {

Rec<QXRequest> doClaimAttendCheck();
Rec<QXRequest> doTakeFreeTreasureChest();
Rec<QXRequest> doTakeMasterLevelUpTreasureChest();
Rec<QXRequest> doReceiveRefillGold();
Rec<QXRequest> doCheckSalesGold();
Rec<QXRequest> doClaimGoal(int32_t idGoodsGoal);
Rec<QXRequest> doClaimDaily(int32_t idGoods);
// isBuffFlag: the player saw a price reduced by a timed bonus. idHero counts for the one good that
// is for a hero. What was paid through the store brings the bypassInfo of its record. Waits longer
// than other requests.
Rec<QXRequest> doPurchase(int32_t idGoods, bool isBuffFlag, int32_t idHero,
                          const std::optional<std::string>& purchaseBypassInfo = {});

Rec<QXRequest> doRequestPostList();
Rec<QXRequest> doReceivePost(const std::vector<std::string>& idPosts);
// Mails that let the player choose.
Rec<QXRequest> doReceiveSelectCore(int32_t idCore, const std::vector<std::string>& idPosts);
Rec<QXRequest> doReceiveSelectHero(int32_t idHero, const std::vector<std::string>& idPosts);
Rec<QXRequest> doReceiveSelectItem(int32_t idItem, const std::vector<std::string>& idPosts);
Rec<QXRequest> doSilentCheckPost();

}  // namespace Tarn::TarnHandler
