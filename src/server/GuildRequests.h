/*
 * Declares the guild requests, from joining and running a guild to its battles. Each function
 * returns the request it has made, to which the caller can chain a success or failure action.
 * Those with a gid parameter act on the guild the caller names; the id of the player's own is
 * otherwise filled in where the command needs it.
 */
#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/OrderedMap.h"
#include "framework/Record.h"

namespace Tarn {
class QXRequest;
}

// Requests that name no guild concern the player's own.
namespace Tarn::TarnHandler {

// ----- membership and settings -----
Rec<QXRequest> doGetGuildData();
Rec<QXRequest> doSilentGetGuildData();
Rec<QXRequest> doGetGuildInfo(const std::string& gid);
Rec<QXRequest> doSuggestGuild();
Rec<QXRequest> doSearchGuild(const std::string& name);
Rec<QXRequest> doCreateGuild(const std::string& guildName);
Rec<QXRequest> doSignUpGuild(const std::string& gid, const std::string& msg);
// On success this also runs ForgetGuild, so the caller need not drop the local guild data.
Rec<QXRequest> doSecedeGuild(const std::string& gid);
Rec<QXRequest> doGetReqUser(const std::string& idReq);
Rec<QXRequest> doAcceptMember(const std::string& idReq);
// Takes the id of the application, not that of the player who sent it.
Rec<QXRequest> doDenyMemberReq(const std::string& idReq);
Rec<QXRequest> doChangeAuthority(const std::string& gid, int64_t targetUid,
                                 int32_t targetAuthority);
Rec<QXRequest> doExileMember(const std::string& gid, int64_t targetUid);
Rec<QXRequest> doChangeGuildSetting(const std::string& gid, const std::string& intro,
                                    const std::string& rule, int32_t joinLevel, int32_t joinMethod);
Rec<QXRequest> doDonateGuild(int32_t idItem, int64_t donationNum, int32_t isCash);
Rec<QXRequest> doBuyItemGuildShop(int32_t shopKey, int32_t count);
Rec<QXRequest> doUpgradeGuildBuilding(int32_t idBuilding);
Rec<QXRequest> doUpgradeGBResearchSkill(int32_t idSkill);

// ----- guild battle -----
Rec<QXRequest> doSetTarnInSlot(int32_t idSlot, int32_t idTarn,
                               const std::vector<int32_t>& towerList);
Rec<QXRequest> doRemoveTarnInSlotSkill(int32_t idSlot);
// The whole map goes out as one parameter, in a single request.
Rec<QXRequest> doModifyTarnOrderInSlot(const OrderedMap<int32_t, int64_t>& changeOrder);
Rec<QXRequest> doCompleteOrganizeGuildBattle();
Rec<QXRequest> doReOrganizeGuildBattle();
Rec<QXRequest> doGetTargetGuildList();
Rec<QXRequest> doGetTargetGuildDetailInfo(const std::string& targetGid);
Rec<QXRequest> doShareTargetGuild(const std::string& targetGid, int32_t idSearch, int32_t epNum);
Rec<QXRequest> doDeleteShareTargetGuild(const std::string& targetGid);
Rec<QXRequest> doGetGuildBattleLog();
Rec<QXRequest> doGetGuildBattleFullyLog();
// Pass the guild whose log is wanted: the own id isn't added to this one.
Rec<QXRequest> doGetGuildBattleDefenseLog(const std::string& targetGid);
Rec<QXRequest> doGuildBattleRanking();
Rec<QXRequest> doRecoveryGBBroken(int32_t idHero);

}  // namespace Tarn::TarnHandler
