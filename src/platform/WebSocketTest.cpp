/*
 * Checks the client socket against a practice server, and the frame rewriting of FrameKinds on
 * plain bytes. Make wires a socket's callbacks to one queue of strings, and the tests read it in
 * order, so an event that is missing, extra or early shows up as a wrong string. Serve is the
 * server's half of the talk. One test brings its own peer, because it has to write raw frame bytes
 * and then keep the connection open.
 */
#include "platform/WebSocket.h"

#include <gmock/gmock.h>

#include <boost/asio.hpp>
#include <boost/beast/websocket.hpp>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/MainThread.h"
#include "platform/Clock.h"
#include "platform/Http.h"
#include "platform/TextAsBinary.h"
#include "practice/Listener.h"

namespace Platform {
namespace {

using Practice::Fault;
using Practice::Listener;

// What happened, in order; waits for it.
class Events {
 public:
  void Add(std::string e) {
    std::lock_guard hold(lock_);
    list_.push_back(std::move(e));
    more_.notify_all();
  }
  // Gives up after 20 seconds with "nothing", so a lost event fails the comparison instead of
  // hanging the test.
  std::string Next() {
    std::unique_lock hold(lock_);
    if (!more_.wait_for(hold, std::chrono::seconds(20), [this] { return !list_.empty(); }))
      return "nothing";
    std::string e = std::move(list_.front());
    list_.pop_front();
    return e;
  }

 private:
  std::mutex lock_;
  std::condition_variable more_;
  std::deque<std::string> list_;
};

struct WebSocketTest : testing::Test {
  WebSocketTest() { Engine::ResetWorld(); }
  ~WebSocketTest() override { Engine::ResetWorld(); }

  std::unique_ptr<WebSocket> Make(const std::string& url) {
    auto s = std::make_unique<WebSocket>(url);
    s->onOpen = [this] { events.Add("open"); };
    s->onMessage = [this](const std::string& m) { events.Add(m); };
    s->onClose = [this](int code, const std::string&) {
      events.Add("closed " + std::to_string(code));
    };
    s->onError = [this](const std::string&) { events.Add("error"); };
    return s;
  }
  // Greets, echoes, and closes when told to.
  static void Serve(const std::shared_ptr<Practice::Socket>& s) {
    s->Send("hello " + s->target);
    // Captures the bare pointer because the socket itself stores this callback: a shared_ptr in it
    // would keep the socket alive for ever.
    s->onMessage = [raw = s.get()](const std::string& m) {
      m == "bye" ? raw->Close() : raw->Send(m);
    };
  }

