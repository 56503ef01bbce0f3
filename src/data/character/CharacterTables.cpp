/*
 * Defines the table objects that CharacterTables.h declares extern, one for each row type there,
 * so that the program shares a single copy of each.
 */
#include "data/character/CharacterTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<CharData> dtCharData;
Table<TarnData> dtTarnData;
Table<HeroData> dtHeroData;
Table<HeroSelect> dtHeroSelect;
Table<MonsterData> dtMonsterData;
Table<MonsterGradeData> dtMonsterGradeData;
Table<NPCData> dtNPCData;
Table<SummonData> dtSummonData;
Table<TowerData> dtTowerData;

}  // namespace Tarn::Datatable
