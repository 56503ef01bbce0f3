/*
 * Runs requests against Listener servers started in the test itself and compares status, body and
 * error. The fixture resets the world before and after each test, so that added roots and a
 * stopped network don't reach the next one. Faults are ordered from a server before the request
 * they are to strike. Time-outs come from moving the Clock, not from real waiting, and a replaced
 * getaddrinfo lets one test hang a name look-up for as long as it likes.
 */
#include "platform/Http.h"

#include <dlfcn.h>
#include <gmock/gmock.h>
#include <netdb.h>

#include <atomic>
#include <future>
#include <map>
#include <thread>

#include "engine/MainThread.h"
#include "platform/Clock.h"
#include "platform/Files.h"
#include "platform/WebSocket.h"
#include "practice/Listener.h"

static std::atomic<bool> isLookUpSlow{false};

// Stands before the system's own.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints,
                           addrinfo** result) {
  // RTLD_NEXT finds the definition that comes after this one; calling getaddrinfo by name would
  // end up here again.
  static const auto system =
      reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
  // A null name is allowed in getaddrinfo, but not in a string_view, so it is tested first.
  if (!name || std::string_view(name) != "slow.example")
    return system(name, service, hints, result);
  // Returns at once when the flag is false. A waiting thread needs both the store of false and a
  // notify to go on.
  isLookUpSlow.wait(true);
  return EAI_AGAIN;
}

namespace Platform {
namespace {

using Practice::Certificate;
using Practice::Fault;
using Practice::Listener;

// Echoes the request, so tests can see what arrived. With no extra header and no body the two last
// separators remain: "GET /x  " ends in two spaces.
Practice::Reply Answer(const Practice::Request& r) {
  if (r.target == "/none") return {404, "nothing here"};
  return {200, r.method + " " + r.target + " " + r.header("x-extra") + " " + r.body};
}

struct HttpTest : testing::Test {
  HttpTest() { Engine::ResetWorld(); }
  ~HttpTest() override { Engine::ResetWorld(); }

  // Sends and, when the clock is free to go on, lets time pass.
  static HttpReply After(double seconds, const HttpRequest& request) {
    std::promise<HttpReply> reply;
    HttpSend(request, [&](HttpReply r) { reply.set_value(std::move(r)); });
    // The request must have come to its wait before the clock moves; a jump made too early might
    // not count for it, and get() below would block.
    EXPECT_TRUE(Clock::WaitWhileBusy(10000));
    Clock::Advance(seconds);
    return reply.get_future().get();
  }

