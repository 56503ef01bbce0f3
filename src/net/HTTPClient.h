#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "net/MessageHandler.h"
#include "net/MsgRequest.h"

namespace ZU {

inline constexpr const char* kNetworkError = "NETWORK_ERROR";

// Requests to one server, and the dispatch of what it answers: events go to the handler's
// operations by name, then the first answer to the request's callback. Main thread only; made with
// std::make_shared, since requests under way keep it.
class HTTPClient : public std::enable_shared_from_this<HTTPClient> {
 public:
  static constexpr int32_t DefaultTimeout = 10000;
  // Called instead of failing when a request couldn't be delivered or its answer couldn't be read.
  // The given action sends the same bytes again, whenever it is called.
  using RetryHook = std::function<void(std::function<void()> resend)>;

  HTTPClient(MessageHandler handler, std::string url);

  void CreateSeqToken();
  void SetUseCustomTimeout(bool on) { isUseCustomTimeout_ = on; }
  void SetTimeout(int32_t millis) { timeout_ = millis; }
  void SetUseSeqToken(bool on) { isUseSeqToken_ = on; }

  // `json` is the text of an object with at least one member. A negative time-out means the
  // client's own.
  void Request(const std::string& json, RequestCallback cb, int32_t timeout = -1,
               RetryHook cbRetry = {}) {
    Send(json, std::move(cb), false, timeout, std::move(cbRetry));
  }
  void ZUERequest(const std::string& json, RequestCallback cb, int32_t timeout = -1,
                  RetryHook cbRetry = {}) {
    Send(json, std::move(cb), true, timeout, std::move(cbRetry));
  }
  void Send(const std::string& json, RequestCallback cb, bool isZUE, int32_t timeout,
            RetryHook cbRetry);
  void CancelRequest(const Value& err) { msgRequest_.CancelRequest(err); }
  // The session is over: what requests under way still bring is left out, but for their answers.
  void DropEvents() { ++session_; }

 private:
  struct Attempt;
  struct Reply;
  void Post(std::shared_ptr<const Attempt> attempt);
  void Response(const Attempt& attempt, const Reply& reply);
  void Fail(const Attempt& attempt);
  const Value* ProcMsg(const Value& msg, int32_t session);

  MessageHandler handler_;
  std::string url_;
  MsgRequest msgRequest_;
  bool isUseCustomTimeout_ = false, isUseSeqToken_ = false;
  int32_t timeout_ = DefaultTimeout;
  int64_t seqToken_ = 0;
  int32_t session_ = 0;
};

}  // namespace ZU