  Events events;
  Listener server{[](auto&) { return Practice::Reply{}; }, Serve};
  std::string root = "ws://" + server.Address();
};

TEST_F(WebSocketTest, CarriesFramesBothWays) {
  Practice::Certificate c = Practice::Certificate::Make("127.0.0.1");
  Listener secure([](auto&) { return Practice::Reply{}; }, Serve, 0, &c);
  TrustRoot(c.certificate);
  for (const std::string& url : {root, "wss://" + secure.Address()}) {
    auto s = Make(url + "/chat");
    s->Connect();
    EXPECT_EQ(events.Next(), "open");
    EXPECT_EQ(events.Next(), "hello /chat");
    std::string large(200000, 'x');
    s->Send(large);
    // The length is given because a plain literal would end at the zero byte and send an empty
    // text.
    s->Send(std::string("\0", 1));
    EXPECT_EQ(events.Next(), large);
    EXPECT_EQ(events.Next(), std::string("\0", 1));
    s->Close();
    EXPECT_EQ(events.Next(), "closed 1000");
    s->Send("late");
  }
}

// All that a server sends; `whole` and `part` begin a text in one frame and one in several.
std::string Sent(char whole, char part) {
  using namespace std::string_literals;
  const std::string x = "\x81";  // looks like a text's beginning
  const auto frame = [](char kind, const std::string& size, const std::string& payload) {
    return kind + size + payload;
  };
  // Payloads are made of \x81, so a rewriter that loses count takes payload for a new frame.
  // Lengths come in their three forms: direct, 126 with two more bytes (0x007e is 126), and 127
  // with eight (0x10000 is 65536). A ping interrupts the split text, and in the masked frame the
  // mask bit turns size 1 into \x81.
  return "HTTP/1.1 101 \r\r\nA: " + x + "\r\n\r\n" + frame(whole, "\1", x) +
         frame(whole, "\0"s, "") + frame(part, "\1", x) + frame('\x89', "\1", x) +
         frame('\0', "\1", x) + frame('\x80', "\1", x) +
         frame(whole, "\x7e\0\x7e"s, std::string(126, x[0])) +
         frame(whole, "\x7f\0\0\0\0\0\1\0\0"s, std::string(0x10000, x[0])) +
         frame(whole, "\x81", "mask" + x) + frame(whole, "\1", x);
}

TEST(FrameKindsTest, TextBecomesBinaryHoweverItArrives) {
  // Small pieces cut headers and lengths apart, so FrameKinds has to remember its place between
  // calls; 100000 exceeds the whole stream and makes it one call.
  for (const size_t piece : {1, 2, 3, 7, 100'000}) {
    std::string bytes = Sent('\x81', '\1');
    FrameKinds kinds;
    for (size_t at = 0; at < bytes.size(); at += piece)
      kinds.Change({reinterpret_cast<uint8_t*>(&bytes[at]), std::min(piece, bytes.size() - at)});
    EXPECT_TRUE(bytes == Sent('\x82', '\2')) << piece;
  }
}

TEST_F(WebSocketTest, ReportsTheEndOnce) {
  auto s = Make(root);
  s->Connect();
  events.Next(), events.Next();
  s->Send("bye");
  EXPECT_EQ(events.Next(), "closed 1000");
  // Must add no event: a second "closed" would be read in place of the next socket's first one.
  s->Close();

  auto dropped = Make(root);
  dropped->Connect();
  events.Next(), events.Next();
  server.DropSockets();
  EXPECT_EQ(events.Next(), "closed 1006");

  auto left = Make(root);
  left->onMessage = [&](const std::string&) {
    left.reset();
    events.Add("left");
  };
  left->Connect();
  events.Next();
  EXPECT_EQ(events.Next(), "left");
}

TEST_F(WebSocketTest, EndsThoughThePeerStays) {
  namespace asio = boost::asio;
  // The first bytes are a close frame whose two-byte body 0x03e8 is the code 1000. The second use
  // opcode 3, which the protocol reserves, so an error is due.
  for (const auto& [bytes, end] :
       {std::pair{"\x88\x02\x03\xe8", "closed 1000"}, {"\x83\0\0\0", "error"}}) {
    asio::io_context io;
    asio::ip::tcp::acceptor acceptor(io, {asio::ip::address_v4::loopback(), 0});
    std::thread peer([&] {
      boost::beast::websocket::stream<asio::ip::tcp::socket> socket(acceptor.accept());
      socket.accept();
      asio::write(socket.next_layer(), asio::buffer(bytes, 4));
      boost::system::error_code left;
      // The peer reads on and never closes, so the loop ends only when the client's side is gone.
      // That is why the socket is reset before the join.
      for (char rest[64]; !left;) socket.next_layer().read_some(asio::buffer(rest), left);
    });
    auto s = Make("ws://127.0.0.1:" + std::to_string(acceptor.local_endpoint().port()));
    s->Connect();
    EXPECT_EQ(events.Next(), "open");
    EXPECT_EQ(events.Next(), end);
    s.reset();
    peer.join();
  }
}

TEST_F(WebSocketTest, ConnectRaisesWhatWentWrong) {
  EXPECT_THROW(Make("http://x")->Connect(), std::exception);
  server.Misbehave(Fault::Close);
  EXPECT_THROW(Make(root)->Connect(), std::exception);

  // Closed while it connects, and a server that never answers.
  server.Misbehave(Fault::Silent, 2, "/silent");
  // In the first pass Close ends the attempt; in the second the server stays silent and the clock
  // is moved on instead.
  for (bool close : {true, false}) {
    auto s = Make(root + "/silent");
    Busy task;
    std::thread thread([&] { task.Run([&] { EXPECT_THROW(s->Connect(), std::exception); }); });
    if (close) {
      s->Close();
    } else {
      EXPECT_TRUE(Clock::WaitWhileBusy(10000));
      Clock::Advance(30);
    }
    thread.join();
  }
  // Whatever the failed attempts had reported would be read here before "open".
  Make(root)->Connect();
  EXPECT_EQ(events.Next(), "open");
}

}  // namespace
}  // namespace Platform
