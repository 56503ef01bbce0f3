/*
 * Gives guild requests an ending in which the screen is drawn even when the server refuses.
 */
#include "guild/GuildRefresh.h"

#include "data/GameRules.h"
#include "server/GuildRequests.h"
#include "server/QXRequest.h"
#include "server/TarnHandler.h"

namespace Tarn {

void ShowAfter(const Rec<QXRequest>& request, Action<> show) {
  // Both outcomes run show; after a refusal it runs before the error is reported.
  request->SetSuccessAction(show)->SetFailureAction(Free([show](const std::string& error) {
    show();
    TarnHandler::DefaultRequestFailure(error);
  }));
}

void RefreshGuildAfter(const std::string& error, Action<> onRefreshed) {
  // Other errors are only reported, and onRefreshed isn't called for them.
  if (!Util::IsGuildRefreshError(error)) return TarnHandler::DefaultRequestFailure(error);
  TarnHandler::DefaultRequestFailure(
      error, Free([onRefreshed] { TarnHandler::doGetGuildData()->SetSuccessAction(onRefreshed); }));
}

}  // namespace Tarn
