/*
 * Keeps the socket of an arena match and passes its messages on through two delegates. The game
 * server's evtArenaHostInfo opens the connection; once it is open, a routine waits a second and
 * sends the join. Each message then goes through OnReceive, which takes over time and result
 * before it tells the listeners. The end arrives as an event too, which clears the client and
 * fires the disconnect delegate. The shared state belongs to the latest connection, and events
 * from earlier ones are dropped.
 */
#include "server/ArenaSocket.h"

#include <memory>
#include <utility>

#include "account/AccountDataStore.h"
#include "engine/MainThread.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "net/WSClientQX.h"
#include "platform/Device.h"
#include "records/TarnArenaData.h"
#include "server/ClientHooks.h"
#include "server/Events.h"
#include "server/ServerTime.h"

namespace Tarn::TarnHandler {
namespace {

constexpr int64_t kWatchMillis = 1000;

struct State {
  std::shared_ptr<ZU::WSClientQX> client;
  bool isConnecting = false;
  bool isCalledByClose = false;
  bool isWatched = false;
  int64_t receiveSocketMessageTime = 0;
  RoutineHandle join;
};
State state;
// Both delegates are emptied as well, so listeners have to subscribe again after a world reset.
const OnResetWorld reset([] {
  state = {};
  onReceiveSocketMessageDelegate.Clear();
  onDisconnectedSocketDelegate.Clear();
  recvArenaResult.clear();
  isArenaResultByDisconnected = false;
});

// The command goes in first, and a field named "cmd" would overwrite it. Without a client the
// message is logged and then dropped.
void ArenaRequest(const char* cmd, const Map& fields = {}) {
  Map message{{"cmd", cmd}};
  for (const auto& [key, value] : fields) message[key] = value;
  const std::string json = ZU::Util::JsonEncode(message);
  LogInfo(ZU::Logger::Write("arena socket send", json));
  if (state.client) state.client->Send(json);
}

Routine Join() {
  co_await WaitRealSeconds(1);
  ArenaRequest(ArenaCmd::arenaJoin, {{"uidUser", GetUidUser()},
                                     {"seqRoom", AccountDataStore::instance()->arena->seqRoom}});
  ClientHooks::Connecting(false, false);
}

// Ends a connection that nobody will miss: no network, and nothing heard for a while.
void CheckConnectArenaSocket() {
  if (!state.client) return void(state.isWatched = false);
  // Both must hold. With the last message at 5000, a missing network ends the connection from 6000
  // on, while silence with the network up just lets the watch go on.
  if (serverTime() >= state.receiveSocketMessageTime + kWatchMillis &&
      !Platform::Device::IsNetworkReachable()) {
    // This call sets isCalledByClose, so the flag can be taken back only after it.
    CloseArenaSocket();
    state.isCalledByClose = false;  // it was lost, whoever closes it
    state.isWatched = false;
    return;
  }
  ZU::Global::PushTimeout(kWatchMillis, CheckConnectArenaSocket);
}

void NoteSignOfLife() {
  state.receiveSocketMessageTime = serverTime();
  // The watch renews its own timer, so one is started here only if none is marked as running.
  // Otherwise each message would add another chain of timers.
  if (!std::exchange(state.isWatched, true))
    ZU::Global::PushTimeout(kWatchMillis, CheckConnectArenaSocket);
}

void OnReceive(const std::string& body) {
  // Comes before the checks, so a message without a command counts as a sign of life too.
  NoteSignOfLife();
  const Value decoded = ZU::Util::JsonDecode(body);
  const Map& message = decoded.AsMap();
  const Value* cmdValue = decoded.Find("cmd");
  if (!cmdValue || cmdValue->isNull()) return;
  const std::string& cmd = cmdValue->AsText();
  if (cmd.empty()) return;
  LogInfo(ZU::Logger::Write("arena socket recv", body));
  if (cmd == ArenaCmd::arenaStart) {
    if (const Value* time = decoded.Find("time")) {
      int64_t millis;
      ZU::Util::CastScalar(millis, *time);
      SyncServerTime(millis);
    }
  } else if (cmd == ArenaCmd::arenaResult) {
    if (const Value* result = decoded.Find("result")) recvArenaResult = ZU::Util::TextOf(*result);
    if (const Value* reason = decoded.Find("reason"))
      isArenaResultByDisconnected = ZU::Util::TextOf(*reason) == "disconnect";
  } else if (cmd == ArenaCmd::error) {
    if (const Value* msg = decoded.Find("msg")) DefaultRequestFailure(ZU::Util::TextOf(*msg));
  }
  // Comes last, so listeners already find the synced time and the result in place. Commands not
  // handled above reach them as well.
  onReceiveSocketMessageDelegate(cmd, message);
}

void CancelJoin() {
  if (!state.join) return;
  // The handle leaves the state before the routine is stopped, so a second call returns at once.
  // The hook call below is the one that the stopped routine would have made at its end.
  std::exchange(state.join, {}).Stop();
  ClientHooks::Connecting(false, false);
}

void OnEvent(const ZU::SocketMessage& event) {
  using enum ZU::WsMessageType;
  if (event.Type == Ws_Open) {
    LogInfo(ZU::Logger::Write("arena socket connected"));
    NoteSignOfLife();
    ClientHooks::Connecting(true, false);
    state.join = ZU::GlobalManager::Inst()->StartRoutine(Join());
  } else if (event.Type == Ws_Message) {
    Guard("TarnHandler.OnReceiveSocketMessage", [&] { OnReceive(event.Body); });
  } else {
    if (event.Type == Ws_Error)
      LogError(ZU::Logger::Write("arena socket error"));
    else
      LogInfo(ZU::Logger::Write("arena socket closed"));
    CancelJoin();
    // With the client gone, a close that follows an error no longer matches in ConnectArenaSocket,
    // so listeners hear of the end once. They are told after the state is cleared and can ask
    // IsConnectedArenaSocket() for the new answer.
    state.client = nullptr;
    state.isConnecting = false;
    onDisconnectedSocketDelegate(state.isCalledByClose);
  }
}

void ConnectArenaSocket(const std::string& url) {
  state.client = std::make_shared<ZU::WSClientQX>(url);
  state.isConnecting = true;
  state.isCalledByClose = false;
  recvArenaResult.clear();
  isArenaResultByDisconnected = false;
  // The thread holds its own share of the client, which therefore outlives a replacement in the
  // state while Connect runs. The event callback keeps a bare pointer, which it compares but never
  // follows.
  ZU::Global::InstantiateThread([client = state.client] {
    client->Connect([from = client.get()](const ZU::SocketMessage& event) {
      // An earlier connection may still have something to say.
      if (state.client.get() == from) OnEvent(event);
    });
    ZU::Global::PushTask([client] {
      // A newer connection may have taken over while this one was being made; its flag must stay.
      if (state.client == client) state.isConnecting = false;
    });
  });
}

void evtArenaHostInfo(const Map& dic) {
  TarnArenaHostInfoData host;
  host.UpdateValues(dic, true);
  AccountDataStore::instance()->arena->seqRoom = host.seqRoom;
  // A connection that is being made serves, unless it was given up.
  if (!state.isConnecting || state.isCalledByClose)
    ConnectArenaSocket("ws://" + host.host + ":" + host.port);
}

}  // namespace

bool IsConnectedArenaSocket() { return state.client != nullptr; }
bool IsCalledByCloseArenaSocket() { return state.isCalledByClose; }

// Asks for the end but leaves the client set: IsConnectedArenaSocket() turns false when the
// closing event has been handled. The flag is set before Close(), so that event can report who
// closed.
void CloseArenaSocket() {
  CancelJoin();
  if (!state.client) return;
  state.isCalledByClose = true;
  LogInfo(ZU::Logger::Write("arena socket close"));
  state.client->Close();
}

void doArenaReady() { ArenaRequest(ArenaCmd::arenaReady); }
void doArenaFinish(const std::string& result) {
  ArenaRequest(ArenaCmd::arenaFinish, {{"result", result}});
}
void SendArenaBattleInfo(const std::string& json) {
  ArenaRequest(ArenaCmd::arenaBattleInfo, {{"info", ZU::Util::JsonDecode(json)}});
}

void AddArenaEvents(ZU::MessageHandler& handler) {
  handler.Add("evtArenaHostInfo", evtArenaHostInfo);
}

}  // namespace Tarn::TarnHandler
