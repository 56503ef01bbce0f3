#pragma once
#include <cstdint>
#include <functional>

#include "engine/OrderedMap.h"
#include "engine/Value.h"
#include "framework/Names.h"

namespace ZU {

// Takes a request's error value: null for success.
using RequestCallback = std::function<void(const Value& err)>;

// Hands out request ids from 0 to 65534, beginning with 1.
class MsgRequest {
 public:
  // Reserves a new id, also without a callback. Raises an error when all are taken.
  int32_t GetRequestID(RequestCallback cb);
  // Frees the id and returns its callback; none when it wasn't reserved.
  RequestCallback ReleaseRequestID(int32_t id);
  // Calls every callback with the error. The ids stay reserved.
  void CancelRequest(const Value& err);

 private:
  int32_t lastRequestID_ = 0;
  OrderedMap<int32_t, RequestCallback> requestCallbacks_;
};

}  // namespace ZU
