#pragma once
#include <functional>
#include <memory>
#include <string>

namespace Platform {

// A client connection with "ws" or "wss". Events come one after the other on a thread of the
// network layer: onOpen, any number of onMessage, then onClose or onError once. A handler may
// destroy the socket; after that no event comes.
class WebSocket {
 public:
  explicit WebSocket(std::string url);
  ~WebSocket();  // closes
  WebSocket(const WebSocket&) = delete;
  WebSocket& operator=(const WebSocket&) = delete;

  // Set before Connect.
  std::function<void()> onOpen;
  std::function<void(std::string payload)> onMessage;         // text and binary frames alike
  std::function<void(int code, std::string reason)> onClose;  // by either side or the network
  std::function<void(std::string error)> onError;             // the peer broke the protocol

  // Blocks until the connection is open: onOpen has returned by then. Raises an error when there
  // will be none, also when Close is called meanwhile; no event comes then. Once per object.
  void Connect();
  // One binary frame. Dropped when the connection isn't open.
  void Send(std::string payload);
  // From any thread. Leads to onClose when the connection was open.
  void Close();

 private:
  class Session;
  std::shared_ptr<Session> session_;
};

}  // namespace Platform
