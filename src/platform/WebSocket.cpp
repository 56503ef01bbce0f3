#include "platform/WebSocket.h"

#include <netinet/tcp.h>

#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <future>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <thread>
#include <vector>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "platform/Clock.h"
#include "platform/Network.h"
#include "platform/TextAsBinary.h"

namespace Platform {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = boost::beast::websocket;
using asio::ip::tcp;

// Once farewells are said, or the peer has broken the protocol, the connection just ends: the peer
// may keep its side for good.
template <class Next, class Done>
void async_teardown(beast::role_type, TextAsBinary<Next>& stream, Done&& done) {
  tcp::socket& socket = beast::get_lowest_layer(stream);
  beast::error_code ignored;
  socket.shutdown(tcp::socket::shutdown_send, ignored);
  asio::post(socket.get_executor(),
             beast::bind_front_handler(std::forward<Done>(done), beast::error_code()));
}

namespace {

constexpr double kConnectSeconds = 30, kCloseSeconds = 5;

// A peer may be gone without a farewell: the device has slept or changed its network, or a router
// has forgotten a connection on which nothing was said.
void AskForSignsOfLife(const tcp::socket::native_handle_type socket) {
  const auto set = [socket](int level, int option, int value) {
    setsockopt(socket, level, option, &value, sizeof value);
  };
  set(SOL_SOCKET, SO_KEEPALIVE, 1);
  set(IPPROTO_TCP, TCP_KEEPIDLE, 60);  // seconds
  set(IPPROTO_TCP, TCP_KEEPINTVL, 10);
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, 90'000);
}

struct Connection {
  virtual ~Connection() = default;
  virtual void Abort() = 0;  // what runs on it ends with an error
};

// The thread of all web sockets. It starts with the first one.
struct State {
  std::mutex lock;
  asio::io_context io{1};
  std::optional<asio::executor_work_guard<asio::io_context::executor_type>> work;
  std::thread thread;
  std::vector<std::weak_ptr<Connection>> connections;
  bool stopped = false;

  // Raises an error once the network was stopped.
  void Start(const std::shared_ptr<Connection>& connection, asio::awaitable<void> run) {
    std::lock_guard hold(lock);
    if (stopped) throw std::runtime_error("the network was stopped");
    std::erase_if(connections, [](auto& c) { return c.expired(); });
    connections.push_back(connection);
    asio::co_spawn(io, std::move(run), asio::detached);
    if (thread.joinable()) return;
    io.restart();
    work.emplace(io.get_executor());
    thread = std::thread([this] {
      while (!Engine::Guard("web sockets", [this] { io.run(); })) continue;
    });
  }
  void Stop() {
    {
      std::lock_guard hold(lock);
      stopped = true;
      for (auto& c : std::exchange(connections, {}))
        if (auto live = c.lock()) asio::post(io, [live] { live->Abort(); });
      work.reset();
    }
    if (thread.joinable()) thread.join();
  }
};
// Stays for good: sockets may be dropped late.
State& state() {
  static State* s = new State;
  return *s;
}
const Engine::OnResetWorld reset{[] {
  state().Stop();
  std::lock_guard hold(state().lock);
  state().stopped = false;
}};

}  // namespace

void Network::StopSockets() { state().Stop(); }

class WebSocket::Session : public Connection, public std::enable_shared_from_this<Session> {
 public:
  explicit Session(std::string url) : url_(std::move(url)) {}

  template <class F>
  auto With(F f) {
    return secure_ ? f(*secure_) : f(*plain_);
  }

  void Connect(WebSocket* owner) {
    Busy busy = Busy::OfThisThread();
    std::promise<void> opened;
    auto result = opened.get_future();
    {
      std::lock_guard hold(lock_);
      if (closed_ || used_) throw std::logic_error("the socket was used already");
      used_ = true;
      owner_ = owner;
    }
    timer_.emplace([weak = weak_from_this()] {
      if (auto self = weak.lock()) asio::post(state().io, [self] { self->Abort(); });
    });
    timer_->Start(kConnectSeconds);
    state().Start(shared_from_this(), Run(shared_from_this(), &busy, std::move(opened)));
    result.get();
  }

