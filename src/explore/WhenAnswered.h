#pragma once
#include <memory>
#include <string>

#include "engine/Delegate.h"
#include "engine/Routine.h"
#include "framework/Global.h"
#include "server/QXRequest.h"

namespace Tarn {

inline Routine AnswerRoutine(Rec<QXRequest> request, Action<> onSuccess,
                             Action<const std::string&> onFail) {
  auto error = std::make_shared<std::string>();
  request->SetFailureAction(Free([error](const std::string& e) { *error = e; }));
  co_await WaitWhile([request] { return !request->isFinish() && !request->isCancel(); });
  if (request->state() == QXRequestState::Success) onSuccess();
  if (request->state() == QXRequestState::Failure) onFail(*error);
}
// Runs one of the two whatever the answer is, also for an owner that is switched off. An error that
// has a fixed reaction runs no action of the request; here it comes as an empty text, since the
// player has been told.
inline void WhenAnswered(Rec<QXRequest> request, Action<> onSuccess,
                         Action<const std::string&> onFail) {
  ZU::GlobalManager::Inst()->StartRoutine(
      AnswerRoutine(std::move(request), std::move(onSuccess), std::move(onFail)));
}

}  // namespace Tarn
