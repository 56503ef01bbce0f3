/*
 * Picks the one unit a skill is aimed at, and tells whether a unit is in range or where to walk to
 * reach it. FindSkillObjective stores what PickObjective returns for a rule, and
 * RefindSkillObjective runs the rule again once the stored objective has left play. Many rules
 * take ValidUnits of one side, give each unit a key and let Least take the smallest, so a rule
 * that wants the largest negates its key. A rule without a candidate gives null. CheckRange works
 * on the objective its caller passes and does not read the stored one.
 */
#include <algorithm>
#include <cmath>

#include "battle/BattleUnit.h"
#include "battle/Distances.h"
#include "data/character/BattleLookup.h"
#include "data/character/CharacterTables.h"
#include "engine/Random.h"

namespace Tarn {

using Units = std::vector<BattleUnit*>;

namespace {

// The range test allows this much more, and the walking goal lies this much inside, so a unit that
// has arrived does not fail the next test through rounding.
constexpr float kTolerance = 0.1f;  // of places and ranges

// The first one with the smallest value.
template <class F>
BattleUnit* Least(const Units& units, F value) {
  auto found = std::ranges::min_element(units, {}, value);
  // An empty list yields end, which must not be dereferenced.
  return found == units.end() ? nullptr : *found;
}

BattleUnit* AnyOf(const Units& units) {
  return units.empty()
             ? nullptr
             : units[static_cast<size_t>(Random::Below(static_cast<int32_t>(units.size())))];
}

// As coarse as they have always been compared.
float HP(const BattleUnit* unit) { return static_cast<float>(unit->CurHP); }
// Subtracts before rounding to float, so a small loss on a huge MaxHP is not swallowed.
float LostHP(const BattleUnit* unit) { return static_cast<float>(unit->MaxHP - unit->CurHP); }
float HPRate(const BattleUnit* unit) { return unit->hpPercent(); }

}  // namespace

bool BattleUnit::IsInvalidSkillObjective(const BattleUnit* unit) {
  // The null test has to stay first, since the others read through the pointer.
  return !unit || !unit->isPlayingGame || unit->charType == CHARACTER_TYPE::TOWER ||
         unit->IsBuffOn(ABNORMAL_STATE::EXILED);
}

Units BattleUnit::ValidUnits(GameCharacterType side) const {
  Units units = PlayingUnits(side);
  std::erase_if(units, IsInvalidSkillObjective);
  return units;
}

// The gap between the edges: 5 apart with radii of 1 and 1 gives 3. Overlapping units give a
// negative number.
float BattleUnit::GetDistanceExcludeRadius(const BattleUnit& unit) const {
  return HorizontalDistance(position(), unit.position()) - capsuleRadius - unit.capsuleRadius;
}

// ----- the objective -----

void BattleUnit::FindSkillObjective(SKILL_OBJECTIVE kind) { skillObjective = PickObjective(kind); }

// Changes nothing itself. A null result is stored by FindSkillObjective too, so a failed search
// clears the old objective.
BattleUnit* BattleUnit::PickObjective(SKILL_OBJECTIVE kind) const {
  const auto allies = [this] { return ValidUnits(colleagueType); };
  // Whoever has provoked it comes first.
  const auto enemyBy = [this](auto pick) {
    // Asked before the list is built, so pick does not run when there is a provoker.
    auto* provoker = FindObjectiveByProvokedAndProvoke();
    return provoker ? provoker : pick(ValidUnits(enemyType));
  };
  switch (kind) {
    case SKILL_OBJECTIVE::SELF:
      // No ValidUnits filter here: the unit gets itself in any state.
      return const_cast<BattleUnit*>(this);
    case SKILL_OBJECTIVE::ALLY_MAXLOSSHP:
      return Least(allies(), [](auto* unit) { return -LostHP(unit); });
    case SKILL_OBJECTIVE::ALLY_MINLOSSHP:
      return Least(allies(), LostHP);
    case SKILL_OBJECTIVE::ALLY_CLOSEST:
      return FindObjectiveByDistance(colleagueType);
    case SKILL_OBJECTIVE::ALLY_FARTHEST:
      return FindObjectiveByDistance(colleagueType, true);
    case SKILL_OBJECTIVE::ALLY_RANDOM:
      return AnyOf(allies());
    case SKILL_OBJECTIVE::ALLY_RANDOMEXCEPTME: {
      Units others = allies();
      std::erase(others, this);
      return AnyOf(others);
    }
    case SKILL_OBJECTIVE::ALLY_MAXAGGRO: {
      // Two steps: the enemy this unit hates most, then whoever that enemy hates most, looked up
      // from the enemy's side.
      auto* enemy = FindObjectiveByAggro(true);
      return enemy ? enemy->FindObjectiveByAggro(true) : nullptr;
    }
    case SKILL_OBJECTIVE::ALLY_SMARTHEAL:
      return FindObjectiveBySmartHeal();
    case SKILL_OBJECTIVE::ENEMY_MAXAGGRO:
      return FindObjectiveByAggro(true);
    case SKILL_OBJECTIVE::ENEMY_MINHP:
      return enemyBy([](const Units& units) { return Least(units, HP); });
    case SKILL_OBJECTIVE::ENEMY_MAXHP:
      return enemyBy(
          [](const Units& units) { return Least(units, [](auto* unit) { return -HP(unit); }); });
    case SKILL_OBJECTIVE::ENEMY_CLOSEST:
      // The list goes unused because FindObjectiveByDistance builds and filters its own.
      return enemyBy([this](const Units&) { return FindObjectiveByDistance(enemyType); });
    case SKILL_OBJECTIVE::ENEMY_FARTHEST:
      return enemyBy([this](const Units&) { return FindObjectiveByDistance(enemyType, true); });
    case SKILL_OBJECTIVE::ENEMY_RANDOM:
      return enemyBy(AnyOf);
    case SKILL_OBJECTIVE::ENEMY_SMARTDAMAGE:
      return FindObjectiveBySmartDamage();
    case SKILL_OBJECTIVE::ENEMY_SMARTPROVOKED:
      return FindObjectiveBySmartProvoked();
    case SKILL_OBJECTIVE::ALLY_MAXDEBUFF:
      return FindObjectiveByMaxBuff(colleagueType, false);
    case SKILL_OBJECTIVE::ENEMY_MAXBUFF:
      return FindObjectiveByMaxBuff(enemyType, true);
    case SKILL_OBJECTIVE::ENDINDEX:
      break;
  }
  return nullptr;
}

void BattleUnit::RefindSkillObjective(SKILL_OBJECTIVE kind) {
  // Depends on the order of the enum: whatever stands between SELF and ALLY_SMARTHEAL counts as a
  // rule for allies. ALLY_MAXDEBUFF lies outside that run and is named separately.
  const bool isForAllies =
      (kind >= SKILL_OBJECTIVE::SELF && kind <= SKILL_OBJECTIVE::ALLY_SMARTHEAL) ||
      kind == SKILL_OBJECTIVE::ALLY_MAXDEBUFF;
  // A provoker replaces even an objective that is still in play. Ally rules skip this, or a heal
  // would be aimed at an enemy.
  if (!isForAllies)
    if (auto* provoker = FindObjectiveByProvokedAndProvoke()) {
      skillObjective = provoker;
      return;
    }
  if (!skillObjective || !skillObjective->isPlayingGame) FindSkillObjective(kind);
}

BattleUnit* BattleUnit::FindObjectiveByDistance(
    GameCharacterType side, bool isFarthest, const std::vector<Ref<BattleUnit>>& excluded) const {
  Units units = ValidUnits(side);
  // The unit never finds itself, so ALLY_CLOSEST gives null when it is the last of its side.
  std::erase_if(units, [&](const BattleUnit* unit) {
    return unit == this || std::ranges::any_of(excluded, [&](auto& e) { return e.get() == unit; });
  });
  return Least(units, [&](const BattleUnit* unit) {
    // This unit's own radius is left out; it is the same for each candidate and cannot change
    // their order.
    const float distance = HorizontalDistance(position(), unit->position()) - unit->capsuleRadius;
    return isFarthest ? -distance : distance;
  });
}

// While the side is well off, the one that is worst off for its size.
BattleUnit* BattleUnit::FindObjectiveBySmartHeal() const {
  const Units allies = ValidUnits(colleagueType);
  float hp = 0, maxHP = 0;
  for (const auto* ally : allies) {
    hp += HP(ally);
    maxHP += static_cast<float>(ally->MaxHP);
  }
  // With 1000/1000, 90/100 and 700/1000 the side has 1790 of 2100, so the lowest rate wins, the
  // 70% one. With 50/100 and 60/1000 it has 110 of 1100, so the lowest HP wins, the one with 50.
  return hp >= maxHP * 0.5f ? Least(allies, HPRate) : Least(allies, HP);
}

// The healthiest one, tanks last.
BattleUnit* BattleUnit::FindObjectiveBySmartDamage() const {
  return Least(ValidUnits(enemyType), [](const BattleUnit* unit) {
    // Pairs compare their first half first, and false sorts before true, so a tank is chosen only
    // if nobody else is left. A unit without charData counts as no tank.
    return std::pair(unit->charData && unit->charData->Role == ROLE::TANK, -HP(unit));
  });
}

// Who is after the weakest ally; else who cares least about this unit.
BattleUnit* BattleUnit::FindObjectiveBySmartProvoked() const {
  return Least(ValidUnits(enemyType), [this](const BattleUnit* enemy) {
    const BattleUnit* prey = enemy->skillObjective.get();
    // The prey must be on the other side from the enemy, and this unit itself does not count as an
    // ally to be rescued.
    const bool isAfterAlly = prey && prey != this && prey->gameCharType != enemy->gameCharType;
    // Group 0 always beats group 1. Ranks count up from 0 for the most hated, so the negated rank
    // favours the enemy with this unit furthest down its list.
    return isAfterAlly ? std::pair(0, double{HPRate(prey)})
                       : std::pair(1, -static_cast<double>(enemy->GetAggroRank(*this)));
  });
}

BattleUnit* BattleUnit::FindObjectiveByMaxBuff(GameCharacterType side, bool isBuff) const {
  return Least(ValidUnits(side), [&](const BattleUnit* unit) {
    // Equal counts are settled by the smaller gap, so if nobody has a buff the nearest unit is
    // returned, not null.
    return std::pair(-unit->GetBuffCount(isBuff, false, true), GetDistanceExcludeRadius(*unit));
  });
}

// ----- the way there -----

std::optional<Vector3> BattleUnit::GetReservedPosByRangeType(bool isRanged, int32_t index) const {
  // An empty result means there is no place to keep, and CheckRange falls back to plain distance.
  if (index < 0 || !charData || charData->ReservedPos <= 0) return {};
  auto row = Datatable::dtReservedPos[charData->ReservedPos];
  if (!row) return {};
  const auto& places = isRanged ? DatatableExtensions::RangePositionsXYZ(row)
                                : DatatableExtensions::MeleePositionsXYZ(row);
  if (index >= std::ssize(places)) return {};
  const Vector3 place = places[static_cast<size_t>(index)];
  // The place is relative to the unit and turns with initialRot. Its height is dropped, and y is
  // set again afterwards in case the rotation tilts.
  Vector3 pos = position() + initialRot * Vector3(place.x, 0, place.z);
  pos.y = position().y;
  return pos;
}

// True means close enough to act. False means walk to pos first; pos may be left unwritten when
// the result is true.
bool BattleUnit::CheckRange(const BattleUnit& objective, float range, Vector3& pos) const {
  if (&objective == this) return true;
  const bool isNear = GetDistanceExcludeRadius(objective) <= range + kTolerance;
  // Places belong to the objective, but the index and the range type are this unit's own. Setting
  // isCheckReservedPos turns the places off.
  if (!isCheckReservedPos && objective.gameCharType == enemyType)
    if (auto reserved = objective.GetReservedPosByRangeType(charData && charData->Attack_RangeType,
                                                            reservedPosIndex)) {
      pos = *reserved;
      // Being in range is not enough here; the unit must also stand in its place.
      return isNear && HorizontalDistance(position(), pos) <= kTolerance;
    }
  if (isNear) return true;
  const Vector3 way = position() - objective.position();
  const float length = glm::length(way);
  pos = objective.position();
  // Goes back from the objective towards this unit: with radii of 1 and 1 and range 2, to 3.9 from
  // its centre. At zero length there is no direction and dividing would fail, so pos stays on the
  // objective.
  if (length > 0)
    pos += way * ((objective.capsuleRadius + capsuleRadius + range - kTolerance) / length);
  return false;
}

}  // namespace Tarn
