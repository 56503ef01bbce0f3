#pragma once
#include <memory>
#include <string>

#include "engine/Delegate.h"
#include "net/MsgContext.h"
#include "net/WSClientQX.h"

namespace ZU {

// Messages in the form of lists over a socket connection. Main thread only.
class WSClient : public MsgContext {
 public:
  WSClient(std::string url, MessageHandler handler)
      : MsgContext(std::move(handler)), url_(std::move(url)) {}

  bool IsConnected() const { return client_ && client_->IsConnected(); }
  void SetURL(std::string url) { url_ = std::move(url); }  // for the next Connect
  // Answers once: null when messages can be sent, or "NETWORK_ERROR" or "CONNECT_FAIL".
  void Connect(RequestCallback cb);
  void Send(const std::string& json);
  void Send(const List& args, RequestCallback cb) override;
  void Close() override;
  Engine::Event<> OnClose;  // each connection's end, also of one that never opened

 private:
  void OnEvent(const SocketMessage& event);
  void OnMsg(const std::string& json);

  std::string url_;
  std::shared_ptr<WSClientQX> client_;
  RequestCallback cb_;
  std::shared_ptr<WSClient*> self_ = std::make_shared<WSClient*>(this);  // for events in flight
};

}  // namespace ZU
