#pragma once
#include <string>

#include "data/types/FrameworkTypes.h"

namespace ZU {

// What happened on a web socket. Only a message, and the end of a connection, have a body.
struct SocketMessage {
  WsMessageType Type = WsMessageType::Ws_Open;
  std::string Body;
};

}  // namespace ZU
