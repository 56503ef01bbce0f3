/*
 * Gathers bonus and content stats into groups and turns stat values into text. HowShown decides
 * for each stat whether it is a rate, loses its sign or may take a plus, and the formatting
 * functions follow it. Held values of rates are tenths of a percent and are scaled exactly once,
 * either here or by the caller who passes a result value. Bonus groups mix table rows with rows
 * made at run time, so ParsingBonusStatValues has to run before anything is added.
 */
#include "data/character/StatLookup.h"

#include <cmath>
#include <deque>

#include "data/Lookup.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/character/EquipmentTables.h"

namespace Tarn::Datatable {
namespace {

// Widened to double this is slightly above 0.1, so 125 becomes a little over 12.5. One decimal in
// the text hides that, but a returned resultValue carries it.
constexpr double kTenth = 0.1f;  // as the game has always had it, in single precision

struct Shown {
  bool isRate, isAbs, isPlus;
};
// Stats outside CHILD_STAT get all flags false: a whole number with its sign.
Shown HowShown(int32_t statType, int32_t id) {
  if (statType != STAT_TYPE::CHILD_STAT) return {};
  switch (To<CHILD_STAT>(id)) {
    case CHILD_STAT::MAX_HP:
    case CHILD_STAT::PHYSICAL:
    case CHILD_STAT::PHYSICAL_DEF:
    case CHILD_STAT::MAGICAL:
    case CHILD_STAT::MAGICAL_DEF:
      return {};
    case CHILD_STAT::PHYSICAL_CRITICAL_CHANCE:
    case CHILD_STAT::MAGICAL_CRITICAL_CHANCE:
    case CHILD_STAT::DODGE:
    case CHILD_STAT::MAGICAL_DODGE:
    case CHILD_STAT::IGNORE_PHYSICAL_DEF:
    case CHILD_STAT::IGNORE_MAGICAL_DEF:
    case CHILD_STAT::VAMPIRIC:
    case CHILD_STAT::VAMPIRIC_HEALED_RATE:
    case CHILD_STAT::GB_MAX_HP_MULTIPLIER:
      return {true, false, false};
    // For these the sign is dropped: a held -150 shows as "15%", or "+15%" when a plus is asked
    // for.
    case CHILD_STAT::DAMAGED_AMPLIFY:
    case CHILD_STAT::PHYSICAL_DAMAGED_AMPLIFY:
    case CHILD_STAT::MAGICAL_DAMAGED_AMPLIFY:
    case CHILD_STAT::COOLTIME:
    case CHILD_STAT::NORMAL_COOLTIME:
    case CHILD_STAT::AUTO_COOLTIME:
    case CHILD_STAT::TOUCH_COOLTIME:
    case CHILD_STAT::EVO_DAMAGED:
      return {true, true, true};
    // A CHILD_STAT without a case of its own is a rate that may take a plus, so a new flat stat
    // needs a case above.
    default:
      return {true, false, true};
  }
}

std::string Whole(double value) { return ZU::Util::StringFormat("{0:N0}", value); }
std::string Percent(double value) { return ZU::Util::StringFormat("{0:0.#}%", value); }

// Toward zero, for any value.
double Truncated(double value) { return std::isfinite(value) ? std::trunc(value) : 0; }

}  // namespace

Loaded<OrderedMap<int32_t, std::vector<Row<BonusStatValue>>>> dtBonusStatGroupValues;
Loaded<OrderedMap<int32_t, std::vector<Row<ContentStat>>>> dtContentStatByContentType;
// Rows in the index point into this deque. Appending to a deque leaves its elements where they
// are, while a vector could move them and break those pointers.
static Loaded<std::deque<BonusStatValue>> made;  // rows that no table has

// Renews the made rows together with the index, since the index points at them. Groups added
// earlier are lost, so ParsingMonsterGradeData has to follow.
void ParsingBonusStatValues() {
  made.Rebuild();
  auto& index = dtBonusStatGroupValues.Rebuild();
  for (const auto& [_, row] : dtBonusStatValue) index[row->GroupID].push_back(row);
}

void AddBonusStatGroupValues(int32_t key, int32_t statType, int32_t stat, int32_t value) {
  // Zero and negative values make no row, so a grade's unused columns leave no trace in its group.
  if (value < 1) return;
  auto& row = made.Edit().emplace_back();
  row.StatType = statType, row.Stat = stat, row.Value = static_cast<float>(value);
  // The made row gets no GroupID; only the key tells its group.
  dtBonusStatGroupValues.Edit()[key].push_back(Row<BonusStatValue>(&row));
}

// Only appends, so running it twice without ParsingBonusStatValues in between would double the
// bonuses.
void ParsingMonsterGradeData() {
  for (const auto& [_, row] : dtMonsterGradeData) {
    auto add = [&](CHILD_STAT stat, int32_t value) {
      // The negated key keeps grades apart from groups with positive ids: grade key 3 becomes
      // group -3.
      AddBonusStatGroupValues(-row->Key, ToInt(STAT_TYPE::CHILD_STAT), ToInt(stat), value);
    };
    add(CHILD_STAT::MAX_HP, row->AddStatMaxHP);
    add(CHILD_STAT::PHYSICAL, row->AddStatPHYSICAL);
    add(CHILD_STAT::PHYSICAL_DEF, row->AddStatPHYSICAL_DEF);
    add(CHILD_STAT::PHYSICAL_CRITICAL_CHANCE, row->AddStatPHYSICAL_CRITICAL_CHANCE);
    add(CHILD_STAT::MAGICAL, row->AddStatMAGICAL);
    add(CHILD_STAT::MAGICAL_DEF, row->AddStatMAGICAL_DEF);
    add(CHILD_STAT::MAGICAL_CRITICAL_CHANCE, row->AddStatMAGICAL_CRITICAL_CHANCE);
  }
}

void MakeContentStatByContentType() {
  auto& index = dtContentStatByContentType.Rebuild();
  for (const auto& [_, row] : dtContentStat) index[row->ContentType].push_back(row);
}

// A row for the character wins over one for the role, wherever it stands in the table. If the
// role's row says 1.2 and a later one for the character 1.5, the result is 1.5; with neither it is
// 0.
float GetCpWeightRate(int32_t role, int32_t idChar, int32_t statType, int32_t stat) {
  Row<CPWeightRate> byRole;
  for (const auto& [_, row] : dtCPWeightRate) {
    if (row->StatType != statType || row->Stat != stat) continue;
    if (row->CharID == idChar) return row->WeightRate;
    // Remembers the first row for the role but keeps searching, as a row for the character may
    // still come.
    if (!byRole && row->Role == role) byRole = row;
  }
  return byRole ? byRole->WeightRate : 0;
}

bool isRateStat(int32_t statType, int32_t id) { return HowShown(statType, id).isRate; }
bool isAbsStat(int32_t statType, int32_t id) { return HowShown(statType, id).isAbs; }
bool isDisplayPlusStat(int32_t statType, int32_t id) { return HowShown(statType, id).isPlus; }

// Names lie in the UI texts in order of id, so id 3 is read three places after the start of its
// block. Other stat types have no name.
std::optional<std::string> GetStatNameString(int32_t statType, int32_t id) {
  if (statType == STAT_TYPE::PARENT_STAT)
    return GetUIText(ToInt(UITextEnum::PARENT_STAT_START) + id);
  if (statType == STAT_TYPE::CHILD_STAT) return GetUIText(ToInt(UITextEnum::CHILD_STAT_START) + id);
  return std::nullopt;
}

std::string GetStatValueString(int32_t statType, int32_t id, bool withPlusMark, double statValue,
                               double& resultValue) {
  const Shown how = HowShown(statType, id);
  // Cut before scaling, so a rate of 125.9 shows as 12.5%, not 12.6%.
  resultValue = Truncated(statValue);
  if (how.isAbs) resultValue = std::abs(resultValue);
  // Flat stats return here and so never get a plus, even when one is asked for.
  if (!how.isRate) return Whole(resultValue);
  resultValue *= kTenth;
  return (withPlusMark && how.isPlus ? "+" : "") + Percent(resultValue);
}
std::string GetStatValueString(int32_t statType, int32_t id, bool withPlusMark, double statValue) {
  double resultValue;
  return GetStatValueString(statType, id, withPlusMark, statValue, resultValue);
}
// Drops the sign of every stat and doesn't cut the value first: a flat 12.7 is left to the
// format's rounding and shows as 13, where GetStatValueString gives 12.
std::string GetStatValueString2(int32_t statType, int32_t id, double statValue) {
  const double size = std::abs(statValue);
  return isRateStat(statType, id) ? Percent(size * kTenth) : Whole(size);
}
// Expects a value already in percent; a held value would show ten times too large.
std::string GetResultStatValueString(int32_t statType, int32_t id, double resultValue) {
  return isRateStat(statType, id) ? Percent(resultValue) : Whole(resultValue);
}

std::string GetStatString(int32_t statType, int32_t id, double value, double& resultValue,
                          bool isResultValue, std::string_view format) {
  // Set before the early return, so the output is defined even for a stat without a name.
  resultValue = value;
  const auto name = GetStatNameString(statType, id);
  if (!name || name->empty()) return "";
  // A result value is shown unscaled; a held one is cut and scaled, and resultValue then receives
  // the shown number.
  const std::string text = isResultValue
                               ? GetResultStatValueString(statType, id, value)
                               : GetStatValueString(statType, id, false, value, resultValue);
  return ZU::Util::StringFormat(std::string(format), *name, text);
}
std::string GetStatString(int32_t statType, int32_t id, double value, std::string_view format) {
  return GetStatString(statType, id, value, false, format);
}
std::string GetStatString(int32_t statType, int32_t id, double value, bool isResultValue,
                          std::string_view format) {
  double resultValue;
  return GetStatString(statType, id, value, resultValue, isResultValue, format);
}

// TRATE turns 125 into 12.5 and RATE turns 0.25 into 25; other types stay as they are. No percent
// sign is added.
std::string GetDisplayString(STAT_DISPLAY type, double value) {
  if (type == STAT_DISPLAY::TRATE) value *= 0.1;
  if (type == STAT_DISPLAY::RATE) value *= 100;
  return ZU::Util::StringFormat("{0:0.#}", value);
}

std::string GetCombatPointString(int64_t combatPoint, bool isAverage) {
  return GetUIText(
      isAverage ? UITextEnum::COMMON_COMBATPOINT_AVERAGE : UITextEnum::COMMON_COMBATPOINT,
      ZU::Util::StringFormat("{0:N0}", combatPoint));
}

}  // namespace Tarn::Datatable

