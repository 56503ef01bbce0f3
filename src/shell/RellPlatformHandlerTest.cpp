/*
 * Runs the platform server's calls against a scripted server that replies with what a test has
 * handed to Answer. A test scripts an answer, makes the call with Result() as its callback, and
 * Said() then lets frames run until "waiting" has been replaced. Besides the error, the tests look
 * at what the call leaves behind: login data, notices or recorded purchases.
 */
#include "shell/RellPlatformHandler.h"

#include "platform/Services.h"
#include "practice/ScriptedServer.h"
#include "server/Login.h"
#include "shell/InappManager.h"
#include "shell/ShellTest.h"

namespace Tarn {
namespace {

namespace Server = RellPlatformHandler;
using TarnHandler::privateData;
using testing::ElementsAre;

class RellPlatformHandlerTest : public ShellTest {
 protected:
  void SetUp() override {
    ShellTest::SetUp();
    // ShellTest::SetUp has pointed the URL at the fixture's own server, so this has to come after
    // it.
    Server::setURL(platform.url());
  }
  // Goes back to "waiting" for each call, so that Said() can't take an earlier outcome for the new
  // one. An empty error is kept as "ok".
  Server::ResultCB Result() {
    said = "waiting";
    return Free([this](const std::string& error) { said = error.empty() ? "ok" : error; });
  }
  std::string Said() {
    EXPECT_TRUE(Until([&] { return said != "waiting"; }));
    return said;
  }

  Practice::ScriptedServer platform;
  std::string said;
};

TEST_F(RellPlatformHandlerTest, AnUnreadableLoginKeepsTheOldOne) {
  privateData = {.uidRell = 5, .passcode = "kept", .rellLoginType = "guest"};
  // This answer brings a new uid of 6 but no passcode. It has to count as a whole: neither the
  // stored 5 nor "kept" may be overwritten.
  platform.Answer("rellLogin", {{"rellLogin", Map{{"type", "guest"}, {"uidRell", 6}}}});
  Server::doRellLogin_guest({}, Result());
  EXPECT_EQ(Said(), "NETWORK_ERROR");
  EXPECT_EQ(privateData.uidRell, 5);
  EXPECT_EQ(privateData.passcode, "kept");
  EXPECT_EQ(platform.TakeRequests().at(0).Find("param")->Find("passCode")->AsText(), "kept");

  // An error code doesn't stop the rest from being read: 12005 goes to the result, the body to the
  // block callback.
  platform.Answer("rellLogin", {{"block", Map{{"body", "Blocked"}}}}, "12005");
  std::string notice;
  Server::doRellLogin_guest(Free([&](const std::string& text) { notice = text; }), Result());
  EXPECT_EQ(Said(), "12005");
  EXPECT_EQ(notice, "Blocked");
}

TEST_F(RellPlatformHandlerTest, NoticesByLanguage) {
  // Each entry is a JSON text of its own, keyed by language. "damaged" is passed over but still
  // takes up position 1, so the last notice gets index 2. "default" ends with two: the empty one
  // of the first entry and the one with order 3.
  platform.Answer("checkVersion",
                  {{"noticeList", Map{{"list", List{R"({"ko": {"title": "a"}, "default": {}})",
                                                    "damaged", R"({"default": {"order": 3}})"}}}}});
  Server::doCheckVersion(Result());
  EXPECT_EQ(Said(), "ok");
  EXPECT_EQ(Server::NoticeList["ko"].at(0)->title, "a");
  EXPECT_EQ(Server::NoticeList["default"].size(), 2);
  EXPECT_EQ(Server::NoticeList["default"].at(1)->order, 3);
  EXPECT_EQ(Server::NoticeList["default"].at(1)->index, 2);
}

// Whatever the server says, a purchase that it didn't record stays in the player's hands.
TEST_F(RellPlatformHandlerTest, PurchasesWithoutARecordAreNotConsumed) {
  bool isReady = false;
  InappManager::Instance()->Connect(Free([&](bool) { isReady = true; }));
  ASSERT_TRUE(Until([&] { return isReady; }));
  const Platform::StorePurchase purchase{"cash", "t", Platform::StorePurchase::State::Purchased,
                                         "{}", ""};
  // Its presence must not count as a record of the purchase checked below.
  Server::RellPurchaseList.push_back(Rec<Server::RellPurchase>::New());  // an older one
  int recorded = 0;
  auto verify = [&] {
    Server::RellIapPurchase(purchase, Free([&](const Rec<Server::RellPurchase>& r) {
                              ++recorded;
                              said = r->bypassInfo;
                            }),
                            Result());
  };
  // No answer to iapPurchase has been scripted yet, and that has to end as a server error too.
  verify();
  EXPECT_EQ(Said(), Server::kServerError);
  platform.Answer("iapPurchase", {}, Server::kServerError);
  verify();
  EXPECT_EQ(Said(), Server::kServerError);
  EXPECT_EQ(recorded, 0);
  platform.Answer("iapPurchase", {{"iapPurchase", Map{{"bypassInfo", "b"}}}});
  verify();
  EXPECT_EQ(Said(), "b");
}

}  // namespace
}  // namespace Tarn
