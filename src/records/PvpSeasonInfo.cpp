#include "records/PvpSeasonInfo.h"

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
  const int64_t now = serverTime(), window = ResetDurationMinute * 60000;
  return (startDate <= now && now < startDate + window) ||
         (endDate <= now && now < endDate + window);
}

int64_t PvpSeasonInfo::GetSeasonCheckingEndTime() const {
  return startDate <= 0 ? -1 : startDate + ResetDurationMinute * 60000;
}

bool PvpSeasonInfo::IsEndCheckingTime() const { return serverTime() >= GetSeasonCheckingEndTime(); }

void PvpSeasonInfo::UpdateLogin(Action<> onEnd) {
  lastWeekRankRefresh = true;
  if (IsOnPvpCheckingTime()) newSeasonFlag = true;
  TarnHandler::doRequestPvpWeeklyReward()->SetSuccessAction(onEnd)->SetFailureAction(
      Free([onEnd](const std::string& result) {
        TarnHandler::DefaultRequestFailure(result);
        onEnd();
      }));
}

Routine PvpSeasonInfo::UpdateLobby(Action<bool> onEndUpdate) {
  bool isUpdated = false;
  if (IsEndSeason()) {
    auto request = TarnHandler::doPvpHeroSeasonInfo();
    co_await request->WaitForResponse();
    if (request->state() == QXRequestState::Success) newSeasonFlag = isUpdated = true;
  }
  if (IsOnPvpSeason() && newSeasonFlag && IsEndCheckingTime()) {
    co_await TarnHandler::doRequestPvpWeeklyReward()->WaitForResponse();
    newSeasonFlag = false;
    lastWeekRankRefresh = true;
  }
  onEndUpdate(isUpdated);
}

}  // namespace Tarn
