/*
 * Runs the login flow against a scripted game server, with the platform's hooks replaced by ones
 * that note their name and answer at once. Hooks, popups and the final actions write to one list,
 * `said`, so each test compares the order of events as well as their presence. An error set in
 * platformError goes to the next platform answer only. SetUp stores a Google login with pass code
 * "kept", by which the tests tell whether the file survived.
 */
#include <gmock/gmock.h>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneObject.h"
#include "platform/WebView.h"
#include "practice/FrameLoop.h"
#include "practice/Replaced.h"
#include "practice/ScriptedServer.h"
#include "server/ClientHooks.h"
#include "server/Login.h"
#include "server/TarnHandler.h"
#include "server/TarnHandlerHelper.h"

namespace Tarn {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
template <class T>
using Replaced = Practice::Replaced<T>;

std::vector<std::string> said;
std::vector<Action<>> buttons;
std::string platformError;  // of the next answer
bool hasMaintenance, hasAccount;

void Answer(const char* name, const ClientHooks::Result& result) {
  said.push_back(name);
  // The exchange empties the error as it is used, so a second try succeeds unless the test sets a
  // new one.
  result(std::exchange(platformError, {}));
}

class LoginFlowTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    said.clear();
    buttons.clear();
    platformError.clear();
    hasMaintenance = hasAccount = false;
    oldSink_ = SetLogSink([this](LogLevel, std::string_view text) {
      // Guards the text, as log lines may come from more than one thread.
      std::lock_guard hold(lock_);
      log_ += text;
    });
    TarnHandler::Init(server_.url());
    TarnHandler::privateData = {.uidRell = 1, .passcode = "kept", .rellLoginType = "google"};
    // Writes the login to the file too; otherwise IsFileKept would have nothing to find.
    TarnHandler::SaveAccountConfig();
  }
  void TearDown() override {
    ResetWorld();
    // The sink holds `this`, so it has to be replaced before the fixture is gone.
    SetLogSink(oldSink_);
  }
  std::vector<std::string> Said(size_t count) {
    // Waits for at least `count` entries but hands over all of them, so an unexpected extra one
    // makes ElementsAre fail. The list is empty afterwards.
    EXPECT_TRUE(Practice::RunUntil([&] { return said.size() >= count; }));
    return std::exchange(said, {});
  }
  bool IsFileKept() {
    // Reads the file over privateData, so the login in memory is replaced as a side effect.
    TarnHandler::LoadAccountConfig();
    return TarnHandler::privateData.passcode == "kept";
  }

  Action<> success_ = [] { said.push_back("in"); };
  Action<const std::string&> fail_ = [](const std::string& e) { said.push_back("failed " + e); };
  Practice::ScriptedServer server_;
  std::mutex lock_;
  std::string log_;
  LogSink oldSink_;
  Replaced<decltype(ClientHooks::ShowOverlayPopup)> popup_{
      ClientHooks::ShowOverlayPopup, [](const std::string&, const std::string&, Action<> click) {
        // Keeps the click action instead of showing anything; a test presses the button by calling
        // it.
        said.push_back("popup");
        buttons.push_back(std::move(click));
      }};
  Replaced<decltype(ClientHooks::LoginAsGuest)> guest_{
      ClientHooks::LoginAsGuest,
      [](ClientHooks::Result, ClientHooks::Result r) { Answer("guest", r); }};
  Replaced<decltype(ClientHooks::LoginWithGoogle)> google_{
      ClientHooks::LoginWithGoogle,
      [](ClientHooks::Result, ClientHooks::Result r) { Answer("google", r); }};
  Replaced<decltype(ClientHooks::LoginWithStoredToken)> token_{
      ClientHooks::LoginWithStoredToken,
      [](ClientHooks::Result, ClientHooks::Result r) { Answer("token", r); }};
  Replaced<decltype(ClientHooks::LoginWithCode)> code_{
      ClientHooks::LoginWithCode,
      [](const std::string& state, const std::string& code, ClientHooks::Result,
         ClientHooks::Result r) { Answer((state + " code " + code).c_str(), r); }};
  Replaced<decltype(ClientHooks::GetLoginPage)> page_{
      ClientHooks::GetLoginPage, [](auto result) { result("", "http://login/page", "7"); }};
  Replaced<decltype(ClientHooks::isMaintenance)> maintenance_{ClientHooks::isMaintenance,
                                                              [] { return hasMaintenance; }};
  Replaced<decltype(ClientHooks::isSignedIn)> signedIn_{ClientHooks::isSignedIn,
                                                        [] { return hasAccount; }};
  Replaced<decltype(ClientHooks::SignIn)> signIn_{ClientHooks::SignIn,
                                                  [](Action<bool> result) { result(true); }};
};

