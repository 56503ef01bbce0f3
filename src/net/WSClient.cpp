/*
 * Runs list messages over one WSClientQX at a time. Connect makes a new one and starts it on a
 * thread; its events come back to OnEvent, which answers the stored callback, has the lists given
 * to ProcMsg or, at the end, cancels requests and raises OnClose.
 */
#include "net/WSClient.h"

#include <utility>

#include "framework/Global.h"
#include "framework/Json.h"

namespace ZU {

void WSClient::Connect(RequestCallback cb) {
  if (IsConnected()) return cb(nullptr);
  cb_ = std::move(cb);
  client_ = std::make_shared<WSClientQX>(url_);
  // The weak pointers drop events of a client that has since been replaced, or that come after
  // this object is gone. The thread's own shared pointer keeps the client alive while its Connect
  // blocks.
  Global::InstantiateThread([client = client_, self = std::weak_ptr(self_)] {
    client->Connect([self, from = std::weak_ptr(client)](const SocketMessage& event) {
      auto context = self.lock();
      if (context && (*context)->client_ == from.lock()) (*context)->OnEvent(event);
    });
  });
}

void WSClient::OnEvent(const SocketMessage& event) {
  switch (event.Type) {
    case WsMessageType::Ws_Open:
      // Emptied as it is called, so the end of an opened connection finds nothing left to answer.
      if (auto cb = std::exchange(cb_, {})) cb(nullptr);
      break;
    case WsMessageType::Ws_Message:
      OnMsg(event.Body);
      break;
    case WsMessageType::Ws_Error:
    case WsMessageType::Ws_Close:
      CancelRequest("NETWORK_CLOSE");
      OnClose();
      if (auto cb = std::exchange(cb_, {}))
        cb(event.Type == WsMessageType::Ws_Error ? "NETWORK_ERROR" : "CONNECT_FAIL");
      break;
  }
}

void WSClient::OnMsg(const std::string& json) {
  const Value messages = Util::JsonDecode(json);
  for (const Value& msg : messages.AsList()) ProcMsg(msg);
}

void WSClient::Send(const std::string& json) {
  if (client_) client_->Send(json);
}
void WSClient::Send(const List& args, RequestCallback) { Send(Util::JsonEncode(args)); }
void WSClient::Close() {
  if (client_) client_->Close();
}

}  // namespace ZU
