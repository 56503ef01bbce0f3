#include "net/WSClientQX.h"

#include <utility>

#include "framework/Global.h"
#include "framework/Logger.h"
#include "net/SocketCipher.h"
#include "platform/WebSocket.h"

namespace ZU {

// One connection. Its events are queued for the main thread, which alone touches all but the
// socket.
struct WSClientQX::Session {
  explicit Session(const std::string& url) : socket(url) {}
  Platform::WebSocket socket;
  SocketCipher cipher;
  Callback cb;
  bool isConnected = false;
  bool isBroken = false;  // a frame couldn't be read, and none after it can be

  void Tell(WsMessageType type, std::string body = {}) {
    if (auto call = cb) Guard("socket event", [&] { call({type, std::move(body)}); });
  }
};

WSClientQX::WSClientQX(std::string url) : url_(std::move(url)) {}
WSClientQX::~WSClientQX() { Close(); }

std::shared_ptr<WSClientQX::Session> WSClientQX::session() const {
  std::lock_guard hold(lock_);
  return session_;
}

void WSClientQX::Connect(Callback cb) {
  LogInfo(Logger::Write("WsMessageType.Connect", url_));
  std::shared_ptr<Session> s;
  try {
    s = std::make_shared<Session>(url_);
    s->cb = cb;
    {
      std::lock_guard hold(lock_);
      session_ = s;
    }
    // The session outlives its socket's events; the client goes when its owner lets it go.
    auto queue = [weak = weak_from_this(), session = std::weak_ptr(s)](auto event) {
      Global::PushTask([weak, session, event = std::move(event)]() mutable {
        auto self = weak.lock();
        auto s = session.lock();
        if (self && s) event(*self, s);
      });
    };
    s->socket.onMessage = [queue](std::string frame) {
      queue([frame = std::move(frame)](WSClientQX& self, auto& s) mutable {
        self.ProcMsg(*s, std::move(frame));
      });
    };
    s->socket.onClose = [queue](int, std::string) {
      queue([](WSClientQX& self, auto& s) { self.ProcClose(s, "ws.OnClose", false); });
    };
    s->socket.onError = [queue](std::string) {
      queue([](WSClientQX& self, auto& s) { self.ProcClose(s, "ws.OnError", true); });
    };
    s->socket.Connect();
  } catch (...) {
    Global::PushTask(
        [self = shared_from_this(), s, cb = std::move(cb), error = CurrentErrorText()] {
          LogError(Logger::Write("ws.Connect", "error", error));
          if (s)
            self->ProcClose(s, "", true);
          else if (cb)
            cb({WsMessageType::Ws_Error, {}});
        });
  }
}

void WSClientQX::ProcMsg(Session& s, std::string frame) {
  if (s.isBroken) return;
  try {
    if (!s.isConnected) {
      s.socket.Send(s.cipher.Answer());
      s.cipher.TakeKey(frame);
      LogInfo(Logger::Write("ws.handshake"));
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

void WSClientQX::ProcClose(const std::shared_ptr<Session>& s, const char* reason, bool isError) {
  LogInfo(Logger::Write("ws.ProcClose"));
  s->isConnected = false;
  {
    std::lock_guard hold(lock_);
    if (session_ == s) session_ = nullptr;
  }
  s->Tell(isError ? WsMessageType::Ws_Error : WsMessageType::Ws_Close, reason);
  s->cb = nullptr;
}

bool WSClientQX::IsConnected() const {
  auto s = session();
  return s && s->isConnected;
}

void WSClientQX::Send(const std::string& json) {
  auto s = session();
  if (!s || !s->isConnected) {
    LogWarning(Logger::Write("ws.Send", "not connected"));
    return;
  }
  s->socket.Send(s->cipher.Encode(json));
}

void WSClientQX::Close() {
  if (auto s = session()) s->socket.Close();
}

}  // namespace ZU
