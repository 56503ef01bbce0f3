/*
 * Runs requests against a scripted server and checks order, repetition, errors, closing, polling
 * and waiting routines. The replaced screen hooks and the actions set by Tell all write into one
 * list of texts, so a single comparison covers both what happened and in which order. Popups are
 * answered by calling the stored button actions. Time passes only in the frames that a test runs,
 * so a test sends first and then lets Said or RunUntil drive the answers in.
 */
#include "server/QXRequest.h"

#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "data/types/ServerError.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneData.h"
#include "engine/SceneObject.h"
#include "framework/Global.h"
#include "practice/FrameLoop.h"
#include "practice/Replaced.h"
#include "practice/ScriptedServer.h"
#include "server/ClientHooks.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {
namespace {

using Practice::RunFrames;
using Practice::RunUntil;
using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> said;
// One click action for each popup, in the order shown; a test calls it to press the button.
std::vector<Action<>> buttons;

bool isConnecting, isPollingPaused;
// The requests that block the input at present. A request that blocks twice counts once.
std::set<const QXRequest*> blocks;

// Takes the place of the screens while it lives.
struct Screens {
  template <class T>
  using Replaced = Practice::Replaced<T>;
  Replaced<decltype(ClientHooks::ShowOverlayPopup)> popup{
      ClientHooks::ShowOverlayPopup,
      [](const std::string&, const std::string& alias, Action<> click) {
        said.push_back(alias);
        buttons.push_back(std::move(click));
      }};
  Replaced<decltype(ClientHooks::ShowBaseLootingPopup)> raid{ClientHooks::ShowBaseLootingPopup,
                                                             [] { said.push_back("raid"); }};
  Replaced<decltype(ClientHooks::RestartApp)> restart{ClientHooks::RestartApp,
                                                      [] { said.push_back("restart"); }};
  // Signs out at once, so a restart that depends on it follows within the same click.
  Replaced<decltype(ClientHooks::SignOut)> signOut{ClientHooks::SignOut,
                                                   [](Action<> then) { then(); }};
  Replaced<decltype(ClientHooks::Connecting)> connecting{
      ClientHooks::Connecting, [](bool isShow, bool) { isConnecting = isShow; }};
  Replaced<decltype(ClientHooks::BlockInput)> block{ClientHooks::BlockInput,
                                                    [](const QXRequest* r, bool on) {
                                                      if (on)
                                                        blocks.insert(r);
                                                      else
                                                        blocks.erase(r);
                                                    }};
  Replaced<decltype(ClientHooks::isPollingPaused)> paused{ClientHooks::isPollingPaused,
                                                          [] { return isPollingPaused; }};
};

class QXRequestTest : public testing::Test {
 protected:
  void SetUp() override {
    // Comes first, since it empties the list of requests that an earlier test may have left. The
    // records below are globals and outlast a test as well, hence their clearing.
    ResetWorld();
    said.clear();
    buttons.clear();
    isPollingPaused = false;
    blocks.clear();
    oldSink_ = SetLogSink([this](LogLevel, std::string_view text) {
      // Guards the text against log lines that arrive from other threads.
      std::lock_guard hold(lock_);
      log_ += std::string(text) + "\n";
    });
    // A text that can be searched for in the log, to prove that the token never gets there.
    TarnHandler::privateData.RellToken = "SECRET";
    TarnHandler::Init(server_.url());
  }
  void TearDown() override {
    ResetWorld();
    // The sink captures this fixture, so it must be replaced before the fixture goes.
    SetLogSink(oldSink_);
  }
  Rec<QXRequest> Send(const std::string& cmd) {
    return Tell(TarnHandler::Request(TarnHandler::GetUserHeaderString("req", cmd)), cmd);
  }
  // The actions are set after the sending. That is early enough, because an answer is acted on
  // only in a later frame.
  static Rec<QXRequest> Tell(Rec<QXRequest> r, std::string cmd) {
    return r->SetSuccessAction(Free([cmd] { said.push_back(cmd); }))
        ->SetFailureAction(Free([cmd](const std::string& e) { said.push_back(cmd + " " + e); }));
  }
  std::vector<std::string> Said(size_t count) {
    EXPECT_TRUE(RunUntil([&] { return said.size() >= count; }));
    // Gives surplus entries the chance to appear, so that they spoil the caller's comparison
    // instead of leaking into the next one.
    RunFrames(3);
    return std::exchange(said, {});
  }

