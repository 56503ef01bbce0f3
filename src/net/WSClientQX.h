#pragma once
#include <functional>
#include <memory>
#include <string>

#include "net/SocketMessage.h"

namespace ZU {

// A connection to a game socket server that carries JSON texts. Made with std::make_shared, a new
// one for every connection.
class WSClientQX : public std::enable_shared_from_this<WSClientQX> {
 public:
  using Callback = std::function<void(const SocketMessage&)>;

  explicit WSClientQX(std::string url);
  ~WSClientQX();

  // Blocks until the connection is open or has failed, so it is for a thread of its own. Everything
  // is told to the callback on the main thread: Ws_Open once messages can be sent, then each
  // message, then the end. A message that can't be read ends the connection: Ws_Error, and then
  // Ws_Close.
  void Connect(Callback cb);
  bool IsConnected() const;
  void Send(const std::string& json);  // dropped unless connected
  void Close();                        // from any thread, at any time

 private:
  struct Session;
  void ProcMsg(std::string frame);
  void ProcClose(const char* reason, bool isError);

  const std::string url_;
  const std::unique_ptr<Session> session_;
};

}  // namespace ZU
