/*
 * Defines the seven quest tables, from daily quests to sub quests, that the header declares
 * extern.
 */
#include "data/world/QuestTables.h"

#include "data/TableReading.h"

namespace Tarn::Datatable {

Table<DailyQuest> dtDailyQuest;
Table<MainQuest> dtMainQuest;
Table<MainQuestReward> dtMainQuestReward;
Table<NewbieAttend> dtNewbieAttend;
Table<QuestItemDrop> dtQuestItemDrop;
Table<QuestSlot> dtQuestSlot;
Table<SubQuest> dtSubQuest;

}  // namespace Tarn::Datatable
