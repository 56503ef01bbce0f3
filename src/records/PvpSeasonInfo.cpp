/*
 * Derives the phases of the hero PvP season from the server's clock and requests the next season
 * and the weekly reward. UpdateLogin and a successful RequestNextSeason raise newSeasonFlag;
 * UpdateLobby lowers it after it has waited for the reward request.
 */
#include "records/PvpSeasonInfo.h"

#include "account/AccountDataStore.h"
#include "framework/Fields.h"
#include "server/CompetitionRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {

ZU_FIELDS(PvpSeasonInfo, idSeason, startDate, endDate, ResetDurationMinute)

using TarnHandler::serverTime;

bool PvpSeasonInfo::IsOnPvpSeason() const {
  const int64_t now = serverTime();
  return startDate <= now && now < endDate;
}

bool PvpSeasonInfo::IsEndSeason() const { return endDate < serverTime(); }

bool PvpSeasonInfo::IsOnPvpCheckingTime() const {
  // With ResetDurationMinute 10 the window is 600000 ms, counted once from the start and once from
  // the end.
  const int64_t now = serverTime(), window = ResetDurationMinute * 60000;
  return (startDate <= now && now < startDate + window) ||
         (endDate <= now && now < endDate + window);
}

int64_t PvpSeasonInfo::GetSeasonCheckingEndTime() const {
  // The -1 makes IsEndCheckingTime true when there is no season.
  return startDate <= 0 ? -1 : startDate + ResetDurationMinute * 60000;
}

bool PvpSeasonInfo::IsEndCheckingTime() const { return serverTime() >= GetSeasonCheckingEndTime(); }

void PvpSeasonInfo::UpdateLogin(Action<> onEnd) {
  lastWeekRankRefresh = true;
  if (IsOnPvpCheckingTime()) newSeasonFlag = true;
  TarnHandler::doRequestPvpWeeklyReward()->SetSuccessAction(onEnd)->SetFailureAction(
      Free([onEnd](const std::string& result) {
        // onEnd runs after a failure too, so the login isn't held up by a missing reward.
        TarnHandler::DefaultRequestFailure(result);
        onEnd();
      }));
}

// Whoever waits for it may be gone by then; the reward is due all the same.
static Rec<QXRequest> RequestNextSeason() {
  return TarnHandler::doPvpHeroSeasonInfo()->SetSuccessAction(Free(
      [season = AccountDataStore::instance()->pvpSeasonInfo] { season->newSeasonFlag = true; }));
}
void PvpSeasonInfo::Renew(Action<> goOn) {
  if (!IsEndSeason()) return goOn();
  RequestNextSeason()->SetSuccessAction(std::move(goOn));
}

Routine PvpSeasonInfo::UpdateLobby(Action<bool> onEndUpdate) {
  bool isUpdated = false;
  if (IsEndSeason()) {
    const auto request = RequestNextSeason();
    co_await request->WaitForResponse();
    // Read only after the wait; a failed request leaves isUpdated false.
    isUpdated = request->state() == QXRequestState::Success;
  }
  // Asked after the request above, which may have brought a new season and raised the flag. The
  // reward waits until the rankings have been computed.
  if (IsOnPvpSeason() && newSeasonFlag && IsEndCheckingTime()) {
    co_await TarnHandler::doRequestPvpWeeklyReward()->WaitForResponse();
    newSeasonFlag = false;
    lastWeekRankRefresh = true;
  }
  onEndUpdate(isUpdated);
}

}  // namespace Tarn
