/*
 * Serves HTTP and web sockets, optionally over TLS, on a loopback port. One thread runs a single
 * io_context: Accept starts a Serve coroutine for each connection, Talk reads its requests one
 * after another, and Answer replies or a Session takes the connection over. Misbehave queues
 * faults that TakeFault hands to matching requests. Sends, closes and cuts asked for on other
 * threads are passed to the io thread, so connection state needs no lock; the fault list has a
 * mutex and the connection count is atomic.
 */
#include "practice/Listener.h"

#include <algorithm>
#include <atomic>
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <chrono>
#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "engine/Log.h"
#include "platform/Clock.h"

namespace Practice {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = boost::beast::http;
namespace websocket = boost::beast::websocket;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {

constexpr double kLateSeconds = 6;

// Wraps a stream that lives in the coroutine frame of Serve. Run therefore returns only after
// pending operations have finished and ws_ is gone, while the session object itself may be held
// longer by its owner.
template <class Stream>
class Session : public Socket, public std::enable_shared_from_this<Session<Stream>> {
 public:
  Session(const std::shared_ptr<asio::io_context>& io, Stream& stream)
      : io_(io), ws_(std::in_place, stream) {
    // A client that hangs doesn't answer pings, and has left.
    constexpr std::chrono::seconds kPatience(20);
    ws_->set_option(websocket::stream_base::timeout{kPatience, kPatience, true});
  }

  void Send(std::string payload) override {
    Post([payload = std::move(payload)](Session* self) mutable {
      self->queue_.push_back(std::move(payload));
      // A payload stays at the front while it is being written, so size 1 means that no write is
      // under way. Beast allows one at a time; with 2 or more, the handler in Write sends the
      // next.
      if (self->queue_.size() == 1) self->Write();
    });
  }
  void Close() override {
    Post([](Session* self) {
      if (self->closing_) return;
      self->closing_ = true;
      self->leaving_.emplace();
      // Counts the close as pending, so that Run keeps the stream until its handler has run.
      ++self->running_;
      self->ws_->async_close(websocket::close_code::normal,
                             [self = self->shared_from_this()](auto) { --self->running_; });
    });
  }

  asio::awaitable<void> Run(http::request<http::string_body> request,
                            const Listener::OnSocket& onSocket, tcp::socket& socket) {
    beast::error_code end;
    // Talk has already read the upgrade request, so it is passed in instead of being read again.
    // If the handshake fails, onSocket isn't called and the loop is skipped.
    co_await ws_->async_accept(request, asio::redirect_error(use_awaitable, end));
    if (!end) Engine::Guard("practice socket", [&] { onSocket(this->shared_from_this()); });
    while (!end) {
      beast::flat_buffer frame;
      co_await ws_->async_read(frame, asio::redirect_error(use_awaitable, end));
      if (!end && onMessage)
        Engine::Guard("practice socket",
                      [&] { onMessage(beast::buffers_to_string(frame.data())); });
    }
    beast::error_code ignored;
    // Closing makes pending writes and closes complete with an error. The loop below lets their
    // handlers run until running_ is 0.
    socket.close(ignored);
    while (running_ > 0) co_await asio::post(socket.get_executor(), use_awaitable);
    // Must come before the return, as the stream it refers to ends with the caller's frame. From
    // here on Post drops calls, so a Send from within onClose does nothing.
    ws_.reset();
    leaving_.reset();
    if (onClose) Engine::Guard("practice socket", onClose);
    // Handlers may have captured the session itself; clearing them breaks such a cycle.
    onMessage = nullptr;
    onClose = nullptr;
  }

 private:
  // At once on the server's thread: answers leave before the next frame is read.
  template <class F>
  void Post(F call) {
    if (auto io = io_.lock())
      asio::dispatch(*io, [self = this->shared_from_this(), call = std::move(call)]() mutable {
        // Checked when the call runs, not when it is posted, because the connection can end in
        // between.
        if (self->ws_) call(self.get());
      });
  }
  void Write() {
    ++running_;
    // Flips the kind for each frame: Beast starts with text, so the first goes out as binary, the
    // second as text.
    ws_->text(!ws_->text());  // clients take both kinds alike
    ws_->async_write(asio::buffer(queue_.front()),
                     [self = this->shared_from_this()](beast::error_code error, size_t) {
                       --self->running_;
                       // The buffer of the write pointed into this element, so it can go only now.
                       // After an error the rest is dropped too, since the stream can't deliver
                       // it.
                       self->queue_.pop_front();
                       if (error) self->queue_.clear();
                       if (!self->queue_.empty()) self->Write();
                     });
  }

