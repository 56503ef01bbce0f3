#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "framework/Names.h"
#include "net/MsgContext.h"

namespace ZU {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

// Plain requests. A request has failed when there is an error; its bytes count only without one.
struct SimpleHTTP {
  using Callback = std::function<void(SimpleHTTP)>;
  int32_t status = 0;  // 0 when no reply was read
  std::string bytes, error;

  // The callback runs on a thread of the network layer, or on the main thread, or on the calling
  // thread, which waits. A silent server gives an error after half a minute.
  static void AsyncGET(const std::string& url, Callback cb, HttpHeaders hdr = {});
  static void TaskGET(const std::string& url, Callback cb, HttpHeaders hdr = {});
  static SimpleHTTP SyncGET(const std::string& url, HttpHeaders hdr = {});
};

// The status and the reply's bytes, or 0 and "NETWORK_ERROR". On the main thread.
using PostCallback = std::function<void(int32_t status, std::string result)>;

namespace HTTP {
// Posts JSON. A time-out of 0 means none.
void Post(const std::string& url, HttpHeaders hdr, std::string data, PostCallback cb,
          double timeoutSeconds = 0);
}  // namespace HTTP

// Messages in the form of lists, each in a request of its own.
class WebClient : public MsgContext {
 public:
  WebClient(std::string url, MessageHandler handler)
      : MsgContext(std::move(handler)), url_(std::move(url)) {}
  void SetURL(std::string url) { url_ = std::move(url); }
  void Post(std::string data, PostCallback cb) { HTTP::Post(url_, {}, std::move(data), cb, 5); }
  // The callback hears only of failures; a request's own is called with its answer.
  void Send(const List& args, RequestCallback cb) override;

 private:
  std::string url_;
  std::shared_ptr<WebClient*> self_ = std::make_shared<WebClient*>(this);  // for replies under way
};

}  // namespace ZU
