#pragma once
#include <cstdint>
#include <string>

#include "engine/Delegate.h"
#include "engine/Value.h"
#include "server/TarnHandler.h"

// The real-time connection of an arena match. The game server's answer to the matching opens it.
namespace Tarn {

namespace ArenaCmd {
inline constexpr const char* arenaJoin = "arenaJoin";
inline constexpr const char* arenaReady = "arenaReady";
inline constexpr const char* arenaBattleInfo = "arenaBattleInfo";
inline constexpr const char* arenaFinish = "arenaFinish";
inline constexpr const char* arenaUserInfo = "arenaUserInfo";
inline constexpr const char* arenaJoined = "arenaJoined";
inline constexpr const char* arenaStart = "arenaStart";
inline constexpr const char* arenaResult = "arenaResult";
inline constexpr const char* error = "error";
}  // namespace ArenaCmd

namespace ArenaResult {
inline constexpr const char* Win = "win";
inline constexpr const char* Draw = "draw";
inline constexpr const char* Lose = "lose";
}  // namespace ArenaResult

namespace TarnHandler {

// Every message of the server: its command and the whole message.
inline Event<const std::string&, const Map&> onReceiveSocketMessageDelegate;
inline Event<bool> onDisconnectedSocketDelegate;  // once; true when this client has closed it

// What the server said of the match's end; empty until then.
inline std::string recvArenaResult;
inline bool isArenaResultByDisconnected = false;

bool IsConnectedArenaSocket();
bool IsCalledByCloseArenaSocket();
void CloseArenaSocket();

void doArenaReady();
void doArenaFinish(const std::string& result);
void SendArenaBattleInfo(const std::string& json);
// What an own unit does. The records learn here who sends them.
template <class T>
void doArenaBattlePlacement(T& req) {
  req.uidUser = GetUidUser();
  SendArenaBattleInfo(req.ToString());
}
template <class T>
void doArenaBattleMove(T& req) {
  doArenaBattlePlacement(req);
}
template <class T>
void doArenaBattleSkill(T& req) {
  doArenaBattlePlacement(req);
}
template <class T>
void doArenaBattleDie(T& req) {
  doArenaBattlePlacement(req);
}

}  // namespace TarnHandler
}  // namespace Tarn
