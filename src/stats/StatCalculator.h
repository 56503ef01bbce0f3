#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "data/Table.h"
#include "data/types/DeckTypes.h"
#include "data/types/SkillTypes.h"
#include "data/types/StatTypes.h"
#include "records/TarnDictionary.h"
#include "stats/BuffElementData.h"

namespace Tarn {

struct GuildTowerData;
struct TarnCoreData;
struct TarnHeroData;
struct TarnSearchBuff;
struct TarnSlot;
struct TarnTarnData;
struct TarnTowerData;

namespace Datatable {
struct BonusStatValue;
struct BuffEvent;
struct EquipTree;
struct EvoStat;
struct GBResearchSkill;
struct MonsterData;
struct RaceBattle;
struct ResearchSkill;
struct SkillSet;
struct StageEnemiesInfo;
struct StatData;
struct SummonData;
struct TowerUpCost;
struct WorldBossOption;
}  // namespace Datatable

// The stats of one character. SetData says whose, CalculateStat computes them:
//
//   stats.SetData(hero, {.coreInventory = &store->core->inventory,
//                        .researchSkills = &store->researchSkill});
//   stats.CalculateStat();
//   stats.childStat(CHILD_STAT::PHYSICAL);
//
// The account's collections are read at once and needn't live on.
// Rates are held in tenths of a percent.
class StatCalculator {
 public:
  using Levels = TarnDictionary<int32_t, int32_t>;
  using Cores = TarnDictionary<int32_t, Rec<TarnCoreData>>;

  // What a hero has besides the record.
  struct HeroExtras {
    Rec<TarnSearchBuff> searchBuff = {};
    const Cores* coreInventory = nullptr;
    const Levels* researchSkills = nullptr;
    std::optional<int32_t> idCostume = {};  // instead of the worn one
    float statMultiplier = 1;               // of hit points, attack and defence
    OrderedMap<int32_t, float> buffEvents = {};
    const BuffElementDatas* buffElementDatas = nullptr;
    std::vector<Row<Datatable::WorldBossOption>> worldBossOptions = {};
  };

  // ----- whose stats -----
  void SetData(const Rec<TarnHeroData>& hero, HeroExtras extras);
  void SetNewHeroData(const TarnHeroData& hero);  // as it is gained
  // Only in a guild battle there is research of the guild.
  void SetData(const TarnTarnData& tarn, const Levels* researchSkills,
               const Levels* guildResearchSkills,
               const BuffElementDatas* buffElementDatas = nullptr);
  void SetData(const TarnSlot& slot, const Levels* researchSkills,
               const Levels* guildResearchSkills,
               const BuffElementDatas* buffElementDatas = nullptr);
  void SetNewTarnData(int32_t idTarn);
  void SetData(const TarnTowerData& tower, const BuffElementDatas* buffElementDatas = nullptr);
  void SetData(const GuildTowerData& tower, const BuffElementDatas* buffElementDatas = nullptr);
  void SetData(Row<Datatable::StageEnemiesInfo> enemy, Row<Datatable::MonsterData> monster,
               int32_t difficulty, int32_t idBonusStatGroup,
               const BuffElementDatas* buffElementDatas = nullptr);
  void SetData(Row<Datatable::MonsterData> monster, int32_t lv, int32_t evo, int32_t rank,
               int32_t idBonusStatGroup, const BuffElementDatas* buffElementDatas = nullptr);
  // The skill levels are those of the summon, by slot.
  void SetData(Row<Datatable::SummonData> summon, int32_t lv, int32_t evo, int32_t rank,
               std::vector<int32_t> skillLvList,
               const BuffElementDatas* buffElementDatas = nullptr);
  void SetData(Row<Datatable::RaceBattle> raceBattle, int32_t idHero,
               const BuffElementDatas* buffElementDatas = nullptr);
  void SetItemData(int32_t idItem);                 // what the item alone gives
  void SetCoreData(const Rec<TarnCoreData>& core);  // the same of a core

  int32_t lv() const { return unit_.lv; }
  int32_t evo() const { return unit_.evo; }
  int32_t rank() const { return unit_.rank; }

  // The content that is played, for all characters.
  static void SetContentType(CONTENT_TYPE type) { contentType = type; }

  // ----- computing; child stats follow from the parent stats as they were computed last -----
  void CalculateStat();
  void CalculateStatMini(int32_t statType, int32_t stat);  // this stat and what it needs
  double CalcParentStat(PARENT_STAT stat);
  double CalcChildStat(CHILD_STAT stat);