TEST_F(LoginFlowTest, BothServersInTurn) {
  TarnHandler::GuestLogin({}, success_, fail_);
  EXPECT_THAT(Said(2), ElementsAre("guest", "in"));
  EXPECT_THAT(server_.TakeCommands(), ElementsAre("login"));
  EXPECT_TRUE(TarnHandler::m_IsGuest);

  hasAccount = true;  // signed in since before a restart
  TarnHandler::MobileLogin({}, success_, fail_);
  // No "google" comes before "in": a player already signed in goes straight to the game server.
  EXPECT_THAT(Said(1), ElementsAre("in"));

  hasMaintenance = true;
  // Throws away the login command of the step above, so that the empty list below speaks for the
  // maintenance case alone.
  server_.TakeCommands();
  TarnHandler::GuestLogin({}, success_, fail_);
  EXPECT_THAT(Said(2), ElementsAre("guest", "in"));
  EXPECT_THAT(server_.TakeCommands(), IsEmpty());
}

TEST_F(LoginFlowTest, OnlyARefusedLoginForgetsTheAccount) {
  platformError = "NETWORK_ERROR";
  TarnHandler::MobileLogin({}, success_, fail_);
  EXPECT_THAT(Said(2), ElementsAre("google", "popup"));
  EXPECT_TRUE(IsFileKept());
  platformError = "12004";
  // Pressing the popup's button repeats the platform login, this time with a refusal. As the file
  // holds no guest, it is cleared.
  buttons.at(0)();
  EXPECT_THAT(Said(2), ElementsAre("google", "failed 12004"));
  EXPECT_FALSE(IsFileKept());
}

TEST_F(LoginFlowTest, AStoredWebLoginThatRanOutOpensThePage) {
  TarnHandler::privateData.idTuvo = "id";
  // Any error but NETWORK_ERROR would do here: it makes the flow drop the token and open the page.
  platformError = "1";
  TarnHandler::TuvoLogin({}, success_, fail_);
  EXPECT_THAT(said, ElementsAre("token"));
  const auto page = FindAllInScene<Platform::WebView>().at(0);
  Practice::RunFrames(70);
  EXPECT_EQ(page->url(), "http://login/page");
  EXPECT_EQ(page->scripts().size(), 1);
  // This address has a code as well, yet the page must stay open: only the later one may end the
  // login.
  page->Follow("http://login/next?state=1&code=2");
  Practice::RunFrames(3);
  page->Follow("http://login/end?code=SECRET&state=1");
  // "token" is still in the list, as the check above didn't take it. The 7 is the state from
  // GetLoginPage, not the 1 in the address, while the code does come from the address.
  EXPECT_THAT(Said(3), ElementsAre("token", "7 code SECRET", "in"));
  EXPECT_FALSE(page);
  // The login code must not show up in the log.
  EXPECT_THAT(log_, testing::Not(testing::HasSubstr("SECRET")));
}

TEST_F(LoginFlowTest, LeavingThePageAnswersOnce) {
  auto helper = TarnHandlerHelper::Instance();
  helper->OpenWebviewURL("http://login",
                         [](const std::string& code) { said.push_back("[" + code + "]"); });
  helper->WebViewDestroy();
  // Closing again must find the action already used; a second answer would put another "[]" in the
  // list.
  helper->WebViewDestroy();
  EXPECT_THAT(said, ElementsAre("[]"));
}

}  // namespace
}  // namespace Tarn
