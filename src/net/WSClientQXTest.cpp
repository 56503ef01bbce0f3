/*
 * Runs WSClientQX and WSClient against a server in the same process. Peer plays the server's end
 * of the handshake and echoes texts; the fixture connects on a thread and writes each event into
 * said_ as a short text, and Said waits for a given number of them. The cases cover messages both
 * ways, the ways a connection ends, and lists that reach handlers.
 */
#include "net/WSClientQX.h"

#include <gmock/gmock.h>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "framework/Container.h"
#include "framework/Global.h"
#include "framework/LCG.h"
#include "net/SimpleHTTP.h"
#include "net/WSClient.h"
#include "practice/FrameLoop.h"
#include "practice/Listener.h"

namespace ZU {
namespace {

using Practice::RunUntilTold;
using testing::ElementsAre;

// The server's end: its key is 1, and each text comes back twice.
struct Peer {
  std::shared_ptr<Practice::Socket> socket;
  LCGMask out = LCGMask::NumericalRecipes(0), in = LCGMask::NumericalRecipes(1);
  bool isOpen = false;

  static void Meet(std::shared_ptr<Practice::Socket> s) {
    auto peer = std::make_shared<Peer>();
    peer->socket = s;
    // Four key bytes, lowest first, and seven more that the client must skip. The length is given
    // because the zero bytes would otherwise end the text.
    s->Send(std::string("\1\0\0\0ignored", 11));
    s->onMessage = [peer = std::move(peer)](std::string frame) { peer->Take(std::move(frame)); };
  }
  // The client's first frame must be its bare key, which starts the mask for all replies and gets
  // no reply itself.
  void Take(std::string frame) {
    if (!isOpen) {
      ASSERT_EQ(frame.size(), 4);
      uint32_t key = 0;
      for (int i = 3; i >= 0; --i) key = key << 8 | static_cast<uint8_t>(frame[i]);
      out = LCGMask::NumericalRecipes(key);
      isOpen = true;
      return;
    }
    const std::string text = Util::Decompress(in.mask(frame));
    if (text == "end") return socket->Close();
    for (int i = 0; i < 2; ++i) {
      // The bad reply is masked like the others but not compressed, so the client unmasks it and
      // then fails to decompress it.
      std::string reply = text == "garbage" ? "\1garbage" : Util::Compress(text);
      socket->Send(out.mask(reply));
    }
  }
};

class WSClientQXTest : public testing::Test {
 protected:
  void SetUp() override {
    ResetWorld();
    oldSink_ = SetLogSink([](auto, auto) {});
  }
  void TearDown() override {
    ResetWorld();
    SetLogSink(oldSink_);
  }
  std::shared_ptr<WSClientQX> Connect(const std::string& url) {
    auto client = std::make_shared<WSClientQX>(url);
    Global::InstantiateThread([this, client] {
      client->Connect([this](const SocketMessage& m) {
        // Indexed by the value of WsMessageType, so the order here has to match that enum.
        constexpr const char* names[] = {"open", "close", "error", "message"};
        said_.push_back(names[ToInt(m.Type)] + (m.Body.empty() ? "" : " " + m.Body));
      });
    });
    return client;
  }
  std::vector<std::string> Said(size_t count) {
    EXPECT_TRUE(RunUntilTold([&] { return said_.size() >= count; }));
    // A few more frames let surplus events arrive, which then make the caller's comparison fail.
    Practice::RunFrames(5);
    return std::exchange(said_, {});
  }

  Practice::Listener server_{[](auto&) { return Practice::Reply{404, {}}; }, Peer::Meet};
  std::string url_ = "ws://" + server_.Address() + "/";
  std::vector<std::string> said_;
  LogSink oldSink_;
};

TEST_F(WSClientQXTest, MessagesGoBothWaysUntilTheEnd) {
  auto client = Connect(url_);
  EXPECT_THAT(Said(1), ElementsAre("open"));
  const std::string longer(1000, 'x');
  client->Send("a");
  client->Send(longer);
  EXPECT_THAT(Said(4),
              ElementsAre("message a", "message a", "message " + longer, "message " + longer));
  client->Close();
  EXPECT_THAT(Said(1), ElementsAre("close ws.OnClose"));
  client->Send("too late");
  EXPECT_FALSE(client->IsConnected());
}

TEST_F(WSClientQXTest, EachEndIsToldOnce) {
  auto client = Connect(url_);
  Said(1);
  // Two bad replies come back, but the first breaks the session and the second is dropped: one
  // error, then the close that follows from it.
  client->Send("garbage");
  EXPECT_THAT(Said(2), ElementsAre("error", "close ws.OnClose"));
  client = Connect(url_);
  Said(1);
  client->Send("end");
  EXPECT_THAT(Said(1), ElementsAre("close ws.OnClose"));
  // This connection and the next fail inside socket.Connect, which gives an empty body; an error
  // from the socket's handler would read "error ws.OnError".
  client = Connect("ws://127.0.0.1:1/");
  EXPECT_THAT(Said(1), ElementsAre("error"));
  client = Connect("no address");
  EXPECT_THAT(Said(1), ElementsAre("error"));
}

TEST_F(WSClientQXTest, ListsAsMessages) {
  MessageHandler handler;
  handler.Add("evtUser",
              std::function<void(int64_t, const std::string&)>(
                  [this](int64_t n, auto& s) { said_.push_back(s + std::to_string(n)); }));
  WSClient client(url_, handler);
  client.OnClose += Free([this] { said_.push_back("closed"); });
  client.Connect(
      [this](const Value& err) { said_.push_back(err.isNull() ? "open" : err.AsText()); });
  EXPECT_THAT(Said(1), ElementsAre("open"));
  client.Request({"x"}, [this](const Value& err) { said_.push_back("answer " + err.AsText()); });
  // The server sends this text back twice. The first time gives "u7" and answers the request; the
  // second "ans" finds no request left, and [] and [5] do nothing. The second time adds just
  // another "u7".
  client.Send(R"([["evt","user",7,"u"],["ans",1,"E"],["ans",1,"E"],[],[5]])");
  EXPECT_THAT(Said(3), ElementsAre("u7", "answer E", "u7"));
  client.Close();
  EXPECT_THAT(Said(1), ElementsAre("closed"));
}

}  // namespace
}  // namespace ZU
