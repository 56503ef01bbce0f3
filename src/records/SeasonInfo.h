#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "data/types/DeckTypes.h"
#include "engine/Delegate.h"
#include "engine/OrderedMap.h"
#include "engine/Routine.h"
#include "framework/Names.h"
#include "records/Rows.h"

namespace Tarn {

struct TarnHeroData;

// A server may begin and end its seasons a little late, and refuses whoever asks sooner.
inline constexpr int64_t kSeasonDelay = 3000;

// The present and the next season of the arena or the duel, from the season table. A season is
// played, then settled until resetDate, then its board is posted until boardPostDate.
struct SeasonInfo {
  const SeasonInfoType seasonInfoType;
  int32_t idSeason = 0;  // 0 before the first one
  int64_t startDate = 0, endDate = 0, resetDate = 0, boardPostDate = 0;
  int32_t idSeasonNext = 0;  // 0: the table has none
  int64_t startDateNext = 0;
  bool isReceiveSeasonReward = false;  // don't ask for it

  explicit SeasonInfo(SeasonInfoType type) : seasonInfoType(type) {}
  virtual ~SeasonInfo() = default;

  bool IsOnSeason() const;
  bool IsCheckingTime() const;
  bool IsSeasonRewardTime() const;
  bool IsBoardPostTime(bool isChecking) const;  // without settling, or with it
  bool IsBoardPostOverTime() const;
  bool IsShowRanking() const;
  bool IsNewSeason() const;
  int32_t GetCalculateStartTime() const;  // minutes
  bool IsRewardTime() const;

  void UpdateLogin(Action<> cb);
  Routine UpdateLobby(Action<> cb);
  void ReceiveSeasonReward(Action<> cb);
  virtual void UpdateSeasonAfter() { isReceiveSeasonReward = false; }

 private:
  void UpdateFromTable();
};

namespace Datatable {
// Takes over the dates of the present and the next season.
void UpdateSeason(ARENADUEL_TYPE type, SeasonInfo& info);
}  // namespace Datatable

struct ArenaSeasonInfo : SeasonInfo {
  ArenaSeasonInfo() : SeasonInfo(SeasonInfoType::Arena) {}

  using Grades = std::vector<Row<Datatable::ArenaGrade>>;
  const Grades& GetArenaGradeByGradeGroup() const;  // the highest first; empty without a season
  Row<Datatable::ArenaGrade> GetGradeData(int32_t grade) const;
  Row<Datatable::ArenaGrade> GetGradeData(int32_t point, int32_t ranking) const;
  int32_t GetGrade(int32_t point, int32_t ranking) const;  // 0: none is earned
  float GetGradeRate(int32_t point, int32_t grade) const;  // towards the next grade
  Row<Datatable::ArenaGrade> GetMyGradeData() const;
};

struct DuelSeasonInfo : SeasonInfo {
  std::array<int32_t, 3> idBannedHeroes{};
  int32_t raceBuff = 0;  // the favoured race

  DuelSeasonInfo() : SeasonInfo(SeasonInfoType::Duel) {}
  void UpdateSeasonAfter() override;
  int32_t GetRaceBuff() const { return raceBuff; }
  const std::array<int32_t, 3>& GetBannedHeroIDs() const { return idBannedHeroes; }
  bool IsBannedHero(int32_t idHero) const;
};

}  // namespace Tarn
