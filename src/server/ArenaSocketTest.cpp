/*
 * Plays arena matches against a scripted game server and a small arena server on the local
 * machine. Match lets the game server answer with the arena's port, which opens the socket, and
 * Join also waits for the join message. The tests then send texts from the arena's side or take
 * the network away. They check what the arena received and said_, where the fixture notes each
 * command and how the connection ended, in order.
 */
#include "server/ArenaSocket.h"

#include <gmock/gmock.h>

#include "account/AccountDataStore.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneObject.h"
#include "framework/Container.h"
#include "framework/Json.h"
#include "framework/LCG.h"
#include "platform/Device.h"
#include "practice/FrameLoop.h"
#include "practice/Listener.h"
#include "practice/ScriptedServer.h"
#include "server/ServerTime.h"

namespace Tarn {
namespace {

using Practice::RunUntilTold;
using testing::ElementsAre;

// The arena server's end. Texts in both directions are kept in order.
class Arena {
 public:
  uint16_t port() const { return listener_.port(); }
  void Send(const std::string& text) {
    std::lock_guard hold(lock_);
    // Compressed first and masked second; OnFrame undoes the same two steps in reverse for what
    // the client sends.
    std::string frame = ZU::Util::Compress(text);
    socket_->Send(out_.mask(frame));
  }
  std::vector<std::string> Take() {
    std::lock_guard hold(lock_);
    return std::exchange(received_, {});
  }
  size_t count() {
    std::lock_guard hold(lock_);
    return received_.size();
  }

 private:
  // Each connection starts over, with fresh masks and the client's key still to come, so one Arena
  // serves several matches in a test.
  void Meet(std::shared_ptr<Practice::Socket> s) {
    std::lock_guard hold(lock_);
    socket_ = s;
    isOpen_ = false;
    in_ = ZU::LCGMask::NumericalRecipes(1);
    s->onMessage = [this](std::string frame) { OnFrame(std::move(frame)); };
    // Sent after onMessage is set, so that the client's reply finds its handler. The length is
    // given because the text holds zero bytes and would otherwise end at the first.
    s->Send(std::string("\1\0\0\0", 4));
  }
  void OnFrame(std::string frame) {
    std::lock_guard hold(lock_);
    // The first frame is the client's key, neither masked nor compressed. Only the frames after it
    // are texts.
    if (std::exchange(isOpen_, true)) {
      received_.push_back(ZU::Util::Decompress(in_.mask(frame)));
      return;
    }
    uint32_t key = 0;
    // Lowest byte first: the bytes 4, 3, 2, 1 give 0x01020304. Without the unsigned cast a byte
    // above 127 could be sign-extended and spoil the higher bits.
    for (int i = 3; i >= 0; --i) key = key << 8 | static_cast<uint8_t>(frame[i]);
    out_ = ZU::LCGMask::NumericalRecipes(key);
  }

  std::mutex lock_;
  std::shared_ptr<Practice::Socket> socket_;
  bool isOpen_ = false;
  ZU::LCGMask in_ = ZU::LCGMask::NumericalRecipes(0), out_ = in_;
  std::vector<std::string> received_;
  // Declared last, so it is built after the lock and the members that its callbacks use, and
  // destroyed before them.
  Practice::Listener listener_{[](auto&) { return Practice::Reply{404, {}}; },
                               [this](auto s) { Meet(std::move(s)); }};
};

class ArenaSocketTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    oldSink_ = SetLogSink([](auto, auto) {});
    // The store has to exist before a match: the host info writes seqRoom into its arena record,
    // and the join reads it back.
    SceneObject::Make("account")->Add<AccountDataStore>();
    Frame(0.02);
    TarnHandler::Init(server_.url());
    TarnHandler::privateData.uidUser = 7;
    // Subscribed after ResetWorld(), which empties both delegates.
    TarnHandler::onReceiveSocketMessageDelegate +=
        Free([this](const std::string& cmd, const Map&) { said_.push_back(cmd); });
    TarnHandler::onDisconnectedSocketDelegate +=
        Free([this](bool byClient) { said_.push_back(byClient ? "closed" : "lost"); });
  }
  void TearDown() override {
    ResetWorld();
    SetLogSink(oldSink_);
  }
  // The answer to the matching; the join follows a second after the socket has opened.
  void Match(int32_t seqRoom) {
    server_.Answer("arenaMatchEnter",
                   {{"arenaHostInfo", Map{{"host", "127.0.0.1"},
                                          {"port", std::to_string(arena_.port())},
                                          {"seqRoom", seqRoom}}}});
    TarnHandler::Request(TarnHandler::GetUserHeaderString("req", "arenaMatchEnter"));
    // Holds as soon as the client object exists, which can be before the socket has opened and is
    // before the join is sent.
    EXPECT_TRUE(Practice::RunUntil([] { return TarnHandler::IsConnectedArenaSocket(); }));
  }
  void Join() {
    Match(3);
    EXPECT_TRUE(Practice::RunUntil([&] { return arena_.count() == 1; }, 0.02, 200000));
    EXPECT_THAT(arena_.Take(), ElementsAre(R"({"cmd":"arenaJoin","uidUser":7,"seqRoom":3})"));
  }