  std::weak_ptr<asio::io_context> io_;            // the owner may keep the session for longer
  std::optional<websocket::stream<Stream&>> ws_;  // none once the connection has ended
  std::deque<std::string> queue_;
  int running_ = 0;
  bool closing_ = false;
  std::optional<Platform::Busy> leaving_;  // until the client has noticed
};

}  // namespace

// Searches in order of arrival, so the first of several equal names wins.
std::string Request::header(const std::string& name) const {
  for (auto& [n, value] : headers)
    if (beast::iequals(n, name)) return value;
  return {};
}

struct Listener::Core {
  OnRequest onRequest;
  OnSocket onSocket;
  std::optional<asio::ssl::context> tls;
  std::shared_ptr<asio::io_context> io = std::make_shared<asio::io_context>(1);
  tcp::acceptor acceptor{*io};
  // Addresses of sockets in the frames of Serve, which enters them at its start and removes them
  // before it ends. Used on the io thread only.
  std::set<tcp::socket*> connections;
  std::atomic<int> accepted = 0;
  // Those of web sockets. A cut one is work until the client has noticed.
  std::map<tcp::socket*, std::shared_ptr<Platform::Busy>> sockets;
  std::thread thread;

  struct Planned {
    Fault fault;
    int times;
    std::string target;
  };
  std::mutex lock;
  std::vector<Planned> faults;

  // The earliest queued fault that matches wins and uses up one of its times. With times 2 and
  // target "/a", requests for "/a" and "/ab" both meet it, and then it is removed.
  std::optional<Fault> TakeFault(std::string_view target) {
    std::lock_guard hold(lock);
    for (auto f = faults.begin(); f != faults.end(); ++f) {
      if (target.find(f->target) == std::string_view::npos) continue;
      // Copied first, because erase invalidates f.
      Fault fault = f->fault;
      if (--f->times <= 0) faults.erase(f);
      return fault;
    }
    return std::nullopt;
  }

  asio::awaitable<void> Accept() {
    while (true) {
      beast::error_code error;
      tcp::socket socket =
          co_await acceptor.async_accept(asio::redirect_error(use_awaitable, error));
      // The destructor closes the acceptor, which ends the wait with an error. Returning here lets
      // the io_context run out of work; after other errors accepting goes on.
      if (!acceptor.is_open()) co_return;
      if (!error) asio::co_spawn(*io, Serve(std::move(socket)), asio::detached);
    }
  }

  asio::awaitable<void> Serve(tcp::socket socket) {
    ++accepted;
    connections.insert(&socket);
    try {
      socket.set_option(tcp::no_delay(true));
      if (tls) {
        asio::ssl::stream<tcp::socket&> stream(socket, *tls);
        co_await stream.async_handshake(asio::ssl::stream_base::server, use_awaitable);
        co_await Talk(stream, socket);
      } else {
        co_await Talk(socket, socket);
      }
    } catch (const boost::system::system_error&) {
      // the client has gone, or refuses our certificate
    }
    connections.erase(&socket);
    sockets.erase(&socket);
  }

  template <class Stream>
  asio::awaitable<void> Talk(Stream& stream, tcp::socket& socket) {
    // Outlives the single request, since a read may already have fetched the start of the next
    // one.
    beast::flat_buffer buffer;
    while (true) {
      http::request_parser<http::string_body> in;
      in.body_limit(boost::none);
      co_await http::async_read(stream, buffer, in, use_awaitable);
      auto raw = in.release();
      auto fault = TakeFault(std::string_view(raw.target().data(), raw.target().size()));
      if (fault == Fault::Close) co_return;
      if (fault == Fault::Silent) {
        Platform::Clock::PeerIsSilent(socket.remote_endpoint().port());
        // Reads and discards until the client leaves or the destructor closes the socket. The read
        // then throws, which Serve catches.
        char rest[256];
        while (true) co_await stream.async_read_some(asio::buffer(rest), use_awaitable);
      }
      if (websocket::is_upgrade(raw) && onSocket) {
        // Enters the socket with an empty pointer, so that DropSockets can find it.
        sockets[&socket];
        auto session = std::make_shared<Session<Stream>>(io, stream);
        session->target = raw.target();
        co_return co_await session->Run(std::move(raw), onSocket, socket);
      }
      if (!co_await Answer(stream, socket, std::move(raw), fault)) break;
    }
    beast::error_code ignored;
    socket.shutdown(tcp::socket::shutdown_send, ignored);
  }

