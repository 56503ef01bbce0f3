#include "platform/Http.h"

#include <curl/curl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <future>
#include <map>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <thread>

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "platform/Clock.h"
#include "platform/Files.h"
#include "platform/Network.h"

namespace Platform {
namespace {

constexpr int kConnectionsPerServer = 5;
constexpr long kLongestIdleSeconds = 110;  // what a connection is kept for

using std::chrono::steady_clock;

// The thread of all requests. It starts with the first one.
struct State {
  std::mutex lock;
  std::thread thread;
  CURLM* multi = nullptr;
  std::vector<std::function<void()>> tasks;
  bool stopped = false;

  // ----- on the thread -----
  std::vector<std::shared_ptr<HttpExchange>> exchanges;  // under way, or waiting for their turn
  std::map<std::string, curl_socket_t> sockets;          // of kept connections, by both ends
  steady_clock::time_point lastAbort;

  // Tells whether the task will run.
  bool Post(std::function<void()> task) {
    std::lock_guard hold(lock);
    if (stopped) return false;
    if (!thread.joinable()) {
      [[maybe_unused]] static const CURLcode once = curl_global_init(CURL_GLOBAL_DEFAULT);
      multi = curl_multi_init();
      thread = std::thread([this] { Run(); });
    }
    tasks.push_back(std::move(task));
    curl_multi_wakeup(multi);
    return true;
  }
  bool RunTasks() {
    std::unique_lock hold(lock);
    const auto batch = std::exchange(tasks, {});
    const bool goesOn = !stopped;
    hold.unlock();
    for (auto& task : batch) task();
    return goesOn;
  }
  void StartNext();
  void Run();
  void Stop() {
    std::unique_lock hold(lock);
    stopped = true;
    if (!thread.joinable()) return;
    curl_multi_wakeup(multi);
    hold.unlock();
    thread.join();
  }
};
// Stays for good: requests may be made late.
State& state() {
  static State* s = new State;
  return *s;
}
const Engine::OnResetWorld reset{[] {
  state().Stop();
  std::lock_guard hold(state().lock);
  state().stopped = false;
}};

std::string ReadFile(const std::string& path) {
  // Reading from a device may never end.
  if (std::filesystem::exists(path) && !std::filesystem::is_regular_file(path))
    throw std::invalid_argument("not a file: " + path);
  return Files::Read(path);
}

}  // namespace

class HttpExchange : public std::enable_shared_from_this<HttpExchange> {
 public:
  HttpExchange(HttpRequest request, Busy busy, std::function<void(HttpReply)> done)
      : request_(std::move(request)), busy_(std::move(busy)), done_(std::move(done)) {}
  ~HttpExchange() {
    curl_easy_cleanup(easy_);
    curl_slist_free_all(headers_);
  }

  void Start() {
    if (!state().Post([self = shared_from_this()] { self->Begin(); }))
      Report("the network was stopped");
  }
  void Abort(const char* reason) {
    // Even if the peer is silent, the clock stands still again until the failure has been reported.
    state().Post([self = shared_from_this(), reason, busy = std::make_shared<Busy>()] {
      state().lastAbort = steady_clock::now();
      self->Finish(reason);
    });
  }

  // ----- on the thread -----

  void OnTransferred(CURLcode result) {
    if (result == CURLE_ABORTED_BY_CALLBACK) return Finish("the server closed the connection");
    if (result != CURLE_OK) return Finish(*error_ ? error_ : curl_easy_strerror(result));
    long status = 0;
    curl_socket_t socket = CURL_SOCKET_BAD;
    curl_easy_getinfo(easy_, CURLINFO_ACTIVESOCKET, &socket);
    if (socket != CURL_SOCKET_BAD) state().sockets[connection_] = socket;
    curl_easy_getinfo(easy_, CURLINFO_RESPONSE_CODE, &status);
    reply_.status = static_cast<int>(status);
    Finish(status < 400 ? "" : "status " + std::to_string(status));
  }

