/*
 * Builds indexes over the skill tables and answers skill questions from them. The Parsing
 * functions read the loaded tables and fill the indexes, so they have to run before the lookups
 * and again whenever a table changes. Lookups by character go through dtCharSkillSets to a skill
 * id, and from there to the active or passive table for the texts. Bad rows are reported through
 * ErrorObject and passed over, so one of them doesn't stop the rest.
 */
#include "data/character/SkillLookup.h"

#include <algorithm>

#include "data/Lookup.h"
#include "data/SkillTexts.h"
#include "data/Texts.h"
#include "data/types/SkillTypes.h"
#include "framework/Json.h"

namespace Tarn::Datatable {
namespace {

// "0.35,0.8". A malformed list is logged and left out.
void ReadTimes(OrderedMap<int32_t, std::vector<float>>& index, int32_t idSkill,
               const std::string& cell) {
  // An empty cell adds no entry and, unlike a malformed one, logs nothing.
  if (cell.empty()) return;
  try {
    std::vector<float> times;
    // The brackets make the cell a JSON array: "0.35,0.8" becomes "[0.35,0.8]" and yields two
    // floats.
    const Engine::Value list = ZU::Util::JsonDecode("[" + cell + "]");
    for (const auto& time : list.AsList()) ZU::Util::CastScalar(times.emplace_back(), time);
    // Stored only once every element is converted, so a failure halfway leaves no partial list.
    index[idSkill] = std::move(times);
  } catch (const std::exception&) {
    ErrorObject(0, "ActiveSkill", idSkill, "hit times", cell);
  }
}

}  // namespace

Loaded<OrderedMap<int32_t, std::vector<float>>> dtActiveSkillTimes0, dtActiveSkillTimes1;
Loaded<OrderedMap<int32_t, std::vector<Row<ActiveSkillFunction>>>> dtActiveSkillFunctionByID;
Loaded<OrderedMap<int32_t, SkillSets>> dtCharSkillSets;
// Holds SkillOpen ids, not rows; FindSkillOpen turns them back into rows.
Loaded<OrderedMap<int32_t, OrderedMap<int32_t, int32_t>>> dtSkillOpenIDs;

void ParsingActiveSkill() {
  auto& times0 = dtActiveSkillTimes0.Edit();
  auto& times1 = dtActiveSkillTimes1.Edit();
  // Without clearing, a skill whose times are now empty or malformed would keep its old list.
  times0.clear();
  times1.clear();
  for (const auto& [_, row] : dtActiveSkill) {
    ReadTimes(times0, row->ID, row->Time_0);
    ReadTimes(times1, row->ID, row->Time_1);
  }
}

void ParsingActiveSkillFunction() {
  auto& index = dtActiveSkillFunctionByID.Rebuild();
  for (const auto& [_, row] : dtActiveSkillFunction) index[row->ActiveSkillID].push_back(row);
  // Rows were added in table order, so the order by FuncIndex has to be made afterwards.
  SortActiveSkillFunctionByID();
}
void SortActiveSkillFunctionByID() {
  auto& index = dtActiveSkillFunctionByID.Edit();
  // Stable, so functions with the same FuncIndex stay in table order.
  for (auto it = index.begin(); it != index.end(); ++it)
    std::ranges::stable_sort(it.value(), {}, [](auto& row) { return row->FuncIndex; });
}

void ParsingSkillSet() {
  auto& index = dtCharSkillSets.Edit();
  index.clear();
  for (const auto& [id, row] : dtSkillSet) {
    // Type becomes an array index below, so only 1 to 10 may pass; 0 or 11 is logged and skipped.
    if (row->Type < 1 || row->Type > static_cast<int32_t>(SkillSets().size())) {
      ErrorObject(0, "SkillSet", id, "Type", row->Type);
      continue;
    }
    // Type 1 goes to slot 0. A later row for the same character and type replaces the earlier one.
    index[row->CharID][static_cast<size_t>(row->Type - 1)] = row;
  }
}

void ParsingSkillOpen() {
  auto& index = dtSkillOpenIDs.Rebuild();
  // emplace doesn't overwrite: for a repeated index and level the first row stays and the later
  // one is logged.
  for (const auto& [_, row] : dtSkillOpen)
    if (!index[row->SkillIndex].emplace(row->SkillLevel, row->ID).second)
      ErrorObject(0, "SkillOpen", row->ID, "is there twice");
}

float GetActiveSkillTime(int32_t idActiveSkill, int32_t aniIndex, int32_t hitIndex) {
  const auto& times =
      GetDict(aniIndex == 1 ? *dtActiveSkillTimes1 : *dtActiveSkillTimes0, idActiveSkill);
  if (hitIndex >= 0 && static_cast<size_t>(hitIndex) < times.size())
    return times[static_cast<size_t>(hitIndex)];
  return ErrorObject(0.f, "GetActiveSkillTime", idActiveSkill, aniIndex, hitIndex);
}

bool IsResurrectSkill(int32_t idSkill) {
  return std::ranges::any_of(GetDict(*dtActiveSkillFunctionByID, idSkill),
                             [](auto& row) { return row->Function == SKILL_FUNCTION::RESURRECT; });
}

Row<ActiveSkillFunction> FindActiveSkillFunction(int32_t idSkill, int32_t funcIndex) {
  for (const auto& row : GetDict(*dtActiveSkillFunctionByID, idSkill))
    if (row->FuncIndex == funcIndex) return row;
  return nullptr;
}

// Null when the skill index has no such level.
static Row<SkillOpen> FindSkillOpen(int32_t charSkillIndex, int32_t lv) {
  const auto& levels = GetDict(*dtSkillOpenIDs, charSkillIndex);
  auto found = levels.find(lv);
  return found == levels.end() ? nullptr : dtSkillOpen[found->second];
}
bool IsSkillMaxLevel(int32_t charSkillIndex, int32_t lv) {
  auto row = FindSkillOpen(charSkillIndex, lv);
  return row && row->IsMaxLevel == 1;
}
// The three outputs are written in either case, with zeros when there is no row, so callers never
// keep stale values.
bool GetSkillOpenCost(int32_t charSkillIndex, int32_t lv, int32_t& enableHeroLevel,
                      int32_t& costItemID, int32_t& costItemValue) {
  auto row = FindSkillOpen(charSkillIndex, lv);
  enableHeroLevel = row ? row->EnableHeroLevel : 0;
  costItemID = row ? row->CostItemID : 0;
  costItemValue = row ? row->CostItemVal : 0;
  return static_cast<bool>(row);
}

std::vector<Row<ActiveSkill>> GetNoticedSkills(int32_t idCharData) {
  std::vector<Row<ActiveSkill>> skills;
  const auto sets = dtCharSkillSets->find(idCharData);
  if (sets == dtCharSkillSets->end()) return skills;
  // Slot n holds type n + 1, so stopping before ACTIVE_SKILL4 covers the types up to and including
  // it. Empty slots and ids without an active skill are passed over.
  for (size_t i = 0; i < static_cast<size_t>(SKILL_TYPE::ACTIVE_SKILL4); ++i)
    if (const auto skill = sets->second[i] ? dtActiveSkill[sets->second[i]->SkillID] : nullptr;
        skill && skill->IsNoticed != 0)
      skills.push_back(skill);
  return skills;
}

// Goes through the slots in order of type. With isDanger set only rows marked as such count;
// without it any filled slot does, marked or not.
int32_t GetFirstSkillID(int32_t idCharData, bool isDanger) {
  for (const auto& row : GetDict(*dtCharSkillSets, idCharData))
    if (row && (!isDanger || row->IsDanger >= 1)) return row->SkillID;
  return -1;
}

// The active table is asked first, so an id found in both tables gives the active skill's text.
SkillText GetSkillText(int32_t idSkill, int32_t skillLevel) {
  if (const auto active = dtActiveSkill[idSkill])
    return {DatatableExtensions::SkillName(active), Util::GetActiveSkillDesc(active, skillLevel)};
  if (const auto passive = dtPassiveSkill[idSkill])
    return {passive->Name(), Util::GetPassiveSkillDesc(passive, skillLevel)};
  return {};
}
SkillText GetSkillNameAndDesc(int32_t idCharData, int32_t skillLevel, bool isDanger) {
  return GetSkillText(GetFirstSkillID(idCharData, isDanger), skillLevel);
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

// The skill must not be null, as it is read unchecked.
std::string SkillName(Row<Datatable::ActiveSkill> skill) {
  return skill->IsSpell == 0 ? skill->Name()
                             : Datatable::GetUIText(UITextEnum::HERO_SKILL_SPELL, skill->Name());
}
// Both ends count: a range of 2 to 5 accepts levels 2 and 5.
bool CheckFuncLevel(Row<Datatable::ActiveSkillFunction> function, int32_t skillLv) {
  return function->FuncMinLv <= skillLv && skillLv <= function->FuncMaxLv;
}

}  // namespace Tarn::DatatableExtensions
