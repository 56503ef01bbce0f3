/*
 * Runs HTTPClient against a scripted server while the test drives the frames. The handler's
 * operations and the callback from Say() append to the same list, said_, so one comparison shows
 * both what arrived and in which order. Answered waits for a number of entries and then takes
 * them, leaving the list empty for the next step. The last two tests cover the request ids and the
 * router's stored replies.
 */
#include "net/HTTPClient.h"

#include <gmock/gmock.h>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "framework/Container.h"
#include "framework/Json.h"
#include "net/RellRouterHandler.h"
#include "practice/FrameLoop.h"
#include "practice/ScriptedServer.h"

namespace ZU {
namespace {

using Practice::RunUntil;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

class HTTPClientTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    oldSink_ = SetLogSink([this](LogLevel, std::string_view text) {
      std::lock_guard hold(lock_);
      log_ += std::string(text) + "\n";
    });
    MessageHandler handler;
    handler.Add("evtUser", std::function<void(const Map&)>([this](const Map& m) {
                  said_.push_back("user " + Util::JsonEncode(m));
                }));
    handler.Add("evtPostCount", std::function<void(int64_t)>([this](int64_t n) {
                  said_.push_back("posts " + std::to_string(n));
                }));
    client_ = std::make_shared<HTTPClient>(handler, server_.url());
    client_->SetUseCustomTimeout(true);
  }
  void TearDown() override {
    client_ = nullptr;
    ResetWorld();
    // The test's sink captures this fixture, so the old one must be back before the fixture is
    // gone.
    SetLogSink(oldSink_);
  }
  RequestCallback Say() {
    return [this](const Value& err) { said_.push_back("err " + Util::TextOf(err)); };
  }
  std::vector<std::string> Answered(size_t count) {
    EXPECT_TRUE(RunUntil([&] { return said_.size() >= count; }));
    // A few more frames let surplus entries arrive, so a second answer to one request would make
    // the comparison fail.
    Practice::RunFrames(3);
    return std::exchange(said_, {});
  }

  Practice::ScriptedServer server_;
  std::shared_ptr<HTTPClient> client_;
  std::vector<std::string> said_;
  std::mutex lock_;
  std::string log_;
  LogSink oldSink_;
};

TEST_F(HTTPClientTest, EventsComeBeforeTheAnswer) {
  server_.Answer("getUser", {{"user", Map{{"gold", 5}}}, {"postCount", 3}}, "12006/7");
  client_->SetUseSeqToken(true);
  client_->ZUERequest(R"({"cmd":"getUser","token":"SECRET"})", Say());
  EXPECT_THAT(Answered(3), ElementsAre(R"(user {"gold":5})", "posts 3", "err 12006/7"));
  // Only the start is compared, because the rest of the token depends on the clock.
  EXPECT_THAT(Util::ZUEDecode(server_.TakeBodies().at(0)), StartsWith(R"([{"seq":1,"seqToken":6)"));
  EXPECT_THAT(log_, testing::Not(HasSubstr("SECRET")));

  client_->SetUseSeqToken(false);
  client_->Request(R"({"cmd":"x"})", Say());
  Answered(1);
  // The second request has id 2, and without the token the text is exactly known.
  EXPECT_EQ(server_.TakeBodies().at(0), R"([{"seq":2,"cmd":"x"}])");
}

// What is wrong in one message costs that message only.
TEST_F(HTTPClientTest, BadMessagesAreSkipped) {
  // Nothing listens to "ntfUser" or "evtNobody", a list doesn't fit the Map that evtUser takes,
  // and the other bad ones lack a cmd, a known type or an err. The first answer with an err has
  // null, which prints as empty text; the later "2" is ignored.
  server_.AnswerText(R"([{"type":"ntf","cmd":"user","param":{}},{"type":"evt"},null,{"type":"zzz"},
      {"type":"evt","cmd":"user","param":[1]},{"type":"evt","cmd":"nobody"},
      {"type":"ans","seq":1},{"type":"ans","err":null},{"type":"ans","err":"2"},
      {"type":"evt","cmd":"postCount","param":3}])");
  client_->ZUERequest(R"({"cmd":"x"})", Say());
  EXPECT_THAT(Answered(2), ElementsAre("posts 3", "err "));  // one request, one answer
}

