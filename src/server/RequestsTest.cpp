/*
 * Checks what the request functions really put on the wire, and how login, server time and the
 * login file work together. Each test starts from a reset world and a scripted server. Sent runs
 * frames until the request has ended and then turns what the server received into one line of
 * text, so forms, names and order of parameters are compared exactly. The other tests look into
 * the received values or the stored login data.
 */
#include <gmock/gmock.h>

#include "data/SettingData.h"
#include "data/items/CraftLookup.h"
#include "engine/MainThread.h"
#include "framework/Config.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "practice/FrameLoop.h"
#include "practice/ScriptedServer.h"
#include "records/CraftItemData.h"
#include "records/TarnClientData.h"
#include "server/AccountRequests.h"
#include "server/ExplorationRequests.h"
#include "server/HeroRequests.h"
#include "server/Login.h"
#include "server/QuestRequests.h"
#include "server/ServerTime.h"
#include "server/ShopRequests.h"
#include "server/TarnHandler.h"
#include "server/TownRequests.h"

namespace Tarn {
namespace {

using namespace TarnHandler;

class RequestsTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    TarnHandler::Init(server_.url());
  }
  void TearDown() override { ResetWorld(); }

  // What the server gets: the command and its parameters.
  std::string Sent(const Rec<QXRequest>& request) {
    EXPECT_TRUE(Practice::RunUntil([&] { return request->isFinish(); }));
    const auto requests = server_.TakeRequests();
    // The first one taken is the right one only because requests are sent and finished one by one.
    const Value& r = requests.at(0);
    const Value* param = r.Find("param");
    // A command without parameters gives its bare name, as with purchaseDungeonToken.
    return r.Find("cmd")->AsText() + (param ? " " + ZU::Util::JsonEncode(*param) : "");
  }

  Practice::ScriptedServer server_;
};

TEST_F(RequestsTest, ParametersHaveTheirForms) {
  // Holds functions rather than requests, so each is sent only when its turn comes in the loop.
  // The expected texts pin down small differences too: a true goes out as true for reset but as 1
  // for explore.
  const std::pair<Rec<QXRequest> (*)(), const char*> cases[] = {
      {[] { return doPurchaseDungeonToken(); }, "purchaseDungeonToken"},
      {[] { return doSearchDungeon(7, true); }, R"(searchDungeon {"idSearch":7,"reset":true})"},
      {[] { return doSuccEps(7, {}, true); },
       R"(succEps {"idSearch":7,"epNumList":[],"explore":1})"},
      {[] { return doBuyEpMerchant(7, 2, 31, 4); },
       R"(buyEpMerchant {"idSearch":7,"epNum":2,"slotNum":31,"itemNum":4})"},
      {[] { return doCraftAssign(7, 2, 3, 1001, 4, 50); },
       R"(craftAssign {"idSearch":7,"epNum":2,"craftType":3,"idHero":1001,"craftCount":4,)"
       R"("idItem":50,"slotNum":0})"},
      {[] { return doCraftItem(50, 1, 0); },
       R"(craftItem {"itemList":[{"idItem":50,"count":1}],"isCash":0})"},
      {[] {
         // The order is part of the check: item 2 goes out before item 1, although it is given
         // after it.
         return doCraftItem({CraftMaterialItemData{.ItemID = 1, .ItemCount = 9},
                             CraftMaterialItemData{.ItemID = 2, .ItemCount = 8}},
                            0);
       },
       R"(craftItem {"itemList":[{"idItem":2,"count":8},{"idItem":1,"count":9}],"isCash":0})"},
      {[] { return doSetHeroCores(1001, {{0, 5}, {1, 0}}); },
       R"(setHeroCores {"idHero":1001,"core":{"0":5,"1":0}})"},
      {[] { return doInstantlyCompleteUpgrade(1, 2, PlantSlotType::Storage); },
       R"(instantlyCompleteUpgrade {"idPlant":1,"slotNum":2,"slotType":"s"})"},
      {[] { return doReceiveSelectHero(1001, {"a", "b"}); },
       R"(receivePost {"receivePostList":["a","b"],"idHero":1001})"},
      {[] { return doSilentCheckPost(); }, "checkPost"},
      {[] { return doChangeNickname("\"한/"); }, "userNickname {\"nickname\":\"\\\"\\ud55c/\"}"},
  };
  for (auto& [send, expected] : cases) EXPECT_EQ(Sent(send()), expected);
}

