#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/types/ExplorationTypes.h"
#include "data/types/StageTypes.h"
#include "data/world/QuestTables.h"
#include "engine/SceneObject.h"

namespace Tarn {

// A main quest of an area and the stage that it asks to clear.
struct MainQuestStageData {
  int32_t idMainQuest = 0, idStage = 0;
};

// One of the three things that a sub quest asks for; without a number it asks for nothing.
struct QuestObjective {
  int32_t target = 0, number = 0;
};

// The rows of what drops for a quest, by the item.
struct QuestItemDrops {
  Engine::OrderedMap<int32_t, std::vector<Row<Datatable::QuestItemDrop>>> dicItemDrops;
  void clear() { dicItemDrops.clear(); }
};

}  // namespace Tarn

namespace Tarn::Datatable {

// ----- indexes -----
extern Loaded<OrderedMap<int32_t, std::vector<Row<SubQuest>>>> dtHeroSubQuest;  // by hero
extern Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtObjTypeDailyQuestLists;
extern Loaded<OrderedMap<int32_t, QuestItemDrops>> dtQuestItemDrops;  // by sub quest
// By search id, in the order in which they follow each other.
extern Loaded<OrderedMap<int32_t, std::vector<MainQuestStageData>>> mainQuestStageIDGroup;

void MakeHeroSubQuest();
void MakeObjTypeDailyQuestLists();
void MakeQuestItemDrop();
void MakeMainQuestStageIDGroup();

// ----- main quests; 0 for a missing one -----
int32_t GetMainQuestSearchID(int32_t idQuest);
int32_t GetMainQuestStageID(int32_t idQuest);
// None when there is no such quest or stage; empty when the stage has no leader.
std::optional<std::string> GetMainQuestLeaderMonsterName(int32_t idQuest);
int32_t GetMainQuestIndex(int32_t idSearch, int32_t idQuest);  // in its area; -1 for none

// ----- daily quests -----
int32_t GetDailyQuestObjNumber(int32_t idQuest);
int32_t GetDailyQuestObjectTarget(int32_t idQuest);
int32_t GetDailyQuestSearchType(int32_t idQuest);
std::string GetDailyQuestCategoryTypeName(EP_CATEGORY category);
std::string GetDailyQuestSearchTypeName(SEARCH_TYPE type);
Engine::Color GetDailyQuestSearchTypeColor(SEARCH_TYPE type);

// ----- sub quests -----
std::array<QuestObjective, 3> GetObjectives(const SubQuest& quest);
QuestObjective GetObjective(const SubQuest& quest, int32_t index);  // an empty one outside of them
bool IsFitQuestItemDrop(int32_t idQuest, int32_t idItem, int32_t area, int32_t idStage);
int32_t GetQuestSlotByLevel(int32_t level);
int32_t GetMasterLevelByQuestSlot(int32_t slot);
std::string GetSubQuestNotFitReason(int32_t idQuest);   // what the quest asks for
std::string GetSubQuestNotFitMessage(int32_t idQuest);  // what of it the player lacks

}  // namespace Tarn::Datatable
