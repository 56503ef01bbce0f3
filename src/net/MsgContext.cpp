/*
 * Sorts a received list by its first element: notices and events go to the handler by name,
 * answers to the callback waiting under their id.
 */
#include "net/MsgContext.h"

#include "framework/Logger.h"

namespace ZU {

void MsgContext::ProcMsg(const Value& msg) {
  Guard("ProcMsg Exception: ", [&] {
    const List& list = msg.AsList();
    const std::string& kind = list.at(0).AsText();
    Logger::Write("recv", kind, list.size());
    if (kind == "ntf" || kind == "evt") {
      handler_.Invoke(MessageHandler::NameFor(kind, list.at(1).AsText()),
                      List(list.begin() + 2, list.end()));
    } else if (kind == "ans") {
      const auto id = static_cast<int32_t>(list.at(1).AsInt());
      const Value& err = list.at(2);
      // An id that is unknown or was answered before gives an empty callback, so a second answer
      // is ignored.
      if (RequestCallback cb = msgRequest_.ReleaseRequestID(id)) cb(err);
    } else {
      throw ValueError("INVALID_PROC");
    }
  });
}

}  // namespace ZU
