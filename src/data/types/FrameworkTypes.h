/*
 * Numbers the stages of global loading and the kinds of WebSocket message.
 */
#pragma once
#include "data/types/Enum.h"

namespace ZU {

enum class GlobalLoadState : int32_t {
  None = 0,
  RellRouter = 1,
  CheckVersion = 2,
  ResourceSeed = 3,
  ResourceManager = 4,
  DataTable = 5,
  CheckDownload = 6,
  BundleInitialize = 7,
  PlatformLogin = 8,
  GameLogin = 9,
  RellLogin = 10,
  CairnLogin = 11
};

// Zero means Ws_Open, so a zeroed message type reads as an opened connection.
enum class WsMessageType : int32_t { Ws_Open = 0, Ws_Close = 1, Ws_Error = 2, Ws_Message = 3 };

}  // namespace ZU
