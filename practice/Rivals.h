#pragma once
#include <cstdint>

#include "engine/Value.h"

namespace Practice {

class Call;
struct World;

// The other players that one meets in rankings. Whoever plays for some days can pass them.
struct Rival {
  int64_t uidUser;
  const char* nickname;
  int64_t level, point, heroes;
};
constexpr Rival kRivals[] = {
    {901, "Orla", 24, 300, 5}, {902, "Teo", 18, 180, 4}, {903, "Mika", 9, 70, 3}};
// Whom one meets who fights him.
Engine::Map TeamOf(const World& world, const Rival& rival);
// The one who has beaten the player, and the team that his revenge meets.
constexpr Rival kAttacker = kRivals[2];
Engine::Map Attacker(const World& world);

// Each ranking counts in its own size.
constexpr int64_t kArenaFactor = 4, kDuelFactor = 1, kPvpFactor = 1, kBossTotalFactor = 5000,
                  kBossBestFactor = 900;

// The place that the points earn; none without any.
constexpr int64_t RankOf(int64_t point, int64_t factor) {
  if (point <= 0) return 0;
  int64_t rank = 1;
  for (const Rival& r : kRivals) rank += r.point * factor > point;
  return rank;
}

// The grade of heroes' battles that the points earn.
int64_t PvpGradeOf(const World& world, int64_t point);

// Of the teams in the table, the strongest whom the player's best hero equals in level; 0 without
// any.
int64_t OpponentIn(const Call& c, const char* table);

}  // namespace Practice
