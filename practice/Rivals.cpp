/*
 * Builds the teams of the fixed rivals and finds grades and opponents in the world's tables.
 * Nothing is kept here: results follow from the tables, the rivals' constants and the player's
 * heroes.
 */
#include "practice/Rivals.h"

#include <algorithm>

#include "framework/Json.h"
#include "practice/GameServer.h"
#include "practice/Grant.h"
#include "practice/World.h"

namespace Practice {

Map TeamOf(const World& world, const Rival& rival) {
  Map heroes;
  // Ids run on from 1001, so three heroes are 1001 to 1003.
  for (int64_t id = 1001; id < 1001 + rival.heroes; ++id)
    heroes[Key(id)] = NewHero(world, id, 2, rival.level, 2);
  return {{"nickname", rival.nickname},
          {"level", rival.level},
          {"grade", PvpGradeOf(world, rival.point)},
          {"hero", std::move(heroes)},
          {"core", Map()},
          {"researchSkill", Map()}};
}

Map Attacker(const World& world) {
  Map team = TeamOf(world, kAttacker), heroes;
  for (const int64_t id : {1002, 1003}) heroes[Key(id)] = NewHero(world, id, 1, kAttacker.level);
  // These two heroes replace the ones that TeamOf made; the rest of the team stays.
  team["hero"] = std::move(heroes);
  return team;
}

int64_t PvpGradeOf(const World& world, int64_t point) {
  // Points below every row's AccumPoint still give grade 1.
  int64_t best = 1;
  for (const auto& [_, row] : world.Rows("PvpGrade"))
    if (point >= Cell(row, "AccumPoint")) best = std::max(best, Cell(row, "Grade"));
  return best;
}

int64_t OpponentIn(const Call& c, const char* table) {
  int64_t best = 1, key = 0, strongest = 0;
  for (const auto& [_, hero] : c.User("hero").AsMap()) best = std::max(best, Cell(hero, "level"));
  for (const auto& [id, row] : c.world.Rows(table)) {
    const int64_t level = Cell(ZU::Util::JsonDecode(row.Find("Data")->AsText()), "level");
    // With a best hero of level 20 and teams of 10, 18 and 25, the one of 18 is taken. Of equal
    // teams the first stays.
    if (level <= best && level > strongest) strongest = level, key = std::stoll(id);
  }
  return key;
}

}  // namespace Practice
