#include "platform/Http.h"

#include <algorithm>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <filesystem>
#include <future>
#include <optional>
#include <stdexcept>

#include "engine/Log.h"
#include "platform/Files.h"
#include "platform/Network.h"

namespace Platform {

namespace asio = boost::asio;
namespace http = boost::beast::http;

// Of the exception being handled. The library's own texts name places in its source.
std::string ErrorText() {
  try {
    throw;
  } catch (const boost::system::system_error& e) {
    return e.code().message();
  } catch (...) {
    return Engine::CurrentErrorText();
  }
}

// One request on a connection of its own.
class HttpExchange : public std::enable_shared_from_this<HttpExchange> {
 public:
  HttpExchange(HttpRequest request, Busy busy, std::function<void(HttpReply)> done)
      : request_(std::move(request)), busy_(std::move(busy)), done_(std::move(done)) {}

  void Start() {
    try {
      connection_ = Network::Connection::Make();
    } catch (const std::exception& e) {
      Finish({0, {}, e.what()});
      return;
    }
    total_.emplace(TimeOut());
    idle_.emplace(TimeOut());
    if (request_.timeout > 0) total_->Start(request_.timeout);
    asio::co_spawn(connection_->strand, Run(shared_from_this()), asio::detached);
  }

  void Abort(const char* reason) {
    // Even if the peer is silent, the clock stands still again until the failure has been reported.
    auto busy = std::make_shared<Busy>();
    asio::post(connection_->strand, [self = shared_from_this(), reason, busy] {
      self->connection_->Abort();
      self->Finish({0, {}, reason});  // a name look-up that hangs is not waited for
    });
  }

 private:
  std::function<void()> TimeOut() {
    return [weak = weak_from_this()] {
      if (auto self = weak.lock()) self->Abort("time-out");
    };
  }
  void Progress() {
    if (request_.idleTimeout > 0 && !finished_) idle_->Start(request_.idleTimeout);
  }

  static asio::awaitable<void> Run(std::shared_ptr<HttpExchange> self) {
    auto work = std::move(self->connection_->work);
    HttpReply reply;
    try {
      if (self->request_.url.starts_with("file://")) {
        reply = {200, self->ReadFile(self->request_.url.substr(7)), {}};
      } else {
        reply = co_await self->Talk();
      }
    } catch (...) {
      reply.error = ErrorText();
    }
    self->Finish(std::move(reply));
    self->connection_->Abort();
  }

  std::string ReadFile(const std::string& path) const {
    if (request_.method != "GET") throw std::invalid_argument("a file can only be read");
    // Reading from a device may never end.
    if (std::filesystem::exists(path) && !std::filesystem::is_regular_file(path))
      throw std::invalid_argument("not a file: " + path);
    return Files::Read(path);
  }

  asio::awaitable<HttpReply> Talk() {
    Network::Url url = Network::ParseUrl(request_.url, "http");
    auto method = http::string_to_verb(request_.method);
    if (method == http::verb::unknown) throw std::invalid_argument("unknown method");
    http::request<http::string_body> r(method, url.target, 11);
    r.set(http::field::host, url.HostHeader());
    r.set(http::field::connection, "close");
    for (auto& [name, value] : request_.headers) {
      auto breaks = [](unsigned char c) { return c < ' ' && c != '\t'; };
      if (name.empty() || std::any_of(name.begin(), name.end(), breaks) ||
          std::any_of(value.begin(), value.end(), breaks))
        throw std::invalid_argument("invalid header: " + name);
      r.set(name, value);
    }
    r.body() = std::move(request_.body);
    r.prepare_payload();

    Progress();
    co_await connection_->Open(url, busy_);
    if (connection_->secure) co_return co_await Talk(*connection_->secure, r);
    co_return co_await Talk(connection_->socket, r);
  }

  template <class Stream>
  asio::awaitable<HttpReply> Talk(Stream& stream, http::request<http::string_body>& request) {
    http::request_serializer<http::string_body> out(request);
    while (!out.is_done()) {
      Progress();
      co_await http::async_write_some(stream, out, asio::use_awaitable);
    }
    std::optional<http::response_parser<http::string_body>> in;
    boost::beast::flat_buffer buffer;
    do {  // interim answers may come first
      in.emplace();
      in->body_limit(request_.largestBody);
      in->eager(true);
      while (!in->is_done()) {
        co_await http::async_read_some(stream, buffer, *in, asio::use_awaitable);
        Progress();
        if (in->is_header_done() && in->get().result_int() >= 400) break;
      }
    } while (in->get().result_int() < 200);
    auto reply = in->release();
    int status = static_cast<int>(reply.result_int());
    if (status >= 400) co_return HttpReply{status, {}, "status " + std::to_string(status)};
    co_return HttpReply{status, std::move(reply.body()), {}};
  }

  void Finish(HttpReply reply) {
    if (finished_) return;
    finished_ = true;
    if (total_) total_->Stop();
    if (idle_) idle_->Stop();
    busy_.WaitsFor(0);
    auto done = std::move(done_);
    if (done) Engine::Guard("HTTP reply", [&] { done(std::move(reply)); });
    busy_.End();
  }

  HttpRequest request_;
  Busy busy_;
  std::function<void(HttpReply)> done_;
  std::shared_ptr<Network::Connection> connection_;
  std::optional<Timer> total_, idle_;
  bool finished_ = false;
};

void HttpCall::Abort() {
  if (auto e = exchange_.lock()) e->Abort("aborted");
}

HttpCall HttpSend(HttpRequest request, std::function<void(HttpReply)> done) {
  auto e = std::make_shared<HttpExchange>(std::move(request), Busy(), std::move(done));
  e->Start();
  HttpCall call;
  call.exchange_ = e;
  return call;
}

HttpReply HttpFetch(HttpRequest request) {
  std::promise<HttpReply> reply;
  std::make_shared<HttpExchange>(std::move(request), Busy::OfThisThread(), [&](HttpReply r) {
    reply.set_value(std::move(r));
  })->Start();
  return reply.get_future().get();
}

}  // namespace Platform
