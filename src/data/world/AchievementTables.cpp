/*
 * Holds the single definitions of the achievement and target guide tables declared in the header.
 */
#include "data/world/AchievementTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<Achievement> dtAchievement;
Table<AchievementOS> dtAchievementOS;
Table<TargetGuide_Map> dtTargetGuide_Map;
Table<TargetGuide_Target> dtTargetGuide_Target;

}  // namespace Tarn::Datatable
