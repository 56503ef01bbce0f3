#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/Delegate.h"
#include "engine/Routine.h"
#include "framework/Record.h"
#include "server/QXRequestState.h"

namespace Engine {
class Value;
}

namespace Tarn {

// One call of the game server: what TarnHandler's request functions return.
//
//   TarnHandler::doEvoHero(idHero, idCore)->SetSuccessAction({this, &HeroPage::OnEvolved});
//   ...
//   co_await TarnHandler::getBase()->WaitForSuccessResponse();
//
// When the actions run, all that the answer brought is merged into the account already. Errors show
// their standard popup unless a failure action is set. A failure action gets an empty text when the
// player has been told already; none runs when only a restart helps.
class QXRequest : public std::enable_shared_from_this<QXRequest> {
 public:
  using State = QXRequestState;
  static constexpr int32_t MAX_HIDDEN_RETRY_COUNT = 2;

  static Rec<QXRequest> Request() { return Rec<QXRequest>::New(); }
  // Any request is under way, waits for its turn or for another try.
  static bool IsWait();
  static void StopAllRequest();

  // ----- for the caller; actions add up, and nullptr clears them -----
  Rec<QXRequest> SetSuccessAction(Action<> successAction);
  Rec<QXRequest> SetFailureAction(Action<const std::string&> failureAction);
  Rec<QXRequest> SetActiveDefaultFailureAction(bool isActive);
  Rec<QXRequest> SetSilentMode(bool isActive);              // no waiting, no second try, no popup
  Rec<QXRequest> SetPollingInterval(float intervalSecond);  // again, so long after each answer
  Rec<QXRequest> SetTimeout(int32_t millis);

  State state() const { return m_State; }
  bool isFinish() const { return m_State == State::Success || m_State == State::Failure; }
  bool isCancel() const { return m_State == State::Cancel; }
  bool isSilent() const { return m_IsSilent; }
  bool isPolling() const { return m_PollingIntervalSecond >= 0; }
  int32_t timeout() const { return m_Timeout; }

  // To wait for in a routine, which goes on at once when the request has ended already. It never
  // goes on after a cancelled request; with the second, neither after a failed one.
  RoutineHandle WaitForResponse();
  RoutineHandle WaitForSuccessResponse();

  // ----- for TarnHandler -----
  void Init(const std::string& requestJson);  // sent now
  void OtherWait();                           // queued
  void Hold();
  void ReleaseHold();
  bool isHiddenMaxRetry() const { return m_RetryCount >= MAX_HIDDEN_RETRY_COUNT; }
  void OnResponse(const Value& error);
  void Return();  // done with: waits for nothing any more
  static void UpdateLoading();

 private:
  void CallResponse();
  void CallFailureAction();
  void RunFailureActions(const std::string& error);
  void ShowError(Action<> onClick);
  void Cancel();
  Routine Poll();
  void BlockInput(bool isBlocked);
  Rec<QXRequest> self() { return Rec<QXRequest>(shared_from_this()); }

  struct Waiter {
    RoutineHandle routine;
    bool forSuccess;
  };
  RoutineHandle Wait(bool forSuccess);

  std::string m_RequestJson;
  std::vector<Action<>> m_SuccessAction;
  std::vector<Action<const std::string&>> m_FailureAction;
  State m_State{};
  bool m_IsUseDefaultFailureAction = true;
  bool m_IsSilent = false;
  float m_PollingIntervalSecond = -1;
  int32_t m_Timeout = -1;
  std::string m_Error;
  bool m_IsError = false;
  int32_t m_RetryCount = 0;
  std::vector<Waiter> m_Waiters;
};

}  // namespace Tarn
