// What the network costs on a phone: a server over TLS, behind a relay that is 25 ms away.
#include <benchmark/benchmark.h>

#include <boost/asio.hpp>
#include <map>
#include <thread>

#include "engine/MainThread.h"
#include "framework/Global.h"
#include "net/PersistentStore.h"
#include "platform/Http.h"
#include "practice/FrameLoop.h"
#include "practice/Listener.h"

namespace {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;
using Seconds = std::chrono::duration<double>;

// A round trip is 50 ms.
constexpr Seconds kOneWay{0.025}, kRoundTrip = 2 * kOneWay;
// In each direction, which is 20 Mbit per second. All connections share it.
constexpr double kBytesPerSecond = 2.5e6;

// Passes bytes between its clients and the server in both directions, but lets them arrive as late
// as they would over a long line. Everything runs on one thread of its own, so the coroutines and
// timers need no locks.
class Relay {
 public:
  explicit Relay(uint16_t server) : server_(asio::ip::address_v4::loopback(), server) {
    // Queued before the thread starts, as run() returns at once when there is nothing to do.
    asio::co_spawn(io_, Accept(), asio::detached);
    thread_ = std::thread([this] { io_.run(); });
  }
  ~Relay() {
    // Accept never ends by itself, so without the stop the join would wait forever.
    io_.stop();
    thread_.join();
  }
  // The system chose the port, because the acceptor is bound to port 0.
  std::string Address() { return "127.0.0.1:" + std::to_string(acceptor_.local_endpoint().port()); }

 private:
  using Socket = std::shared_ptr<tcp::socket>;
  using Clock = std::chrono::steady_clock;

  asio::awaitable<void> Accept() {
    while (true) {
      auto client =
          std::make_shared<tcp::socket>(co_await acceptor_.async_accept(asio::use_awaitable));
      auto server = std::make_shared<tcp::socket>(io_);
      server->connect(server_);
      // Otherwise small pieces might be held back to be sent together, which would add a delay
      // that isn't meant.
      for (auto& s : {client, server}) s->set_option(tcp::no_delay(true));
      // The time at which the line is free is passed by reference, so all connections queue for
      // the same line in each direction.
      asio::co_spawn(io_, Pass(client, server, toServer_), asio::detached);
      asio::co_spawn(io_, Pass(server, client, toClient_), asio::detached);
    }
  }
  asio::awaitable<void> Pass(Socket from, Socket to, Clock::time_point& free) {
    // The client takes the connection for open at once. Far away it would wait for the answer.
    asio::steady_timer opened(io_, std::chrono::duration_cast<Clock::duration>(kRoundTrip));
    co_await opened.async_wait(asio::use_awaitable);
    // The read that reports the end goes through the loop as well. Its closing is thus delayed
    // like any data and can't overtake bytes that are still on their way.
    for (error_code end; !end;) {
      auto bytes = std::make_shared<std::string>(16384, '\0');
      bytes->resize(co_await from->async_read_some(asio::buffer(*bytes),
                                                   asio::redirect_error(asio::use_awaitable, end)));
      const Seconds sending{static_cast<double>(bytes->size()) / kBytesPerSecond};
      // A full piece of 16384 bytes occupies the line for about 6.6 ms and arrives after 31.6. A
      // second one that is read at the same moment has to wait for the line and arrives after
      // 38.1.
      free = std::max(free, Clock::now()) + std::chrono::duration_cast<Clock::duration>(sending);
      auto arrival = std::make_shared<asio::steady_timer>(
          io_, free + std::chrono::duration_cast<Clock::duration>(kOneWay));
      arrival->async_wait([=](error_code) {
        error_code ignored;
        asio::write(*to, asio::buffer(*bytes), ignored);
        // Only this direction is closed. The answer may still be coming the other way.
        if (end) to->shutdown(tcp::socket::shutdown_send, ignored);
        // Naming the timer makes the lambda capture it. Otherwise it would be destroyed at the end
        // of this round, which cancels the wait and sends the bytes at once.
        static_cast<void>(arrival);
      });
    }
  }

