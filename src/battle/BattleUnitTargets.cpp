/*
 * Lists the units a skill takes effect on, once its objective is known. FindTargets turns a target
 * type into a list, mostly by taking ValidUnits of one side and erasing those outside a circle or
 * line. FindSkillTargets calls it and, if the list is longer than allowed, draws a random part of
 * it. Types that need an objective give an empty list when it is null.
 */
#include <algorithm>

#include "battle/BattleUnit.h"
#include "battle/Distances.h"
#include "engine/Random.h"

namespace Tarn {

using Units = std::vector<BattleUnit*>;

namespace {

void KeepCircle(Units& units, const BattleUnit& middle, float radius) {
  std::erase_if(units, [&](const BattleUnit* unit) {
    // Measured between the edges, so a large unit is reached sooner, and a gap of exactly the
    // radius still counts.
    return unit->GetDistanceExcludeRadius(middle) > radius;
  });
}

// A line without end, from the one through the other.
void KeepLine(Units& units, const BattleUnit& from, const BattleUnit& to, float halfWidth) {
  const Vector2 start = OnGround(from.position()), way = OnGround(to.position()) - start;
  const float length = glm::length(way);
  // If both stand on the same spot the direction stays zero. Then along is 0 for everyone and the
  // line becomes a circle around the start.
  const Vector2 direction = length > 0 ? way / length : way;
  std::erase_if(units, [&](const BattleUnit* unit) {
    const Vector2 offset = OnGround(unit->position()) - start;
    const float along = glm::dot(direction, offset);
    // Drops what lies behind the start, then measures sideways: a unit 50 ahead and 2 to the side,
    // with radius 0, is out at half width 1 and in at 2.
    return along < 0 || glm::length(offset - direction * along) - unit->capsuleRadius > halfWidth;
  });
}

template <class F>
void KeepLeast(Units& units, F value) {
  // An empty list has no smallest element to dereference. Ties go to the earlier unit.
  if (!units.empty()) units = {*std::ranges::min_element(units, {}, value)};
}

}  // namespace

// The area is a radius around the objective or half the width of a line; types that use neither
// ignore it.
Units BattleUnit::FindTargets(const BattleUnit* objective, SKILL_TARGET type, float area) {
  const auto valid = [&](GameCharacterType side) { return ValidUnits(side); };
  const auto inCircle = [&](GameCharacterType side) {
    Units units = objective ? ValidUnits(side) : Units();
    if (objective) KeepCircle(units, *objective, area);
    return units;
  };
  const auto inLine = [&](GameCharacterType side) {
    Units units = objective ? ValidUnits(side) : Units();
    if (objective) KeepLine(units, *this, *objective, area);
    return units;
  };
  const auto summons = [&](GameCharacterType side) {
    Units units = ValidUnits(side);
    std::erase_if(units, [](auto* unit) { return !unit->owner; });
    return units;
  };
  const auto dead = [&](GameCharacterType side) {
    // ValidUnits drops units that are out of play, so the dead must come from the full list, whose
    // entries may be null.
    Units units;
    for (const auto& unit : GetCharacterList(side))
      if (unit && unit->isCanResurrect()) units.push_back(unit.get());
    return units;
  };
  const auto strongestBy = [&](CHILD_STAT stat) {
    Units units = inCircle(enemyType);
    // Negated, so that the least is the highest stat.
    KeepLeast(units, [&](auto* unit) { return -unit->statCalculator.childStat(stat); });
    return units;
  };
  const auto one = [](const BattleUnit* unit) {
    // SELF passes through here as well, so an exiled unit does not reach even itself.
    return IsInvalidSkillObjective(unit) ? Units() : Units{const_cast<BattleUnit*>(unit)};
  };
  switch (type) {
    case SKILL_TARGET::OBJ_SINGLE:
      return one(objective);
    case SKILL_TARGET::OBJ_CIRCLE_ALLY:
      return inCircle(colleagueType);
    case SKILL_TARGET::OBJ_CIRCLE_ENEMY:
      return inCircle(enemyType);
    case SKILL_TARGET::OBJ_LINE_ALLY:
      return inLine(colleagueType);
    case SKILL_TARGET::OBJ_LINE_ENEMY:
      return inLine(enemyType);
    case SKILL_TARGET::ALLY_ALL:
      return valid(colleagueType);
    case SKILL_TARGET::SELF:
      return one(this);
    case SKILL_TARGET::ENEMY_ALL:
      return valid(enemyType);
    case SKILL_TARGET::ALLY_SUMMON_ALL:
      return summons(colleagueType);
    case SKILL_TARGET::ENEMY_SUMMON_ALL:
      return summons(enemyType);
    case SKILL_TARGET::ALLY_DEAD_ALL:
      return dead(colleagueType);
    case SKILL_TARGET::ENEMY_DEAD_ALL:
      return dead(enemyType);
    case SKILL_TARGET::ENEMY_MINHP: {
      Units units = inCircle(enemyType);
      KeepLeast(units, [](auto* unit) { return static_cast<float>(unit->CurHP); });
      return units;
    }
    case SKILL_TARGET::ENEMY_MAXPHYSICAL:
      return strongestBy(CHILD_STAT::PHYSICAL);
    case SKILL_TARGET::ENEMY_MAXMAGICAL:
      return strongestBy(CHILD_STAT::MAGICAL);
    case SKILL_TARGET::ENDINDEX:
      break;
  }
  return {};
}

std::vector<Ref<BattleUnit>> BattleUnit::FindSkillTargets(const BattleUnit* objective,
                                                          SKILL_TARGET type, float area,
                                                          int32_t number) {
  Units units = FindTargets(objective, type, area);
  // A list that fits is returned whole and in order. A number of 0 gives an empty result either
  // way.
  if (std::ssize(units) <= number) return {units.begin(), units.end()};
  std::vector<Ref<BattleUnit>> drawn;
  for (int32_t i = 0; i < number; ++i) {
    const auto pick = units.begin() + Random::Below(static_cast<int32_t>(units.size()));
    drawn.push_back(*pick);
    // Erasing the pick prevents drawing a unit twice. The list starts longer than number, so it
    // cannot run empty: 3 out of 4 draws below 4, 3 and 2.
    units.erase(pick);
  }
  return drawn;
}

}  // namespace Tarn
