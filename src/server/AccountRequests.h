#pragma once
#include <cstdint>
#include <string>

#include "framework/Record.h"

namespace Tarn {
class QXRequest;
}

namespace Tarn::TarnHandler {

Rec<QXRequest> doServerList();  // the start's first request
Rec<QXRequest> doLogin();
Rec<QXRequest> doHiddenLogin();
Rec<QXRequest> doGetServerTime();
Rec<QXRequest> doResetAccount();
Rec<QXRequest> doGetUser();  // the whole account
Rec<QXRequest> doCheckUserData(int64_t idPlayer);
Rec<QXRequest> doChangeNickname(const std::string& nickname);
Rec<QXRequest> doClaimCouponReward(const std::string& coupon);
Rec<QXRequest> doGetSimpleUserInfo(int64_t uid);  // by platform account; fills SimpleUserData

}  // namespace Tarn::TarnHandler
