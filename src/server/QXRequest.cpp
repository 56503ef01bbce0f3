/*
 * Takes a request through its states and keeps the shared list of those not yet done with. Init or
 * OtherWait enters it there, OnResponse notes the result, and CallResponse later runs the actions
 * and then either ends the request with Return or starts Poll, which sends the same packet again
 * through the same object. The list also decides whether the loading display shows, so a change of
 * state is followed by an update of display and input block.
 */
#include "server/QXRequest.h"

#include <algorithm>
#include <utility>

#include "account/AccountDataStore.h"
#include "data/types/ServerError.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Time.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "server/ClientHooks.h"
#include "server/TarnHandler.h"

namespace Tarn {
namespace {

// Everything between its first sending or queueing and its end, in that order; polling requests
// stay.
std::vector<Rec<QXRequest>> live;
const OnResetWorld reset([] { live.clear(); });

bool IsOutstanding(const Rec<QXRequest>& r) {
  using enum QXRequestState;
  return r->state() == Wait || r->state() == Hold || r->state() == OtherWait;
}

// The first request that settles the question wins, in list order: a held one hides the display, a
// non-silent one that is sent or queued shows it. With a silent one, a held one and a normal one
// in that order the result is false; with the normal one first it is true.
bool IsShowLoading() {
  for (auto& r : live) {
    if (r->state() == QXRequestState::Hold) return false;
    if (!r->isSilent() && IsOutstanding(r)) return true;
  }
  return false;
}

// A polling or formerly queued request is listed already and keeps its place.
void Enter(Rec<QXRequest> r) {
  if (std::ranges::find(live, r) == live.end()) live.push_back(std::move(r));
}

// The next login gets another token: this one may be the reason.
void Restart() {
  TarnHandler::privateData.RellToken.clear();
  ClientHooks::RestartApp();
}

std::string CommandOf(const std::string& packet) {
  const Value request = ZU::Util::JsonDecode(packet);
  const Value* cmd = request.Find("cmd");
  return cmd ? ZU::Util::TextOf(*cmd) : "";
}

}  // namespace

bool QXRequest::IsWait() { return std::ranges::any_of(live, IsOutstanding); }

void QXRequest::StopAllRequest() {
  // Goes through a copy, because Return erases from the list.
  for (auto& r : std::vector(live)) {
    // Has to be read before Cancel overwrites the state.
    const bool isInFlight = r->m_State == State::Wait;
    r->Cancel();
    if (!isInFlight) r->Return();  // otherwise its answer is awaited, and ignored
  }
}

// ----- settings -----

Rec<QXRequest> QXRequest::SetSuccessAction(Action<> successAction) {
  if (successAction)
    m_SuccessAction.push_back(std::move(successAction));
  else
    m_SuccessAction.clear();
  return self();
}
Rec<QXRequest> QXRequest::SetFailureAction(Action<const std::string&> failureAction) {
  if (failureAction)
    m_FailureAction.push_back(std::move(failureAction));
  else
    m_FailureAction.clear();
  return self();
}
Rec<QXRequest> QXRequest::SetActiveDefaultFailureAction(bool isActive) {
  m_IsUseDefaultFailureAction = isActive;
  return self();
}
Rec<QXRequest> QXRequest::SetSilentMode(bool isActive) {
  m_IsSilent = isActive;
  return self();
}
Rec<QXRequest> QXRequest::SetPollingInterval(float intervalSecond) {
  // Zero polls too, without a pause after the answer; a value below zero turns polling off.
  m_PollingIntervalSecond = intervalSecond;
  return self();
}
Rec<QXRequest> QXRequest::SetTimeout(int32_t millis) {
  m_Timeout = millis;
  return self();
}

// ----- waiting -----

static Routine UntilFinished(Rec<QXRequest> request, bool forSuccess) {
  // The request is taken by value, so the routine keeps it alive however long the wait lasts.
  co_await WaitUntil([request, forSuccess] {
    return forSuccess ? request->state() == QXRequestState::Success : request->isFinish();
  });
}

RoutineHandle QXRequest::Wait(bool forSuccess) {
  if (isFinish()) return {};
  auto routine = ZU::GlobalManager::Inst()->StartRoutine(UntilFinished(self(), forSuccess));
  // Kept so that Cancel can stop the routine, and a failure those that wait for success.
  m_Waiters.push_back({routine, forSuccess});
  return routine;
}
RoutineHandle QXRequest::WaitForResponse() { return Wait(false); }
RoutineHandle QXRequest::WaitForSuccessResponse() { return Wait(true); }

// ----- transitions -----

void QXRequest::BlockInput(bool isBlocked) {
  // A silent request sets no block, but lifting one is passed on regardless: the request may have
  // become silent after it had blocked the input.
  if (!isBlocked || !m_IsSilent) ClientHooks::BlockInput(this, isBlocked);
}

void QXRequest::UpdateLoading() {
  const bool isShow = ClientHooks::isCairnBlock() || IsShowLoading();
  ClientHooks::Connecting(isShow, isShow);
}

void QXRequest::Init(const std::string& requestJson) {
  m_RequestJson = requestJson;
  m_State = State::Wait;
  Enter(self());
  UpdateLoading();
  BlockInput(true);
}

void QXRequest::OtherWait() {
  m_State = State::OtherWait;
  Enter(self());
  UpdateLoading();
  BlockInput(true);
}

void QXRequest::Hold() {
  m_State = State::Hold;
  // isHiddenMaxRetry turns true with the second Hold.
  ++m_RetryCount;
  ClientHooks::Connecting(false, false);
  BlockInput(false);
}

void QXRequest::ReleaseHold() {
  m_State = State::Wait;
  ClientHooks::Connecting(true, true);
  BlockInput(true);
}

void QXRequest::Cancel() {
  m_State = State::Cancel;
  for (auto& w : std::exchange(m_Waiters, {})) w.routine.Stop();
}

void QXRequest::Return() {
  // The list or a captured reference in an action may be the last owner, so this one keeps the
  // object alive to the end of the method.
  const auto keep = self();
  std::erase(live, keep);
  m_SuccessAction.clear();
  m_FailureAction.clear();
  UpdateLoading();
  BlockInput(false);
}

// ----- the answer -----

// Acted on in the next frame.
void QXRequest::OnResponse(const Value& error) {
  m_IsError = !error.isNull();
  m_Error = m_IsError ? ZU::Util::TextOf(error) : "";
  ZU::Global::PushFastTask([request = self()] { request->CallResponse(); });
}

void QXRequest::CallResponse() {
  // Cancelled while its answer was awaited: no action runs, and the queue is not moved on from
  // here.
  if (isCancel()) return Return();
  // Comes before the actions, so what was queued earlier is sent ahead of anything that an action
  // requests.
  TarnHandler::ExecuteNextRequest();
  if (m_IsError) {
    CallFailureAction();
  } else {
    m_State = State::Success;
    // Runs over a copy, since an action may add to the list or clear it.
    for (auto& action : std::vector(m_SuccessAction))
      Guard("QXRequest.CallResponse", [&] { action(); });
  }
  // StopAllRequest has called Return for this request already, as its state was no longer Wait by
  // then.
  if (isCancel()) return;  // an action ended everything
  if (isPolling())
    ZU::GlobalManager::Inst()->StartRoutine(Poll());
  else
    Return();
}

void QXRequest::ShowError(Action<> onClick) {
  TarnHandler::DefaultRequestFailure(m_Error, std::move(onClick));
}

void QXRequest::RunFailureActions(const std::string& error) {
  for (auto& action : std::vector(m_FailureAction))
    Guard("QXRequest.CallResponse", [&] { action(error); });
}

void QXRequest::CallFailureAction() {
  m_State = State::Failure;
  // Waiters for success are given up here, even if polling continues and a later answer succeeds.
  for (auto& w : m_Waiters)
    if (w.forSuccess) w.routine.Stop();
  // The packet stays out of the log: it holds the login token.
  LogError(ZU::Logger::Write("QXRequest", CommandOf(m_RequestJson), m_Error));

  if (m_Error == ServerError::IN_PROGRESS_ERROR || m_Error == ServerError::LOGIN_ERROR) {
    // Ends the polling, so CallResponse goes on to Return; the failure actions do not run in this
    // case.
    m_PollingIntervalSecond = -1;
    ShowError(&Restart);
  } else if (m_Error == ServerError::OVERLAP_LOGIN) {
    m_PollingIntervalSecond = -1;
    ShowError([] {
      if (ClientHooks::SignOut)
        ClientHooks::SignOut(&Restart);
      else
        Restart();
    });
  } else if (m_Error == ServerError::BASE_RAID_BATTLE_ING) {
    ClientHooks::ShowBaseLootingPopup();
    RunFailureActions("");
  } else if (m_Error == ServerError::BUFF_EVENT_ERROR) {
    ShowError([] {
      if (auto store = AccountDataStore::instance()) store->ExecuteUpdateBuffEventDelegate();
    });
    RunFailureActions("");
  } else if (!m_FailureAction.empty()) {
    RunFailureActions(m_Error);
  } else if (m_IsUseDefaultFailureAction && !m_IsSilent) {
    ShowError({});
  }
}

Routine QXRequest::Poll() {
  const auto request = self();
  // The interval counts from the answer, in real time. Answered at 100 with an interval of 10, the
  // request is due at 110; if polling is paused until 130, it goes out at 130.
  const double time = Time::RealNow() + static_cast<double>(m_PollingIntervalSecond);
  co_await WaitUntil([request, time] {
    // Cancelling ends the wait at once, even during a pause, so that the routine does not linger.
    return request->isCancel() || (Time::RealNow() >= time && !ClientHooks::isPollingPaused());
  });
  if (request->isCancel()) co_return;
  if (request->m_IsSilent)
    TarnHandler::SilentRequest(request->m_RequestJson, request->m_Timeout, request);
  else
    TarnHandler::Request(request->m_RequestJson, false, request->m_Timeout, request);
}

}  // namespace Tarn
