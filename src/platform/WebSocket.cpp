#include "platform/WebSocket.h"

#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>
#include <future>
#include <mutex>
#include <optional>
#include <stdexcept>

#include "engine/Log.h"
#include "platform/Network.h"

namespace Platform {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = boost::beast::websocket;

namespace {
constexpr double kConnectSeconds = 30, kCloseSeconds = 5;
}

class WebSocket::Session : public std::enable_shared_from_this<Session> {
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
      if (closed_ || connection_) throw std::logic_error("the socket was used already");
      owner_ = owner;
      connection_ = Network::Connection::Make();
    }
    auto abort = [weak = weak_from_this()] {
      if (auto self = weak.lock())
        asio::post(self->connection_->strand, [self] { self->connection_->Abort(); });
    };
    timer_.emplace(abort);
    timer_->Start(kConnectSeconds);
    asio::co_spawn(connection_->strand, Run(shared_from_this(), &busy, std::move(opened)),
                   asio::detached);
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
      if (!open_) return connection_->Abort();
      timer_->Start(kCloseSeconds);
      With([this](auto& ws) {
        // With it a reader that meets the peer's farewell now would wait for this one, and this
        // one for the reader.
        ws.control_callback();
        ws.async_close(websocket::close_code::normal, [self = shared_from_this()](auto) {});
      });
    });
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
    if (queue_.size() == 1)
      asio::co_spawn(connection_->strand, Write(shared_from_this()), asio::detached);
  }

  void Post(std::function<void()> call) {
    std::shared_ptr<Network::Connection> c;
    {
      std::lock_guard hold(lock_);
      c = connection_;
    }
    if (c) asio::post(c->strand, [self = shared_from_this(), call = std::move(call)] { call(); });
  }
  // Copies the handler, since it may destroy the socket.
  template <class... P, class... A>
  void Raise(std::function<void(P...)> WebSocket::* event, A&&... args) {
    std::lock_guard hold(lock_);
    if (!owner_) return;
    if (auto handler = owner_->*event)
      Engine::Guard("web socket", [&] { handler(std::forward<A>(args)...); });
  }

  asio::awaitable<void> Open(const Busy& busy) {
    Network::Url url = Network::ParseUrl(url_, "ws");
    co_await connection_->Open(url, busy);
    if (connection_->secure)
      secure_.emplace(*connection_->secure);
    else
      plain_.emplace(connection_->socket);
    co_await With([&](auto& ws) {
      ws.binary(true);
      return ws.async_handshake(url.HostHeader(), url.target, asio::use_awaitable);
    });
  }

  // `busy` is alive until `opened` has been answered.
  static asio::awaitable<void> Run(std::shared_ptr<Session> self, const Busy* busy,
                                   std::promise<void> opened) {
    auto work = std::move(self->connection_->work);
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
      self->connection_->Abort();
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
    self->connection_->Abort();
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
    if (error) self->connection_->Abort();  // the reader reports the end
  }

  const std::string url_;
  // Held while an event's handler runs, so that Leave waits for it; a handler may call Leave
  // itself.
  std::recursive_mutex lock_;
  WebSocket* owner_ = nullptr;
  bool closed_ = false;
  std::shared_ptr<Network::Connection> connection_;

  // ----- on the strand -----
  std::optional<websocket::stream<asio::ip::tcp::socket&>> plain_;
  std::optional<websocket::stream<Network::Connection::Secure&>> secure_;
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
