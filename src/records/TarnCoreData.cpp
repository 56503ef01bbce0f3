/*
 * Answers questions about one core from its own fields and the tables: names, costs, limits, stat
 * texts and whether a stat applies to its wearer. Lookups about the core itself go through
 * dtCoreData, which finds the row by idDtCore; without one they fall back to a null row, 0 or an
 * empty text. The random stats take a second path, from an option index to the stat id in that
 * option and on to dtCoreStat. Whether a worn stat applies also depends on the account store, for
 * the hero and the current content.
 */
#include "records/TarnCoreData.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "account/AccountDataStore.h"
#include "data/GameLabels.h"
#include "data/SettingData.h"
#include "data/Texts.h"
#include "data/character/CharacterTables.h"
#include "data/character/StatLookup.h"
#include "data/items/CoreLookup.h"
#include "data/items/CoreTables.h"
#include "data/types/CharacterTypes.h"
#include "engine/Log.h"
#include "framework/Fields.h"
#include "framework/SafeMath.h"
#include "framework/StringFormat.h"
#include "records/CoreFilterFlag.h"
#include "records/TarnHeroData.h"
#include "stats/CombatPoint.h"

namespace Tarn {

ZU_FIELDS(TarnCoreStatData, id, lv)
ZU_FIELDS(TarnCoreStatChangeInfo, idx, cnt)
ZU_FIELDS(TarnCoreEnchantResult, flag, costItemID, costItemVal)
ZU_FIELDS(TarnCoreData, idCore, useHero, idDtCore, enchant, rank, evo, enchantBonusRate, lockup,
          ver, option, change)

using Datatable::settingData;

TarnCoreData& TarnCoreData::Clone(const TarnCoreData& data) {
  idCore = data.idCore;
  useHero = data.useHero;
  idDtCore = data.idDtCore;
  enchant = data.enchant;
  rank = data.rank;
  evo = data.evo;
  enchantBonusRate = data.enchantBonusRate;
  lockup = data.lockup;
  TarnDictionary<int32_t, Rec<TarnCoreStatData>> stats;
  // Each stat gets a record of its own. Copying the dictionary alone would share the records, and
  // a later merge into the source would then change this copy too, so a comparison of before and
  // after would find nothing.
  for (const auto& [index, stat] : data.option) stats.Set(index, Rec<TarnCoreStatData>::New(*stat));
  option = stats;
  change = data.change;
  return *this;
}

// ----- tables -----

Row<Datatable::Core> TarnCoreData::dtCoreData() const {
  auto row = Datatable::dtCore[idDtCore];
  if (!row) LogWarning("invalid idDtCore : " + std::to_string(idDtCore));
  return row;
}
Row<Datatable::Core> TarnCoreData::GetCoreData() const { return dtCoreData(); }

Row<Datatable::CharData> TarnCoreData::dtCharData() const {
  auto core = dtCoreData();
  if (!core) return nullptr;
  auto row = Datatable::dtCharData[core->CharID];
  if (!row) LogWarning("invalid idChar : " + std::to_string(core->CharID));
  return row;
}

int32_t TarnCoreData::role() const {
  auto row = dtCharData();
  return row ? row->Role : 0;
}

CORE_TYPE TarnCoreData::coreType() const {
  auto row = dtCoreData();
  return row ? To<CORE_TYPE>(row->CoreType) : CORE_TYPE{};
}

int32_t TarnCoreData::idHero() const {
  auto row = dtCoreData();
  // 0 covers both an unknown core and one that belongs to no hero.
  return row && row->CharType == CHARACTER_TYPE::HERO ? row->CharTypeID : 0;
}

std::string TarnCoreData::name() const {
  // A unique core without a row in dtCoreUnique falls through to the ordinary name.
  if (isUniqueCore())
    if (auto unique = Datatable::dtCoreUnique[idDtCore]) return unique->Name();
  auto row = dtCoreData();
  return row ? DatatableExtensions::GetName(row) : "";
}

std::string TarnCoreData::descStr() const { return Datatable::GetCoreDescStr(idDtCore); }

std::string TarnCoreData::coreRankString() const {
  // The rank is an offset from CORE_RANK_START: rank 3 reads the text three ids after it, so those
  // texts must stay consecutive.
  return Datatable::GetUIText(ToInt(UITextEnum::CORE_RANK_START) + rank);
}

ColorType TarnCoreData::rankColor() const {
  // The colour's value is one below the rank, and the clamp keeps ranks outside the range on the
  // first or last colour.
  return To<ColorType>(std::clamp(rank - 1, ToInt(ColorType::Rank1), ToInt(ColorType::Rank6)));
}

std::string TarnCoreData::enchantString() const { return Util::GetCoreEnchantString(enchant); }

std::string TarnCoreData::enchantBonusRateString() const {
  // The rate is held as a fraction: 0.125 is shown as 12.5.
  return ZU::Util::StringFormat("{0:0.###}", enchantBonusRate * 100);
}

int32_t TarnCoreData::evolutionCostIDItem() const {
  // Costs are filed under the evo to be reached, not the present one: a core at evo 2 pays what
  // row 3 says.
  return Datatable::GetCoreEvolutionCostIDItem(evo + 1);
}
int32_t TarnCoreData::evolutuonCostValue() const {
  return Datatable::GetCoreEvolutionCostValue(evo + 1);
}

std::string TarnCoreData::combatPointStr() const {
  return Datatable::GetCombatPointString(Util::GetCoreCombatPoint(*this));
}

int32_t TarnCoreData::salePrice() const {
  // The price doubles with each evo: with a factor of 100, evo 1 sells for 100, evo 2 for 200 and
  // evo 4 for 800.
  return settingData->CoreSalePriceFactor * ZU::Util::Truncate(std::pow(2., evo - 1));
}

bool TarnCoreData::isSaleWarning() const {
  return enchant >= 1 || evo >= settingData->CoreSaleWarningEvo ||
         rank >= settingData->CoreSaleWarningRank;
}

bool TarnCoreData::isEnchantWarning() const {
  // Cores of the ENCHANT type are exempt, however high their enchant, evo or rank.
  return coreType() != CORE_TYPE::ENCHANT && isSaleWarning();
}

bool TarnCoreData::isMaxEnchant() const { return enchant >= settingData->CoreMaxEnchantLevel; }
bool TarnCoreData::isMaxEvo() const { return evo >= settingData->CoreMaxEvo; }
bool TarnCoreData::isMaxRank() const { return rank >= settingData->CoreMaxRank; }
bool TarnCoreData::isSynthesisEvoEnough() const {
  return evo >= settingData->CoreSynthesisEnableEvo;
}

bool TarnCoreData::IsDecomposition() const {
  auto row = dtCoreData();
  return row && evo >= settingData->CoreDecomposeEnableEvo && row->IsDecompose == 1;
}

float TarnCoreData::uniqueSynthesisRate() const {
  auto row = Datatable::dtCoreSynthesis[evo];
  if (!row) return 0;
  // The steps add up to EvoBonus + RankBonus * rank + EnchantBonus * enchant, with UniqueBonus on
  // top for a unique core. With bonuses of 10, 2 and 1, rank 3 and enchant 5 give 10 + 6 + 5 = 21.
  // These are float additions, so regrouping them can change the last digits.
  float rate = row->RankBonus * static_cast<float>(rank - 1);
  rate = row->EvoBonus + rate;
  rate = row->RankBonus + rate;
  rate = row->EnchantBonus * static_cast<float>(enchant) + rate;
  return isUniqueCore() ? row->UniqueBonus + rate : rate;
}

bool TarnCoreData::isUniqueCoreMaxStat() const {
  // A unique core without options passes, since all_of holds for an empty range. An option whose
  // id has no unique stat row fails the whole test.
  return isUniqueCore() && std::ranges::all_of(option, [&](auto& stat) {
           auto row = Datatable::GetUniqueCoreStat(idDtCore, stat.second->id);
           return row && stat.second->lv >= static_cast<float>(row->StatMaxLevel);
         });
}

static int32_t CharIdOf(const TarnCoreData& core) {
  auto row = core.dtCoreData();
  // 0 for a core without a row, so two such cores compare as the same character.
  return row ? row->CharID : 0;
}

bool TarnCoreData::FindConditionCore(int32_t idChar, int32_t evo, int32_t rank,
                                     int32_t enchant) const {
  return CharIdOf(*this) == idChar && this->evo == evo && this->rank == rank &&
         this->enchant == enchant;
}

bool TarnCoreData::IsSameRewardIcon(const TarnCoreData& core) const {
  return idDtCore == core.idDtCore && evo == core.evo && rank == core.rank &&
         enchant == core.enchant;
}

bool TarnCoreData::IsSameEvo(const TarnHeroData& hero) const { return evo == hero.evo; }
bool TarnCoreData::IsSameChar(const TarnHeroData& hero) const {
  return CharIdOf(*this) == hero.idCharData();
}
bool TarnCoreData::IsSameChar(const TarnCoreData& core) const {
  return CharIdOf(*this) == CharIdOf(core);
}

// ----- random stats -----

Rec<TarnCoreStatData> TarnCoreData::GetCoreStatData(int32_t index) const {
  auto stat = option.Get(index);
  if (!stat) LogWarning("indvalid index : " + std::to_string(index));
  return stat;
}

Row<Datatable::CoreStat> TarnCoreData::dtCoreStat(int32_t index) const {
  auto stat = option.Get(index);
  if (!stat) {
    LogWarning("invalid index : " + std::to_string(index));
    return nullptr;
  }
  auto row = Datatable::dtCoreStat[stat->id];
  if (!row) LogWarning("invalid idCoreStat");
  return row;
}

Row<Datatable::CoreStat> TarnCoreData::GetDTCoreStatByIndex(int32_t index) const {
  auto stat = option.Get(index);
  // A missing option is looked up as stat id 0, so the warning names the stat id and not the
  // index. The getters below rely on the null row to return 0 or an empty text.
  const int32_t idStat = stat ? stat->id : 0;
  auto row = Datatable::dtCoreStat[idStat];
  if (!row) LogWarning("invalid idStat : " + std::to_string(idStat));
  return row;
}

float TarnCoreData::GetStatOptionEnchantLv(int32_t index) const {
  auto stat = GetCoreStatData(index);
  return stat ? stat->lv : 0;
}

int32_t TarnCoreData::GetStatConditionRace(int32_t index) const {
  auto row = GetDTCoreStatByIndex(index);
  return row ? row->ConditionRace : 0;
}

int32_t TarnCoreData::GetStatConditionRole(int32_t index) const {
  auto row = GetDTCoreStatByIndex(index);
  return row ? row->ConditionRole : 0;
}

int32_t TarnCoreData::GetStatConditionContent(int32_t index) const {
  auto row = GetDTCoreStatByIndex(index);
  return row ? row->ConditionContent : 0;
}

std::string TarnCoreData::GetStatNameStr(int32_t index) const {
  auto row = GetDTCoreStatByIndex(index);
  return row ? DatatableExtensions::GetStatName(row) : "";
}

double TarnCoreData::GetStatValueByIndex(int32_t index) const {
  auto row = GetDTCoreStatByIndex(index);
  // The rank is shared by the whole core while the level belongs to this one option; the stat row
  // needs both to give a value.
  return row ? DatatableExtensions::GetStatValue(row, rank, GetStatOptionEnchantLv(index)) : 0;
}

std::string TarnCoreData::GetStatStr(int32_t index) const {
  auto row = GetDTCoreStatByIndex(index);
  return row ? DatatableExtensions::GetStatValueString(row, rank, GetStatOptionEnchantLv(index))
             : "";
}

std::string TarnCoreData::GetIncreaseStatStrByIndex(const TarnCoreData& before,
                                                    int32_t index) const {
  auto row = GetDTCoreStatByIndex(index);
  if (!row) return "";
  // Both values lose their fraction before they are subtracted, so a step from 12.1 to 12.9 shows
  // as no increase.
  const int32_t now = ZU::Util::Truncate(GetStatValueByIndex(index));
  const int32_t then = ZU::Util::Truncate(before.GetStatValueByIndex(index));
  // Rate stats are counted in tenths here: 125 now and 100 before become 12.5 and 10, a difference
  // of 2.5. Other stats are subtracted as they are and give 25.
  const std::string amount =
      Datatable::isRateStat(row->StatType, row->Stat)
          ? Datatable::GetResultStatValueString(
                row->StatType, row->Stat,
                std::abs(static_cast<float>(now) * 0.1f - static_cast<float>(then) * 0.1f))
          : Datatable::GetResultStatValueString(row->StatType, row->Stat, std::abs(now - then));
  // The plus sign is fixed and the amount has lost its sign, so the text fits only a stat that has
  // risen since before.
  return ZU::Util::StringFormat("+{0}", amount);
}

bool TarnCoreData::IsEnableCoreStatByIndex(int32_t index) const {
  // With no wearer there is nothing to hold the conditions against, so this is true even for an
  // index without an option.
  if (!isEquip()) return true;
  const auto store = AccountDataStore::instance();
  auto row = GetDTCoreStatByIndex(index);
  auto hero = store->GetHeroData(useHero)->charData();
  if (!row || !hero) return false;
  const bool isRole = row->ConditionRole != 0 && row->ConditionRole == hero->Role;
  const bool isRace = row->ConditionRace != 0 && row->ConditionRace == hero->Race;
  // Role and race are alternatives: a stat that asks for role 2 and race 3 works for a hero of
  // role 2 and any race. A condition of 0 asks for nothing, and a stat with neither passes on to
  // the content check.
  if ((row->ConditionRole != 0 || row->ConditionRace != 0) && !isRole && !isRace) return false;
  // The content condition comes on top of role and race, so the answer can change with
  // currentContentType while the core and its wearer stay the same.
  return row->ConditionContent == 0 || store->currentContentType == row->ConditionContent;
}

int32_t TarnCoreData::statRole() const {
  // The first option with a role condition decides, in the order in which the options were added;
  // later ones aren't looked at.
  for (const auto& [index, stat] : option)
    if (auto row = Datatable::dtCoreStat[stat->id]; row && row->ConditionRole != 0)
      return row->ConditionRole;
  return 0;
}

int32_t TarnCoreData::statRace() const {
  for (const auto& [index, stat] : option)
    if (auto row = Datatable::dtCoreStat[stat->id]; row && row->ConditionRace != 0)
      return row->ConditionRace;
  // 1 means no race condition. The filter subtracts 2 from the race and 1 from the role, so 1 here
  // and 0 in statRole both arrive there as index -1.
  return 1;
}

bool TarnCoreData::isEnableFilterFlag(const CoreFilterFlag& flag) const {
  const auto passes = [&](CoreFilterRowType row, int32_t index) {
    return flag.IsEnableFiterList(ToInt(row), index, false);
  };
  // A core must pass all five rows. Filter indexes start at 0, so evo 1, rank 1, role 1 and race 2
  // each become 0, while the lock row gets 0 for an unlocked core and 1 for a locked one.
  return passes(CoreFilterRowType::Race, statRace() - 2) &&
         passes(CoreFilterRowType::Role, statRole() - 1) &&
         passes(CoreFilterRowType::Evo, evo - 1) && passes(CoreFilterRowType::Rank, rank - 1) &&
         passes(CoreFilterRowType::Lock, isLock());
}

}  // namespace Tarn
