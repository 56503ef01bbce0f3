#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "practice/Certificate.h"

namespace Practice {

struct Request {
  std::string method, target, body;
  std::vector<std::pair<std::string, std::string>> headers;
  std::string header(const std::string& name) const;  // in any case; empty when absent
};

struct Reply {
  int status = 200;
  std::string body;
  std::string type = "application/octet-stream";
};

// One web-socket session. Handlers run on the listener's thread; the others are for any thread.
class Socket {
 public:
  virtual ~Socket() = default;
  std::string target;
  std::function<void(std::string payload)> onMessage;
  std::function<void()> onClose;
  virtual void Send(std::string payload) = 0;  // one frame
  virtual void Close() = 0;
};

enum class Fault {
  Silent,   // takes the request and never answers; time goes on for the client
  Cut,      // sends half of the reply
  Close,    // closes without a reply
  Lost,     // says that there is no such thing
  Late,     // replies after some seconds
  Interim,  // says first that it is at it
  Leave,    // replies, and closes the connection although it could be kept
  Twice     // replies, and says the same again unasked
};

// A server on loopback. All its handlers run on one thread of its own, so they need no locks among
// themselves.
class Listener {
 public:
  using OnRequest = std::function<Reply(const Request&)>;
  using OnSocket = std::function<void(std::shared_ptr<Socket>)>;  // sets the session's handlers

  // Port 0 takes a free one. With a certificate it speaks TLS only.
  explicit Listener(OnRequest onRequest, OnSocket onSocket = {}, uint16_t port = 0,
                    const Certificate* certificate = nullptr);
  ~Listener();  // ends all connections

  uint16_t port() const;
  std::string Address() const;  // "127.0.0.1:" and the port
  int connections() const;      // made so far

  // The next requests, opening handshakes included, whose target contains the text meet a fault.
  void Misbehave(Fault fault, int times = 1, std::string target = {});
  // Cuts the connection of every web socket.
  void DropSockets();

 private:
  struct Core;
  std::unique_ptr<Core> core_;
};

}  // namespace Practice