  void Send(std::string payload) {
    Post([this, frame = Frame{std::move(payload), HoldTime()}]() mutable {
      if (open_ && !closing_) Enqueue(std::move(frame));
    });
  }

  void Close() {
    {
      std::lock_guard hold(lock_);
      closed_ = true;
    }
    Post([this] {
      if (closing_) return;
      closing_ = true;
      if (!open_) return Abort();
      timer_->Start(kCloseSeconds);
      With([this](auto& ws) {
        // With it a reader that meets the peer's farewell now would wait for this one, and this
        // one for the reader.
        ws.control_callback();
        ws.async_close(websocket::close_code::normal, [self = shared_from_this()](auto) {});
      });
    });
  }

  void Abort() override {
    aborted_ = true;
    answered_.cancel();
    beast::error_code ignored;
    socket_.close(ignored);
  }

  // No event after this, but for the one that is calling.
  void Leave() {
    std::lock_guard hold(lock_);
    owner_ = nullptr;
  }

 private:
  // Game time that doesn't follow the real one stands still until the peer has taken what it was
  // sent, and its answer is here: it answers pings in their turn.
  using Hold = std::shared_ptr<Busy>;
  static Hold HoldTime() { return Clock::IsManual() ? std::make_shared<Busy>() : nullptr; }
  struct Frame {
    std::optional<std::string> payload;  // none: only a ping
    Hold hold;
  };
  void Enqueue(Frame frame) {
    queue_.push_back(std::move(frame));
    if (queue_.size() == 1) asio::co_spawn(state().io, Write(shared_from_this()), asio::detached);
  }

  void Post(std::function<void()> call) {
    std::lock_guard hold(lock_);
    if (used_)
      asio::post(state().io, [self = shared_from_this(), call = std::move(call)] { call(); });
  }
  // Copies the handler, since it may destroy the socket.
  template <class... P, class... A>
  void Raise(std::function<void(P...)> WebSocket::* event, A&&... args) {
    std::lock_guard hold(lock_);
    if (!owner_) return;
    if (auto handler = owner_->*event)
      Engine::Guard("web socket", [&] { handler(std::forward<A>(args)...); });
  }

  // A look-up can't be ended and may take long, so each one has a thread that nobody waits for.
  asio::awaitable<tcp::resolver::results_type> LookUp(std::string host, std::string port) {
    struct Answer {
      tcp::resolver::results_type places;
      beast::error_code error = asio::error::operation_aborted;
    };
    const auto answer = std::make_shared<Answer>();
    answered_.expires_at(asio::steady_timer::time_point::max());
    std::thread([self = shared_from_this(), answer, host, port] {
      asio::io_context own;
      beast::error_code error;
      auto places = tcp::resolver(own).resolve(host, port, error);
      asio::post(state().io, [self, answer, places = std::move(places), error] {
        *answer = {places, error};
        self->answered_.cancel();
      });
    }).detach();
    beast::error_code ignored;
    if (!aborted_)
      co_await answered_.async_wait(asio::redirect_error(asio::use_awaitable, ignored));
    if (answer->error) throw boost::system::system_error(answer->error);
    co_return answer->places;
  }

  asio::awaitable<void> Open(const Busy& busy) {
    const Network::Url url = Network::ParseUrl(url_, "ws");
    const auto places = co_await LookUp(url.host, url.port);
    if (!aborted_) co_await asio::async_connect(socket_, places, asio::use_awaitable);
    if (aborted_) throw boost::system::system_error(asio::error::operation_aborted);
    socket_.set_option(tcp::no_delay(true));
    AskForSignsOfLife(socket_.native_handle());
    busy.WaitsFor(socket_.local_endpoint().port());
    if (url.secure) {
      Network::UseRoots(tls_.native_handle());
      tls_.set_options(asio::ssl::context::no_tlsv1 | asio::ssl::context::no_tlsv1_1);
      secure_.emplace(socket_, tls_);
      auto& stream = secure_->next_layer().next_layer();
      beast::error_code isName;
      asio::ip::make_address(url.host, isName);
      if (isName) SSL_set_tlsext_host_name(stream.native_handle(), url.host.c_str());
      stream.set_verify_mode(asio::ssl::verify_peer);
      stream.set_verify_callback(asio::ssl::host_name_verification(url.host));
      co_await stream.async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
    } else {
      plain_.emplace(socket_);
    }
    co_await With([&](auto& ws) {
      ws.binary(true);
      return ws.async_handshake(url.place, url.target, asio::use_awaitable);
    });
  }

