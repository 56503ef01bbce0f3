/*
 * Carries JSON texts over a web socket whose frames go through a SocketCipher. The socket's
 * handlers and a failed Connect queue their events for the main thread, where ProcMsg and
 * ProcClose work on the session and Tell passes the outcome to the callback. The first frame is
 * the server's key and opens the connection; later ones are messages. isConnected lets Send
 * through, and isBroken stops all further frames.
 */
#include "net/WSClientQX.h"

#include <utility>

#include "framework/Global.h"
#include "framework/Logger.h"
#include "net/SocketCipher.h"
#include "platform/WebSocket.h"

namespace ZU {

// Its events are queued for the main thread, which alone touches all but the socket.
struct WSClientQX::Session {
  explicit Session(const std::string& url) : socket(url) {}
  Platform::WebSocket socket;
  SocketCipher cipher;
  Callback cb;
  bool isConnected = false;
  bool isBroken = false;  // a frame couldn't be read, and none after it can be

  // Guard catches what the callback throws, so that an error in it isn't taken by ProcMsg for a
  // broken frame.
  void Tell(WsMessageType type, std::string body = {}) {
    if (auto call = cb) Guard("socket event", [&] { call({type, std::move(body)}); });
  }
};

WSClientQX::WSClientQX(std::string url)
    : url_(std::move(url)), session_(std::make_unique<Session>(url_)) {}
WSClientQX::~WSClientQX() = default;

void WSClientQX::Connect(Callback cb) {
  LogInfo(Logger::Write("WsMessageType.Connect", url_));
  session_->cb = std::move(cb);
  // Events that are still queued when the owner lets the client go are dropped.
  auto queue = [weak = weak_from_this()](auto event) {
    Global::PushTask([weak, event = std::move(event)]() mutable {
      if (auto self = weak.lock()) event(*self);
    });
  };
  auto& socket = session_->socket;
  // The handlers are in place before socket.Connect, so the server's key frame can't come too
  // early for them.
  socket.onMessage = [queue](std::string frame) {
    queue([frame = std::move(frame)](WSClientQX& self) mutable { self.ProcMsg(std::move(frame)); });
  };
  socket.onClose = [queue](int, std::string) {
    queue([](WSClientQX& self) { self.ProcClose("ws.OnClose", false); });
  };
  socket.onError = [queue](std::string) {
    queue([](WSClientQX& self) { self.ProcClose("ws.OnError", true); });
  };
  try {
    socket.Connect();
  } catch (...) {
    // The error text is taken here, while the exception is still being handled; the task runs
    // outside this catch block.
    queue([error = CurrentErrorText()](WSClientQX& self) {
      LogError(Logger::Write("ws.Connect", "error", error));
      self.ProcClose("", true);
    });
  }
}

void WSClientQX::ProcMsg(std::string frame) {
  Session& s = *session_;
  if (s.isBroken) return;
  try {
    if (!s.isConnected) {
      s.socket.Send(s.cipher.Answer());
      s.cipher.TakeKey(frame);
      LogInfo(Logger::Write("ws.handshake"));
      // Set before Ws_Open is told, so that the callback can already send.
      s.isConnected = true;
      s.Tell(WsMessageType::Ws_Open);
    } else if (s.cb) {
      s.Tell(WsMessageType::Ws_Message, s.cipher.Decode(std::move(frame)));
    }
  } catch (...) {
    LogError(Logger::Write("ws.ProcMsg", "error", CurrentErrorText()));
    s.isBroken = true;
    s.socket.Close();
    s.Tell(WsMessageType::Ws_Error);
  }
}

void WSClientQX::ProcClose(const char* reason, bool isError) {
  LogInfo(Logger::Write("ws.ProcClose"));
  session_->isConnected = false;
  session_->isBroken = true;
  session_->Tell(isError ? WsMessageType::Ws_Error : WsMessageType::Ws_Close, reason);
  // Cleared once the end is told: if the socket reports both an error and a close, only the first
  // gets through.
  session_->cb = nullptr;
}

bool WSClientQX::IsConnected() const { return session_->isConnected; }

void WSClientQX::Send(const std::string& json) {
  if (session_->isConnected)
    session_->socket.Send(session_->cipher.Encode(json));
  else
    LogWarning(Logger::Write("ws.Send", "not connected"));
}

void WSClientQX::Close() { session_->socket.Close(); }

}  // namespace ZU