  asio::io_context io_{1};
  tcp::endpoint server_;
  tcp::acceptor acceptor_{io_, {asio::ip::address_v4::loopback(), 0}};
  Clock::time_point toServer_, toClient_;  // when the line is free again
  std::thread thread_;
};

// The order of the members matters: the listener needs the certificate, and the relay needs the
// listener's port.
struct FarServer {
  explicit FarServer(Practice::Listener::OnRequest answer)
      : listener(std::move(answer), {}, 0, &certificate), relay(listener.port()) {
    Engine::ResetWorld();
    // Nobody else vouches for a self-signed certificate, so it has to be trusted itself.
    Platform::TrustRoot(certificate.certificate);
  }
  ~FarServer() { Engine::ResetWorld(); }
  std::string url() { return "https://" + relay.Address() + "/"; }

  // Made for the address at which the client finds the relay, as that is the name it checks.
  Practice::Certificate certificate = Practice::Certificate::Make("127.0.0.1");
  Practice::Listener listener;
  Relay relay;
};

// The first connection is made before the clock runs.
void Requests(benchmark::State& state, bool isConnectionNew) {
  FarServer server([](auto&) { return Practice::Reply{200, std::string(2000, 'x')}; });
  Platform::HttpRequest request{server.url(), "POST"};
  request.body.resize(300);
  // The connection is given up after each reply, so each request pays for connecting and the TLS
  // handshake again.
  if (isConnectionNew) request.headers = {{"Connection", "close"}};
  Platform::HttpFetch(request);
  const auto start = std::chrono::steady_clock::now();
  for (auto _ : state)
    if (!Platform::HttpFetch(request).error.empty()) state.SkipWithError("no reply");
  const Seconds taken = std::chrono::steady_clock::now() - start;
  // 100 requests in 5 seconds would be 1 round trip each.
  state.counters["round trips"] = taken / kRoundTrip / static_cast<double>(state.iterations());
}
BENCHMARK_CAPTURE(Requests, kept, false)
    ->Iterations(100)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(Requests, new, true)
    ->Iterations(100)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

// The downloads of a first start, as many at a time as the sample world says.
void Downloads(benchmark::State& state) {
  namespace Store = ZU::PersistentStore;
  constexpr size_t kCount = 300, kSize = 10000;
  std::map<std::string, std::string> objects;
  for (size_t i = 0; i < kCount; ++i) {
    std::string bytes = std::to_string(i);
    // Each object begins with its number and is filled up with zero bytes, so no two have the same
    // hash.
    bytes.resize(kSize);
    objects["/object/" + Store::GetHash(bytes)] = bytes;
  }
  // The map is complete by now and is only read from here on. It is declared before the server and
  // so outlives it.
  FarServer server([&](auto& r) { return Practice::Reply{200, objects.at(r.target)}; });
  Store::Init(server.url());
  Store::SetDownloadMaxCount(4);
  ZU::Global::SetThreadMaxCount(4);
  for (auto _ : state) {
    size_t done = 0;
    for (auto& [target, bytes] : objects)
      Store::DownloadObject(target.substr(8), [&](auto b) { done += b != nullptr; }, false, true);
    if (!Practice::RunUntilTold([&] { return done == kCount; }))
      state.SkipWithError("not all came");
  }
  // 3 MB at 2.5 MB per second are 1.2 seconds. What the benchmark takes beyond that is spent
  // waiting.
  state.counters["seconds for the bytes alone"] = kCount * kSize / kBytesPerSecond;
  state.counters["connections"] = server.listener.connections();
}
// One pass only, as asking for the same objects again would be no first start.
BENCHMARK(Downloads)->Iterations(1)->UseRealTime()->Unit(benchmark::kSecond);

}  // namespace
