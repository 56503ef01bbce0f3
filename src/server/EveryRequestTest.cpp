/*
 * Sends the client's requests one by one to the practice server and checks that it knows each
 * command and objects to no parameter. A table pairs a request's name with a way to call it: Send
 * makes up default arguments, and overloaded functions have lambdas of their own. The test also
 * reads the request headers as text and strikes off each name it tries. A request that was added
 * to a header but not to the table is therefore found as untried.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>
#include <set>

#include "data/items/CraftLookup.h"
#include "records/CraftItemData.h"
#include "records/TarnClientData.h"
#include "server/AccountRequests.h"
#include "server/BattleRequests.h"
#include "server/CompetitionRequests.h"
#include "server/ExplorationRequests.h"
#include "server/GuildRequests.h"
#include "server/HeroRequests.h"
#include "server/QuestRequests.h"
#include "server/ShopRequests.h"
#include "server/TownRequests.h"
#include "shell/ShellTest.h"

namespace Tarn {
namespace {

using namespace TarnHandler;

// Calls a request with a default value for each parameter, however many there are: the compiler
// works out A from the function's type. An overloaded name doesn't tell it which function is
// meant, so those are written out at the end of the table.
template <class... A>
Rec<QXRequest> Send(Rec<QXRequest> (*request)(A...)) {
  // decay_t takes off const and the reference, so a const std::vector<int32_t>& becomes an empty
  // vector; an int32_t becomes 0 and a bool false. These values live until the call returns, so a
  // request has to copy what it needs later.
  return request(std::decay_t<A>()...);
}

// The practice server knows which parameters each command has. The requests that no screen sends
// (doHiddenLogin, doCheckUserData) are unknown to it.
TEST_F(ShellTest, EveryRequestHasTheParametersOfItsCommand) {
  // One way to call one request. The name is struck off the untried ones and is printed when the
  // request hangs.
  struct Case {
    const char* name;
    // A plain function pointer will do, because none of the lambdas in the table captures
    // anything.
    Rec<QXRequest> (*send)();
  };
// The name is needed both as text and as a function, which takes a macro. REQUEST(doGetUser)
// becomes the pair of "doGetUser" and a lambda that calls Send(&doGetUser).
#define REQUEST(name)                 \
  Case {                              \
    #name, [] { return Send(&name); } \
  }
  // They are sent in this order within one login. In the last entries the arguments choose the
  // overload: for doCraftItem it is the element type of the vector, which holds one default
  // element and isn't empty.
  const Case cases[] = {
      REQUEST(doServerList),

      REQUEST(doGetServerTime),
      REQUEST(doResetAccount),
      REQUEST(doGetUser),

      REQUEST(doChangeNickname),
      REQUEST(doClaimCouponReward),
      REQUEST(doGetSimpleUserInfo),
      REQUEST(doStartBattle),
      REQUEST(doStartPvpHero),
      REQUEST(doStartRevengePvpHero),
      REQUEST(doStartWorldBoss),
      REQUEST(doStartGuildBattle),
      REQUEST(doSubdueStart),
      REQUEST(doStartRevengeRaid),
      REQUEST(doDuelRequest),
      REQUEST(doMatchingArena),
      REQUEST(doRequestArenaBot),
      REQUEST(doSuccBattleEp),
      REQUEST(doFailBattleEp),
      REQUEST(doResultWorldBoss),
      REQUEST(doResultGuildBattle),
      REQUEST(doSubdueResult),
      REQUEST(doResultPvpHero),
      REQUEST(doResultRevengePvpHero),
      REQUEST(doResultRaceBattle),
      REQUEST(doDuelResult),
      REQUEST(doResultArenaBot),
      REQUEST(doPvpHeroSeasonInfo),
      REQUEST(doRequestPvpWeeklyReward),
      REQUEST(doRequestPvpHeroRanking),
      REQUEST(doRequestPvpHeroLog),
      REQUEST(doRequestRevengePvpHero),
      REQUEST(doSetPvpDeck),
      REQUEST(doPvpHeroDeckInfo),
      REQUEST(doArenaSeasonInfo),
      REQUEST(doArenaSeasonReward),
      REQUEST(doArenaRanking),
      REQUEST(doArenaDeckInfo),
      REQUEST(doTakeArenaReward),
      REQUEST(doDuelSeasonInfo),
      REQUEST(doDuelSeasonReward),
      REQUEST(doDuelRanking),
      REQUEST(doDuelDeckInfo),
      REQUEST(doDuelDailyReward),
      REQUEST(doDuelTakeReward),
      REQUEST(doWorldBossSeasonInfo),
      REQUEST(doWorldBossSeasonReward),
      REQUEST(doWorldBossRanking),
      REQUEST(doWorldBossDeckInfo),
      REQUEST(doTakeWorldBossChest),
      REQUEST(doStartRaceBattleChest),
      REQUEST(doTakeRaceBattleChest),
      REQUEST(doInstantlyRaceBattleChest),
      REQUEST(doRemoveRaceBattleChest),
      REQUEST(doRaceBattleGetSeasonReward),
      REQUEST(doOpenArea),
      REQUEST(doSearchArea),
      REQUEST(doSearchDungeon),
      REQUEST(doClearDungeonTarget),
      REQUEST(doSuccEp),
      REQUEST(doSuccGatherEp),
      REQUEST(doSuccEps),
      REQUEST(doSuccTreasures),
      REQUEST(doFailEp),
      REQUEST(doRequestBaseRaid),
      REQUEST(doBuyEpMerchant),
      REQUEST(doCraftAssign),
      REQUEST(doInscriptionAssign),
      REQUEST(doCompleteAssign),
      REQUEST(doInstantlyCompleteAssign),
      REQUEST(doCancelAssign),
      REQUEST(doPurchaseDungeonToken),
      REQUEST(doDailyDungeonTokenPurchase),
      REQUEST(doExtraBossCountReset),
      REQUEST(doSearchBuffCancel),
      REQUEST(doGetGuildData),
      REQUEST(doSilentGetGuildData),
      REQUEST(doGetGuildInfo),
      REQUEST(doSuggestGuild),
      REQUEST(doSearchGuild),
      REQUEST(doCreateGuild),
      REQUEST(doSignUpGuild),
      REQUEST(doSecedeGuild),
      REQUEST(doGetReqUser),
      REQUEST(doAcceptMember),
      REQUEST(doDenyMemberReq),
      REQUEST(doChangeAuthority),
      REQUEST(doExileMember),
      REQUEST(doChangeGuildSetting),
      REQUEST(doDonateGuild),
      REQUEST(doBuyItemGuildShop),
      REQUEST(doUpgradeGuildBuilding),
      REQUEST(doUpgradeGBResearchSkill),
      REQUEST(doSetTarnInSlot),
      REQUEST(doRemoveTarnInSlotSkill),
      REQUEST(doModifyTarnOrderInSlot),
      REQUEST(doCompleteOrganizeGuildBattle),
      REQUEST(doReOrganizeGuildBattle),
      REQUEST(doGetTargetGuildList),
      REQUEST(doGetTargetGuildDetailInfo),
      REQUEST(doShareTargetGuild),
      REQUEST(doDeleteShareTargetGuild),
      REQUEST(doGetGuildBattleLog),
      REQUEST(doGetGuildBattleFullyLog),
      REQUEST(doGetGuildBattleDefenseLog),
      REQUEST(doGuildBattleRanking),
      REQUEST(doRecoveryGBBroken),

      REQUEST(doEquipItem),
      REQUEST(doUnequipItem),
      REQUEST(doEquipItemAll),
      REQUEST(doEquipSwap),
      REQUEST(doRankupHero),
      REQUEST(doLimitBreakHero),
      REQUEST(doEtherLevelUpHero),
      REQUEST(doSkillUpHero),
      REQUEST(doAllSkillUpHero),
      REQUEST(doEvoHero),
      REQUEST(doEquipCostume),
      REQUEST(doInscriptionEnchant),
      REQUEST(doResetInscriptionEnchant),
      REQUEST(doUseItem),
      REQUEST(doSaleItem),
      REQUEST(doEquipCore),
      REQUEST(doCancelEquipCore),
      REQUEST(doSetHeroCores),
      REQUEST(doEnchantCore),
      REQUEST(doSynthesizeCore),
      REQUEST(doSmeltCore),
      REQUEST(doDecomposeCore),
      REQUEST(doChangeOldCore),
      REQUEST(doLockCore),
      REQUEST(doUnlockCore),
      REQUEST(doSaleCore),
      REQUEST(doCoreStatChangeParam),
      REQUEST(doCoreInventoryUP),
      REQUEST(doEvoCore),
      REQUEST(doNormalEvoCore),
      REQUEST(doRandomEvoCore),
      REQUEST(doCompleteMainQuest),
      REQUEST(doRequestSubQuest),
      REQUEST(doCompleteSubQuest),
      REQUEST(doGiveupSubQuest),
      REQUEST(doResetDailyQuest),
      REQUEST(doRequestDailyQuest),
      REQUEST(doCompleteDailyQuest),
      REQUEST(doGiveupDailyQuest),
      REQUEST(doCompleteAchievement),
      REQUEST(doCompleteDungeonMission),
      REQUEST(doCompleteEvent),
      REQUEST(doClientData),
      REQUEST(doClaimAttendCheck),
      REQUEST(doTakeFreeTreasureChest),
      REQUEST(doTakeMasterLevelUpTreasureChest),
      REQUEST(doReceiveRefillGold),
      REQUEST(doCheckSalesGold),
      REQUEST(doClaimGoal),
      REQUEST(doClaimDaily),
      REQUEST(doPurchase),
      REQUEST(doRequestPostList),
      REQUEST(doReceivePost),
      REQUEST(doReceiveSelectCore),
      REQUEST(doReceiveSelectHero),
      REQUEST(doReceiveSelectItem),
      REQUEST(doSilentCheckPost),
      REQUEST(doGetBase),
      REQUEST(doGetBaseResource),
      REQUEST(doUpgradeHall),
      REQUEST(doCompleteUpgradeHall),
      REQUEST(doInstantlyCompleteUpgradeHall),
      REQUEST(doUpgradeResearch),
      REQUEST(doCompleteResearch),
      REQUEST(doInstantlyCompleteResearch),
      REQUEST(doMountPlant),
      REQUEST(doExtractResource),
      REQUEST(doUpgradeProduction),
      REQUEST(doCompleteUpgradeProduction),
      REQUEST(doUpgradeStorage),
      REQUEST(doCompleteUpgradeStorage),
      REQUEST(doInstantlyCompleteUpgrade),
      REQUEST(doEtherLevelUpTarn),
      REQUEST(doPurchaseTower),
      REQUEST(doLevelUpTower),
      REQUEST(doRequestBaseRaidLog),
      REQUEST(doRequestRevengeRaid),
      REQUEST(doCreateWorkRoomSlotItem),
      REQUEST(doCancelWorkRoomSlotItem),
      REQUEST(doCompleteWorkRoomSlotItem),
      REQUEST(doCompleteAllWorkRoomSlotItem),
      REQUEST(doInstantlyCompleteWorkRoomSlotItem),
      REQUEST(doUnlockWorkRoomSlotByCash),
      REQUEST(doUpdateWorkRoomSlotList),

      {"doResultBaseRaid", [] { return doResultBaseRaid(1, 2, true); }},
      {"doResultBaseRaid with a deck", [] { return doResultBaseRaid(1, 2, 0.5f, {}, {}, 0); }},
      {"doResultRevengeRaid", [] { return doResultRevengeRaid(true); }},
      {"doResultRevengeRaid with a deck", [] { return doResultRevengeRaid(0.5f, {}, {}, 0); }},
      {"doCraftItem", [] { return doCraftItem(1, 1, 0); }},
      {"doCraftItem with a list", [] { return doCraftItem(std::vector<CraftItemData>(1), 0); }},
      {"doCraftItem in a chain",
       [] { return doCraftItem(std::vector<CraftMaterialItemData>(1), 0); }},
  };
#undef REQUEST
  // Begins with the names found in the headers and loses those that have a case. As it is a set,
  // an overloaded name counts once, and trying one of its variants strikes it off.
  std::set<std::string> untried;
  // The path is relative, so the test has to be run from the directory that contains src.
  for (auto& file : std::filesystem::directory_iterator("src/server")) {
    // Goes by the end of the file name, so a new header named this way joins the check by itself.
    if (!file.path().string().ends_with("Requests.h")) continue;
    const std::string code = Platform::Files::Read(file.path());
    // Finds declarations that begin a line, with the name on that same line. From "Rec<QXRequest>
    // doGetUser();" the group takes doGetUser. A declaration broken before its name would be
    // passed over, so keep the two together.
    static const std::regex request(R"(\nRec<QXRequest> (\w+))");
    // The iterators point into code, which has to stay unchanged during the loop. The one made
    // without arguments, end, marks the end of the matches.
    for (std::sregex_iterator at(code.begin(), code.end(), request), end; at != end; ++at)
      untried.insert((*at)[1]);
  }
  LogIn();
  for (const Case& c : cases) {
    // Names with words added, such as "doCraftItem with a list", aren't in the set, and erasing
    // them does nothing.
    untried.erase(c.name);
    const Rec<QXRequest> request = c.send();
    // Asks for an end, not for success: with ids of 0 a refusal is a fair answer. Each request is
    // waited for before the next one goes out.
    EXPECT_TRUE(Until([&] { return request->isFinish(); })) << c.name;
  }
  // The practice server reports what it objects to in log lines, which are looked through once for
  // all cases. Two kinds fail the test, a complaint about a parameter and an unknown command; its
  // other lines are allowed.
  EXPECT_THAT(LinesWith("practice server: "),
              testing::Not(testing::Contains(testing::AnyOf(
                  testing::HasSubstr(": param: "), testing::HasSubstr("no such command")))));
  // These have no case in the table. Whoever leaves out another request has to name it here, in
  // alphabetical order, since that is how the set is sorted.
  EXPECT_THAT(untried, testing::ElementsAre("doCheckUserData", "doHiddenLogin", "doLogin"));
  // Connections have to be reused: with a new one for each request the number would be far above
  // 5.
  EXPECT_LE(server.listener().connections(), 5);  // for all of them
}

}  // namespace
}  // namespace Tarn
