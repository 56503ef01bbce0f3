#include "platform/Network.h"

#include <algorithm>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <vector>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "platform/Http.h"

namespace Platform {
namespace Network {
namespace {

constexpr int kThreads = 4;

struct State {
  std::mutex lock;
  asio::io_context io{kThreads};
  std::optional<asio::executor_work_guard<asio::io_context::executor_type>> work;
  std::vector<std::thread> threads;
  std::vector<std::weak_ptr<Connection>> connections;
  bool stopped = false;
  std::shared_ptr<asio::ssl::context> tls;
  std::vector<std::string> roots;

  void Start() {
    if (!threads.empty()) return;
    io.restart();
    work.emplace(io.get_executor());
    for (int i = 0; i < kThreads; ++i)
      threads.emplace_back([this] {
        while (!Engine::Guard("network", [this] { io.run(); })) continue;
      });
  }
  void Stop() {
    std::unique_lock hold(lock);
    stopped = true;
    for (auto& c : connections)
      if (auto live = c.lock()) asio::post(live->strand, [live] { live->Abort(); });
    connections.clear();
    work.reset();
    auto ending = std::move(threads);
    threads.clear();
    hold.unlock();  // what ends now may need it
    for (auto& t : ending) t.join();
  }
  void Reset() {
    Stop();
    std::lock_guard hold(lock);
    stopped = false;
    tls.reset();
    roots.clear();
  }
};
// Stays for good: sockets may be dropped late.
State& state() {
  static State* s = new State;
  return *s;
}
const Engine::OnResetWorld reset{[] { state().Reset(); }};

}  // namespace

std::string Url::HostHeader() const {
  std::string s = host.find(':') == std::string::npos ? host : "[" + host + "]";
  return port == (secure ? "443" : "80") ? s : s + ":" + port;
}

Url ParseUrl(const std::string& text, const std::string& scheme) {
  auto fail = [&] { throw std::invalid_argument("invalid URL: " + text); };
  Url u;
  size_t start = text.find("://");
  if (start == std::string::npos) fail();
  u.scheme = text.substr(0, start);
  std::transform(u.scheme.begin(), u.scheme.end(), u.scheme.begin(),
                 [](unsigned char c) { return std::tolower(c); });
  u.secure = u.scheme == scheme + "s";
  if (!u.secure && u.scheme != scheme) fail();

  start += 3;
  size_t end = std::min(text.find_first_of("/?#", start), text.size());
  std::string place = text.substr(start, end - start);
  size_t colon = place.rfind(':'), bracket = place.rfind(']');
  if (colon != std::string::npos && (bracket == std::string::npos || colon > bracket)) {
    u.port = place.substr(colon + 1);
    place.resize(colon);
  }
  if (u.port.empty()) u.port = u.secure ? "443" : "80";
  if (place.size() > 2 && place.front() == '[' && place.back() == ']')
    place = place.substr(1, place.size() - 2);
  bool digits =
      std::all_of(u.port.begin(), u.port.end(), [](char c) { return c >= '0' && c <= '9'; });
  if (!digits || u.port.size() > 5 || std::stoi(u.port) > 65535) fail();
  if (place.empty() || std::any_of(place.begin(), place.end(), [](unsigned char c) {
        return c <= ' ' || c >= 127 || c == '@';
      }))
    fail();
  u.host = place;

  // Anything that can't stand in a request line is escaped.
  if (end == text.size() || text[end] != '/') u.target = "/";
  for (unsigned char c : std::string_view(text).substr(end)) {
    if (c == '#') break;
    if (c > ' ' && c < 127) {
      u.target += static_cast<char>(c);
    } else {
      constexpr const char* hex = "0123456789ABCDEF";
      u.target += {'%', hex[c >> 4], hex[c & 15]};
    }
  }
  return u;
}

std::shared_ptr<Connection> Connection::Make() {
  auto& s = state();
  std::lock_guard hold(s.lock);
  if (s.stopped) throw std::runtime_error("the network was stopped");
  s.Start();
  std::erase_if(s.connections, [](auto& c) { return c.expired(); });
  auto c = std::make_shared<Connection>(s.io);
  s.connections.push_back(c);
  return c;
}

std::shared_ptr<asio::ssl::context> ClientTls() {
  auto& s = state();
  std::lock_guard hold(s.lock);
  if (!s.tls) {
    s.tls = std::make_shared<asio::ssl::context>(asio::ssl::context::tls_client);
    s.tls->set_options(asio::ssl::context::no_tlsv1 | asio::ssl::context::no_tlsv1_1);
    s.tls->set_default_verify_paths();
    s.tls->set_verify_mode(asio::ssl::verify_peer);
    for (auto& pem : s.roots) s.tls->add_certificate_authority(asio::buffer(pem));
  }
  return s.tls;
}

// A look-up can't be ended and may take long, so each one has a thread that nobody waits for.
asio::awaitable<tcp::resolver::results_type> Connection::LookUp(const Url& url) {
  struct Answer {
    tcp::resolver::results_type places;
    error_code error = asio::error::operation_aborted;
  };
  const auto answer = std::make_shared<Answer>();
  answered.expires_at(asio::steady_timer::time_point::max());
  std::thread([self = shared_from_this(), answer, host = url.host, port = url.port] {
    asio::io_context own;
    error_code error;
    auto places = tcp::resolver(own).resolve(host, port, error);
    asio::post(self->strand, [self, answer, places = std::move(places), error] {
      *answer = {places, error};
      self->answered.cancel();
    });
  }).detach();
  error_code ignored;
  co_await answered.async_wait(asio::redirect_error(asio::use_awaitable, ignored));
  if (answer->error) throw boost::system::system_error(answer->error);
  co_return answer->places;
}

asio::awaitable<void> Connection::Open(const Url& url, const Busy& busy) {
  auto check = [this] {
    if (aborted) throw boost::system::system_error(asio::error::operation_aborted);
  };
  check();
  auto places = co_await LookUp(url);
  check();
  co_await asio::async_connect(socket, places, asio::use_awaitable);
  check();
  socket.set_option(tcp::no_delay(true));
  busy.WaitsFor(socket.local_endpoint().port());
  if (!url.secure) co_return;

  tls = ClientTls();
  secure.emplace(socket, *tls);
  error_code ignored;
  asio::ip::make_address(url.host, ignored);
  if (ignored && !SSL_set_tlsext_host_name(secure->native_handle(), url.host.c_str()))
    throw std::runtime_error("host name refused");
  secure->set_verify_callback(asio::ssl::host_name_verification(url.host));
  co_await secure->async_handshake(asio::ssl::stream_base::client, asio::use_awaitable);
  check();
}

void Connection::Abort() {
  aborted = true;
  error_code ignored;
  answered.cancel();
  socket.close(ignored);
}

}  // namespace Network

void TrustRoot(const std::string& pem) {
  auto& s = Network::state();
  std::lock_guard hold(s.lock);
  s.roots.push_back(pem);
  s.tls.reset();
}

void StopNetwork() { Network::state().Stop(); }

}  // namespace Platform
