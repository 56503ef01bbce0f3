/*
 * Answers questions about areas from the rows of dtSearch_Area, which are found by search id:
 * names, colours, costs and limits. Plain integer columns go through ValueOf, while the text
 * functions put a row's numbers into UI texts. The way back, from area and difficulty to search
 * id, uses dtReverseSearchArea, so ParsingReverseSearchArea has to run after the table is loaded
 * and before GetIDSearchArea. The functions in DatatableExtensions work out battle prices, lists
 * of area numbers and buff values.
 */
#include "data/world/AreaLookup.h"

#include <algorithm>

#include "account/AccountDataStore.h"
#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/StatLookup.h"
#include "data/types/StageTypes.h"
#include "framework/GlobalDataStore.h"

namespace Tarn::Datatable {
namespace {

// Makes a missing area look too dear to enter; a cost of 0 would make it look free.
constexpr int32_t kNoCost = 99999999;

// The column is a pointer to member, so one body serves many getters. The name is there for the
// error report, and the fallback is the answer for a missing row.
int32_t ValueOf(const char* name, int32_t idSearch, int32_t Search_Area::* column,
                int32_t fallback = 0) {
  auto row = dtSearch_Area[idSearch];
  return row ? (*row).*column : ErrorObject(fallback, name, idSearch);
}

// Difficulties other than 0 and 1 have no text.
std::string DifficultyText(int32_t difficulty) {
  if (difficulty == 0) return GetUIText(UITextEnum::LOBBY_MAIN_NORMAL);
  return difficulty == 1 ? GetUIText(UITextEnum::LOBBY_MAIN_HARD) : "";
}

}  // namespace

Loaded<OrderedMap<int32_t, OrderedMap<int32_t, int32_t>>> dtReverseSearchArea;

// If two rows share an area and a difficulty, the later one in table order replaces the earlier.
void ParsingReverseSearchArea() {
  auto& index = dtReverseSearchArea.Rebuild();
  for (const auto& [_, row] : dtSearch_Area) index[row->Area][row->Difficulty] = row->ID;
}

// The result of the outer lookup is searched in turn, so an unknown area and an unknown difficulty
// both end in 0.
int32_t GetIDSearchArea(int32_t area, int32_t difficulty) {
  return GetDict(GetDict(*dtReverseSearchArea, area), difficulty);
}

bool IsDungeonOpen() {
  return AccountDataStore::instance()->IsExistArea(settingData->DungeonOpenArea);
}

std::string GetAreaName(int32_t idSearch) {
  auto row = dtSearch_Area[idSearch];
  return row ? row->Name() : ErrorObject(std::string(), "GetAreaName", idSearch);
}
std::string GetAreaNumberNameByArea(int32_t area) {
  return area < 1 ? "" : GetUIText(UITextEnum::COMMON_AREA, area);
}
std::string GetAreaNormalNameByArea(int32_t area) { return GetAreaName(GetIDSearchArea(area, 0)); }

// With the flag set, the other function takes over the whole call, including the check for id 0.
std::string GetAreaNumberName(int32_t idSearch, bool isIncludeDifficulty) {
  if (isIncludeDifficulty) return GetAreaNumberDifficultyName(idSearch);
  if (idSearch == 0) return "";
  auto row = dtSearch_Area[idSearch];
  return row ? GetUIText(UITextEnum::COMMON_AREA, row->Area)
             : ErrorObject(std::string(), "GetAreaNumberName", idSearch);
}
std::string GetAreaNumberDifficultyName(int32_t idSearch) {
  if (idSearch == 0) return "";
  auto row = dtSearch_Area[idSearch];
  if (!row) return ErrorObject(std::string(), "GetAreaNumberDifficultyName", idSearch);
  return ZU::Util::StringFormat("{0} ({1})", GetUIText(UITextEnum::COMMON_AREA, row->Area),
                                DifficultyText(row->Difficulty));
}
std::string GetAreaDifficultyText(int32_t idSearch) {
  return DifficultyText(GetAreaDifficulty(idSearch));
}

// Id 0 stands for no area and gives white before the lookup, so it is not reported as an error. An
// unknown id also gives white, but is reported.
Engine::Color GetAreaColor(int32_t idSearch) {
  const Engine::Color white(1);
  if (idSearch == 0) return white;
  auto row = dtSearch_Area[idSearch];
  if (!row) return ErrorObject(white, "GetAreaColor", idSearch);
  if (row->Difficulty == 0) return GlobalDataStore::Inst()->GetGameColor(ColorType::AreaNormal);
  if (row->Difficulty == 1) return GlobalDataStore::Inst()->GetGameColor(ColorType::AreaHard);
  return white;
}

// The answer 0 means normal difficulty as well as a missing row, so callers cannot tell the two
// apart by the value.
int32_t GetAreaDifficulty(int32_t idSearch) {
  return ValueOf("GetAreaDifficulty", idSearch, &Search_Area::Difficulty);
}
bool IsHardArea(int32_t idSearch) { return GetAreaDifficulty(idSearch) == 1; }
int32_t GetIDArea(int32_t idSearch) { return ValueOf("GetIDArea", idSearch, &Search_Area::Area); }
int32_t GetIDDungeon(int32_t idSearch) {
  return ValueOf("GetIDDungeon", idSearch, &Search_Area::DungeonID);
}
int32_t GetAreaCostItemID(int32_t idSearch) {
  return ValueOf("GetAreaCostItemID", idSearch, &Search_Area::SearchCostItemID, kNoCost);
}
int32_t GetAreaCost(int32_t idSearch) {
  return ValueOf("GetAreaCost", idSearch, &Search_Area::SearchCostItemVal, kNoCost);
}
int32_t GetAreaRank(int32_t idSearch) {
  return ValueOf("GetAreaRank", idSearch, &Search_Area::SearchRank);
}
int32_t GetAreaBossStage(int32_t idSearch) {
  return ValueOf("GetAreaBossStage", idSearch, &Search_Area::BossStage);
}
// A missing row gives false without going through ErrorObject.
bool IsAbleFeverArea(int32_t idSearch) {
  auto row = dtSearch_Area[idSearch];
  return row && row->DailyDungeonType == 0;
}
int32_t GetAreaDailyDungeonType(int32_t idSearch) {
  return ValueOf("GetAreaDailyDungeonType", idSearch, &Search_Area::DailyDungeonType);
}
int32_t GetMaxNormalExplorationCard(int32_t idSearch) {
  auto row = dtSearch_Area[idSearch];
  if (!row) return ErrorObject(0, "GetMaxNormalExplorationCard", idSearch);
  // Rows that belong to a dungeon take their limit from MaxDungeonEP, the others from NumEP.
  return row->DungeonID < 1 ? row->NumEP : row->MaxDungeonEP;
}
int32_t GetMaxExtraExplorationCard(int32_t idSearch) {
  return ValueOf("GetMaxExtraExplorationCard", idSearch, &Search_Area::MaxExEP);
}

bool IsExistPossibleUnlockSearchArea() {
  auto account = AccountDataStore::instance();
  return std::any_of(dtSearch_Area.begin(), dtSearch_Area.end(),
                     [&](auto& area) { return account->IsPossibleUnlockArea(area.first); });
}
// Difficulty is compared first, so the account is asked about matching rows only, and the search
// stops at the first hit.
bool IsExistPossibleUnlockSearchArea(int32_t difficulty) {
  auto account = AccountDataStore::instance();
  return std::any_of(dtSearch_Area.begin(), dtSearch_Area.end(), [&](auto& area) {
    return area.second->Difficulty == difficulty && account->IsPossibleUnlockArea(area.first);
  });
}

// The power has to match a row exactly; there is no rounding or blending between neighbouring
// rows.
float GetExtraExplorationCardRate(int32_t power) {
  auto row = dtSearch_RateExEP[power];
  return row ? row->TotalRate : ErrorObject(0.f, "ExtraExplorationCardRate", power);
}
int32_t GetExtraExplorationColorGrade(int32_t power) {
  auto row = dtSearch_RateExEP[power];
  return row ? row->ColorGrade : ErrorObject(0, "ExtraExplorationColorGrade", power);
}
// Grows in proportion to the grade: with FeverCountPerLv at 10, grade 3 gives 30.
int32_t GetFeverCount(int32_t grade) { return grade * settingData->FeverCountPerLv; }

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// The row is used unchecked, so it must not be null. moreBattleCount starts at 0: with a
// OneMoreLimit of 3, the counts 0, 1 and 2 get a price, while 3 is refused and leaves the cost at
// 0.
bool GetOneMoreCash(Row<Datatable::Search_Area> area, int32_t epGrade, int32_t moreBattleCount,
                    int32_t& costItemValue) {
  costItemValue = 0;
  if (moreBattleCount < 0 || moreBattleCount >= Datatable::settingData->OneMoreLimit) return false;
  // The grade moves the starting point on the price scale. Grade 2 with one battle already added
  // makes 3, which picks OneMoreCash_2. Sums outside 1 to 5 take OneMoreCash_5.
  switch (epGrade + moreBattleCount) {
    case 1:
      costItemValue = area->OneMoreCash_0;
      break;
    case 2:
      costItemValue = area->OneMoreCash_1;
      break;
    case 3:
      costItemValue = area->OneMoreCash_2;
      break;
    case 4:
      costItemValue = area->OneMoreCash_3;
      break;
    case 5:
      costItemValue = area->OneMoreCash_4;
      break;
    default:
      costItemValue = area->OneMoreCash_5;
      break;
  }
  return true;
}

// Unlike GetOneMoreCash, this has no upper limit: the third price holds for a count of 2 and for
// all higher ones. Both outputs are zeroed first, so a refused call does not leave old values
// behind.
bool GetRetryCost(Row<Datatable::Search_Area> area, int32_t moreBattleCount, int32_t& costItemID,
                  int32_t& costItemValue) {
  costItemID = costItemValue = 0;
  if (moreBattleCount < 0) return false;
  if (moreBattleCount == 0) {
    costItemID = area->RetryCostItemID_0, costItemValue = area->RetryCostItemVal_0;
  } else if (moreBattleCount == 1) {
    costItemID = area->RetryCostItemID_1, costItemValue = area->RetryCostItemVal_1;
  } else {
    costItemID = area->RetryCostItemID_2, costItemValue = area->RetryCostItemVal_2;
  }
  return true;
}

std::string GetAreaDifficultyNumbers(int32_t difficulty,
                                     std::map<int32_t, std::vector<int32_t>>& difficultySearchID) {
  // Using find rather than the index operator keeps an absent difficulty from being added to the
  // caller's map.
  auto found = difficultySearchID.find(difficulty);
  if (found == difficultySearchID.end() || found->second.empty()) return "";
  auto& list = found->second;
  // The order is by search id, so the area numbers come out ascending only if the ids rise with
  // them.
  std::ranges::sort(list);
  std::string numbers;
  for (int32_t idSearch : list) {
    auto row = Datatable::dtSearch_Area[idSearch];
    if (!row) continue;
    // Testing the text instead of the position avoids a leading comma when the first id has no
    // row.
    if (!numbers.empty()) numbers += ", ";
    numbers += std::to_string(row->Area);
  }
  // The first id names the difficulty for the whole list, so the ids under one key must share a
  // difficulty. The joined numbers fill the single placeholder of the area text.
  return Datatable::GetAreaDifficultyText(list[0]) + " " +
         Datatable::GetUIText(UITextEnum::COMMON_AREA, numbers);
}

// Level 1 reads StatVal_0 and level 3 reads StatVal_2; levels outside 1 to 3 have no effect and
// give 0.
float StatValueByLevel(Row<Datatable::SearchBuff> buff, int32_t level) {
  switch (level) {
    case 1:
      return buff->StatVal_0;
    case 2:
      return buff->StatVal_1;
    case 3:
      return buff->StatVal_2;
    default:
      return 0;
  }
}

// The value is first turned into text as StatDisplay demands, and that text is then put into the
// buff's own tooltip.
std::string TooltipByLevel(Row<Datatable::SearchBuff> buff, int32_t level) {
  return ZU::Util::StringFormat(buff->Tooltip(),
                                Datatable::GetDisplayString(To<STAT_DISPLAY>(buff->StatDisplay),
                                                            StatValueByLevel(buff, level)));
}

}  // namespace Tarn::DatatableExtensions