  void Finish(const std::string& error) {
    const auto self = shared_from_this();
    if (std::erase(state().exchanges, self) == 0) return;  // it has ended already
    total_.reset();
    idle_.reset();
    // Whoever tries again after a time-out shall not meet the same dead connection.
    if (!error.empty()) curl_easy_setopt(easy_, CURLOPT_FORBID_REUSE, 1L);
    if (isStarted_) curl_multi_remove_handle(state().multi, easy_);
    state().StartNext();
    Report(error);
  }

  const std::string& server() const { return server_; }  // empty until all is ready
  bool isStarted() const { return isStarted_; }
  void Transfer() {
    isStarted_ = true;
    curl_multi_add_handle(state().multi, easy_);
  }

 private:
  void Begin() {
    state().exchanges.push_back(shared_from_this());
    try {
      if (!request_.url.starts_with("file://")) return Send();
      if (request_.method != "GET") throw std::invalid_argument("a file can only be read");
      reply_ = {200, ReadFile(request_.url.substr(7)), {}};
    } catch (...) {
      return Finish(Engine::CurrentErrorText());
    }
    Finish({});
  }

  void Send() {
    const Network::Url url = Network::ParseUrl(request_.url, "http");
    easy_ = curl_easy_init();
    auto set = [this](CURLoption option, auto value) { curl_easy_setopt(easy_, option, value); };
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_ERRORBUFFER, error_);
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L);  // a name look-up that hangs is not waited for
    set(CURLOPT_URL, url.text.c_str());
    // Servers end a connection after a number of requests. With HTTP/2 that refuses those under
    // way.
    set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
    if (url.host == "127.0.0.1") set(CURLOPT_PROXY, "");  // whatever the environment says
    set(CURLOPT_SSLVERSION, static_cast<long>(CURL_SSLVERSION_TLSv1_2));
    set(CURLOPT_CAINFO, nullptr);
    set(CURLOPT_CAPATH, nullptr);
    set(CURLOPT_SSL_CTX_FUNCTION, &HttpExchange::OnTls);

    // After a time-out all older connections may be dead: the phone may have changed networks.
    const auto since = steady_clock::now() - state().lastAbort;
    set(CURLOPT_MAXAGE_CONN, std::min<long>(std::chrono::floor<std::chrono::seconds>(since).count(),
                                            kLongestIdleSeconds));

