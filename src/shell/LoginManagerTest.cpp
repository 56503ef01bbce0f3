/*
 * Plays whole logins from the touch to the caller's result, against practice servers that can be
 * told to fail, refuse or announce maintenance. StartGame stands for a restart, StartLogin for the
 * touch on the title screen, and result tells which of the login's actions has run. Most tests
 * compare the user id before and after, because a changed id means that the player has got another
 * account. The others look at the popups on the way and at what is stored or logged.
 */
#include "shell/LoginManager.h"

#include "net/PersistentStore.h"
#include "platform/Files.h"
#include "platform/WebView.h"
#include "practice/ScriptedServer.h"
#include "server/Login.h"
#include "shell/GameManager.h"
#include "shell/PlatformManager.h"
#include "shell/ShellTest.h"
#include "ui/BackButtonManager.h"

namespace Tarn {
namespace {

class LoginManagerTest : public ShellTest {
 protected:
  LoginManagerTest() {
    // These are the texts the tests compare popups with. 300007 is the number LoginManager uses
    // for a login that couldn't be saved, and is cast because it is used there as a plain number.
    texts = {{UITextEnum::SVR_OTHER_ERROR, "Server trouble"},
             {UITextEnum::SVR_LOGIN_NOMATCH, "Log in again"},
             {static_cast<UITextEnum>(300007), "Free some space"},
             {UITextEnum::POPUP_CHANGE_ACCOUNT_ALERT_OK_MESSAGE2, "The guest is lost"},
             {UITextEnum::BUILTIN_GAME_EXIT_MAINTENANCE, "Goodbye"}};
  }
  // Popups of the overlay are kept in topDialogs, apart from those in dialogs, so waiting for the
  // latter would miss them.
  bool IsOverlayShown() { return !topDialogs->GetShowPopups().empty(); }
};

TEST_F(LoginManagerTest, TheFirstStartAsksAndTheNextOnesRemember) {
  StartLogin();
  EXPECT_TRUE(IsShown("m_Googlebtn"));
  EXPECT_FALSE(IsShown("m_Applebtn"));
  Touch("OnClickGuest");
  EXPECT_TRUE(LoginManager::isLoginProcessing);
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  EXPECT_TRUE(LoginManager::isLogined);
  const int64_t uid = TarnHandler::GetUidUser();
  EXPECT_TRUE(PlatformManager::Inst()->IsGuestAccount());

  StartGame();
  // The flag is static, so this shows that the restart itself has cleared it.
  EXPECT_FALSE(LoginManager::isLogined);
  StartLogin();
  // A guest is stored now, so Login goes straight to the guest flow and the choice stays hidden.
  EXPECT_FALSE(IsShown("OnClickGuest"));
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  EXPECT_EQ(TarnHandler::GetUidUser(), uid);
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(LoginManagerTest, WithoutTheServersThePlayerIsToldAndTriesAgain) {
  StartLogin();
  // One connection to the platform is closed. The touch on the popup's button then tries again and
  // gets through, without another choice.
  server.listener().Misbehave(Practice::Fault::Close, 1, "/platform");
  Touch("OnClickGuest");
  ASSERT_TRUE(Until([&] { return IsOverlayShown(); }));
  EXPECT_EQ(Text("m_BodyTexts"), "Server trouble");
  Touch("m_ButtonTexts[0]");
  ASSERT_TRUE(Until([&] { return result == "in"; }));
}

TEST_F(LoginManagerTest, ARefusedLoginLeadsToTheChoice) {
  // Only the game's server is replaced, so the platform still accepts the login and the refusal
  // comes from the second step.
  Practice::ScriptedServer strict;
  TarnHandler::Init(strict.url());
  strict.Answer("login", {}, "12004");
  StartLogin();
  Touch("m_Googlebtn");
  ASSERT_TRUE(Until([&] { return Dialog() != ""; }));
  EXPECT_EQ(Dialog(), "Log in again");
  // LoginFail clears the flag before it shows the message, while the failure action waits for the
  // button. That is why result is checked after the touch.
  EXPECT_FALSE(LoginManager::isLoginProcessing);
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(result, "failed");

  // Still signed in on the phone, but with a new login at the platform.
  TarnHandler::Init("http://" + server.listener().Address() + "/game");
  Touch("m_Googlebtn");
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  EXPECT_TRUE(PlatformManager::Inst()->IsConnected(SNSConnectType::GOOGLE));
  // Neither the login code nor the token or the passcode may turn up in the log.
  EXPECT_FALSE(HasLogged("code-1000"));
  EXPECT_FALSE(HasLogged(TarnHandler::privateData.RellToken));
  EXPECT_FALSE(HasLogged(TarnHandler::privateData.passcode));
}

TEST_F(LoginManagerTest, ARefusedGuestCanBeginAnew) {
  StartLogin();
  Touch("OnClickGuest");
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  const int64_t uid = TarnHandler::GetUidUser();
  // The wrong passcode is saved, so the next start reads it from storage and the server refuses
  // the guest.
  TarnHandler::privateData.passcode = "changed";
  TarnHandler::SaveAccountConfig();

  StartGame();
  StartLogin();
  ASSERT_TRUE(Until([&] { return !dialogs->GetShowPopups().empty(); }));
  Touch("m_ButtonTexts[0]");
  EXPECT_TRUE(TarnHandler::LoadAccountConfig());
  EXPECT_EQ(TarnHandler::GetUidUser(), uid);  // nothing is lost yet

  StartLogin();
  ASSERT_TRUE(Until([&] { return !dialogs->GetShowPopups().empty(); }));
  Touch("m_ButtonTexts[0]");
  // The guest button asks this time: the refused login no longer counts as one to go on with, but
  // the guest is still stored.
  Touch("OnClickGuest");
  EXPECT_EQ(Dialog(), "The guest is lost");
  Touch("m_ButtonTexts[0]");
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  EXPECT_NE(TarnHandler::GetUidUser(), uid);
}

TEST_F(LoginManagerTest, AGuestIsNotLostUnasked) {
  LogIn();
  const int64_t uid = TarnHandler::GetUidUser();
  StartGame();
  server.With([](auto& s) { s.game().Refuse("login", "12001"); });
  StartLogin();
  ASSERT_TRUE(Until([&] { return !dialogs->GetShowPopups().empty(); }));
  Touch("m_ButtonTexts[0]");
  // Both other ways in must ask. The second button declines, which starts no login and leaves the
  // choice open for the next round.
  for (const char* other : {"m_Googlebtn", "OnClickTuvo"}) {
    Touch(other);
    EXPECT_EQ(Dialog(), "The guest is lost");
    Touch("m_ButtonTexts[1]");
  }
  // The other login is refused as well.
  Practice::ScriptedServer platform;
  // Here the platform refuses, before the game's server is reached. The player has agreed to lose
  // the guest, yet the same id after the restart shows that a failed login doesn't replace the
  // stored account.
  platform.Answer("rellLogin", {}, "12001");
  RellPlatformHandler::setURL(platform.url());
  Touch("m_Googlebtn");
  Touch("m_ButtonTexts[0]");
  ASSERT_TRUE(Until([&] { return !dialogs->GetShowPopups().empty(); }));
  Touch("m_ButtonTexts[0]");
  StartGame();
  LogIn();
  EXPECT_EQ(TarnHandler::GetUidUser(), uid);
}

TEST_F(LoginManagerTest, ARefusedTokenIsNotSentAgain) {
  StartLogin();
  Touch("m_Googlebtn");
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  TarnHandler::privateData.RellToken = "old";  // another phone has logged in since
  Practice::Replaced restart{ClientHooks::RestartApp, Free([&] { result = "restart"; })};
  StartLogin();
  ASSERT_TRUE(Until([&] { return IsOverlayShown(); }));
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(result, "restart");
  // The replaced RestartApp only notes a word, so nothing has reset the flag. Login would return
  // early while it is set.
  LoginManager::isLoginProcessing = false;
  StartLogin();
  EXPECT_TRUE(Until([&] { return result == "in"; }));
}

TEST_F(LoginManagerTest, ANewGuestHasNothingOfTheFormerAccount) {
  StartLogin();
  Touch("m_Googlebtn");
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  RellPlatformHandler::RellPurchaseList.push_back(Rec<RellPlatformHandler::RellPurchase>::New());
  // Called directly, since the choice is hidden once a login has succeeded.
  LoginManager::Inst()->OnClickGuest();
  // result is still "in" from the first login, so the wait also needs the kind of account to have
  // changed.
  ASSERT_TRUE(Until([&] { return result == "in" && PlatformManager::Inst()->IsGuestAccount(); }));
  EXPECT_FALSE(PlatformManager::Inst()->IsConnected(SNSConnectType::GOOGLE));
  EXPECT_TRUE(RellPlatformHandler::RellPurchaseList.empty());
}

TEST_F(LoginManagerTest, ALoginThatCantBeSavedIsToldAndSavedLater) {
  const std::string file = ZU::PersistentStore::GetPath("private.json");
  Platform::Files::MakeFolder(file);  // as on a full disk, nothing can be written there
  StartLogin();
  Touch("OnClickGuest");
  ASSERT_TRUE(Until([&] { return Dialog() != ""; }));
  EXPECT_EQ(Dialog(), "Free some space");
  Touch("m_ButtonTexts[0]");
  // A failed save doesn't fail the login: the success action runs once the message is closed.
  EXPECT_EQ(result, "in");

  Platform::Files::Delete(file);
  // With the folder gone the file can be written. This call saves the account without another
  // login.
  GameManager::Inst()->DoGameLogin();  // logged in already
  EXPECT_TRUE(Until([&] { return Platform::Files::Exists(file); }));
}

TEST_F(LoginManagerTest, TheWebLoginKeepsItsTokenForTheNextStart) {
  StartLogin();
  Touch("OnClickTuvo");
  ASSERT_TRUE(Until([] { return FindInScene<Platform::WebView>() != nullptr; }));
  // Leads the page to the address that carries the code, as after a finished sign-in. The restart
  // below then gets in without a page.
  FindInScene<Platform::WebView>()->Follow("https://login.example/done?code=ann&state=1");
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  EXPECT_TRUE(PlatformManager::Inst()->IsConnected(SNSConnectType::TUVO));
  const int64_t uid = TarnHandler::GetUidUser();
  StartGame();
  StartLogin();
  ASSERT_TRUE(Until([&] { return result == "in"; }));
  EXPECT_EQ(TarnHandler::GetUidUser(), uid);
  EXPECT_EQ(server.complaints(), 0);
}

TEST_F(LoginManagerTest, WithoutTheWebLoginThePlayerChoosesAgain) {
  Show<BackButtonManager>();
  StartLogin();
  // The single fault hits the first round, which ends with a message before a page opens. In the
  // second round the page opens and the back key closes it.
  server.listener().Misbehave(Practice::Fault::Close, 1, "/platform");
  for (const bool isPageOpened : {false, true}) {
    Touch("OnClickTuvo");
    if (isPageOpened) {
      ASSERT_TRUE(Until([] { return FindInScene<Platform::WebView>() != nullptr; }));
      Input::BackKey();  // without a word: he knows
    } else {
      ASSERT_TRUE(Until([&] { return Dialog() != ""; }));
      Touch("m_ButtonTexts[0]");
    }
    ASSERT_TRUE(Until([&] { return result == "failed"; }));
    EXPECT_FALSE(FindInScene<Platform::WebView>());
    // Without this the second round would pass on the result of the first.
    result.clear();
  }
  Touch("OnClickGuest");
  ASSERT_TRUE(Until([&] { return result == "in"; }));
}

TEST_F(LoginManagerTest, MaintenanceEndsTheGame) {
  std::string said;
  // Quitting is replaced by a note, or it would end the test as well.
  Practice::Replaced quit{ClientHooks::AppQuit, Free([&] { said = "quit"; })};
  server.With([](auto& s) { s.platform().maintenance = "Until noon"; });
  StartLogin();
  Touch("OnClickGuest");
  ASSERT_TRUE(Until([&] { return IsOverlayShown(); }));
  EXPECT_EQ(Text("m_BodyTexts"), "Until noon");
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(Dialog(), "Goodbye");
  Touch("m_ButtonTexts[0]");
  EXPECT_EQ(said, "quit");
  // Neither the success nor the failure action may run: maintenance leads only to quitting.
  EXPECT_EQ(result, "");
}

}  // namespace
}  // namespace Tarn
