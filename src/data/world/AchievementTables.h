/*
 * Describes the rows of the achievement and target guide tables. Each TABLE_ROW groups the columns
 * by kind and, where there are any, names the texts and the columns that refer to other tables.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

// AchievementIDForUnlock refers back to this table, so achievements can form chains. IsMission
// picks the list in ParsingAchievement: 0 or 1, and another value lands in neither.
struct Achievement {
  TABLE_ROW(Achievement,
            INT(AchievementIDForUnlock, AchievementType, ClearVal_0, ClearVal_1, ClearVal_2,
                DungeonID, ID, IsMission, Race, RewardItemID, RewardItemVal_0, RewardItemVal_1,
                RewardItemVal_2, SearchID),
            LANGUAGE(ID, Desc, Name),
            REFERS(AchievementIDForUnlock->Achievement, RewardItemID->ItemBase,
                   SearchID->Search_Area))
};
extern Table<Achievement> dtAchievement;

struct AchievementOS {
  TABLE_ROW(AchievementOS, INT(ID, Param), TEXT(Code))
};
extern Table<AchievementOS> dtAchievementOS;

struct TargetGuide_Map {
  TABLE_ROW(TargetGuide_Map, INT(DungeonID, ID, MapRootPositionX, MapRootPositionY, StreetImage),
            TEXT(MapMaskColor))
};
extern Table<TargetGuide_Map> dtTargetGuide_Map;

struct TargetGuide_Target {
  TABLE_ROW(TargetGuide_Target, INT(Floor, ID, IsDungeon, TargetPositionX, TargetPositionY),
            FLOAT(TargetSize))
};
extern Table<TargetGuide_Target> dtTargetGuide_Target;

}  // namespace Tarn::Datatable
