/*
 * Defines the tables for experience, evolution, limit breaks and tower upgrades, which the
 * functions in GrowthLookup.cpp read.
 */
#include "data/character/GrowthTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<EvoQualities> dtEvoQualities;
Table<EvoStat> dtEvoStat;
Table<TarnExp> dtTarnExp;
Table<HeroEvo> dtHeroEvo;
Table<HeroExp> dtHeroExp;
Table<HeroLimitBreak> dtHeroLimitBreak;
Table<LevelData> dtLevelData;
Table<TowerUpCost> dtTowerUpCost;

}  // namespace Tarn::Datatable