TEST_F(HTTPClientTest, UnreadableRepliesFail) {
  // The object is no list, 1 is no message, and the last two are well formed but hold no usable
  // answer. Without a retry hook each of them ends in kNetworkError.
  for (const char* text : {"", "{}", "[1]", "nonsense", "[]", R"([{"type":"ans","seq":1}])"}) {
    server_.AnswerText(text);
    client_->ZUERequest(R"({"cmd":"x"})", Say());
    EXPECT_THAT(Answered(1), ElementsAre("err NETWORK_ERROR")) << text;
  }
  // Whoever has the answer hears nothing of what follows it.
  server_.AnswerText(R"([{"type":"ans","err":null},5])");
  client_->ZUERequest(R"({"cmd":"x"})", Say(), -1, [&](auto) { said_.push_back("retry"); });
  EXPECT_THAT(Answered(1), ElementsAre("err "));
}

TEST_F(HTTPClientTest, ASilentServerIsTriedAgainWithTheSameBytes) {
  // One fault for each of the first two tries, so the hook is called twice and the third try gets
  // through.
  server_.listener.Misbehave(Practice::Fault::Silent);
  server_.listener.Misbehave(Practice::Fault::Close);
  std::function<void()> resend;
  client_->SetUseSeqToken(true);
  client_->ZUERequest(R"({"cmd":"x"})", Say(), 5000, [&](auto again) { resend = again; });
  ASSERT_TRUE(RunUntil([&] { return resend != nullptr; }));
  // The request's own time-out of 5000 ms must have run, not the client's default of 10000.
  EXPECT_GE(Platform::Clock::Seconds(), 5);
  EXPECT_TRUE(said_.empty());
  // A text built anew would now carry a later token. The comparison at the end shows that the
  // resend kept the old one.
  Platform::Clock::Advance(100);
  client_->CreateSeqToken();
  // Emptied before the call, so that the wait below ends only when the hook has been called a
  // second time.
  std::exchange(resend, nullptr)();
  ASSERT_TRUE(RunUntil([&] { return resend != nullptr; }));
  resend();
  EXPECT_THAT(Answered(1), ElementsAre("err "));
  // The time-outs of the earlier tries don't touch later requests.
  client_->ZUERequest(R"({"cmd":"y"})", Say());
  EXPECT_THAT(Answered(1), ElementsAre("err "));
  auto requests = server_.TakeRequests();
  EXPECT_EQ(*requests.at(0).Find("seq"), 1);
  EXPECT_LT(requests.at(0).Find("seqToken")->AsInt(), requests.at(1).Find("seqToken")->AsInt());
}

TEST_F(HTTPClientTest, RequestIdsGoRound) {
  MsgRequest ids;
  EXPECT_EQ(ids.GetRequestID({}), 1);
  // Id 1 stays taken, while 2 to 65534 are each released at once. The next id wraps to 0, and the
  // one after skips 1, still in use, and gives 2.
  for (int i = 2; i < 65535; ++i) ids.ReleaseRequestID(ids.GetRequestID({}));
  EXPECT_EQ(ids.GetRequestID({}), 0);
  EXPECT_EQ(ids.GetRequestID({}), 2);
}

TEST_F(HTTPClientTest, TheRouterKeepsWhatItSaidLast) {
  RellRouterHandler::setURL(server_.url());
  server_.Answer("rellServerInfo",
                 {{"rellServerInfo", Map{{"serverURL", "http://a"}, {"type", "maintenance"}}}});
  // This second reply has no type, so the type checked below can only come from the first, while
  // the URL is replaced.
  server_.Answer("rellServerInfo", {{"rellServerInfo", Map{{"serverURL", "http://b"}}}});
  server_.Answer("maintenance",
                 {{"maintenance", Map{{"maintenanceMessage", R"({"ko":"K","default":"D"})"}}}});
  RellRouterHandler::doRellServerInfo("p", "g", "v", Say());
  Answered(1);
  RellRouterHandler::doRellServerInfo("p", "g", "v", Say());
  Answered(1);
  EXPECT_EQ(RellRouterHandler::serverURL(), "http://b");
  EXPECT_EQ(RellRouterHandler::type(), "maintenance");
  RellRouterHandler::doMaintenance("p", "g", "v", Say());
  Answered(1);
  // "ko" has a text of its own; "fr" has none and falls back to "default".
  EXPECT_EQ(RellRouterHandler::Maintenance().value().GetBody("ko"), "K");
  EXPECT_EQ(RellRouterHandler::Maintenance().value().GetBody("fr"), "D");
  EXPECT_EQ(Util::JsonEncode(*server_.TakeRequests().at(0).Find("param")),
            R"({"prjCode":"p","game":"g","version":"v"})");
}

}  // namespace
}  // namespace ZU