  // `busy` is alive until `opened` has been answered.
  static asio::awaitable<void> Run(std::shared_ptr<Session> self, const Busy* busy,
                                   std::promise<void> opened) {
    std::string error;
    try {
      co_await self->Open(*busy);
      if (self->closing_) throw std::runtime_error("closed");
    } catch (...) {
      error = Engine::CurrentErrorText();
    }
    self->timer_->Stop();
    busy->WaitsFor(0);
    if (!error.empty()) {
      self->Abort();
      opened.set_exception(std::make_exception_ptr(std::runtime_error(error)));
      co_return;
    }
    self->open_ = true;
    self->With([&](auto& ws) {
      ws.control_callback([raw = self.get()](websocket::frame_type type, auto) {
        if (type == websocket::frame_type::pong && !raw->asked_.empty()) raw->asked_.pop_front();
      });
    });
    if (auto hold = HoldTime()) self->Enqueue({{}, hold});
    self->Raise(&WebSocket::onOpen);
    opened.set_value();

    beast::error_code end;
    while (true) {
      beast::flat_buffer frame;
      co_await self->With([&](auto& ws) {
        return ws.async_read(frame, asio::redirect_error(asio::use_awaitable, end));
      });
      if (end) break;
      self->Raise(&WebSocket::onMessage, beast::buffers_to_string(frame.data()));
    }
    self->open_ = false;
    self->timer_->Stop();
    self->End(end);
    self->asked_.clear();
    self->Abort();
  }

  void End(beast::error_code end) {
    bool broken = end.category() == make_error_code(websocket::error::closed).category() &&
                  end != websocket::error::closed;
    if (broken && !closing_) return Raise(&WebSocket::onError, end.message());
    auto reason = With([](auto& ws) { return ws.reason(); });
    int code = reason.code ? reason.code : closing_ ? 1000 : 1006;
    Raise(&WebSocket::onClose, code, std::string(reason.reason.c_str()));
  }

  static asio::awaitable<void> Write(std::shared_ptr<Session> self) {
    beast::error_code error;
    while (!self->queue_.empty() && !error) {
      Frame& frame = self->queue_.front();
      if (frame.payload)
        co_await self->With([&](auto& ws) {
          return ws.async_write(asio::buffer(*frame.payload),
                                asio::redirect_error(asio::use_awaitable, error));
        });
      if (frame.hold && !error) {
        self->asked_.push_back(std::move(frame.hold));
        co_await self->With([&](auto& ws) {
          return ws.async_ping({}, asio::redirect_error(asio::use_awaitable, error));
        });
      }
      self->queue_.pop_front();
    }
    self->queue_.clear();
    if (error) self->Abort();  // the reader reports the end
  }

  const std::string url_;
  // Held while an event's handler runs, so that Leave waits for it; a handler may call Leave
  // itself.
  std::recursive_mutex lock_;
  WebSocket* owner_ = nullptr;
  bool used_ = false, closed_ = false;

  // ----- on the thread -----
  asio::steady_timer answered_{state().io};  // ends the wait for a look-up
  tcp::socket socket_{state().io};
  asio::ssl::context tls_{asio::ssl::context::tls_client};
  std::optional<websocket::stream<TextAsBinary<tcp::socket&>>> plain_;
  std::optional<websocket::stream<TextAsBinary<asio::ssl::stream<tcp::socket&>>>> secure_;
  bool aborted_ = false;
  std::optional<Timer> timer_;
  std::deque<Frame> queue_;
  std::deque<Hold> asked_;  // by pings that are on their way
  bool open_ = false, closing_ = false;
};

WebSocket::WebSocket(std::string url) : session_(std::make_shared<Session>(std::move(url))) {}
WebSocket::~WebSocket() {
  session_->Leave();
  session_->Close();
}
void WebSocket::Connect() { session_->Connect(this); }
void WebSocket::Send(std::string payload) { session_->Send(std::move(payload)); }
void WebSocket::Close() { session_->Close(); }

}  // namespace Platform