  Screens screens_;
  Practice::ScriptedServer server_;
  std::mutex lock_;
  std::string log_;
  LogSink oldSink_;
};

TEST_F(QXRequestTest, OneAtATimeInOrder) {
  Send("a")->SetSuccessAction(Free([this] {
    // Shows that the next request starts before the actions of the finished one run.
    said.push_back("b is on its way: " + std::to_string(TarnHandler::isRequesting()));
    // Sent from within an action, so it lines up behind "b".
    Send("c");
  }));
  Send("b");
  EXPECT_TRUE(isConnecting);
  // The one under way and the queued one both block.
  EXPECT_EQ(blocks.size(), 2);
  EXPECT_THAT(Said(4), ElementsAre("a", "b is on its way: 1", "b", "c"));
  EXPECT_THAT(server_.TakeCommands(), ElementsAre("a", "b", "c"));
  EXPECT_FALSE(isConnecting);
  EXPECT_THAT(blocks, IsEmpty());
}

TEST_F(QXRequestTest, FailedDeliveriesAreRepeatedAndThenWaitForThePlayer) {
  // Three failures lead to the first popup. The fourth meets the try after the first click and
  // brings the popup back at once; the try after the second click gets through.
  server_.listener.Misbehave(Practice::Fault::Close, 4);
  Send("a");
  EXPECT_THAT(Said(1), ElementsAre("superoverlaynetworkpopup"));
  EXPECT_FALSE(isConnecting);
  // Has to wait behind the held request, so nothing is said until "a" is settled.
  Send("b");
  RunFrames(10);
  EXPECT_THAT(said, IsEmpty());
  buttons.at(0)();
  EXPECT_THAT(Said(1), ElementsAre("superoverlaynetworkpopup"));
  buttons.at(1)();
  EXPECT_THAT(Said(2), ElementsAre("a", "b"));
}

TEST_F(QXRequestTest, AQuestionThatWentWithItsSceneIsAskedAgain) {
  server_.listener.Misbehave(Practice::Fault::Close, 3);
  Send("a");
  EXPECT_THAT(Said(1), ElementsAre("superoverlaynetworkpopup"));
  // Destroys the click action unused, as happens when a scene takes its popup along. The loss
  // itself must bring the question up again.
  buttons.clear();
  EXPECT_THAT(Said(1), ElementsAre("superoverlaynetworkpopup"));
  std::exchange(buttons, {}).at(0)();
  EXPECT_THAT(Said(1), ElementsAre("a"));
}

TEST_F(QXRequestTest, SilentRequestsFailAtOnceAndShowNothing) {
  // Two faults serve two requests, as a silent one is not tried again.
  server_.listener.Misbehave(Practice::Fault::Cut, 2);
  const std::string json = TarnHandler::GetUserHeaderString("req", "a");
  Tell(TarnHandler::SilentRequest(json), "a");
  EXPECT_FALSE(isConnecting);
  EXPECT_THAT(Said(1), ElementsAre("a NETWORK_ERROR"));
  // Without any action its failure leaves no trace, although the default failure action is still
  // switched on.
  auto quiet = TarnHandler::SilentRequest(json);
  EXPECT_TRUE(RunUntil([&] { return quiet->isFinish(); }));
  EXPECT_THAT(said, IsEmpty());
}

TEST_F(QXRequestTest, ErrorsHaveTheirReactions) {
  const struct {
    const char* err;
    std::vector<std::string> expected;
  } cases[] = {{"28000", {"x 28000"}},
               {ServerError::LOGIN_ERROR, {"superoverlaypopup", "restart"}},
               {ServerError::OVERLAP_LOGIN, {"superoverlaypopup", "restart"}},
               // Whoever waits for the request goes on; the player has been told.
               {ServerError::BASE_RAID_BATTLE_ING, {"raid", "x "}},
               {ServerError::BUFF_EVENT_ERROR, {"superoverlaypopup", "x "}}};
  for (auto& c : cases) {
    server_.Answer("x", {}, c.err);
    Send("x");
    RunUntil([] { return !said.empty(); });
    // A restart follows only from the click. For the buff error the failure action has run
    // already, and the click adds nothing to the list.
    if (!buttons.empty()) buttons.back()();
    EXPECT_EQ(Said(1), c.expected) << c.err;
    buttons.clear();
  }
  server_.Answer("x", {}, "9");
  // With its failure action cleared, the request falls back on the standard popup.
  Send("x")->SetFailureAction(nullptr);
  EXPECT_THAT(Said(1), ElementsAre("superoverlaypopup"));
  EXPECT_THAT(log_, testing::Not(testing::HasSubstr("SECRET")));
}

TEST_F(QXRequestTest, CloseDropsWhatIsUnderWay) {
  // A time far in the past: had the dropped answer been merged, the server time would be near
  // 1000.
  server_.Answer("a", {{"time", 1000}});
  Send("a");
  Send("b");
  Send("poll")->SetPollingInterval(1);
  TarnHandler::Close();
  EXPECT_FALSE(TarnHandler::isRequesting());
  Send("c");
  EXPECT_THAT(Said(1), ElementsAre("c"));
  RunFrames(200);
  EXPECT_THAT(said, IsEmpty());
  // "b" and "poll" were still queued and never left. "a" was on its way already, so it may arrive
  // before or after "c".
  EXPECT_THAT(server_.TakeCommands(), testing::UnorderedElementsAre("a", "c"));
  EXPECT_GT(TarnHandler::serverTime(), 1'000'000);  // what "a" brought is left out

  // A retry popup that is still shown sends nothing any more.
  server_.listener.Misbehave(Practice::Fault::Close, 3);
  Send("d");
  Said(1);
  TarnHandler::Close();
  buttons.at(0)();
  RunFrames(20);
  EXPECT_THAT(server_.TakeCommands(), IsEmpty());
}

TEST_F(QXRequestTest, PollingGoesOnUntilItIsClosed) {
  Send("poll")->SetPollingInterval(10);
  EXPECT_TRUE(RunUntil([] { return said.size() == 3; }));
  // The first answer comes almost at once and the next two after ten seconds each, which makes
  // about 20.
  EXPECT_NEAR(Platform::Clock::Seconds(), 20, 1);
  isPollingPaused = true;
  // Time runs on during the pause, but Poll holds the sending back.
  RunFrames(1000);
  EXPECT_EQ(said.size(), 3);
  isPollingPaused = false;
  EXPECT_TRUE(RunUntil([] { return said.size() == 4; }, 0.02, 20));
  TarnHandler::Close();
  RunFrames(1000);
  EXPECT_EQ(said.size(), 4);
}

class Flow : public Component {
  SCENE_CLASS(Flow, Component)
 public:
  // The parameters are values because the routine outlives the call that starts it.
  Routine Run(Rec<QXRequest> request, bool forSuccess, std::string name) {
    if (forSuccess)
      co_await request->WaitForSuccessResponse();
    else
      co_await request->WaitForResponse();
    said.push_back(name);
  }
  Routine CountRewards(Rec<QXRequest> request) {
    co_await request->WaitForResponse();
    said.push_back(std::to_string(AccountDataStore::instance()->GetRewardDataCount()));
  }
};
SCENE_DATA(Flow)

TEST_F(QXRequestTest, FlowsWaitForTheirOwnRequestOnly) {
  auto flow = SceneObject::Make("flow")->Add<Flow>();
  server_.Answer("bad", {}, "9");
  // Neither action nor popup is left, so only the routines can add to the list.
  auto bad = Send("bad")->SetFailureAction(nullptr)->SetActiveDefaultFailureAction(false);
  flow->StartRoutine(flow->Run(bad, false, "answered"));
  // Must be stopped by the failure; the successes of other requests further down must not wake it
  // either.
  flow->StartRoutine(flow->Run(bad, true, "wrong"));
  EXPECT_THAT(Said(1), ElementsAre("answered"));
  for (int i = 0; i < 3; ++i) Send("good");
  EXPECT_THAT(Said(3), ElementsAre("good", "good", "good"));
  flow->StartRoutine(flow->Run(bad, false, "at once"));
  // Compared without running a frame: the wait for a finished request does not suspend the
  // routine.
  EXPECT_THAT(said, ElementsAre("at once"));
}

TEST_F(QXRequestTest, WhoeverWaitsFindsWhatTheRequestBrought) {
  const auto object = SceneObject::Make("account");
  object->Add<AccountDataStore>();
  const auto flow = object->Add<Flow>();
  server_.Answer("a", {{"rewards", List{Map{{"type", "gold"}, {"id", 0}, {"value", 5}}}}});
  const auto request = TarnHandler::Request(TarnHandler::GetUserHeaderString("req", "a"));
  flow->StartRoutine(flow->CountRewards(request));
  // The true makes this request clear the pending rewards, as the final count of 0 shows. It is
  // queued before "a" is answered, yet the routine waiting for "a" must still find the one reward.
  Tell(TarnHandler::Request(TarnHandler::GetUserHeaderString("req", "b"), true), "b");
  EXPECT_THAT(Said(2), ElementsAre("1", "b"));
  EXPECT_EQ(AccountDataStore::instance()->GetRewardDataCount(), 0);
}

}  // namespace
}  // namespace Tarn
