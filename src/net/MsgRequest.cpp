/*
 * Keeps the callback of each request under its id until the answer takes it out, which frees the
 * id for another request.
 */
#include "net/MsgRequest.h"

#include <stdexcept>
#include <utility>

#include "engine/Log.h"

namespace ZU {

constexpr int32_t kIds = 65535;

int32_t MsgRequest::GetRequestID(RequestCallback cb) {
  if (requestCallbacks_.size() >= kIds) throw std::runtime_error("all request ids are taken");
  // After 65534 the search goes on at 0 and steps over ids still in use. The check above makes
  // sure that it ends.
  do lastRequestID_ = (lastRequestID_ + 1) % kIds;
  while (requestCallbacks_.contains(lastRequestID_));
  requestCallbacks_.emplace(lastRequestID_, std::move(cb));
  return lastRequestID_;
}

RequestCallback MsgRequest::ReleaseRequestID(int32_t id) {
  auto found = requestCallbacks_.find(id);
  if (found == requestCallbacks_.end()) return {};
  RequestCallback cb = found->second;
  requestCallbacks_.erase(found);
  return cb;
}

void MsgRequest::CancelRequest(const Value& err) {
  const auto all = requestCallbacks_;  // a callback may ask for a new id
  for (auto& [id, cb] : all)
    if (cb) Guard("CancelRequest", [&] { cb(err); });
}

}  // namespace ZU
