#pragma once
#include <functional>
#include <utility>

#include "net/MessageHandler.h"
#include "net/MsgRequest.h"

namespace ZU {

// The base of clients whose messages are lists: ["evt", command, arguments...] and "ntf" alike,
// ["req", id, arguments...], and the answer ["ans", id, error]. Main thread only.
class MsgContext {
 public:
  explicit MsgContext(MessageHandler handler) : handler_(std::move(handler)) {}
  virtual ~MsgContext() = default;

  virtual void Send(const List& args, RequestCallback cb) {}
  virtual void Close() {}

  void Notify(List args) { Send(Headed({"ntf"}, std::move(args)), {}); }
  void Event(List args) { Send(Headed({"evt"}, std::move(args)), {}); }
  void Request(List args, RequestCallback cb) {
    const int32_t id = msgRequest_.GetRequestID(cb);
    Send(Headed({"req", id}, std::move(args)), std::move(cb));
  }
  void CancelRequest(const Value& err) { msgRequest_.CancelRequest(err); }

  // One received message. Whatever is wrong with it is logged, and the message dropped.
  void ProcMsg(const Value& msg);

 private:
  static List Headed(List head, List args) {
    head.insert(head.end(), std::make_move_iterator(args.begin()),
                std::make_move_iterator(args.end()));
    return head;
  }

  MessageHandler handler_;
  MsgRequest msgRequest_;
};

}  // namespace ZU
