/*
 * Orders enemies before their units are made. Each function is a strict "goes before", so equal
 * entries give false both ways, as sorting needs.
 */
#include "battle/EnemiesInfo.h"

#include "data/character/CharacterTables.h"
#include "data/world/StageTables.h"
#include "records/TarnHeroData.h"

namespace Tarn {

bool EnemiesInfo::SortEnemiesInfo(const EnemiesInfo& a, const EnemiesInfo& b) {
  // An entry with character data precedes one without; only two that have it are compared by
  // Protect, higher first.
  if (!a.charData != !b.charData) return static_cast<bool>(a.charData);
  if (a.charData && a.charData->Protect != b.charData->Protect)
    return a.charData->Protect > b.charData->Protect;
  return SortSubEnemiesInfo(a, b);
}

bool EnemiesInfo::SortSubEnemiesInfo(const EnemiesInfo& a, const EnemiesInfo& b) {
  if (!a.stageEnemiesInfo != !b.stageEnemiesInfo) return static_cast<bool>(a.stageEnemiesInfo);
  if (a.stageEnemiesInfo) return a.stageEnemiesInfo->FakeKey < b.stageEnemiesInfo->FakeKey;
  const auto idOf = [](const EnemiesInfo& e) { return e.heroData ? e.heroData->idHero : 0; };
  // Higher hero ids go first; a missing hero counts as 0.
  return idOf(a) > idOf(b);
}

bool EnemiesInfo::SortHeroIndex(const EnemiesInfo& a, const EnemiesInfo& b) {
  const auto indexOf = [](const EnemiesInfo& e) { return e.heroData ? e.heroData->index : 0; };
  return indexOf(a) < indexOf(b);
}

}  // namespace Tarn
