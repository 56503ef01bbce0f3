#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "data/Loaded.h"
#include "data/world/AreaTables.h"
#include "engine/SceneObject.h"

// Areas of the world map. An area has a search id for each difficulty, a dungeon one for each block
// of floors. Lookups of a missing id log it and answer 0, false or an empty text unless said.
namespace Tarn::Datatable {

// Search ids by area number, then difficulty.
extern Loaded<OrderedMap<int32_t, OrderedMap<int32_t, int32_t>>> dtReverseSearchArea;
void ParsingReverseSearchArea();

int32_t GetIDSearchArea(int32_t area, int32_t difficulty);  // 0 when there is none
bool IsDungeonOpen();

// ----- names; search id 0 has none -----
std::string GetAreaName(int32_t idSearch);
std::string GetAreaNumberNameByArea(int32_t area);
std::string GetAreaNormalNameByArea(int32_t area);
std::string GetAreaNumberName(int32_t idSearch, bool isIncludeDifficulty = false);
std::string GetAreaNumberDifficultyName(int32_t idSearch);
std::string GetAreaDifficultyText(int32_t idSearch);
Engine::Color GetAreaColor(int32_t idSearch);

// ----- facts -----
int32_t GetAreaDifficulty(int32_t idSearch);
bool IsHardArea(int32_t idSearch);
int32_t GetIDArea(int32_t idSearch);
int32_t GetIDDungeon(int32_t idSearch);
int32_t GetAreaCostItemID(int32_t idSearch);  // 99999999 for a missing area, like the cost
int32_t GetAreaCost(int32_t idSearch);
int32_t GetAreaRank(int32_t idSearch);
int32_t GetAreaBossStage(int32_t idSearch);
bool IsAbleFeverArea(int32_t idSearch);
int32_t GetAreaDailyDungeonType(int32_t idSearch);
int32_t GetMaxNormalExplorationCard(int32_t idSearch);
int32_t GetMaxExtraExplorationCard(int32_t idSearch);
bool IsExistPossibleUnlockSearchArea();
bool IsExistPossibleUnlockSearchArea(int32_t difficulty);

// ----- by exploration power and fever grade -----
float GetExtraExplorationCardRate(int32_t power);
int32_t GetExtraExplorationColorGrade(int32_t power);
int32_t GetFeverCount(int32_t grade);

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// The price of one more battle; false when there can be none.
bool GetOneMoreCash(Row<Datatable::Search_Area> area, int32_t epGrade, int32_t moreBattleCount,
                    int32_t& costItemValue);
bool GetRetryCost(Row<Datatable::Search_Area> area, int32_t moreBattleCount, int32_t& costItemID,
                  int32_t& costItemValue);
// "Normal Area 1, 3, 4". Sorts the list of the difficulty.
std::string GetAreaDifficultyNumbers(int32_t difficulty,
                                     std::map<int32_t, std::vector<int32_t>>& difficultySearchID);

float StatValueByLevel(Row<Datatable::SearchBuff> buff, int32_t level);
std::string TooltipByLevel(Row<Datatable::SearchBuff> buff, int32_t level);

}  // namespace Tarn::DatatableExtensions