  Practice::ScriptedServer server_;
  Arena arena_;
  std::vector<std::string> said_;
  LogSink oldSink_;
};

TEST_F(ArenaSocketTest, AMatchFromJoiningToItsResult) {
  Join();
  arena_.Send(R"({"cmd":"arenaStart","time":"5000"})");
  arena_.Send(R"({"no":"command"})");
  arena_.Send("[]");
  arena_.Send(R"({"cmd":"arenaResult","result":"win","reason":"disconnect"})");
  // Four texts were sent, but the two without a command never reach the delegate.
  EXPECT_TRUE(RunUntilTold([&] { return said_.size() == 2; }));
  EXPECT_THAT(said_, ElementsAre("arenaStart", "arenaResult"));
  // The time came as the text "5000"; a clock this low shows that it was read as a number and
  // taken over.
  EXPECT_TRUE(Practice::RunUntil([] { return TarnHandler::serverTime() < 100000; }));
  EXPECT_EQ(TarnHandler::recvArenaResult, ArenaResult::Win);
  EXPECT_TRUE(TarnHandler::isArenaResultByDisconnected);

  TarnHandler::doArenaReady();
  TarnHandler::doArenaFinish(ArenaResult::Draw);
  EXPECT_TRUE(RunUntilTold([&] { return arena_.count() == 2; }));
  EXPECT_THAT(arena_.Take(),
              ElementsAre(R"({"cmd":"arenaReady"})", R"({"cmd":"arenaFinish","result":"draw"})"));
  TarnHandler::CloseArenaSocket();
  EXPECT_TRUE(RunUntilTold([&] { return !TarnHandler::IsConnectedArenaSocket(); }));
  EXPECT_EQ(said_.back(), "closed");
}

TEST_F(ArenaSocketTest, ClosingCancelsTheJoin) {
  Match(3);
  TarnHandler::CloseArenaSocket();
  EXPECT_TRUE(RunUntilTold([&] { return !TarnHandler::IsConnectedArenaSocket(); }));
  // Gives a join that was still pending frames to run in; none may arrive.
  Practice::RunFrames(100);
  EXPECT_EQ(arena_.count(), 0);

  Match(3);
  // The client may still be set when the next host info comes. A new connection is made all the
  // same, because isCalledByClose marks the old one as given up.
  TarnHandler::CloseArenaSocket();
  Join();  // the next match doesn't wait for the end of the last
}

TEST_F(ArenaSocketTest, ANetworkMayBeLostBeforeTheFirstWord) {
  Join();
  Platform::Device::SetNetworkReachable(false);
  // The arena has sent no text yet, so this relies on the watch that the socket's opening starts.
  EXPECT_TRUE(Practice::RunUntil([&] { return !said_.empty(); }, 0.02, 200000));
  EXPECT_THAT(said_, ElementsAre("lost"));
}

TEST_F(ArenaSocketTest, WithoutANetworkTheConnectionCountsAsLost) {
  Join();
  arena_.Send(R"({"cmd":"arenaJoined"})");
  EXPECT_TRUE(RunUntilTold([&] { return said_.size() == 1; }));
  // Silence alone must not end the connection while the network is up.
  Practice::RunFrames(500);
  EXPECT_TRUE(TarnHandler::IsConnectedArenaSocket());
  Platform::Device::SetNetworkReachable(false);
  EXPECT_TRUE(Practice::RunUntil([&] { return said_.size() == 2; }, 0.02, 200000));
  // The client itself closes the socket here, yet the listeners must hear that it was lost.
  EXPECT_EQ(said_.back(), "lost");
}

}  // namespace
}  // namespace Tarn
