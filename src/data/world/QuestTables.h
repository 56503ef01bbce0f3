/*
 * Declares the rows of daily, main and sub quests with the tables around them: rewards,
 * attendance, item drops and slots. QuestLookup builds its indexes from the daily, main, drop and
 * sub quest tables, so a change to their key columns reaches those too.
 */
#pragma once
#include "data/Table.h"

namespace Tarn::Datatable {

struct DailyQuest {
  TABLE_ROW(DailyQuest,
            INT(ID, MasterLv, ObjNumber_0, ObjTarget, ObjType, RewardItemID_0, RewardItemID_1,
                RewardItemVal_0, RewardItemVal_1, SearchType),
            LANGUAGE(ID, Name), REFERS(RewardItemID_0->ItemBase, RewardItemID_1->ItemBase))
};
extern Table<DailyQuest> dtDailyQuest;

// SearchID puts the quest in its area's list in mainQuestStageIDGroup, and ObjStageID is the stage
// kept there with it.
struct MainQuest {
  TABLE_ROW(MainQuest,
            INT(ID, ObjStageID, RewardItemID_0, RewardItemID_1, RewardItemID_2, RewardItemID_3,
                RewardItemVal_0, RewardItemVal_1, RewardItemVal_2, RewardItemVal_3, SearchID),
            REFERS(ObjStageID->StageData, RewardItemID_0->ItemBase, RewardItemID_1->ItemBase,
                   RewardItemID_2->ItemBase, RewardItemID_3->ItemBase, SearchID->Search_Area))
};
extern Table<MainQuest> dtMainQuest;

struct MainQuestReward {
  TABLE_ROW(MainQuestReward, INT(ItemID, ItemVal, Key, MainQuestID),
            REFERS(ItemID->ItemBase, MainQuestID->MainQuest))
};
extern Table<MainQuestReward> dtMainQuestReward;

struct NewbieAttend {
  TABLE_ROW(NewbieAttend, INT(Day, ItemID, ItemVal), REFERS(ItemID->ItemBase))
};
extern Table<NewbieAttend> dtNewbieAttend;

// Area refers to the Area column of Search_Area, not to a row's key. Zero in Area or DropStage
// sets no limit.
struct QuestItemDrop {
  TABLE_ROW(QuestItemDrop, INT(Area, DropStage, Key, QuestID, QuestItem),
            REFERS(Area->Search_Area.Area, DropStage->StageData, QuestID->SubQuest,
                   QuestItem->ItemBase))
};
extern Table<QuestItemDrop> dtQuestItemDrop;

// A slot counts for a player whose level is at least MasterLevel.
struct QuestSlot {
  TABLE_ROW(QuestSlot, INT(ID, MasterLevel))
};
extern Table<QuestSlot> dtQuestSlot;

// HeroLv, HeroEvo and Area are demands on the player, and 0 in one of them asks for nothing.
// TriggerSubQuest points back into this same table.
struct SubQuest {
  TABLE_ROW(SubQuest,
            INT(Area, HeroEvo, HeroID, HeroLv, ID, ObjNumber_0, ObjNumber_1, ObjNumber_2,
                ObjTarget_0, ObjTarget_1, ObjTarget_2, ObjType, RewardItemID_0, RewardItemID_1,
                RewardItemVal_0, RewardItemVal_1, TriggerSubQuest),
            LANGUAGE(ID, Name),
            REFERS(Area->Search_Area.Area, HeroID->HeroData, RewardItemID_0->ItemBase,
                   RewardItemID_1->ItemBase, TriggerSubQuest->SubQuest))
};
extern Table<SubQuest> dtSubQuest;

}  // namespace Tarn::Datatable