TEST_F(RequestsTest, PurchasesNameAHeroOnlyForTheGoodsThatNeedOne) {
  // A hero is passed, but these goods need none, so idHero goes out as 0.
  const std::string sent = Sent(doPurchase(5, true, 1001));
  EXPECT_THAT(sent, testing::HasSubstr(R"("idGoods":5,"buffFlag":1,"idHero":0,)"
                                       R"("purchaseBypassInfo":null,"platform":"A")"));
  EXPECT_THAT(Sent(doPurchase(Datatable::settingData->SurplusSoulGoodsID, false, 1001, "paid")),
              testing::HasSubstr(R"("idHero":1001,"purchaseBypassInfo":"paid")"));
}

TEST_F(RequestsTest, LoginIdentifiesThePlayer) {
  // Replaces the whole record, so uidUser is 0 again and the login packet must not name a game
  // account.
  privateData = {.uidRell = 42, .rellLoginType = "guest", .RellToken = "token"};
  // The account number comes as text and still has to end up as the number 77.
  server_.Answer("login", {{"login", Map{{"uidUser", "77"}}}, {"time", int64_t{1700000000000}}});
  EXPECT_TRUE(Practice::RunUntil([request = doLogin()] { return request->isFinish(); }));
  const Value login = server_.TakeRequests().at(0);
  EXPECT_EQ(login.Find("uidUser"), nullptr);
  EXPECT_EQ(*login.Find("param")->Find("idPlayer"), 42);
  EXPECT_EQ(*login.Find("param")->Find("playerToken"), "token");
  EXPECT_EQ(GetUidUser(), 77);
  // The clock goes on after the answer, hence the margin of a second.
  EXPECT_NEAR(static_cast<double>(serverTime()), 1700000000000, 1000);

  // Only now does the header carry the game account that the login brought.
  EXPECT_TRUE(Practice::RunUntil([request = doGetUser()] { return request->isFinish(); }));
  const Value user = server_.TakeRequests().at(0);
  EXPECT_EQ(*user.Find("uidUser"), 77);
  EXPECT_EQ(*user.Find("token"), "token");
  EXPECT_EQ(*user.Find("param")->Find("isGuest"), 1);
}

TEST_F(RequestsTest, ServerTimeStandsForAFrame) {
  const int64_t before = serverTime();
  SyncServerTime(5000);
  // A new time is taken over with the next frame, so all code within one frame sees the same time.
  EXPECT_EQ(serverTime(), before);
  Platform::Clock::Advance(2);
  Frame(2);
  // 5000 from the server plus the 2 seconds that have passed since make 7000 milliseconds.
  EXPECT_EQ(serverTime(), 7000);
  // Nine hours are 32400000 milliseconds; serverOffsetTime adds them.
  SetTimeOffset(9 * 3600000);
  EXPECT_EQ(serverOffsetTime(), 7000 + 32400000);
}

TEST_F(RequestsTest, TheLoginFileKeepsWhatTheNextRunNeeds) {
  privateData = {.uidRell = 42, .passcode = "code", .uidUser = 7, .RellToken = "token"};
  // Sets the type and writes the file, which the loading below relies on.
  MakeLoginType(RellLoginType::google);
  // Imitates the next run: memory is empty except for a token of its own, which loading must not
  // overwrite.
  privateData = {.RellToken = "new"};
  EXPECT_TRUE(LoadAccount());
  EXPECT_TRUE(privateData.ExistGoogleLogin());
  EXPECT_EQ(privateData.passcode, "code");
  EXPECT_EQ(privateData.RellToken, "new");
  EXPECT_NE(GetCSCode(), 42);
  // Removes the stored login along with the one in memory, so a further loading finds nothing.
  ClearPrivateData();
  EXPECT_FALSE(LoadAccount());
  EXPECT_FALSE(privateData.ExistLoginData());
}

}  // namespace
}  // namespace Tarn
