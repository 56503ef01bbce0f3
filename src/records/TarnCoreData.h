#pragma once
#include <cstdint>
#include <string>

#include "data/types/ColorType.h"
#include "data/types/CoreTypes.h"
#include "records/Rows.h"
#include "records/TarnDictionary.h"

namespace Tarn {

struct CoreFilterFlag;
struct TarnHeroData;

// A random stat of a core.
struct TarnCoreStatData : TarnNetElement {
  ZU_RECORD(TarnCoreStatData)
  int32_t id = 0;
  float lv = 0;
};

struct TarnCoreStatChangeInfo : TarnNetElement {
  ZU_RECORD(TarnCoreStatChangeInfo)
  int32_t idx = -1;  // only this option can be changed again; -1: none was yet
  int32_t cnt = 0;
};

// What became of one material of an enchantment.
struct TarnCoreEnchantResult : TarnNetElement {
  ZU_RECORD(TarnCoreEnchantResult)
  int32_t flag = 0;  // not 0: it succeeded
  int32_t costItemID = 0, costItemVal = 0;
};

// A piece of gear that a hero wears in a core slot.
struct TarnCoreData : TarnNetElement {
  ZU_RECORD(TarnCoreData)
  int32_t idCore = 0;
  int32_t useHero = 0;  // who wears it
  int32_t idDtCore = 0;
  int32_t enchant = 0, rank = 0, evo = 0;
  float enchantBonusRate = 0;
  int32_t lockup = 0;  // 1: locked by the player
  int32_t ver = 0;     // 0: of the old generation
  TarnDictionary<int32_t, Rec<TarnCoreStatData>> option;
  TarnCoreStatChangeInfo change;

  TarnCoreData() = default;
  // A copy of its own, to compare with later. The generation isn't copied.
  explicit TarnCoreData(const Rec<TarnCoreData>& source) { Clone(*source); }
  TarnCoreData& Clone(const TarnCoreData& data);
  bool SetKey(std::string_view key) override { return ParseKey(idCore, key); }

  // ----- tables; lookups without a row are logged -----
  Row<Datatable::Core> dtCoreData() const;
  Row<Datatable::Core> GetCoreData() const;
  Row<Datatable::CharData> dtCharData() const;
  int32_t role() const;
  CORE_TYPE coreType() const;
  bool isUniqueCore() const { return coreType() == CORE_TYPE::UNIQUE; }
  bool isLock() const { return lockup == 1; }
  bool isEquip() const { return useHero != 0; }
  int32_t idHero() const;  // the hero whose core it is, worn or not
  std::string name() const;
  std::string descStr() const;
  std::string coreRankString() const;
  ColorType rankColor() const;
  std::string enchantString() const;
  std::string enchantBonusRateString() const;
  int32_t evolutionCostIDItem() const;
  int32_t evolutuonCostValue() const;
  std::string combatPointStr() const;
  int32_t salePrice() const;
  bool isSaleWarning() const;
  bool isEnchantWarning() const;
  bool isMaxEnchant() const;
  bool isMaxEvo() const;
  bool isMaxRank() const;
  bool isSynthesisEvoEnough() const;
  bool IsDecomposition() const;
  float uniqueSynthesisRate() const;
  bool isUniqueCoreMaxStat() const;
  bool FindConditionCore(int32_t idChar, int32_t evo, int32_t rank, int32_t enchant) const;
  bool IsSameRewardIcon(const TarnCoreData& core) const;
  bool IsSameEvo(const TarnHeroData& hero) const;
  bool IsSameEvo(const TarnCoreData& core) const { return evo == core.evo; }
  bool IsSameChar(const TarnHeroData& hero) const;
  bool IsSameChar(const TarnCoreData& core) const;

  // ----- in lists: CoreListNotSelectReason bits, 0 when it can be selected -----
  // The target is the hero to evolve, or the base core that the material is for.
  int32_t GetEnableSelectFlag(CoreListType type, bool isUnCheckLockEquip = false,
                              int32_t idTarget = 0) const;
  bool GetIsEnableSelect(CoreListType type, bool isUnCheckLockEquip = false,
                         int32_t idTarget = 0) const {
    return GetEnableSelectFlag(type, isUnCheckLockEquip, idTarget) == 0;
  }
  int32_t GetEnableSelectLockEquipFlag(CoreListType type) const;

  // ----- random stats, by option index -----
  int32_t statCount() const { return static_cast<int32_t>(option.size()); }
  bool isEmptyStat() const { return option.empty(); }
  Rec<TarnCoreStatData> GetCoreStatData(int32_t index) const;
  Row<Datatable::CoreStat> dtCoreStat(int32_t index) const;
  Row<Datatable::CoreStat> GetDTCoreStatByIndex(int32_t index) const;
  float GetStatOptionEnchantLv(int32_t index) const;
  int32_t GetStatConditionRace(int32_t index) const;
  int32_t GetStatConditionRole(int32_t index) const;
  int32_t GetStatConditionContent(int32_t index) const;
  std::string GetStatNameStr(int32_t index) const;
  double GetStatValueByIndex(int32_t index) const;
  std::string GetStatStr(int32_t index) const;
  std::string GetIncreaseStatStrByIndex(const TarnCoreData& before, int32_t index) const;
  bool IsEnableCoreStatByIndex(int32_t index) const;  // for the hero that wears it
  int32_t statRole() const;
  int32_t statRace() const;
  bool isEnableFilterFlag(const CoreFilterFlag& flag) const;
};

}  // namespace Tarn
