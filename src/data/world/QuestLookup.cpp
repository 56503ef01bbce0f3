/*
 * Builds four indexes over the quest tables and answers lookups on main, daily and sub quests. The
 * Make functions have to run after their tables are loaded, because GetMainQuestIndex and
 * IsFitQuestItemDrop answer from what they leave behind. The daily quest getters read their table
 * directly. The sub quest texts are put together from a quest's demands, and
 * GetSubQuestNotFitMessage compares these with the player's hero and areas in the account store.
 */
#include "data/world/QuestLookup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/world/AreaLookup.h"
#include "data/world/StageLookup.h"
#include "framework/GlobalDataStore.h"
#include "records/TarnHeroData.h"

namespace Tarn::Datatable {

Loaded<OrderedMap<int32_t, std::vector<Row<SubQuest>>>> dtHeroSubQuest;
// By ObjType: the ids of the daily quests that have it.
Loaded<OrderedMap<int32_t, std::vector<int32_t>>> dtObjTypeDailyQuestLists;
Loaded<OrderedMap<int32_t, QuestItemDrops>> dtQuestItemDrops;
Loaded<OrderedMap<int32_t, std::vector<MainQuestStageData>>> mainQuestStageIDGroup;

void MakeHeroSubQuest() {
  auto& index = dtHeroSubQuest.Rebuild();
  for (const auto& [_, row] : dtSubQuest) index[row->HeroID].push_back(row);
  // Rows arrive in table order; sorting each list in place makes a hero's quests ascend by ID
  // whatever that order was.
  for (auto it = index.begin(); it != index.end(); ++it)
    std::ranges::stable_sort(it.value(), {}, [](auto& row) { return row->ID; });
}
// Keeps ids rather than rows: if quests 3 and 8 both have ObjType 2, the entry for 2 is 3, 8.
void MakeObjTypeDailyQuestLists() {
  auto& index = dtObjTypeDailyQuestLists.Edit();
  index.clear();
  for (const auto& [id, row] : dtDailyQuest) index[row->ObjType].push_back(id);
}
// Nests the rows by quest and then by item, the same two steps that IsFitQuestItemDrop takes to
// find them.
void MakeQuestItemDrop() {
  auto& index = dtQuestItemDrops.Rebuild();
  for (const auto& [_, row] : dtQuestItemDrop)
    index[row->QuestID].dicItemDrops[row->QuestItem].push_back(row);
}
// Nothing is sorted here, so the order of dtMainQuest decides the positions that GetMainQuestIndex
// reports.
void MakeMainQuestStageIDGroup() {
  auto& index = mainQuestStageIDGroup.Rebuild();
  for (const auto& [id, row] : dtMainQuest) index[row->SearchID].push_back({id, row->ObjStageID});
}

int32_t GetMainQuestSearchID(int32_t idQuest) {
  auto row = dtMainQuest[idQuest];
  return row ? row->SearchID : 0;
}
int32_t GetMainQuestStageID(int32_t idQuest) {
  auto row = dtMainQuest[idQuest];
  return row ? row->ObjStageID : 0;
}
std::optional<std::string> GetMainQuestLeaderMonsterName(int32_t idQuest) {
  const int32_t idStage = GetMainQuestStageID(idQuest);
  // Zero stands both for a missing quest and for a quest without a stage, so the stage table is
  // not asked for it.
  auto stage = idStage != 0 ? dtStageData[idStage] : nullptr;
  if (!stage) return std::nullopt;
  return DatatableExtensions::EnemyName(stage);
}
// The position counts from 0: in an area with quests 11, 12 and 15, quest 15 gives 2. A quest of
// another area is not in the list and ends in the error answer.
int32_t GetMainQuestIndex(int32_t idSearch, int32_t idQuest) {
  const auto& quests = GetDict(*mainQuestStageIDGroup, idSearch);
  auto found = std::ranges::find(quests, idQuest, &MainQuestStageData::idMainQuest);
  return found != quests.end() ? static_cast<int32_t>(found - quests.begin())
                               : ErrorObject(-1, "GetMainQuestIndex");
}

namespace {

// Reads one column, picked by a pointer to member, so that the three getters below treat a missing
// quest alike: a warning and 0. A caller can't tell that 0 from a 0 in the table.
int32_t DailyQuestColumn(int32_t idQuest, int32_t DailyQuest::* column) {
  if (auto row = dtDailyQuest[idQuest]) return (*row).*column;
  Engine::LogWarning("not contain key : " + std::to_string(idQuest));
  return 0;
}

}  // namespace

int32_t GetDailyQuestObjNumber(int32_t id) {
  return DailyQuestColumn(id, &DailyQuest::ObjNumber_0);
}
int32_t GetDailyQuestObjectTarget(int32_t id) {
  return DailyQuestColumn(id, &DailyQuest::ObjTarget);
}
int32_t GetDailyQuestSearchType(int32_t id) {
  return DailyQuestColumn(id, &DailyQuest::SearchType);
}

std::string GetDailyQuestCategoryTypeName(EP_CATEGORY category) {
  switch (category) {
    case EP_CATEGORY::PVP_BASE_BATTLE:
      return GetUIText(UITextEnum::DAILY_QUEST_CATEGORY_PVP_BASE_BATTLE);
    case EP_CATEGORY::PVP_HERO_BATTLE:
      return GetUIText(UITextEnum::DAILY_QUEST_CATEGORY_PVP_HERO_BATTLE);
    case EP_CATEGORY::GATHER_HERB:
      return GetUIText(UITextEnum::DAILY_QUEST_CATEGORY_GATHER_HERB);
    case EP_CATEGORY::GATHER_VEIN:
      return GetUIText(UITextEnum::DAILY_QUEST_CATEGORY_GATHER_VEIN);
    case EP_CATEGORY::GATHER_TREE:
      return GetUIText(UITextEnum::DAILY_QUEST_CATEGORY_GATHER_TREE);
    case EP_CATEGORY::PVP_ARENA_BATTLE:
      return GetUIText(UITextEnum::DAILY_QUEST_CATEGORY_PVP_ARENA_BATTLE);
    default:
      // Categories without a daily quest label give an empty text and no error.
      return "";
  }
}

std::string GetDailyQuestSearchTypeName(SEARCH_TYPE type) {
  switch (type) {
    case SEARCH_TYPE::NORMAL:
      return GetUIText(UITextEnum::DAILY_QUEST_SEARCH_TYPE_NORMAL);
    case SEARCH_TYPE::HARD:
      return GetUIText(UITextEnum::DAILY_QUEST_SEARCH_TYPE_Hard);
    case SEARCH_TYPE::ALL_AREA:
      return GetUIText(UITextEnum::DAILY_QUEST_SEARCH_TYPE_All_Area);
    case SEARCH_TYPE::DUNGEON:
      return GetUIText(UITextEnum::DAILY_QUEST_SEARCH_TYPE_Dungeon);
    // With no default case, a compiler that warns about unhandled enumerators can point here when
    // SEARCH_TYPE grows.
    case SEARCH_TYPE::ALL:
    case SEARCH_TYPE::ENDINDEX:
      break;
  }
  // Also reached by a number cast to SEARCH_TYPE that matches no case.
  return "";
}

Engine::Color GetDailyQuestSearchTypeColor(SEARCH_TYPE type) {
  auto color = [](ColorType c) { return GlobalDataStore::Inst()->GetGameColor(c); };
  switch (type) {
    case SEARCH_TYPE::NORMAL:
      return color(ColorType::AreaNormal);
    case SEARCH_TYPE::HARD:
      return color(ColorType::AreaHard);
    case SEARCH_TYPE::DUNGEON:
      return color(ColorType::Dungeon);
    // ALL_AREA has a name in GetDailyQuestSearchTypeName but no game color here, so it shares the
    // fallback with the other two.
    case SEARCH_TYPE::ALL_AREA:
    case SEARCH_TYPE::ALL:
    case SEARCH_TYPE::ENDINDEX:
      break;
  }
  return Engine::Color(1);
}

// A position in the array equals the column suffix. Unused objectives stay in the list, so callers
// have to look at the number.
std::array<QuestObjective, 3> GetObjectives(const SubQuest& quest) {
  return {{{quest.ObjTarget_0, quest.ObjNumber_0},
           {quest.ObjTarget_1, quest.ObjNumber_1},
           {quest.ObjTarget_2, quest.ObjNumber_2}}};
}
// The range is tested before the cast, since a negative index would become a huge size_t. Index 2
// gives the last objective, index 3 an empty one.
QuestObjective GetObjective(const SubQuest& quest, int32_t index) {
  return index < 0 || index > 2 ? QuestObjective()
                                : GetObjectives(quest)[static_cast<size_t>(index)];
}

// One matching row is enough. Area 0 in a row allows every place, and its DropStage is then not
// looked at. Otherwise the area has to match, and DropStage 0 allows each stage in it: a row with
// Area 3 and DropStage 0 fits any stage asked for with area 3 and none with area 4.
bool IsFitQuestItemDrop(int32_t idQuest, int32_t idItem, int32_t area, int32_t idStage) {
  const auto& drops = GetDict(GetDict(*dtQuestItemDrops, idQuest).dicItemDrops, idItem);
  return std::ranges::any_of(drops, [&](auto& row) {
    if (row->Area == 0) return true;
    return row->Area == area && (row->DropStage == 0 || row->DropStage == idStage);
  });
}

// Counts the slots whose MasterLevel is reached, so the order of the rows does not matter. With
// slots at levels 1, 10 and 20, level 15 gives 2 and level 20 gives 3.
int32_t GetQuestSlotByLevel(int32_t level) {
  return static_cast<int32_t>(std::count_if(dtQuestSlot.begin(), dtQuestSlot.end(), [&](auto& s) {
    return s.second->MasterLevel <= level;
  }));
}
// Here the slot is the key of a row, not a count as in GetQuestSlotByLevel.
int32_t GetMasterLevelByQuestSlot(int32_t slot) {
  auto row = dtQuestSlot[slot];
  return row ? row->MasterLevel : ErrorObject(0, "GetMasterLevelByQuestSlot", slot);
}

// Does not look at the player at all. A demand below 1 is left out: HeroLv 20 with HeroEvo 0 gives
// the level text alone, and with neither demand the text is empty.
std::string GetSubQuestNotFitReason(int32_t idQuest) {
  auto row = dtSubQuest[idQuest];
  if (!row) return "";
  std::string text;
  if (row->HeroLv >= 1) text = GetUIText(UITextEnum::COMMON_HERO_LV, row->HeroLv);
  if (row->HeroEvo >= 1) {
    if (!text.empty()) text += ", ";
    text += GetUIText(UITextEnum::HERO_QUEST_EVO, row->HeroEvo);
  }
  return text;
}

std::string GetSubQuestNotFitMessage(int32_t idQuest) {
  auto row = dtSubQuest[idQuest];
  if (!row) return "";
  auto account = AccountDataStore::instance();
  auto hero = account->GetHeroData(row->HeroID);
  // This has to come first: the checks below read the hero's level and evo, and a locked hero
  // counts as not owned.
  if (!hero || hero->isLocked) return GetUIText(UITextEnum::COMMON_NOT_HAVE_HERO);
  std::string text;
  if (row->HeroLv >= 1 && row->HeroLv > hero->level) {
    text = GetUIText(UITextEnum::COMMON_HERO_LV, row->HeroLv);
    if (row->HeroEvo > 0) text += ", " + GetUIText(UITextEnum::HERO_QUEST_EVO, row->HeroEvo);
  } else if (row->HeroEvo >= 1 && row->HeroEvo > hero->evo) {
    // Evo is reported alone once the level is met or not asked for: a quest with HeroLv 10 and
    // HeroEvo 3 gives only this text for a hero of level 12 and evo 2.
    text = GetUIText(UITextEnum::HERO_QUEST_EVO, row->HeroEvo);
  }
  // Area 0 asks for no area. The test does not depend on the hero's, so this text can stand alone
  // or on a second line below theirs.
  if (row->Area != 0 && !account->IsExistAreaByArea(row->Area)) {
    if (!text.empty()) text += "\n";
    text += GetUIText(UITextEnum::COMMON_AREA, row->Area);
  }
  return text;
}

}  // namespace Tarn::Datatable
