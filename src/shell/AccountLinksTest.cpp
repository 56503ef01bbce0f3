/*
 * Plays the linking of accounts through the screens, against a practice server. Every test starts
 * with two accounts: other, which was entered with Google, and guest, which the same phone got
 * after its login had been cleared. A Google sign-in therefore leads to an account that other
 * holds, unless GiveAnswer supplies a different id. Since answers come later, the tests wait with
 * Until before they check.
 */
#include "shell/AccountLinks.h"

#include "platform/Services.h"
#include "server/Login.h"
#include "shell/ChangeAccountAlertPopup.h"
#include "shell/ConnectSNSPopup.h"
#include "shell/PlatformManager.h"
#include "shell/ShellTest.h"

namespace Tarn {
namespace {

using Platform::GiveAnswer;

class AccountLinksTest : public ShellTest {
 protected:
  AccountLinksTest() {
    // Each message has a text of its own, so comparing the text shows which one came up.
    texts = {{UITextEnum::SETTING_ON_LINK, "linked"},
             {UITextEnum::SETTING_NOT_ON_LINK, "not linked"},
             {UITextEnum::SETTING_ACCOUNT_DISCONNECT_ALERT, "It is linked"},
             {UITextEnum::SETTING_SNS_ALEADY_LINKED_ALERT, "Somebody else's"},
             {UITextEnum::LOBBY_MAIN_EXIT_GAME, "Start again"},
             {UITextEnum::SVR_OTHER_ERROR, "Server trouble"}};
  }
  // Somebody plays with the account that the player of this phone will sign in with.
  void SetUp() override {
    ShellTest::SetUp();
    StartLogin();
    Touch("m_Googlebtn");
    ASSERT_TRUE(Until([&] { return result == "in"; }));
    other = TarnHandler::GetUidUser();
    // Without this the next login would lead back to the first account, and the two would not
    // differ.
    TarnHandler::ClearLoginInfo();
    StartGame();
    LogIn();
    guest = TarnHandler::GetUidUser();
    ASSERT_NE(guest, other);
  }
  void Connect(SNSConnectType type) {
    // Reset for each attempt, so that an earlier success can't end the next wait.
    isLinked = false;
    AccountLinks::ConnectSNS(type, Free([this] { isLinked = true; }));
  }
  // Starts the game afresh and tells which account the stored login leads to.
  int64_t NextStart() {
    StartGame();
    LogIn();
    return TarnHandler::GetUidUser();
  }

  int64_t other = 0, guest = 0;
  bool isLinked = false;
};

TEST_F(AccountLinksTest, AGuestKeepsTheAccountWithAnotherLogin) {
  GiveAnswer("account", "interactive", Map{{"id", "222"}});  // nobody's yet
  Connect(SNSConnectType::GOOGLE);
  ASSERT_TRUE(Until([&] { return isLinked; }));
  EXPECT_TRUE(TarnHandler::privateData.ExistGoogleLogin());
  Connect(SNSConnectType::GOOGLE);
  // No wait is needed: ConnectSNS stops in ShowIfConnected and makes no request.
  EXPECT_EQ(Dialog(), "It is linked");
  EXPECT_EQ(NextStart(), guest);
  EXPECT_TRUE(PlatformManager::Inst()->IsConnected(SNSConnectType::GOOGLE));

  Connect(SNSConnectType::GOOGLE);
  Touch("m_ButtonTexts[0]");
  // As if the answer had been lost: linked, but not known to be.
  TarnHandler::privateData.idGoogle.clear();
  // The server now names the guest himself as the holder, which has to count as success and not as
  // somebody else's account.
  GiveAnswer("account", "interactive", Map{{"id", "222"}});
  isLinked = false;
  Connect(SNSConnectType::GOOGLE);
  ASSERT_TRUE(Until([&] { return isLinked; }));

  TarnHandler::privateData.idGoogle.clear();
  // By now the player logs in with Google and is no guest any more, so he is refused instead of
  // being given the choice.
  Connect(SNSConnectType::GOOGLE);  // the first one's
  ASSERT_TRUE(Until([&] { return Dialog() != ""; }));
  EXPECT_EQ(Dialog(), "Somebody else's");
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(AccountLinksTest, AGuestMayTakeTheOtherAccount) {
  Connect(SNSConnectType::GOOGLE);
  ASSERT_TRUE(Until([&] { return IsShown("OnClickBtnYes"); }));
  Touch("OnClickCancel");
  // Cancelling signs out of the platform, and the account stays the guest's.
  ASSERT_TRUE(Until([] { return !PlatformManager::Inst()->isSignedIn(); }));
  EXPECT_EQ(NextStart(), guest);

  Connect(SNSConnectType::GOOGLE);
  ASSERT_TRUE(Until([&] { return IsShown("OnClickBtnYes"); }));
  Touch("OnClickBtnYes");
  EXPECT_EQ(Dialog(), "Start again");
  EXPECT_EQ(NextStart(), other);
}

TEST_F(AccountLinksTest, AGuestMayKeepTheAccountAndTakeTheLogin) {
  Connect(SNSConnectType::GOOGLE);
  ASSERT_TRUE(Until([&] { return IsShown("OnClickBtnNo"); }));
  // Declining the other account moves its link to the guest's, so the next start still leads to
  // guest.
  Touch("OnClickBtnNo");
  ASSERT_TRUE(Until([&] { return isLinked; }));
  EXPECT_EQ(NextStart(), guest);
}

TEST_F(AccountLinksTest, WithoutTheServerNothingIsRepeated) {
  server.listener().Misbehave(Practice::Fault::Close, 1, "/platform");
  Connect(SNSConnectType::GOOGLE);
  ASSERT_TRUE(Until([&] { return !topDialogs->GetShowPopups().empty(); }));
  EXPECT_EQ(Text("m_BodyTexts"), "Server trouble");
}

TEST_F(AccountLinksTest, ThePopupShowsWhatIsLinked) {
  // Set by hand, so the second item shows as linked without a login.
  TarnHandler::privateData.idTuvo = "ann";
  auto popup = GlobalPopupManager::Inst()->ShowPopup(TemplateOf<ConnectSNSPopup>(), {true});
  EXPECT_EQ(Text("SNSConnectItem/m_TextLinkage"), "not linked");
  EXPECT_EQ(Text("SNSConnectItem[1]/m_TextLinkage"), "linked");
  Touch("SNSConnectItem[1]/OnClickBtn");
  EXPECT_EQ(Dialog(), "It is linked");
  Touch("m_ButtonTexts[0]");
  EXPECT_FALSE(IsShown("OnClickBtnGuestSelction"));
  GiveAnswer("account", "interactive", Map{{"id", "222"}});
  Touch("OnClickBtn");
  ASSERT_TRUE(Until([&] { return Text("SNSConnectItem/m_TextLinkage") == "linked"; }));
  Touch("OnClickBtnHide");
  EXPECT_FALSE(popup->isShow());
}

}  // namespace
}  // namespace Tarn
