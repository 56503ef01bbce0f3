#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Value.h"

namespace Practice {

class Call;

constexpr int64_t kDay = 86'400'000;
constexpr int64_t kZone = 9 * 3'600'000;  // the server's calendar is ahead of UTC

// In milliseconds. After its end the results are counted, and shown until `board`.
struct Season {
  int64_t id = 0, kind = 0, from = 0, to = 0, board = 0;
};

// The sample world's seasons and sales are counted from its first day, so that they can be played
// to their end. A row of a table says
//
//   "Days": [0, 4, 7]   from, until, and until when the results are shown
//   "Every": 7          the same again so many days later, with the next number
class Calendar {
 public:
  explicit Calendar(int64_t began = 0) : began_(began) {}
  // Puts dates in the place of the days, as the table's columns want them, for half a year and more
  // from `now` on.
  void SetDates(const std::string& table, Engine::Map& rows, int64_t now);

  // The season that has begun last; one without an id when there is none.
  Season Present(std::string_view table, int64_t now, int64_t kind = 0) const;
  Season Next(std::string_view table, int64_t now, int64_t kind = 0) const;
  const Season* Find(std::string_view table, int64_t id) const;

 private:
  int64_t began_;
  std::map<std::string, std::vector<Season>, std::less<>> seasons_;  // by table
};

// What has ended since the player's last request pays its rewards by mail, and begins anew.
void KeepSeasons(Call& c);
// The seasons whose dates the client's tables don't have. Heroes' battles share their weeks with
// those of the races.
constexpr const char* kPvpSeason = "RaceBattleSeason";
void SendPvpSeason(Call& c);
void SendWorldBossSeason(Call& c);
// The red crystals that come with a chest for battles against the world boss.
constexpr int64_t CrystalsOfBossChest(int64_t grade) { return 10 * grade; }
// What the player's points in the arena are worth.
const Engine::Value& ArenaGrade(const Call& c);

}  // namespace Practice