namespace Tarn::DatatableExtensions {

void SetStatDescString(int32_t type, int32_t id, int32_t val, std::string& text,
                       bool addLineBreak) {
  // The plus comes from this format, which fits because GetStatString asks for the value without
  // one.
  const std::string label = Datatable::GetStatString(type, id, val, "{0} <color=cyan>+{1}</color>");
  if (label.empty()) return;
  // The break goes before the label and only after the name check, so a nameless stat leaves no
  // blank line.
  if (addLineBreak) text += "\n";
  text += label;
}
void SetStatDescString(int32_t type, int32_t id, int32_t val, std::vector<std::string>& list) {
  std::string label;
  SetStatDescString(type, id, val, label, false);
  if (!label.empty()) list.push_back(std::move(label));
}
// Replaces what the list held. Bonuses without a named stat are left out, so fewer than four
// labels may result, and a position doesn't tell which bonus it is.
void GetRankUpShowLabels(Row<Datatable::EquipTree> t, std::vector<std::string>& result) {
  result.clear();
  SetStatDescString(t->RankUpBonus0Type, t->RankUpBonus0ID, t->RankUpBonus0Val, result);
  SetStatDescString(t->RankUpBonus1Type, t->RankUpBonus1ID, t->RankUpBonus1Val, result);
  SetStatDescString(t->RankUpBonus2Type, t->RankUpBonus2ID, t->RankUpBonus2Val, result);
  SetStatDescString(t->RankUpBonus3Type, t->RankUpBonus3ID, t->RankUpBonus3Val, result);
}

}  // namespace Tarn::DatatableExtensions
