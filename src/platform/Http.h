#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace Platform {

struct HttpRequest {
  std::string url;  // http, https, or a local file as "file://" and its path
  std::string method = "GET";
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;
  double timeout = 0;        // seconds for the whole request; 0 for no limit
  double idleTimeout = 100;  // seconds without a byte in either direction
  size_t largestBody = size_t{1} << 30;
};

// A reply was read when there is no error. An error status (400 and above) is an error, too: it
// leaves the status, and no body.
struct HttpReply {
  int status = 0;
  std::string body;
  std::string error;
};

// A request under way. It goes on when the handle is dropped.
class HttpCall {
 public:
  // From any thread; the request then ends with an error, unless it has ended already.
  void Abort();

 private:
  friend HttpCall HttpSend(HttpRequest, std::function<void(HttpReply)>);
  std::weak_ptr<class HttpExchange> exchange_;
};

// Requests to the same server share a few connections. None is sent twice: whether to repeat one
// that got no answer is for the caller to decide.
// `done` runs exactly once, whatever goes wrong, on the thread of all requests: the others wait.
HttpCall HttpSend(HttpRequest request, std::function<void(HttpReply)> done);

// Blocks the calling thread until the request has ended. Not from a `done`.
HttpReply HttpFetch(HttpRequest request);

// Certificates are checked against the system's roots: chain, host name and validity. This adds one
// more root, as PEM text, for connections made from now on.
void TrustRoot(const std::string& pem);

// Ends every request and connection with an error, and refuses new ones until ResetWorld has gone
// through. Whoever joins threads that may wait for the network calls this first.
void StopNetwork();

}  // namespace Platform