    if (request_.method == "GET") {  // what is asked of a server isn't carried to another one
      set(CURLOPT_FOLLOWLOCATION, 1L);
      set(CURLOPT_MAXREDIRS, 10L);
      set(CURLOPT_REDIR_PROTOCOLS_STR, url.secure ? "https" : "http,https");
    }
    if (request_.method == "POST") {
      set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body.size()));
      set(CURLOPT_POSTFIELDS, request_.body.data());
    }
    for (const char* unasked : {"Accept:", "Content-Type:", "Expect:"})
      headers_ = curl_slist_append(headers_, unasked);
    for (auto& [name, value] : request_.headers) {
      const std::string line = name + (value.empty() ? ";" : ": " + value);
      if (name.empty() || line.find_first_of("\r\n") != line.npos)
        throw std::invalid_argument("invalid header: " + name);
      headers_ = curl_slist_append(headers_, line.c_str());
    }
    set(CURLOPT_HTTPHEADER, headers_);

    set(CURLOPT_PREREQFUNCTION, &HttpExchange::OnSending);
    set(CURLOPT_PREREQDATA, this);
    set(CURLOPT_CLOSESOCKETFUNCTION, &HttpExchange::OnClosing);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, &HttpExchange::OnProgress);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_MAXFILESIZE_LARGE, static_cast<curl_off_t>(request_.largestBody));
    set(CURLOPT_WRITEFUNCTION, &HttpExchange::OnBytes);
    set(CURLOPT_WRITEDATA, this);

    auto timeOut = [weak = weak_from_this()] {
      if (auto self = weak.lock()) self->Abort("time-out");
    };
    total_.emplace(timeOut);
    idle_.emplace(timeOut);
    if (request_.timeout > 0) total_->Start(request_.timeout);
    server_ = (url.secure ? "https://" : "http://") + url.place;
    state().StartNext();
  }

  static CURLcode OnTls(CURL*, void* tls, void*) {
    Network::UseRoots(static_cast<SSL_CTX*>(tls));
    return CURLE_OK;
  }

  // The library sends a request anew when a kept connection ends without an answer. That is right
  // if the server had left before, or had said something unasked, which would be taken for the
  // answer. Otherwise it may have done what it was asked, and only the caller knows whether to
  // repeat that.
  static int OnSending(void* exchange, char* peer, char* self, int peerPort, int port) {
    auto& e = *static_cast<HttpExchange*>(exchange);
    long redirects = 0;
    curl_easy_getinfo(e.easy_, CURLINFO_REDIRECT_COUNT, &redirects);
    const bool isOther = std::exchange(e.redirects_, redirects) != redirects;
    if (e.isSent_ && !e.isUnusable_ && !isOther) return CURL_PREREQFUNC_ABORT;
    e.isSent_ = true;
    e.connection_ = std::string(self) + " " + std::to_string(port) + " " + peer + " " +
                    std::to_string(peerPort);
    const auto kept = state().sockets.find(e.connection_);
    pollfd socket{kept == state().sockets.end() ? -1 : kept->second, POLLIN | POLLRDHUP, 0};
    e.isUnusable_ = poll(&socket, 1, 0) > 0;
    if (e.isUnusable_) shutdown(socket.fd, SHUT_RDWR);
    e.busy_.WaitsFor(static_cast<uint16_t>(port));
    return CURL_PREREQFUNC_OK;
  }
  static int OnClosing(void*, curl_socket_t socket) {
    std::erase_if(state().sockets, [&](auto& kept) { return kept.second == socket; });
    return close(socket);
  }

  // The peer's time runs from the last byte that it got or gave. Nothing starts once it has the
  // whole request: tests may be moving the clock by then.
  static int OnProgress(void* exchange, curl_off_t, curl_off_t in, curl_off_t outTotal,
                        curl_off_t out) {
    auto& e = *static_cast<HttpExchange*>(exchange);
    if (in == e.in_ && (out == e.out_ || out == outTotal)) return 0;
    e.in_ = in, e.out_ = out;
    e.idle_->Start(e.request_.idleTimeout);
    return 0;
  }

  static size_t OnBytes(char* bytes, size_t, size_t size, void* exchange) {
    auto& e = *static_cast<HttpExchange*>(exchange);
    if (size > e.request_.largestBody - e.reply_.body.size()) return 0;
    e.reply_.body.append(bytes, size);
    return size;
  }

  void Report(const std::string& error) {
    reply_.error = error;
    if (!error.empty()) reply_.body.clear();
    busy_.WaitsFor(0);
    if (auto done = std::move(done_)) Engine::Guard("HTTP reply", [&] { done(std::move(reply_)); });
    busy_.End();
  }

  HttpRequest request_;
  Busy busy_;
  std::function<void(HttpReply)> done_;
  HttpReply reply_;
  std::string server_, connection_;
  CURL* easy_ = nullptr;
  curl_slist* headers_ = nullptr;
  char error_[CURL_ERROR_SIZE] = "";
  std::optional<Timer> total_, idle_;
  curl_off_t in_ = -1, out_ = 0;
  long redirects_ = 0;
  bool isStarted_ = false, isSent_ = false, isUnusable_ = false;
};

// Each server has a few connections, for which further requests wait in their order. The library
// can count them as well, but may forget who waits.
void State::StartNext() {
  std::map<std::string_view, int> busy;
  for (auto& e : exchanges)
    if (!e->server().empty() && busy[e->server()]++ < kConnectionsPerServer && !e->isStarted())
      e->Transfer();
}

void State::Run() {
  while (RunTasks()) {
    int count;
    curl_multi_perform(multi, &count);
    while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
      HttpExchange* exchange;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &exchange);
      exchange->OnTransferred(message->data.result);
    }
    curl_multi_poll(multi, nullptr, 0, 60'000, nullptr);
  }
  while (!exchanges.empty()) (*exchanges.begin())->Finish("the network was stopped");
  curl_multi_cleanup(multi);
}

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

void StopNetwork() {
  state().Stop();
  Network::StopSockets();
}

}  // namespace Platform
