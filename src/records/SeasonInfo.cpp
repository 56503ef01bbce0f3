/*
 * Works out from the server's clock which phase an arena or duel season is in, and asks for the
 * reward once the season is settled. UpdateFromTable picks the present and the next season from
 * the table and then runs UpdateSeasonAfter, so the phase checks and the grade and ban lookups
 * rest on the last such update. Login updates every time, the lobby only when the next season has
 * begun; both then try for the reward. Times are in milliseconds, and a phase includes its start
 * but not its end.
 */
#include "records/SeasonInfo.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/base_guild_pvp/PvpLookup.h"
#include "framework/SafeMath.h"
#include "records/TarnUserData.h"
#include "server/CompetitionRequests.h"
#include "server/ServerTime.h"
#include "server/TarnHandler.h"

namespace Tarn {

using TarnHandler::serverTime;

bool SeasonInfo::IsOnSeason() const { return startDate <= serverTime() && serverTime() < endDate; }

bool SeasonInfo::IsCheckingTime() const {
  return endDate <= serverTime() && serverTime() < resetDate;
}

bool SeasonInfo::IsSeasonRewardTime() const { return IsBoardPostTime(true); }

// The flag picks where posting begins: at resetDate when true, at endDate when false. With an end
// of 100, a reset at 130 and a posting limit of 200, time 110 is inside the window for false but
// not yet for true. From 130 on both agree.
bool SeasonInfo::IsBoardPostTime(bool isChecking) const {
  const int64_t now = serverTime();
  return (isChecking ? resetDate : endDate) <= now && now < boardPostDate;
}

bool SeasonInfo::IsBoardPostOverTime() const { return serverTime() >= boardPostDate; }

bool SeasonInfo::IsShowRanking() const { return IsOnSeason() || IsBoardPostTime(true); }

bool SeasonInfo::IsNewSeason() const {
  // The id is tested first because startDateNext keeps its old value when the table has no further
  // season.
  return idSeasonNext != 0 && serverTime() >= startDateNext + kSeasonDelay;
}

int32_t SeasonInfo::GetCalculateStartTime() const {
  return seasonInfoType == SeasonInfoType::Arena ? Datatable::settingData->ArenaResetCalculateStart
                                                 : 0;
}

bool SeasonInfo::IsRewardTime() const {
  const int64_t now = serverTime();
  // The arena adds its minutes to the end, the duel adds 0. The product is taken in 64 bits, as 32
  // bits would overflow from 35792 minutes on.
  return startDate <= now && now < endDate + int64_t{GetCalculateStartTime()} * 60000;
}

void SeasonInfo::UpdateLogin(Action<> cb) {
  UpdateFromTable();
  ReceiveSeasonReward(cb);
}

Routine SeasonInfo::UpdateLobby(Action<> cb) {
  // The update makes the begun season the present one and leaves a later one or none as next, so
  // this branch runs once per season start.
  if (IsNewSeason()) {
    UpdateFromTable();
    // The dates come from the table; the server only has to begin the season as well.
    co_await (seasonInfoType == SeasonInfoType::Arena ? TarnHandler::doArenaSeasonInfo()
                                                      : TarnHandler::doDuelSeasonInfo())
        ->WaitForResponse();
  }
  ReceiveSeasonReward(cb);
}

// The callback runs on every path: at once when there is nothing to ask for, otherwise after the
// reply, even a failed one. The caller's flow therefore never hangs on the reward.
void SeasonInfo::ReceiveSeasonReward(Action<> cb) {
  if (isReceiveSeasonReward || !IsSeasonRewardTime()) return cb();
  auto request = seasonInfoType == SeasonInfoType::Arena ? TarnHandler::doArenaSeasonReward()
                                                         : TarnHandler::doDuelSeasonReward();
  request->SetSuccessAction(cb)->SetFailureAction(Free([cb](const std::string& result) {
    TarnHandler::DefaultRequestFailure(result);
    cb();
  }));
}

void SeasonInfo::UpdateFromTable() {
  Datatable::UpdateSeason(
      seasonInfoType == SeasonInfoType::Arena ? ARENADUEL_TYPE::ARENA : ARENADUEL_TYPE::DUEL,
      *this);
  UpdateSeasonAfter();
}

// The present season is the last that has started, over or not. What the table doesn't know keeps
// its dates.
void Datatable::UpdateSeason(ARENADUEL_TYPE type, SeasonInfo& info) {
  // The table counts seconds in the server's local time. With an offset of 3600000, 7200 becomes
  // 7200000 - 3600000 = 3600000.
  const auto instant = [](int32_t serverLocalSeconds) {
    return int64_t{serverLocalSeconds} * 1000 - TarnHandler::timeOffset();
  };
  const int64_t now = serverTime();
  Row<ArenaDuelSeason> present, next;
  // One pass in any row order: of the seasons already begun the latest start wins, of those to
  // come the earliest. With starts at 10, 20, 30 and 40 and the time at 25, the present is 20 and
  // the next is 30.
  for (const auto& [id, row] : dtArenaDuelSeason) {
    if (row->ArenaDuelType != type) continue;
    const int32_t start = row->StartTimestamp;
    if (instant(start) <= now) {
      if (!present || start > present->StartTimestamp) present = row;
    } else if (!next || start < next->StartTimestamp) {
      next = row;
    }
  }
  info.idSeason = present ? present->Season : 0;
  if (present) {
    info.startDate = instant(present->StartTimestamp);
    info.endDate = instant(present->EndTimestamp);
    info.resetDate = info.endDate + int64_t{present->ResetDurationMinute} * 60000;
    info.boardPostDate = instant(present->BoardPostTimestamp);
  }
  info.idSeasonNext = next ? next->Season : 0;
  if (next) info.startDateNext = instant(next->StartTimestamp);
}

const ArenaSeasonInfo::Grades& ArenaSeasonInfo::GetArenaGradeByGradeGroup() const {
  static const Grades none;
  auto season = Datatable::dtArenaDuelSeason[idSeason];
  return season ? GetDict(*Datatable::dtArenaGradeByGradeGroup, season->GradeGroup) : none;
}

Row<Datatable::ArenaGrade> ArenaSeasonInfo::GetGradeData(int32_t grade) const {
  for (const auto& row : GetArenaGradeByGradeGroup())
    if (row->Grade == grade) return row;
  return nullptr;
}

// The highest grade whose conditions both hold, whatever the order of the rows; a ConditionRanking
// of 0 asks for no ranking. With 1500 points and ranking 40, a grade 5 that needs ranking 30 is
// passed over for a grade 4 that needs only 1200 points.
Row<Datatable::ArenaGrade> ArenaSeasonInfo::GetGradeData(int32_t point, int32_t ranking) const {
  Row<Datatable::ArenaGrade> best;
  for (const auto& row : GetArenaGradeByGradeGroup())
    if (row->Grade > (best ? best->Grade : 0) && point >= row->ConditionPoint &&
        (row->ConditionRanking == 0 || ranking <= row->ConditionRanking))
      best = row;
  return best;
}

int32_t ArenaSeasonInfo::GetGrade(int32_t point, int32_t ranking) const {
  auto row = GetGradeData(point, ranking);
  return row ? row->Grade : 0;
}

float ArenaSeasonInfo::GetGradeRate(int32_t point, int32_t grade) const {
  const Grades& grades = GetArenaGradeByGradeGroup();
  // Relies on grades numbered from 1 without gaps, the highest first. Of 5 grades, grade 2 is at
  // index 3 and the next one up at index 2. Grade 0 gives index 5, out of range, so the rate is 0;
  // grade 5 gives index 0 and a full rate, as nothing lies above it.
  const int64_t i = std::ssize(grades) - grade;
  if (i < 0 || i >= std::ssize(grades)) return 0;
  if (i == 0) return 1;
  const auto& own = grades.at(static_cast<size_t>(i));
  const auto& next = grades.at(static_cast<size_t>(i - 1));
  return ZU::Util::Ratio(point - own->ConditionPoint, next->ConditionPoint - own->ConditionPoint);
}

// Goes by the grade stored with the user, not by one worked out from points and ranking.
Row<Datatable::ArenaGrade> ArenaSeasonInfo::GetMyGradeData() const {
  return GetGradeData(AccountDataStore::instance()->user->arenaGrade());
}

// Needs idSeason to be set already, since both the favoured race and the ban group are read from
// that season's row.
void DuelSeasonInfo::UpdateSeasonAfter() {
  SeasonInfo::UpdateSeasonAfter();
  auto season = Datatable::dtArenaDuelSeason[idSeason];
  raceBuff = season ? season->RaceBuff : 0;
  auto ban = season ? Datatable::dtDuelHeroBan[season->HeroBanGroup] : nullptr;
  // Cleared first so that no ban of the former season outlives it when the new one has no ban row.
  idBannedHeroes = {};
  if (ban) idBannedHeroes = {ban->BannedHeroID_0, ban->BannedHeroID_1, ban->BannedHeroID_2};
}

bool DuelSeasonInfo::IsBannedHero(int32_t idHero) const {
  return std::ranges::find(idBannedHeroes, idHero) != idBannedHeroes.end();
}

}  // namespace Tarn