  // Declared before `root`, whose initialiser asks it for the address.
  Listener server{Answer};
  std::string root = "http://" + server.Address();
};

TEST_F(HttpTest, CarriesRequestsAndReplies) {
  std::string large(300000, 'x');
  // The space arrives escaped, and the fragment "#d" isn't sent at all.
  HttpReply r = HttpFetch(
      {.url = root + "/a b?c=1#d", .method = "POST", .headers = {{"X-Extra", "e"}}, .body = large});
  EXPECT_EQ(r.error, "");
  EXPECT_EQ(r.status, 200);
  EXPECT_EQ(r.body, "POST /a%20b?c=1 e " + large);

  std::string path = Files::StorageFolder() + "/local file";
  Files::Write(path, "bytes");
  EXPECT_EQ(HttpFetch({.url = "file://" + path}).body, "bytes");
}

TEST_F(HttpTest, DownloadsFollowRedirects) {
  const Certificate c = Certificate::Make("127.0.0.1");
  TrustRoot(c.certificate);
  Listener secure(Answer, {}, 0, &c);
  // Where each path leads. "plain" is relative: /path goes to /plain and from there to /new, two
  // steps. /loop never arrives, and /file would turn a web address into a local file.
  const std::map<std::string, std::string> places{
      {"/plain", root + "/new"},
      {"/secure", "https://" + secure.Address() + "/new"},
      {"/path", "plain"},
      {"/loop", "/loop"},
      {"/file", "file:///etc/hosts"}};
  const auto move = [&](const Practice::Request& r) {
    // The line break in the content type starts a header line of its own, which carries the
    // Location.
    return Practice::Reply{301, "moved", "text/html\r\nLocation: " + places.at(r.target)};
  };
  Listener moved(move), movedSecure(move, {}, 0, &c);
  const std::string old = "http://" + moved.Address();
  for (const char* path : {"/plain", "/secure", "/path"})
    EXPECT_EQ(HttpFetch({.url = old + path}).body, "GET /new  ") << path;
  for (const char* path : {"/loop", "/file"})
    EXPECT_NE(HttpFetch({.url = old + path}).error, "") << path;
  // A POST isn't sent on to the new place; the caller gets the redirect itself.
  EXPECT_EQ(HttpFetch({.url = old + "/plain", .method = "POST"}).status, 301);
  // What is asked for in secret stays so.
  EXPECT_NE(HttpFetch({.url = "https://" + movedSecure.Address() + "/plain"}).error, "");
}

TEST_F(HttpTest, FailuresAreErrors) {
  // Each fails for its own reason. For example, a port ends at 65535, the line break would smuggle
  // in a second header, and with a limit of 5 both the body (6 bytes) and its echo "POST /
  // longer" (14) are too large.
  HttpRequest bad[] = {{.url = root + "/none"},
                       {.url = "no url"},
                       {.url = "ws://" + server.Address()},
                       {.url = "http://127.0.0.1:99999/"},
                       {.url = "http://127.0.0.1:1"},
                       {.url = root, .headers = {{"X", "1\r\nY: 2"}}},
                       {.url = root, .method = "POST", .body = "longer", .largestBody = 5},
                       {.url = "file:///no/such/file"},
                       {.url = "file:///dev/zero"},
                       {.url = "file:///etc/hosts", .method = "POST"}};
  for (auto& request : bad) {
    HttpReply r = HttpFetch(request);
    EXPECT_NE(r.error, "") << request.url;
    EXPECT_EQ(r.body, "");
    EXPECT_EQ(r.status, request.url == root + "/none" ? 404 : 0);
  }
  // The fault strikes one request for /x, so /y passes and the second /x does too. A client that
  // quietly repeated the first /x would get an answer and fail here.
  for (Fault fault : {Fault::Cut, Fault::Close}) {
    server.Misbehave(fault, 1, "/x");
    EXPECT_EQ(HttpFetch({.url = root + "/y"}).error, "");
    EXPECT_NE(HttpFetch({.url = root + "/x"}).error, "");
    EXPECT_EQ(HttpFetch({.url = root + "/x"}).error, "");
  }
}

TEST_F(HttpTest, RequestsShareConnections) {
  Certificate c = Certificate::Make("127.0.0.1");
  TrustRoot(c.certificate);
  for (bool isSecure : {false, true}) {
    std::atomic<int> served = 0;
    Listener counting([&](auto& r) { return ++served, Practice::Reply{200, r.body}; }, {}, 0,
                      isSecure ? &c : nullptr);
    HttpRequest request{(isSecure ? "https://" : "http://") + counting.Address(), "POST"};
    // Atomic, as `done` runs on the network's thread. The wait below also keeps the locals alive
    // until the last `done` has used them.
    std::atomic<int> good = 0;
    for (int i = 0; i < 50; ++i)
      HttpSend(request, [&](const HttpReply& r) { good += r.error.empty(); });
    EXPECT_TRUE(Clock::WaitWhileBusy(10000));
    EXPECT_EQ(good, 50);
    EXPECT_LE(counting.connections(), 5);

    // When the server has left meanwhile, or has said something unasked, a request takes a new
    // connection, is still sent once, and gets its own answer.
    counting.Misbehave(Fault::Leave, 10);
    counting.Misbehave(Fault::Twice, 10);
    // Twenty rounds use up both faults, ten each. The number in the body tells a request's own
    // answer from one left over from the round before.
    for (int i = 0; i < 20; ++i) {
      request.body = std::to_string(i);
      EXPECT_EQ(HttpFetch(request).body, request.body);
      EXPECT_TRUE(Clock::WaitWhileBusy(10000));
    }
    // 50 at once and 20 one by one; a request sent twice would make it more.
    EXPECT_EQ(served, 70);
  }
}

TEST_F(HttpTest, SilentServersTimeOutByTheClock) {
  server.Misbehave(Fault::Silent, 3);
  EXPECT_EQ(After(10, {.url = root, .timeout = 10}).error, "time-out");
  // No limit for the whole here, so the default idleTimeout of 100 seconds ends it.
  EXPECT_EQ(After(100, {.url = root}).error, "time-out");

  // On a worker's thread, too: its task doesn't hold the clock while it waits.
  Busy task;
  HttpReply reply;
  std::thread worker([&] { task.Run([&] { reply = HttpFetch({.url = root, .timeout = 5}); }); });
  EXPECT_TRUE(Clock::WaitWhileBusy(10000));
  Clock::Advance(5);
  worker.join();
  EXPECT_EQ(reply.error, "time-out");
  // Once the fetch has returned, the task's hold must count again: a wait with limit 0 finds the
  // clock still busy.
  EXPECT_FALSE(Clock::WaitWhileBusy(0));
}

TEST_F(HttpTest, EndsOnRequest) {
  server.Misbehave(Fault::Silent, 2, "/silent");
  std::promise<HttpReply> aborted, stopped;
  HttpCall call = HttpSend({.url = root + "/silent"}, [&](HttpReply r) { aborted.set_value(r); });
  call.Abort();
  EXPECT_EQ(aborted.get_future().get().error, "aborted");
  // Must do nothing: a second `done` would set the promise again, which throws.
  call.Abort();

  HttpSend({.url = root + "/silent"}, [&](HttpReply r) { stopped.set_value(r); });
  StopNetwork();
  EXPECT_NE(stopped.get_future().get().error, "");
  EXPECT_NE(HttpFetch({.url = root}).error, "");
  Engine::ResetWorld();
  // Another path than /silent, so that a fault not yet used up can't strike it.
  EXPECT_EQ(HttpFetch({.url = root + "/again"}).status, 200);
}

TEST_F(HttpTest, ASlowLookUpHoldsNobody) {
  isLookUpSlow = true;
  std::promise<HttpReply> slow;
  HttpSend({.url = "http://slow.example/"}, [&](HttpReply r) { slow.set_value(std::move(r)); });
  WebSocket socket("ws://slow.example/");
  std::thread connecting([&] { EXPECT_THROW(socket.Connect(), std::exception); });
  EXPECT_EQ(HttpFetch({.url = root + "/x"}).status, 200);
  StopNetwork();
  EXPECT_NE(slow.get_future().get().error, "");
  connecting.join();
  // Released only now, so that both calls had to end while their look-ups still hung. Two threads
  // may be waiting, hence notify_all.
  isLookUpSlow = false;
  isLookUpSlow.notify_all();
}

TEST_F(HttpTest, TheAnswerMayBeAnnounced) {
  server.Misbehave(Fault::Interim);
  EXPECT_EQ(HttpFetch({.url = root + "/x"}).body, "GET /x  ");
}

TEST_F(HttpTest, ChecksCertificates) {
  Certificate good = Certificate::Make("127.0.0.1"), other = Certificate::Make("example.org"),
              old = Certificate::Make("127.0.0.1", -1);
  Listener strange(Answer, {}, 0, &good);
  EXPECT_THAT(HttpFetch({.url = "https://" + strange.Address()}).error,
              testing::HasSubstr("certificate"));
  // Each is made a root itself, so the chain holds for all three. `other` then fails by its host
  // name, and `old` although name and root fit.
  for (auto* c : {&good, &other, &old}) {
    TrustRoot(c->certificate);
    Listener secure(Answer, {}, 0, c);
    HttpReply r = HttpFetch({.url = "https://" + secure.Address() + "/x"});
    EXPECT_EQ(r.body, c == &good ? "GET /x  " : "");
    EXPECT_EQ(r.error.empty(), c == &good);
  }
}

}  // namespace
}  // namespace Platform
