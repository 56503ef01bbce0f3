/*
 * Computes the stats of one unit, or of a lone item or core, from the data tables. The SetData
 * family boils its subject down to a Unit and passes it to Set, which looks up the table rows.
 * CalculateStat then works out the parent stats and from them the child stats: own growth, flat
 * bonuses, then changes and rates, then running buffs. The getters for battles and screens read
 * the stored results, so a calculation has to come between setting a subject and reading it. The
 * content type is static and shared by all calculators.
 */
#include "stats/StatCalculator.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "data/Lookup.h"
#include "data/SettingData.h"
#include "data/base_guild_pvp/GuildBattleTables.h"
#include "data/base_guild_pvp/RaceBattleTables.h"
#include "data/base_guild_pvp/ResearchLookup.h"
#include "data/base_guild_pvp/WorldBossLookup.h"
#include "data/character/BattleLookup.h"
#include "data/character/BuffTables.h"
#include "data/character/CharacterTables.h"
#include "data/character/CostumeTables.h"
#include "data/character/EquipmentLookup.h"
#include "data/character/GrowthLookup.h"
#include "data/character/SkillLookup.h"
#include "data/character/StatLookup.h"
#include "data/items/CoreLookup.h"
#include "data/items/ItemTables.h"
#include "data/world/AreaTables.h"
#include "data/world/StageLookup.h"
#include "engine/MainThread.h"
#include "framework/SafeMath.h"
#include "records/GuildBattleData.h"
#include "records/TarnCoreData.h"
#include "records/TarnHeroData.h"
#include "records/TarnSearchBuff.h"
#include "records/TarnTarnData.h"
#include "records/TarnTowerData.h"

namespace Tarn {

using Datatable::GetDict;
using Datatable::settingData;
using ZU::Util::Truncate;

namespace {

// The content type outlives any single calculator, so it is put back separately.
const OnResetWorld reset([] { StatCalculator::SetContentType(CONTENT_TYPE::NONE); });

constexpr int32_t kParentStat = ToInt(STAT_TYPE::PARENT_STAT);
constexpr int32_t kChildStat = ToInt(STAT_TYPE::CHILD_STAT);
// Turns thousandths into a fraction: 250 becomes 0.25.
constexpr float kPerMille = 0.001f;

// To two places; a half goes to the even neighbour.
double Rounded(double value) {
  // From 1e16 on a double has no decimals left, so there is nothing to round. Infinity and NaN
  // fail the comparison too and come back unchanged. Below that, 0.125 becomes 12.5, then 12, then
  // 0.12.
  return std::abs(value) < 1e16 ? std::nearbyint(value * 100) / 100 : value;
}

// What an equipment tree's completed ranks give.
struct BaseColumn {
  int32_t statType, stat;
  int32_t Datatable::EquipTree::* value;
};
// The enumerator's name also makes the column's name, so PARENT(STR) reads BaseSTR. Both must be
// spelled alike.
#define PARENT(name) {kParentStat, ToInt(PARENT_STAT::name), &Datatable::EquipTree::Base##name}
#define CHILD(name) {kChildStat, ToInt(CHILD_STAT::name), &Datatable::EquipTree::Base##name}
// A Base column counts only if it is listed here.
constexpr BaseColumn kBaseColumns[] = {PARENT(STR),
                                       PARENT(DEX),
                                       PARENT(INT),
                                       PARENT(VIT),
                                       CHILD(MAX_HP),
                                       CHILD(PHYSICAL),
                                       CHILD(PHYSICAL_DEF),
                                       CHILD(PHYSICAL_CRITICAL_CHANCE),
                                       CHILD(MAGICAL),
                                       CHILD(MAGICAL_DEF),
                                       CHILD(MAGICAL_CRITICAL_CHANCE),
                                       CHILD(PHYSICAL_CRITICAL_DAMAGE),
                                       CHILD(MAGICAL_CRITICAL_DAMAGE),
                                       CHILD(HIT_RATE),
                                       CHILD(DODGE),
                                       CHILD(IGNORE_PHYSICAL_DEF),
                                       CHILD(IGNORE_MAGICAL_DEF),
                                       CHILD(VAMPIRIC),
                                       CHILD(DEF_MASTERY)};
#undef PARENT
#undef CHILD

// An item may name the same stat in several of its columns; they add up, so 5 and 7 give 12. No
// item or an unknown one gives 0.
int32_t ItemStat(int32_t idItem, int32_t statType, int32_t stat) {
  if (idItem <= 0) return 0;
  auto r = Datatable::dtItemBase[idItem];
  if (!r) return 0;
  const int32_t stats[][3] = {
      {r->Stat_0_Type, r->Stat_0_ID, r->Stat_0_Val}, {r->Stat_1_Type, r->Stat_1_ID, r->Stat_1_Val},
      {r->Stat_2_Type, r->Stat_2_ID, r->Stat_2_Val}, {r->Stat_3_Type, r->Stat_3_ID, r->Stat_3_Val},
      {r->Stat_4_Type, r->Stat_4_ID, r->Stat_4_Val}, {r->Stat_5_Type, r->Stat_5_ID, r->Stat_5_Val}};
  int32_t sum = 0;
  for (const auto& [type, id, value] : stats)
    if (type == statType && id == stat) sum += value;
  return sum;
}

double InscriptionStat(const TarnHeroInscriptionData& worn, int32_t statType, int32_t stat) {
  double sum = 0;
  const auto names = [&](Row<Datatable::InscriptionData> row) {
    // Also false for a missing row, so unknown inscription ids add nothing.
    return row && row->StatType == statType && row->StatID == stat;
  };
  if (auto row = Datatable::dtInscriptionData[worn.idInscription]; names(row))
    sum += DatatableExtensions::GetMainStatValue(row, worn.level, worn.enchant);
  // The options were rolled one by one, so the value comes from the roll stored with the worn
  // piece, while the enchantment is the same for all of them.
  for (const auto& [id, rolled] : worn.option)
    if (auto row = Datatable::dtInscriptionData[id]; names(row))
      sum += DatatableExtensions::GetSubStatValue(row, static_cast<float>(rolled), worn.enchant);
  return sum;
}

// Rates are added up and count at the end, over all flat changes.
struct Changes {
  double value;
  double rate = 0;

