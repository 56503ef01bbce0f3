#pragma once
#include <memory>
#include <string>

#include "engine/Delegate.h"
#include "engine/Routine.h"
#include "server/QXRequest.h"

namespace Tarn {

// Runs one of the two whatever the answer is. An error that has a fixed reaction runs no action of
// the request; here it comes as an empty text, since the player has been told.
inline Routine AnswerRoutine(Rec<QXRequest> request, Action<> onSuccess,
                             Action<const std::string&> onFail) {
  auto error = std::make_shared<std::string>();
  request->SetFailureAction(Free([error](const std::string& e) { *error = e; }));
  co_await request->WaitForResponse();
  if (request->state() == QXRequestState::Success)
    onSuccess();
  else
    onFail(*error);
}

}  // namespace Tarn