  // ----- the stats computed last -----
  double GetStatValue(int32_t statType, int32_t stat) const;  // 0 for what is no stat
  std::string GetStatValueString(int32_t statType, int32_t stat, bool withPlusMark) const;
  std::string GetStatValueString(int32_t statType, int32_t stat, bool withPlusMark,
                                 double& resultValue) const;
  std::string GetStatString(int32_t statType, int32_t stat, double& resultValue,
                            std::string_view format) const;
  double parentStat(PARENT_STAT stat) const { return parentStats_[Place(stat)]; }
  double childStat(CHILD_STAT stat) const { return childStats_[Place(stat)]; }
  float parentStatF(PARENT_STAT stat) const { return static_cast<float>(parentStat(stat)); }
  float childStatF(CHILD_STAT stat) const { return static_cast<float>(childStat(stat)); }
  // A physical stat, or its magical twin when the damage is magical; 0 for other damage.
  double childStat(CHILD_STAT physical, DAMAGE_TYPE damageType) const;
  float childStatF(CHILD_STAT physical, DAMAGE_TYPE damageType) const {
    return static_cast<float>(childStat(physical, damageType));
  }
  static int32_t statIndex(CHILD_STAT physical, DAMAGE_TYPE damageType);  // -1 for none

  // ----- what battles ask -----
  int64_t maxHP() const;  // all bars together
  void SetMaxHP(int64_t maxHP);
  int32_t GetGBMaxHPMultiplier() const;
  struct HPInfo {
    int32_t multiplier = 1;  // the bar in use, counted from the last one
    float hpPercent = 0;     // how full it is, from 0 to 1
  };
  HPInfo GetHPInfo(int64_t hp) const;
  float cooltimeStat(SKILL_TYPE skillType) const;  // a factor of times; 0 without any

  // ----- what screens ask -----
  double GetCombatPoint(bool isCalcStat);
  double GetCombatWeightPoint(const TarnHeroData& hero);  // how much that hero gains by it
  struct EvoStatTexts {
    std::vector<std::string> statNames, beforeValues, afterValues;
  };
  // Before and after an evolution by so many grades; isBeforeData: it is still to come.
  EvoStatTexts GetHeroEvoStatTexts(bool isBeforeData, int32_t delta);

 private:
  template <class T>
  using Research = std::vector<std::pair<Row<T>, int32_t>>;  // with its levels

  // All that the stats follow from.
  struct Unit {
    int32_t lv = 0, evo = 0, rank = 0, heroLimitBreak = 0;
    int32_t idHeroData = 0, idCharData = 0, idStatData = 0, idBonusStatGroup = 0;
    int32_t skillLv = 0;               // of all skills, or
    std::vector<int32_t> skillLvList;  // by slot, or those of the hero
    Rec<TarnHeroData> hero;
    Row<Datatable::EquipTree> prevEquipTree;
    Rec<TarnSearchBuff> searchBuff;
    OrderedMap<int32_t, float> buffEvents;
    Research<Datatable::ResearchSkill> researchSkills;
    Research<Datatable::GBResearchSkill> guildResearchSkills;
    bool isGuildTarn = false;
    const BuffElementDatas* buffElementDatas = nullptr;  // of the unit that owns this
    std::vector<Row<Datatable::WorldBossOption>> worldBossOptions;
    std::vector<Rec<TarnCoreData>> coreDatas;
    int32_t idCostume = 0, idItem = 0;
    float statMultiplier = 1;
  };

  template <class E>
  static size_t Place(E stat) {
    const auto i = static_cast<size_t>(ToInt(stat));
    return i < static_cast<size_t>(ToInt(E::ENDINDEX)) ? i : 0;
  }
  void Set(Unit unit);
  void SetEvo(int32_t evo);
  void SetTarn(int32_t idTarn, int32_t level, const Levels* researchSkills,
               const Levels* guildResearchSkills, const BuffElementDatas* buffElementDatas);
  void SetTower(int32_t idTower, Row<Datatable::TowerUpCost> level,
                const BuffElementDatas* buffElementDatas);
  int32_t GetSkillLv(size_t index, int32_t idSkill) const;
  double CalcBonusStat(int32_t statType, int32_t stat) const;
  double CalcStatByLast(int32_t statType, int32_t stat, double value) const;
  template <class Weight>
  double SumCombatPoints(Weight weight) const;

  static inline CONTENT_TYPE contentType{};

  // By PARENT_STAT and CHILD_STAT; place 0 is no stat.
  std::array<double, ToInt(PARENT_STAT::ENDINDEX)> parentStats_{};
  std::array<double, ToInt(CHILD_STAT::ENDINDEX)> childStats_{};

  Unit unit_;
  // Rows that belong to the unit.
  int32_t role_ = 0, race_ = 0;
  Row<Datatable::StatData> statData_;
  const std::vector<Row<Datatable::BonusStatValue>>* bonusStatGroupValues_ = nullptr;
  const std::array<Row<Datatable::SkillSet>, 10>* skillSets_ = nullptr;
  std::vector<Row<Datatable::EvoStat>> evoStats_;
  std::vector<Row<Datatable::BuffEvent>> buffEventList_;
};

}  // namespace Tarn
