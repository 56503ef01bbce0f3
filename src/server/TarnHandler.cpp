/*
 * Carries requests to the game server one at a time. Send builds the packet and Request either
 * sends it or puts it in the queue, from which ExecuteNextRequest later takes the oldest. Transfer
 * hands the text to the HTTP client, whose answer ends in the request's OnResponse, or whose retry
 * hook resends unnoticed or asks the player first. Init must have made the client before anything
 * can go out; the client, the queue and the login data are shared by all of this and are cleared
 * on a world reset.
 */
#include "server/TarnHandler.h"

#include <deque>
#include <memory>
#include <utility>

#include "account/AccountDataStore.h"
#include "data/Texts.h"
#include "data/types/PopupAlias.h"
#include "engine/MainThread.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "net/HTTPClient.h"
#include "server/ArenaSocket.h"
#include "server/ClientHooks.h"
#include "server/Events.h"
#include "server/Send.h"

namespace Tarn::TarnHandler {
namespace {

struct RequestData {
  Rec<QXRequest> req;
  std::string json;
  bool isClearReward;
  int32_t timeout;
};

std::shared_ptr<ZU::HTTPClient> ctx;
// First in, first out: Request adds at the back while another request is under way,
// ExecuteNextRequest takes from the front.
std::deque<RequestData> waitingRequests;

const OnResetWorld reset([] {
  ctx = nullptr;
  waitingRequests.clear();
  // This and the variables below are inline ones from the header, so they outlive a world unless
  // they are reset here with the file's own state.
  privateData = {};
  for (auto* text : {&resourceURL, &resourceID, &chatServerURL, &publicIp}) text->clear();
  m_SawNotice = m_IsGuest = false;
  updateUserDelegate.Clear();
  updateBaseDelegate.Clear();
  onInscriptionEnchantEndDelegate.Clear();
  onCoreEnchantEndDelegate.Clear();
  extraBossResetTimeDelegate.Clear();
  deckInfoDelegate.Clear();
});

// The question goes with its scene, unanswered, and is asked again in the next one.
Routine AskToResend(Rec<QXRequest> request, std::function<void()> resume) {
  const auto isAnswered = std::make_shared<bool>(false);
  while (!*isAnswered && request->state() == QXRequestState::Hold) {
    // The popup's callback becomes the sole owner of this function. When the popup is gone, so is
    // the callback, and the weak pointer below expires. That ends the wait both after an answer
    // and after a change of scene; isAnswered tells the two apart.
    auto question = std::make_shared<std::function<void()>>([isAnswered, resume] {
      *isAnswered = true;
      resume();
    });
    const std::weak_ptr asked = question;
    ClientHooks::ShowOverlayPopup(Datatable::GetUIText(UITextEnum::BUILTIN_SERVER_FAIL),
                                  PopupAlias::SuperOverlayNetworkPopup,
                                  Free([question = std::move(question)] { (*question)(); }));
    co_await WaitWhile([asked] { return !asked.expired(); });
  }
}

// Instead of a failure: the first two go unnoticed, later ones wait for the player.
void DefaultRequestRetry(const Rec<QXRequest>& request, std::function<void()> resend) {
  // A cancelled request ends here and is neither held nor sent again.
  if (request->isCancel()) return request->Return();
  const bool isHidden = !request->isHiddenMaxRetry();
  request->Hold();
  auto resume = [request, resend = std::move(resend)] {
    if (request->state() != QXRequestState::Hold) return;  // given up meanwhile
    request->ReleaseHold();
    resend();
  };
  // A hidden retry passes through Hold and leaves it again within this call. Otherwise the request
  // stays in Hold until the player answers, and resume checks the state again because that can
  // take long.
  if (isHidden)
    resume();
  else
    ZU::GlobalManager::Inst()->StartRoutine(AskToResend(request, std::move(resume)));
}

void Transfer(const RequestData& data) {
  const auto request = data.req;
  // A request can be cancelled while it waits for its turn, so this is checked before rewards are
  // dropped or anything is sent.
  if (request->isCancel()) return request->Return();
  // Done when the request goes out, not when it is queued, so what earlier answers brought can
  // still be shown until then.
  if (data.isClearReward)
    if (auto store = AccountDataStore::instance()) store->ClearReward();
  ZU::HTTPClient::RetryHook retry;
  // For a silent request the hook stays empty, which keeps DefaultRequestRetry and its popup out
  // of play.
  if (!request->isSilent())
    retry = [request](std::function<void()> resend) {
      DefaultRequestRetry(request, std::move(resend));
    };
  // Before Init or after a world reset there is no client. The request then gets a network error
  // at once, without a question to resend.
  if (!ctx) return request->OnResponse(ZU::kNetworkError);
  ctx->ZUERequest(
      data.json, [request](const Value& err) { request->OnResponse(err); }, data.timeout,
      std::move(retry));
}

void SendRequest(const RequestData& data) {
  // Read before Init is called on the request, since the choice below depends on the state it had
  // in the queue.
  const bool wasQueued = data.req->state() == QXRequestState::OtherWait;
  data.req->Init(data.json);
  data.req->SetTimeout(data.timeout);
  // The actions of the request before it come next, then whoever waits for it. They may show what
  // that one brought.
  if (wasQueued)
    ZU::Global::PushLateTask([data] { Transfer(data); });
  else
    Transfer(data);
}

// The identity is the one at the time of the call: a packet that waits in the queue keeps the
// token it was built with. Unknown values are sent as null, not as empty text.
std::string Header(std::string_view type, std::string_view cmd, bool isUser) {
  Map header{{"type", type}, {"cmd", cmd}};
  if (isUser) {
    header["uidUser"] = privateData.uidUser;
    header["token"] = privateData.RellToken.empty() ? Value() : Value(privateData.RellToken);
  }
  header["ip"] = publicIp.empty() ? Value() : Value(publicIp);
  return ZU::Util::JsonEncode(header);
}

}  // namespace

void Init(const std::string& serverURL) {
  ZU::MessageHandler handler;
  AddStartEvents(handler);
  AddUserEvents(handler);
  AddTownEvents(handler);
  AddGuildEvents(handler);
  AddCompetitionEvents(handler);
  AddArenaEvents(handler);
  if (ctx) ctx->DropEvents();
  // The handler is moved into the client, so all events must have been added before.
  ctx = std::make_shared<ZU::HTTPClient>(std::move(handler), serverURL);
  ctx->SetUseCustomTimeout(true);
  ctx->SetUseSeqToken(true);
}

void CreateSeqToken() {
  if (ctx) ctx->CreateSeqToken();
}

Rec<QXRequest> Request(std::string json, bool isClearReward, int32_t timeout,
                       Rec<QXRequest> request) {
  if (!request) request = QXRequest::Request();
  RequestData data{request, std::move(json), isClearReward, timeout};
  if (isRequesting()) {
    // This state also tells SendRequest later that the request was queued and that its transfer
    // must be put off to a late task.
    request->OtherWait();
    waitingRequests.push_back(std::move(data));
  } else {
    SendRequest(data);
  }
  return request;
}

Rec<QXRequest> SilentRequest(std::string json, int32_t timeout, Rec<QXRequest> request) {
  if (!request) request = QXRequest::Request();
  // Must be set before the call below, which may transfer the request immediately and looks at the
  // mode then.
  request->SetSilentMode(true);
  return Request(std::move(json), false, timeout, request);
}

bool isRequesting() { return QXRequest::IsWait(); }

void ExecuteNextRequest() {
  if (waitingRequests.empty()) return;
  // Moved out before pop_front destroys the element. The late task makes its own copy, as this one
  // ends with the function.
  const RequestData data = std::move(waitingRequests.front());
  waitingRequests.pop_front();
  SendRequest(data);
}

void Close() {
  CloseArenaSocket();
  // The queue is emptied before the requests are stopped, so a call of ExecuteNextRequest during
  // the stop would find nothing to send.
  waitingRequests.clear();
  if (ctx) ctx->DropEvents();  // the next account is perhaps another one
  QXRequest::StopAllRequest();
}

Rec<QXRequest> Send(const char* cmd, const Map& param, SendMode mode) {
  const std::string header =
      mode.isGuide ? GetGuideHeaderString("req", cmd) : GetUserHeaderString("req", cmd);
  return Request(GetPacketString(header, param.empty() ? "" : ZU::Util::JsonEncode(param)),
                 mode.isClearReward, mode.timeout);
}

int64_t GetUidUser() { return privateData.uidUser; }
bool IsMyUidUser(int64_t uidUser) { return privateData.uidUser == uidUser; }

std::string GetGuideHeaderString(std::string_view type, std::string_view cmd) {
  return Header(type, cmd, false);
}
std::string GetUserHeaderString(std::string_view type, std::string_view cmd) {
  return Header(type, cmd, true);
}
std::string GetPacketString(std::string header, std::string_view param) {
  if (param.empty()) return header;
  // Reopens the object by removing its closing brace: {"cmd":"x"} with {"a":1} becomes
  // {"cmd":"x","param":{"a":1}}. The header must have at least one member, or the comma would be
  // out of place.
  header.pop_back();
  return header.append(",\"param\":").append(param).append("}");
}

void DefaultRequestFailure(const std::string& result, Action<> clickAction) {
  if (result.empty()) return clickAction();
  ClientHooks::ShowOverlayPopup(Datatable::GetServerErrorText(result),
                                PopupAlias::SuperOverlayPopup, std::move(clickAction));
}

}  // namespace Tarn::TarnHandler
