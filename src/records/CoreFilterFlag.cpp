/*
 * Holds the button filters of the core list as sets of bits, one number for each row, and decides
 * which cores pass them. FilterRow and BatchRow turn a row number into a pointer to its field,
 * which the getters read and Flip changes. Passes keeps the rule for a single row. IsTicked joins
 * the rows of the batch filter, and the sale and enchantment checks add to it whether the core can
 * be selected at all.
 */
#include "records/CoreFilterFlag.h"

#include "data/types/CoreTypes.h"
#include "framework/Fields.h"
#include "records/TarnCoreData.h"

namespace Tarn {

ZU_FIELDS(CoreFilterFlag, raceFilterFlag, roleFilterFlag, evoFilterFlag, rankFilterFlag,
          lockFilterFlag)
ZU_FIELDS(CoreBatchFilterFlag, evoBatchFlag, rankBatchFlag, enchantBatchFlag,
          enchantPigEvoBatchFlag)

// A row counts its buttons from 0; core without a value have -1, which no button stands for.
static uint32_t Bit(int32_t index) { return 1U << (static_cast<uint32_t>(index) % 32); }
// A row of 0 passes each value of the list but lights no button, hence the flag. With row 0b101
// the indexes 0 and 2 pass and 1 fails. Index -1 wraps to bit 31.
static bool Passes(int32_t row, int32_t index, bool isShowFilterUI) {
  return row == 0 ? !isShowFilterUI : (static_cast<uint32_t>(row) & Bit(index)) != 0;
}

// ----- CoreFilterFlag -----

// The flags of a row; none for a number that no row has.
template <class Flag>
static auto FilterRow(Flag& flag, int32_t type) -> decltype(&flag.raceFilterFlag) {
  // Flag is deduced as const or not, so the getters receive a pointer to const and Flip a writable
  // one.
  switch (To<CoreFilterRowType>(type)) {
    case CoreFilterRowType::Race:
      return &flag.raceFilterFlag;
    case CoreFilterRowType::Role:
      return &flag.roleFilterFlag;
    case CoreFilterRowType::Evo:
      return &flag.evoFilterFlag;
    case CoreFilterRowType::Rank:
      return &flag.rankFilterFlag;
    case CoreFilterRowType::Lock:
      return &flag.lockFilterFlag;
  }
  return nullptr;
}

bool CoreFilterFlag::isCheckedFlag() const {
  return raceFilterFlag || roleFilterFlag || evoFilterFlag || rankFilterFlag || lockFilterFlag;
}

std::string CoreFilterFlag::jsonData() const { return ZU::Util::JsonEncode2(*this); }

int32_t CoreFilterFlag::GetRowFilterFlag(int32_t type) const {
  const int32_t* row = FilterRow(*this, type);
  return row ? *row : 0;
}
bool CoreFilterFlag::IsEnableFiterList(int32_t type, int32_t index, bool isShowFilterUI) const {
  return Passes(GetRowFilterFlag(type), index, isShowFilterUI);
}
void CoreFilterFlag::Flip(int32_t type, int32_t index) {
  // An unknown row is ignored. Index 2 turns 0b001 into 0b101, and the same call again turns it
  // back.
  if (int32_t* row = FilterRow(*this, type)) *row ^= static_cast<int32_t>(Bit(index));
}

// ----- CoreBatchFilterFlag -----

template <class Flag>
static auto BatchRow(Flag& flag, int32_t type) -> decltype(&flag.evoBatchFlag) {
  switch (To<CoreBatchRowType>(type)) {
    case CoreBatchRowType::Evo:
      return &flag.evoBatchFlag;
    case CoreBatchRowType::Rank:
      return &flag.rankBatchFlag;
    case CoreBatchRowType::Enchant:
      return &flag.enchantBatchFlag;
    case CoreBatchRowType::EnchantPigEvo:
      return &flag.enchantPigEvoBatchFlag;
  }
  return nullptr;
}

CoreBatchFilterFlag& CoreBatchFilterFlag::ResetBatch() {
  *this = {};
  // Bit 0 stands for grade 1 and rank 1, because IsTicked tests evo - 1 and rank - 1.
  evoBatchFlag = rankBatchFlag = 1;
  return *this;
}

std::string CoreBatchFilterFlag::jsonData() const { return ZU::Util::JsonEncode2(*this); }

int32_t CoreBatchFilterFlag::GetRowBatchFlag(int32_t type) const {
  const int32_t* row = BatchRow(*this, type);
  return row ? *row : 0;
}
bool CoreBatchFilterFlag::IsEnableFiterList(int32_t type, int32_t index,
                                            bool isShowFilterUI) const {
  return Passes(GetRowBatchFlag(type), index, isShowFilterUI);
}
void CoreBatchFilterFlag::Flip(int32_t type, int32_t index) {
  if (int32_t* row = BatchRow(*this, type)) *row ^= static_cast<int32_t>(Bit(index));
}

bool CoreBatchFilterFlag::IsEnaleEnchantFilterList(const TarnCoreData& materialCoreData) const {
  // Both bits or neither let every core pass. With only bit 1 set, a core of enchant 0 compares
  // true with false and fails.
  const bool takesPlain = (enchantBatchFlag & 1) != 0, takesEnchanted = (enchantBatchFlag & 2) != 0;
  return takesPlain == takesEnchanted || takesEnchanted == (materialCoreData.enchant >= 1);
}
bool CoreBatchFilterFlag::IsTicked(const TarnCoreData& core) const {
  // Returns before the other three rows are read, so their ticks have no effect while this one is
  // set.
  if (enchantPigEvoBatchFlag != 0)
    return core.coreType() == CORE_TYPE::ENCHANT &&
           Passes(enchantPigEvoBatchFlag, core.evo - 1, false);
  return Passes(evoBatchFlag, core.evo - 1, false) && Passes(rankBatchFlag, core.rank - 1, false) &&
         IsEnaleEnchantFilterList(core);
}

bool CoreBatchFilterFlag::IsEnableSaleBatchCoreList(const TarnCoreData& saleCoreData) const {
  return saleCoreData.GetIsEnableSelect(CoreListType::Sale) && IsTicked(saleCoreData);
}
bool CoreBatchFilterFlag::IsEnableEnchantBatchCoreList(const TarnCoreData& baseCoreData,
                                                       const TarnCoreData& materialCoreData) const {
  // The base core must not be offered as its own material.
  return materialCoreData.idCore != baseCoreData.idCore &&
         materialCoreData.GetIsEnableSelect(CoreListType::CoreEnchantMaterial, false,
                                            baseCoreData.idCore) &&
         IsTicked(materialCoreData);
}

}  // namespace Tarn