  // MINUS and RATE_MINUS expect positive amounts and do the subtracting themselves. The order of
  // the calls makes no difference to the result.
  void CalcStatByCalculateType(int32_t type, double x) {
    switch (To<CALCULATE_TYPE>(type)) {
      case CALCULATE_TYPE::PLUS:
        value += x;
        break;
      case CALCULATE_TYPE::MINUS:
        value -= x;
        break;
      case CALCULATE_TYPE::RATE_PLUS:
        rate += x;
        break;
      case CALCULATE_TYPE::RATE_MINUS:
        rate -= x;
        break;
      case CALCULATE_TYPE::ENDINDEX:
        break;
    }
  }
  // With 100 to start from, PLUS 20, RATE_PLUS 0.1 and RATE_MINUS 0.05 give 1.05 * 120 = 126.
  double Result() const { return (1 + rate) * value; }
};

// Pairs each researched id with its table row. Null levels give an empty list and ids the table
// lacks are dropped, so later loops need no checks. The levels are copied; research done
// afterwards counts only after the next SetData.
template <class T>
std::vector<std::pair<Row<T>, int32_t>> ResearchOf(const Datatable::Table<T>& table,
                                                   const StatCalculator::Levels* levels) {
  std::vector<std::pair<Row<T>, int32_t>> research;
  if (levels)
    for (const auto& [id, level] : *levels)
      if (auto row = table[id]) research.emplace_back(row, level);
  return research;
}

}  // namespace

// ----- whose stats -----

void StatCalculator::Set(Unit unit) {
  // The common end of all SetData paths. It replaces the whole unit, so nothing of the previous
  // one's equipment or buffs lingers, but it leaves the computed stats alone: those stay the old
  // ones until the next calculation.
  unit_ = std::move(unit);
  buffEventList_.clear();
  for (const auto& [id, value] : unit_.buffEvents) {
    // An unknown event is reported and left out of the list, so the calculation sees only events
    // that have a row.
    if (auto row = Datatable::dtBuffEvent[id])
      buffEventList_.push_back(row);
    else
      Datatable::ErrorObject(0, "Not Found BuffEvent.", id);
  }
  SetEvo(unit_.evo);

  auto character = Datatable::dtCharData[unit_.idCharData];
  // Without a character there are no base stats, bonus group or skills, and role and race are 0.
  // Items and cores set on their own are computed this way.
  role_ = character ? character->Role : 0;
  race_ = character ? character->Race : 0;
  statData_ = character ? Datatable::dtStatData[unit_.idStatData] : nullptr;
  // These two point at the table's own lists instead of copying them.
  bonusStatGroupValues_ =
      character ? &GetDict(*Datatable::dtBonusStatGroupValues, unit_.idBonusStatGroup) : nullptr;
  skillSets_ = character ? &GetDict(*Datatable::dtCharSkillSets, unit_.idCharData) : nullptr;
}

// Changes the evolution and gathers its bonus rows again. The steps add up: evolution 3 takes the
// rows of steps 1, 2 and 3. The unit's hero id has to be in place before.
void StatCalculator::SetEvo(int32_t evo) {
  unit_.evo = evo;
  evoStats_.clear();
  for (const auto& [step, rows] : GetDict(*Datatable::dtEvoStatsByHeroEvo, unit_.idHeroData))
    if (step >= 1 && step <= evo) evoStats_.insert(evoStats_.end(), rows.begin(), rows.end());
}

// The extras say what counts besides the hero itself. Cores and research are resolved here,
// whereas buffElementDatas is kept as a pointer and must live as long as stats are calculated for
// this hero.
void StatCalculator::SetData(const Rec<TarnHeroData>& hero, HeroExtras extras) {
  Unit unit{.lv = hero->level,
            .evo = hero->evo,
            .rank = hero->rank,
            .heroLimitBreak = hero->limitBreak,
            .hero = hero,
            .prevEquipTree = hero->prevEquipTree(),
            .searchBuff = extras.searchBuff,
            .buffEvents = std::move(extras.buffEvents),
            .researchSkills = ResearchOf(Datatable::dtResearchSkill, extras.researchSkills),
            .buffElementDatas = extras.buffElementDatas,
            .worldBossOptions = std::move(extras.worldBossOptions),
            .idCostume = extras.idCostume.value_or(hero->GetEquipCostumeID()),
            .statMultiplier = extras.statMultiplier};
  if (auto row = hero->GetHeroData()) {
    unit.idHeroData = row->HeroID;
    unit.idCharData = row->CharID;
    unit.idStatData = row->StatDataID;
    unit.idBonusStatGroup = row->BonusStatGroupID;
  }
  // Without an inventory the worn cores are left out altogether, because the hero holds only their
  // ids.
  if (extras.coreInventory)
    for (const auto& [slot, idCore] : hero->core) {
      // Nothing is in this slot, which is no error; an id the inventory does not know is one.
      if (idCore <= 0) continue;
      if (auto core = extras.coreInventory->Get(idCore))
        unit.coreDatas.push_back(core);
      else
        Datatable::ErrorObject(0, "Not Found Core Data.", idCore);
    }
  Set(std::move(unit));
}

// The hero as it is when just obtained: level 1, rank 1 and the evolution its row starts with,
// with no equipment or research. If the hero has no row, the unit is left empty.
void StatCalculator::SetNewHeroData(const TarnHeroData& hero) {
  auto row = hero.GetHeroData();
  if (!row) return Set({});
  Set({.lv = 1,
       .evo = row->InitEvoGrade,
       .rank = 1,
       .idHeroData = row->HeroID,
       .idCharData = row->CharID,
       .idStatData = row->StatDataID,
       .idBonusStatGroup = row->BonusStatGroupID});
}

// A tarn has a single level; its row in dtTarnExp turns that into the level, evolution and rank
// used in battle. The rank is the level of its skills too.
void StatCalculator::SetTarn(int32_t idTarn, int32_t level, const Levels* researchSkills,
                             const Levels* guildResearchSkills,
                             const BuffElementDatas* buffElementDatas) {
  Unit unit{.researchSkills = ResearchOf(Datatable::dtResearchSkill, researchSkills),
            .guildResearchSkills = ResearchOf(Datatable::dtGBResearchSkill, guildResearchSkills),
            .isGuildTarn = guildResearchSkills != nullptr,
            .buffElementDatas = buffElementDatas};
  if (auto row = Datatable::dtTarnExp[level]) {
    unit.lv = row->BattleLevel;
    unit.evo = row->BattleEvo;
    unit.rank = unit.skillLv = row->BattleRank;
  }
  if (auto row = Datatable::dtTarnData[idTarn]) {
    unit.idCharData = row->CharID;
    unit.idStatData = row->StatDataID;
    unit.idBonusStatGroup = row->BonusStatGroupID;
    // Needs the rank, which is why the level's row is read before the tarn's.
    unit.prevEquipTree = DatatableExtensions::PrevEquipTree(row, unit.rank);
  }
  Set(std::move(unit));
}

void StatCalculator::SetData(const TarnTarnData& tarn, const Levels* researchSkills,
                             const Levels* guildResearchSkills,
                             const BuffElementDatas* buffElementDatas) {
  SetTarn(tarn.idTarn, tarn.level, researchSkills, guildResearchSkills, buffElementDatas);
}

void StatCalculator::SetData(const TarnSlot& slot, const Levels* researchSkills,
                             const Levels* guildResearchSkills,
                             const BuffElementDatas* buffElementDatas) {
  SetTarn(slot.idTarn, slot.level, researchSkills, guildResearchSkills, buffElementDatas);
}

void StatCalculator::SetNewTarnData(int32_t idTarn) {
  SetTarn(idTarn, 1, nullptr, nullptr, nullptr);
}

// Works like SetTarn, but the tower's upgrade row brings level, evolution and rank. Without one
// they keep the defaults of Unit. Towers get neither research nor a bonus group.
void StatCalculator::SetTower(int32_t idTower, Row<Datatable::TowerUpCost> level,
                              const BuffElementDatas* buffElementDatas) {
  Unit unit{.buffElementDatas = buffElementDatas};
  if (level) {
    unit.lv = level->BattleLevel;
    unit.evo = level->BattleEvo;
    unit.rank = unit.skillLv = level->BattleRank;
  }
  if (auto row = Datatable::dtTowerData[idTower]) {
    unit.idCharData = row->CharID;
    unit.idStatData = row->StatDataID;
    unit.prevEquipTree = DatatableExtensions::PrevEquipTree(row, unit.rank);
  }
  Set(std::move(unit));
}

void StatCalculator::SetData(const TarnTowerData& tower, const BuffElementDatas* buffElementDatas) {
  SetTower(tower.idTower, tower.towerUpCost(), buffElementDatas);
}

void StatCalculator::SetData(const GuildTowerData& tower,
                             const BuffElementDatas* buffElementDatas) {
  SetTower(tower.idTower, tower.towerUpCost(), buffElementDatas);
}

void StatCalculator::SetData(Row<Datatable::StageEnemiesInfo> enemy,
                             Row<Datatable::MonsterData> monster, int32_t difficulty,
                             int32_t idBonusStatGroup, const BuffElementDatas* buffElementDatas) {
  int32_t lv, evo, rank;
  Row<Datatable::EquipTree> prevEquipTree;
  // Fills in all four variables from the enemy's row and the difficulty.
  DatatableExtensions::LevelEvoRank(enemy, difficulty, lv, evo, rank, prevEquipTree);
  SetData(monster, lv, evo, rank, idBonusStatGroup, buffElementDatas);
}

// The monster's row must not be null.
void StatCalculator::SetData(Row<Datatable::MonsterData> monster, int32_t lv, int32_t evo,
                             int32_t rank, int32_t idBonusStatGroup,
                             const BuffElementDatas* buffElementDatas) {
  Set({.lv = lv,
       .evo = evo,
       .rank = rank,
       .idCharData = monster->CharID,
       .idStatData = monster->StatDataID,
       .idBonusStatGroup = idBonusStatGroup,
       .skillLv = lv / std::max(settingData->MonsterSkillLevelDivisor, 1) + 1,
       .prevEquipTree = Datatable::GetEquipTree(monster->ItemTreeID, rank - 1),
       .buffElementDatas = buffElementDatas});
}

// A summon brings a level for each skill, in the order of its character's skill sets. If the list
// is empty, GetSkillLv falls back on the unit's single skill level.
void StatCalculator::SetData(Row<Datatable::SummonData> summon, int32_t lv, int32_t evo,
                             int32_t rank, std::vector<int32_t> skillLvList,
                             const BuffElementDatas* buffElementDatas) {
  Set({.lv = lv,
       .evo = evo,
       .rank = rank,
       .idCharData = summon->CharID,
       .idStatData = summon->StatDataID,
       .idBonusStatGroup = summon->BonusStatGroupID,
       .skillLvList = std::move(skillLvList),
       .prevEquipTree = DatatableExtensions::PrevEquipTree(summon, rank),
       .buffElementDatas = buffElementDatas});
}

// Here the race's row fixes level, evolution, rank and limit break, and the hero supplies only its
// character, stats, bonus group and equipment tree. What the player has made of that hero plays no
// part.
void StatCalculator::SetData(Row<Datatable::RaceBattle> race, int32_t idHero,
                             const BuffElementDatas* buffElementDatas) {
  Unit unit{.lv = race->Level,
            .evo = race->Evo,
            .rank = race->Rank,
            .heroLimitBreak = race->LimitBreak,
            .skillLv = race->Rank,
            .buffElementDatas = buffElementDatas};
  if (auto row = Datatable::dtHeroData[idHero]) {
    unit.idHeroData = row->HeroID;
    unit.idCharData = row->CharID;
    unit.idStatData = row->StatDataID;
    unit.idBonusStatGroup = row->BonusStatGroupID;
    unit.prevEquipTree = Datatable::GetEquipTree(row->ItemTreeID, race->Rank - 1);
  }
  Set(std::move(unit));
}

void StatCalculator::SetItemData(int32_t idItem) { Set({.idItem = idItem}); }
void StatCalculator::SetCoreData(const Rec<TarnCoreData>& core) { Set({.coreDatas = {core}}); }

// A hero knows its skill levels by skill id, so the index is ignored. Other units use their list
// by index, with 0 past its end, or one level for all skills if the list is empty.
int32_t StatCalculator::GetSkillLv(size_t index, int32_t idSkill) const {
  if (unit_.hero) return unit_.hero->skill.Get(idSkill);
  if (unit_.skillLvList.empty()) return unit_.skillLv;
  return index < unit_.skillLvList.size() ? unit_.skillLvList[index] : 0;
}

// ----- computing -----

void StatCalculator::CalculateStat() {
  // Parents come first because child stats are shares of them. Counting starts at 1, since place 0
  // belongs to no stat.
  for (int32_t s = 1; s < ToInt(PARENT_STAT::ENDINDEX); ++s) CalcParentStat(To<PARENT_STAT>(s));
  for (int32_t s = 1; s < ToInt(CHILD_STAT::ENDINDEX); ++s) CalcChildStat(To<CHILD_STAT>(s));
}

// Brings a single stat up to date. A child stat may draw on any parent, so all parents are
// computed before it; the other child stats keep their old values. A type that is neither does
// nothing.
void StatCalculator::CalculateStatMini(int32_t statType, int32_t stat) {
  if (statType == kParentStat) CalcParentStat(To<PARENT_STAT>(stat));
  if (statType != kChildStat) return;
  for (int32_t s = 1; s < ToInt(PARENT_STAT::ENDINDEX); ++s) CalcParentStat(To<PARENT_STAT>(s));
  CalcChildStat(To<CHILD_STAT>(stat));
}

double StatCalculator::CalcParentStat(PARENT_STAT stat) {
  const size_t place = Place(stat);
  // No such stat: returns 0 without storing anything.
  if (place == 0) return 0;
  float own = 0;
  if (statData_) {
    const auto& row = *statData_;
    // Looked up by place, so the order must be that of PARENT_STAT, with an empty pair for place
    // 0.
    const std::pair<float, float> baseAndUp[] = {{},
                                                 {row.StrBase, row.StrUp},
                                                 {row.DexBase, row.DexUp},
                                                 {row.IntBase, row.IntUp},
                                                 {row.VitBase, row.VitUp}};
    const float growth =
        static_cast<float>(int64_t{unit_.lv} * unit_.evo) * settingData->EvoUpStatMultiplier;
    own = baseAndUp[place].first + growth * baseAndUp[place].second;
  }
  double value = own;
  // Limit break raises only what the unit has by itself. With a rate of 1.2, 50 and a bonus of 10
  // give 70, not 72.
  if (unit_.heroLimitBreak > 0) value *= Datatable::GetHeroLimitBreakStatRate(unit_.heroLimitBreak);
  value += CalcBonusStat(kParentStat, ToInt(stat));
  // Stored already rounded, so the child stats build on the same figure that GetStatValue returns.
  return parentStats_[place] = Rounded(CalcStatByLast(kParentStat, ToInt(stat), value));
}

// Needs the parent stats to be up to date. With shares of 2 from a parent at 100 and 0.5 from one
// at 50, it starts out at 225 before bonuses and changes.
double StatCalculator::CalcChildStat(CHILD_STAT stat) {
  const size_t place = Place(stat);
  if (place == 0) return 0;
  double value = 0;
  for (const auto& share : GetDict(*Datatable::dtParentDistByChild, stat))
    value += parentStat(To<PARENT_STAT>(share->Parent)) * share->Value;
  value += CalcBonusStat(kChildStat, ToInt(stat));
  value = CalcStatByLast(kChildStat, ToInt(stat), value);
  switch (stat) {
    case CHILD_STAT::PHYSICAL:
    case CHILD_STAT::PHYSICAL_DEF:
    case CHILD_STAT::MAGICAL:
    case CHILD_STAT::MAGICAL_DEF:
      // The multiplier works on the finished value, after all rates and buffs. However much is
      // taken away, attack and defence end at 0 or more.
      value = std::max(value * unit_.statMultiplier, 0.);
      break;
    case CHILD_STAT::MAX_HP:
      // Hit points are whole: 1001 at a multiplier of 1.5 is 1501.5 and becomes 1501.
      value = std::floor(value * unit_.statMultiplier);
      break;
    case CHILD_STAT::ANIM_SPEED:
      value = std::clamp(value, -500., 2000.);
      break;
    case CHILD_STAT::GB_MAX_HP_MULTIPLIER:
      // Added on top of what research and buffs gave, before the lower bound is applied.
      if (unit_.isGuildTarn) value += settingData->GBTarnHpBoost;
      value = std::max(value, 0.);
      break;
    default:
      break;
  }
  return childStats_[place] = Rounded(value);
}

// Adds up the flat bonuses from the unit's build: bonus group, equipment, costume, passive skills,
// inscriptions and evolution. They become part of the value that the rates in CalcStatByLast raise
// later.
double StatCalculator::CalcBonusStat(int32_t statType, int32_t stat) const {
  const auto names = [&](int32_t type, int32_t id) { return type == statType && id == stat; };
  double sum = 0;
  if (bonusStatGroupValues_)
    for (const auto& row : *bonusStatGroupValues_)
      if (names(row->StatType, row->Stat)) sum += row->Value;
  if (unit_.prevEquipTree)
    for (const auto& column : kBaseColumns)
      if (names(column.statType, column.stat)) sum += (*unit_.prevEquipTree).*column.value;

  if (unit_.hero)
    for (const auto& [slot, idItem] : unit_.hero->item) sum += ItemStat(idItem, statType, stat);
  sum += ItemStat(unit_.idItem, statType, stat);
  // A costume has no stats of its own; its row leads to an item that has them.
  if (unit_.idCostume > 0)
    if (auto row = Datatable::dtCostumeData[unit_.idCostume])
      sum += ItemStat(row->ItemID, statType, stat);

  if (skillSets_)
    for (size_t i = ToInt(SKILL_TYPE::PASSIVE_SKILL1) - 1; i < skillSets_->size(); ++i) {
      auto set = (*skillSets_)[i];
      const int32_t level = set ? GetSkillLv(i, set->SkillID) : 0;
      // A skill at level 0 is not learnt yet and gives nothing.
      auto row = level > 0 ? Datatable::dtPassiveSkill[set->SkillID] : nullptr;
      if (!row) continue;
      // The first level gives just the base: with base 10 and 2 per step, level 3 gives 14.
      const auto steps = static_cast<float>(level - 1);
      if (names(row->Stat_0_Type, row->Stat_0_ID)) sum += row->Stat_0_Base + row->Stat_0_Up * steps;
      if (names(row->Stat_1_Type, row->Stat_1_ID)) sum += row->Stat_1_Base + row->Stat_1_Up * steps;
    }

  if (unit_.hero)
    for (const auto& [slot, worn] : unit_.hero->inscription)
      sum += InscriptionStat(*worn, statType, stat);
  for (const auto& row : evoStats_)
    if (names(row->StatType, row->StatID)) sum += row->StatVal;
  return sum;
}

// Applies all that may be a rate as well as a flat amount. Each source is filtered down to the
// stat asked for and collected in one Changes, so two rates of 0.1 make 1.2 and not 1.21.
double StatCalculator::CalcStatByLast(int32_t statType, int32_t stat, double value) const {
  const auto names = [&](int32_t type, int32_t id) { return type == statType && id == stat; };
  Changes changes{value};

  if (const auto& buff = unit_.searchBuff; buff && names(buff->statType, buff->stat))
    if (auto row = buff->searchBuff())
      changes.CalcStatByCalculateType(row->StatOperator, buff->value);
  for (const auto& row : buffEventList_)
    if (names(row->StatType, row->StatID))
      changes.CalcStatByCalculateType(row->StatOperator, unit_.buffEvents.at(row->ID));

  for (const auto& [row, level] : unit_.researchSkills)
    if ((names(row->StatType, row->Stat1) || names(row->StatType, row->Stat2)) &&
        DatatableExtensions::IsFitTarget(row, role_, race_))
      changes.CalcStatByCalculateType(row->StatCal, row->StatAdd * static_cast<float>(level));
  for (const auto& [row, level] : unit_.guildResearchSkills)
    if (names(row->StatType, row->Stat) && DatatableExtensions::IsFitTarget(row, role_))
      changes.CalcStatByCalculateType(row->StatCal, row->StatAdd * static_cast<float>(level));
  for (const auto& row : unit_.worldBossOptions)
    if (row->HeroBan == 0 &&
        (names(row->StatType, row->Stat1) || names(row->StatType, row->Stat2)) &&
        DatatableExtensions::IsFitTarget(row, role_, race_))
      changes.CalcStatByCalculateType(row->StatCal, row->StatAdd);

  for (const auto& core : unit_.coreDatas)
    for (const auto& [index, option] : core->option) {
      auto row = Datatable::dtCoreStat[option->id];
      if (row && names(row->StatType, row->Stat) &&
          (!core->isEquip() || (DatatableExtensions::IsEnableCoreStatByHero(row, core->useHero) &&
                                DatatableExtensions::IsEnableCoreStatByContent(row))))
        changes.CalcStatByCalculateType(
            row->StatCal, DatatableExtensions::GetStatValue(row, core->rank, option->lv));
    }
  // Applies to every unit alike, whatever its role, as long as the content type is set.
  for (const auto& row : GetDict(*Datatable::dtContentStatByContentType, contentType))
    if (names(row->StatType, row->Stat))
      changes.CalcStatByCalculateType(row->StatCal, row->StatVal);

  double result = changes.Result();
  if (unit_.buffElementDatas)
    result += GetTotalBuffParam(
        *unit_.buffElementDatas,
        statType == kParentStat ? BUFF_TYPE::PARENT_STAT : BUFF_TYPE::CHILD_STAT, stat);
  return result;
}

// ----- the stats computed last -----

double StatCalculator::GetStatValue(int32_t statType, int32_t stat) const {
  if (statType == kParentStat) return parentStat(To<PARENT_STAT>(stat));
  // Any other type has no stored value and gives 0.
  return statType == kChildStat ? childStat(To<CHILD_STAT>(stat)) : 0;
}

std::string StatCalculator::GetStatValueString(int32_t statType, int32_t stat,
                                               bool withPlusMark) const {
  return Datatable::GetStatValueString(statType, stat, withPlusMark, GetStatValue(statType, stat));
}
std::string StatCalculator::GetStatValueString(int32_t statType, int32_t stat, bool withPlusMark,
                                               double& resultValue) const {
  return Datatable::GetStatValueString(statType, stat, withPlusMark, GetStatValue(statType, stat),
                                       resultValue);
}
std::string StatCalculator::GetStatString(int32_t statType, int32_t stat, double& resultValue,
                                          std::string_view format) const {
  return Datatable::GetStatString(statType, stat, GetStatValue(statType, stat), resultValue, false,
                                  format);
}

// Finds the stat that matters for a kind of damage, asked for by its physical name: DODGE with
// magical damage gives MAGICAL_DODGE. Stats without a twin and other kinds of damage give -1, and
// so does a magical name such as MAGICAL.
int32_t StatCalculator::statIndex(CHILD_STAT physical, DAMAGE_TYPE damageType) {
  using enum CHILD_STAT;
  static constexpr std::pair<CHILD_STAT, CHILD_STAT> kTwins[] = {
      {PHYSICAL, MAGICAL},
      {PHYSICAL_DEF, MAGICAL_DEF},
      {PHYSICAL_CRITICAL_CHANCE, MAGICAL_CRITICAL_CHANCE},
      {PHYSICAL_CRITICAL_DAMAGE, MAGICAL_CRITICAL_DAMAGE},
      {HIT_RATE, MAGICAL_HIT_RATE},
      {DODGE, MAGICAL_DODGE},
      {IGNORE_PHYSICAL_DEF, IGNORE_MAGICAL_DEF},
      {PHYSICAL_DAMAGED_AMPLIFY, MAGICAL_DAMAGED_AMPLIFY},
      {PHYSICAL_DAMAGE_AMPLIFY, MAGICAL_DAMAGE_AMPLIFY}};
  for (const auto& [first, second] : kTwins) {
    if (first != physical) continue;
    if (damageType == DAMAGE_TYPE::PHYSICAL_DAMAGE) return ToInt(first);
    if (damageType == DAMAGE_TYPE::MAGICAL_DAMAGE) return ToInt(second);
  }
  return -1;
}

double StatCalculator::childStat(CHILD_STAT physical, DAMAGE_TYPE damageType) const {
  return childStat(To<CHILD_STAT>(statIndex(physical, damageType)));
}

// ----- what battles ask -----

int64_t StatCalculator::maxHP() const {
  // The multiplier only ever adds: a bar of 1000 at 2.5 is 2500, while at 0 it is still 1000.
  return Truncate<int64_t>(childStat(CHILD_STAT::MAX_HP) *
                           std::max(1., childStat(CHILD_STAT::GB_MAX_HP_MULTIPLIER)));
}

// The reverse of maxHP: stores the bar that yields these hit points under the present multiplier.
// It lasts until MAX_HP is calculated again.
void StatCalculator::SetMaxHP(int64_t hp) {
  double& bar = childStats_[Place(CHILD_STAT::MAX_HP)];
  bar = static_cast<double>(hp) / std::max(1., childStat(CHILD_STAT::GB_MAX_HP_MULTIPLIER));
  // The division may come out a hair too small, and cutting off the fraction would then lose a
  // whole point. The next larger double makes up for it.
  if (maxHP() < hp) bar = std::nextafter(bar, HUGE_VAL);
}

int32_t StatCalculator::GetGBMaxHPMultiplier() const {
  return Truncate(childStat(CHILD_STAT::GB_MAX_HP_MULTIPLIER));
}

StatCalculator::HPInfo StatCalculator::GetHPInfo(int64_t hp) const {
  const double bar = childStat(CHILD_STAT::MAX_HP);
  // Would divide by zero below; there is no bar to show.
  if (bar <= 0) return {};
  const auto left = static_cast<double>(std::max<int64_t>(hp, 0));
  // Tells how many bars are left and how full the top one is. With bars of 1000, 2500 gives 3 and
  // 0.5, while 2000 gives 2 and a full 1.0, not 3 and an empty one. At 0 it is one empty bar.
  const int32_t multiplier = std::max(Truncate(std::ceil(left / bar)), 1);
  return {multiplier, static_cast<float>((left - bar * (multiplier - 1)) / bar)};
}

float StatCalculator::cooltimeStat(SKILL_TYPE skillType) const {
  CHILD_STAT own;
  switch (skillType) {
    case SKILL_TYPE::NORMAL_SKILL:
      own = CHILD_STAT::NORMAL_COOLTIME;
      break;
    case SKILL_TYPE::TOUCH_SKILL:
      own = CHILD_STAT::TOUCH_COOLTIME;
      break;
    case SKILL_TYPE::ACTIVE_SKILL1:
    case SKILL_TYPE::ACTIVE_SKILL2:
    case SKILL_TYPE::ACTIVE_SKILL3:
    case SKILL_TYPE::ACTIVE_SKILL4:
      own = CHILD_STAT::AUTO_COOLTIME;
      break;
    default:
      // Other skills get 0, not a neutral 1, so a caller must not take this for a factor.
      return 0;
  }
  // The general and the skill's own change multiply: -200 and -100 make 0.8 * 0.9 = 0.72. The
  // bounds keep a cooldown between 0.3 and 2 times its length, however many changes pile up.
  return std::clamp(
      (1 + childStatF(CHILD_STAT::COOLTIME) * kPerMille) * (1 + childStatF(own) * kPerMille), 0.3f,
      2.f);
}

// ----- what screens ask -----

template <class Weight>
double StatCalculator::SumCombatPoints(Weight weight) const {
  double sum = 0;
  // Sums the stats as they were last computed; those at 0 are passed over without asking for a
  // weight. A stat of 200 with a multiplier of 0.5 and a weight of 1 counts 100.
  for (const auto& [_, row] : Datatable::dtCombatPoint)
    if (const double value = GetStatValue(row->StatType, row->Stat))
      sum += value * row->Multiplier * weight(row->StatType, row->Stat);
  return sum;
}

double StatCalculator::GetCombatPoint(bool isCalcStat) {
  // Passing false reads what is there already, which saves the work but needs an earlier
  // CalculateStat for the same unit.
  if (isCalcStat) CalculateStat();
  return SumCombatPoints([](int32_t, int32_t) { return 1.f; });
}

// The hero only decides how much each stat is worth. The stats themselves are those of the subject
// set before, which may be a lone core.
double StatCalculator::GetCombatWeightPoint(const TarnHeroData& hero) {
  CalculateStat();
  return SumCombatPoints(
      [role = hero.role(), idChar = hero.idCharData()](int32_t type, int32_t stat) {
        return Datatable::GetCpWeightRate(role, idChar, type, stat);
      });
}

StatCalculator::EvoStatTexts StatCalculator::GetHeroEvoStatTexts(bool isBeforeData, int32_t delta) {
  // The present step is the left side if isBeforeData is set, otherwise the right. At evolution 3,
  // true with a delta of 1 compares 3 with 4; false with -1 compares 2 with 3.
  const int32_t present = evo(), other = present + delta;
  std::vector<std::pair<int32_t, int32_t>> stats;
  for (int32_t s = 1; s < ToInt(PARENT_STAT::ENDINDEX); ++s) stats.emplace_back(kParentStat, s);
  // Taken from the higher of the two steps, so a stat that only the later one brings still has a
  // row in both columns.
  for (const auto& row : Datatable::GetEvoStatList(unit_.idHeroData, std::max(present, other)))
    stats.emplace_back(row->StatType, row->StatID);

  EvoStatTexts texts;
  const auto add = [&](std::vector<std::string>& values) {
    // Compared by address to learn which column is being filled. evo() is the step set at that
    // moment, so beyond HeroMaxEvo the later column shows question marks.
    const bool isUnknown = &values == &texts.afterValues && evo() > settingData->HeroMaxEvo;
    for (const auto& [type, stat] : stats) {
      CalculateStatMini(type, stat);
      values.push_back(isUnknown ? "?" : GetStatValueString(type, stat, false));
    }
  };
  for (const auto& [type, stat] : stats)
    texts.statNames.push_back(Datatable::GetStatNameString(type, stat).value_or(""));
  add(isBeforeData ? texts.beforeValues : texts.afterValues);
  // Goes through SetEvo because the bonus rows have to change along with the number. Afterwards
  // the present step is put back, so the unit itself is left as it was.
  SetEvo(other);
  add(isBeforeData ? texts.afterValues : texts.beforeValues);
  SetEvo(present);
  return texts;
}

}  // namespace Tarn
