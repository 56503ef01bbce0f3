/*
 * Keeps a unit's list of how angry it is at its enemies and picks from that list whom it goes
 * after. Threat arrives through OnAddAggro, which hands it to a provoker if there is one. The
 * finders pass their candidates through CompareAggro, so a unit without an entry can't be chosen,
 * not even one that provokes. The action data that skills carry along is filled and copied here
 * too.
 */
#include <algorithm>
#include <limits>

#include "battle/BattleUnit.h"
#include "data/Lookup.h"
#include "data/character/BuffLookup.h"
#include "data/character/CharacterTables.h"
#include "data/character/SkillTables.h"
#include "data/types/Tag.h"
#include "framework/SafeMath.h"

namespace Tarn {

void AggroActionData::CopyFrom(const AggroActionData& other) {
  *this = other;
  // The copy must not take over the targets or the chain flag of the action it came from.
  isChain = false;
  targets.clear();
}

const char* BattleUnit::GetEnemyTag() const {
  switch (gameCharType) {
    case GameCharacterType::MyCharacter:
      return Tag::EnemyCharacter;
    case GameCharacterType::EnemyCharacter:
      return Tag::MyCharacter;
    case GameCharacterType::None:
      break;
  }
  return "";
}

std::vector<BattleUnit*> BattleUnit::PlayingUnits(GameCharacterType side) const {
  // A snapshot, so callers may set off changes to the battle's lists while they loop. The pointers
  // don't keep the units alive.
  std::vector<BattleUnit*> units;
  for (const auto& unit : GetCharacterList(side))
    if (unit && unit->isPlayingGame) units.push_back(unit.get());
  return units;
}

// ----- the list -----

int64_t BattleUnit::GetInitBonusAggroValue() const {
  if (!charData) return 0;
  // Other roles look up ENDINDEX; without a row for it the bonus is 0.
  const auto key = charData->Role == ROLE::TANK         ? BONUS_AGGRO::INIT_TANK
                   : charData->Role == ROLE::MELEE_DEAL ? BONUS_AGGRO::INIT_MELEE
                                                        : BONUS_AGGRO::ENDINDEX;
  auto bonus = Datatable::dtBonusAggro[key];
  if (!bonus) return 0;
  // Both kinds of attack count: 300 and 200 with a Param of 1.5 give 750.
  const double attack = statCalculator.childStat(CHILD_STAT::PHYSICAL) +
                        statCalculator.childStat(CHILD_STAT::MAGICAL);
  return ZU::Util::Truncate<int64_t>(attack * bonus->Param);
}

void BattleUnit::MakeAggroDatas() {
  // Called during a battle, this forgets all threat gathered so far.
  aggroDatas.clear();
  for (auto* enemy : PlayingUnits(enemyType)) AddAggroData(*enemy, enemy->GetInitBonusAggroValue());
}

void BattleUnit::AddAggroDataToTargets(int64_t value) {
  for (auto* enemy : PlayingUnits(enemyType)) enemy->OnAddAggro(*this, value);
}

void BattleUnit::RemoveAggroDataToTargets() {
  // Goes through the units that no longer play as well, so that no entry for this one stays
  // behind.
  for (const auto& enemy : GetCharacterList(enemyType))
    if (enemy) enemy->RemoveAggroData(*this);
}

void BattleUnit::AddAggroData(BattleUnit& unit, int64_t value) {
  // Doesn't look for an existing entry, so callers must. Growing the list can also invalidate
  // pointers that FindAggroData returned earlier.
  aggroDatas.push_back({&unit, value});
}

void BattleUnit::RemoveAggroData(const BattleUnit& unit) {
  if (auto* entry = FindAggroData(unit))
    aggroDatas.erase(aggroDatas.begin() + (entry - aggroDatas.data()));
}

AggroData* BattleUnit::FindAggroData(const BattleUnit& unit) {
  auto found =
      std::ranges::find(aggroDatas, &unit, [](auto& entry) { return entry.character.get(); });
  return found == aggroDatas.end() ? nullptr : &*found;
}

const AggroData* BattleUnit::FindAggroData(const BattleUnit& unit) const {
  return const_cast<BattleUnit*>(this)->FindAggroData(unit);
}

int64_t BattleUnit::GetAggroValue(const BattleUnit& unit) const {
  const auto* entry = FindAggroData(unit);
  return entry ? entry->aggroValue : 0;
}

int32_t BattleUnit::GetAggroRank(const BattleUnit& unit) const {
  const auto* own = FindAggroData(unit);
  if (!own) return std::numeric_limits<int32_t>::max();
  // With threats of 50, 80 and 80, both of the 80s have rank 0 and the 50 has rank 2.
  return static_cast<int32_t>(std::ranges::count_if(
      aggroDatas, [&](auto& entry) { return entry.aggroValue > own->aggroValue; }));
}

void BattleUnit::OnAddAggro(BattleUnit& attacker, int64_t value) {
  if (!isPlayingGame || !attacker.isPlayingGame || gameCharType == attacker.gameCharType) return;
  BattleUnit* receiver = &attacker;
  if (auto* provoker = FindObjectiveByProvoked()) {
    // The attacker gets an entry of 0 even though the provoker takes the threat, so it can be
    // chosen once the provocation is over.
    if (!FindAggroData(attacker)) AddAggroData(attacker, 0);
    receiver = provoker;
  }
  // Looked up only now, because adding the attacker may have moved the entries.
  auto* entry = FindAggroData(*receiver);
  if (!entry) return AddAggroData(*receiver, value);
  const int32_t rank = GetAggroRank(*receiver);
  entry->aggroValue += value;
  // Counts a rise to the top, and a tie is enough: 90 against 100 counts after 10 more. A new
  // entry has returned above and isn't counted.
  if (rank > 0 && GetAggroRank(*receiver) == 0)
    UpdateGameStat(receiver->characterIndex, GameStatType::Aggro1Count, 1);
}

// Replaces the threat instead of adding to it, and neither provokers nor the Aggro1Count statistic
// play a part.
void BattleUnit::OnSetAggro(BattleUnit& unit, int64_t value) {
  if (!isPlayingGame || !unit.isPlayingGame || gameCharType == unit.gameCharType) return;
  if (auto* entry = FindAggroData(unit))
    entry->aggroValue = value;
  else
    AddAggroData(unit, value);
}

// ----- whom it is after -----

struct BattleUnit::Strongest {
  BattleUnit* unit = nullptr;
  // Below 0, so that an entry without any threat still beats nobody.
  int64_t value = -1;
  float distance = 0;
};

// Of equally strong ones the nearer one.
void BattleUnit::CompareAggro(BattleUnit* candidate, Strongest& strongest) const {
  if (IsInvalidSkillObjective(candidate)) return;
  const auto* entry = FindAggroData(*candidate);
  if (!entry) return;
  const float distance = GetDistanceExcludeRadius(*candidate);
  if (entry->aggroValue > strongest.value ||
      (entry->aggroValue == strongest.value && distance < strongest.distance))
    strongest = {candidate, entry->aggroValue, distance};
}

BattleUnit* BattleUnit::FindObjectiveByAggro(bool isCheckProvoked) const {
  // Provocation goes before threat, however angry the unit is at others.
  if (isCheckProvoked)
    if (auto* provoker = FindObjectiveByProvokedAndProvoke()) return provoker;
  Strongest strongest;
  for (const auto& entry : aggroDatas) CompareAggro(entry.character.get(), strongest);
  return strongest.unit;
}

// Goes by who put the running PROVOKED elements on this unit, whereas FindObjectiveByProvoke goes
// by the buffs that its enemies carry.
BattleUnit* BattleUnit::FindObjectiveByProvoked() const {
  Strongest strongest;
  for (int32_t id :
       Datatable::GetBuffElementIDs(BUFF_TYPE::ABNORMAL_STATE, ToInt(ABNORMAL_STATE::PROVOKED)))
    for (const auto& element : Datatable::GetDict(contBuffElementDatas, id))
      CompareAggro(element->from.get(), strongest);
  return strongest.unit;
}

BattleUnit* BattleUnit::FindObjectiveByProvoke() const {
  Strongest strongest;
  for (auto* enemy : PlayingUnits(enemyType))
    if (enemy->IsBuffOn(ABNORMAL_STATE::PROVOKE)) CompareAggro(enemy, strongest);
  return strongest.unit;
}

BattleUnit* BattleUnit::FindObjectiveByProvokedAndProvoke() const {
  auto* provoker = FindObjectiveByProvoked();
  auto* provoking = FindObjectiveByProvoke();
  if (!provoker || !provoking) return provoker ? provoker : provoking;
  // On equal threat the one that has provoked this unit wins.
  return GetAggroValue(*provoking) > GetAggroValue(*provoker) ? provoking : provoker;
}

// ----- skills on their way -----

bool BattleUnit::GetAggroActionData(AggroActionData& action, int32_t skillIndex) {
  if (skillIndex < 0 || skillIndex >= std::ssize(activeSkillDatas) ||
      skillIndex >= std::ssize(skillLvs))
    return false;
  const auto slot = static_cast<size_t>(skillIndex);
  auto skill = activeSkillDatas[slot];
  if (!skill) return false;
  // The whole action is replaced except its attackPower, which is read before the assignment;
  // targets and other fields not named here fall back to their defaults. When the method returns
  // false the action is untouched.
  action = {.character = this,
            .skillLv = skillLvs[slot],
            .attackType = To<DAMAGE_TYPE>(skill->DamageType),
            .attackPower = action.attackPower,
            .aggroRate = skill->AggroRate,
            .aggroAdd = skill->AggroAdd,
            .skillIndex = skillIndex,
            .skillHitCount = skill->Count};
  return true;
}

}  // namespace Tarn