  // Tells whether the connection can be kept.
  template <class Stream>
  asio::awaitable<bool> Answer(Stream& stream, tcp::socket& socket,
                               http::request<http::string_body> raw, std::optional<Fault> fault) {
    Request request{raw.method_string(), raw.target(), std::move(raw.body()), {}};
    for (auto& f : raw) request.headers.emplace_back(f.name_string(), f.value());
    // Stands if the handler fails before it has given a reply.
    Reply reply{500, "", "text/plain"};
    if (fault == Fault::Lost)
      reply.status = 404;
    else
      Engine::Guard("practice request", [&] { reply = onRequest(request); });
    if (fault == Fault::Late) {
      Platform::Clock::PeerIsSilent(socket.remote_endpoint().port());
      // Measured on the platform's clock, which is polled every millisecond: at 10 seconds the
      // reply is due at 16. The handler has already run; only its reply is held back.
      const double due = Platform::Clock::Seconds() + kLateSeconds;
      asio::steady_timer moment(*io);
      while (socket.is_open() && Platform::Clock::Seconds() < due) {
        moment.expires_after(std::chrono::milliseconds(1));
        co_await moment.async_wait(use_awaitable);
      }
    }

    http::response<http::string_body> out(http::int_to_status(static_cast<unsigned>(reply.status)),
                                          11);
    // Keeps the plain number even where Beast has no name for it, such as 299, which int_to_status
    // turns into unknown.
    out.result(static_cast<unsigned>(reply.status));
    out.set(http::field::content_type, reply.type);
    out.keep_alive(raw.keep_alive());
    out.body() = std::move(reply.body);
    // Needs the finished body, as it derives the Content-Length from it.
    out.prepare_payload();
    if (fault == Fault::Interim)
      co_await asio::async_write(stream, asio::buffer("HTTP/1.1 102 Processing\r\n\r\n", 27),
                                 use_awaitable);
    if (fault == Fault::Cut) {
      std::ostringstream text;
      text << out;
      std::string half = text.str();
      // The header still announces the full length. A body of 10 bytes loses 5; with 0 or 1 the
      // minimum of one byte still leaves the message incomplete.
      half.resize(half.size() - std::max<size_t>(out.body().size() / 2, 1));
      co_await asio::async_write(stream, asio::buffer(half), use_awaitable);
      co_return false;
    }
    // Time stands still until the client can notice.
    const bool isLeaving = fault == Fault::Leave;
    auto busy = isLeaving || fault == Fault::Twice ? std::make_shared<Platform::Busy>() : nullptr;
    co_await http::async_write(stream, out, use_awaitable);
    if (fault == Fault::Twice) co_await http::async_write(stream, out, use_awaitable);
    if (!isLeaving) co_return out.keep_alive();
    // Posted, so it runs once the coroutine has suspended below; with TLS the closing notice has
    // been started by then. The handler owns busy and releases it after the shutdown.
    asio::post(*io, [&socket, busy = std::move(busy)] {
      beast::error_code ignored;
      socket.shutdown(tcp::socket::shutdown_send, ignored);
    });
    // A plain socket has no such method. It waits one turn of the queue instead, which keeps the
    // socket alive until the handler posted above has run.
    if constexpr (requires { stream.async_shutdown(use_awaitable); })
      co_await stream.async_shutdown(use_awaitable);  // says so, and waits for the client
    else
      co_await asio::post(*io, use_awaitable);
    co_return false;
  }

  static void Close(const std::set<tcp::socket*>& list) {
    beast::error_code ignored;
    for (auto* s : list) s->close(ignored);
  }
};

Listener::Listener(OnRequest onRequest, OnSocket onSocket, uint16_t port,
                   const Certificate* certificate)
    : core_(std::make_unique<Core>()) {
  auto& c = *core_;
  c.onRequest = std::move(onRequest);
  c.onSocket = std::move(onSocket);
  if (certificate) {
    c.tls.emplace(asio::ssl::context::tls_server);
    c.tls->use_certificate(asio::buffer(certificate->certificate), asio::ssl::context::pem);
    c.tls->use_private_key(asio::buffer(certificate->key), asio::ssl::context::pem);
  }
  tcp::endpoint place(asio::ip::address_v4::loopback(), port);
  c.acceptor.open(place.protocol());
  c.acceptor.set_option(tcp::acceptor::reuse_address(true));
  beast::error_code error;
  // A taken port is reported with its number. Nothing runs yet, so throwing here leaves no thread
  // behind.
  c.acceptor.bind(place, error);
  if (error) throw std::runtime_error("port " + std::to_string(port) + ": " + error.message());
  c.acceptor.listen();
  // Queued before the thread starts; without work, run would return at once and end the server.
  asio::co_spawn(*c.io, c.Accept(), asio::detached);
  c.thread = std::thread([&c] {
    while (!Engine::Guard("practice server", [&c] { c.io->run(); })) continue;
  });
}

// Closing the acceptor and the sockets ends the coroutines, so run returns and the thread can be
// joined. Core must live until then. Not to be called on the listener's own thread, which would
// wait for itself.
Listener::~Listener() {
  asio::post(*core_->io, [c = core_.get()] {
    beast::error_code ignored;
    c->acceptor.close(ignored);
    Core::Close(c->connections);
  });
  core_->thread.join();
}

uint16_t Listener::port() const { return core_->acceptor.local_endpoint().port(); }

// Counted on acceptance, before any TLS handshake, and not reduced when a connection ends.
int Listener::connections() const { return core_->accepted; }

std::string Listener::Address() const { return "127.0.0.1:" + std::to_string(port()); }

void Listener::Misbehave(Fault fault, int times, std::string target) {
  std::lock_guard hold(core_->lock);
  core_->faults.push_back({fault, times, std::move(target)});
}

void Listener::DropSockets() {
  // One Busy is shared by the handler and all entries, so it lasts until Serve has removed the
  // last of these sockets. Only the sending side is shut: the client sees the end and closes in
  // turn.
  asio::post(*core_->io, [c = core_.get(), busy = std::make_shared<Platform::Busy>()] {
    beast::error_code ignored;
    for (auto& [socket, leaving] : c->sockets) {
      leaving = busy;
      socket->shutdown(tcp::socket::shutdown_send, ignored);
    }
  });
}

}  // namespace Practice
